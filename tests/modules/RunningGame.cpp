/*
 * Runs the whole game in one process against a local backend, on a clock that the tests move. The
 * constructor starts the backend and points the game's parameters to it, `start` builds the game,
 * and `enter` also follows the steps into it. While a test waits, time passes in small steps so
 * that answers and frames can take turns. The destructor clears what is shared by the process or
 * stored, so that the next test begins afresh.
 */
#include "modules/RunningGame.h"

#include "GameSteps.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/utils/DataUtil.h"
#include "isoengine/IsoEngineDefines.h"
#include "modules/main/Main.h"
#include "modules/main/MainProxy.h"
#include "runtime/data/Json.h"
#include "runtime/device/Extensions.h"
#include "runtime/files/Files.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Clock.h"
#include "ui/assets/AssetLoader.h"

namespace {

constexpr auto SECRET = "0123456789abcdefghijklmnopqrstuv";

/// As on a phone: stadiums come over many frames, between which everything else goes on.
void placeSlowly()
{
    // Static, so that the same observer is passed however often this is called, which is once for
    // each step of `wait`.
    static const Core::Observer placing = [](const Notification&) { Clock::get().spend(4); };
    if (Core::has(Main::NAME)) // each reload has its own
        Core::get(Main::NAME)->observe(IsoEngineDefines::CMD_ADD_OBJECT, placing);
}

} // namespace

void PlayerInNoHurry::wait(double milliseconds)
{
    constexpr int STEP = 10;
    // The last step may be shorter: 25 ms pass as 10, 10 and 5.
    for (double passed = 0; passed < milliseconds; passed += STEP) {
        placeSlowly();
        SharedTime::receive();
        Clock::get().advance(std::min<double>(STEP, milliseconds - passed));
    }
}

RunningGame::RunningGame(const std::string& world)
    : backend({ .content = { BUILD_DIR "/content/server" },
        .world = world,
        .secret = SECRET,
        .isControlled = true })
{
    backend.start();
    // The game must have the same secret as the backend above.
    MainDefines::APP_SECRET = SECRET;
    application.descriptor = { "1.2.3", "de en es fr" };
    // Asked only after the backend has started.
    const auto baseUrl = QString::fromStdString(backend.baseUrl());
    application.launchParameters = { { "baseUrl", baseUrl }, { "graphUrl", baseUrl + "v2.1" },
        { "apiBaseURL", QString::fromStdString(backend.apiBaseUrl()) },
        { "rssFeed", baseUrl + "news/feed?channel=dorf" } };
    Extensions::get().billing
        = make<SimulatedBilling>(readJson(readFile(SOURCE_DIR "/localbackend/store.json")).as<List<>>());
}

RunningGame::~RunningGame()
{
    // A test may end without having started the game.
    if (document)
        document->endRun();
    Extensions::get().billing = make<BillingExtension>();
    Texts::get().setDomain({}); // other tests see the texts of the code
    AssetLoader::instance().restoreDefaults();
    application.launchParameters.clear();
    MainDefines::DEVICE_ID = {};
    for (const auto key :
        { MainDefines::DEVICE_ID_NAME, MainDefines::LOCALE_STORED_USER_DATA, MainDefines::FIRST_APP_RUN_KEY })
        DataUtil::removeItem(key);
}

void RunningGame::enter()
{
    // The steps must be known to the player before "enter" can be followed.
    start();
    addGameSteps(player);
    player.follow("enter");
}

void RunningGame::start()
{
    // Kept before it is constructed, so that the destructor can end the run even if `construct`
    // throws.
    document = make<Velmora>();
    document->construct();
}

void RunningGame::playNow() { player.tapSoon("btnPlaynow"); }

QString RunningGame::text(const QString& path)
{
    // A missing field and an empty one give the same result, so callers can't tell them apart.
    return player.has(path) ? player.find<TextField>(path)->text() : QString();
}

bool RunningGame::isReady()
{
    const auto main = core()->proxy<MainProxy>();
    return main && main->flashReady();
}

// `isReady` comes first, so the grid is not asked before the main proxy exists and is ready.
bool RunningGame::hasGrounds() { return isReady() && core()->proxy<GridItemInstanceProxy>()->isComplete(); }
