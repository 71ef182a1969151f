/*
 * Shows a decided bet with its guess, the real score and the rewards, and lets the player collect.
 * Collecting sends a command and closes the dialog; BetProxy then drops the bet and asks the
 * backend for the reward. Later changes of the bet or its teams refresh the view.
 */
#include "modules/bet/view/BetResultMediator.h"

#include "modules/bet/BetDefines.h"
#include "modules/bet/model/BetProxy.h"
#include "modules/match/model/MatchResultProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/tournament/model/LeagueStepProxy.h"

BetResultMediator::BetResultMediator()
    : DialogMediator(NAME)
{
    hear(BetDefines::INFO_BET_RESULT_REQUIRED, { this, &BetResultMediator::show });
    hear(BetDefines::INFO_BET_UPDATED, { this, &BetResultMediator::showBet });
    hear(TeamDefines::INFO_TEAM_UPDATE, { this, &BetResultMediator::updateTeam });
    m_view->closeSignal().add(this, &BetResultMediator::close);
    m_view->collectSignal().add(this, &BetResultMediator::collect);
}

void BetResultMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_view->setSounds(click, close);
}

void BetResultMediator::show(const Ref<BetVo>& bet)
{
    // Set before showBet, which ignores any bet other than this one.
    m_bet = bet;
    m_view->setTeams(bet->teamA, bet->teamB);
    showBet(bet);
    const auto results = find<MatchResultProxy>();
    m_view->setResult(results->getFinalStanding(bet->match), results->getHalftimeStanding(bet->match),
        !bet->match->isFriendly());
    if (!isOpen())
        open(m_view->displayObject());
}

void BetResultMediator::showBet(const Ref<BetVo>& bet)
{
    if (!(bet == m_bet))
        return;
    const auto bets = find<BetProxy>();
    const auto rules = find<LeagueStepProxy>()->ownLeagueStep();
    m_view->setBettedResult(bet->bettedTeamPointsA, bet->bettedTeamPointsB);
    // An undecided bet is shown as right in both respects, and the judging methods, which would
    // throw for it, aren't called. For a guess of 2:1 and a result of 3:0 the first flag is true
    // and the second false.
    m_view->setRewards(!bet->isFinished || bets->isCorrectTendency(bet),
        !bet->isFinished || bets->isCorrectResult(bet), rules ? rules->betMaxValue : 0,
        rules ? rules->tendencyReward() : 0);
}

void BetResultMediator::updateTeam(const Ref<TeamVO>& team)
{
    if (m_bet && m_bet->hasTeam(team))
        m_view->setTeams(m_bet->teamA, m_bet->teamB);
}

void BetResultMediator::collect()
{
    send(BetDefines::CMD_COLLECT_BET_REWARD, m_bet);
    close();
}
