/*
 * Paints SVG documents into images with librsvg and cairo. A sheet is read twice: librsvg loads it
 * for painting, and an XML reader looks for the nested parts that have a picture's name and an
 * area. Each part is then painted alone from the one loaded document; without such parts the whole
 * document becomes one picture. Problems end in an exception that begins with the file's name.
 */
#include "Drawing.h"

#include <QFile>
#include <QFileInfo>
#include <QPainter>
#include <QXmlStreamReader>

#include <librsvg/rsvg.h>

#include <memory>
#include <stdexcept>

namespace {

// One deleter for the C objects used here. The pointer's type picks the overload; an RsvgHandle
// has none of its own and goes to the GObject one.
struct Release {
    void operator()(void* object) const { g_object_unref(object); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* context) const { cairo_destroy(context); }
};
using Document = std::unique_ptr<RsvgHandle, Release>;

[[noreturn]] void fail(const QString& file, const QString& problem)
{
    throw std::runtime_error((file + ": " + problem).toStdString());
}

// Takes over the error: its message is copied before the error is freed, and both happen before
// the throw, so nothing leaks.
void check(const QString& file, gboolean done, GError* error)
{
    if (done)
        return;
    const QString problem = error ? error->message : "can't be painted";
    g_clear_error(&error);
    fail(file, problem);
}

Document open(const QString& file)
{
    // GLib expects the error to be null before the call.
    GError* error = nullptr;
    Document document(rsvg_handle_new_from_file(QFile::encodeName(file), &error));
    check(file, bool(document), error);
    return document;
}

/// Paints what lies in an area of the document: all of it, or the element of that id alone.
QImage paint(const QString& file, const Document& document, const QRectF& area, const QString& id = {})
{
    double width = 0;
    double height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(document.get(), &width, &height) || width < 1 || height < 1)
        fail(file, "needs a width and a height in pixels");
    // A null area means the whole document, whose size is rounded up so that no part of a pixel is
    // cut: 20.2 becomes 21.
    const QSize size = area.isNull() ? QSize(std::ceil(width), std::ceil(height)) : area.size().toSize();
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    if (image.isNull())
        fail(file, QString("has no size that can be painted: %1 x %2").arg(size.width()).arg(size.height()));
    // A new QImage holds arbitrary memory, and cairo paints over what is there.
    image.fill(Qt::transparent);

    // Cairo draws straight into the image's memory, without a copy. Both formats hold
    // premultiplied 32-bit pixels, and the image must outlive the surface.
    const std::unique_ptr<cairo_surface_t, Release> surface(cairo_image_surface_create_for_data(
        image.bits(), CAIRO_FORMAT_ARGB32, image.width(), image.height(), int(image.bytesPerLine())));
    const std::unique_ptr<cairo_t, Release> context(cairo_create(surface.get()));
    // The document keeps its full size but is shifted, so that the area's corner falls on (0, 0).
    // For an area at (100, 50) the page begins at (-100, -50); what lies outside the image is cut
    // off.
    const RsvgRectangle page { -area.x(), -area.y(), width, height };
    GError* error = nullptr;
    const auto done = id.isNull()
        ? rsvg_handle_render_document(document.get(), context.get(), &page, &error)
        : rsvg_handle_render_layer(document.get(), context.get(), qPrintable('#' + id), &page, &error);
    check(file, done, error);
    // Makes sure that pending drawing has reached the pixels before the image is handed on.
    cairo_surface_flush(surface.get());
    return image;
}

struct Place {
    QString name;
    QRectF area;
};

std::vector<Place> placesOnSheet(const QString& file)
{
    QFile source(file);
    if (!source.open(QIODevice::ReadOnly))
        fail(file, source.errorString());
    std::vector<Place> places;
    QXmlStreamReader xml(&source);
    while (!xml.atEnd()) {
        if (xml.readNext() != QXmlStreamReader::StartElement || xml.name() != QLatin1String("svg"))
            continue;
        const auto attributes = xml.attributes();
        const QString name = attributes.value("id").toString();
        if (!name.endsWith(".png"))
            continue;
        // A number that is missing or carries a unit, such as "10px", reads as 0. For a width or
        // height this makes the area empty, which is reported below.
        const auto number = [&](const char* attribute) { return attributes.value(attribute).toDouble(); };
        const QRectF area(number("x"), number("y"), number("width"), number("height"));
        if (area.isEmpty())
            fail(file, QString("the picture \"%1\" needs x, y, width and height in pixels").arg(name));
        places.push_back({ name, area });
    }
    return places;
}

} // namespace

QImage paint(const QString& file) { return paint(file, open(file), {}); }

std::vector<Picture> picturesOf(const QString& file)
{
    const auto document = open(file);
    std::vector<Picture> pictures;
    for (const auto& [name, area] : placesOnSheet(file))
        pictures.push_back({ name, paint(file, document, area, name) });
    // No named parts, so the null area asks for the whole document. The name keeps inner dots:
    // "a.b.svg" gives "a.b.png".
    if (pictures.empty())
        pictures.push_back({ QFileInfo(file).completeBaseName() + ".png", paint(file, document, {}) });
    return pictures;
}
