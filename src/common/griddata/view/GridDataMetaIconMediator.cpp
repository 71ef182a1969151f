/*
 * Keeps one overlay icon per building in step with that building's state. Each notification about
 * a state, a placement or an upgrade ends in updateMetaIcon(), which takes the old icon away and
 * either adds a new one or puts the building on the pending list. While that list has entries,
 * watchPending() runs each frame, adds icons once something can be collected and moves their
 * progress on. Entries leave when the state is no longer pending, when the grid has lost or
 * changed them, or when the user changes.
 */
#include "common/griddata/view/GridDataMetaIconMediator.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/EarlyCollection.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/griddata/model/StateIconProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/gui/GuiDefines.h"
#include "modules/overlays/OverlaysModule.h"
#include "modules/overlays/view/ItemInstanceOverlayMediator.h"
#include "runtime/time/Clock.h"

namespace {

/// How long until the list of running productions is compared with the grid again. Not a number of items.
constexpr double CALL_CHECK_PENDING_ITEMS_COUNT = 6000; // ms

} // namespace

GridDataMetaIconMediator::GridDataMetaIconMediator()
    : Mediator(NAME)
{
    using M = GridDataMetaIconMediator;
    // One signal serves the icons of all buildings: addIcon() hands it to each overlay, and the
    // tapped one's instance arrives in select().
    m_selectSignal.add(this, &M::select);
    hear(GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED, { this, &M::updateMetaIcon });
    hear(IsoEngineDefines::INFO_OBJECT_PLACE_FINISHED, { this, &M::objectPlaced });
    hear(IsoEngineDefines::INFO_ITEM_INSTANCE_UPGRADED, { this, &M::itemUpgraded });
    hear(GuiDefines::INFO_FADE_OUT, { this, &M::hideIcons });
    hear(GuiDefines::INFO_FADE_IN, { this, &M::showIcons });
    hear(UserDataDefines::INFO_CHANGING_CURRENT_USER, { this, &M::forgetPending });
}

// Starts the interval, so the first comparison with the grid comes 6000 ms after this at the
// earliest.
void GridDataMetaIconMediator::onRegister() { m_lastCheck = Clock::get().now(); }

Ref<ItemInstanceOverlayMediator> GridDataMetaIconMediator::overlays() const
{
    return find<ItemInstanceOverlayMediator>(OverlaysDefines::META_ICON_MEDIATOR_NAME);
}

void GridDataMetaIconMediator::objectPlaced(const Ref<IsoEngineObjectNotificationVO>& placing)
{
    updateMetaIcon(placing->object.as<GameItemInstanceVO>());
}

void GridDataMetaIconMediator::itemUpgraded(const Ref<IsoEngineUpgradeItemInstanceNotificationVO>& upgrade)
{
    removeMetaIcon(upgrade->oldItemInstance);
    updateMetaIcon(upgrade->newItemInstance.as<GameItemInstanceVO>()); // only now has its building begun
}

void GridDataMetaIconMediator::select(const Ref<IsoEngineItemInstanceVO>& instance)
{
    send(IsoEngineDefines::INFO_OBJECTS_SELECTED, instance);
}

void GridDataMetaIconMediator::hideIcons() { overlays()->hide(); }

void GridDataMetaIconMediator::showIcons() { overlays()->show(); }

void GridDataMetaIconMediator::removeMetaIcon(const Ref<IsoEngineObjectVO>& instance)
{
    overlays()->removeOverlay(instance);
}

void GridDataMetaIconMediator::updateMetaIcon(const Ref<GameItemInstanceVO>& instance)
{
    if (!instance)
        return;
    // Removed first, so that a building whose state no longer has an icon ends up without one.
    removeMetaIcon(instance);
    const QString icon = iconOf(instance);
    if (icon.isNull())
        return;
    // Looked up before the branch, because both sides need it: one to take the entry out, the
    // other to avoid a second entry for the same building.
    const auto known = std::ranges::find(m_pending, instance);
    if (!instance->stateInstance->pending) {
        if (known != m_pending.end())
            m_pending.erase(known);
        addIcon(instance, icon);
        return;
    }
    if (known == m_pending.end())
        m_pending.push_back(instance);
    // A pending building gets no icon yet; watchPending() adds it when canBeCollected() agrees.
    Clock::get().onFrame(this, &GridDataMetaIconMediator::watchPending);
}

QString GridDataMetaIconMediator::iconOf(const Ref<GameItemInstanceVO>& instance) const
{
    const auto items = find<GridItemInstanceProxy>();
    // The sprite is tested first, which spares the lookups for buildings that are gone. The null
    // string returned here means no icon, and callers test for it with isNull().
    if (!instance->sprite // it has left the grid
        || !items->isItemInstanceWithTag(instance, GameDataDefines::ITEM_TAG_ICONED)
        || items->isStepOrdered(instance))
        return {};
    return find<StateIconProxy>()->getMetaIconByItemInstance(instance);
}

Ref<MetaIconOverlayUi> GridDataMetaIconMediator::addIcon(
    const Ref<GameItemInstanceVO>& instance, const QString& icon)
{
    const auto overlay = make<MetaIconOverlayUi>(icon, instance, m_selectSignal);
    overlays()->addOverlay(instance, overlay);
    return overlay;
}

void GridDataMetaIconMediator::watchPending()
{
    // With the last check at 10000 ms, a frame at 15999 passes by and one at 16000 compares.
    if (Clock::get().now() - m_lastCheck >= CALL_CHECK_PENDING_ITEMS_COUNT)
        forgetGone();
    const auto timers = find<SuperTimerProxy>();
    // Walks over a copy, so that the list may change during the loop without breaking the
    // iteration.
    for (const auto& instance : std::vector(m_pending)) {
        auto icon = overlays()->getOverlay(instance).as<MetaIconOverlayUi>();
        if (!icon && canBeCollected(instance->stateInstance, timers->serverTime()))
            if (const QString name = iconOf(instance); !name.isNull())
                icon = addIcon(instance, name);
        if (icon)
            icon->setProgress(timers->getProgressByContent(instance->stateInstance));
    }
    // This is also where the watching stops after updateMetaIcon() has taken out the last entry:
    // one more frame runs and finds the list empty.
    if (m_pending.empty())
        Clock::get().offFrame(this, &GridDataMetaIconMediator::watchPending);
}

/// Those that have left the grid, or have become something else.
void GridDataMetaIconMediator::forgetGone()
{
    m_lastCheck = Clock::get().now();
    const auto grid = find<GridItemInstanceProxy>();
    std::erase_if(m_pending, [&](const auto& instance) {
        // Searched by id, and the item is compared as well, since an id may still be there with
        // another item behind it.
        const auto there = grid->findItemInstance(instance->id);
        return !there || there->item != instance->item;
    });
}

// Clears the list and ends the frame calls together, also when the mediator is removed, so that no
// frame reaches it afterwards.
void GridDataMetaIconMediator::forgetPending()
{
    m_pending.clear();
    Clock::get().offFrame(this, &GridDataMetaIconMediator::watchPending);
}
