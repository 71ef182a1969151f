/*
 * Presents the result of a match in a dialog: score, rewards, strengths, lost players, training
 * effects and a gift that can be collected for a limited time. show() stores the result and its
 * match first, since the helpers read both, then fills the view and opens it unless it is open
 * already. The gift has its own small cycle: showGift() sets its state, countGift() runs it down
 * frame by frame, and collectGift() or the end of the time closes it. close() leaves the core
 * before it confirms the result.
 */
#include "modules/match/view/MatchResultMediator.h"

#include "common/crafting/CraftingDefines.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/gameservices/GameServicesDefines.h"
#include "modules/gui/model/vo/SingleRewardVo.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchResultProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/popups/Messages.h"
#include "modules/team/model/LineupValuesProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/model/LeagueStepProxy.h"
#include "runtime/locale/Texts.h"

#include <ranges>

namespace {

// Upper limit for the list that deficitsOf() returns.
constexpr size_t MOST_DEFICITS = 5;

/// In server ms; the kick-off if the match is so old that its course isn't told any more.
double endOf(const MatchVO& match)
{
    // Goes backwards to the last half that has segments. If its final segment starts at 100000 and
    // lasts 45000, the match ended at 145000.
    for (const auto& half : elements<HalfTimeVo>(match.halftimes) | std::views::reverse)
        if (!half->segments->isEmpty())
            return half->segments->items.back()->startTimestamp + half->segments->items.back()->duration;
    return match.startTimestamp;
}

} // namespace

MatchResultMediator::MatchResultMediator()
    : DialogMediator(NAME)
{
    hear(MatchDefines::INFO_MATCH_RESULT_AVAILABLE, { this, &MatchResultMediator::show });
    hear(CraftingDefines::INFO_LOOT_ITEM_EXPIRED, { this, &MatchResultMediator::refuseGift });
}

void MatchResultMediator::onRegister()
{
    const auto players = find<PlayerProxy>();
    // The view is made here and not in the constructor, so the calls that use it need a registered
    // mediator. The callback reads m_match when it is called and so follows the match that is
    // shown.
    m_view = make<MatchResultUi>(
        [this, players](const Ref<PlayerVo>& player) { return players->getPlayerStatus(player, m_match); });
    m_view->closeSignal().add(this, &MatchResultMediator::close);
    m_view->giftSignal.add(this, &MatchResultMediator::collectGift);
    m_view->displayObject()->on(Node::ENTER_FRAME, this, &MatchResultMediator::countGift);
    DialogMediator::onRegister();
}

void MatchResultMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_view->setSounds(click, close);
}

void MatchResultMediator::show(const Ref<MatchRewardVo>& result)
{
    // Set before all the rest: showGift(), rewardsOf() and showEffects() read m_result without
    // getting it passed.
    m_result = result;
    m_match = result->match.lock();
    m_view->setMatch(find<TeamProxy>()->myTeam(), m_match->teamA, m_match->teamB);
    showGift();
    showScore(*m_match);
    m_view->setRewards(rewardsOf(*m_match));
    // Once set it stays until close(), so a later defeat shown in the same dialog doesn't cancel
    // it. Friendly matches don't count.
    m_asksForRating = m_asksForRating || (isWon(*m_match) && !m_match->isFriendly());
    showStrengths(*m_match);
    m_view->setDeficits(deficitsOf(m_match));
    m_view->setNpc(npc("reporter"));
    // A result that arrives while the dialog is open replaces the content in place.
    if (!isOpen())
        open(m_view->displayObject(), PopupDefines::FULLSCREEN);
    showEffects();
    if (m_match->isCanceled)
        tellPlayer(*this, _("this match has been aborted due to many suspensions"));
}

bool MatchResultMediator::isHome(const MatchVO& match) const
{
    return match.teamA->id == find<TeamProxy>()->myTeam()->id;
}

