/*
 * Checks that money counts as spent from the moment a payment is sent. The answer is held back for
 * a minute: meanwhile the purse must already be lower, whereas the user's own balance is expected
 * to change only with the answer. Afterwards that balance must have fallen by the same amount, so
 * nothing is taken twice.
 */
#include "common/crafting/model/ActionCardProxy.h"
#include "common/crafting/model/LootItemInventoryProxy.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/BadLine.h"
#include "modules/bet/model/BetProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/model/LeagueStepProxy.h"

TEST_F(BadLine, aStakeThatIsBeingPaidCounts)
{
    const auto users = core()->proxy<UserDataProxy>();
    const auto teams = core()->proxy<TeamProxy>();
    const auto schedule = core()->proxy<MatchScheduleProxy>();
    const auto bets = core()->proxy<BetProxy>();
    Ref<MatchVO> match;
    // Goes through all friends and keeps the last match found in which the own team doesn't play.
    for (const auto& someone : *core()->proxy<FriendsProxy>()->getAllFriends()) {
        const auto rival = teams->getTeamById(someone->teamId);
        schedule->loadSchedulesMatchesByTeam(rival);
        wait(3'000);
        const auto next = schedule->getNextMatchByTeam(rival);
        if (next && !next->hasTeam(teams->myTeam()))
            match = next;
    }
    ASSERT_TRUE(match);
    const double stake = core()->proxy<LeagueStepProxy>()->ownLeagueStep()->stake();
    const double money = users->purse()->standardMoney;
    backend.misbehave({ .path = "bet/PlaceBet", .answerDelay = 60'000 });
    bets->placeBet(bets->createBetForMatch(match), 2, 1);
    EXPECT_EQ(users->purse()->standardMoney, money - stake) << "while it is being paid";
    // Ends at any change of the balance, even a wrong one, which the next line then reports.
    waitFor([&] { return users->myUser()->standardMoney != money; });
    EXPECT_EQ(users->myUser()->standardMoney, money - stake) << "when it was paid";
}

TEST_F(BadLine, aCardThatIsBeingMadeCounts)
{
    const auto users = core()->proxy<UserDataProxy>();
    const auto cards = core()->proxy<ActionCardProxy>();
    const auto card = cards->getActionCardById("long_run");
    const auto price = cards->getRequirements(card->requiredLootItems, card, users->purse());
    const double money = users->purse()->standardMoney;
    backend.misbehave({ .path = "actioncard/CraftActionCard", .answerDelay = 60'000 });
    // No pieces are handed in, so the premium price from the requirements has to make up for them.
    cards->craftActionCard(make<LootItems>(), card, price->premiumMoney);
    // With a price of 0 the balance would never change and the wait below would not end.
    EXPECT_GT(price->standardMoney, 0);
    EXPECT_EQ(users->purse()->standardMoney, money - price->standardMoney) << "while it is being paid";
    waitFor([&] { return users->myUser()->standardMoney != money; });
    EXPECT_EQ(users->myUser()->standardMoney, money - price->standardMoney) << "when it was paid";
}
