/*
 * Keeps the known groups and the link between a group and its members, which runs both ways: the
 * group lists its objects, and each object refers back to its group. When a member joins or
 * leaves, the lists change first, then the group's rectangle is measured again, and then the news
 * goes out. Towards the grid a group is just the flat list of its items, handed over in one call.
 * Joining a group can create it and leaving can end it, depending on the flags passed along.
 */
#include "isoengine/model/IsoEngineGroupProxy.h"

#include "isoengine/IsoEngineInternalDefines.h"

namespace {

/// The items of a group and of the groups in it.
CellStack itemsOf(const IsoEngineItemInstanceGroupVO& group)
{
    // Items of an inner group come at that group's place in the order. Other members, such as
    // units, are left out and so take no part in grid changes or position checks. A group must not
    // contain itself, even through others, or the recursion wouldn't end.
    CellStack items;
    for (const auto& member : group.objects) {
        if (const auto item = member.as<IsoEngineItemInstanceVO>())
            items.push_back(item);
        else if (const auto inner = member.as<IsoEngineItemInstanceGroupVO>())
            for (const auto& each : itemsOf(*inner))
                items.push_back(each);
    }
    return items;
}

} // namespace

void IsoEngineGroupProxy::onRegister()
{
    m_cells = find<IsoEngineCellProxy>();
    m_grid = find<IsoEngineGridProxy>();
}

IsoEngineGroupProxy::Group IsoEngineGroupProxy::getGroupById(const QString& id) const
{
    const auto found
        = std::find_if(m_groups.begin(), m_groups.end(), [&](const Group& g) { return g->id == id; });
    return found != m_groups.end() ? *found : Group();
}

void IsoEngineGroupProxy::addObject(const Ref<IsoEngineObjectVO>& object)
{
    const Group group = object.as<IsoEngineItemInstanceGroupVO>();
    // Adding a group that is already known moves it to the end and doesn't list it twice.
    std::erase_if(m_groups, [&](const Group& other) { return other->id == group->id; });
    m_groups.push_back(group);
    measure(*group);
    send(IsoEngineInternalDefines::INFO_GROUP_ADDED, group);
    // The loops run over a copy, so receivers of the news may change the group's own list. All
    // members name the group before the first of them is announced.
    const auto members = group->objects;
    for (const auto& member : members)
        member->group = group;
    for (const auto& member : members)
        send(IsoEngineInternalDefines::INFO_OBJECT_ADDED_TO_GROUP, member);
}

void IsoEngineGroupProxy::removeObject(const Ref<IsoEngineObjectVO>& object, bool)
{
    const Group group = object.as<IsoEngineItemInstanceGroupVO>();
    // The news goes out while the group can still be found by its id.
    send(IsoEngineInternalDefines::INFO_GROUP_REMOVED, group);
    std::erase(m_groups, group);
}

void IsoEngineGroupProxy::addObjectToGroup(
    const Ref<IsoEngineObjectVO>& object, const QString& groupId, bool autoCreate)
{
    Group group = getGroupById(groupId);
    // This is refused before the object leaves its old group, so the error changes nothing.
    if (!group && !autoCreate)
        throw Error("Group with name: " + groupId + " does not exsist");
    // The flag serves both ways: whoever lets groups be created also lets the old one end when it
    // is left empty. If the only member of "a" is added to "a" again, the old group ends here and
    // a new one with the same id is made below.
    removeObjectFromGroup(object, autoCreate);
    group = getGroupById(groupId); // it may have ended when its last member left
    if (!group) {
        group = make<IsoEngineItemInstanceGroupVO>();
        group->id = groupId;
        addObject(group);
    }
    object->group = group;
    group->objects.push_back(object);
    measure(*group);
    send(IsoEngineInternalDefines::INFO_OBJECT_ADDED_TO_GROUP, object);
}

