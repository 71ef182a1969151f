/*
 * Takes every object that enters the model and passes it to the keeper for its kind: items, units
 * or groups. Beside the keepers' own lists it holds one of all objects that were added through it.
 * The keeper acts first and may throw, and only then does this list change. A position is valid if
 * both the game's own rule and the keeper agree, and for a dragged object the answer is
 * remembered.
 */
#include "isoengine/model/IsoEngineProxy.h"

#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/IsoEngineGroupProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/IsoEngineUnitProxy.h"

void IsoEngineProxy::onRegister()
{
    // Until setOptions is called, readers get this default object and not an empty reference.
    m_options = make<IsoEngineConfigurationVO>();
    m_grid = find<IsoEngineGridProxy>();
    m_units = find<IsoEngineUnitProxy>();
    m_action = find<IsoEngineActionProxy>();
    m_keepers = { find<IsoEngineItemInstanceProxy>(), m_units, find<IsoEngineGroupProxy>() };
}

void IsoEngineProxy::setOptions(const Ref<IsoEngineConfigurationVO>& options)
{
    m_options = options;
    send(INFO_OPTIONS_CHANGED);
}

const std::vector<std::vector<int>>& IsoEngineProxy::cellStatusMap() const { return m_grid->cellStatusMap(); }

IsoEngineProxy::Objects IsoEngineProxy::getObjectsAt(int x, int y) const
{
    Objects found;
    if (const CellStack* stack = m_grid->getContentAt(x, y))
        found.assign(stack->begin(), stack->end());
    for (const auto& unit : m_units->getUnitsAt(x, y))
        found.push_back(unit);
    const auto& ghost = m_action->actionObject();
    if (ghost && ghost->covers(x, y))
        found.push_back(ghost);
    return found;
}

IIsoEngineObjectProxy* IsoEngineProxy::keeperOf(const Ref<IsoEngineObjectVO>& object) const
{
    for (const auto& keeper : m_keepers)
        if (keeper->isResponsibleFor(object))
            return keeper.get();
    // Without a keeper an object is merely listed: it takes no cells, and only the validator can
    // refuse its position.
    return nullptr;
}

void IsoEngineProxy::addObject(const Ref<IsoEngineObjectVO>& object)
{
    if (auto* keeper = keeperOf(object))
        keeper->addObject(object);
    m_objects.push_back(object);
}

// The object is taken by value, since a caller may pass a reference into the list from
// getAllObjects, which the erase changes.
void IsoEngineProxy::removeObject(Ref<IsoEngineObjectVO> object, bool force)
{
    if (auto* keeper = keeperOf(object))
        keeper->removeObject(object, force);
    std::erase(m_objects, object);
}

void IsoEngineProxy::removeObjectFromGrid(const Ref<IsoEngineObjectVO>& object, bool force)
{
    if (auto* keeper = keeperOf(object))
        keeper->removeObjectFromGrid(object, force);
}

void IsoEngineProxy::addObjectToGrid(const Ref<IsoEngineObjectVO>& object)
{
    if (auto* keeper = keeperOf(object))
        keeper->addObjectToGrid(object);
}

void IsoEngineProxy::clear()
{
    for (const auto& keeper : m_keepers)
        keeper->clear();
    // From here until the next setGridSize there is no grid, and getObjectsAt finds no items.
    m_grid->clear();
    m_objects.clear();
    send(IsoEngineInternalDefines::INFO_GRID_CLEARED);
}

bool IsoEngineProxy::isPositionValid(const Ref<IsoEngineObjectVO>& object)
{
    if (m_allowsEverything)
        return true;
    const std::pair place(object->position.x, object->position.y);
    // The key is the position alone, not the object. clearValidationCache therefore has to be
    // called when another object is dragged, or when the cells or the rules change; otherwise old
    // answers are returned.
    if (object->isDragged && m_validPositions.contains(place))
        return m_validPositions[place];

    auto* keeper = keeperOf(object);
    // The validator is asked first, and if it refuses, the keeper isn't asked at all.
    const bool valid = (!m_validator || m_validator->isPositionValid(object, m_grid->grid()))
        && (!keeper || keeper->isPositionValid(object));
    if (object->isDragged)
        m_validPositions[place] = valid;
    return valid;
}

void IsoEngineProxy::setPositionValidator(const Ref<IPositionValidator>& validator, bool allowsEverything)
{
    m_validator = validator;
    m_allowsEverything = allowsEverything;
}
