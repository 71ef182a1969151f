/*
 * Runs the dialog of one bet, held in m_bet from show onwards. A chosen score isn't written here:
 * it goes out as a command, BetProxy changes the bet, and INFO_BET_UPDATED leads back to showBet,
 * which refreshes the view. Confirming places the bet directly if the standard money suffices, or
 * else asks first whether premium money may fill the gap. Until the kick-off a frame listener
 * keeps the countdown running.
 */
#include "modules/bet/view/BetMediator.h"

#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/bet/BetDefines.h"
#include "modules/bet/notifications/BetResultNotificationVo.h"
#include "modules/main/util/StringUtils.h"
#include "modules/match/model/MatchResultProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/shop/PremiumOffer.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineupValuesProxy.h"
#include "modules/tournament/model/LeagueStepProxy.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"

BetMediator::BetMediator()
    : DialogMediator(NAME)
{
    hear(BetDefines::INFO_BET_STATUS_REQUIRED, { this, &BetMediator::show });
    hear(BetDefines::INFO_BET_UPDATED, { this, &BetMediator::showBet });
    hear(TeamDefines::INFO_TEAM_UPDATE, { this, &BetMediator::updateTeam });
    m_view->closeSignal().add(this, &BetMediator::close);
    m_view->confirmSignal().add(this, &BetMediator::confirm);
    m_view->teamAResultChangedSignal.add(this, &BetMediator::chooseHome);
    m_view->teamBResultChangedSignal.add(this, &BetMediator::chooseGuest);
}

void BetMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_view->setSounds(click, close);
}

// Showing

void BetMediator::show(const Ref<BetVo>& bet)
{
    if (isOpen() && !bet->isPlaced && bet->match == m_bet->match)
        return; // asked for twice: the score that the player is choosing stays
    m_bet = bet;
    m_view->setNpc(npc("manager"));
    showTeams();
    showBet(bet);
    showMatch();
    if (!isOpen())
        open(m_view->displayObject());
}

void BetMediator::showTeams()
{
    const auto values = find<LineupValuesProxy>();
    m_view->setTeams(m_bet->teamA, m_bet->teamB);
    // A side without a team gets no values instead of a lookup with null.
    m_view->setLineupValues(m_bet->teamA ? values->getValuesByTeam(m_bet->teamA) : nullptr,
        m_bet->teamB ? values->getValuesByTeam(m_bet->teamB) : nullptr);
}

void BetMediator::updateTeam(const Ref<TeamVO>& team)
{
    if (m_bet && m_bet->hasTeam(team))
        showTeams();
}

void BetMediator::showBet(const Ref<BetVo>& bet)
{
    // The notification comes for whichever bet has changed, so those not on show are passed over.
    if (!(bet == m_bet))
        return;
    const auto rules = find<LeagueStepProxy>()->ownLeagueStep();
    m_view->setBetState(bet->isPlaced);
    m_view->setRewards(bet->isPlaced, rules ? rules->betMaxValue : 0, rules ? rules->tendencyReward() : 0,
        rules ? rules->stake() : 0);
    // A placed bet can be confirmed without rules, as that merely closes the dialog. A new one
    // needs them for its stake.
    m_view->setConfirmable(bet->isPlaced || rules);
    m_view->setBettedResult(bet->bettedTeamPointsA, bet->bettedTeamPointsB);
}

void BetMediator::showMatch()
{
    // Taken off first, so that a finished match shown after a coming one has no countdown left
    // running, and showing again doesn't add a second listener.
    Clock::get().offFrame(this, &BetMediator::countDown);
    const auto match = m_bet->match;
    if (match->isFinished) {
        const auto results = find<MatchResultProxy>();
        m_view->setResult(
            results->getFinalStanding(match), results->getHalftimeStanding(match), !match->isFriendly());
        return;
    }
    // Called once by hand, so that the view has the right time before the next frame.
    countDown();
    Clock::get().onFrame(this, &BetMediator::countDown);
}

void BetMediator::countDown()
{
    const auto match = m_bet->match;
    m_view->setCountDown(find<MatchScheduleProxy>()->getTimeUntillMatchStart(match), !match->isFriendly());
}

// Betting

void BetMediator::chooseHome(int goals)
{
    // The command sets both scores, so the guest's is sent along unchanged. A choice of -1 becomes
    // 0.
    send(BetDefines::CMD_CHANGE_BET_RESULT,
        make<BetResultNotificationVo>(m_bet, std::max(0, goals), m_bet->bettedTeamPointsB));
}

void BetMediator::chooseGuest(int goals)
{
    send(BetDefines::CMD_CHANGE_BET_RESULT,
        make<BetResultNotificationVo>(m_bet, m_bet->bettedTeamPointsA, std::max(0, goals)));
}

// The dialog closes even if the question about premium money has just been asked, since the wish
// with bet and score travels with that question.
void BetMediator::confirm()
{
    if (!m_bet->isPlaced)
        place();
    close();
}

void BetMediator::place()
{
    const auto rules = find<LeagueStepProxy>()->ownLeagueStep();
    if (!rules)
        return;
    const auto purse = find<UserDataProxy>()->purse();
    const auto bet = make<BetResultNotificationVo>(m_bet, m_bet->bettedTeamPointsA, m_bet->bettedTeamPointsB);
    // With a stake of 500 and 300 in the purse 200 are missing; with 500 or more in the purse the
    // result is 0 or less and the bet is placed without a question.
    const double missing = rules->stake() - purse->standardMoney;
    if (missing <= 0) {
        send(BetDefines::CMD_CONFIRM_BET, bet);
        return;
    }
    // Written into the wish before it is offered, so that the amount in the question is also the
    // one that CMD_CONFIRM_BET carries.
    bet->withPremiumMoney = find<PortalConfigurationProxy>()->calculatePremiumMoneyForStandard(missing);
    const auto question = make<ConfirmationPopupVo>();
    question->message = StringUtils::replace(
        _("Do you want to substitute the missing %1$s {standard_money} for %2$s {premium_money}?"),
        { missing, bet->withPremiumMoney });
    offerForPremium(*question, bet->withPremiumMoney, purse->premiumMoney, BetDefines::CMD_CONFIRM_BET, bet);
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}
