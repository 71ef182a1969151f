/*
 * Shows the score of a match, the player's own tip and both rewards, of which at most one is at
 * full strength.
 */
#include "modules/bet/view/ui/BetResultUi.h"

#include "runtime/locale/Texts.h"

namespace {

constexpr double FAINT = 0.3;

} // namespace

BetResultUi::BetResultUi()
    : BetMatchUi("BetResultPopup", _("Collect betting profits"), _("Did it pay off?"))
    , m_collect(m_widgets.add<Button>(m_clip->need("btnCollectRewards"), _("Get winnings"), m_sound))
{
    showScore(true);
}

// With both flags true only the result box is at 1 and the tendency box drops to 0.3; with both
// false, both are at 0.3.
void BetResultUi::setRewards(bool isTendencyRight, bool isResultRight, int resultReward, int tendencyReward)
{
    setReward("rewardTendency", tendencyReward, isTendencyRight && !isResultRight ? 1 : FAINT);
    setReward("rewardCorrect", resultReward, isResultRight ? 1 : FAINT);
}

void BetResultUi::setBettedResult(int home, int guest)
{
    m_clip->write("yourBet", _("your bet"));
    m_clip->write("bettedResult", standingText({ home, guest }));
}
