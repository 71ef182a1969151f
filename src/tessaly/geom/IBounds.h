#pragma once

#include "tessaly/geom/Pt.h"

#include <array>

class IsoContainer;
class IsoDisplayObject;

/// A box in the engine's space: left and right along x, back and front along y, bottom and top along z.
struct IBounds {
    double left = 0, right = 0, back = 0, front = 0, bottom = 0, top = 0;

    double width() const { return right - left; }
    double length() const { return front - back; }
    double height() const { return top - bottom; }
    double volume() const { return width() * length() * height(); }
    Pt centerPt() const { return { (left + right) / 2, (back + front) / 2, (bottom + top) / 2 }; }
    /// The corners of the bottom, then those of the top, each around from the left back one.
    std::array<Pt, 8> getPts() const;
    /// Boxes that only touch intersect.
    bool intersects(const IBounds& other) const;
    /// Points on a face too.
    bool containsPt(const Pt& point) const;
    bool operator==(const IBounds&) const = default;
};

/// Of one object.
struct PrimitiveBounds : IBounds {
    explicit PrimitiveBounds(const IsoDisplayObject& object);
};

/// Around all that a scene or a group shows.
struct SceneBounds : IBounds {
    explicit SceneBounds(const IsoContainer& scene);
};
