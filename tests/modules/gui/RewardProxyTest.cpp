/*
 * Checks how rewards are split into pieces, held as pending, collected and cleared, and how the
 * daily bonus is reported. The fixture registers a fresh proxy with the core and listens to its
 * notifications, and one building with the id "b" serves as the source of rewards. Most
 * expectations go through a helper that turns a list of pieces into one line of text, so types,
 * amounts and order are compared together.
 */
#include "modules/gui/model/RewardProxy.h"

#include "common/BackendTest.h"
#include "modules/gui/GuiDefines.h"

namespace {

struct Rewards : BackendTest {
    Rewards()
    {
        core->registerProxy(rewards);
        listen({ GuiDefines::INFO_SINGLE_REWARD_RECIEVED, GuiDefines::INFO_REWARD_COLLECTED,
            GuiDefines::INFO_LOOT_ITEM_REWARD_RECIEVED, GuiDefines::INFO_DAILY_LOGIN_REWARD_RECEIVED,
            GuiDefines::INFO_DAILY_LOGIN_REWARD_FAILED });
    }

    // Both members are made before the constructor's body runs, which is why the body can already
    // register the proxy.
    Ref<RewardProxy> rewards = make<RewardProxy>();
    Ref<GameItemInstanceVO> building = make<GameItemInstanceVO>("b");
};

/// "standardMoney 500 501, contracts 39"
QString pieces(const Ref<SingleRewards>& rewards)
{
    QString text, type;
    for (const auto& piece : *rewards) {
        // The type is written only where it differs from the piece before, so a run of equal types
        // shares one label.
        if (piece->type != type)
            text += (text.isEmpty() ? "" : ", ") + piece->type;
        type = piece->type;
        text += " " + numberText(piece->amount);
    }
    return text;
}

} // namespace

TEST_F(Rewards, fallIntoMorePiecesTheLargerTheyAre)
{
    struct Case {
        const char* kind;
        int amount;
        const char* pieces;
    };
    // Larger amounts give more pieces, and the last piece takes what does not divide evenly: 1001
    // becomes 500 and 501. Small amounts such as 199 stay whole, and so do the negative ones.
    for (const auto& [kind, amount, expected] : { Case { "standardMoney", 1000, "500 500" },
             { "standardMoney", 1001, "500 501" }, { "standardMoney", 199, "199" },
             { "standardMoney", 1800, "600 600 600" }, { "standardMoney", -300, "-300" },
             { "experiencePoints", 100, "50 50" }, { "experiencePoints", 180, "60 60 60" },
             { "experiencePoints", -5, "-5" }, { "contracts", 40, "20 20" }, { "contracts", 39, "39" },
             { "population", 12, "12" }, { "population", -12, "-12" }, { "stadiumCapacity", 3, "1 1 1" } }) {
        const auto reward = make<RewardVo>(building);
        writeMember(reward, kind, amount);
        EXPECT_EQ(pieces(rewards->splitReward(reward, GridItemInstanceRewardSpitRules::countPieces)),
            QString("%1 %2").arg(kind, expected));
    }
    const auto huge = make<RewardVo>(building);
    huge->stadiumCapacity = 2'000'000'007;
    const auto seats = rewards->splitReward(huge, GridItemInstanceRewardSpitRules::countPieces);
    // The number of pieces ends at 1000 here: 999 of them hold 2'000'000, and the last holds
    // 2'000'000 plus the remaining 7.
    EXPECT_EQ(seats->size(), 1000);
    EXPECT_EQ(seats->at(999)->amount, 2'000'007);

    // Without a counting rule each kind stays in one piece, however large.
    const auto level = make<RewardVo>(nullptr, 0, 5000, 5);
    EXPECT_EQ(pieces(rewards->splitReward(level)), "standardMoney 5000, premiumMoney 5");
}

TEST_F(Rewards, arePendingUntilTheyAreCollected)
{
    rewards->addReward(make<RewardVo>(building, 80, 1000));
    rewards->addReward(make<RewardVo>(nullptr, 0, 1000)); // from nowhere
    EXPECT_EQ(pieces(rewards->getPendingRewards()), "experiencePoints 40 40, standardMoney 500 500");
    EXPECT_EQ(rewards->getPendingRewardAmount("standardMoney"), 1000);

    // Index 3 is the second 500, after two pieces of experience and the first 500.
    const auto coin = rewards->getPendingRewards()->at(3);
    told();
    rewards->collectReward(coin);
    // Collecting the same piece again is announced again but takes nothing more off, so 500 is
    // left and not 0.
    rewards->collectReward(coin);
    EXPECT_EQ(rewards->getPendingRewardAmount("standardMoney"), 500);
    EXPECT_EQ(heard.count("INFO_REWARD_COLLECTED"), 2);
    rewards->clear();
    EXPECT_EQ(rewards->getPendingRewardAmount("standardMoney"), 0);
}

TEST_F(Rewards, findABuildingThatHasJustGone)
{
    const Value sale
        = make<Dict>(Dict { { "flash_id", "b" }, { "standard_money", "90" }, { "contracts", "x" } });
    // The reward names its building only by id, so the proxy has to remember a removed building
    // for a reward that arrives after it.
    rewards->itemInstanceRemoved(building);
    rewards->addRawReward(sale);
    // The text "90" is read as a number, while "x" yields no piece of contracts.
    ASSERT_EQ(pieces(rewards->getPendingRewards()), "standardMoney 90");
    EXPECT_EQ(rewards->getPendingRewards()->at(0)->itemInstance, building);
    rewards->clear();
    // Clearing also forgets the removed building, so the same reward now finds no owner and is
    // dropped.
    rewards->addRawReward(sale);
    EXPECT_TRUE(rewards->getPendingRewards()->isEmpty());
}

TEST_F(Rewards, theBonusOfTheDayIsPaidOnce)
{
    backend.admit();
    backend.answer("bonus/CollectLoginRewards", [](localbackend::Call&) {
        return localbackend::Json { { "premium_money", 5 } };
    });
    rewards->collectDailyReward();
    ASSERT_TRUE(hears("INFO_DAILY_LOGIN_REWARD_RECEIVED"));
    EXPECT_EQ(bodies["INFO_DAILY_LOGIN_REWARD_RECEIVED"], 5);
    // The second attempt fails because the backend refuses it, and the proxy must report that with
    // a notification of its own.
    backend.misbehave({ .kind = localbackend::Fault::REFUSE, .path = "bonus/*" });
    rewards->collectDailyReward();
    EXPECT_TRUE(hears("INFO_DAILY_LOGIN_REWARD_FAILED"));
}
