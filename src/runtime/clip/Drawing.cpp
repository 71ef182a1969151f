/*
 * Turns neighbouring shapes of an SVG document into a small document of their own and has librsvg
 * measure or paint it. That text is what bounds(), hits() and paint() start from; bounds() and
 * paint() also look up earlier results by it in DrawingStore, so it must come out the same in each
 * run. A request for a picture looks into a table in memory first and paints only if nothing is
 * kept there; a stretched picture is made from nine parts of the plain one. Results are filled in
 * on demand without a lock, so calls must not overlap between threads.
 */
#include "runtime/clip/Drawing.h"

#include "runtime/clip/DrawingStore.h"
#include "runtime/core/Reading.h"
#include "runtime/core/Value.h"
#include "runtime/display/SparePicture.h"

#include <QPainter>

#undef signals // a name of GLib's
#include <gio/gio.h>
#include <librsvg/rsvg.h>

namespace {

constexpr int MAX_WEIGHT = 100'000; // elements drawn for one drawing
// At four bytes a pixel this comes to 64 MB.
constexpr double MAX_PIXELS = 16e6; // of one picture; beyond, it is painted coarser
constexpr double MAX_SIDE = 30'000; // pixels; the painter takes no longer ones
constexpr double MAX_REACH = 500; // of shadows and the like
constexpr double OUTLINE_SIZE = 256; // pixels on the longer side

/// Shows every shape that isn't "none", at once and without costly effects.
const QString OUTLINES
    = "* { opacity: 1 !important; fill-opacity: 1 !important; stroke-opacity: 1 !important;"
      " stop-opacity: 1 !important; filter: none !important; mask: none !important; }";

// Twelve digits at most and a point in every locale, so that equal values give equal text: { 0.5,
// 2, 100 } becomes "0.5 2 100".
QString numbers(std::initializer_list<double> values)
{
    QStringList texts;
    for (const double value : values)
        texts << QString::number(value, 'g', 12);
    return texts.join(' ');
}

// Lets a unique_ptr give back its reference to a GLib object. It isn't called for a null pointer,
// so a document without a path can have an empty base.
template <class T> struct Unref {
    void operator()(T* object) const { g_object_unref(object); }
};
template <class T> using GLib = std::unique_ptr<T, Unref<T>>;

GLib<RsvgHandle> open(const QString& document, const Markup& markup)
{
    // The stream reads from these bytes without copying them, so they have to outlive it. They are
    // declared first and therefore destroyed last.
    const QByteArray bytes = document.toUtf8();
    const GLib<GInputStream> stream(
        g_memory_input_stream_new_from_data(bytes.constData(), bytes.size(), nullptr));
    // Pictures are found in the document's own folder only.
    const GLib<GFile> base(
        markup.path().isNull() ? nullptr : g_file_new_for_path(markup.path().toUtf8().constData()));
    GError* error = nullptr;
    GLib<RsvgHandle> handle(
        rsvg_handle_new_from_stream_sync(stream.get(), base.get(), RSVG_HANDLE_FLAGS_NONE, nullptr, &error));
    if (!handle) {
        // The message belongs to the error, so it is copied before the error is freed.
        const QString problem = error->message;
        g_error_free(error);
        throw ClipError(markup.name() + " can't be drawn: " + problem);
    }
    return handle;
}

/// Paints the document's whole area over a picture's whole size.
void paintOver(QImage& picture, const QString& document, const Markup& markup)
{
    const auto handle = open(document, markup);
    // Cairo's ARGB32 holds premultiplied colours, so a picture that isn't Alpha8 has to be
    // Format_ARGB32_Premultiplied.
    const auto format = picture.format() == QImage::Format_Alpha8 ? CAIRO_FORMAT_A8 : CAIRO_FORMAT_ARGB32;
    // Cairo paints straight into the picture's memory, row length included. The surface must be
    // gone before the picture is.
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        picture.bits(), format, picture.width(), picture.height(), int(picture.bytesPerLine()));
    cairo_t* painter = cairo_create(surface);
    const RsvgRectangle all { 0, 0, double(picture.width()), double(picture.height()) };
    GError* error = nullptr;
    const bool painted = rsvg_handle_render_document(handle.get(), painter, &all, &error);
    // Both are released before the result is looked at, so that the throw below leaks neither.
    cairo_destroy(painter);
    cairo_surface_destroy(surface);
    if (!painted) {
        const QString problem = error->message;
        g_error_free(error);
        throw ClipError(markup.name() + " can't be drawn: " + problem);
    }
}

