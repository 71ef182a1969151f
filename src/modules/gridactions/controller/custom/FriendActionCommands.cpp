#include "modules/gridactions/controller/custom/FriendActionCommands.h"

#include "common/userdata/UserDataProxy.h"
#include "modules/bet/BetDefines.h"
#include "modules/gridactions/BettingModels.h"
#include "modules/main/util/StringUtils.h"
#include "modules/match/MatchDefines.h"
#include "modules/popups/Messages.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/locale/Texts.h"

void StadionActionCommand::execute(const Notification&)
{
    send(MatchDefines::CMD_CREATE_MATCH, find<UserDataProxy>()->currentUser());
}

void BetActionCommand::execute(const Notification& notification)
{
    m_visited = find<TeamProxy>()->currentTeam();
    const auto given = notification.bodyAs<TeamVO>();
    const auto team = given ? given : m_visited;
    if (!team)
        return tellPlayer(*this,
            StringUtils::replace(_("%1$s has not yet funded a team. Try again later"),
                { find<UserDataProxy>()->currentUser()->name }));

    const auto bets = find<IBets>();
    const auto matches = find<ILoadableMatches>();
    const auto schedule = find<IUpcomingMatches>();
    if (!bets || !matches || !schedule)
        return;
    m_bet = notification.bodyAs<BetVo>();
    if (!m_bet)
        m_bet = bets->getBetByParticipatingTeam(team);
    const bool isOfInterest = m_bet
        && (m_bet->isFinished ? bets->isCorrectResult(m_bet) || bets->isCorrectTendency(m_bet)
                              : m_bet->isPlaced);
    if (isOfInterest)
        matches->loadMatchById(m_bet->match->id, true, true, Handler(this, &BetActionCommand::show));
    else
        schedule->loadSchedulesMatchesByTeam(team, Handler(this, &BetActionCommand::offer));
}

void BetActionCommand::show()
{
    send(m_bet->isFinished ? BetDefines::INFO_BET_RESULT_REQUIRED : BetDefines::INFO_BET_STATUS_REQUIRED,
        m_bet);
}

void BetActionCommand::offer()
{
    const auto teams = find<TeamProxy>();
    if (teams->currentTeam() != m_visited)
        return; // the player has gone on
    const auto match = find<IUpcomingMatches>()->getNextMatchByTeam(m_visited);
    if (!match)
        return tellPlayer(*this,
            StringUtils::replace(
                _("You can bet on league matches of your friends. %1$s has currently no match "
                  "scheduled. Try again later"),
                { m_visited->name }));
    if (match->hasTeam(teams->myTeam()))
        return tellPlayer(*this, _("Betting on your own matches is not possible"));
    const auto bets = find<IBets>();
    const auto placed = bets->getBetByMatch(match);
    send(BetDefines::INFO_BET_STATUS_REQUIRED, placed ? placed : bets->createBetForMatch(match));
}
