/*
 * Lets the player step the two scores of a bet up and down and confirm it. A click on plus or
 * minus changes no number here, it only dispatches the wanted goals. The display moves when
 * setBettedResult is called, which also stores the goals as the base for the next click. For a
 * placed bet, setBetState hides the steps and setRewards takes the stake off the button.
 */
#include "modules/bet/view/ui/BetUi.h"

#include "modules/main/util/StringUtils.h"
#include "runtime/locale/Texts.h"

namespace {

constexpr int MOST_GOALS = 999;
// A double, so that dividing by it keeps the fraction that std::ceil rounds up.
constexpr double SECOND = 1000; // ms
constexpr int SECONDS_OF_HOUR = 3600;

} // namespace

BetUi::BetUi()
    : BetMatchUi("BetPopup", _("Bet"), _("Bet on matches of your friends"))
    , m_home(makeTip("My", &BetUi::teamAResultChangedSignal, &BetUi::m_home))
    , m_guest(makeTip("Opponent", &BetUi::teamBResultChangedSignal, &BetUi::m_guest))
    , m_confirm(m_widgets.add<IconButton>(m_clip->need("btnOk"), "", "", true, m_sound))
    , m_strengths(m_clip)
{
}

// The tip comes as a member pointer because it is still being built here; the handler reads its
// goals at the click, and so finds the current number.
BetUi::Tip BetUi::makeTip(const QString& side, Signal<int> BetUi::*signal, Tip BetUi::*tip)
{
    const auto button = [&](const char* name, const char* icon, int change) {
        const auto made = m_widgets.add<Button>(m_clip->need("btn" + side + "Bet" + name), icon, m_sound);
        made->clickSignal.add(
            this, [this, signal, tip, change] { (this->*signal).dispatch((this->*tip).goals + change); });
        return made;
    };
    return { m_clip->need<TextField>(side.toLower() + "Bet"), button("Plus", "up", 1),
        button("Minus", "down", -1) };
}

void BetUi::setCountDown(double untilKickOff, bool isLeague)
{
    showScore(false);
    setMatchType(isLeague);
    if (untilKickOff <= 0) {
        m_clip->write("countDown", _("match running!"));
        return;
    }
    // More than a day ahead, all hours count. The formatter rounds up to whole seconds.
    const auto hours = QString::number(int(std::ceil(untilKickOff / SECOND)) / SECONDS_OF_HOUR);
    // The first two characters of the formatted time give way to the full hours. With 90,000,000
    // ms left, 90,000 seconds make 25 hours; with 3,599,500 ms, rounding up to 3,600 seconds gives
    // 01, in step with the formatter.
    m_clip->write("countDown", StringUtils::leadingZeros(hours, 2) + m_time.formatTime(untilKickOff).mid(2));
}

void BetUi::setRewards(bool isPlaced, int resultReward, int tendencyReward, int stake)
{
    setReward("rewardCorrect", resultReward);
    setReward("rewardTendency", tendencyReward);
    m_confirm->setLabel(isPlaced ? "Ok" : StringUtils::replace(_("bet for %1$s"), { stake }));
    m_confirm->setIcon(isPlaced ? "" : "standard_money");
}

void BetUi::setBetState(bool isPlaced)
{
    for (const auto& button : { m_home.plus, m_home.minus, m_guest.plus, m_guest.minus })
        button->setVisible(!isPlaced);
}

void BetUi::setBettedResult(int home, int guest)
{
    setGoals(m_home, home);
    setGoals(m_guest, guest);
}

// Switching off the buttons at the ends keeps the requests within 0 to 999: at 998 plus can still
// ask for 999, and at 999 it is disabled.
void BetUi::setGoals(Tip& tip, int goals)
{
    tip.goals = goals;
    tip.field->setText(QString::number(goals));
    tip.plus->setEnabled(goals < MOST_GOALS);
    tip.minus->setEnabled(goals > 0);
}
