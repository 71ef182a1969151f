/*
 * Converts pictures for fast drawing, and paints a whole tree into a new one.
 */
#include "runtime/display/Painting.h"

#include "runtime/display/Node.h"

QImage drawable(const QImage& picture)
{
    return picture.convertToFormat(
        picture.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
}

QImage paintToImage(const Node& tree, QSize size, const QColor& background)
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    // A new QImage has undefined pixels, so even a transparent background must be filled in.
    image.fill(background);
    QPainter painter(&image);
    painter.setRenderHints(SMOOTH);
    tree.paint(painter, {}, 1);
    return image;
}
