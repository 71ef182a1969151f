/*
 * Measures distances and directions between points and derives new points from them; directions
 * ignore the height.
 */
#include "tessaly/geom/Pt.h"

#include <cmath>
#include <numbers>

double Pt::distance(const Pt& a, const Pt& b) { return std::hypot(b.x - a.x, b.y - a.y, b.z - a.z); }

double Pt::theta(const Pt& a, const Pt& b)
{
    // `QPointF` compares approximately, so points that nearly coincide on the ground have no
    // direction either, whatever their heights.
    if (a.flat() == b.flat())
        return std::numeric_limits<double>::quiet_NaN();
    const double angle = std::atan2(b.y - a.y, b.x - a.x);
    // `atan2` gives -pi to pi. Straight towards negative y it gives -pi/2, which becomes 3/2 pi.
    return angle < 0 ? angle + 2 * std::numbers::pi : angle;
}

double Pt::angle(const Pt& a, const Pt& b) { return theta(a, b) * 180 / std::numbers::pi; }

Pt Pt::polar(const Pt& origin, double radius, double angle)
{
    return { origin.x + std::cos(angle) * radius, origin.y + std::sin(angle) * radius, origin.z };
}

Pt Pt::interpolate(const Pt& a, const Pt& b, double t)
{
    // The ends are returned as they are, without rounding, and nothing lies beyond them. Between x
    // 10 and 20, a t of 0.25 gives 12.5.
    if (t <= 0)
        return a;
    if (t >= 1)
        return b;
    return { a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.z + (b.z - a.z) * t };
}

QString Pt::toString() const
{
    return "x:" + Value(x).toString() + " y:" + Value(y).toString() + " z:" + Value(z).toString();
}

void Pt::describe(Description& d)
{
    d.name<Pt>("tessaly.geom::Pt");
    d.field("x", &Pt::x);
    d.field("y", &Pt::y);
    d.field("z", &Pt::z);
}
