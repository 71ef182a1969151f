/*
 * Keeps the sprites in step with the model's groups: a new group gets a sprite in the content
 * scene, members' sprites move into it and out again, and layoutGroup sets the places. An
 * outermost group stands at a cell of the grid, its members at their local positions inside it.
 */
#include "isoengine/view/IsoEngineGroupMediator.h"

#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/ui/IsoEngineGroupUI.h"
#include "isoengine/view/IsoEngineMediator.h"

using namespace IsoEngineInternalDefines;

IsoEngineGroupMediator::IsoEngineGroupMediator()
    : Mediator(NAME)
{
    hear(INFO_GROUP_ADDED, { this, &IsoEngineGroupMediator::addGroup });
    hear(INFO_GROUP_REMOVED, { this, &IsoEngineGroupMediator::removeGroup });
    hear(INFO_OBJECT_ADDED_TO_GROUP, { this, &IsoEngineGroupMediator::addObjectToGroup });
    hear(INFO_OBJECT_REMOVED_FROM_GROUP, { this, &IsoEngineGroupMediator::removeObjectFromGroup });
}

void IsoEngineGroupMediator::onRegister()
{
    m_engine = find<IsoEngineProxy>();
    m_grid = find<IsoEngineGridProxy>();
    m_view = find<IsoEngineMediator>();
}

void IsoEngineGroupMediator::addGroup(const Group& group)
{
    group->sprite = make<IsoEngineGroupUI>(group, m_engine->options());
    m_view->contentScene()->addChild(group->sprite);
    // Needs group->sprite, which it moves without a check.
    layoutGroup(group);
    m_view->contentScene()->render();
}

void IsoEngineGroupMediator::removeGroup(const Group& group)
{
    // Taken from the group first, so that a second removal, or a member that leaves later, finds
    // no sprite and does nothing.
    const auto sprite = std::exchange(group->sprite, nullptr);
    if (!sprite || !sprite->hasParent())
        return;
    sprite->parent()->removeChild(sprite);
    // A group that is being placed or moved hangs in the ghost scene, so both are drawn.
    m_view->contentScene()->render();
    m_view->ghostScene()->render();
}

void IsoEngineGroupMediator::addObjectToGroup(const Ref<IsoEngineObjectVO>& member)
{
    const auto group = member->group.lock();
    if (!group || !group->sprite)
        return;
    if (member->sprite)
        group->sprite->addChild(member->sprite);
    layoutGroup(group);
    group->sprite->update();
}

/// The member still names its group, but its place is its own again.
void IsoEngineGroupMediator::removeObjectFromGroup(const Ref<IsoEngineObjectVO>& member)
{
    const auto group = member->group.lock();
    if (!group || !group->sprite)
        return;
    layoutGroup(group);
    if (member->sprite) {
        group->sprite->removeChild(member->sprite);
        // The member goes to whichever scene holds the group, at a cell that counts from the
        // grid's origin.
        if (const auto scene = group->sprite->parent()) {
            scene->addChild(member->sprite);
            const QPointF cell = m_grid->grid()->origin + member->position.flat();
            member->sprite->setPosition(cell.x(), cell.y());
            // It has just been added on top, so flat things that lie on it would be hidden.
            m_view->raiseWhatLiesOn(member);
        }
    }
    group->sprite->update();
}

void IsoEngineGroupMediator::layoutGroup(const Group& group)
{
    // Only the outermost group is placed on the grid. A nested one gets its place in the outer
    // call's loop, before its own members are set here.
    if (const auto outer = group->group.lock()) {
        layoutGroup(outer);
    } else {
        const QPointF cell = m_grid->grid()->origin + group->position.flat();
        group->sprite->setPosition(cell.x(), cell.y());
    }
    for (const auto& member : group->objects)
        if (member->sprite)
            member->sprite->setPosition(member->localPosition().x, member->localPosition().y);
}
