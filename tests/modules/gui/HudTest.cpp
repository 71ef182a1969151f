/*
 * Plays the game's main screen as a player would: buttons, counters, texts rising from buildings,
 * visits to friends, matches that start, settings and window sizes. Each Hud test begins in the
 * entered game and works through player, which taps and lets time pass, and core(), which sends
 * and asks proxies directly. What the game sends is read from heard, or with told(), which also
 * empties the record. Faults set on the backend delay or drop answers, to bring events into an
 * order that matters.
 */
#include "common/FeatureTest.h"
#include "common/crafting/CraftingDefines.h"
#include "common/facebook/FbDefines.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "modules/RunningGame.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/view/GuiMediator.h"
#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/news/NewsDefines.h"
#include "modules/shop/ShopDefines.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tutorial/FAQDefines.h"
#include "modules/tutorial/model/vo/FAQSessionVO.h"
#include "runtime/gpu/Layer.h"
#include "runtime/gpu/TextField.h"
#include "runtime/time/Clock.h"
#include "ui/assets/AssetLoader.h"

namespace {

struct Hud : RunningGame {
    Hud()
    {
        enter();
        user = core()->proxy<UserDataProxy>()->myUser();
    }

    // "home" is there only on a visit, so its absence tells the own grounds.
    bool isOwnHud() { return player.has("shop") && player.has("MoneyDisplay") && !player.has("home"); }
    Ref<UserDataVO> aFriend(int index = 0)
    {
        const auto friends = core()->proxy<FriendsProxy>();
        // index counts from 0: for 1 there have to be two friends.
        player.waitUntil([&] { return friends->getAllFriends()->size() > index; });
        return friends->getAllFriends()->at(index);
    }
    void visit(const Ref<UserDataVO>& user) { core()->send(UserDataDefines::CMD_CHANGE_CURRENT_USER, user); }
    /// A building that could pay.
    Ref<GameItemInstanceVO> building()
    {
        const auto items = core()->proxy<GridItemInstanceProxy>();
        Ref<GameItemInstanceVO> found;
        // Asked again until the items have come; with several snack bars the last one is taken,
        // and null is left if none comes in time.
        player.waitUntil([&] {
            for (const auto& instance : items->getAllItemInstances())
                if (instance->item && instance->item->id == "snack_bar")
                    found = instance;
            return bool(found);
        });
        return found;
    }
    /// Where texts rise from buildings: their letters on the screen.
    static std::vector<QRectF> risingTexts()
    {
        std::vector<QRectF> found;
        // The pieces are the children of the root's first child.
        for (const auto& view : gpu::Layer::current()->root()->childAt(0).as<Container>()->children()) {
            // Starts empty and grows with each label; a view without readable text stays empty and
            // is left out.
            QRectF letters;
            if (const auto text = view.as<Container>(); text && text->visible())
                for (const auto& label : text->children())
                    if (const auto field = label.as<gpu::TextField>())
                        letters |= field->globalTransform().mapRect(field->textBounds());
            if (!letters.isEmpty())
                found.push_back(letters);
        }
        return found;
    }
    /// How many of them there are at once. All can be read.
    size_t watchRisingTexts(int steps)
    {
        size_t most = 0;
        for (int step = 0; step < steps; ++step) {
            // One look every 50 ms: 30 steps watch 1.5 seconds, 110 steps 5.5.
            player.wait(50);
            const auto texts = risingTexts();
            most = std::max(most, texts.size());
            for (size_t i = 0; i < texts.size(); ++i) {
                EXPECT_GE(texts[i].top(), 0) << "it has left the screen after " << step;
                // Compares each text with those before it, so each pair is looked at once.
                for (size_t other = 0; other < i; ++other)
                    EXPECT_FALSE(texts[i].intersects(texts[other])) << "one covers the other after " << step;
            }
        }
        return most;
    }
    void pay(const QString& id, const char* amounts)
    {
        // amounts is put into the event as it stands, so it has to be JSON members with their
        // quotes.
        player.follow(QString("event User::REWARDS_RECEIVED {\"flash_id\": \"%1\", %2}").arg(id, amounts));
    }

    Ref<UserDataVO> user;
};

} // namespace

