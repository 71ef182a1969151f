#pragma once

#include "runtime/display/Node.h"

#include <array>

namespace gpu {

/// A rectangle whose corners can be moved: the base of quads and images.
class Surface : public Node {
public:
    enum Corner { TOP_LEFT, TOP_RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT };

    QPointF corner(int number) const;
    /// The four corners must make a parallelogram in the end; the first three say where it lies.
    void setCorner(int number, QPointF position);

    /// The same thing, with the same place in its parent but without listeners.
    virtual Ref<Surface> copy() const = 0;

protected:
    explicit Surface(QSizeF size)
        : m_size(size)
    {
    }

    QSizeF size() const { return m_size; }
    void setSize(QSizeF size);
    bool hasFreeCorners() const { return bool(m_corners); }
    /// From a box of size 1 to the parallelogram.
    QTransform fromUnit() const;
    void copyPlace(Surface& to) const;

    QRectF ownBounds() const override;
    bool hitsSelf(QPointF point) const override;

private:
    using Corners = std::array<QPointF, 4>;

    QSizeF m_size;
    std::unique_ptr<Corners> m_corners; // few have any
};

/// A rectangle of one colour (0xRRGGBB).
class Quad : public Surface {
public:
    Quad(double width, double height, uint32_t color = 0xFFFFFF)
        : Surface({ width, height })
        , m_color(color)
    {
    }

    uint32_t color() const { return m_color; }
    void setColor(uint32_t color) { set(m_color, color); }

    Ref<Surface> copy() const override;

protected:
    void drawSelf(QPainter&) const override;

private:
    uint32_t m_color;
};

/// A triangle of one colour, wide at its base, with an opacity for each corner.
class Triangle : public Node {
public:
    enum Corner { APEX, BASE_LEFT, BASE_RIGHT };

    /// The apex stands above the middle of the base.
    Triangle(double width, double height, uint32_t color = 0xFFFFFF)
        : m_corners { QPointF(width / 2, 0), QPointF(0, height), QPointF(width, height) }
        , m_color(color)
    {
    }

    void setCornerAlpha(int corner, double alpha);

protected:
    QRectF ownBounds() const override;
    bool hitsSelf(QPointF point) const override;
    void drawSelf(QPainter&) const override;

private:
    std::array<QPointF, 3> m_corners;
    std::array<double, 3> m_alphas { 1, 1, 1 };
    uint32_t m_color;
};

} // namespace gpu
