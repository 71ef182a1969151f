/*
 * Starts the whole game, reloads it and breaks it in several ways, to see that the player ends up
 * in a ready game or learns why not. The fixture signs in a new player through the button of the
 * login and waits until the modules are ready, which comes before the stadium is shown: the game
 * itself begins with the first content of the grid. A reload replaces the core, the layers and the
 * document's contents, so later checks fetch them anew. Tests that throw on purpose announce the
 * mistakes they expect.
 */
#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/griddata/GridDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "modules/RunningGame.h"
#include "modules/contracts/ContractsDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/IsoEngineModuleMediator.h"
#include "modules/main/Main.h"
#include "modules/main/MainProxy.h"
#include "modules/payment/PaymentDefines.h"
#include "modules/popups/GpuPopupHelper.h"
#include "modules/popups/view/PopupMediator.h"
#include "runtime/display/Sprite.h"
#include "runtime/files/Files.h"
#include "runtime/gpu/Layer.h"
#include "runtime/gpu/Quad.h"
#include "runtime/locale/Texts.h"
#include "support/MovedFolder.h"

namespace {

struct BrokenCommand : Command {
    void execute(const Notification&) override { throw Error("on purpose"); }
};

struct Start : RunningGame {
    QString playerId() { return core()->proxy<UserDataProxy>()->myUser()->id; }
    /// As a new player, until all modules have started.
    void signIn()
    {
        start();
        playNow();
        // Throws instead of asserting, since a failed assertion would only leave this method and
        // let the test go on with half a game.
        if (!player.waitUntil([&] { return isReady(); }))
            throw Error("the start doesn't end");
    }
    void reload() { core()->send(MainDefines::CMD_HANDLE_APPLICATION_RELOAD); }
    QString message() { return text("message"); }
};

} // namespace

TEST_F(Start, aNewPlayerSignsInAndIsBackAfterAReload)
{
    signIn();
    const QString id = playerId();
    EXPECT_FALSE(id.isEmpty());
    EXPECT_EQ(MainDefines::VERSION, MainDefines::DACH_VERSION);
    EXPECT_EQ(backend.requests("i18n/*").size(), 1u);

    reload();
    // The reload takes effect within the send, so the old game is already gone here. The player
    // then comes back without tapping the login again.
    EXPECT_FALSE(isReady());
    ASSERT_TRUE(player.waitUntil([&] { return isReady(); }));
    EXPECT_EQ(playerId(), id);
}

TEST_F(Start, theGameBeginsOnceWithTheFirstSightOfTheGrid)
{
    signIn();
    // Being signed in isn't enough: the progress bar stays and the game isn't on the stage until
    // the grid has content.
    EXPECT_TRUE(player.has("loaderProgressBar"));
    EXPECT_FALSE(player.has("Main"));
    // Has to be set before the grid is announced, because the start runs within that send.
    core()->proxy<FlashVarsProxy>()->data().as<Dict>()->set("firstRun", "1");
    listen({ MainDefines::CMD_START_GAME, MainDefines::INFO_GAME_STARTED,
        ContractsDefines::CMD_SET_CONTRACTS_PACKAGES, PaymentDefines::CMD_PAYMENT_REQUIRED,
        GuiDefines::INFO_FADE_IN, GameDataDefines::CMD_TRACK_FEATURE_USAGE,
        CommunicatorDefines::CMD_START_ASYNC_UPDATES });
    // The second notification must add nothing to the list compared below, as the game begins only
    // once.
    for (int i = 0; i < 2; ++i)
        core()->send(GridDataDefines::INFO_GRID_CONTENT_CHANGED);
    // The command that starts the game runs before it is heard of here.
    EXPECT_EQ(heard.join(' '),
        "INFO_GAME_STARTED CMD_SET_CONTRACTS_PACKAGES CMD_PAYMENT_REQUIRED INFO_FADE_IN CMD_START_GAME "
        "CMD_TRACK_FEATURE_USAGE CMD_START_ASYNC_UPDATES");
    EXPECT_FALSE(player.has("loaderProgressBar"));
    EXPECT_TRUE(player.has("Main"));
    EXPECT_EQ(Clock::get().frameRate(), 60);
    // A second request for events shows that the updates go on after the first answer.
    EXPECT_TRUE(player.waitUntil(
        [&] { return backend.requests(CommunicatorApiDefines::GET_ASYNC_EVENTS).size() == 2; }));
}

