#pragma once

#include "modules/gridactions/view/ui/ActionWheelUi.h"
#include "runtime/mvc/Mediator.h"

class GameItemInstanceVO;
class GridActionsProxy;
class IsoEngineObjectVO;
class ItemInstanceOverlayMediator;

/// Decides what a tap on the grid does: it collects what an item has produced, or opens the wheel with what
/// can be done with it.
class GridActionWheelMediator : public Mediator {
public:
    static constexpr auto NAME = "GridActionWheelMediator";

    GridActionWheelMediator();

protected:
    void onRegister() override;
    void onRemove() override { close(); }

private:
    void select(const Value& selection);
    void open(const Ref<GameItemInstanceVO>& item);
    void close();
    bool isOpen() const;
    void itemChanged(const Ref<GameItemInstanceVO>& item);
    /// False if there is nothing to choose from.
    bool showActions(const Ref<GameItemInstanceVO>& item);
    std::vector<WheelEntry> stepsOf(
        const Ref<GameItemInstanceVO>& item, const Ref<GridActionVO>& action) const;
    void showState();
    void followWheel();

    void choose(const WheelEntry& entry);
    void askToFinish(const Ref<GameItemInstanceVO>& item, const Ref<GridActionVO>& action) const;

    Ref<ItemInstanceOverlayMediator> m_overlays;
    Ref<GridActionsProxy> m_actions;
    Ref<ActionWheelUi> m_wheel; // made for the first item
    // While it is open:
    Ref<GameItemInstanceVO> m_item;
    Ref<IsoEngineObjectVO> m_target; // that it hangs over
    bool m_isGliding = false; // with the camera, below the wheel
};
