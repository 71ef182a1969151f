#pragma once

#include <QBrush>
#include <QPainterPath>
#include <QPen>

#include <vector>

class BitmapData;
class Node;
class QPainter;

/// Colours that run into each other over a box.
struct Gradient {
    enum class Kind { Linear, Radial };
    struct Stop {
        uint32_t color; // 0xRRGGBB
        double alpha;
        int ratio; // 0..255
    };

    Kind kind;
    QRectF box;
    std::vector<Stop> stops; // the last colour goes on beyond its place
    double angle = 0; // radians; 0 runs from left to right, a quarter turn from top to bottom

    QBrush brush() const;
};

/// What a shape or sprite draws: areas and lines, in the order in which they were added.
///
///     sprite->drawing().clear().fill(0x000000, 0.4).rectangle({ 0, 0, 100, 50 });
///
/// A fill covers all that is drawn until the next one begins; where its outlines lie in one another, it has
/// holes. An area of alpha 0 isn't seen, but takes the pointer.
class Drawing {
public:
    explicit Drawing(Node& owner)
        : m_owner(owner)
    {
    }

    Drawing& clear();

    Drawing& fill(uint32_t color, double alpha = 1);
    Drawing& fill(const Gradient& gradient) { return fill(gradient.brush()); }
    /// The picture, repeated in both directions.
    Drawing& fill(const BitmapData& tile, const QTransform& place = {});
    Drawing& endFill() { return fill(QBrush()); }
    /// Lines on what is drawn from here on.
    Drawing& line(double thickness, uint32_t color, double alpha = 1);
    Drawing& endLine() { return line(Qt::NoPen); }

    Drawing& moveTo(double x, double y);
    Drawing& lineTo(double x, double y);
    Drawing& curveTo(double controlX, double controlY, double x, double y);
    Drawing& rectangle(const QRectF& box);
    Drawing& roundedRectangle(const QRectF& box, double radiusX, double radiusY);
    Drawing& ellipse(const QRectF& box);
    Drawing& polygon(const QPolygonF& corners);

    bool isEmpty() const { return m_layers.empty(); }
    /// Lines included.
    QRectF bounds() const;
    bool contains(QPointF point) const;
    void paint(QPainter& painter) const;

private:
    struct Layer {
        QPainterPath path;
        QBrush brush; // of an area
        QPen pen; // of lines
        QRectF bounds() const;
    };

    Drawing& fill(const QBrush& brush);
    Drawing& line(const QPen& pen);
    int begin(const QBrush& brush, const QPen& pen);
    template <class Outline> Drawing& add(Outline outline);

    Node& m_owner;
    std::vector<Layer> m_layers;
    // The layers that are being drawn into, or -1.
    int m_area = -1;
    int m_lines = -1;
    QPen m_pen = Qt::NoPen;
    QPointF m_position;
};
