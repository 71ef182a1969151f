/*
 * Finds symbols by name in SVG documents and makes clips of them, reading as late as it can. An
 * added folder is only noted; the next lookup lists its files and collects symbol ids by a plain
 * text search, and a file is parsed once something in it is asked for. Each document keeps its
 * read symbols by element, and a use element leads back into symbolOf(), across files if need be.
 * What this library lacks is looked for in the outer one.
 */
#include "runtime/clip/ClipLibrary.h"

#include "runtime/files/Files.h"
#include "runtime/time/Clock.h"

#include <QDir>
#include <QRegularExpression>

namespace {

constexpr double KEPT = 5 * 60'000; // ms at most without a clip that shows it

/// The names of a document's symbols, without reading all of it.
QStringList symbolNames(const QByteArray& svg)
{
    static const QRegularExpression id("\\sid\\s*=\\s*(?:\"([^\"]*)\"|'([^']*)')");
    QStringList names;
    for (qsizetype start = svg.indexOf("<symbol"); start >= 0; start = svg.indexOf("<symbol", start + 1)) {
        const QString tag = QString::fromUtf8(svg.mid(start, svg.indexOf('>', start) - start));
        // Only one of the two groups matches, depending on the kind of quote, and the other is
        // empty, so joining them gives the id.
        if (const auto match = id.match(tag); match.hasMatch())
            names << match.captured(1) + match.captured(2);
    }
    return names;
}

} // namespace

ClipLibrary& ClipLibrary::shared()
{
    static const auto& library = *new Ref<ClipLibrary>(::make<ClipLibrary>());
    return *library;
}

void ClipLibrary::addFolder(const QString& path) { m_newFolders << path; }

void ClipLibrary::addDocument(const QByteArray& svg, const QString& name)
{
    const auto markup = ::make<Markup>(svg, name);
    m_documents[name] = std::make_shared<Document>(name, QString(), symbolNames(svg), markup);
}

void ClipLibrary::lookThroughFolders() const
{
    // The list is emptied, so a folder is looked through once and files that appear later go
    // unnoticed. A file named like an earlier one replaces it.
    for (const QString& folder : std::exchange(m_newFolders, {}))
        for (const QFileInfo& file : QDir(folder).entryInfoList({ "*.svg" }, QDir::Files, QDir::Name)) {
            const QString path = file.absoluteFilePath();
            m_documents[file.fileName()]
                = std::make_shared<Document>(file.fileName(), path, symbolNames(readFile(path)));
        }
}

bool ClipLibrary::has(const QString& symbol) const
{
    return symbols().contains(symbol) || (m_outer && m_outer->has(symbol));
}

Ref<Clip> ClipLibrary::makePicture(const QString& name) const
{
    Document* document = find(name);
    if (!document)
        throw ClipError("there is no clip file \"" + name + '"');
    read(*document);
    return ::make<Clip>(symbolOf(*document, document->markup->root()));
}

QStringList ClipLibrary::symbols() const
{
    lookThroughFolders();
    QStringList all;
    for (const auto& [name, document] : m_documents)
        all << document->symbols;
    return all;
}

/// Lets go of the symbols that no clip shows, and of the elements if none is left. They can be read again.
void ClipLibrary::forgetUnseen(Document& document)
{
    std::vector<std::pair<const Element*, Weak<Symbol>>> symbols(
        document.read.keyValueBegin(), document.read.keyValueEnd());
    // Only weak references remain while the document lets go; what can still be locked afterwards
    // is in use elsewhere. Symbols return only along with the markup, since their keys are
    // addresses of its elements.
    const Weak<Markup> markup(std::exchange(document.markup, nullptr));
    document.read.clear();
    document.markup = markup.lock();
    for (const auto& [element, symbol] : symbols)
        if (markup && symbol)
            document.read[element] = symbol.lock();
}

Ref<Symbol> ClipLibrary::symbol(const QString& name) const
{
    lookThroughFolders();
    // Cleans only when a symbol is asked for, at most once in 300,000 ms. Documents without a path
    // are spared, because read() has no file to load them from again.
    if (const double now = Clock::get().now(); now > m_lastCleaning + KEPT) {
        m_lastCleaning = now;
        for (const auto& [file, document] : m_documents)
            if (!document->path.isNull())
                forgetUnseen(*document);
    }
    // Goes on after the first hit, so that a name in two files is an error and not a matter of
    // order.
    std::shared_ptr<Document> place;
    for (const auto& [file, document] : m_documents) {
        if (!document->symbols.contains(name))
            continue;
        if (place)
            throw ClipError(QString("symbol \"%1\" is in %2 and in %3").arg(name, place->name, file));
        place = document;
    }
    if (!place && m_outer)
        return m_outer->symbol(name);
    if (!place)
        throw ClipError(QString("there is no symbol \"%1\" in any clip file").arg(name));
    read(*place);
    const Element* element = place->markup->find(name);
    // The text search also finds symbols inside XML comments, so the parsed document has the last
    // word.
    if (!element || element->name != u"symbol")
        throw ClipError(QString("there is no symbol \"%1\" in %2").arg(name, place->name));
    return symbolOf(*place, *element);
}

void ClipLibrary::read(Document& document) const
{
    if (!document.markup)
        document.markup = ::make<Markup>(readFile(document.path), document.name, document.path);
}

ClipLibrary::Document* ClipLibrary::find(const QString& fileName) const
{
    lookThroughFolders();
    if (const auto found = m_documents.find(fileName); found != m_documents.end())
        return found->second.get();
    return m_outer ? m_outer->find(fileName) : nullptr;
}

Ref<Symbol> ClipLibrary::symbolOf(Document& document, const Element& element) const
{
    const QString id = element.attribute("id");
    if (const auto known = document.read.constFind(&element); known != document.read.cend()) {
        if (!*known)
            document.markup->fail(element, "symbol \"" + id + "\" contains itself");
        return *known;
    }
    // An empty entry marks a symbol that is being read. If A uses B and B uses A, the second visit
    // to A finds it and fails instead of recursing without end.
    document.read[&element] = {};
    try {
        SymbolReader reader(document.markup, [&](const Element& use) { return resolve(document, use); });
        const auto symbol = reader.read(element, id);
        document.read[&element] = symbol;
        return symbol;
    } catch (...) {
        // Without this a later try would meet the mark and wrongly report a symbol that contains
        // itself.
        document.read.remove(&element);
        throw;
    }
}

/// The symbol that a `<use>` names; none if it names shapes of its own document.
Ref<Symbol> ClipLibrary::resolve(Document& from, const Element& use) const
{
    const QString reference = use.attribute("href");
    const qsizetype hash = reference.indexOf('#');
    // "#oak" stays in this document, while "doors.svg#oak" looks for the file doors.svg and then
    // for oak in it.
    Document* document = hash == 0 ? &from : find(reference.left(hash));
    if (hash < 0 || !document)
        from.markup->fail(use, "there is no clip file for \"" + reference + '"');
    read(*document);
    const Element* target = document->markup->find(reference.mid(hash + 1));
    if (!target)
        from.markup->fail(use, "there is nothing called \"" + reference + '"');
    if (target->name == u"symbol")
        return symbolOf(*document, *target);
    if (document != &from)
        from.markup->fail(use, "\"" + reference + "\" is no symbol, and only symbols reach into other files");
    return {};
}
