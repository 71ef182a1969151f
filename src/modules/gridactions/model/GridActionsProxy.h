#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "common/userdata/ClubModels.h"
#include "isoengine/model/vo/IsoEngineObjectVO.h"
#include "modules/gridactions/model/validator/vo/GridActionResults.h"
#include "modules/gridactions/model/vo/GridActionVO.h"
#include "runtime/mvc/Proxy.h"

class GridDataProxy;
class GridItemInstanceProxy;
class IGridActionValidator;

/// All that can be done with items on the grid, and which of it a tap means.
///
/// Standard actions are known by their names. Custom ones belong to items with a tag, such as training to the
/// training ground.
class GridActionsProxy : public Proxy, public IClubModel {
public:
    static constexpr auto NAME = "GridActionsProxy";
    static constexpr auto INFO_CURRENT_ACTION_MODE_CHANGED
        = "GridActionsProxy::INFO_CURRENT_ACTION_MODE_CHANGED"; // body: GridActionVO

    GridActionsProxy();

    // The current mode is one of the standard actions.

    const Ref<GridActionVO>& currentActionMode() const { return m_current; }
    void setActionModeByName(const QString& name, bool isCheating = false);
    void setDefaultActionMode();
    bool isDefaultActionMode() const;
    void clear() override { setDefaultActionMode(); }
    /// None if there is no standard action of that name.
    Ref<GridActionVO> getActionModeByName(const QString& name) const;

    // What concerns one item

    /// The one that a tap on a cell with these objects, the lowest first, is meant for. It may be no item.
    Ref<IsoEngineObjectVO> filterInteractionObject(const std::vector<Ref<IsoEngineObjectVO>>& objects) const;
    /// The action that a tap on the item stands for.
    Ref<GridActionVO> getCustomActionMode(const Ref<GameItemInstanceVO>& item) const;
    /// The allowed ones, in the order of their names.
    std::vector<Ref<GridActionVO>> getAvailableActionsByItemInstance(
        const Ref<GameItemInstanceVO>& item) const;
    bool isGridActionAllowed(const Ref<GridActionVO>& action, const Ref<GameItemInstanceVO>& item) const;
    QString getActionLabel(const Ref<GridActionVO>& action, const Ref<GameItemInstanceVO>& item) const;
    /// Without an action: that of a tap. An error if it isn't allowed.
    void applyGridAction(
        const Ref<GameItemInstanceVO>& item, const Ref<GridActionVO>& action = {}, int withPremiumMoney = 0);

protected:
    void onRegister() override;

private:
    struct Entry {
        Ref<GridActionVO> action;
        Ref<IGridActionValidator> validator;
        QString tag; // of the items that a custom action belongs to
    };

    const Entry& entryOf(const Ref<GridActionVO>& action) const;
    GridActionValidationResultVO validate(const Entry& entry, const Ref<GameItemInstanceVO>& item) const;
    bool isCustomActionOf(const Entry& entry, const Ref<GameItemInstanceVO>& item) const;
    void makeCurrent(const Ref<GridActionVO>& action);

    std::vector<Entry> m_entries;
    Ref<GridActionVO> m_current;
    bool m_isCheating = false;
    Ref<GridDataProxy> m_grids;
    Ref<GridItemInstanceProxy> m_items;
};