/// The box around the pixels that aren't empty.
QRect filledPart(const QImage& picture)
{
    const int pixelSize = picture.depth() / 8;
    // A clear pixel is zero in all its bytes, as colours are premultiplied; this works for one
    // byte a pixel as well as for four.
    const auto isEmpty = [&](int row, int from, int to) {
        const uchar* line = picture.constScanLine(row);
        return std::all_of(
            line + from * pixelSize, line + to * pixelSize, [](uchar byte) { return byte == 0; });
    };
    // Clear rows go first. In a picture with nothing in it top meets bottom at the height, the
    // loop over the rows is skipped, and the result is a QRect for which isEmpty() is true.
    int top = 0;
    int bottom = picture.height();
    while (top < bottom && isEmpty(top, 0, picture.width()))
        ++top;
    while (bottom > top && isEmpty(bottom - 1, 0, picture.width()))
        --bottom;
    // Each row is searched only outside the columns already known to be filled, so the box can
    // grow but never shrink.
    int left = picture.width();
    int right = 0;
    for (int row = top; row < bottom; ++row) {
        int first = 0;
        while (first < left && isEmpty(row, first, first + 1))
            ++first;
        left = first;
        int last = picture.width();
        while (last > right && isEmpty(row, last - 1, last))
            --last;
        right = last;
    }
    // A QRect made of two points includes the second, hence the - 1.
    return { QPoint(left, top), QPoint(right - 1, bottom - 1) };
}

// Carries a value from one axis to another, part by part; beyond the ends it is shifted, not
// scaled. From { 0, 10, 90, 100 } to { 0, 10, 190, 200 }, 50 becomes 10 + 40 * 180 / 80 = 100, 95
// becomes 195 and 110 becomes 210.
double mapAxis(double value, std::array<double, 4> from, std::array<double, 4> to)
{
    if (value <= from[0])
        return value - from[0] + to[0];
    // No division by zero here: the value lies above from[i - 1] and not above from[i], so the two
    // differ.
    for (int i = 1; i < 4; ++i)
        if (value <= from[i])
            return to[i - 1] + (value - from[i - 1]) * (to[i] - to[i - 1]) / (from[i] - from[i - 1]);
    return value - from[3] + to[3];
}

using Edges = std::array<double, 4>;

/// Where the parts of an axis begin and end. Margins that have no room shrink.
Edges edges(double start, double end, double before, double after)
{
    // Margins of 30 and 30 on a length of 40 get the factor 2/3 and meet in the middle at 20. The
    // tiny lower limit is for an axis without margins.
    const double fit = std::min(1.0, (end - start) / std::max(before + after, 1e-9));
    return { start, start + before * fit, end - after * fit, end };
}
Edges across(const QRectF& box, const QMarginsF& m)
{
    return edges(box.left(), box.right(), m.left(), m.right());
}
Edges down(const QRectF& box, const QMarginsF& m)
{
    return edges(box.top(), box.bottom(), m.top(), m.bottom());
}

// The drawing's serial number stands for it rather than its address, which a later drawing could
// get again while old pictures are still in the table.
struct Key {
    uint64_t drawing;
    double scaleX, scaleY;
    double width, height;
    bool operator==(const Key&) const = default;
};
size_t qHash(const Key& key, size_t seed)
{
    return qHashMulti(seed, key.drawing, key.scaleX, key.scaleY, key.width, key.height);
}

