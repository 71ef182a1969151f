/*
 * Sends commands in quick succession, often twice and without waiting for answers, and checks that
 * game and account still agree. Most tests run their steps through `play`, which repeats them on
 * each line and compares with a fresh start. Where that comparison could pass although nothing was
 * done, or done twice, the tests also count the requests the backend has received. The last ones
 * set up a single delay themselves and call `compareWithFreshStart` directly, or begin with a new
 * player who has no team yet.
 */
#include "common/communicator2/CommunicatorDefines.h"
#include "common/crafting/CraftingDefines.h"
#include "common/crafting/model/ActionCardInventoryProxy.h"
#include "common/crafting/model/ActionCardProxy.h"
#include "common/crafting/model/LootItemInventoryProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/BadLine.h"
#include "modules/bet/model/BetProxy.h"
#include "modules/contracts/ContractsProxy.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/CatalogueProxies.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "modules/team/model/TrainingProxy.h"
#include "modules/team/model/TransferMarketProxy.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/model/TournamentScheduleProxy.h"

#include "localbackend/Matches.h"

TEST_F(BadLine, musicSeasonsAndBetsAreWhatWasChosenLast)
{
    play([&] {
        // Three taps are an odd number, so a switch ends up the other way round from where it
        // began.
        for (int tap = 0; tap < 3 && player.has("btnMusik"); ++tap) // not over a live match
            player.tap("btnMusik");
        if (const auto season = core()->proxy<TournamentScheduleProxy>()->getNextSchedule()) {
            // Leaving follows at once, before joining can have been answered. The later wish has
            // to win.
            core()->send(TournamentDefines::CMD_JOIN_TOURNAMENT, season);
            core()->send(TournamentDefines::CMD_LEAVE_TOURNAMENT);
        }

        const auto teams = core()->proxy<TeamProxy>();
        const auto schedule = core()->proxy<MatchScheduleProxy>();
        const auto bets = core()->proxy<BetProxy>();
        const auto rival = teams->getTeamById(core()->proxy<FriendsProxy>()->getAllFriends()->at(0)->teamId);
        schedule->loadSchedulesMatchesByTeam(rival);
        // A fixed time and no `waitFor`, since the rival may have no next match and the condition
        // would never come true.
        wait(13'000);
        const auto match = schedule->getNextMatchByTeam(rival);
        // On later lines the match may already carry the bet of an earlier one, and then no other
        // is placed.
        if (match && !match->hasTeam(teams->myTeam()) && !bets->getBetByMatch(match))
            bets->placeBet(bets->createBetForMatch(match), 2, 1);
    });
    // The steps above are skipped if there is no season or no match. These two make sure that each
    // request was sent at least once.
    EXPECT_FALSE(backend.requests("tournament/LeaveTournament").empty());
    EXPECT_FALSE(backend.requests("bet/PlaceBet").empty());
}

TEST_F(BadLine, theSquadIsServedOnceAndNameAndEmblemAreTheLastOnes)
{
    play([&] {
        const auto teams = core()->proxy<TeamProxy>();
        const auto players = core()->proxy<PlayerProxy>();
        const auto prices = core()->proxy<PortalConfigurationProxy>();
        const auto own = teams->myTeam();
        // A copy, so that the loops below keep their players and the last one stays the same when
        // the team changes.
        const auto squad = make<Players>(*own->members);
        int missing = 0;
        // Sums what each player lacks: freshness of 90 and 70 gives 10 + 30 = 40. Both prices are
        // fixed before the first tap, so the second round offers the same ones although less may
        // be missing by then.
        for (const auto& player : *squad)
            missing += 100 - player->freshness;
        const int freshness = prices->calculatePremiumMoneyForFreshness(missing);
        const int morale = prices->calculatePremiumMoneyForMorale(100 - own->morale);
        // The second round begins before the first is answered. Name and emblem must end as the
        // second ones, while the services must not be paid for again. The squad's size is part of
        // the names, so they change between lines when the squad does.
        for (const char* emblem : { "first", "second" }) { // so many taps
            core()->send(TeamDefines::CMD_CREATE_TEAM,
                make<TeamNotificationVo>(
                    own, "", createLogoFormString(emblem + QString::number(squad->size()))));
            teams->changeName(emblem + QString::number(squad->size()));
            players->restorePlayerFreshnesses(squad, freshness);
            teams->resotoreMorale(own, morale);
            // This `player` hides the fixture's member of the same name, here and in the loop
            // above.
            for (const auto& player : *squad)
                if (players->getPlayerStatus(player)->injuryCuredTimestamp > 0)
                    players->healPlayers(player, 100);
            core()->proxy<TransferMarketProxy>()->sellPlayer(squad->items.back());
        }
    });
    // Both rounds sell the same player, so ten requests would mean that the second tap got
    // through.
    EXPECT_EQ(backend.requests("player/AddPlayerToTransferMarket").size(), 5) << "one on each line";
}

TEST_F(BadLine, whoIsSoldTrainsNoMoreAndCostsNothing)
{
    play([&] {
        const auto runs = core()->proxy<TrainingInstanceProxy>();
        const auto players = core()->proxy<PlayerProxy>();
        const auto squad = make<Players>(*core()->proxy<TeamProxy>()->myTeam()->members);
        const auto run = runs->getTrainingsInstanceByTraining(
            core()->proxy<TrainingProxy>()->getTrainingById("match_play"));
        // Injured players are left out of the copied list, and the team itself isn't touched. At
        // least two must remain, or the first and the leaving player would be the same.
        std::erase_if(squad->items,
            [&](const auto& player) { return players->getPlayerStatus(player)->injuryCuredTimestamp > 0; });
        const auto leaving = squad->items.back();
        for (const auto& player : { squad->at(0), leaving })
            runs->addPlayerToTrainingInstance(player, run);
        const auto users = core()->proxy<UserDataProxy>();
        // Both are read before the start, as the purse changes with it.
        const double money = users->purse()->standardMoney, price = runs->sumTrainingCosts(run);
        for (int tap = 0; tap < 2; ++tap)
            runs->startTrainingInstance(run, 0);
        // Checked without any waiting: the price must be gone at once, and only once for two taps.
        EXPECT_EQ(users->purse()->standardMoney, money - price);
        core()->send(TeamDefines::CMD_RESET_TRAINING_INSTANCES); // with the screen
        core()->proxy<TransferMarketProxy>()->sellPlayer(leaving);
        players->restorePlayerFreshnesses(squad, 100);
        // Two players were added and one of them is sold, so one has to remain. Only then is the
        // run accelerated, again with two taps.
        waitFor([&] { return run->players->size() == 1; });
        for (int tap = 0; tap < 2; ++tap)
            runs->accelerateTrainingInstance(run, 1000, 20);
    });
}

TEST_F(BadLine, whatIsBoughtAndCraftedInOneGoIsThere)
{
    play([&] {
        core()->proxy<RewardProxy>()->collectDailyReward();
        for (int tap = 0; tap < 2; ++tap)
            core()->proxy<ContractsProxy>()->boostContracts(250, 10);

        const auto market = core()->proxy<TransferMarketProxy>();
        market->loadPlayers();
        waitFor([&] {
            return market->getCurrentPage()->players && !market->getCurrentPage()->players->isEmpty();
        });
        const auto offers = market->getCurrentPage()->players;
        const double money = core()->proxy<UserDataProxy>()->purse()->standardMoney;
        // The first offer that costs no premium money and that the purse can pay for now, after
        // the contracts have been boosted.
        const auto player = std::ranges::find_if(
            *offers, [&](const auto& each) { return !each->isPremiumPlayer && each->price <= money; });
        // A failed ASSERT leaves only this lambda. `play` still goes on to its comparison.
        ASSERT_NE(player, offers->end());
        for (int tap = 0; tap < 2; ++tap)
            market->buyPlayer(*player, 50);

        // Both need laces, of which there may be one left.
        const auto loot = core()->proxy<LootItemInventoryProxy>();
        for (const auto id : { "long_run", "low_cross" }) {
            const auto order = make<CraftingNotificationVo>();
            order->actionCard = core()->proxy<ActionCardProxy>()->getActionCardById(id);
            order->lootItems = make<LootItems>();
            // Only pieces still in the inventory are added. The second order is put together while
            // the first is under way, so it must not count on a piece the first one uses.
            for (const auto& item : *order->actionCard->requiredLootItems)
                if (loot->getInventoryCount(item) > 0)
                    order->lootItems->add(item);
            order->withPremiumMoney = 10;
            core()->send(CraftingDefines::CMD_CRAFT_LOOT_ITEMS, order);
        }
        const auto match
            = core()->proxy<MatchScheduleProxy>()->getNextMatchByTeam(core()->proxy<TeamProxy>()->myTeam());
        const auto owned = core()->proxy<ActionCardInventoryProxy>()->getActionCardInventory();
        // Each round chooses a single card, so the one from the second round has to stand in the
        // end. Without a next match nothing is chosen; with one, two entries must be in the
        // inventory.
        for (int i = 0; match && i < 2; ++i) {
            const auto chosen = make<List<Ref<ActionCardVo>>>();
            chosen->add(owned->at(i)->actionCard);
            core()->proxy<MatchProxy>()->setActionCardsForNextMatch(chosen, match);
        }
    });
}

TEST_F(BadLine, whoTurnsBackAtOnceIsAtHome)
{
    // The friend's data takes 4000 ms, but the player turns back after 300. The late answer
    // arrives when the own club is wanted again and must not bring the friend's back.
    backend.misbehave({ .path = "user/GetUsers", .answerDelay = 4000 });
    core()->send(
        UserDataDefines::CMD_CHANGE_CURRENT_USER, core()->proxy<FriendsProxy>()->getAllFriends()->at(0));
    wait(300);
    // Without a user the command leads back to the player's own club.
    core()->send(UserDataDefines::CMD_CHANGE_CURRENT_USER);
    compareWithFreshStart();
}

struct NewPlayerOnABadLine : BadLine {
    NewPlayerOnABadLine()
        : BadLine("new player")
    {
        enter();
        listen({ CommunicatorDefines::INFO_REQUEST_FAILED });
    }
};

// Clicks on buttons that need a team while there is none, and expects no tutorial to begin.
TEST_F(NewPlayerOnABadLine, seesNoTeamBeforeThereIsOne)
{
    for (const auto button : { "Hud/lineup", "Hud/teamManagement" }) {
        PointerEvent click(PointerEvent::CLICK, {}); // the first quest lies above it
        player.find<Clip>(button)->dispatch(click);
        EXPECT_FALSE(player.has("btnSkip")) << "a tutorial for an empty screen";
    }
}

TEST_F(NewPlayerOnABadLine, foundsOneClubAndChallengesAFriendOnce)
{
    // With answers this late, both attempts to found a club are sent before the first is answered.
    backend.misbehave({ .times = -1, .answerDelay = 4000 });
    const auto favourite = core()->proxy<ClubProxy>()->getClubById("heide");
    for (const char* name : { "First Try", "Second Try" })
        core()->send(TeamDefines::CMD_CREATE_TEAM,
            make<TeamNotificationVo>(nullptr, name, createLogoFormString(name), favourite));
    waitFor([&] { return bool(core()->proxy<TeamProxy>()->myTeam()); });
    wait(10'000); // until there is a league
    backend.edit([](localbackend::World& world) { localbackend::matches(world).clear(); }); // all have time
    for (int tap = 0; tap < 2; ++tap)
        core()->send(MatchDefines::CMD_CREATE_MATCH, core()->proxy<FriendsProxy>()->getAllFriends()->at(0));
    // Lets the late answers come and starts the game anew. What is checked below thus comes from
    // the account, and the team has to be fetched afterwards.
    compareWithFreshStart();
    const auto team = core()->proxy<TeamProxy>()->myTeam();
    EXPECT_EQ(team->name, "Second Try");
    // Two taps have challenged the same friend, and all older matches were cleared, so exactly one
    // must be there.
    EXPECT_EQ(core()->proxy<MatchScheduleProxy>()->getNextMatchesByTeam(team)->size(), 1);
}
