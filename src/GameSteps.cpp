#include "GameSteps.h"

#include "common/communicator2/CommunicatorEventProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/timer/SuperTimerProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/Main.h"
#include "modules/main/MainDefines.h"
#include "modules/main/MainProxy.h"
#include "runtime/data/Json.h"
#include "runtime/net/UrlLoader.h"
#include "runtime/time/Background.h"
#include "runtime/time/Clock.h"

namespace {

/// "NOTIFICATION", "NOTIFICATION JSON" or "NOTIFICATION RECORD JSON".
void sendFromStep(const QString& step)
{
    const QString record = step.section(' ', 1, 1);
    const bool isRecord = !record.isEmpty() && record.front().isUpper();
    const QString json = step.section(' ', isRecord ? 2 : 1);
    Value body = json.isEmpty() ? Value() : readJson(json);
    if (isRecord) {
        const Class* type = Class::named(record);
        if (!type)
            throw ArgumentError("there is no record \"" + record + "\"");
        const Value filled = type->make();
        ConventionMapper().mapData(filled, body);
        body = filled;
    }
    Core::get(Main::NAME)->send(step.section(' ', 0, 0), body);
}

/// "NAME JSON": as if the backend had told it.
void tellEvent(const QString& step)
{
    const auto events = Core::get(Main::NAME)->proxy<CommunicatorEventProxy>();
    events->handleEvent(step.section(' ', 0, 0), step.section(' ', 1));
}

/// Lets milliseconds pass at once, here and at the local backend.
void passTime(Driver& player, const QString& milliseconds)
{
    const auto core = Core::get(Main::NAME);
    const auto clock = core->proxy<SuperTimerProxy>();
    // An answer may tell the new time before the shift is confirmed: it counts once.
    const double shifted = clock->serverTime() - Clock::get().now() + milliseconds.toDouble();
    const auto loader = make<UrlLoader>();
    loader->load(core->proxy<FlashVarsProxy>()->getValue("baseUrl").to<QString>()
        + "control/clock?shift=" + milliseconds);
    player.waitUntil([&] { return !loader->isLoading(); });
    if (loader->status() != 200)
        throw Error("the backend keeps its own time: it needs the option --control yes");
    clock->adjustTime(Clock::get().now() + shifted);
}

/// Waits until the game is seen.
void waitForGame(Driver& player)
{
    const auto core = Core::get(Main::NAME);
    player.waitUntil(
        [&] { return core->hasProxy(MainProxy::NAME) && core->proxy<MainProxy>()->flashReady(); });
    if (!core->hasProxy("GridDataProxy")) // which begins the game with the grid's first content
        core->send(GridDataDefines::INFO_GRID_CONTENT_CHANGED);
    player.waitFor(Main::NAME);
}

/// Takes the welcome's offer to play at once.
void enterGame(Driver& player)
{
    player.tapSoon("btnPlaynow");
    waitForGame(player);
}

/// As if the player had closed the game, once all is answered, and opened it again.
void restart(Driver& player)
{
    player.waitUntil([] { return background::Awaited::count() == 0; });
    Core::get(Main::NAME)->send(MainDefines::CMD_HANDLE_APPLICATION_RELOAD);
    waitForGame(player);
}

} // namespace

void addGameSteps(Driver& player)
{
    player.addStep("enter", [&](const QString&) { enterGame(player); });
    player.addStep("restart", [&](const QString&) { restart(player); });
    player.addStep("send", &sendFromStep);
    player.addStep("event", &tellEvent);
    player.addStep("pass", [&](const QString& milliseconds) { passTime(player, milliseconds); });
}