// The scale is the one that was really painted, which can be lower than the one asked for in the
// key.
struct Painted {
    SparePicture image;
    QPoint corner;
    QSizeF scale;
};

// One table for all drawings. It is never destroyed, so nothing that runs at the program's end can
// find it gone.
QHash<Key, Painted>& pictures()
{
    static auto& pictures = *new QHash<Key, Painted>;
    return pictures;
}

} // namespace

// A box from -20 with a width of 100, brought to 300, begins at -60: the origin stays a fifth of
// the way in. Without a width or height there is no such share, and the old position is kept.
Stretch Stretch::to(QSizeF size, const QRectF& box, const QMarginsF& margins)
{
    const double x = box.width() > 0 ? box.x() * size.width() / box.width() : box.x();
    const double y = box.height() > 0 ? box.y() * size.height() / box.height() : box.y();
    return { box, margins, QRectF(QPointF(x, y), size) };
}

QPointF Stretch::map(QPointF drawn) const
{
    if (isPlain())
        return drawn;
    return { mapAxis(drawn.x(), across(box, margins), across(stretched, margins)),
        mapAxis(drawn.y(), down(box, margins), down(stretched, margins)) };
}

// Swapping the two boxes turns the mapping round. Both directions compute their edges from the
// same boxes and margins, so shrunken margins agree too.
QPointF Stretch::unmap(QPointF shown) const { return Stretch { stretched, margins, box }.map(shown); }

// There must be at least one shape, and all need the same parent, as only the first one's is
// followed. The clip and the shapes are elements of the markup, which the reference held here
// keeps alive.
Drawing::Drawing(const Ref<Markup>& markup, const Element& clip, std::vector<const Element*> shapes)
    : m_markup(markup)
    , m_clip(clip)
    , m_shapes(std::move(shapes))
{
    static uint64_t made = 0;
    m_serial = ++made;
    // Weighing comes before any painting and also finds elements that contain themselves, for
    // which Markup::weigh throws.
    double weight = 0;
    for (const Element* shape : m_shapes)
        weight += markup->weight(*shape);
    if (weight > MAX_WEIGHT)
        markup->fail(*m_shapes.front(), "too many elements are drawn here");
}

/// A document of its own for these shapes, with what they refer to and the looks that they inherit.
QString Drawing::document(const QRectF& area, const QString& style) const
{
    // From the outermost element down to the parent of the shapes, the order in which the groups
    // are opened below.
    std::vector<const Element*> around;
    for (const Element* element = m_shapes.front()->parent; element; element = element->parent)
        around.insert(around.begin(), element);

    // The area has to fill the picture exactly, even when the scales across and down differ, so
    // the aspect ratio isn't kept.
    QString out
        = "<svg xmlns=\"http://www.w3.org/2000/svg\" overflow=\"visible\" preserveAspectRatio=\"none\"";
    // Without a viewBox one unit is one pixel, so that bounds() can use the measured numbers as
    // they are.
    if (!area.isNull())
        out += " viewBox=\"" + numbers({ area.x(), area.y(), area.width(), area.height() }) + '"';
    out += "><style>";
    // The XML reader has resolved the entities in the sheets, so they are escaped again.
    for (const Element* sheet : m_markup->styleSheets())
        out += sheet->plainText().toHtmlEscaped();
    out += style + "</style><defs>";
    // The targets come in the order of their addresses, which changes from run to run. They are
    // therefore gathered as texts first and sorted.
    QStringList definitions;
    for (const Element* target : targets()) {
        QString& definition = definitions.emplace_back();
        if (target->name != u"symbol") {
            writeElement(definition, *target);
            continue;
        }
        // A symbol becomes a group that keeps its id, so references still find it, but has no
        // viewport to scale or cut its content.
        writeTag(definition, "g", *target);
        for (const Element* child : target->children)
            writeElement(definition, *child);
        definition += "</g>";
    }
    definitions.sort(); // the same text for the same drawing, in every run
    out += definitions.join(QString());
    // Lengths in percent count by the size of the whole document.
    const QSizeF size = m_markup->size();
    out += "</defs><svg overflow=\"visible\" width=\"" + numbers({ size.width() }) + "\" height=\""
        + numbers({ size.height() }) + "\">";

    // What moves or hides the clip as a whole is done to the clip.
    std::set<QString> skipped { "id", "transform", "opacity", "filter", "mask", "clip-path", "display",
        "visibility" };
    // Outside the clip the long list is left out. The clip itself keeps its filter, mask,
    // clip-path, display and visibility, and elements further in lose only their id. Ids go
    // because these are hollow copies: a reference should find the full element in the defs.
    for (const Element* element : around) {
        if (element == &m_clip)
            skipped = { "id", "transform", "opacity" };
        writeTag(out, "g", *element, skipped);
        if (element == &m_clip)
            skipped = { "id" };
    }
    // bounds() measures the group by this id, so the two have to match.
    out += "<g id=\"shapes\">";
    for (const Element* shape : m_shapes)
        writeElement(out, *shape);
    out += "</g>";
    for (size_t i = 0; i < around.size(); ++i)
        out += "</g>";
    return out + "</svg></svg>";
}