TEST_F(Start, theEngineKnowsTheScreenAndTheGamesColours)
{
    signIn();
    const auto ui = core()->mediator<IsoEngineModuleMediator>()->isoEngine()->ui;
    EXPECT_EQ(ui->size(), QSizeF(1366, 768));
    const auto options = core()->proxy<IsoEngineProxy>()->options();
    EXPECT_EQ(options->highlightColorFreeCell, 0xB2F144u);
    QStringList modes;
    core()->observe(IsoEngineDefines::CMD_SET_ACTION_MODE,
        [&](const Notification& notification) { modes << notification.body.toString(); });
    // Only the action that is a dictionary with a name reaches the engine. The plain text must be
    // passed over without a failure, so one mode is heard.
    for (const Value& action : { Value(make<Dict>(Dict { { "name", "moveAction" } })), Value("text") })
        core()->send("GridActionsProxy::INFO_CURRENT_ACTION_MODE_CHANGED", action);
    EXPECT_EQ(modes, QStringList("moveAction"));

    // Moved away from its place first, so that the reset has something to put right.
    ui->zoomContainer->setPosition(0, 0);
    application.stage().resize({ 1000, 600 });
    EXPECT_EQ(ui->size(), QSizeF(1000, 600));
    core()->send(GuiDefines::INFO_RESET_SIZE);
    player.wait(600);
    // Half of the new width of 1000: the container is back in the middle. The wait before it
    // leaves time for the movement.
    EXPECT_EQ(ui->zoomContainer->x(), 500);
}

TEST_F(Start, fingersOnTheStadiumKeepTheRestOutOfReachUntilTheyLetGo)
{
    signIn();
    core()->send(GridDataDefines::INFO_GRID_CONTENT_CHANGED);
    // Covers the point pressed below, so that the finger meets something on the layer of the
    // stadium.
    gpu::Layer::current()->root()->add(make<gpu::Quad>(1000, 700));
    const auto classic = document->childAt(0).as<Container>();
    application.input().press({ 500, 300 });
    EXPECT_FALSE(classic->pointerChildren());
    application.input().release({ 500, 300 });
    EXPECT_TRUE(classic->pointerChildren());
    // This press never gets its release. Unless the return to the program counted as letting go,
    // the classic part would stay out of reach.
    application.input().press({ 500, 300 });
    application.activate(false); // whoever comes back has let go
    application.activate(true);
    EXPECT_TRUE(classic->pointerChildren());
}

TEST_F(Start, fiftyReloadsLeaveOneOfEverything)
{
    signIn();
    for (int i = 0; i < 50; ++i) {
        // Weak references don't keep the old parts alive themselves, so one that still holds after
        // the reload is kept by something else. Their order gives the number in the message: part
        // 1, for instance, is the main proxy.
        const std::vector<Weak<Object>> former { core(), core()->proxy<MainProxy>(),
            core()->proxy<UserDataProxy>(), core()->mediator<PopupMediator>(), document->childAt(0),
            gpu::Layer::current(), gpu::Layer::current()->root() };
        backend.forgetRequests();
        reload();
        ASSERT_TRUE(player.waitUntil([&] { return isReady(); })) << i;
        for (size_t part = 0; part < former.size(); ++part)
            ASSERT_FALSE(former[part]) << "reload " << i << " keeps part " << part;
        // Exactly one sign-in per reload. A former run that still answered would add another.
        ASSERT_EQ(backend.requests("auth/Device").size(), 1u);
        ASSERT_EQ(application.stage().size(), 1);
    }
    application.pressKey(KeyEvent::BACK, 0);
    // Had listeners of former runs survived, the key would have opened more than one question.
    EXPECT_EQ(core()->proxy<MainProxy>()->returnSignalsLength(), 1); // one question
    EXPECT_TRUE(player.waitUntil([] { return GpuPopupHelper::fontName != GpuPopupHelper::FONT_NOT_LOADED; }));
}

