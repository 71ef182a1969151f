#pragma once

#include "tessaly/geom/Pt.h"

/// How points of the engine's space are shown on the plane of the screen, and back.
class IAxonometricTransformation : public Object {
public:
    virtual Pt spaceToScreen(const Pt& point) const = 0;
    /// The point's z is the height of the point sought.
    virtual Pt screenToSpace(const Pt& point) const = 0;
};

/// The usual view of a ground from above: twice as wide as high. One step along x goes one pixel to the right
/// and half a pixel down, one along y to the left and down, one along z up.
class DefaultIsometricTransformation : public IAxonometricTransformation {
public:
    /// Distances along the axes can be shown in their true proportion, or heights alone stretched to them.
    explicit DefaultIsometricTransformation(bool projectsAxes = false, bool keepsZRatio = false)
        : m_projectsAxes(projectsAxes)
        , m_keepsZRatio(keepsZRatio && !projectsAxes)
    {
    }

    Pt spaceToScreen(const Pt& point) const override;
    Pt screenToSpace(const Pt& point) const override;

private:
    bool m_projectsAxes;
    bool m_keepsZRatio;
};

/// The projection that everything on the grid is shown by.
namespace IsoMath {

Pt isoToScreen(const Pt& point);
Pt screenToIso(const Pt& point);

const Ref<IAxonometricTransformation>& transformationObject();
/// None brings the default one back.
void setTransformationObject(const Ref<IAxonometricTransformation>& transformation);

} // namespace IsoMath
