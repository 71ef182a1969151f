/*
 * Checks what a player sees of a match: the comparison of the teams, highlights, action cards, the
 * badge that leads to a match and the popup with its result. The tests build a match as JSON, send
 * its notifications by hand and then look through the Driver at views and texts, or in heard and
 * bodies at what was sent in return. player.wait lets the views run for a while, whereas pass
 * moves the clock in one jump, as if the player had been away. Core, stage and game state outlive
 * a test object, so the fixture clears them at its end.
 */
#include "common/crafting/CraftingDefines.h"
#include "common/gamedata/GameState.h"
#include "modules/gameservices/GameServicesDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/match/MatchTest.h"
#include "modules/match/model/MatchTimeline.h"
#include "modules/match/view/MatchMediator.h"
#include "modules/match/view/MatchProgressMediator.h"
#include "modules/match/view/MatchResultMediator.h"
#include "modules/match/view/MatchTimerMediator.h"
#include "modules/popups/view/PopupMediator.h"
#include "modules/tournament/model/LeagueStepProxy.h"
#include "runtime/app/Driver.h"
#include "runtime/time/Clock.h"

using namespace MatchDefines;

namespace {

/// The views of matches, in front of a player. What happens in the match is told by hand.
struct LiveMatchTest : MatchTest {
    LiveMatchTest()
    {
        core->registerProxy(make<LeagueStepProxy>());
        // The answer has to be in place before loadAssetsList asks for it, and the wait below
        // keeps the views from being built on grounds that are still loading.
        answer("static/generated/*", "[]"); // grounds that need no items
        core->proxy<ItemProxy>()->loadAssetsList();
        waitUntil([&] { return core->proxy<GridItemInstanceProxy>()->isComplete(); });
        Application::get().stage().add(module);
        Application::get().stage().add(popups);
        core->registerMediator(make<MatchTimerMediator>(module));
        core->registerMediator(make<MatchProgressMediator>(module));
        core->registerMediator(make<MatchMediator>(module));
        // Unlike the three mediators above, the result has no view from the start: it is mapped to
        // its notification, and the popup mediator opens it when that is sent.
        core->mediator<PopupMediator>()->mapMediator<MatchResultMediator>(INFO_MATCH_RESULT_AVAILABLE);
        // A name has to be listened to before it can turn up in heard. Without its entry here, a
        // later EXPECT_FALSE(heard.contains(...)) would hold whatever the views do.
        listen({ GuiDefines::INFO_FADE_OUT, GuiDefines::INFO_FADE_IN, CMD_PLAY_ACTION_CARD,
            CMD_CONFIRM_MATCH_RESULT, CraftingDefines::CMD_COLLECT_LOOT_ITEM,
            GameServicesDefines::CMD_SHOW_RATING_BOX, UserDataDefines::CMD_CHANGE_CURRENT_USER,
            INFO_SHOW_CURRENT_MATCH });
    }
    // All three are reached through static calls. Views or a match state left behind would be met
    // by the next test.
    ~LiveMatchTest() override
    {
        Core::remove("test");
        Application::get().stage().removeAll();
        GameState::setCurrentState({});
    }

    /// A match that began so long ago. Its first segment has two attacks of the own team, one after the
    /// other.
    Ref<MatchVO> matchOf(double secondsAgo, bool isHome = true)
    {
        // The second within the segment also picks the headline: 0 gives "One", 60 gives "Two".
        // The own team attacks in both moves, whichever side it plays on, and each event lasts 12
        // seconds.
        const auto move = [&](double second, bool isTerminating) {
            return Json { { "ingame_segment_time", second }, { "has_countdown", true },
                { "move_type", "run" }, { "is_terminating", isTerminating },
                { "attacker_team_id", own->id.toStdString() },
                { "defender_team_id", other->id.toStdString() },
                { "events",
                    { { { "type", 0 }, { "duration", 12 }, { "headline", second ? "Two" : "One" } } } } };
        };
        // secondsAgo goes to the record of the match alone. The segment starts at the present
        // second, so matchOf(300) is a match that began five minutes ago with a segment that is
        // just beginning.
        Json told = record("m", secondsAgo,
            { { "action_cards", { "hard_shot", "offside_trap" } },
                { "halftimes_data",
                    { { { "number", 1 },
                        { "halftime_segments_data",
                            { { { "id", "s" }, { "start_timestamp", now() / 1000 }, { "duration", 60 },
                                { "ingame_duration", 600 },
                                { "moves", { move(0, false), move(60, true) } } } } } } } } });
        // Turns the match into an away one. The moves name their attacker by id, so the own team
        // goes on attacking.
        if (!isHome)
            std::swap(told["home_team_id"], told["guest_team_id"]);
        const auto match = read(told);
        linkMatchElements(*match);
        return match;
    }
    // Works for matches shaped like those of matchOf, with one half, one segment and one event in
    // each move. Move 0 is the highlight "One", move 1 is "Two".
    static Ref<MatchEventVo> eventOf(const Ref<MatchVO>& match, int move)
    {
        return match->halftimes->at(0)->segments->at(0)->moves->at(move)->events->at(0);
    }
    QString textOf(const char* path) { return player.find<TextField>(path)->text(); }

