#pragma once

#include "runtime/core/Class.h"

#include <QPointF>

/// A point of the engine's space: x and y on the ground, z upwards. It also serves as a size, and on the
/// plane of the screen, where z is carried along.
class Pt : public Object {
public:
    Pt() = default;
    Pt(double x, double y, double z = 0)
        : x(x)
        , y(y)
        , z(z)
    {
    }

    double x = 0, y = 0, z = 0;

    static double distance(const Pt& a, const Pt& b);
    /// The direction from a to b on the ground: 0 to 2 pi. Not a number where there is none.
    static double theta(const Pt& a, const Pt& b);
    static double angle(const Pt& a, const Pt& b); // the same in degrees
    /// The point at that distance and angle (radians) from another, at its height.
    static Pt polar(const Pt& origin, double radius, double angle = 0);
    /// The point after a part of the way, which ends at a and b.
    static Pt interpolate(const Pt& a, const Pt& b, double t);

    double length() const { return distance({}, *this); }
    Ref<Pt> clone() const { return make<Pt>(*this); }
    /// x and y alone.
    QPointF flat() const { return { x, y }; }
    bool operator==(const Pt& other) const { return x == other.x && y == other.y && z == other.z; }

    QString toString() const override;
    static void describe(Description& d);
};
