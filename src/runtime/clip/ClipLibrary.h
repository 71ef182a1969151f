#pragma once

#include "runtime/clip/Clip.h"

/// Makes clips by the names of their symbols, out of SVG documents.
///
/// A folder's documents are looked through for symbol names when the first clip is asked for, and read only
/// when one of their symbols is.
class ClipLibrary : public Object {
public:
    /// What the program's own clips and those of loaded files are found in.
    static ClipLibrary& shared();

    ClipLibrary() = default;
    /// A name space of its own. What it doesn't have comes from the outer one.
    explicit ClipLibrary(const Ref<ClipLibrary>& outer)
        : m_outer(outer)
    {
    }

    void addFolder(const QString& path);
    /// Adds the symbols of a document that came from elsewhere. It takes the place of one with the same name.
    /// An error if it can't be read; the library then stays as it was.
    void addDocument(const QByteArray& svg, const QString& name);

    bool has(const QString& symbol) const;
    /// A new clip. An error if there is no such symbol, or if something in it is missing.
    Ref<Clip> make(const QString& symbol) const { return ::make<Clip>(this->symbol(symbol)); }
    /// A new clip of what a document draws outside its symbols. An error if there is no such document.
    Ref<Clip> makePicture(const QString& document) const;
    QStringList symbols() const;

private:
    struct Document {
        QString name;
        QString path; // none for one that was handed over
        QStringList symbols;
        Ref<Markup> markup; // read when first needed
        QHash<const Element*, Ref<Symbol>> read; // empty while one is being read
    };

    Ref<Symbol> symbol(const QString& name) const;
    Ref<Symbol> symbolOf(Document& document, const Element& element) const;
    Ref<Symbol> resolve(Document& from, const Element& use) const;
    Document* find(const QString& fileName) const;
    void read(Document& document) const;
    static void forgetUnseen(Document& document);
    void lookThroughFolders() const;

    Ref<ClipLibrary> m_outer;
    mutable QStringList m_newFolders;
    mutable std::map<QString, std::shared_ptr<Document>> m_documents; // by file name
    mutable double m_lastCleaning = 0; // ms on the clock
};
