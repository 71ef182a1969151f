#pragma once

#include "runtime/display/Container.h"
#include "runtime/display/Drawing.h"

/// A kind of node with a drawing of its own, below its children if it has any.
template <class Base> class Drawn : public Base {
public:
    Drawing& drawing() { return m_drawing; }
    const Drawing& drawing() const { return m_drawing; }

protected:
    void drawSelf(QPainter& painter) const override { m_drawing.paint(painter); }
    QRectF ownBounds() const override { return m_drawing.bounds(); }
    bool hitsSelf(QPointF point) const override { return m_drawing.contains(point); }

private:
    Drawing m_drawing { *this };
};

class Sprite : public Drawn<Container> { };
class Shape : public Drawn<Node> { };
