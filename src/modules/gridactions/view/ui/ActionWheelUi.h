#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/utils/date/Formatters.h"
#include "modules/gridactions/model/vo/GridActionVO.h"
#include "modules/overlays/view/ui/AbstractItemInstanceOverlay.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

/// A choice in the wheel of actions.
struct WheelEntry {
    Ref<GridActionVO> action;
    QString label;
    QString icon = {}; // none hides it
    Ref<StateVo> nextState = {}; // that the item would go to
};

/// A ring of buttons around an item, each for something that can be done with it. In the middle the item's
/// name and state.
class ActionWheelUi : public AbstractItemInstanceOverlay {
public:
    ActionWheelUi();

    /// Somebody clicked beside the buttons, or on that which closes the wheel.
    Signal<> closeSignal;
    Signal<WheelEntry> selectSignal;

    /// Each action has a place of its own. The first entry for a place takes it.
    void setActions(const std::vector<WheelEntry>& entries);
    /// Side by side, from the first place on, whatever they do.
    void setChoices(const std::vector<WheelEntry>& entries);
    void setItem(const GameItemVO& item, int level);
    /// The progress is none for a state without an end.
    void setState(const Ref<StateVo>& state, const Ref<SuperTimerProgressVO>& progress);

    // How far it reaches from its middle.
    double width() const override;
    double height() const override { return width(); }
    void setPosition(QPointF point, double zoom) override;

private:
    static constexpr int PLACES = 7;
    struct Place {
        Ref<Button> button;
        std::optional<WheelEntry> entry;
    };

    static int placeOf(const GridActionVO& action);
    void show(int place, const std::optional<WheelEntry>& entry);
    void arrange() const;
    void select(const Ref<Button>& button, PointerEvent& event);
    double fitScreen() const;
    void enterStage();
    void leaveStage();
    void close();

    Ref<Clip> clip() const;

    Widgets m_widgets;
    std::array<Place, PLACES> m_places;
    Ref<Container> m_layer; // whose clicks close the wheel
    DurationFormatter m_durations;
    double m_stateY = 0; // of the last line, below another one
};
