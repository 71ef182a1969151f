/*
 * Holds the one ghost and shifts it about, telling the rest of the engine by messages. Setting a
 * ghost takes it off the grid if asked and notes where it was; clearing it can bring it back there
 * and onto the grid.
 */
#include "isoengine/model/IsoEngineActionProxy.h"

#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineProxy.h"

namespace {

// Members get the same step as their group, nested groups too, so the layout within stays as it
// was.
void shift(IsoEngineObjectVO& object, QPointF step)
{
    object.position.x += step.x();
    object.position.y += step.y();
    if (const auto* group = dynamic_cast<const IsoEngineItemInstanceGroupVO*>(&object))
        for (const auto& member : group->objects)
            shift(*member, step);
}

} // namespace

void IsoEngineActionProxy::setActionObject(
    const Ref<IsoEngineObjectVO>& object, const Value& params, bool lift)
{
    if (m_ghost)
        throw Error("action group allready set");
    const auto engine = find<IsoEngineProxy>();
    engine->clearValidationCache();
    // Lifted before any field is set, so an error here leaves no ghost behind.
    if (lift)
        engine->removeObjectFromGrid(object, false);

    m_ghost = object;
    m_params = params;
    m_lastPosition = object->localPosition().flat();
    object->isGhost = true;
    object->isDragged = true;
    send(IsoEngineInternalDefines::INFO_ACTION_GHOST_ADDED, object);
}

void IsoEngineActionProxy::clearActionObject(bool keepOffGrid, bool revert)
{
    if (!m_ghost)
        return;
    m_ghost->isDragged = false;
    // Reverted first, so that the object lands on its old cells below.
    if (revert)
        moveObjectTo(m_ghost, m_lastPosition);
    const auto engine = find<IsoEngineProxy>();
    if (!keepOffGrid)
        engine->addObjectToGrid(m_ghost);
    engine->clearValidationCache();

    // Emptied before the message, so that a listener can already set the next ghost.
    const auto object = std::exchange(m_ghost, {});
    m_params = {};
    object->isGhost = false;
    send(IsoEngineInternalDefines::INFO_ACTION_GHOST_REMOVED, object);
}

void IsoEngineActionProxy::setActionMode(const QString& mode)
{
    if (mode == m_mode)
        return;
    m_mode = mode;
    send(IsoEngineInternalDefines::INFO_ACTION_MODE_CHANGED);
}

void IsoEngineActionProxy::moveObjectTo(const Ref<IsoEngineObjectVO>& object, QPointF target)
{
    // From (4, 2) to (6, 1) the step is (2, -1).
    moveObjectBy(object, target - object->localPosition().flat());
}

void IsoEngineActionProxy::moveObjectBy(const Ref<IsoEngineObjectVO>& object, QPointF step)
{
    shift(*object, step);
    send(IsoEngineDefines::INFO_OBJECT_MOVING, object);
}

void IsoEngineActionProxy::snapObjectPosition(const Ref<IsoEngineObjectVO>& object)
{
    if (m_snapper)
        moveObjectTo(object, m_snapper->snapPosition(object, find<IsoEngineGridProxy>()->grid()));
}
