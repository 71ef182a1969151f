/*
 * Has the geometry built anew when styles or size have changed, before the base places the object.
 */
#include "tessaly/display/IsoPrimitive.h"

void IsoPrimitive::invalidateStyles()
{
    m_stylesInvalidated = true;
    invalidate();
    if (autoUpdate)
        render();
}

void IsoPrimitive::renderLogic(bool recursive)
{
    if (!hasParent() && !renderAsOrphan)
        return;
    if (m_stylesInvalidated || isSizeInvalidated()) {
        // Must run before the base's renderLogic, which clears the size flag. A failure leaves
        // both flags set, so the next render tries again.
        if (!validateGeometry())
            throw ArgumentError("validation of geometry failed.");
        m_stylesInvalidated = false;
    }
    IsoDisplayObject::renderLogic(recursive);
}

Ref<IsoDisplayObject> IsoPrimitive::clone() const
{
    const auto copy = IsoDisplayObject::clone().as<IsoPrimitive>();
    copy->m_fills = m_fills;
    copy->m_strokes = m_strokes;
    copy->m_styleType = m_styleType;
    return copy;
}
