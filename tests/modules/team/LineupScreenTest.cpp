/*
 * Works the line-up screen as a player does, by taps and drags, and compares what it shows with
 * the saved model and the commands sent. The fixture listens for the commands before it opens the
 * screen, so nothing sent from the start is missed. Changes live in a working copy that outlasts
 * the screen: closing and opening it again is how the tests find out what was kept. In the
 * question about unsaved changes, btnCancel stands for yes and btnOk for no.
 */
#include "modules/BadLine.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/team/TeamScreenTest.h"
#include "modules/team/view/ui/TacticsUi.h"
#include "runtime/clip/ClipLibrary.h"

using namespace TeamDefines;

namespace {

struct LineupScreenTest : TeamScreenTest {
    LineupScreenTest()
    {
        configuration->freshnessToPremium = configuration->moraleToPremium = 10;
        listen({ CMD_APPLY_LINEUP, CMD_APPLY_TACTICS, INFO_LINEUP_UPDATE, CMD_RESTORE_PLAYERS_FRESHNESS,
            PopupDefines::INFO_CONFIRMATION_REQUIRED });
        show();
    }

    // Without a team the player's own line-up is shown.
    void show(const Ref<TeamVO>& team = {})
    {
        core->send(INFO_LINEUP_CHANGE_REQUESTED, team);
        player.wait(50);
    }
    // The button stays on the screen when there is nothing to save; its button mode tells whether
    // it can be used.
    bool canApply() { return player.find<Clip>("TeamLineupPopup/btnOk")->buttonMode(); }
    QString count() { return text("playerCount/playerCount"); }
    // Choosing somebody and removing him are two steps; the button acts on the item tapped last.
    void takeSomebodyOut()
    {
        player.tap("positions/PlayerRemoveItem[2]");
        player.tap("btnRemove");
    }
    void close() { player.tap("TeamLineupPopup/btnClose"); }
    bool isOpen() { return player.has("TeamLineupPopup"); }
    int savedPlayers() { return lineups->getLineupByTeam(teams->myTeam())->players->size(); }
};

} // namespace

