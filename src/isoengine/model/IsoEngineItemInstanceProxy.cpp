/*
 * Keeps the placed items in a list and, beside it, an index by id that is filled as ids become
 * known. The cells themselves belong to the grid proxy, which is called first because it may
 * throw; list and index change only after that, and the news comes last. Whether a position is
 * valid depends on the units there as well as on the stacks.
 */
#include "isoengine/model/IsoEngineItemInstanceProxy.h"

#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/IsoEngineUnitProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"

void IsoEngineItemInstanceProxy::onRegister()
{
    m_cells = find<IsoEngineCellProxy>();
    m_grid = find<IsoEngineGridProxy>();
    m_units = find<IsoEngineUnitProxy>();
}

Ref<IsoEngineItemInstanceVO> IsoEngineItemInstanceProxy::getItemInstanceById(const QString& id)
{
    // Reading with `value` leaves no empty entry behind for an unknown id. A hit of the slower
    // search below is stored, so the next question is answered from the index.
    if (const auto known = m_byId.value(id))
        return known;
    // Some get their id only after they were placed.
    for (const auto& instance : m_instances)
        if (instance->id == id)
            return m_byId[id] = instance;
    return {};
}

IsoEngineItemInstanceProxy::Instances IsoEngineItemInstanceProxy::getInstancesOfItemId(
    const QString& itemId) const
{
    Instances found;
    std::copy_if(m_instances.begin(), m_instances.end(), std::back_inserter(found),
        [&](const auto& instance) { return instance->item->id == itemId; });
    return found;
}

bool IsoEngineItemInstanceProxy::isResponsibleFor(const Ref<IsoEngineObjectVO>& object) const
{
    return bool(object.as<IsoEngineItemInstanceVO>());
}

void IsoEngineItemInstanceProxy::addObject(const Ref<IsoEngineObjectVO>& object)
{
    const auto instance = object.as<IsoEngineItemInstanceVO>();
    m_grid->addObjectToGrid(instance);
    m_instances.push_back(instance);
    // Items without an id stay out of the index, where they would overwrite each other under the
    // empty key.
    if (!instance->id.isEmpty())
        m_byId[instance->id] = instance;
    send(IsoEngineDefines::INFO_OBJECT_UPDATED, instance);
}

void IsoEngineItemInstanceProxy::removeObject(const Ref<IsoEngineObjectVO>& object, bool force)
{
    const auto instance = object.as<IsoEngineItemInstanceVO>();
    // A group lists its members itself and would go on holding and measuring an item that is gone.
    if (instance->group)
        throw Error("item Instance has to be removed from its group before");
    m_grid->removeObjectFromGrid(instance, force);
    std::erase(m_instances, instance);
    // Entries are found by item and not by id, so one stored under an id that has changed since
    // goes too.
    m_byId.removeIf([&](const auto& entry) { return entry.value() == instance; });

    const auto news = make<IsoEngineObjectNotificationVO>();
    news->object = instance;
    send(IsoEngineDefines::INFO_OBJECT_REMOVED, news);
}

void IsoEngineItemInstanceProxy::addObjectToGrid(const Ref<IsoEngineObjectVO>& object)
{
    m_grid->addObjectToGrid(object.as<IsoEngineItemInstanceVO>());
}

void IsoEngineItemInstanceProxy::removeObjectFromGrid(const Ref<IsoEngineObjectVO>& object, bool force)
{
    m_grid->removeObjectFromGrid(object.as<IsoEngineItemInstanceVO>(), force);
}

void IsoEngineItemInstanceProxy::clear()
{
    // The cells aren't touched here; IsoEngineProxy::clear drops the whole grid after its keepers
    // are cleared.
    m_instances.clear();
    m_byId.clear();
}

bool IsoEngineItemInstanceProxy::isPositionValid(const Ref<IsoEngineObjectVO>& object)
{
    const auto instance = object.as<IsoEngineItemInstanceVO>();
    return instance->everyCell([&](int x, int y) {
        // The item is passed as one that joins the stack, so it must be off its cells when this is
        // asked.
        return m_units->getUnitsAt(x, y).empty()
            && m_cells->validateGridCell(m_grid->getContentAt(x, y), x, y, instance);
    });
}
