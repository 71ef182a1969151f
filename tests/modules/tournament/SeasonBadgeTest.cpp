/*
 * Checks the badge that announces the next tournament season and the question whether the team
 * wants to join it. A test first calls open(), which sets the match day length and the backend's
 * open season, starts the feature and then loads an empty list of joined seasons, after which the
 * badge may appear. From there the tests tap, press the back key or move the clock, and read the
 * outcome from the stage, the stored answer or the requests counted by the backend.
 */
#include "common/gamedata/GameState.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/gui/GuiDefines.h"
#include "modules/main/BackKeyMediator.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/tournament/TournamentTest.h"

using namespace TournamentDefines;

namespace {

constexpr auto BADGE = "TournamentSchedule", QUESTION = "GenericPopup";

/// A match day takes a minute.
struct SeasonBadgeTest : TournamentTest {
    // Configuration and backend answer are set before start(), because the feature asks for the
    // next season while it starts. At one minute a match day, open(3.5) announces a season 210
    // seconds ahead.
    void open(double inMatchDays)
    {
        configuration->matchDayDuration = make<List<int>>(std::vector { 60'000 });
        // Replaces the two minutes set by the base fixture, which would close the season that long
        // before its start.
        configuration->tournamentOffset = 0;
        answer("tournament/GetNextTournament", season("open", inMatchDays * MINUTE));
        core->registerMediator(make<BackKeyMediator>());
        start();
        EXPECT_FALSE(player.has(BADGE)) << "the team may have joined it";
        load({});
        player.wait(100);
    }
    // Frame 1 stands for an open question, 2 for a joined season and 3 for a declined one.
    int icon() { return player.find<Clip>("TournamentSchedule/iconMc")->currentFrame(); }
    QString strip(const QString& name) { return text("TournamentSchedule/" + name + "/label"); }
};

} // namespace

TEST_F(SeasonBadgeTest, asksOnceByItselfBeforeASeason)
{
    open(3.5);
    EXPECT_TRUE(text("GenericPopup/message").contains("next tournament?"));
    player.tap("GenericPopup/btnIgnore");
    EXPECT_FALSE(player.has(QUESTION));
    load({});
    EXPECT_FALSE(player.has(QUESTION));
    EXPECT_EQ(icon(), 1);

    player.tap(BADGE);
    // Going back closes the question without answering it, so nothing is stored, just as with
    // btnIgnore above.
    player.pressKey(KeyEvent::BACK);
    EXPECT_FALSE(player.has(QUESTION));
    EXPECT_EQ(declined(), Value());
    for (int i = 0; i < 2; ++i) {
        player.tap(BADGE);
        player.tap("GenericPopup/btnOk"); // no
        EXPECT_EQ(declined(), "open");
        EXPECT_EQ(icon(), 3);
    }
    player.tap(BADGE);
    player.tap("GenericPopup/btnCancel"); // yes
    EXPECT_EQ(declined(), "-1");
    settle();
    EXPECT_EQ(asked("tournament/JoinTournament"), 1);
    EXPECT_EQ(asked("tournament/LeaveTournament"), 0);
}

TEST_F(SeasonBadgeTest, believesTheAnswerBeforeTheBackendHasHeardOfIt)
{
    open(4.5);
    // Leaves 4.5 - 1 = 3.5 match days, the distance at which the first test is asked unprompted.
    pass(MINUTE); // a match day: by now it would ask by itself
    // Answers are held back far longer than the 1100 ms waits below, so the badge has nothing but
    // the player's own word to go by.
    backend.misbehave({ .path = "tournament/*", .times = -1, .delay = 60'000 });
    for (int tap = 0; tap < 2; ++tap) {
        player.tap(BADGE);
        player.tap("GenericPopup/btnCancel"); // yes
        player.wait(1100);
        EXPECT_FALSE(player.has(QUESTION));
    }
    player.tap(BADGE);
    player.tap("GenericPopup/btnOk"); // no, after all
    backend.behave();
    settle();
    // Yes, yes, no makes one request to join and one to leave: the repeated yes sends nothing.
    EXPECT_EQ(asked("tournament/JoinTournament"), 1);
    EXPECT_EQ(asked("tournament/LeaveTournament"), 1);
}

TEST_F(SeasonBadgeTest, theQuestionAndOtherPopupsCoverNothing)
{
    const auto say = [&](const char* text) {
        const auto news = make<InfoPopupVo>();
        news->message = text;
        core->send(PopupDefines::INFO_MESSAGE_OCCURED, news);
    };
    const auto shown = [&] {
        player.wait(1100);
        return player.has("GenericPopup[1]") ? "two popups" : text("GenericPopup/message");
    };
    const QString question = "Do you want to join the next tournament?";
    // Sent before the feature starts, so the question finds a popup already open and has to wait
    // for it to close.
    say("before");
    open(3.5);
    EXPECT_EQ(shown(), "before");
    player.tap("GenericPopup/btnOk");
    EXPECT_EQ(shown(), question);
    // A message that arrives later takes the place of the question, which comes back once the
    // message is closed.
    say("after");
    EXPECT_EQ(shown(), "after");
    player.tap("GenericPopup/btnOk");
    EXPECT_EQ(shown(), question);
    player.pressKey(KeyEvent::BACK);
    player.wait(1100);
    EXPECT_FALSE(player.has(QUESTION));
}

TEST_F(SeasonBadgeTest, theQuestionMakesWayForAMatch)
{
    open(4.5);
    load({ season("joined", 9 * MINUTE) });
    player.tap(BADGE);
    GameState::setCurrentState(GameState::GAME_STATE_MATCH);
    core->send(GuiDefines::INFO_FADE_OUT);
    player.wait(1100);
    EXPECT_FALSE(player.has(QUESTION));
    GameState::setCurrentState(GameState::GAME_STATE_HOME);
    core->send(GuiDefines::INFO_FADE_IN);
    player.wait(1100);
    EXPECT_TRUE(player.has(QUESTION));
}

TEST_F(SeasonBadgeTest, doesNotAskLongBefore)
{
    open(4.5);
    EXPECT_FALSE(player.has(QUESTION));
    EXPECT_EQ(strip("middleMc"), "Join now!");
    // Without match day lengths the distance in match days can't be worked out, and the question
    // stays away.
    configuration->matchDayDuration = nullptr;
    load({});
    EXPECT_FALSE(player.has(QUESTION));
}

TEST_F(SeasonBadgeTest, doesNotAskForASeasonThatBeganWhileTheDeviceSlept)
{
    open(9);
    load({ season("open", 9 * MINUTE) });
    schedule->loadSchedule(); // so that it hears of the start after the joined seasons do
    settle();
    // Jumps ten minutes at once, past the start at nine, with no moment in between at which asking
    // would have been right.
    core->proxy<SuperTimerProxy>()->adjustTime(now() + 10 * MINUTE * 1000);
    player.wait(100);
    EXPECT_FALSE(player.has(QUESTION));
}

TEST_F(SeasonBadgeTest, countsDownToTheJoinedSeason)
{
    open(9);
    // Both times come out as the next whole number: 1.5 hours as 2 h., and 59.5 minutes as 60 min.
    // instead of 1 h.
    for (const auto& [seconds, shown] :
        { std::pair { 90. * MINUTE, "2 h." }, { 59.5 * MINUTE, "60 min." } }) {
        load({ season("joined", seconds) });
        player.wait(50);
        EXPECT_EQ(strip("bottomMc"), shown);
    }
    EXPECT_EQ(icon(), 2);
    player.tap(BADGE);
    EXPECT_TRUE(text("GenericPopup/message").contains("next tournament on "));
    player.tap("GenericPopup/btnIgnore");

    core->send(GuiDefines::INFO_FADE_OUT);
    // The stage is 1366 wide, so a faded out badge lies wholly beyond its right edge.
    EXPECT_GE(player.find(BADGE)->bounds(&stage).left(), 1366);
    core->send(GuiDefines::INFO_FADE_IN);
    const auto place = player.find(BADGE)->bounds(&stage);
    EXPECT_LE(place.right(), 1366);
    visit(aFriend());
    EXPECT_FALSE(player.has(BADGE));
}
