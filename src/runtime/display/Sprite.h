#pragma once

#include "runtime/display/Canvas.h"
#include "runtime/display/Container.h"

/// A kind of node with a drawing of its own, below its children if it has any.
template <class Base> class Drawn : public Base {
public:
    Canvas& canvas() { return m_canvas; }
    const Canvas& canvas() const { return m_canvas; }

protected:
    void drawSelf(QPainter& painter) const override { m_canvas.paint(painter); }
    QRectF ownBounds() const override { return m_canvas.bounds(); }
    bool hitsSelf(QPointF point) const override { return m_canvas.contains(point); }

private:
    Canvas m_canvas { *this };
};

class Sprite : public Drawn<Container> { };
class Shape : public Drawn<Node> { };
