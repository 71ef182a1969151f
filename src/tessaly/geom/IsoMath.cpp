/*
 * Converts between space and screen through one transformation shared by the whole program, which
 * can be exchanged.
 */
#include "tessaly/geom/IsoMath.h"

#include <cmath>

namespace {

const double AXIAL_PROJECTION = 2 / std::sqrt(5.0); // the cosine of the axes' slope, one half

Ref<IAxonometricTransformation>& transformation()
{
    // Never destroyed, so it can still be used while other static objects are torn down.
    static auto& held = *new Ref<IAxonometricTransformation>(make<DefaultIsometricTransformation>());
    return held;
}

} // namespace

Pt DefaultIsometricTransformation::spaceToScreen(const Pt& point) const
{
    const double ground = m_projectsAxes ? AXIAL_PROJECTION : 1;
    const double z = m_keepsZRatio ? point.z / AXIAL_PROJECTION : point.z;
    // For example, (10, 4, 2) without scaling gives x 6 and y 7 - 2 = 5, and z 2 is carried along
    // for the way back.
    return { (point.x - point.y) * ground, (point.x + point.y) * ground / 2 - z, z };
}

Pt DefaultIsometricTransformation::screenToSpace(const Pt& point) const
{
    const double ground = m_projectsAxes ? AXIAL_PROJECTION : 1;
    const double z = m_keepsZRatio ? point.z * AXIAL_PROJECTION : point.z;
    // Solves the two screen equations for x and y: (6, 5, 2) gives 3 + 5 + 2 = 10 and 5 - 3 + 2 =
    // 4. With stretched heights, z is expected as `spaceToScreen` returns it.
    return { (point.x / 2 + point.y + point.z) / ground, (point.y - point.x / 2 + point.z) / ground, z };
}

Pt IsoMath::isoToScreen(const Pt& point) { return transformation()->spaceToScreen(point); }

Pt IsoMath::screenToIso(const Pt& point) { return transformation()->screenToSpace(point); }

const Ref<IAxonometricTransformation>& IsoMath::transformationObject() { return transformation(); }

void IsoMath::setTransformationObject(const Ref<IAxonometricTransformation>& given)
{
    transformation() = given ? given : make<DefaultIsometricTransformation>();
}
