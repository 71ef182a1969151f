/*
 * Keeps one bet for each match id in m_bets. Records of the backend go through apply, which fills
 * the bet, and then forgetIfLost, before the change is announced. A bet of the player's own is
 * kept by placeBet before the backend has answered, and takeBack undoes that if the request fails.
 * The judging methods compare the guess with the real score and need a decided bet.
 */
#include "modules/bet/model/BetProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/bet/BetDefines.h"
#include "modules/popups/Messages.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/model/LeagueStepProxy.h"

#include <compare>

namespace {

// A null bet throws as well.
void assertDecided(const Ref<BetVo>& bet)
{
    if (!bet || !bet->isFinished)
        throw Error("bet is not finished " + Value(bet).toString());
}

} // namespace

// In a record home_result_bet is the guess and home_result the goals scored, whereas placeBet
// sends the guess under home_result.
BetProxy::BetProxy()
    : Proxy(NAME)
    , m_mapper(make<ConventionMapper>(QHash<QString, QString> {
          { "home_result_bet", "bettedTeamPointsA" },
          { "guest_result_bet", "bettedTeamPointsB" },
          { "home_result", "teamPointsA" },
          { "guest_result", "teamPointsB" },
          { "is_match_finished", "isFinished" },
      }))
{
}

void BetProxy::onRegister()
{
    const auto teams = find<TeamProxy>();
    m_mapper->addDataProvider("home_team_id", "teamA", { &*teams, &TeamProxy::getTeamById });
    m_mapper->addDataProvider("guest_team_id", "teamB", { &*teams, &TeamProxy::getTeamById });
    // Unlike TeamProxy, IMatches is looked up at each mapping, so it needn't be there yet when
    // this proxy is registered.
    m_mapper->addDataProvider("match_id", "match",
        { this, [this](const QString& id) { return find<IMatches>()->getMatchById(id); } });
}

// What the backend tells

void BetProxy::loadMyBets()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_BETS, Value(), RequestOptions { .hasPriority = true }),
        Handler(this, &BetProxy::setBets));
}

void BetProxy::setBets(const Ref<ResponseVo>& response)
{
    for (const Value& record : elements(response->data))
        if (const auto bet = apply(record)) {
            // From here on updateBetResult and placeBet throw for this bet.
            bet->isPlaced = true;
            forgetIfLost(bet);
        }
    send(BetDefines::INFO_USER_BETS_UPDATED);
}

void BetProxy::updateBet(const Value& record)
{
    if (const auto bet = apply(record))
        forgetIfLost(bet);
    send(BetDefines::INFO_USER_BETS_UPDATED);
}

Ref<BetVo> BetProxy::apply(const Value& record)
{
    const auto matchId = readMember(record, "match_id").to<QString>();
    if (matchId.isEmpty())
        return {};
    // A bet that is known already is filled in place, so a dialog holding it sees the new values.
    auto& bet = m_bets[matchId];
    if (!bet)
        bet = make<BetVo>();
    m_mapper->mapData(bet, record);
    return bet;
}

void BetProxy::forgetIfLost(const Ref<BetVo>& bet)
{
    // The order matters: isCorrectTendency throws for a bet that isn't finished.
    if (bet->isFinished && !isCorrectTendency(bet))
        std::erase_if(m_bets, [&](const auto& entry) { return entry.second == bet; });
}

// Looking up

Ref<BetVo> BetProxy::getBetByMatch(const Ref<MatchVO>& match) const
{
    const auto found = match ? m_bets.find(match->id) : m_bets.end();
    return found == m_bets.end() ? Ref<BetVo>() : found->second;
}

Ref<BetVo> BetProxy::getBetByParticipatingTeam(const Ref<TeamVO>& team) const
{
    Ref<BetVo> found;
    // The first bet with the team stands unless a finished one follows. Lost bets have been
    // dropped from the map, so a finished one here was won.
    for (const auto& [matchId, bet] : m_bets)
        if (bet->hasTeam(team) && (!found || bet->isFinished))
            found = bet;
    return found;
}

