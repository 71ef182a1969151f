#pragma once

#include "common/utils/date/Formatters.h"
#include "modules/bet/view/ui/BetMatchUi.h"
#include "modules/gui/view/ui/IconButton.h"

/// A bet: before it is placed, the player chooses the score.
class BetUi : public BetMatchUi {
public:
    BetUi();

    // The goals that the player asks for.
    Signal<int> teamAResultChangedSignal;
    Signal<int> teamBResultChangedSignal;
    auto& confirmSignal() const { return m_confirm->clickSignal; }

    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    /// In ms.
    void setCountDown(double untilKickOff, bool isLeague);
    void setRewards(bool isPlaced, int resultReward, int tendencyReward, int stake);
    /// Without values all strengths are 0.
    void setLineupValues(const Ref<LineupValuesVo>& home, const Ref<LineupValuesVo>& guest)
    {
        m_strengths.setLineupValues(home, guest);
    }
    void setBetState(bool isPlaced);
    void setBettedResult(int home, int guest);
    /// Whether the button can be used.
    void setConfirmable(bool confirmable) { m_confirm->setEnabled(confirmable); }

private:
    /// One side of the score that the player chooses.
    struct Tip {
        Ref<TextField> field;
        Ref<Button> plus, minus;
        int goals = 0;
    };
    Tip makeTip(const QString& side, Signal<int> BetUi::*signal, Tip BetUi::*tip);
    static void setGoals(Tip& tip, int goals);

    Tip m_home, m_guest;
    const Ref<IconButton> m_confirm;
    const MatchStrengthsUi m_strengths;
    TimeFormatter m_time;
};
