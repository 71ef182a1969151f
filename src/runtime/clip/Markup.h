#pragma once

#include "runtime/core/Object.h"

#include <QHash>
#include <QString>
#include <QTransform>

#include <deque>
#include <set>
#include <vector>

/// A clip, or the document that it is drawn in, isn't as it should be.
class ClipError : public Error {
public:
    using Error::Error;
    QString name() const override { return "ClipError"; }
};

/// An element of an SVG document, or a piece of text (without a name).
struct Element {
    using Attribute = std::pair<QString, QString>;

    QString name;
    QString text;
    qint64 line = 0;
    std::vector<Attribute> attributes;
    Element* parent = nullptr;
    std::vector<Element*> children;

    /// Null if it isn't given.
    QString attribute(const QString& name) const;
    bool has(const QString& name) const { return !attribute(name).isNull(); }
    /// A property of its look, given as an attribute or in `style`.
    QString look(const QString& property) const;
    /// The same, taken from the nearest element around it that gives it.
    QString inheritedLook(const QString& property) const;
    /// All text inside it.
    QString plainText() const;
};

/// An SVG document as plain elements. Everything that isn't drawn is left out.
class Markup : public Object {
public:
    /// An error names the document and the line. `path` is where pictures inside it are looked for; a
    /// document without one has none but its own.
    Markup(const QByteArray& svg, const QString& name, const QString& path = {});

    const QString& name() const { return m_name; }
    const QString& path() const { return m_path; }
    const Element& root() const { return *m_root; }
    /// As the document gives it, in the units of its drawings.
    QSizeF size() const;
    /// None if there is none.
    const Element* find(const QString& id) const { return m_ids.value(id); }
    const std::vector<const Element*>& styleSheets() const { return m_styleSheets; }

    /// What the element and all inside it refer to, followed to the end.
    std::set<const Element*> targets(const Element& element) const;
    /// How many elements are drawn for this one, references followed. An error if it contains itself.
    double weight(const Element& element) const { return weigh(element, 0); }

    [[noreturn]] void fail(const Element& at, const QString& problem) const { fail(at.line, problem); }

    // Attribute values. An error if they can't be read.
    double number(const Element& element, const QString& attribute, double otherwise) const;
    std::vector<double> numbers(const Element& element, const QString& attribute, size_t count) const;
    QTransform transform(const Element& element) const;

private:
    [[noreturn]] void fail(qint64 line, const QString& problem) const;
    double weigh(const Element& element, int depth) const;
    std::vector<const Element*> referredBy(const Element& element) const;

    QString m_name;
    QString m_path;
    std::deque<Element> m_elements;
    Element* m_root = nullptr;
    QHash<QString, const Element*> m_ids;
    std::vector<const Element*> m_styleSheets;
    mutable QHash<const Element*, double> m_weights; // below 0 while one is being worked out
};

/// Writes an element with all inside it, as it was read.
void writeElement(QString& out, const Element& element);
/// Writes an opening tag with an element's attributes, but for some attributes and properties of its look.
void writeTag(
    QString& out, const QString& name, const Element& element, const std::set<QString>& skipped = {});
