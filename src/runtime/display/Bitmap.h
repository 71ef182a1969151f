#pragma once

#include "runtime/core/Signal.h"
#include "runtime/display/Filters.h"
#include "runtime/display/Node.h"

/// A picture whose pixels can be changed. All that show it follow.
class BitmapData : public Object {
public:
    /// Transparent.
    BitmapData(int width, int height);
    explicit BitmapData(const QImage& picture);

    int width() const { return m_image.width(); }
    int height() const { return m_image.height(); }
    /// 32 bits a pixel, premultiplied; of an opaque picture without transparency.
    const QImage& image() const { return m_image; }

    void clear();
    /// Gives the memory back; the picture is empty from then on.
    void dispose();

    /// Draws what a node holds, without the node's own place, alpha and effects.
    void draw(const Node& node, const QTransform& place = {}, const ColorTransform& color = {});
    void apply(const Filter& filter);
    void apply(const Filter& filter, const QRect& area);
    QImage copy(const QRect& area) const { return m_image.copy(area); }
    /// The pixels take the place of those that are there.
    void paste(const QImage& pixels, QPoint corner);

    Signal<> changed;

private:
    QImage m_image;
};

/// Shows a picture. Several may share one.
class Bitmap : public Node {
public:
    explicit Bitmap(const Ref<BitmapData>& data = {}) { setData(data); }
    explicit Bitmap(const QImage& picture)
        : Bitmap(make<BitmapData>(picture))
    {
    }

    const Ref<BitmapData>& data() const { return m_data; }
    void setData(const Ref<BitmapData>& data);
    /// Whether scaled pixels run into each other.
    bool smooth() const { return m_smooth; }
    void setSmooth(bool smooth) { set(m_smooth, smooth); }

protected:
    void drawSelf(QPainter& painter) const override;
    QRectF ownBounds() const override;

private:
    const QImage& pictureFor(double scale) const;

    Ref<BitmapData> m_data;
    bool m_smooth = true;
    mutable QImage m_small;
    mutable qint64 m_smallOf = 0; // the key of the picture that it was made from
};
