/*
 * Follows one home match from shortly before its start until after its end and checks what is
 * drawn on the pitch. Time is moved by pass(), while layers() and lookAlike() read the picture and
 * the shirt colours. The stages build on each other: the clock only goes forward, and the visit to
 * a friend and the return happen while the match is running. Notifications are collected from
 * listen() onwards and cleared before each change of user.
 */
#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/view/ui/iteminstancerenderer/PitchItemInstanceRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/utils/SpriteColorUtil.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"
#include "modules/RunningGame.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/data/Json.h"

using namespace MatchDefines;

namespace {

struct PitchMediatorTest : RunningGame {
    /// Pictures on the shown pitch: itself, the players, the ball.
    int layers()
    {
        const auto pitches = core()->proxy<GridItemInstanceProxy>()->getItemInstancesByCategories(
            { GameDataDefines::ITEM_TAG_STADION_PITCH });
        const auto sprite = pitches.empty() ? Ref<IIsoEngineObjectUi>() : pitches[0]->sprite;
        // Zero means that nothing is drawn yet: the sprite, its pitch renderer or its content is
        // still missing. The waits rely on this to tell an unfinished pitch from an empty one.
        if (!sprite || !sprite->getRenderer<PitchItemInstanceRenderer>() || !sprite->container()->size())
            return 0;
        const auto scene = sprite->container()->childAt(0).as<Container>();
        // A plain picture counts as 1, the pitch without a match. During a match the first child
        // is a container with 24 pictures: the pitch, 22 players and the ball.
        return scene ? scene->size() : 1;
    }
    /// Whether both teams on the pitch wear the same.
    static bool lookAlike()
    {
        // Two pixels of the same green, the left one named as the own shirt and the right one as
        // the opponent's. Once they are recoloured, they differ only if the two teams got
        // different colours.
        QImage shirts(2, 1, QImage::Format_ARGB32_Premultiplied);
        shirts.fill(Qt::green);
        SpriteColorUtil::processColor(shirts, readJson(R"({"subtextures":[
            {"n":"p_color","x":0,"y":0,"w":1,"h":1},{"n":"p_opponent","x":1,"y":0,"w":1,"h":1}]})"));
        return shirts.pixel(0, 0) == shirts.pixel(1, 0);
    }
    void pass(double ms)
    {
        const auto clock = core()->proxy<SuperTimerProxy>();
        // Backend and client have to be moved by the same amount, or they would disagree about
        // when the match starts and ends.
        backend.shiftClock(ms);
        clock->adjustTime(clock->serverTime() + ms);
    }
};

} // namespace

TEST_F(PitchMediatorTest, aHomeMatchIsSeenAtHome)
{
    enter();
    const auto schedule = core()->proxy<MatchScheduleProxy>();
    const auto teams = core()->proxy<TeamProxy>();
    ASSERT_TRUE(waitUntil([&] { return layers() == 1 && schedule->getNextMatchByTeam(teams->myTeam()); }));
    const auto match = schedule->getNextMatchByTeam(teams->myTeam());
    ASSERT_EQ(match->teamA, teams->myTeam());
    listen({ INFO_MATCH_STARTED, INFO_MATCH_MOVE_OCCURED, INFO_CENTER_CAMERA_ON_MATCH_START,
        TeamDefines::INFO_CURRENT_TEAM_CHANGED });
    // The opponents arrive later than the match itself, so the test waits for their members before
    // it touches the team's colours.
    ASSERT_TRUE(waitUntil([&] { return !match->teamB->members->isEmpty(); }));
    EXPECT_TRUE(lookAlike());
    // The exclusive or flips one bit in each colour channel, which moves it by 16. A channel of
    // 0x20 becomes 0x30, for example.
    match->teamB->teamLogo->primaryColor = match->teamA->teamLogo->primaryColor ^ 0x101010; // nearly the same
    // Stops five seconds before the start. The shirts have to differ by now, and the second pass()
    // below covers the remaining five seconds.
    pass(schedule->getTimeUntillMatchStart(match) - 5000);
    EXPECT_FALSE(lookAlike()) << "before they run in";
    const auto items = core()->proxy<GridItemInstanceProxy>();
    // Something is held in the hand on purpose, so that the start of the match has an action to
    // end.
    items->initObjectMove(items->getItemInstancesByCategories({ GameDataDefines::ITEM_TAG_ICONED }).front());
    pass(5000);
    ASSERT_TRUE(hears("INFO_MATCH_STARTED"));
    EXPECT_FALSE(core()->proxy<IsoEngineActionProxy>()->actionObject()) << "it would hang over the match";
    EXPECT_EQ(layers(), 24);
    EXPECT_FALSE(lookAlike());
    EXPECT_TRUE(heard.contains("INFO_CENTER_CAMERA_ON_MATCH_START"));

    // What was heard before is dropped first, or an earlier team change would satisfy the check at
    // once. A failed assertion in here leaves only the lambda, not the test.
    const auto visit = [&](const QString& user) {
        heard.clear();
        core()->send(UserDataDefines::CMD_CHANGE_CURRENT_USER, user);
        ASSERT_TRUE(hears("INFO_CURRENT_TEAM_CHANGED"));
    };
    visit(core()->proxy<FriendsProxy>()->getAllFriends()->at(0)->id);
    EXPECT_TRUE(waitUntil([&] { return layers() > 0 && layers() < 24; })) << "nobody plays there";
    visit({});
    EXPECT_TRUE(waitUntil([&] { return layers() == 24; }));

    // The end of some other match must not clear this pitch.
    core()->send(INFO_MATCH_FINISHED, make<MatchVO>("elsewhere"));
    EXPECT_EQ(layers(), 24);
    const auto replay = core()->proxy<MatchSimulationProxy>();
    // The jump of ten minutes waits until the replay has a current half, so that it ends a match
    // that is really being played.
    ASSERT_TRUE(waitUntil([&] { return bool(replay->getCurrentHalftime(match)); }));
    pass(600'000);
    ASSERT_TRUE(waitUntil([&] { return match->isFinished; }));
    // The players are still given a few seconds after the final whistle before the pitch has to be
    // empty.
    pass(7'000);
    EXPECT_TRUE(waitUntil([&] { return layers() == 1; }));
}
