#pragma once

#include "runtime/clip/Drawing.h"
#include "runtime/display/Container.h"

/// The shapes between the named children of a clip, sharp in every size.
class Shapes : public Node {
public:
    explicit Shapes(const Ref<Drawing>& drawing)
        : m_drawing(drawing)
    {
    }

    void setStretch(const Stretch& stretch) { set(m_stretch, stretch); }

protected:
    void drawSelf(QPainter& painter) const override;
    QRectF ownBounds() const override { return m_stretch.map(m_drawing->bounds()); }
    QRectF paintedContent(const QTransform& toDevice) const override
    {
        return toDevice.mapRect(m_stretch.map(m_drawing->paintedArea()));
    }
    bool hitsSelf(QPointF point) const override { return m_drawing->hits(m_stretch.unmap(point)); }
    /// A pointer on the shapes is one on the clip that they belong to.
    Ref<Node> hitContent(QPointF point) override
    {
        const Ref<Container> clip = parent();
        return clip && clip->pointerEnabled() && hitsSelf(point) ? clip : Ref<Container>();
    }
    /// Nobody listens to shapes: their coming and going with the frames stays quiet.
    Ref<EventDispatcher> eventParent() const override { return {}; }

private:
    QSizeF paintedScale(QSizeF wanted) const;
    void paintSharply();

    Ref<Drawing> m_drawing;
    Stretch m_stretch;
    mutable QSizeF m_scale; // of the picture shown last
    mutable double m_lastChange = -1e9; // of the scale
    mutable bool m_waits = false;
};