bool MatchResultMediator::isWon(const MatchVO& match) const
{
    // A draw is no win for either side. Whoever isn't at home is taken for the guest.
    const auto [home, guest] = std::pair(match.teamPointsA, match.teamPointsB);
    return isHome(match) ? home > guest : guest > home;
}

void MatchResultMediator::showScore(const MatchVO& match)
{
    const auto results = find<MatchResultProxy>();
    m_view->setResult(results->getFinalStanding(m_match), results->getHalftimeStanding(m_match),
        !match.isFriendly(), isHome(match));
}

Value MatchResultMediator::rewardsOf(const MatchVO& match) const
{
    const auto rewards = make<List<Ref<SingleRewardVo>>>();
    const auto add = [&](const char* type, double amount) {
        const auto reward = make<SingleRewardVo>();
        reward->type = type;
        reward->amount = amount;
        rewards->add(reward);
    };
    // Amounts of zero are left out, apart from the ticket money.
    if (match.isFriendly() && m_result->experiencePoints != 0)
        add("experiencePoints", m_result->experiencePoints);
    if (m_result->moraleDifference != 0)
        add("morale", m_result->moraleDifference);
    // The home team alone earns from tickets: 3500 visitors at a price of 12 give 42000. The
    // product is formed in double.
    if (isHome(match))
        add("standardMoney", double(m_result->ticketPrice) * m_result->visitors);
    if (m_result->fansDifference != 0)
        add("fans", m_result->fansDifference);
    if (m_result->contracts != 0)
        add("contracts", m_result->contracts);
    const auto step = find<LeagueStepProxy>()->getLeageStepByIndex(find<TeamProxy>()->myTeam()->leagueStep);
    // Without a league step there is no bonus.
    const int bonus = !step ? 0 : match.isFriendly() ? step->winRewardFriendly : step->winRewardTournament;
    if (isWon(match) && bonus > 0)
        add("winBonus", bonus);
    return rewards;
}

/// With all that helped the teams. If the backend tells of no fans' bonus, the side with more fans has had
/// one.
void MatchResultMediator::showStrengths(const MatchVO& match)
{
    const auto &valuesA = match.teamLineupAValues, &valuesB = match.teamLineupBValues;
    const int lead = match.teamA->fans - match.teamB->fans;
    const auto hasBonus = [](const Ref<LineupValuesVo>& values) { return values && values->fanBonus > 0; };
    // The bonus is written into the values of the match itself, so hasBonus() below finds it. With
    // 1200 fans against 900 the lead is 300 and the home side gets it; with equal fans nobody
    // does.
    if (valuesA && valuesB && !hasBonus(valuesA) && !hasBonus(valuesB) && lead != 0)
        (lead > 0 ? valuesA : valuesB)->fanBonus
            = find<LineupValuesProxy>()->calculateFanBonus(lead > 0 ? match.teamA : match.teamB);
    m_view->setLineupValues(valuesA, valuesB);

    const auto bonusA = make<MatchBonusVo>(), bonusB = make<MatchBonusVo>();
    // At most one side is marked. A bonus in the values counts before the lead, which decides when
    // neither side has one, such as when values are missing.
    bonusA->fanBonus = hasBonus(valuesA) || (!hasBonus(valuesB) && lead > 0);
    bonusB->fanBonus = !bonusA->fanBonus && (hasBonus(valuesB) || lead < 0);
    bonusA->liveBonus = match.homeTeamViewed;
    bonusB->liveBonus = match.guestTeamViewed;
    bonusA->cardBonus = match.homeTeamActionCardPlayed;
    bonusB->cardBonus = match.guestTeamActionCardPlayed;
    m_view->setMatchBonus(bonusA, bonusB);
}

