/*
 * Joins one view, made together with the mediator, to the bet that was shown last. Notifications
 * and the view's signals arrive at the private methods, which work on that bet.
 */
#pragma once

#include "modules/bet/model/vo/BetVo.h"
#include "modules/bet/view/ui/BetUi.h"
#include "modules/popups/view/DialogMediator.h"

/// Shows a bet on a friend's match, and places it.
class BetMediator : public DialogMediator {
public:
    static constexpr auto NAME = "BetMediator";

    BetMediator();

protected:
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void show(const Ref<BetVo>& bet);
    void showBet(const Ref<BetVo>& bet);
    void showTeams();
    void showMatch();
    void countDown();
    void updateTeam(const Ref<TeamVO>& team);

    void chooseHome(int goals);
    void chooseGuest(int goals);
    void confirm();
    void place();

    const Ref<BetUi> m_view = make<BetUi>();
    // Null until the first show, and not cleared by confirm.
    Ref<BetVo> m_bet;
};
