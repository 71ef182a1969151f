#pragma once

#include "runtime/display/KeptPicture.h"

#include <QBrush>
#include <QPainterPath>
#include <QPen>

#include <vector>

class BitmapData;
class Node;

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
///     sprite->canvas().clear().fill(0x000000, 0.4).rectangle({ 0, 0, 100, 50 });
///
/// A fill covers all that is drawn until the next one begins; where its outlines lie in one another, it has
/// holes. An area of alpha 0 isn't seen, but takes the pointer.
class Canvas {
public:
    explicit Canvas(Node& owner)
        : m_owner(owner)
    {
    }

    Canvas& clear();

    Canvas& fill(uint32_t color, double alpha = 1);
    Canvas& fill(const Gradient& gradient) { return fill(gradient.brush()); }
    /// The picture, repeated in both directions.
    Canvas& fill(const BitmapData& tile, const QTransform& place = {});
    Canvas& endFill() { return fill(QBrush()); }
    /// Lines on what is drawn from here on.
    Canvas& line(double thickness, uint32_t color, double alpha = 1);
    Canvas& endLine() { return line(Qt::NoPen); }

    Canvas& moveTo(double x, double y);
    Canvas& lineTo(double x, double y);
    Canvas& curveTo(double controlX, double controlY, double x, double y);
    Canvas& rectangle(const QRectF& box);
    Canvas& roundedRectangle(const QRectF& box, double radiusX, double radiusY);
    Canvas& ellipse(const QRectF& box);
    Canvas& polygon(const QPolygonF& corners);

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
        bool isPlainBox() const;
    };

    Canvas& fill(const QBrush& brush);
    Canvas& line(const QPen& pen);
    int begin(const QBrush& brush, const QPen& pen);
    template <class Outline> Canvas& add(Outline outline);
    void changed();
    void draw(QPainter& painter) const;

    Node& m_owner;
    std::vector<Layer> m_layers;
    // The layers that are being drawn into, or -1.
    int m_area = -1;
    int m_lines = -1;
    QPen m_pen = Qt::NoPen;
    QPointF m_position;
    uint64_t m_revision = 0;
    FinePicture m_picture;
};