TEST_F(Start, aRunThatCantEndProperlyIsFollowedByANewOne)
{
    // Fails twice on its way out: when it leaves the stage and when it is disposed of.
    struct Broken : Sprite {
        Broken()
        {
            on(REMOVED_FROM_STAGE, [] { throw Error("on purpose"); });
        }
        void dispose() override { throw Error("on purpose"); }
    };
    signIn();
    // One of them goes into each of three places: the layer of the stadium, the document and the
    // stage itself. The clean-up must get past all of them.
    gpu::Layer::current()->root()->add(make<Broken>());
    document->add(make<Broken>());
    application.stage().add(make<Broken>());
    const ExpectedMistakes mistakes;
    // The command that cleans up fails too, so the reload can't rely on it having finished.
    core()->registerCommand<BrokenCommand>("cmdCleanup@Main");
    reload();
    // Only the document of the new run is left. The broken sprite put directly on the stage is
    // gone as well.
    EXPECT_EQ(application.stage().size(), 1);
    EXPECT_TRUE(player.waitUntil([&] { return isReady(); }));
    EXPECT_EQ(message(), "");
}

/// The player is told once that something is wrong.
TEST_F(Start, aFullDiskKeepsNobodyFromPlaying)
{
    const QString file = pathInside(Folder::User, "full");
    writeFile(file, "");
    const MovedFolder full(Folder::User, file); // nothing can be written below a file
    const ExpectedMistakes mistakes;
    start();
    playNow();
    ASSERT_TRUE(player.waitUntil([&] { return !message().isEmpty(); }));
    // The message names the place that couldn't be written, below the file that stands where a
    // folder should be.
    EXPECT_THAT(message().toStdString(), testing::HasSubstr("full/Velmora/secrets"));
    player.tap("btnOk");
    EXPECT_TRUE(player.waitUntil([&] { return isReady(); }));
    // Later attempts to write fail as well, and this wait would let their messages show up.
    player.wait(500);
    EXPECT_EQ(message(), "");
}

/// A patient player confirms each message. Whatever the backend does, that leads into the game or to a reason
/// why not.
TEST_F(Start, aBadConnectionEndsInTheGameOrInAMessage)
{
    const auto isKnown = [](const QString& message) {
        return message == _("Du hast keine Internetverbindung! Bitte prüfe deinen Netzwerkstatus.")
            || message == _("Verbindung wird wiederhergestellt")
            || message == _("unknwon error! Please Reload");
    };
    for (const Fault& fault : {
             Fault { .kind = Fault::DROP, .times = -1, .every = 3 },
             Fault { .kind = Fault::NONE, .times = -1, .delay = 200 },
             Fault { .kind = Fault::CUT_SHORT, .times = -1, .every = 3 },
             Fault { .kind = Fault::NOT_JSON, .times = -1, .every = 3 },
             Fault { .kind = Fault::STATUS_500, .times = -1, .every = 3 },
         }) {
        SCOPED_TRACE(fault.kind);
        // The fault holds for the whole start, until behave() ends it after the round.
        backend.misbehave(fault);
        start();
        const bool arrived = player.waitUntil(
            [&] {
                // A message that isn't expected is noted as a failure, but the round goes on, so
                // that the log also tells whether the player arrived.
                if (const QString told = message(); !told.isEmpty() && !isKnown(told))
                    ADD_FAILURE() << told.toStdString();
                // The login button is tapped as well as the one of the messages, because a failure
                // can lead back to the login.
                for (const auto button : { "btnOk", "btnPlaynow" })
                    if (player.has(button))
                        player.tap(button);
                return isReady();
            },
            120'000);
        EXPECT_TRUE(arrived) << message().toStdString();
        backend.behave();
        // The run is ended only after the backend behaves again, and the document is let go so
        // that the next fault meets a new start.
        document->endRun();
        document = nullptr;
    }
}
