/*
 * Starts what a visit to another club offers: a friendly match or a bet. The bet takes several
 * steps, and the command keeps its state in members between them. execute settles the team and the
 * bet, then either reloads the match of that bet for show, or loads the schedule for offer. Each
 * answer first asks isOver, so nothing pops up once the player has travelled on.
 */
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
    m_journeys = find<UserDataProxy>()->journeys();
    m_visited = find<TeamProxy>()->currentTeam();
    const auto given = notification.bodyAs<TeamVO>();
    // A body that is a bet, or nothing, leaves the visited club as the team.
    m_team = given ? given : m_visited;
    if (!m_team)
        return tellPlayer(*this,
            StringUtils::replace(_("%1$s has not yet funded a team. Try again later"),
                { find<UserDataProxy>()->currentUser()->name }));

    const auto bets = find<IBets>();
    const auto matches = find<ILoadableMatches>();
    // Without the betting models the tap has no effect. All three are tested here, since the later
    // steps use them unchecked.
    if (!bets || !matches || !find<IUpcomingMatches>())
        return;
    m_bet = notification.bodyAs<BetVo>();
    if (!m_bet)
        m_bet = bets->getBetByParticipatingTeam(m_team);
    // The match is loaded anew even if it is known, because its result may have come in since.
    if (isOfInterest())
        matches->loadMatchById(m_bet->match->id, true, true, Handler(this, &BetActionCommand::show));
    else
        loadNextMatch();
}

/// One that runs, or was won.
bool BetActionCommand::isOfInterest() const
{
    const auto bets = find<IBets>();
    // A finished bet with neither the right result nor the right tendency is passed over, and so
    // is one that was never placed. The next match is offered instead.
    return m_bet
        && (m_bet->isFinished ? bets->isCorrectResult(m_bet) || bets->isCorrectTendency(m_bet)
                              : m_bet->isPlaced);
}

/// The player has gone on before the answer.
bool BetActionCommand::isOver() const { return m_journeys != find<UserDataProxy>()->journeys(); }

/// The bet may have been decided or collected while its match was on the way.
void BetActionCommand::show()
{
    if (isOver())
        return;
    if (!isOfInterest())
        return loadNextMatch();
    // A finished bet is shown only while it is still the one kept for its match. Otherwise nothing
    // opens.
    if (!m_bet->isFinished)
        send(BetDefines::INFO_BET_STATUS_REQUIRED, m_bet);
    else if (find<IBets>()->getBetByMatch(m_bet->match) == m_bet)
        send(BetDefines::INFO_BET_RESULT_REQUIRED, m_bet);
}

void BetActionCommand::loadNextMatch()
{
    find<IUpcomingMatches>()->loadSchedulesMatchesByTeam(m_team, Handler(this, &BetActionCommand::offer));
}

void BetActionCommand::offer()
{
    if (isOver())
        return;
    const auto match = find<IUpcomingMatches>()->getNextMatchByTeam(m_visited);
    if (!match)
        return tellPlayer(*this,
            StringUtils::replace(
                _("You can bet on league matches of your friends. %1$s has currently no match "
                  "scheduled. Try again later"),
                { m_visited->name }));
    // The visited club's next opponent may be the player's own.
    if (match->hasTeam(find<TeamProxy>()->myTeam()))
        return tellPlayer(*this, _("Betting on your own matches is not possible"));
    const auto bets = find<IBets>();
    const auto placed = bets->getBetByMatch(match);
    if (placed && !m_bet)
        return; // since the office was tapped, for the second time
    // A bet that exists for this match is shown again rather than a second one made.
    send(BetDefines::INFO_BET_STATUS_REQUIRED, placed ? placed : bets->createBetForMatch(match));
}