/// The own players who were sent off or injured.
Value MatchResultMediator::deficitsOf(const Ref<MatchVO>& match) const
{
    const auto replay = find<MatchSimulationProxy>();
    const auto myTeam = find<TeamProxy>()->myTeam();
    auto players = replay->getSuspendedPlayers(match, myTeam);
    const auto injured = replay->getInjuredPlayers(match, myTeam->members);
    // Suspended players come first, so the cut hits the injured: of 4 suspended and 3 injured
    // players, all 4 and 1 remain.
    players.insert(players.end(), injured.begin(), injured.end());
    players.resize(std::min(players.size(), MOST_DEFICITS));
    return make<Players>(players);
}

void MatchResultMediator::showEffects()
{
    const auto trained = make<List<Ref<TrainingResultVo>>>(), refreshed = make<List<Ref<TrainingResultVo>>>();
    const double end = endOf(*m_match);
    for (const auto& effect : elements<TrainingResultVo>(m_result->playerEffects)) {
        // If the player's data is at least as recent as the end of the match, it is taken to
        // contain the effect already.
        effect->isIncluded = effect->player->timeStamp >= end;
        // One gain among the three is enough. A player who also gained freshness appears in both
        // lists.
        if (effect->offense > 0 || effect->midfield > 0 || effect->defense > 0)
            trained->add(effect);
        if (effect->freshness > 0)
            refreshed->add(effect);
    }
    m_view->setTrainingPlayers(trained);
    m_view->setRefreshedPlayers(refreshed);
}

void MatchResultMediator::showGift()
{
    const auto gift = m_result->lootItems ? m_result->lootItems->at(0) : nullptr;
    // The gift is in one of three states: on offer with a countdown, collected, or gone. The
    // button is shown for the first two.
    m_isGiftOffered = gift && m_result->expireTime != 0 && m_result->showRewardCounter;
    const bool isCollected = gift && !m_isGiftOffered && m_result->collected;
    m_view->setGift(gift);
    m_view->showGiftButton(m_isGiftOffered || isCollected);
    // A time of -1 marks a collected gift, here as in collectGift(). The 0 for a gift on offer is
    // replaced at once by countGift().
    m_view->setGiftRemainingTime(isCollected ? -1 : 0);
    countGift();
}

void MatchResultMediator::countGift()
{
    if (!m_isGiftOffered)
        return;
    // Cutting off the fraction leaves the gift on offer down to just above -1: a rest of -0.4
    // still counts as 0.
    const double remaining = std::trunc(m_result->expireTime - find<SuperTimerProxy>()->serverTime());
    m_isGiftOffered = remaining >= 0;
    // Also runs in the call that ends the offer, so the view is left at 0.
    m_view->setGiftRemainingTime(std::max(remaining, 0.0));
}

void MatchResultMediator::collectGift()
{
    // A second click, or one after the time has run out, sends nothing.
    if (!std::exchange(m_isGiftOffered, false))
        return;
    // It isn't offered again when the result is shown anew.
    for (const auto& record : { m_result, m_match->rewards })
        if (record) {
            record->collected = true;
            record->showRewardCounter = false;
        }
    m_view->setGiftRemainingTime(-1);
    send(CraftingDefines::CMD_COLLECT_LOOT_ITEM, m_match);
}

/// The last second has passed on its way to the backend.
void MatchResultMediator::refuseGift(const Ref<MatchVO>& match)
{
    // Corrected even if another result is shown by now. showRewardCounter stays false, so the gift
    // isn't offered again later.
    if (match->rewards)
        match->rewards->collected = false;
    if (match != m_match)
        return;
    m_result->collected = false;
    m_view->setGiftRemainingTime(0);
}

void MatchResultMediator::close()
{
    takeOff();
    // Reset as it is read, so that one win leads to one request.
    if (std::exchange(m_asksForRating, false))
        send(GameServicesDefines::CMD_SHOW_RATING_BOX);
    leaveCore();
    send(MatchDefines::CMD_CONFIRM_MATCH_RESULT, m_match); // may open the next result
}
