/*
 * Pairs a bet with the BetResultUi that shows it; the view is made together with the mediator and
 * m_view can't be pointed at another, while m_bet can be replaced.
 */
#pragma once

#include "modules/bet/model/vo/BetVo.h"
#include "modules/bet/view/ui/BetResultUi.h"
#include "modules/popups/view/DialogMediator.h"

/// Shows a bet that was won, and collects its reward.
class BetResultMediator : public DialogMediator {
public:
    static constexpr auto NAME = "BetResultMediator";

    BetResultMediator();

protected:
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void show(const Ref<BetVo>& bet);
    void showBet(const Ref<BetVo>& bet);
    void updateTeam(const Ref<TeamVO>& team);
    void collect();

    const Ref<BetResultUi> m_view = make<BetResultUi>();
    Ref<BetVo> m_bet;
};