TEST_F(Hud, everyButtonOpensItsScreen)
{
    listen({ CraftingDefines::INFO_LOOT_ITEM_CRAFTING_REQUIRED, TeamDefines::INFO_TRANSFERMARKET_REQUESTED,
        TeamDefines::INFO_TEAM_MANAGEMENT_REQUESTED, TeamDefines::INFO_LINEUP_CHANGE_REQUESTED,
        TeamDefines::INFO_TEAM_EDIT_REQUIRED, ShopDefines::INFO_SHOP_REQUIRED,
        FAQDefines::INFO_FAQ_POPUP_REQUESTED, KlubMagazineDefines::INFO_FEED_LIST_REQUIRED });
    player.waitUntil([&] { return bool(core()->proxy<TeamProxy>()->currentTeam()); });
    // Nothing may open and cover the next one.
    for (const auto& [button, screen] : { std::pair { "Hud/crafting", "INFO_LOOT_ITEM_CRAFTING_REQUIRED" },
             { "Hud/transfers", "INFO_TRANSFERMARKET_REQUESTED" },
             { "Hud/teamManagement", "INFO_TEAM_MANAGEMENT_REQUESTED" },
             { "Hud/lineup", "INFO_LINEUP_CHANGE_REQUESTED" }, { "Hud/shop", "INFO_SHOP_REQUIRED" },
             { "Hud/btnHelp", "INFO_FAQ_POPUP_REQUESTED" }, { "Hud/clubMag", "INFO_FEED_LIST_REQUIRED" },
             { "TeamStatus/logo", "INFO_TEAM_EDIT_REQUIRED" },
             { "MoneyDisplay/btnAddContracts", "INFO_SHOP_REQUIRED" },
             { "MoneyDisplay/btnAddPremiumMoney", "INFO_SHOP_REQUIRED" },
             { "ProgressDisplay/helpButtonFans", "INFO_FAQ_POPUP_REQUESTED" } }) {
        told();
        // Clicked directly and not tapped at its place, so it doesn't matter what lies above it.
        const auto skin = player.find<Clip>(button);
        PointerEvent click(PointerEvent::CLICK, {});
        skin->dispatch(click);
        EXPECT_TRUE(heard.contains(screen)) << button << ": " << qPrintable(heard.join(' '));
    }
    // Three buttons ask for the shop. The body kept is from the last of them, btnAddPremiumMoney.
    EXPECT_EQ(bodies["INFO_SHOP_REQUIRED"], ShopDefines::TAB_PAYMENT);
    EXPECT_EQ(
        bodies["INFO_FAQ_POPUP_REQUESTED"].as<FAQSessionVO>()->articleUUID, FAQDefines::FAQ_ARTICLE_FANS);
}

TEST_F(Hud, countsRewardsInWhenTheyHaveFlownToTheirCounter)
{
    const auto bar = building();
    player.wait(2000);
    EXPECT_EQ(text("standardMoney"), "84.500");
    user->standardMoney += 800; // the record comes in the same answer
    pay(bar->id, R"("standard_money": 800)");
    player.wait(2300);
    // The record has the 800 already, but the counter waits for the coins.
    EXPECT_EQ(text("standardMoney"), "84.500");
    EXPECT_TRUE(player.has("FlashToGpuDisplayObject"));
    player.wait(1600); // both coins have been collected and counted
    EXPECT_EQ(text("standardMoney"), "85.300");

    // A price counts at once.
    core()->send(GuiDefines::CMD_REWARD_RECIEVED, make<RewardVo>(bar, 0, -300, -2, 30));
    user->standardMoney -= 300;
    core()->send(UserDataProxy::INFO_USER_UPDATE, user);
    // Three amounts aren't 0, so three texts rise: -300, -2 and 30.
    EXPECT_EQ(watchRisingTexts(30), 3u);
    EXPECT_EQ(text("standardMoney"), "85.000");

    pay(bar->id, R"("standard_money": 5200, "experience_points": 72)"); // as much as a hotel
    // The payment comes in more than four pieces at once, and watchRisingTexts() checks that none
    // covers another.
    EXPECT_GT(watchRisingTexts(110), 4u);
}

TEST_F(Hud, rewardsStayWithTheirBuildingWhileTheViewMoves)
{
    const auto bar = building();
    // One amount only, so that the newest view is the piece to follow.
    core()->send(GuiDefines::CMD_REWARD_RECIEVED, make<RewardVo>(bar, 0, 0, 0, 0, 5));
    player.wait(2000); // it rests
    const auto& views = gpu::Layer::current()->root()->childAt(0).as<Container>()->children();
    // Held by a Ref, as it is asked for its parent after it has been taken off.
    const Ref<Node> piece = views.back();
    const auto engine = core()->mediator<IsoEngineMediator>();
    // How far the piece is from its building on the screen. It has to stay the same while both
    // move.
    const auto distance
        = [&] { return QPointF(piece->x(), piece->y()) - engine->getIScreenCoordinates(bar, "topCenter"); };
    const QPointF before = distance(), place(piece->x(), piece->y());
    player.drag(QPointF(700, 400), { 60, 0 });
    // Without this, a drag that moves nothing would pass the next check too.
    EXPECT_NE(QPointF(piece->x(), piece->y()), place);
    EXPECT_EQ(distance(), before);
    player.wait(3500);
    EXPECT_FALSE(piece->parent());
}

