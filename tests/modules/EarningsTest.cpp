/*
 * Repeats whatever pays out or costs something on each bad line and checks that it counts a single
 * time. The fixture edits the backend's world to open a quest or to leave a won bet and a gift,
 * pushes the news to the game and waits until the game knows of it. The first test adds up what
 * the premium money should be and compares it with the account. The second compares the cards
 * missing from the game's inventory with those the backend has recorded in the match.
 */
#include "common/crafting/CraftingDefines.h"
#include "common/crafting/model/ActionCardInventoryProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/BadLine.h"
#include "modules/bet/BetDefines.h"
#include "modules/bet/model/BetProxy.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/payment/model/PaymentProxy.h"
#include "modules/quests/QuestDefines.h"
#include "modules/quests/model/QuestTaskProxy.h"
#include "modules/team/model/TeamProxy.h"

using localbackend::Json;

namespace {

/// What a player earns and pays for comes, and only once.
struct EarningsTest : BadLine {
    localbackend::Player& account(localbackend::World& world)
    {
        return world.player(core()->proxy<UserDataProxy>()->myUser()->id.toStdString());
    }
    // Read from the backend's account and not from the game, so a sum that is merely displayed
    // can't satisfy the test.
    int balls()
    {
        int balls = 0;
        backend.edit([&](auto& world) { balls = account(world)["user"]["premium_money"]; });
        return balls;
    }

    // Adds the counts of the entries: 2 of one card and 3 of another are 5.
    int cardsLeft()
    {
        int cards = 0;
        for (const auto& entry : *core()->proxy<ActionCardInventoryProxy>()->getActionCardInventory())
            cards += entry->count;
        return cards;
    }
    /// Those of the own team that have counted in the match.
    int playedCards(const QString& match)
    {
        int cards = 0;
        // The match has separate keys for the cards of home and guest team, so it must first be
        // known which side is the own one. A segment adds at most one card.
        backend.edit([&](localbackend::World& world) {
            const Json& played = world.common["matches"][match.toStdString()];
            const bool isHome = played["home_team_id"] == account(world)["team"]["id"];
            for (const Json& half : played["halftimes_data"])
                for (const Json& segment : half["halftime_segments_data"])
                    cards += segment.contains(isHome ? "home_team_action_card" : "guest_team_action_card");
        });
        return cards;
    }

    // Makes this the only open quest of the account, then tells the game. The result is the game's
    // own object, which the commands need.
    Ref<QuestVo> openQuest(const std::string& id)
    {
        backend.edit([&](auto& world) { account(world)["quests"]["open"] = Json::array({ id }); });
        backend.push("Quest::UNLOCKED", { { "id", id } });
        Ref<QuestVo> quest;
        waitFor([&] {
            // Asked anew at each poll, as the quest of the line before may still be the first one.
            // The id decides.
            quest = core()->proxy<QuestTaskProxy>()->getActiveQuests()->at(0);
            return quest && quest->id.toStdString() == id;
        });
        return quest;
    }
    /// A match that the own team has played. It has left a gift, and the player has bet on its result.
    Ref<MatchVO> winMatch()
    {
        const std::string own = core()->proxy<TeamProxy>()->myTeam()->id.toStdString();
        // The backend's clock counts milliseconds, the expiry seconds: a day is 24 * 60 * 60 =
        // 86400 of them.
        const auto tomorrow = backend.now() / 1000 + 24 * 60 * 60;
        // The bet is 1:0 and so is the result, which makes it an exact win.
        Json bet { { "home_result_bet", 1 }, { "guest_result_bet", 0 }, { "home_result", 1 },
            { "guest_result", 0 }, { "is_match_finished", true } };
        backend.edit([&](localbackend::World& world) {
            Json& matches = world.common["matches"];
            // Dereferenced without a check, so the world must contain a match with a result for
            // the own team.
            Json& match = *std::ranges::find_if(
                matches, [&](const Json& each) { return each["results"].contains(own); });
            // Merged into the existing result. Setting `collected` back to false offers the gift
            // again on each line, even if it is the same match.
            match["results"][own].update(
                Json { { "loot_items", { "scarf" } }, { "collected", false }, { "expire_time", tomorrow } });
            bet["match_id"] = match["id"];
            for (const char* team : { "home_team_id", "guest_team_id" })
                bet[team] = match[team];
            account(world)["bets"][match["id"].get<std::string>()] = bet;
        });
        backend.push("Bet::EXACTLY_WON", bet);
        const auto match = core()->proxy<MatchProxy>()->getMatchById(
            QString::fromStdString(bet["match_id"].get<std::string>()));
        // The pushed event takes its time. Before it has arrived there would be no bet to collect.
        waitFor([&] { return bool(core()->proxy<BetProxy>()->getBetByMatch(match)); });
        return match;
    }
};

} // namespace

