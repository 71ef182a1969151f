/*
 * Lets a group count as one object whose bounds come from its own size or from its children, and
 * has the renderer sort these after a change.
 */
#include "tessaly/display/IsoGroup.h"

#include "tessaly/display/SceneLayoutRenderers.h"

IsoGroup::IsoGroup()
    : renderer(make<SimpleSceneLayoutRenderer>())
{
}

void IsoGroup::setWidth(double width)
{
    if (takesSize(width))
        IsoDisplayObject::setWidth(width);
}

void IsoGroup::setLength(double length)
{
    if (takesSize(length))
        IsoDisplayObject::setLength(length);
}

void IsoGroup::setHeight(double height)
{
    if (takesSize(height))
        IsoDisplayObject::setHeight(height);
}

// Setting one of the three sizes is enough; NaN only clears the flag and leaves the stored size.
bool IsoGroup::takesSize(double size) { return m_hasOwnSize = !std::isnan(size); }

IBounds IsoGroup::isoBounds() const
{
    if (m_hasOwnSize)
        return IsoDisplayObject::isoBounds();
    const SceneBounds held(*this);
    // Children at x 0 to 40 in a group at x 100 take 100 to 140.
    return { held.left + x(), held.right + x(), held.back + y(), held.front + y(), held.bottom + z(),
        held.top + z() };
}

void IsoGroup::addChildAt(const Ref<iso::Node>& child, int index)
{
    IsoDisplayObject::addChildAt(child, index);
    // A child changed while it had no parent has already used up its one notice, so the group
    // marks itself.
    childInvalidated();
}

void IsoGroup::childInvalidated()
{
    m_unsorted = true;
    invalidate();
}

void IsoGroup::renderLogic(bool recursive)
{
    IsoDisplayObject::renderLogic(recursive);
    // Asks for the parent first, so that an orphan stays marked as unsorted.
    if (hasParent() && std::exchange(m_unsorted, false) && renderer)
        renderer->renderScene(*this);
}
