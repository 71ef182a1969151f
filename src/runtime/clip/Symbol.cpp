/*
 * Turns an element of an SVG document into a Symbol: parts in drawing order, with the span of
 * frames that each is seen on. read() starts a new reader for the element, and readGroup() walks
 * the children, gathering plain shapes into drawings and handing the rest to readChild(). A child
 * that is neither a text nor a resolved reference goes through read() again, so nested groups
 * become nested symbols. finish() has to come last, since the frame count, the weight and the
 * changes depend on the whole list of parts. Input that can't be used ends in Markup::fail(),
 * which doesn't return.
 */
#include "runtime/clip/Symbol.h"

#include "runtime/core/Value.h"

#include <QColor>

namespace {

// Stands for "to the last frame" while the frame count isn't known yet. It lies far above 10'000,
// the highest frame that can be given, and finish() replaces it.
constexpr int ALWAYS = 1 << 20;
constexpr double MAX_WEIGHT = 20'000; // nodes

/// Elements that are drawn only where others refer to them.
bool isDefinition(const Element& element)
{
    static const std::set<QString> names { "defs", "symbol", "clipPath", "mask", "pattern", "marker",
        "filter", "linearGradient", "radialGradient", "style" };
    return names.contains(element.name);
}

bool isOn(const Element& element, const QString& attribute)
{
    return element.attribute(attribute) == u"true";
}

/// Whether an element's transform and opacity are the child's. A single shape is drawn with its own.
bool isMoved(const Element& element)
{
    return element.name == u"g" || element.name == u"text" || element.name == u"use";
}

// A value with a percent sign is divided by 100, and the result is kept within 0 to 1. An element
// without one is opaque.
double opacityOf(const Element& element)
{
    const QString text = element.look("opacity");
    return text.isNull() ? 1 : std::clamp(readNumber(text) / (text.endsWith('%') ? 100 : 1), 0.0, 1.0);
}

// Words other than the bold ones, such as "normal" or "lighter", and a missing value all give 400.
int weightOf(const QString& text)
{
    return text == u"bold" || text == u"bolder" ? 700 : text.toInt() > 0 ? text.toInt() : 400;
}

} // namespace

// Drawings already lie in the clip's coordinates, while texts and child clips are mapped by their
// part's transform. A part's own box is tried before its symbol, so a clip that is given a size
// counts with that size.
QRectF Symbol::box() const
{
    if (viewBox)
        return *viewBox;
    QRectF all;
    for (const Part& part : parts) {
        if (part.firstFrame > 1)
            continue;
        if (part.drawing)
            all |= part.drawing->bounds();
        else if (part.box)
            all |= part.transform.mapRect(*part.box);
        else if (part.symbol)
            all |= part.transform.mapRect(part.symbol->box());
    }
    return all;
}

// True if no change lies after the earlier frame, up to and including the later one. With changes
// at 5, frames 2 and 4 are the same, and so are 5 and 9, but 4 and 5 differ.
bool Symbol::isSame(int frame, int otherFrame) const
{
    const auto next = changes.upper_bound(std::min(frame, otherFrame));
    return next == changes.end() || *next > std::max(frame, otherFrame);
}

