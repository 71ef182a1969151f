/*
 * Sends CMD_BET_ACTION for a betting office and checks which notification comes back, with proxies
 * of its own for matches, schedule and bets. One test moves their shared state on step by step:
 * the next match, then the stored bet, then a hook that changes things while the match is loading.
 * The steps depend on their order, as each starts from what the ones before have left.
 */
#include "modules/bet/BetDefines.h"
#include "modules/gridactions/BettingModels.h"

#include "Actions.h"

#include "modules/team/model/TeamProxy.h"

namespace {

struct KnownMatches : Proxy, ILoadableMatches {
    KnownMatches()
        : Proxy(ILoadableMatches::NAME)
    {
    }
    Ref<MatchVO> getMatchById(const QString& id) override { return make<MatchVO>(id); }
    void loadMatchById(const QString& id, bool, bool, const Value& asker) override
    {
        // Runs before the answer, so what it changes is already in place when the asker goes on
        // with the match.
        meanwhile();
        answer(asker, make<MatchVO>(id));
    }
    std::function<void()> meanwhile = [] {}; // until the match has come
};

struct Schedule : Proxy, IUpcomingMatches {
    Schedule()
        : Proxy(IUpcomingMatches::NAME)
    {
    }
    // The answer carries no match; getNextMatchByTeam() gives it, null until a test sets next.
    void loadSchedulesMatchesByTeam(const Ref<TeamVO>&, const Value& asker) override { answer(asker); }
    Ref<MatchVO> getNextMatchByTeam(const Ref<TeamVO>&) const override { return next; }
    Ref<MatchVO> next;
};

struct Bets : Proxy, IBets {
    Bets()
        : Proxy(IBets::NAME)
    {
    }
    Ref<BetVo> getBetByParticipatingTeam(const Ref<TeamVO>&) const override { return stored; }
    Ref<BetVo> getBetByMatch(const Ref<MatchVO>& match) const override
    {
        // A bet on another match counts as none: with "last" stored, asking for "next" gives null.
        return stored && stored->match == match ? stored : nullptr;
    }
    Ref<BetVo> createBetForMatch(const Ref<MatchVO>& match) const override
    {
        // The new bet isn't put into stored, so the next visit doesn't find it.
        const auto bet = make<BetVo>();
        bet->match = match;
        return bet;
    }
    bool isCorrectResult(const Ref<BetVo>&) const override { return false; }
    bool isCorrectTendency(const Ref<BetVo>&) const override { return isWon; }
    Ref<BetVo> stored;
    bool isWon = false;
};

} // namespace

TEST_F(ActionsTest, theBettingOfficeShowsTheBetThatMatters)
{
    start();
    const auto teams = core->proxy<TeamProxy>();
    ASSERT_TRUE(waitUntil([&] { return teams->currentTeam() && teams->myTeam(); }));
    const auto schedule = make<Schedule>();
    const auto bets = make<Bets>();
    const auto matches = make<KnownMatches>();
    core->registerProxy(matches);
    core->registerProxy(schedule);
    core->registerProxy(bets);
    listen({ PopupDefines::INFO_MESSAGE_OCCURED, BetDefines::INFO_BET_RESULT_REQUIRED,
        BetDefines::INFO_BET_STATUS_REQUIRED });
    const auto visit = [&] {
        // Only this visit counts; an empty result means that nothing was sent.
        heard.clear();
        core->send(
            GridActionsDefines::CMD_BET_ACTION, make<GridActionNotificationVo>(item("betting_office")));
        return heard.join("");
    };
    const auto says = [&](const QString& text) {
        // The visit comes first, so the body is read only if it is from this visit.
        return visit() == "INFO_MESSAGE_OCCURED"
            && bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->message.contains(text);
    };

    EXPECT_TRUE(says(teams->currentTeam()->name + " has currently no match scheduled"));
    schedule->next = make<MatchVO>("next");
    schedule->next->teamB = teams->myTeam();
    EXPECT_TRUE(says("your own matches"));
    schedule->next->teamB = make<TeamVO>("other");
    EXPECT_EQ(visit(), "INFO_BET_STATUS_REQUIRED");
    EXPECT_EQ(bodies["INFO_BET_STATUS_REQUIRED"].as<BetVo>()->match, schedule->next);

    const auto bet = bets->stored = make<BetVo>();
    bet->match = make<MatchVO>("last");
    const auto shows = [&](const char* notification) {
        return visit() == notification && bodies[notification].as<BetVo>() == bet;
    };
    bet->isPlaced = true;
    EXPECT_TRUE(shows("INFO_BET_STATUS_REQUIRED"));
    bet->isFinished = true;
    EXPECT_FALSE(shows("INFO_BET_STATUS_REQUIRED")) << "a lost one is forgotten";
    bets->isWon = true;
    EXPECT_TRUE(shows("INFO_BET_RESULT_REQUIRED"));

    // The bet is still won when the match is asked for and lost when it arrives, so the office
    // turns to the next match.
    matches->meanwhile = [&] { bets->isWon = false; };
    EXPECT_EQ(visit(), "INFO_BET_STATUS_REQUIRED");
    EXPECT_EQ(bodies["INFO_BET_STATUS_REQUIRED"].as<BetVo>()->match, schedule->next) << "it is lost by now";
    // The last hook has left it lost.
    bets->isWon = true;
    matches->meanwhile = [&] { bets->stored = nullptr; };
    EXPECT_EQ(visit(), "") << "it is collected by now";
    bets->stored = bet;
    matches->meanwhile = [&] { core->proxy<UserDataProxy>()->changeCurrentUser(); };
    EXPECT_EQ(visit(), "") << "the player has left";
}
