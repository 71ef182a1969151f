/*
 * Ties the main module's command names to small command classes through one table, which
 * registration and removal share. The short ones pass straight on to MainProxy, which keeps the
 * state and sends the news of it. The others send further commands, talk to
 * CommunicatorRequestProxy or reach for the document that owns the run. What has to outlast a run,
 * such as a first time, is kept in the device's store and not in a command.
 */
#include "modules/main/MainCommands.h"

#include "Velmora.h"
#include "VelmoraApp.h"
#include "common/adjustTracking/AdjustModule.h"
#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorEventDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/logging/Logger.h"
#include "common/utils/DataUtil.h"
#include "modules/contracts/ContractsDefines.h"
#include "modules/gameservices/GameServicesDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/main/BackKeyMediator.h"
#include "modules/main/MainApplicationMediator.h"
#include "modules/main/MainDefines.h"
#include "modules/main/MainProxy.h"
#include "modules/main/MockDefines.h"
#include "modules/payment/PaymentDefines.h"
#include "modules/popups/Messages.h"
#include "runtime/locale/Texts.h"

namespace {

class SetVersionOutdatedCommand : public Command {
public:
    // Each execution sends INFO_VERSION_OUTDATED anew, and no command in this table takes the mark
    // back.
    void execute(const Notification&) override { find<MainProxy>()->setVersionOutdated(true); }
};

using SetGenericBackendErrorCommand = Calls<&MainProxy::genericBackendErrorOccured>;

class HanldeApplicatinReadyCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // The log entry is written first, so it stands ahead of whatever the listeners of
        // INFO_APP_READY_CHANGED do.
        Logger::info(*this, { CommunicatorEventDefines::BOOTSTRAP_APP_READY });
        find<MainProxy>()->setAppReady(true);
    }
};

// The back key

class AddAndroidKeyboardHandlerCommand : public Command {
public:
    void execute(const Notification&) override { core()->registerMediator(make<BackKeyMediator>()); }
};

using AddReturnBtnSignalCommand = Calls<&MainProxy::addReturnSignal>;
using SpliceNextReturnBtnSignalCommand = Calls<&MainProxy::spliceSignal>;

// First times, each told once for as long as the game is installed

/// The key says on the device that it has happened, the token tells the attribution service.
template <const char* const& KEY, const QString& TOKEN> class FirstTimeCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // On the first purchase, for example, the store gives null for the key, so "true" is
        // stored and the token is sent; on the second it gives "true" and nothing happens. While
        // USE_ADJUST is off the key isn't written either, so a first time that passes then can
        // still be told later.
        if (!MainDefines::USE_ADJUST || !DataUtil::getItem(KEY).isNull())
            return;
        // The event goes out whether or not the key could be stored.
        DataUtil::setItemIfPossible(KEY, "true");
        send(AdjustDefines::CMD_TRACK_EVENT, make<EventTrackVo>(TOKEN));
    }
};

using CheckFirstAppStartCommand
    = FirstTimeCommand<MainDefines::FIRST_APP_RUN_KEY, AdjustDefines::FIRST_OPEN_APP_TRACK>;
using CheckFirstFBConntectCommand
    = FirstTimeCommand<MainDefines::FIRST_FB_CONNECT_KEY, AdjustDefines::FIRST_FB_CONNECT_TRACK>;
using CheckFirstPurchaseCommand
    = FirstTimeCommand<MainDefines::FIRST_PURCHASE_KEY, AdjustDefines::FIRST_PURCHASE_TRACK>;

// From the start to the next

class StartGameCommand : public Command {
public:
    // The order of the steps counts: the channel's events are enabled before INFO_GAME_STARTED
    // goes out, and the fade-in is sent last, after contracts, payment and the request for
    // asynchronous events.
    void execute(const Notification&) override
    {
        const auto channel = find<CommunicatorRequestProxy>();
        channel->enableEvents();
        send(MainDefines::INFO_GAME_STARTED);
        send(ContractsDefines::CMD_SET_CONTRACTS_PACKAGES);
        send(PaymentDefines::CMD_PAYMENT_REQUIRED);
        // A compile-time switch that is off, so neither command is sent; with it on, test mode is
        // enabled before the box is asked for.
        if (MockDefines::MOCK_RATING_BOX) {
            send(GameServicesDefines::CMD_ENABLE_TEST_MODE);
            send(GameServicesDefines::CMD_SHOW_RATING_BOX);
        }
        channel->sendRequest(make<RequestVo>(CommunicatorApiDefines::GET_ASYNC_EVENTS));
        send(GuiDefines::INFO_FADE_IN);
    }
};

/// Tells the player of the reconnect, then tries.
class HandleConnectionCheckCommand : public Command {
public:
    // Only books the first of three steps: tellPlayer runs on a later frame, and retry follows
    // 1000 ms after that. The pause is thus counted from the message and not from the command.
    void execute(const Notification&) override
    {
        Clock::get().onFrame(this, &HandleConnectionCheckCommand::tellPlayer);
    }

private:
    void tellPlayer()
    {
        constexpr double PAUSE = 1000; // ms
        // A frame handler is called again on every frame until it is taken off. Left on, it would
        // show the message and book another retry each time.
        Clock::get().offFrame(this, &HandleConnectionCheckCommand::tellPlayer);
        askToWait(*this, _("Verbindung wird wiederhergestellt"));
        Clock::get().after(PAUSE, { this, &HandleConnectionCheckCommand::retry });
    }

    void retry() { find<CommunicatorRequestProxy>()->retryLastRequest(); }
};

/// Starts anew in the same process.
class HandleApplicationReloadCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // The document is fetched before anything ends, because the way to it leads through the
        // mediator and application of the run that endRun closes. The old run must be over before
        // construct begins the next.
        const auto document
            = find<MainApplicationMediator>()->module()->application()->parent().as<Velmora>();
        document->endRun();
        document->construct();
    }
};

// Both functions below read this table, so a new command needs its class above and one row here,
// and is then removed as well.
constexpr CommandRow COMMANDS[] {
    { MainDefines::CMD_SET_VERSION_OUTDATED, command<SetVersionOutdatedCommand> },
    { MainDefines::CMD_GENERIC_BACKEND_ERROR, command<SetGenericBackendErrorCommand> },
    { MainDefines::CMD_ADD_ANDROID_KEYBOARD_HANDLER, command<AddAndroidKeyboardHandlerCommand> },
    { MainDefines::CMD_ADD_RETURN_BTN_SIGNAL, command<AddReturnBtnSignalCommand> },
    { MainDefines::CMD_SPLICE_RETURN_BTN_SIGNAL, command<SpliceNextReturnBtnSignalCommand> },
    { MainDefines::CMD_CHECK_FIRST_APP_START, command<CheckFirstAppStartCommand> },
    { MainDefines::CMD_CHECK_FIRST_FB_CONNECT, command<CheckFirstFBConntectCommand> },
    { MainDefines::CMD_CHECK_FIRST_PURCHASE, command<CheckFirstPurchaseCommand> },
    { MainDefines::CMD_START_GAME, command<StartGameCommand> },
    { MainDefines::CMD_HANDLE_APPLICATION_READY, command<HanldeApplicatinReadyCommand> },
    { MainDefines::CMD_HANDLE_APPLICATION_RELOAD, command<HandleApplicationReloadCommand> },
    { MainDefines::CMD_HANDLE_CONNECTION_CHECK, command<HandleConnectionCheckCommand> },
};

} // namespace

void registerMainCommands(Core& core) { core.registerCommands(COMMANDS); }
void removeMainCommands(Core& core) { core.removeCommands(COMMANDS); }
