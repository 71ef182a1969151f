/*
 * Declares the handlers behind the engine's notifications and the four proxies they share. A drop
 * enters at dropped(), which branches to the message, the question or the next piece, while moves,
 * removals and upgrades have handlers of their own.
 */
#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "runtime/mvc/Mediator.h"

class GridDataModule;
class GridItemInstanceProxy;
class IsoEngineObjectNotificationVO;
class IsoEngineUpgradeItemInstanceNotificationVO;
class ItemProxy;
class ResourceProxy;
class SuperTimerProxy;

/// Turns what the player does with the engine's objects into what the game makes of it: building sites,
/// prices, questions, and requests to the backend.
class GridDataApplicationMediator : public Mediator {
public:
    static constexpr auto NAME = "GridDataApplicationMediator";

    explicit GridDataApplicationMediator(const Ref<GridDataModule>& module);

    // Public, unlike the other handlers, so an upgrade can also be completed by a direct call.
    void handleItemInstanceUpgraded(const Ref<IsoEngineUpgradeItemInstanceNotificationVO>& upgrade);

protected:
    void onRegister() override;

private:
    // The type tells whether another piece of the same item should follow.
    void dropped(const Ref<IsoEngineObjectNotificationVO>& placing, const QString& type);
    void tellMissingSite(const Ref<GameItemInstanceVO>& instance);
    void askForPremium(
        const Ref<IsoEngineObjectNotificationVO>& placing, const Ref<GameItemInstanceVO>& instance);
    void placeNext(const Ref<IsoEngineObjectNotificationVO>& placing, const Ref<GameItemVO>& item);
    bool isUsedUp(const Ref<GameItemVO>& item) const;
    // Judges money and the like but not the level, which is taken as reached.
    bool canAffordAnother(const Ref<GameItemVO>& item) const;

    void moved(const Ref<IsoEngineObjectNotificationVO>& move);
    void interactionFailed(const Ref<IsoEngineObjectVO>& object);
    void removed(const Ref<IsoEngineObjectNotificationVO>& removal);
    // Switches it off for the whole group if the object is in one.
    void switchHighlightOff(const Ref<IsoEngineObjectVO>& object) const;

    void upgradeWaits(const Ref<IsoEngineUpgradeItemInstanceNotificationVO>& upgrade);
    void upgradeFailed(const Ref<GameItemInstanceVO>& instance);

    void ghostAdded(const Ref<IsoEngineObjectVO>& ghost);
    void popupOpened();
    void roadsChanged();
    void gridLoaded();

    // Empty until onRegister() has run; not to be used in the constructor.
    Ref<GridItemInstanceProxy> m_instances;
    Ref<ItemProxy> m_items;
    Ref<ResourceProxy> m_resources;
    Ref<SuperTimerProxy> m_timers;
};
