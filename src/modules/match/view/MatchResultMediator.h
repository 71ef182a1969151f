/*
 * Declares the dialog mediator that puts one match result at a time into a `MatchResultUi`. The
 * view, the reward object and the match are members, so they last from one call to the next. Both
 * flags start out false and the three references empty, so nothing is on show before a result is
 * set.
 */
#pragma once

#include "modules/match/view/MatchResultUi.h"
#include "modules/popups/view/DialogMediator.h"

/// Shows the results of the own team's matches, one at a time.
class MatchResultMediator : public DialogMediator {
public:
    static constexpr auto NAME = "MatchResultMediator";

    MatchResultMediator();

protected:
    void onRegister() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;
    void close() override;

private:
    void show(const Ref<MatchRewardVo>& result);
    void showScore(const MatchVO& match);
    Value rewardsOf(const MatchVO& match) const;
    void showStrengths(const MatchVO& match);
    Value deficitsOf(const Ref<MatchVO>& match) const;
    void showEffects();

    void showGift();
    void countGift();
    void collectGift();
    void refuseGift(const Ref<MatchVO>& match);

    bool isHome(const MatchVO& match) const;
    bool isWon(const MatchVO& match) const;

    Ref<MatchResultUi> m_view;
    Ref<MatchRewardVo> m_result;
    Ref<MatchVO> m_match;
    bool m_asksForRating = false; // when it closes
    bool m_isGiftOffered = false;
};