TEST_F(LineupScreenTest, playersGoOutAndInAndAreSavedOnce)
{
    EXPECT_EQ(count(), "11/11");
    EXPECT_FALSE(canApply());
    takeSomebodyOut();
    EXPECT_EQ(count(), "10/11");
    ASSERT_TRUE(canApply());
    // Keeps the answer away, so that the screen can be closed and opened while the save is under
    // way. It then shows the ten who were sent, although the model still has eleven.
    backend.misbehave({ .path = "team/SetLineUp", .delay = 60'000 });
    player.tap("TeamLineupPopup/btnOk");
    close();
    show();
    EXPECT_EQ(count(), "10/11") << "it is on its way";
    EXPECT_EQ(savedPlayers(), 11);
    backend.behave();
    ASSERT_TRUE(hears("INFO_LINEUP_UPDATE"));
    EXPECT_EQ(savedPlayers(), 10);
    // The tactics weren't touched, so no command goes out for them.
    EXPECT_FALSE(heard.contains("CMD_APPLY_TACTICS"));
    EXPECT_FALSE(canApply());

    // Somebody who isn't in it, and for whom there is room.
    const auto lineup = lineups->getLineupByTeam(teams->myTeam());
    // Tries one after the other, because those who are lined up already, or whose zone is full,
    // can't be added. The loop ends with the first who gets in.
    for (int i = 0; count() == "10/11" && player.has(QString("PlayerListItem[%1]").arg(i)); ++i) {
        player.tap(QString("PlayerListItem[%1]").arg(i));
        player.tap("btnAdd");
    }
    EXPECT_EQ(count(), "11/11");
    close();
    EXPECT_TRUE(heard.contains("INFO_CONFIRMATION_REQUIRED"));
    player.tap("GenericPopup/btnOk"); // no
    EXPECT_FALSE(isOpen());
    show();
    // Refusing to save has thrown the added player away. The copy equals the model again, so the
    // next close asks nothing.
    EXPECT_EQ(count(), "10/11");
    close();
    EXPECT_FALSE(isOpen()) << "there is nothing to ask";
}

TEST_F(LineupScreenTest, closesWhileSomebodyIsChosen)
{
    takeSomebodyOut();
    player.tap("TeamLineupPopup/btnOk");
    ASSERT_TRUE(hears("INFO_LINEUP_UPDATE"));
    const auto isChosen = [&] { return player.find<Clip>("btnAdd")->buttonMode(); };
    // Stops at the first player who could be added. Choosing him is no change yet, so the screen
    // has to close without a question.
    for (int i = 0; !isChosen() && player.has(QString("PlayerListItem[%1]").arg(i)); ++i)
        player.tap(QString("PlayerListItem[%1]").arg(i));
    ASSERT_TRUE(isChosen());
    close();
    EXPECT_FALSE(isOpen());
}

TEST_F(LineupScreenTest, unsavedChangesOutliveTheBackKey)
{
    takeSomebodyOut();
    close();
    EXPECT_TRUE(player.has("GenericPopup"));
    // Takes both the screen and its question away without an answer. That is neither yes nor no,
    // so the edit is kept unsaved.
    core->send(PopupDefines::INFO_GPU_POPUP_OPENED);
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(player.has("GenericPopup")) << "a yes would save nothing any more";
    show();
    EXPECT_EQ(count(), "10/11");
    EXPECT_EQ(savedPlayers(), 11);
    EXPECT_TRUE(canApply());
}

TEST_F(LineupScreenTest, tacticsFollowTheFingerAndAreSaved)
{
    teams->myTeam()->hardness = 37;
    // A working copy may still hold the old hardness; dropping it lets the screen start from 37.
    lineups->revertTempLineup();
    show();
    player.tap("ShopTabButton[1]");
    // The handle may not jump to the finger: 37 has to stay 37 until it is really moved.
    player.tap("handleAffort");
    EXPECT_FALSE(canApply()) << "a touch alone changes nothing";
    // Pulls the handle to its end, where a hardness of 100 brings 20%.
    player.drag("handleAffort", { 400, 0 });
    EXPECT_EQ(text("hardnessBonus"), "20%");
    EXPECT_TRUE(canApply());
    core->send(PopupDefines::INFO_GPU_POPUP_OPENED);
    show();
    EXPECT_TRUE(canApply()) << "it was never saved";
    close();
    player.tap("GenericPopup/btnCancel"); // yes
    ASSERT_TRUE(waitUntil([&] { return teams->myTeam()->hardness == 100; }));
    EXPECT_FALSE(heard.contains("CMD_APPLY_LINEUP"));
}

TEST_F(LineupScreenTest, anotherTeamCanOnlyBeLookedAt)
{
    visit(aFriend());
    const auto other = [&] { return teams->currentTeam(); };
    // The friend's team is there before its players are, so the wait covers both.
    ASSERT_TRUE(
        waitUntil([&] { return other() && !(other() == teams->myTeam()) && !other()->members->isEmpty(); }));
    show(other());
    EXPECT_FALSE(player.has("ShopTabButton[1]"));
    for (const char* name : { "btnAdd", "btnRemove", "playerCount", "contractInfo", "btnBuyMorale" })
        EXPECT_FALSE(player.has(name)) << name;
    std::vector<Ref<PlayerVo>> forwards;
    std::ranges::copy_if(*other()->members, std::back_inserter(forwards),
        [&](const auto& member) { return member->zone->id == ZONE_OFFENDER; });
    // The rows follow the order of the members, so row n is the nth forward. The icon marks those
    // who are lined up.
    for (int row = 0; row < 3; ++row)
        EXPECT_EQ(player.has(QString("PlayerZoneItem/PlayerListItem[%1]/icon").arg(row)),
            lineups->getLineupByTeam(other())->players->contains(forwards[row]))
            << row;
    EXPECT_EQ(text("TeamLineupPopup/btnOk/label"), "CLOSE");
    player.tap("TeamLineupPopup/btnOk");
    EXPECT_FALSE(isOpen());
}

TEST_F(LineupScreenTest, freshnessIsSoldForAllWhoAreLinedUp)
{
    const auto lineup = lineups->getTempLineupByTeam(teams->myTeam());
    // Ten players lack 10 points each and one lacks 59, together 159. At 10 points for one premium
    // that is 15.9, rounded up to 16, just what the player owns. The mean of 159 / 11 = 14.45 is
    // rounded up as well, to 15%.
    for (const auto& member : *lineup->players)
        member->freshness = 90;
    lineup->players->at(0)->freshness = 41;
    core->proxy<UserDataProxy>()->myUser()->premiumMoney = 16; // 159 points cost that
    core->send(INFO_PLAYER_UPDATE);
    player.tap("btnBuyFreshness");
    EXPECT_EQ(bodies["INFO_CONFIRMATION_REQUIRED"].as<ConfirmationPopupVo>()->message,
        "Do you want to fill in for the missing 15%  {freshness_blue} of these 11 players with 16 "
        "{premium_money}?");
    backend.misbehave({ .path = "player/BoostFreshness", .delay = 500 });
    player.tap("GenericPopup/btnCancel"); // yes
    ASSERT_TRUE(heard.contains("CMD_RESTORE_PLAYERS_FRESHNESS"));
    // Filled up at once, without waiting for the delayed answer.
    EXPECT_EQ(lineup->players->at(0)->freshness, 100);
    // The same purchase again while the first is under way: it must not reach the backend a second
    // time.
    core->send(CMD_RESTORE_PLAYERS_FRESHNESS, make<PlayersNotificationVo>(lineup->players, 16));
    settle();
    EXPECT_EQ(backend.requests("player/BoostFreshness").size(), 1u) << "it is paid once";
}

TEST(TacticsUi, roundsWhatTacticsBring)
{
    const auto clip = ClipLibrary::shared().make("TeamTactics");
    const auto tactics = make<TacticsUi>(clip);
    // Hardness brings a fifth of itself, alignment a tenth, with opposite signs for offence and
    // defence. Halves go upwards: an alignment of 25 gives 2.5 and -2.5, shown as 3% and -2%.
    for (const auto& [hardness, alignment, shown] : { std::tuple { 0.0, 0.0, "0% 0% 0%" },
             { 33.0, 25.0, "7% 3% -2%" }, { 37.5, -25.0, "8% -2% 3%" }, { 100.0, -100.0, "20% -10% 10%" } }) {
        tactics->setTacticalData(hardness, alignment);
        QStringList texts;
        for (const char* name : { "hardnessBonus", "offenseBonus", "defenseBonus" })
            texts += clip->need<TextField>(name)->text();
        EXPECT_EQ(texts.join(" "), shown);
    }
    tactics->dispose();
}

TEST_F(RunningGame, cardsAreSetForTheNextMatch)
{
    enter();
    const auto show = [&] {
        core()->send(INFO_LINEUP_CHANGE_REQUESTED);
        player.wait(100);
        player.tap("ShopTabButton[1]");
        player.waitFor("TeamTactics/placedChanceList/ActionCardSlot");
    };
    const auto centre
        = [&](const QString& path) { return player.find(path)->bounds(&application.stage()).center(); };
    const auto placed = [&] { return player.has("placedChanceList/ActionCard"); };
    const auto canApply = [&] { return player.find<Clip>("TeamLineupPopup/btnOk")->buttonMode(); };
    show();
    ASSERT_FALSE(placed());
    // Measured once and used again after the screen has been reopened, where both stand in the
    // same place.
    const QPointF stash = centre("TeamTactics/List"), slot = centre("placedChanceList/ActionCardSlot[0]");
    player.drag(stash, { 1340, 400 });
    EXPECT_FALSE(placed()) << "it fell beside";
    player.drag(stash, slot);
    ASSERT_TRUE(placed());
    ASSERT_TRUE(canApply());
    // The answer is late on purpose: the button must go off and the card must stay placed while
    // the choice is still being saved.
    backend.misbehave({ .path = "actioncard/Select*", .delay = 1000 });
    player.tap("TeamLineupPopup/btnOk");
    EXPECT_FALSE(canApply());
    player.tap("TeamLineupPopup/btnClose");
    EXPECT_FALSE(player.has("TeamLineupPopup")) << "what is saved isn't asked for again";
    show();
    EXPECT_TRUE(placed());
    player.drag(slot, stash);
    EXPECT_FALSE(placed());
    EXPECT_TRUE(canApply());

    // Pressed but not released, so a card hangs at the finger when the screen is taken away. The
    // release comes after that and must find nothing to drop.
    application.input().press(stash);
    core()->send(PopupDefines::INFO_GPU_POPUP_OPENED);
    EXPECT_FALSE(player.has("ActionCard")) << "the one in hand goes with the screen";
    application.input().release(stash);
}

TEST_F(BadLine, theLineUpIsAsItWasAppliedLast)
{
    const auto show = [&] {
        core()->send(INFO_LINEUP_CHANGE_REQUESTED);
        wait(300);
    };
    // Lives outside the lambda, so a further round goes on from the count of the last one.
    int linedUp = 11;
    play([&] {
        show();
        // An index in the middle stays within a list that gets shorter by one each time: 11 / 2 =
        // 5, and 10 / 2 = 5 again.
        player.tap(QString("positions/PlayerRemoveItem[%1]").arg(linedUp / 2));
        player.tap("btnRemove");
        player.tap("TeamLineupPopup/btnOk");
        player.tap("TeamLineupPopup/btnClose");
        show();
        // Counts down at the moment of comparing, so the first round expects "10/11".
        EXPECT_EQ(text("playerCount/playerCount"), QString("%1/11").arg(--linedUp));
        const auto tactics = make<LineupNotificationVo>();
        tactics->team = core()->proxy<TeamProxy>()->myTeam();
        // Taking the count as hardness gives each round a new value, so there is something to save
        // whenever the tactics are applied.
        tactics->hardness = linedUp;
        core()->send(CMD_SET_TACTICAL_HARDNESS, tactics);
        core()->send(CMD_APPLY_TACTICS);
        core()->send(CMD_APPLY_LINEUP);
    });
}