// The object is taken by value because dissolveGroup passes the front of the very list from which
// it is erased here.
void IsoEngineGroupProxy::removeObjectFromGroup(Ref<IsoEngineObjectVO> object, bool autoDestruct)
{
    const Group group = object->group.lock();
    if (!group)
        return;
    std::erase(group->objects, object);
    measure(*group);
    send(IsoEngineInternalDefines::INFO_OBJECT_REMOVED_FROM_GROUP, object);
    object->group = {};
    if (group->objects.empty() && autoDestruct)
        removeObject(group, false);
}

void IsoEngineGroupProxy::dissolveGroup(const Group& group)
{
    // The lookup goes by id, so the registered group is dissolved even if another one with the
    // same id is passed.
    const Group known = group ? getGroupById(group->id) : Group();
    if (!known)
        return;
    // The loop ends only if each member refers back to this group, since removeObjectFromGroup
    // finds the list to shorten through that reference. The group isn't ended automatically, so
    // its removal is announced once, below.
    while (!known->objects.empty())
        removeObjectFromGroup(known->objects.front(), false);
    removeObject(known, false);
}

void IsoEngineGroupProxy::clear()
{
    // The list is emptied before the news, so receivers find no groups any more.
    for (const Group& group : std::exchange(m_groups, {}))
        send(IsoEngineInternalDefines::INFO_GROUP_REMOVED, group);
}

bool IsoEngineGroupProxy::isResponsibleFor(const Ref<IsoEngineObjectVO>& object) const
{
    return bool(object.as<IsoEngineItemInstanceGroupVO>());
}

void IsoEngineGroupProxy::addObjectToGrid(const Ref<IsoEngineObjectVO>& group)
{
    m_grid->addObjectsToGrid(itemsOf(*group.as<IsoEngineItemInstanceGroupVO>()));
}

void IsoEngineGroupProxy::removeObjectFromGrid(const Ref<IsoEngineObjectVO>& group, bool force)
{
    // In one call the items count as leaving together, so one that stands on another of the same
    // group isn't taken for something left behind.
    m_grid->removeObjectsFromGrid(itemsOf(*group.as<IsoEngineItemInstanceGroupVO>()), force);
}

bool IsoEngineGroupProxy::isPositionValid(const Ref<IsoEngineObjectVO>& group)
{
    const CellStack items = itemsOf(*group.as<IsoEngineItemInstanceGroupVO>());
    return group->everyCell([&](int x, int y) {
        CellStack joining;
        // On a cell of the rectangle that no item covers, this stays empty, and only what stands
        // there already is judged.
        std::copy_if(items.begin(), items.end(), std::back_inserter(joining),
            [&](const auto& item) { return item->covers(x, y); });
        return m_cells->validateGridCellMultiInstance(m_grid->getContentAt(x, y), x, y, joining);
    });
}

/// Fits a group around its members, and then the one around it.
void IsoEngineGroupProxy::measure(IsoEngineItemInstanceGroupVO& group)
{
    group.position = group.bounds = {};
    if (!group.objects.empty()) {
        // The infinite corners give way to the first member. Members at (2, 3) sized 2 by 1 and at
        // (5, 1) sized 1 by 1 give the corners (2, 1) and (6, 4), so the group stands at (2, 1)
        // and is 4 by 3. Its height is that of the tallest member.
        Pt from(INFINITY, INFINITY), to(-INFINITY, -INFINITY);
        for (const auto& member : group.objects) {
            const Pt& position = member->position;
            const Pt& bounds = member->bounds;
            from = { std::min(from.x, position.x), std::min(from.y, position.y) };
            to = { std::max(to.x, position.x + bounds.x), std::max(to.y, position.y + bounds.y),
                std::max(to.z, bounds.z) };
        }
        group.position = from;
        group.bounds = { to.x - from.x, to.y - from.y, to.z };
    }
    if (const Group outer = group.group.lock())
        measure(*outer);
}
