/*
 * Computes boxes aligned to the axes, for one object or around all children of a scene, and tests
 * them against points and each other.
 */
#include "tessaly/geom/IBounds.h"

#include "tessaly/display/IsoDisplayObject.h"

std::array<Pt, 8> IBounds::getPts() const
{
    return { Pt(left, back, bottom), { right, back, bottom }, { right, front, bottom },
        { left, front, bottom }, { left, back, top }, { right, back, top }, { right, front, top },
        { left, front, top } };
}

// Two boxes meet if they overlap on all three axes. A box that ends at x 25 meets one that begins
// there; the drawing order of the layout renderer is stricter and does not count that as
// overlapping.
bool IBounds::intersects(const IBounds& other) const
{
    return left <= other.right && other.left <= right && back <= other.front && other.back <= front
        && bottom <= other.top && other.bottom <= top;
}

bool IBounds::containsPt(const Pt& point) const
{
    return left <= point.x && point.x <= right && back <= point.y && point.y <= front && bottom <= point.z
        && point.z <= top;
}

PrimitiveBounds::PrimitiveBounds(const IsoDisplayObject& object)
    : IBounds { object.x(), object.x() + object.width(), object.y(), object.y() + object.length(), object.z(),
        object.z() + object.height() }
{
}

SceneBounds::SceneBounds(const IsoContainer& scene)
{
    bool isFirst = true;
    for (const auto& child : scene.displayListChildren()) {
        const IBounds box = child->isoBounds();
        // The first child replaces the zeros. Growing from them would stretch children at 10 to 20
        // and 30 to 40 into 0 to 40 instead of 10 to 40. Without children all edges stay 0.
        if (std::exchange(isFirst, false)) {
            static_cast<IBounds&>(*this) = box;
            continue;
        }
        left = std::min(left, box.left);
        right = std::max(right, box.right);
        back = std::min(back, box.back);
        front = std::max(front, box.front);
        bottom = std::min(bottom, box.bottom);
        top = std::max(top, box.top);
    }
}