Ref<Symbol> SymbolReader::read(const Element& element, const QString& path)
{
    const auto symbol = make<Symbol>();
    if (element.name == u"symbol")
        symbol->name = element.attribute("id");
    symbol->place = QString("\"%1\" in %2").arg(path, m_markup->name());
    symbol->frameCount = int(std::clamp(m_markup->number(element, "data-frames", 1), 1.0, 10'000.0));
    symbol->standsStill = isOn(element, "data-stop");
    if (element.has("data-slice")) {
        const auto margins = m_markup->numbers(element, "data-slice", 4);
        symbol->slices = QMarginsF(margins[0], margins[1], margins[2], margins[3]);
    }
    if (element.name == u"symbol" && element.has("viewBox")) {
        const auto box = m_markup->numbers(element, "viewBox", 4);
        symbol->viewBox = QRectF(box[0], box[1], box[2], box[3]);
    }

    // The last frame named, the clip element and the path belong to one clip. With a reader of its
    // own, a nested clip numbers its frames from 1 and leaves the outer numbering alone.
    SymbolReader inner(m_markup, m_resolve); // groups can stand in each other
    inner.m_path = path;
    // Starts without the element's own transform and opacity: for a child, readGroup() has put
    // them into its part, and they would count twice here.
    const Context all { {}, 1, { 1, ALWAYS } };
    if (element.name == u"symbol" || element.name == u"g" || !element.parent) {
        inner.m_clip = &element;
        inner.readGroup(*symbol, element, all);
    } else {
        inner.m_clip = element.parent;
        symbol->liesInPlace = true;
        symbol->parts.push_back({ .lastFrame = ALWAYS,
            .drawing = make<Drawing>(m_markup, *inner.m_clip, std::vector { &element }) });
    }
    inner.finish(*symbol);
    // Each use of a symbol adds its full weight again, so a few levels of nesting can multiply
    // quickly.
    if (symbol->weight > MAX_WEIGHT)
        m_markup->fail(element, "\"" + path + "\" is made of too many clips");
    return symbol;
}

void SymbolReader::finish(Symbol& symbol)
{
    std::ranges::stable_sort(symbol.labels, {}, &Symbol::Label::frame);
    if (!symbol.labels.empty())
        symbol.frameCount = std::max(symbol.frameCount, symbol.labels.back().frame); // which may be empty
    // The count has to be final before the next loop cuts spans and looks for changes. With one
    // part on all frames and one on 3-5, the count becomes 5, the first part ends at 5, and the
    // only change is at 3; nothing changes after the last frame.
    for (const Symbol::Part& part : symbol.parts)
        if (part.lastFrame != ALWAYS)
            symbol.frameCount = std::max(symbol.frameCount, part.lastFrame);
    for (Symbol::Part& part : symbol.parts) {
        part.lastFrame = std::min(part.lastFrame, symbol.frameCount);
        symbol.weight += part.symbol ? part.symbol->weight : 1;
        if (part.firstFrame > 1)
            symbol.changes.insert(part.firstFrame);
        if (part.lastFrame < symbol.frameCount)
            symbol.changes.insert(part.lastFrame + 1);
    }
}

/// Whether an element is, or holds, more than shapes.
bool SymbolReader::isStructure(const Element& element)
{
    if (isDefinition(element) || element.name.isEmpty())
        return false;
    // Remembers the answer, as readGroup() asks again on each level and would otherwise walk the
    // same subtree many times.
    if (const auto known = m_structure.constFind(&element); known != m_structure.cend())
        return *known;
    const bool structure = element.has("data-name") || element.has("data-frame") || element.has("data-label")
        || (element.name == u"use" && m_resolve(element))
        || std::ranges::any_of(element.children, [&](const Element* child) { return isStructure(*child); });
    m_structure.insert(&element, structure);
    return structure;
}

// Neighbouring shapes share one drawing, and a structural element ends the run to keep the drawing
// order. A rectangle, a path, a named group and a circle make three parts: a drawing of two
// shapes, a child and a drawing of one.
void SymbolReader::readGroup(Symbol& symbol, const Element& group, const Context& context)
{
    std::vector<const Element*> shapes;
    const auto endShapes = [&] {
        if (!shapes.empty())
            symbol.parts.push_back({ .firstFrame = context.frames.first,
                .lastFrame = context.frames.last,
                .drawing = make<Drawing>(m_markup, *m_clip, std::exchange(shapes, {})) });
    };
    for (const Element* element : group.children) {
        if (element->name.isEmpty() || isDefinition(*element))
            continue;
        if (!isStructure(*element)) {
            shapes.push_back(element);
            continue;
        }
        endShapes();
        Context inner = context;
        inner.frames = readFrames(symbol, *element, context.frames);
        // Spans are intersected, so 5-6 inside 1-3 comes back as 5 to 3.
        if (inner.frames.first > inner.frames.last)
            m_markup->fail(*element, "a frame group stands in one of other frames");
        if (isMoved(*element)) {
            // Qt applies the left factor first: the element's own transform, then that of the
            // groups around it.
            inner.transform = m_markup->transform(*element) * context.transform;
            inner.alpha *= opacityOf(*element);
        }
        if (element->has("data-name") || element->name == u"use")
            readChild(symbol, *element, inner);
        else
            readGroup(symbol, *element, inner);
    }
    endShapes();
}

// A label without a frame takes the one after the highest named so far: after "1-4" it stands on
// 5. A single number is both ends of its span, and text that isn't a number reads as 0 and is
// refused. The label keeps the group's own first frame, even where the surrounding span cuts it
// off.
SymbolReader::Span SymbolReader::readFrames(Symbol& symbol, const Element& element, Span around)
{
    QString text = element.attribute("data-frame");
    if (text.isNull()) {
        if (!element.has("data-label"))
            return around;
        text = QString::number(m_lastFrame + 1);
    }
    const QStringList ends = text.split('-');
    const int first = ends.first().toInt();
    const int last = ends.last().toInt();
    if (ends.size() > 2 || first < 1 || last < first || last > 10'000)
        m_markup->fail(element, "\"" + text + "\" is no frame or span of frames");
    m_lastFrame = std::max(m_lastFrame, last);
    if (element.has("data-label"))
        symbol.labels.push_back({ element.attribute("data-label"), first });
    return { std::max(first, around.first), std::min(last, around.last) };
}

void SymbolReader::readChild(Symbol& symbol, const Element& element, const Context& context)
{
    Symbol::Part part;
    part.name = element.attribute("data-name");
    part.firstFrame = context.frames.first;
    part.lastFrame = context.frames.last;
    part.transform = context.transform;
    part.alpha = context.alpha;
    part.startsHidden = isOn(element, "data-hidden");
    part.maskOf = element.attribute("data-mask").split(' ', Qt::SkipEmptyParts);

    if (element.name == u"text") {
        const auto box = m_markup->numbers(element, "data-box", 4);
        part.box = QRectF(box[0], box[1], box[2], box[3]);
        // A reference that doesn't resolve leaves the symbol null and is read below as a shape.
        part.text = readText(element);
    } else if (element.name == u"use" && (part.symbol = m_resolve(element))) {
        const double x = m_markup->number(element, "x", 0);
        const double y = m_markup->number(element, "y", 0);
        // Only width and height together make a box, which then holds x and y too. Otherwise x and
        // y move the child before its other transforms.
        if (element.has("width") && element.has("height"))
            part.box
                = QRectF(x, y, m_markup->number(element, "width", 0), m_markup->number(element, "height", 0));
        else
            part.transform = QTransform::fromTranslate(x, y) * part.transform;
    } else {
        part.symbol = read(element, m_path + '.' + part.name);
    }
    // Frames start at 1, so 0 still means that no label matched. A text has no symbol and hence no
    // labels, so it always fails here.
    if (element.has("data-at")) {
        const QString label = element.attribute("data-at");
        for (const Symbol::Label& known : part.symbol ? part.symbol->labels : std::vector<Symbol::Label>())
            if (known.name == label)
                part.startFrame = known.frame;
        if (!part.startFrame)
            m_markup->fail(element, "there is no frame labelled \"" + label + "\" to start at");
    }

    // A name may return on other frames, as 1-4 and 5-8, but 1-5 and 5-8 would put two children on
    // frame 5. A part without a span still ends at ALWAYS here and so collides with later frames
    // too.
    for (const Symbol::Part& other : symbol.parts) {
        if (part.name.isNull() || other.name != part.name)
            continue;
        if (other.text.has_value() != part.text.has_value())
            m_markup->fail(element, "\"" + part.name + "\" is a text on some frames only");
        if (other.firstFrame <= part.lastFrame && part.firstFrame <= other.lastFrame)
            m_markup->fail(element, "two children of a frame are named \"" + part.name + "\"");
    }
    symbol.parts.push_back(std::move(part));
}

TextLook SymbolReader::readText(const Element& element) const
{
    TextFormat format = TextFormat::plain();
    if (const double size = readNumber(element.inheritedLook("font-size")); size > 0)
        format.size = size;
    const int weight = weightOf(element.inheritedLook("font-weight"));
    // Weights above 800 use the heavier font without bold, 600 to 800 the normal font with bold.
    // So 900 gives Lato Black, 700 bold Lato and 500 plain Lato.
    format.font = weight > 800 ? "Lato Black" : "Lato";
    format.bold = weight >= 600 && weight <= 800;
    format.italic = element.inheritedLook("font-style") == u"italic";
    if (const QColor color(element.inheritedLook("fill")); color.isValid())
        format.color = color.rgb() & 0xFFFFFF;
    const QString anchor = element.inheritedLook("text-anchor");
    format.align = anchor == u"middle" ? TextAlign::Center
        : anchor == u"end"             ? TextAlign::Right
                                       : TextAlign::Left;
    // Line breaks and indentation in the document shrink to single spaces.
    TextLook look { element.plainText().simplified(), format, isOn(element, "data-wrap"),
        isOn(element, "data-input"), isOn(element, "data-fit") };
    if (element.has("data-shadow")) {
        // Split at spaces, so the colour has to be written without any.
        const QStringList shadow = element.attribute("data-shadow").simplified().split(' ');
        const QColor color = QColor::fromString(shadow.first());
        if (shadow.size() != 2 || !color.isValid())
            m_markup->fail(element, "data-shadow needs a colour and a distance");
        look.shadowColor = color.rgb() & 0xFFFFFF;
        look.shadowDistance = readNumber(shadow.last());
    }
    return look;
}