    const Ref<Container> module = make<Container>();
    Driver player { Application::get() };
};

} // namespace

TEST_F(LiveMatchTest, opensAtHomeAndComparesTheTeamsFirst)
{
    core->send(INFO_MATCH_STARTED, matchOf(0, false));
    EXPECT_FALSE(player.has("MatchTop")) << "it is played elsewhere";
    EXPECT_TRUE(player.has("MatchProgress"));

    // The comparison is shown if the match is opened early enough. 2.9 seconds are still in time,
    // the 3.1 seconds further down are not.
    const auto match = matchOf(2.9);
    // Drops what was heard so far, so that the next told() lists just what this one notification
    // sets off, in its order.
    told();
    core->send(INFO_SHOW_CURRENT_MATCH, match);
    EXPECT_EQ(told(), "INFO_FADE_OUT, INFO_SHOW_CURRENT_MATCH [object MatchVO]");
    EXPECT_EQ(GameState::currentState(), GameState::GAME_STATE_MATCH);
    EXPECT_EQ(Clock::get().frameRate(), 30);
    // By now the match is 5.9 seconds old and the comparison goes on: its age counts when the
    // match is opened, not while the comparison runs.
    player.wait(3000);
    EXPECT_TRUE(player.has("MatchTop/labelComparison"));
    EXPECT_TRUE(player.has("StatisticsHeader/comparisonBar"));
    // Such a popup takes the match off the stage. Closing it has to bring the match back at the
    // point it had reached, not start the comparison anew or skip it.
    core->send(PopupDefines::CMD_TOGGLE_GPU_POPUP_OPEN, true);
    core->send(PopupDefines::INFO_GPU_POPUP_OPENED);
    EXPECT_FALSE(player.has("MatchTop"));
    core->send(PopupDefines::CMD_TOGGLE_GPU_POPUP_OPEN, false);
    core->send(PopupDefines::INFO_GPU_POPUP_CLOSED);
    EXPECT_TRUE(player.has("MatchTop"));
    EXPECT_FALSE(player.has("MatchBottom")) << "in the middle of the comparison";
    // With the 3 seconds before, 21 seconds have gone by since the match was opened, which is past
    // the end of the comparison.
    player.wait(18'000);
    EXPECT_TRUE(player.has("MatchBottom"));
    EXPECT_FALSE(player.has("labelComparison"));

    // The end undoes what opening did: the state goes back from match to home and the frame rate
    // from 30 to 60.
    core->send(INFO_MATCH_FINISHED, match);
    EXPECT_FALSE(player.has("MatchTop"));
    EXPECT_EQ(GameState::currentState(), GameState::GAME_STATE_HOME);
    EXPECT_EQ(Clock::get().frameRate(), 60);
    EXPECT_TRUE(heard.contains("INFO_FADE_IN"));

    const auto next = matchOf(0);
    core->send(INFO_SHOW_CURRENT_MATCH, next);
    player.wait(3000);
    // The jump falls into the middle of the comparison. The short wait after it gives the views
    // the frames to notice that its time is over.
    pass(20'000);
    player.wait(50);
    EXPECT_TRUE(player.has("MatchBottom")) << "the player was away meanwhile";
    heard.clear();
    core->send(PopupDefines::CMD_TOGGLE_GPU_POPUP_OPEN, true);
    core->send(INFO_MATCH_FINISHED, next);
    EXPECT_FALSE(heard.contains("INFO_FADE_IN")) << "the HUD would lie over the shop";
    core->send(PopupDefines::CMD_TOGGLE_GPU_POPUP_OPEN, false);

    core->send(INFO_SHOW_CURRENT_MATCH, matchOf(3.1));
    EXPECT_TRUE(player.has("MatchBottom")) << "too late for a comparison";
    // Visiting somebody else closes the match without INFO_MATCH_FINISHED. The new grounds have to
    // load first, hence the waiting.
    visit(aFriend());
    EXPECT_TRUE(waitUntil([&] { return !player.has("MatchTop"); })) << "other grounds";
}

TEST_F(LiveMatchTest, theNextMatchFollowsTheOneThatIsShown)
{
    // Makes the own team the guest, so "away" can't be opened at home and is left to the badge.
    const Json elsewhere { { "home_team_id", other->id.toStdString() },
        { "guest_team_id", own->id.toStdString() } };
    const auto first = matchOf(300), next = read(record("n", 0)), away = read(record("a", 0, elsewhere));
    for (const auto& match : { first, next, away }) { // such as after the device slept
        replay->activeMatches()->add(match);
        core->send(INFO_MATCH_STARTED, match);
    }
    // The match leaves the active ones before its end is told, so whoever looks for the next match
    // at that moment doesn't find the finished one.
    const auto finish = [&](const Ref<MatchVO>& match) {
        replay->activeMatches()->remove(match);
        core->send(INFO_MATCH_FINISHED, match);
    };
    told();
    finish(first);
    EXPECT_TRUE(player.has("MatchTop/labelComparison")) << "it has just begun";
    EXPECT_EQ(GameState::currentState(), GameState::GAME_STATE_MATCH);
    EXPECT_FALSE(heard.contains("INFO_FADE_IN")) << "the HUD would lie over it";
    // Now "away" is the last one left. It isn't opened by itself; a tap on the badge asks for the
    // grounds of its host.
    finish(next);
    player.wait(1000);
    player.tap("MatchProgress");
    EXPECT_EQ(bodies["CMD_LOAD_USERDATA"], Value(other->userId)) << "the way to the last one";
}

TEST_F(LiveMatchTest, highlightsWaitForEachOther)
{
    const auto match = matchOf(60);
    core->send(INFO_SHOW_CURRENT_MATCH, match);
    const auto first = eventOf(match, 0), second = eventOf(match, 1);
    core->send(INFO_MATCH_HIGHLIGHT_STARTED, first);
    // The second highlight doesn't push the first one aside. It is kept, and its headline appears
    // once the first is finished.
    core->send(INFO_MATCH_HIGHLIGHT_STARTED, second);
    EXPECT_TRUE(textOf("MatchEvent/label").endsWith("One"));
    core->send(INFO_MATCH_HIGHLIGHT_FINISHED, first);
    EXPECT_TRUE(textOf("MatchEvent/label").endsWith("Two"));
    // The box still shows "Two", so the first highlight has to queue. As it finishes before its
    // turn, it must leave the queue, or it would appear after the second and never be taken away.
    core->send(INFO_MATCH_HIGHLIGHT_STARTED, first);
    core->send(INFO_MATCH_HIGHLIGHT_FINISHED, first); // before its turn
    core->send(INFO_MATCH_HIGHLIGHT_FINISHED, second);
    EXPECT_FALSE(player.has("MatchEvent"));
    // The same end of a highlight, with another outcome than above: after the first one the
    // segment still has the second to come, so the box stays open.
    core->send(INFO_MATCH_HIGHLIGHT_STARTED, first);
    core->send(INFO_MATCH_HIGHLIGHT_FINISHED, first);
    EXPECT_TRUE(player.has("MatchEvent")) << "it waits for the next one";
    // An hour passes without any notification. The match time stops at the end of the segment that
    // was told, 600 seconds or 10 minutes, and doesn't run on.
    pass(3'600'000);
    player.wait(50);
    EXPECT_FALSE(player.has("MatchEvent")) << "which has gone by while the player was away";
    EXPECT_EQ(textOf("matchDetails/time"), "10 '") << "nothing more was told";
    core->send(INFO_MATCH_HIGHLIGHT_STARTED, first);
    core->send(INFO_MATCH_FINISHED, match);
    // The match is over and its box gone. A finish that arrives after that must not open it again.
    core->send(INFO_MATCH_HIGHLIGHT_FINISHED, first); // late
    EXPECT_FALSE(player.has("MatchEvent"));
}

TEST_F(LiveMatchTest, cardsThatHelpCanBePlayedInTheLastSeconds)
{
    const auto match = matchOf(60);
    ASSERT_EQ(match->actioncards->size(), 2);
    core->send(INFO_SHOW_CURRENT_MATCH, match);
    player.wait(2000); // until the cards are in their place
    const auto event = eventOf(match, 0);
    // The cards go by the event's own time, so it is set to begin now. It lasts 12 seconds and
    // thus ends 12 seconds from here.
    event->time = now();
    core->send(INFO_MATCH_HIGHLIGHT_STARTED, event);
    player.tap("MatchBottom/ActionCard[0]");
    // Six of the 12 seconds are still left, and the cards can't be played yet.
    player.wait(6000);
    player.tap("MatchBottom/ActionCard[0]");
    EXPECT_FALSE(heard.contains("CMD_PLAY_ACTION_CARD")) << "too early";
    EXPECT_FALSE(player.has("Timer/timer"));
    // 7.5 seconds have gone and 4.5 are left. The timer rounds up and shows 5, and the cards are
    // open.
    player.wait(1500);
    EXPECT_EQ(textOf("Timer/timerAnimation/label"), "5");
    // The own team attacks in this move, so the second card of the match is refused and the first
    // is taken.
    player.tap("MatchBottom/ActionCard[1]");
    EXPECT_FALSE(heard.contains("CMD_PLAY_ACTION_CARD")) << "it is for defence";
    player.tap("MatchBottom/ActionCard[0]");
    ASSERT_TRUE(heard.contains("CMD_PLAY_ACTION_CARD"));
    EXPECT_EQ(bodies["CMD_PLAY_ACTION_CARD"], Value(match->actioncards->at(0)));
    EXPECT_FALSE(player.has("Timer/timer")) << "there is nothing to choose any more";
    heard.clear();
    player.tap("MatchBottom/ActionCard[0]");
    EXPECT_FALSE(heard.contains("CMD_PLAY_ACTION_CARD")) << "once";

    EXPECT_TRUE(player.has("MatchBottom/ActionCard[1]"));
    // The list is replaced between two highlights. The next highlight has to show the cards of the
    // new list, not those it had before.
    match->actioncards = make<List<Ref<ActionCardVo>>>(); // as the next answer tells
    core->send(INFO_MATCH_HIGHLIGHT_FINISHED, event);
    core->send(INFO_MATCH_HIGHLIGHT_STARTED, eventOf(match, 1));
    EXPECT_FALSE(player.has("MatchBottom/ActionCard")) << "it was played";
}

/// Timers that became due together fire in the order in which they were set, also those removed meanwhile.
TEST_F(LiveMatchTest, highlightsFollowEachOtherWhenTheClockJumps)
{
    const auto match = matchOf(60);
    core->send(INFO_SHOW_CURRENT_MATCH, match);
    player.wait(2000); // until the cards are in their place
    const auto first = eventOf(match, 0), second = eventOf(match, 1);
    first->time = now();
    second->time = now() + 20'000;
    // Hands the notification to the timers, as in a running match. The time is a point on the
    // clock in milliseconds, not a span from now.
    const auto plan = [&](double time, const char* name, const Ref<MatchEventVo>& event) {
        core->proxy<SuperTimerProxy>()->addTimeout(time, event, name);
    };
    // The finish is set before the start on purpose. The jump of 13 seconds makes both due, the
    // one at 0 and the one at 12 seconds, so the first highlight is finished before it is started.
    // That late start must not keep the second one from the box.
    plan(first->time + 12'000, INFO_MATCH_HIGHLIGHT_FINISHED, first);
    plan(first->time, INFO_MATCH_HIGHLIGHT_STARTED, first);
    core->send(INFO_MATCH_HIGHLIGHT_STARTED, second); // waits
    pass(13'000);
    EXPECT_TRUE(textOf("MatchEvent/label").endsWith("Two"));
    player.tap("MatchBottom/ActionCard[0]");
    EXPECT_FALSE(heard.contains("CMD_PLAY_ACTION_CARD")) << "the cards were offered for the first one";

    core->send(INFO_MATCH_HIGHLIGHT_FINISHED, second);
    core->send(INFO_MATCH_HIGHLIGHT_STARTED, first);
    // The second highlight is due in 5 seconds and the jump takes 10. The box left open by the
    // first has to take it up, though its start comes late.
    plan(now() + 5000, INFO_MATCH_HIGHLIGHT_STARTED, second);
    core->send(INFO_MATCH_HIGHLIGHT_FINISHED, first); // the box waits for the second one
    pass(10'000);
    EXPECT_TRUE(textOf("MatchEvent/label").endsWith("Two")) << "it has come";
}

TEST_F(LiveMatchTest, theBadgeLeadsToTheMatch)
{
    const auto away = matchOf(60, false);
    // While the views are faded out the badge waits above the upper edge, where its y is negative.
    // It comes back with INFO_FADE_IN and can't be tapped before that.
    core->send(GuiDefines::INFO_FADE_OUT); // on the way to other grounds
    // Here the replay starts the match itself, as it has to be found again once the host's grounds
    // are loaded.
    replay->startMatch(away);
    player.wait(1000);
    EXPECT_LT(player.find<Clip>("MatchProgress")->toGlobal({}).y(), 0);
    core->send(GuiDefines::INFO_FADE_IN);
    player.wait(1000);
    player.tap("MatchProgress");
    EXPECT_EQ(bodies["CMD_LOAD_USERDATA"], Value(other->userId));
    EXPECT_TRUE(waitUntil([&] { return player.has("MatchTop"); }));
    EXPECT_EQ(teams->currentTeam(), other);
}

TEST_F(LiveMatchTest, aResultIsShownUntilItIsConfirmed)
{
    backend.answer("actioncard/CollectLootItemsForMatch", [](Call&) { return Json(true); });
    const auto match = matchOf(300);
    match->teamPointsA = 2;
    match->teamPointsB = 1;
    match->tournamentInstanceId = "7";
    const auto result = match->rewards = make<MatchRewardVo>();
    result->match = match;
    result->experiencePoints = 20; // not shown for a league match
    result->moraleDifference = -3;
    result->lootItems = make<LootItems>();
    result->lootItems->add(make<LootItemVo>());
    // After the short wait about 4.15 seconds are left, which are rounded up to 5.
    result->expireTime = now() + 4200;
    core->send(INFO_MATCH_RESULT_AVAILABLE, result);
    player.wait(50);
    EXPECT_EQ(textOf("MatchResultPopup/scores"), "2:1");
    EXPECT_EQ(textOf("MatchResultPopup/headlineTxt"), own->name.toUpper() + " HAS WON");
    EXPECT_EQ(textOf("MatchReward[0]/rewardSize"), "-3");
    EXPECT_EQ(textOf("MatchReward[1]/rewardSize"), "0") << "an income without visitors";
    EXPECT_FALSE(player.has("MatchReward[2]"));
    EXPECT_EQ(textOf("rewardGift/timer"), "5");
    // 1,036,800 seconds are twelve days. The timer gives them as plain seconds, and it follows a
    // time that changes while the popup is open.
    result->expireTime = now() + 1'036'800'000;
    player.wait(50);
    EXPECT_EQ(textOf("rewardGift/timer"), "1036800");
    // The second tap comes when the gift is already being collected and must not send the command
    // again.
    player.tap("rewardGift");
    player.tap("rewardGift");
    EXPECT_EQ(heard.count("CMD_COLLECT_LOOT_ITEM"), 1);
    EXPECT_EQ(textOf("rewardGift/expireTimeText"), "Congratulations!");

    // The same result is shown once more, as if it hadn't been confirmed. What was collected is
    // kept with the result, so the gift stays taken.
    core->send(INFO_MATCH_RESULT_AVAILABLE, result);
    player.wait(50);
    EXPECT_EQ(textOf("rewardGift/expireTimeText"), "Congratulations!") << "not offered again";
    told();
    player.tap("MatchResultPopup/btnClose");
    EXPECT_EQ(told(), "INFO_FADE_IN, CMD_SHOW_RATING_BOX, CMD_CONFIRM_MATCH_RESULT [object MatchVO]");
    EXPECT_FALSE(player.has("MatchResultPopup"));

    // Undoes the collecting on the same result object and gives the gift one second to live, so
    // that both ways of losing it can be tried.
    const auto offer = [&] {
        result->collected = false;
        result->showRewardCounter = true;
        result->expireTime = now() + 1000;
        core->send(INFO_MATCH_RESULT_AVAILABLE, result);
    };
    offer();
    // A refusal by the backend ends in the same words as a gift whose time ran out, as in the
    // second offer below.
    backend.misbehave({ .kind = Fault::REFUSE, .path = "actioncard/Collect*", .code = 7 });
    player.tap("rewardGift");
    EXPECT_TRUE(waitUntil([&] { return textOf("rewardGift/expireTimeText") == "Gift expired"; }))
        << "the backend was quicker";

    offer();
    player.wait(1100);
    EXPECT_EQ(textOf("rewardGift/expireTimeText"), "Gift expired");
    heard.clear();
    player.tap("rewardGift");
    EXPECT_FALSE(heard.contains("CMD_COLLECT_LOOT_ITEM"));
}