TEST_F(Hud, whatIsPaidBesideTheScreenIsntShownOnIt)
{
    building();
    player.wait(2000);
    const auto engine = core()->mediator<IsoEngineMediator>();
    Ref<GameItemInstanceVO> seen, beside;
    for (const auto& instance : core()->proxy<GridItemInstanceProxy>()->getAllItemInstances()) {
        const double x = engine->getIScreenCoordinates(instance, "topCenter").x();
        // The screen is 1366 wide: below -100 a building is beyond its left edge, and 683 is the
        // middle.
        if (x < -100)
            beside = instance;
        else if (std::abs(x - 683) < 300)
            seen = instance;
    }
    ASSERT_TRUE(seen && beside);
    for (const auto& paid : { seen, beside })
        core()->send(GuiDefines::CMD_REWARD_RECIEVED, make<RewardVo>(paid, 0, -300, -2, 30));
    player.wait(1000);
    const auto texts = risingTexts();
    // Three amounts for each of two buildings.
    EXPECT_EQ(texts.size(), 6u);
    // A right edge above 0 means seen. Those of the building outside stay outside and aren't
    // pushed in to the edge.
    EXPECT_EQ(std::ranges::count_if(texts, [](const QRectF& text) { return text.right() > 0; }), 3);
}

TEST_F(Hud, theNextMatchIsShownUntilSomethingElseIsTapped)
{
    const QPointF grounds(300, 560);
    player.tapSoon("MatchScheduleUi/btnExpand");
    player.wait(100);
    // A press that is cancelled is no tap, so the schedule stays open.
    application.input().press(grounds);
    application.input().cancel(Input::MOUSE);
    EXPECT_TRUE(player.has("btnCollapse"));
    player.tap(grounds);
    EXPECT_FALSE(player.has("btnCollapse"));
}

TEST_F(Hud, leavesTheScreenToAMatchThatIsOnWhenTheGameStarts)
{
    player.waitFor("MatchScheduleUi");
    player.follow("pass 190000");
    player.waitFor("MatchTop");
    backend.misbehave({ .path = "grid/GetItemInstances", .answerDelay = 5000 }); // the match comes first
    player.follow("restart");
    player.waitFor("MatchTop");
    // Time for the buttons to appear if they were going to; checked at once, their absence would
    // say little.
    player.wait(2000);
    EXPECT_FALSE(player.has("Hud/shop"));
    EXPECT_FALSE(player.has("MoneyDisplay"));
    EXPECT_EQ(Clock::get().frameRate(), 30);
}

TEST_F(Hud, aMatchThatKicksOffOnAJourneyWaitsForThePlayer)
{
    // A part can be there and still lie above the screen; only with its bottom below the upper
    // edge is some of it seen.
    const auto isSeen = [&](const char* part) {
        return player.has(part) && player.find(part)->bounds(&application.stage()).bottom() > 0;
    };
    player.waitFor("MatchScheduleUi");
    // Keeps the curtain closed while the match kicks off.
    backend.misbehave({ .path = "user/GetUsers", .answerDelay = 4000 });
    visit(aFriend());
    player.follow("pass 190000");
    player.wait(2000);
    EXPECT_FALSE(player.has("MatchTop")) << "on the closed curtain";
    EXPECT_FALSE(isSeen("MatchProgress"));
    player.waitFor("lineupOpponent");
    player.wait(1000);
    EXPECT_TRUE(isSeen("MatchProgress"));
    // Both the own grounds and the pictures come late, so that the way home takes time and an
    // early curtain would be noticed.
    backend.misbehave({ .path = "grid/GetItemInstances", .answerDelay = 4000 });
    backend.misbehave({ .path = "static/*", .times = -1, .answerDelay = 2000 }); // what the match shows
    listen({ GuiDefines::INFO_CURTAIN_OPENS });
    player.tap("MatchProgress");
    player.waitFor("MatchTop");
    EXPECT_EQ(told(), "INFO_CURTAIN_OPENS") << "not before its stadium is seen";
    EXPECT_TRUE(core()->proxy<GridDataProxy>()->isOwnGrid());
}

