/*
 * Reads an SVG document into a tree of elements and answers questions about it: what an element
 * refers to, how much there is to draw in it, and what its numbers and transforms are. The
 * constructor does all the parsing and finds the ids and style sheets on the way; after that only
 * the remembered weights change. Text is held in nameless elements among the children. writeTag
 * and writeElement go the other way and turn elements back into markup, as Drawing needs for its
 * own documents. Whatever can't be used ends in a ClipError that names the document and the line.
 */
#include "runtime/clip/Markup.h"

#include "runtime/core/Value.h"

#include <QRegularExpression>
#include <QXmlStreamReader>

namespace {

// A screen of the game has some thousand elements.
constexpr int MAX_BYTES = 32 << 20;
// Pieces of text count as well, since they are elements of their own here.
constexpr int MAX_ELEMENTS = 200'000;
// Also limits how deep plainText and writeElement call themselves.
constexpr int MAX_DEPTH = 100;
constexpr int MAX_REFERENCES = 1000;

const QString SVG = "http://www.w3.org/2000/svg";
const QString XLINK = "http://www.w3.org/1999/xlink";
const QRegularExpression SEPARATORS("[\\s,]+"); // of numbers

/// What vector editors write beside the drawing, and what would act by itself.
bool isDrawn(const QXmlStreamReader& xml)
{
    // These are left out with all that they contain. An element without a namespace passes, so a
    // document that doesn't declare SVG's can still be read.
    static const std::set<QString> others { "metadata", "title", "desc", "script", "foreignObject", "animate",
        "set", "animateTransform", "animateMotion", "animateColor" };
    return (xml.namespaceUri().isEmpty() || xml.namespaceUri() == SVG)
        && !others.contains(xml.name().toString());
}

// Both forms of a reference end up as "href", the only name that the other code looks for.
// Attributes with any other prefix are dropped, except xml:space, which keeps its prefix so that
// it can be written out again.
void readAttributes(const QXmlStreamReader& xml, Element& element)
{
    const QXmlStreamAttributes attributes = xml.attributes();
    element.attributes.reserve(size_t(attributes.size()));
    for (const auto& attribute : attributes) {
        const bool plain = attribute.namespaceUri().isEmpty();
        const bool reference = attribute.namespaceUri() == XLINK && attribute.name() == u"href";
        if (attribute.qualifiedName() == u"xml:space")
            element.attributes.emplace_back("xml:space", attribute.value().toString());
        else if (reference && attributes.hasAttribute("href"))
            continue; // the newer form counts
        else if (plain || reference)
            element.attributes.emplace_back(attribute.name().toString(), attribute.value().toString());
    }
}

/// The ids in texts such as "url(#shade)".
void readReferences(const QString& text, QStringList& ids)
{
    // Takes the id with or without quotes: "url(#a) url('#b')" gives a and b.
    static const QRegularExpression reference("url\\(\\s*['\"]?#([^'\")]+)['\"]?\\s*\\)");
    if (!text.contains(u"url("))
        return;
    for (auto match = reference.globalMatch(text); match.hasNext();)
        ids << match.next().captured(1);
}

} // namespace

// A null string means that the attribute isn't there; one that is there but empty gives an empty
// string that isn't null. look() and inheritedLook() pass this difference on.
QString Element::attribute(const QString& wanted) const
{
    for (const auto& [name, value] : attributes)
        if (name == wanted)
            return value.isNull() ? QString("") : value;
    return {};
}

// The style attribute goes before the plain one, as in CSS: with style="fill: red" and fill="blue"
// the look is "red".
QString Element::look(const QString& property) const
{
    for (const QString& part : attribute("style").split(';')) {
        const qsizetype colon = part.indexOf(':');
        if (colon > 0 && QStringView(part).left(colon).trimmed() == property)
            return part.mid(colon + 1).trimmed();
    }
    return attribute(property);
}

// The nearest element that says something counts, beginning with this one; "inherit" passes the
// question on to the parent. Null if none does.
QString Element::inheritedLook(const QString& property) const
{
    for (const Element* element = this; element; element = element->parent)
        if (const QString value = element->look(property); !value.isNull() && value != u"inherit")
            return value;
    return {};
}

QString Element::plainText() const
{
    QString all = text;
    for (const Element* child : children)
        all += child->plainText();
    return all;
}