// Collected once, then kept. What a style sheet refers to is included even if its rule fits none
// of these shapes, since the sheets are written out whole.
const std::set<const Element*>& Drawing::targets() const
{
    if (!m_targets) {
        m_targets.emplace();
        for (const Element* shape : m_shapes)
            m_targets->merge(m_markup->targets(*shape));
        for (const Element* sheet : m_markup->styleSheets())
            m_targets->merge(m_markup->targets(*sheet));
        // The looks of the elements around, but not their other content.
        for (const Element* element = m_shapes.front()->parent; element; element = element->parent)
            m_targets->merge(m_markup->targets(Element { .attributes = element->attributes }));
    }
    return *m_targets;
}

QRectF Drawing::bounds() const
{
    if (!m_bounds) {
        const QString outlines = document({}, OUTLINES);
        // Called only if the store has no box for this text. When it throws, m_bounds stays unset
        // and the next call tries again.
        const auto measure = [&]() -> DrawingStore::Entry {
            const auto handle = open(outlines, *m_markup);
            const RsvgRectangle viewport { 0, 0, 1000, 1000 };
            RsvgRectangle ink {};
            RsvgRectangle logical {};
            if (!rsvg_handle_get_geometry_for_layer(
                    handle.get(), "#shapes", &viewport, &ink, &logical, nullptr))
                m_markup->fail(*m_shapes.front(), "the shapes can't be measured");
            // The ink box takes in strokes, the logical one goes by the bare outlines; the union
            // covers both.
            return { QRectF(ink.x, ink.y, ink.width, ink.height)
                         .united(QRectF(logical.x, logical.y, logical.width, logical.height)) };
        };
        m_bounds = DrawingStore::get(outlines, measure).box;
    }
    return *m_bounds;
}