TEST_F(Hud, aVisitDrawsTheCurtainAndOpensItAgain)
{
    // Files still loading from the start would mix into what the visit does to the curtain.
    player.waitUntil([&] { return isOwnHud() && AssetLoader::instance().numFilesLeft() == 0; });
    listen({ GuiDefines::INFO_FADE_OUT, GuiDefines::INFO_FADE_IN,
        GuiDefines::INFO_GRIDLOADER_FADE_OUT_COMPLETE });
    const auto grids = core()->proxy<GridDataProxy>();
    backend.misbehave({ .kind = Fault::DROP, .path = "static/lost.png", .times = -1 });
    AssetLoader::instance().load("static/lost.png", {}); // the curtain opens when it has failed once
    visit(aFriend());
    EXPECT_EQ(told(), "INFO_FADE_OUT");
    // The curtain is closed already, so a second change must not close it again.
    core()->send(UserDataDefines::INFO_CHANGING_CURRENT_USER); // once more
    EXPECT_EQ(told(), "");
    for (const auto gone : { "shop", "MoneyDisplay", "FriendList", "NpcButton" })
        EXPECT_FALSE(player.has(gone)) << gone;
    // Closing the dialog fades the view in, but the journey isn't over, so it is faded out again
    // and the HUD stays away.
    player.follow("send PopupDefines::INFO_MESSAGE_OCCURED InfoPopupVo {\"message\": \"Hello\"}");
    player.tap("GenericPopup/btnOk");
    EXPECT_EQ(told(), "INFO_FADE_IN, INFO_FADE_OUT") << "a dialog that closes over the curtain";
    for (const auto gone : { "shop", "MoneyDisplay", "FriendList", "NpcButton" })
        EXPECT_FALSE(player.has(gone)) << gone;
    ASSERT_TRUE(hears("INFO_FADE_IN"));
    EXPECT_EQ(told(), "INFO_FADE_IN, INFO_GRIDLOADER_FADE_OUT_COMPLETE");
    EXPECT_FALSE(grids->isOwnGrid());
    for (const auto hidden : { "shop", "lineup", "clubMag", "MoneyDisplay", "ProgressDisplay" })
        EXPECT_FALSE(player.has(hidden)) << hidden;
    EXPECT_TRUE(player.has("lineupOpponent"));
    EXPECT_EQ(text("teamName"), core()->proxy<TeamProxy>()->currentTeam()->name);

    // Another friend than before, whose club is taken away on the backend before the visit reads
    // it.
    const auto clubless = aFriend(1);
    backend.edit([&](localbackend::World& world) {
        world.players[clubless->id.toStdString()]["grid"]["team_id"] = nullptr;
    });
    visit(clubless);
    ASSERT_TRUE(hears("INFO_FADE_IN"));
    EXPECT_EQ(text("teamName"), "");
    // Without a club there is no lineup to show; a message comes instead.
    player.tap("lineupOpponent");
    EXPECT_FALSE(player.has("TeamLineupPopup"));
    player.tap("GenericPopup/btnOk");
    told();

    // At home all pictures are there already: nothing more is loaded that could tell of its end.
    player.tap("home");
    ASSERT_TRUE(hears("INFO_FADE_IN"));
    EXPECT_TRUE(isOwnHud());

    // Grounds that come when the curtain has opened already: the club changed once more meanwhile.
    told();
    visit(aFriend());
    ASSERT_TRUE(hears("INFO_FADE_IN"));
    // Changes the grid directly and not through CMD_CHANGE_CURRENT_USER, as a visit does.
    grids->changeCurrentGrid(user);
    ASSERT_TRUE(player.waitUntil([&] { return grids->isOwnGrid(); }));
    const QRectF screen(0, 0, 1366, 768);
    // A part can be there and still lie outside the screen, so its centre is checked.
    for (const auto part : { "shop", "clubMag", "MoneyDisplay", "ProgressDisplay" })
        EXPECT_TRUE(screen.contains(player.find(part)->bounds(&application.stage()).center())) << part;
}