Markup::Markup(const QByteArray& svg, const QString& name, const QString& path)
    : m_name(name)
    , m_path(path)
{
    if (svg.size() > MAX_BYTES)
        fail(0, "the document is too large");
    QXmlStreamReader xml(svg);
    QSet<QString> texts; // equal ones share their memory
    const auto share = [&texts](QString& text) { text = *texts.insert(text); };
    // The elements begun and not yet ended; the last one is the parent of whatever comes next.
    std::vector<Element*> open;
    const auto add = [&]() -> Element& {
        if (m_elements.size() >= MAX_ELEMENTS)
            fail(xml.lineNumber(), "too many elements");
        // Parents, children, ids and style sheets are plain pointers to these elements, so the
        // container must not move them when it grows.
        Element& element = m_elements.emplace_back();
        element.line = xml.lineNumber();
        if (!open.empty()) {
            element.parent = open.back();
            open.back()->children.push_back(&element);
        }
        return element;
    };
    while (!xml.atEnd()) {
        switch (xml.readNext()) {
        case QXmlStreamReader::StartElement: {
            if (!isDrawn(xml)) {
                // This reads up to the matching end, so the case for EndElement doesn't see that
                // end and the stack stays in step.
                xml.skipCurrentElement();
                break;
            }
            if (open.size() >= MAX_DEPTH)
                fail(xml.lineNumber(), "elements stand too deep in each other");
            Element& element = add();
            element.name = xml.name().toString();
            share(element.name);
            readAttributes(xml, element);
            for (auto& [name, value] : element.attributes) {
                share(name);
                share(value);
            }
            // When an id is used twice, the first element keeps it.
            if (const QString id = element.attribute("id"); !id.isEmpty() && !m_ids.contains(id))
                m_ids.insert(id, &element);
            if (element.name == u"style")
                m_styleSheets.push_back(&element);
            open.push_back(&element);
            break;
        }
        case QXmlStreamReader::EndElement:
            // No more children can come, so the spare room is given back.
            open.back()->children.shrink_to_fit();
            open.pop_back();
            break;
        case QXmlStreamReader::Characters:
            // Blank text is mostly indentation and is dropped, but inside text and tspan a space
            // can be seen.
            if (!open.empty()
                && (!xml.isWhitespace() || open.back()->name == u"text" || open.back()->name == u"tspan"))
                add().text = xml.text().toString();
            break;
        case QXmlStreamReader::EntityReference:
            fail(xml.lineNumber(), "unknown entity \"" + xml.name().toString() + "\"");
        default:
            break;
        }
    }
    // The loop also ends at an error, so only this tells a broken document from a finished one.
    if (xml.hasError())
        fail(xml.lineNumber(), xml.errorString());
    // Text is taken only inside an element, so the first entry is always the root. There are no
    // entries if the root itself was skipped.
    if (m_elements.empty() || m_elements.front().name != u"svg")
        fail(1, "this is no SVG document");
    m_root = &m_elements.front();
}

// Always throws; callers rely on that and don't return after it.
void Markup::fail(qint64 line, const QString& problem) const
{
    throw ClipError(QString("%1, line %2: %3").arg(m_name).arg(line).arg(problem));
}

// The viewBox goes first: "0 0 550 400" gives 550 x 400. Otherwise width and height count. Zero,
// negative and NaN all fail the comparison and lead to 1000 x 1000.
QSizeF Markup::size() const
{
    const QStringList box = m_root->attribute("viewBox").split(SEPARATORS, Qt::SkipEmptyParts);
    const double width = readNumber(box.size() == 4 ? box[2] : m_root->attribute("width"));
    const double height = readNumber(box.size() == 4 ? box[3] : m_root->attribute("height"));
    return width > 0 && height > 0 ? QSizeF(width, height) : QSizeF(1000, 1000);
}

// Direct references only, from the element's own text and attributes and not from its children.
// Ids that don't exist are passed over. One that is named twice is listed twice, so that weigh()
// counts it twice.
std::vector<const Element*> Markup::referredBy(const Element& element) const
{
    QStringList ids;
    readReferences(element.text, ids);
    for (const auto& [name, value] : element.attributes) {
        if (name == u"href" && value.startsWith('#'))
            ids << value.mid(1);
        else
            readReferences(value, ids);
    }
    std::vector<const Element*> found;
    for (const QString& id : ids)
        if (const Element* target = find(id))
            found.push_back(target);
    return found;
}

// Follows references through children and through other targets. The element itself is in the
// result only if something refers to it, and children of targets only if they are referred to
// themselves.
std::set<const Element*> Markup::targets(const Element& element) const
{
    std::set<const Element*> all;
    std::vector<const Element*> open { &element };
    while (!open.empty()) {
        const Element& next = *open.back();
        open.pop_back();
        open.insert(open.end(), next.children.begin(), next.children.end());
        // A target is followed only when it is new to the set, so circles come to an end.
        for (const Element* target : referredBy(next))
            if (all.insert(target).second)
                open.push_back(target);
    }
    return all;
}

// Counts an element once for each time it would be drawn. A group of 10 plain shapes weighs 11, a
// <use> of it 12, and a group of ten such uses 121. Nested references multiply quickly, so the sum
// is a double, which doesn't wrap around.
double Markup::weigh(const Element& element, int depth) const
{
    if (depth > MAX_REFERENCES)
        fail(element, "too many elements refer to each other in a row");
    // 0 stands for not weighed yet, -1 for being weighed right now, and anything above for a
    // finished result.
    const double known = m_weights.value(&element, 0);
    if (known > 0)
        return known;
    if (known < 0)
        fail(element, "<" + element.name + "> contains itself");
    // Marked before going down, so that coming back here by a child or a reference is noticed as a
    // circle.
    m_weights[&element] = -1;
    double sum = 1;
    for (const Element* child : element.children)
        sum += weigh(*child, depth + 1);
    for (const Element* target : referredBy(element))
        sum += weigh(*target, depth + 1);
    m_weights[&element] = sum;
    return sum;
}

