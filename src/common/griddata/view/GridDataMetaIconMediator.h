#pragma once

#include "common/griddata/GridCompanions.h"
#include "modules/overlays/view/ui/MetaIconOverlayUi.h"
#include "runtime/mvc/Mediator.h"

class IsoEngineObjectNotificationVO;
class IsoEngineUpgradeItemInstanceNotificationVO;
class ItemInstanceOverlayMediator;

/// Shows icons over the buildings that have something to collect. A tap on one counts as a tap on the
/// building.
class GridDataMetaIconMediator : public Mediator, public IMetaIcons {
public:
    static constexpr auto NAME = IMetaIcons::NAME;

    GridDataMetaIconMediator();

    void updateMetaIcon(const Ref<GameItemInstanceVO>& instance) override;
    void removeMetaIcon(const Ref<IsoEngineObjectVO>& instance);

protected:
    void onRegister() override;
    void onRemove() override { forgetPending(); }

private:
    void objectPlaced(const Ref<IsoEngineObjectNotificationVO>& placing);
    void itemUpgraded(const Ref<IsoEngineUpgradeItemInstanceNotificationVO>& upgrade);
    void select(const Ref<IsoEngineItemInstanceVO>& instance);
    void hideIcons();
    void showIcons();
    void forgetPending();

    QString iconOf(const Ref<GameItemInstanceVO>& instance) const;
    Ref<MetaIconOverlayUi> addIcon(const Ref<GameItemInstanceVO>& instance, const QString& icon);
    void watchPending();
    void forgetGone();
    Ref<ItemInstanceOverlayMediator> overlays() const;

    MetaIconOverlayUi::SelectSignal m_selectSignal;
    std::vector<Ref<GameItemInstanceVO>> m_pending; // whose production runs; watched each frame
    double m_lastCheck = 0; // ms, when the list was last compared with the grid
};