Ref<BetVo> BetProxy::createBetForMatch(const Ref<MatchVO>& match) const
{
    const auto bet = make<BetVo>();
    bet->match = match;
    bet->teamA = match->teamA;
    bet->teamB = match->teamB;
    return bet;
}

// Betting

void BetProxy::updateBetResult(const Ref<BetVo>& bet, int teamAResult, int teamBResult)
{
    if (bet->isPlaced)
        throw Error("bet allready placed");
    bet->bettedTeamPointsA = teamAResult;
    bet->bettedTeamPointsB = teamBResult;
    send(BetDefines::INFO_BET_UPDATED, bet);
}

void BetProxy::placeBet(const Ref<BetVo>& bet, int teamAResult, int teamBResult, int withPremiumMoney)
{
    if (bet->isPlaced)
        throw Error("bet already placed");
    bet->bettedTeamPointsA = teamAResult;
    bet->bettedTeamPointsB = teamBResult;
    bet->isPlaced = true;
    // Kept before the request is sent, so that the listeners of the next notification find it by
    // its match.
    m_bets[bet->match->id] = bet;
    send(BetDefines::INFO_USER_BETS_UPDATED);
    const auto steps = find<LeagueStepProxy>();
    const auto rules = steps ? steps->ownLeagueStep() : nullptr;
    // Success needs no handler, because the bet is kept already; a failure leads to takeBack with
    // the same bet. Without rules the stake is given as 0.
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::PLACE_BET,
            make<Dict>(Dict { { "match", bet->match->id }, { "home_result", teamAResult },
                { "guest_result", teamBResult }, { "withPremiumMoney", withPremiumMoney } }),
            RequestOptions { .standardMoney = double(rules ? rules->stake() : 0) }),
        {}, Handler(this, [this, bet] { takeBack(bet); }));
}

/// The backend refuses what reaches it after the kick-off, or when the money has been spent meanwhile. Then
/// the player sees the bet again and can pay otherwise.
void BetProxy::takeBack(const Ref<BetVo>& bet)
{
    bet->isPlaced = false;
    // Erases the entry only if it still holds this very bet.
    if (getBetByMatch(bet->match) == bet)
        m_bets.erase(bet->match->id);
    send(BetDefines::INFO_BET_UPDATED, bet);
    send(BetDefines::INFO_USER_BETS_UPDATED);
    if (!comesTooLate(*bet))
        send(BetDefines::INFO_BET_STATUS_REQUIRED, bet);
}

// A match that IMatches doesn't know counts as not begun, and so does one that starts at this very
// moment: with a start of 1000 a server time of 1000 gives false, 1001 gives true. The call isn't
// a silent question, as it shows a message whenever it returns true.
bool BetProxy::comesTooLate(const BetVo& bet) const
{
    const auto match = find<IMatches>()->getMatchById(bet.match->id);
    if (!match || match->startTimestamp >= find<SuperTimerProxy>()->serverTime())
        return false;
    tellPlayer(*this, "Sorry das Spiel hat bereits begonnen"); // in these words in every language
    return true;
}

void BetProxy::collectBetRewards(const Ref<BetVo>& bet)
{
    // The bet goes at once, without waiting for the answer to the request.
    m_bets.erase(bet->match->id);
    send(BetDefines::INFO_USER_BETS_UPDATED);
    find<CommunicatorRequestProxy>()->sendRequest(make<RequestVo>(
        CommunicatorApiDefines::GET_BET_REWARDS, make<Dict>(Dict { { "match", bet->match->id } })));
}

// Judging

bool BetProxy::isCorrectTendency(const Ref<BetVo>& bet) const
{
    assertDecided(bet);
    // Compares only who is ahead. A guess of 2:1 fits a result of 3:0, and 1:1 fits 0:0, but 2:1
    // doesn't fit 1:1.
    return (bet->bettedTeamPointsA <=> bet->bettedTeamPointsB) == (bet->teamPointsA <=> bet->teamPointsB);
}

bool BetProxy::isCorrectResult(const Ref<BetVo>& bet) const
{
    assertDecided(bet);
    return bet->bettedTeamPointsA == bet->teamPointsA && bet->bettedTeamPointsB == bet->teamPointsB;
}