TEST_F(EarningsTest, questsMatchesAndPurchasesPayOutOnce)
{
    int expected = balls();
    // Taken from the back, so "expert" comes first and "green" last. A sixth line would find the
    // vector empty, and `back` must not be called then.
    std::vector<std::string> quests { "green", "print", "sleeve", "velvet", "expert" }; // one for each line
    play([&] {
        const auto quest = openQuest(quests.back());
        quests.pop_back();
        // Counted once although the quest is skipped twice below. With a price of 3 and a reward
        // of 5 premium money, `expected` grows by 2.
        expected -= quest->premiumToSkip;
        for (const auto& reward : *quest->rewards)
            if (reward->type == RewardProxy::TYPE_PREMIUMMONEY)
                expected += reward->amount;
        const auto match = winMatch();
        const auto bet = core()->proxy<BetProxy>()->getBetByMatch(match);
        const auto payments = core()->proxy<PaymentProxy>();
        waitFor([&] { return payments->productDetailsLoaded(); });
        const auto packages = payments->paymentProfiles();

        // The packages differ from round to round, so both purchases count. The four commands
        // repeat the same quest, bet and gift, where the second round must change nothing.
        for (int i = 0; i < 2; ++i) {
            payments->purchasePackage(packages->at(i));
            expected += packages->at(i)->amount;
            core()->send(QuestDefines::CMD_QUEST_VIEWED, quest);
            core()->send(QuestDefines::CMD_SKIP_QUEST, quest);
            core()->send(BetDefines::CMD_COLLECT_BET_REWARD, bet);
            core()->send(CraftingDefines::CMD_COLLECT_LOOT_ITEM, match);
        }
    });
    EXPECT_EQ(balls(), expected);
}

TEST_F(EarningsTest, cardsArePlayedOnce)
{
    const auto schedule = core()->proxy<MatchScheduleProxy>();
    const auto own = core()->proxy<TeamProxy>()->myTeam();
    waitFor([&] { return bool(schedule->getNextMatchByTeam(own)); });
    const auto cards = make<List<Ref<ActionCardVo>>>();
    for (const auto& entry : *core()->proxy<ActionCardInventoryProxy>()->getActionCardInventory())
        cards->add(entry->actionCard);
    // Only the id is kept, because `play` starts the game anew between lines and the match is then
    // another object.
    const QString id = schedule->getNextMatchByTeam(own)->id;
    core()->proxy<MatchProxy>()->setActionCardsForNextMatch(cards, schedule->getNextMatchByTeam(own));
    backend.shiftClock(150'000);
    const int before = cardsLeft();

    play([&] {
        if (core()->proxy<MatchProxy>()->getMatchById(id)->isFinished)
            return; // on a slow machine
        const auto replay = core()->proxy<MatchSimulationProxy>();
        const auto clock = core()->proxy<SuperTimerProxy>();
        Ref<MatchVO> match;
        // A card can be played only into a running part of the match, so this waits for a flow
        // segment that has begun by the server's time. `match` is set at each poll and is the
        // current one afterwards.
        waitFor([&] {
            match = replay->activeMatches()->at(0);
            const auto segment = replay->getCurrentSegment(replay->getCurrentHalftime(match));
            return segment && segment->type == "halftime_segment_flow"
                && segment->startTimestamp < clock->serverTime();
        });
        // There may be no card left to play on a later line.
        if (const auto card = match->actioncards->at(0))
            for (int tap = 0; tap < 2; ++tap)
                core()->send(MatchDefines::CMD_PLAY_ACTION_CARD, card);
    });
    EXPECT_GT(playedCards(id), 0) << "on a busy machine some come too late";
    // With 6 cards before and 4 recorded in the match, 2 must be left. A second tap that took
    // another card from the inventory without playing it would show here.
    EXPECT_EQ(cardsLeft(), before - playedCards(id));
}