// The other value is only for a missing attribute; one that is there but unreadable is an error.
double Markup::number(const Element& element, const QString& attribute, double otherwise) const
{
    return element.has(attribute) ? numbers(element, attribute, 1).front() : otherwise;
}

// Exactly as many numbers as asked for, between blanks or commas: "12px, 3" gives 12 and 3.
std::vector<double> Markup::numbers(const Element& element, const QString& attribute, size_t count) const
{
    std::vector<double> found;
    for (QString part : element.attribute(attribute).split(SEPARATORS, Qt::SkipEmptyParts)) {
        if (part.endsWith(u"px"))
            part.chop(2);
        bool readable = false;
        found.push_back(part.toDouble(&readable));
        // Put as a negation so that NaN is refused too, as each comparison with it is false.
        if (!readable || !(std::abs(found.back()) < 1e6))
            fail(element, QString("\"%1\" in %2 is no usable number").arg(part, attribute));
    }
    if (found.size() != count)
        fail(element, QString("%1 needs %2 numbers").arg(attribute).arg(count));
    return found;
}

QTransform Markup::transform(const Element& element) const
{
    static const QRegularExpression function("\\s*(\\w+)\\s*\\(([^)]*)\\)[\\s,]*");
    static const QRegularExpression number("[-+]?(?:\\d+\\.?\\d*|\\.\\d+)(?:[eE][-+]?\\d+)?");
    const QString text = element.look("transform");
    QTransform all;
    qsizetype position = 0;
    while (position < text.size()) {
        // Each function has to begin where the last one ended. If nothing fits there, the name is
        // empty and the chain below ends in fail(), so the loop can't stand still.
        const auto match = function.match(
            text, position, QRegularExpression::NormalMatch, QRegularExpression::AnchorAtOffsetMatchOption);
        std::vector<double> n;
        // Signs separate numbers too: "10-5" gives 10 and -5.
        for (auto found = number.globalMatch(match.captured(2)); found.hasNext();)
            n.push_back(found.next().captured().toDouble());
        const size_t count = n.size();
        const QString name = match.captured(1);
        QTransform next;
        if (name == u"translate" && (count == 1 || count == 2))
            next.translate(n[0], count == 2 ? n[1] : 0);
        else if (name == u"scale" && (count == 1 || count == 2))
            next.scale(n[0], count == 2 ? n[1] : n[0]);
        else if (name == u"rotate" && count == 1)
            next.rotate(n[0]);
        else if (name == u"rotate" && count == 3)
            next.translate(n[1], n[2]).rotate(n[0]).translate(-n[1], -n[2]);
        else if (name == u"matrix" && count == 6)
            next = QTransform(n[0], n[1], n[2], n[3], n[4], n[5]);
        else if (name == u"skewX" && count == 1)
            next.shear(std::tan(qDegreesToRadians(n[0])), 0);
        else if (name == u"skewY" && count == 1)
            next.shear(0, std::tan(qDegreesToRadians(n[0])));
        else
            fail(element, "transform \"" + text + "\" can't be read");
        // The function written last acts first, and in Qt the left factor does. With
        // "translate(10) scale(2)" a point at 3 goes to 6 and then to 16.
        all = next * all;
        position = match.capturedEnd();
    }
    // Long chains can grow beyond use even if each number is small; NaN is refused here as well.
    for (const double value : { all.m11(), all.m12(), all.m21(), all.m22(), all.dx(), all.dy() })
        if (!(std::abs(value) < 1e6))
            fail(element, "transform \"" + text + "\" is out of range");
    return all;
}

// The name is given apart from the element, so that a symbol can be written as a group. What is
// skipped is left out both as an attribute and as a property in style: without opacity,
// "opacity:.5;fill:red" becomes "fill:red". Attributes that begin with data- are never written.
void writeTag(QString& out, const QString& name, const Element& element, const std::set<QString>& skipped)
{
    const auto write = [&out](const auto&... parts) { (out.append(parts), ...); }; // without texts in between
    write(u'<', name);
    for (const auto& [attribute, value] : element.attributes) {
        if (skipped.contains(attribute) || attribute.startsWith(u"data-"))
            continue;
        QString kept = value;
        if (attribute == u"style" && !skipped.empty()) {
            QStringList properties = value.split(';');
            properties.removeIf([&](const QString& property) {
                // Without a colon indexOf gives -1, and left(-1) is the whole piece.
                return skipped.contains(property.left(property.indexOf(':')).trimmed());
            });
            kept = properties.join(';');
        }
        // Reading has resolved the entities, so quotes, & and < are escaped again to keep the
        // document well-formed.
        write(u' ', attribute, u"=\"", kept.toHtmlEscaped(), u'"');
    }
    write(u'>');
}

void writeElement(QString& out, const Element& element)
{
    // No name means a piece of text, which has neither attributes nor children.
    if (element.name.isEmpty()) {
        out += element.text.toHtmlEscaped();
        return;
    }
    writeTag(out, element.name, element);
    for (const Element* child : element.children)
        writeElement(out, *child);
    out += "</" + element.name + '>';
}