/// With the room that filters need, such as shadows.
QRectF Drawing::paintedArea() const
{
    double reach = 0;
    double scale = 1;
    const auto measure = [&](const auto& self, const Element& element) -> void {
        // Gives the largest part, not the total: "2 4" counts as 4. A part that reads as NaN is
        // passed over, because std::max then returns its first argument.
        const auto sum = [&](const QString& attribute) {
            double all = 0;
            for (const QString& part : element.attribute(attribute).split(' '))
                all = std::max(all, std::abs(readNumber(part)));
            return all;
        };
        // A blur fades out after about three times its deviation. A shadow with stdDeviation 2, dx
        // 3 and dy 4 reaches 6 + 3 + 4 = 13 units; a transform that doubles sizes makes that 26.
        if (element.name.startsWith(u"fe"))
            reach += 3 * sum("stdDeviation") + sum("dx") + sum("dy") + sum("radius");
        const QTransform transform = m_markup->transform(element);
        // The lengths that a unit across and a unit down get by this transform; matrix(2 0 0 3 0
        // 0) gives 2 and 3. The largest one found counts, and never less than 1.
        scale = std::max({ scale, std::hypot(transform.m11(), transform.m12()),
            std::hypot(transform.m21(), transform.m22()) });
        for (const Element* child : element.children)
            self(self, *child);
    };
    for (const Element* shape : m_shapes)
        measure(measure, *shape);
    for (const Element* target : targets())
        measure(measure, *target);
    const double room = std::min(reach * scale, MAX_REACH);
    return bounds().adjusted(-room, -room, room, room);
}

bool Drawing::hits(QPointF point) const
{
    // A QRectF without width or height contains no point, so the divisions below are never by
    // zero.
    const QRectF box = bounds();
    if (!box.contains(point))
        return false;
    if (m_outline.isNull()) {
        // A box of 512 x 128 gets an outline of 256 x 64 pixels, whatever scale the drawing is
        // shown at.
        const double scale = OUTLINE_SIZE / std::max(box.width(), box.height());
        m_outline = QImage(std::max(1, int(std::ceil(box.width() * scale))),
            std::max(1, int(std::ceil(box.height() * scale))), QImage::Format_Alpha8);
        m_outline.fill(0);
        paintOver(m_outline, document(box, OUTLINES), *m_markup);
    }
    // A point on the far edge is still inside the box but would fall one pixel behind the last,
    // hence the limits below. Opacity is forced to full in the outline, so a value above 64 of 255
    // means that about a quarter of the pixel is covered.
    const int x = int((point.x() - box.x()) / box.width() * m_outline.width());
    const int y = int((point.y() - box.y()) / box.height() * m_outline.height());
    return m_outline.constScanLine(std::min(y, m_outline.height() - 1))[std::min(x, m_outline.width() - 1)]
        > 64;
}

Drawing::Picture Drawing::picture(QSizeF scale, const Stretch& stretch) const
{
    const Key key { m_serial, scale.width(), scale.height(), stretch.stretched.width(),
        stretch.stretched.height() };
    if (const auto known = pictures().constFind(key); known != pictures().cend() && known->image.isKept())
        return { known->image.image(), known->corner, known->scale };
    // An empty Stretch is plain, so this calls itself once at most. The plain picture enters the
    // table too and serves further sizes.
    const Picture made = stretch.isPlain() ? paint(scale) : resize(picture(scale, {}), stretch);
    // Entries whose image has been given up are swept out only when a new picture is added, so
    // that finding a known one stays cheap.
    pictures().removeIf([](const auto& entry) { return !entry.value().image.isKept(); });
    pictures().insert(key, { SparePicture(made.image), made.corner, made.scale });
    return made;
}

