#pragma once

#include "runtime/display/SparePicture.h"

#include <QPaintEngine>
#include <QPainter>

#include <functional>
#include <memory>

/// What a subtree looks like, in device pixels: shown again as long as nothing in it changes.
///
/// A subtree that only moves keeps its picture; it then goes by whole pixels.
class KeptPicture {
public:
    using Draw = std::function<void(QPainter&, const QTransform& toDevice)>;
    using Finish = std::function<void(QImage&)>;

    /// Whether it still shows the subtree as it is. `look` is the subtree's own.
    bool fits(const QPainter& painter, uint64_t look, const QTransform& toDevice) const;
    /// Takes a new picture of what `draw` paints within a box of the device; `finish` works it over. What
    /// lies farther than `reach` pixels beyond the device's edges may be left out.
    void take(const QPainter& painter, const QRectF& box, double reach, uint64_t look,
        const QTransform& toDevice, const Draw& draw, const Finish& finish = {});
    /// From the device to the picture, when it was taken.
    QTransform toPicture() const { return QTransform::fromTranslate(-m_corner.x(), -m_corner.y()); }
    void show(QPainter& painter, const QTransform& toDevice, double alpha) const;

    /// To be asked at each painting: whether the subtree has stood still for so long that a picture pays.
    /// False while an outer picture is being taken: the inner ones are parts of it.
    bool isWorthwhile(uint64_t look, const QTransform& toDevice);

private:
    SparePicture m_picture;
    QPoint m_corner;
    QTransform m_toDevice;
    uint64_t m_look = 0;
    bool m_whole = true; // nothing was left out, the last time
    QSize m_device;

    int m_stillPaintings = 0;
    uint64_t m_seenLook = 0;
    QTransform m_seenToDevice;
};

/// Letters and curves. Graphics engines draw them roughly, so for these they are pictures that the processor
/// has drawn: a screen looks the same in a window, in a kept picture and in a test.
class FinePicture {
public:
    /// `bounds` answers the box of the device that `draw` needs. Both count from the painter's transform.
    template <class Bounds, class Draw>
    void draw(QPainter& painter, uint64_t look, Bounds bounds, Draw draw) const
    {
        if (painter.paintEngine()->type() == QPaintEngine::Raster)
            draw(painter);
        else
            show(painter, look, bounds(painter.worldTransform()), draw);
    }

private:
    void show(QPainter& painter, uint64_t look, const QRectF& box,
        const std::function<void(QPainter&)>& draw) const;

    mutable std::unique_ptr<KeptPicture> m_picture;
};

/// Whether two transforms are the same but for rounding.
bool isSamePlace(const QTransform& a, const QTransform& b);