TEST_F(Hud, soundAndMusicSwitchWhenTheBackendHasStoredIt)
{
    const auto music = player.find<Clip>("btnMusik/icon");
    EXPECT_EQ(music->currentLabel(), "music_on");
    for (const auto label : { "music_off", "music_on" }) {
        player.tap("btnMusik");
        EXPECT_TRUE(player.waitUntil([&] { return music->currentLabel() == label; })) << label;
    }

    // Off and on again before the answer.
    backend.misbehave({ .path = "user/UpdateUserSetting", .delay = 60'000 });
    // Both taps fall into the time in which the first request is held back.
    player.tap("btnMusik");
    player.tap("btnMusik");
    backend.behave();
    const auto saved = [&] {
        std::string values;
        for (const auto& request : backend.requests("user/UpdateUserSetting"))
            if (request.parameter("key") == "enable_music")
                values += request.parameter("value");
        return values;
    };
    // Off and on from the loop, then off and on again: no tap is lost or merged, and the order is
    // kept.
    EXPECT_TRUE(player.waitUntil([&] { return saved() == "0101"; })) << saved();
}

TEST_F(Hud, warnsOfALineupThatCantPlay)
{
    const auto badge = player.find<Clip>("Hud/lineup")->need("iconMc2");
    const auto team = core()->proxy<TeamProxy>()->myTeam();
    player.waitUntil([&] { return !team->members->isEmpty(); });
    const auto lineup = core()->proxy<LineUpProxy>()->getLineupByTeam(team);
    const auto warns = [&] {
        // Changes made directly on the objects don't show until this is sent.
        core()->send(TeamDefines::INFO_LINEUP_CHANGED, team);
        return badge->visible();
    };
    EXPECT_FALSE(warns());
    // Keeps the old amount for putting it back, so that the next warning has a cause of its own.
    const double contracts = std::exchange(user->contracts, 0);
    EXPECT_TRUE(warns());
    user->contracts = contracts;
    const auto last = lineup->players->items.back();
    lineup->players->items.pop_back();
    EXPECT_TRUE(warns());
    lineup->players->add(last);
    EXPECT_FALSE(warns());

    const auto lineups = core()->proxy<LineUpProxy>();
    // This time no message is sent by hand: saving the lineup has to lead to the warning.
    lineups->removePlayerFromZoneInstance(team, last);
    lineups->applyTempLineup();
    EXPECT_TRUE(player.waitUntil([&] { return badge->visible(); })) << "as soon as it is saved";
}

TEST_F(Hud, keepsItsCornersInEveryWindow)
{
    core()->send(NewsDefines::INFO_VIEWED_NEWS_SET, 3);
    EXPECT_EQ(text("newsCounter/counter"), "3");
    for (const QSizeF window : { QSizeF(960, 640), QSizeF(1024, 768), QSizeF(2560, 1440) }) {
        application.stage().resize(window);
        const QRectF screen(QPointF(), window);
        std::vector<QRectF> boxes;
        for (const auto part :
            { "Hud/crafting", "Hud/lineup", "Hud/teamManagement", "Hud/transfers", "Hud/shop", "Hud/btnHelp",
                "Hud/clubMag", "TeamStatus", "MoneyDisplay", "ProgressDisplay" }) {
            const QRectF box = player.find(part)->bounds(&application.stage());
            // Up to 4 pixels may stick out of the window.
            EXPECT_TRUE(screen.adjusted(-4, -4, 4, 4).contains(box)) << part << " at " << window.width();
            // The box is made 8 pixels smaller on each side, so a slight overlap of edges is
            // allowed. Only earlier boxes are in the list: each pair is compared once.
            for (const QRectF& other : boxes)
                EXPECT_FALSE(box.adjusted(8, 8, -8, -8).intersects(other))
                    << part << " at " << window.width();
            boxes.push_back(box);
        }
        core()->send(NewsDefines::INFO_VIEWED_NEWS_SET, 0);
        EXPECT_FALSE(player.has("newsCounter"));
    }
}

TEST_F(RunningGame, showsTheWayToTheNextLevelOnceTheLevelsAreKnown)
{
    // Set before enter(), as the levels are asked for on the way in.
    backend.misbehave({ .path = "game/GetLevelBalances", .delay = 8000 });
    enter();
    // Until then the player's own points serve as the goal.
    EXPECT_EQ(text("TeamStatus/levelProgress"), "7000/7000") << "they are still under way";
    EXPECT_TRUE(player.waitUntil([&] { return text("TeamStatus/levelProgress") == "7000/7800"; }));
}

TEST_F(FeatureTest, playersOfTheSocialNetworkCanLogOut)
{
    // Set before GuiMediator is registered, so it is in force when the buttons are built.
    LoginDefines::LOGIN_TYPE = LoginDefines::FACEBOOK_LOGIN;
    core->registerMediator(make<GuiMediator>(Ref<Container>(&stage)));
    listen({ FbDefines::CMD_FACEBOOK_USER_LOGOUT });
    player.tap("btnLogout");
    // The first tap brings up LogoutButton, which takes a moment.
    player.wait(400);
    player.tap("LogoutButton/btn");
    EXPECT_EQ(heard.size(), 1);
}