Drawing::Picture Drawing::paint(QSizeF scale) const
{
    const QRectF area = paintedArea();
    if (area.isEmpty())
        return { {}, {}, scale };
    const double width = area.width() * scale.width();
    const double height = area.height() * scale.height();
    // Both directions shrink alike. An area of 8000 x 8000 pixels is four times MAX_PIXELS, so the
    // factor is the square root of 1/4, and 4000 x 4000 are painted.
    scale *= std::min({ 1.0, std::sqrt(MAX_PIXELS / (width * height)), MAX_SIDE / std::max(width, height) });
    const double x = scale.width();
    const double y = scale.height();
    // Widened to whole pixels counted from the origin: 0.3 to 10.2 units at scale 2 is 0.6 to
    // 20.4, so pixels 0 to 21 are covered. The viewBox is computed back from these, here 0 to
    // 10.5, to keep pixels and units in line.
    const QRect covered
        = QRectF(area.x() * x, area.y() * y, area.width() * x, area.height() * y).toAlignedRect();

    const QString shapes
        = document({ covered.x() / x, covered.y() / y, covered.width() / x, covered.height() / y }, {});
    const auto draw = [&]() -> DrawingStore::Entry {
        QImage whole(covered.size(), QImage::Format_ARGB32_Premultiplied);
        if (whole.isNull())
            throw ClipError(m_markup->name() + ": no memory for a picture");
        whole.fill(0);
        paintOver(whole, shapes, *m_markup);
        const QRect filled = filledPart(whole);
        if (filled.isEmpty())
            return {};
        // This may reach beyond the painted picture, where copy() fills in clear pixels.
        const QRect kept
            = filled.adjusted(-1, -1, 1, 1); // a clear edge, so that a turned picture has smooth ones
        return { kept, whole.copy(kept) };
    };
    // The same area at two scales can give the same document, so the size in pixels is needed to
    // tell the entries apart.
    const QString size = QString("%1 x %2").arg(covered.width()).arg(covered.height());
    const auto [kept, picture] = DrawingStore::get(shapes + size, draw);
    // The kept box counts from the covered area: with that at (-10, -5) and the box at (3, 4), the
    // image's corner is (-7, -1).
    return { picture, covered.topLeft() + kept.topLeft().toPoint(), scale };
}

/// The parts of the plain picture, each brought to its new size.
Drawing::Picture Drawing::resize(const Picture& plain, const Stretch& stretch) const
{
    if (plain.image.isNull())
        return plain;
    const QRect before(plain.corner, plain.image.size());
    const auto pixel = [&](QPointF point) {
        return QPointF(point.x() * plain.scale.width(), point.y() * plain.scale.height()).toPoint();
    };
    const auto unit = [&](QPoint pixel) {
        return QPointF(pixel.x() / plain.scale.width(), pixel.y() / plain.scale.height());
    };
    // The inner corners of the margins, in pixels of the plain picture.
    const QPoint inner[] {
        pixel({ stretch.box.left() + stretch.margins.left(), stretch.box.top() + stretch.margins.top() }),
        pixel({ stretch.box.right() - stretch.margins.right(),
            stretch.box.bottom() - stretch.margins.bottom() })
    };
    // Four points down the diagonal: their x values divide the columns, their y values the rows.
    // The outer ones are the image's own edges, so shadows beyond the box belong to the margins
    // and keep their width. QRect's last pixel is included, hence the + 1.
    const QPoint from[] { before.topLeft(), inner[0], inner[1], before.bottomRight() + QPoint(1, 1) };
    QPoint to[4];
    // Edges are rounded before the parts are made from them, so neighbouring parts share an edge
    // and leave no gap.
    std::ranges::transform(from, to, [&](QPoint edge) { return pixel(stretch.map(unit(edge))); });

    const QSize size(to[3].x() - to[0].x(), to[3].y() - to[0].y());
    // The product is taken as double, since it could overflow an int. A size out of range gives no
    // picture at all.
    if (size.isEmpty() || double(size.width()) * size.height() > 4 * MAX_PIXELS)
        return { {}, {}, plain.scale };
    Picture made { QImage(size, QImage::Format_ARGB32_Premultiplied), to[0], plain.scale };
    made.image.fill(0);
    QPainter painter(&made.image);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    // Pixels are put in place as they are, transparency included, instead of being blended.
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const auto part = [&](const QPoint* edges, QPoint corner) {
                return QRect(QPoint(edges[column].x(), edges[row].y()) - corner,
                    QPoint(edges[column + 1].x(), edges[row + 1].y()) - corner - QPoint(1, 1));
            };
            // Taking off the first edge turns positions counted from the drawing's origin into
            // positions in each image.
            const QRect source = part(from, from[0]);
            const QRect target = part(to, to[0]);
            if (!source.isEmpty() && !target.isEmpty())
                painter.drawImage(target, plain.image, source);
        }
    return made;
}
