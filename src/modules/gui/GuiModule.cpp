/*
 * Connects the HUD's proxies, mediators and commands with the application's core. The module hands
 * out a startup and a cleanup command; the startup command gets the module as its notification's
 * body and registers proxies first, then mediators, then two tables. One table ties notifications
 * to methods of a proxy, the other ties events of the backend to a notification and the command
 * that takes it. From there RewardProxy and InventationProxy do the work and send the results on
 * as notifications.
 */
#include "modules/gui/GuiModule.h"

#include "common/communicator2/TakesEvent.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/model/InventationProxy.h"
#include "modules/gui/model/KeyboardProxy.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/gui/view/DailyLoginMediator.h"
#include "modules/gui/view/GridLoaderMediator.h"
#include "modules/gui/view/GuiMediator.h"
#include "modules/gui/view/RewardMediator.h"
#include "modules/gui/view/StatusMediator.h"
#include "modules/gui/view/WebviewMediator.h"
#include "modules/popups/view/PopupMediator.h"

namespace {

using GuiRewardRecivedCommand = Calls<&RewardProxy::addReward>;
using GuiRewardCollectedCommand = Calls<&RewardProxy::collectReward>;
using CollectDailyLoginBonusCommand = Calls<&RewardProxy::collectDailyReward>;
using GuiLoadUserInventationsCommand = Calls<&InventationProxy::loadUserInventations>;
using HandleRewardRecievedCommand = TakesEvent<&RewardProxy::addRawReward>;
using HandleLootRewardRecievedCommand = TakesEvent<&RewardProxy::addRawLootReward>;

// Takes one record, new or changed, and then counts anew: updateJoined has to come last to see
// what the record changed.
class UpdateInventationCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto inventations = find<InventationProxy>();
        inventations->updateInventation(notification.bodyAs<EventVo>()->values);
        inventations->updateJoined();
    }
};

// The body isn't read. That the event comes is enough, and it can only open the popup, not close
// it.
class SetBonusPopupVisibilityCommand : public Command {
public:
    void execute(const Notification&) override { find<InventationProxy>()->setBonusPopupVisible(true); }
};

constexpr CommandRow COMMANDS[] {
    { GuiDefines::CMD_REWARD_RECIEVED, command<GuiRewardRecivedCommand> },
    { GuiDefines::CMD_REWARD_COLLECTED, command<GuiRewardCollectedCommand> },
    // Invitations and the bonus of the day
    { GuiDefines::CMD_LOAD_USER_INVENTATIONS, command<GuiLoadUserInventationsCommand> },
    { GuiDefines::CMD_COLLECT_DAILY_REWARD, command<CollectDailyLoginBonusCommand> },
};

// A created and an updated invitation share one notification and command, because
// updateInventation makes the record if its id is new and otherwise fills the one that is there.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::REWARD_RECIEVED, GuiDefines::CMD_HANDLE_REWARD_RECIEVED,
        command<HandleRewardRecievedCommand> },
    { CommunicatorEventDefines::LOOT_REWARD_RECIEVED, GuiDefines::CMD_HANDLE_LOOT_REWARD_RECIEVED,
        command<HandleLootRewardRecievedCommand> },
    { CommunicatorEventDefines::BONUS_CREATED, GuiDefines::CMD_UPDATE_INVENTATION,
        command<UpdateInventationCommand> },
    { CommunicatorEventDefines::BONUS_UPDATED, GuiDefines::CMD_UPDATE_INVENTATION,
        command<UpdateInventationCommand> },
    { CommunicatorEventDefines::BONUS_OPEN_POPUP, GuiDefines::CMD_SET_BONUS_POPUP_VISIBILITY,
        command<SetBonusPopupVisibilityCommand> },
};

class GuiStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto core = this->core();
        const auto module = notification.bodyAs<GuiModule>();
        // Proxies come before the mediators, so that these can find them as soon as they are
        // registered.
        core->registerProxy(make<RewardProxy>());
        // If the module has no stage yet, the proxy is registered without a source and hears no
        // keys.
        core->registerProxy(make<KeyboardProxy>(module->stage()));
        core->registerProxy(make<InventationProxy>());
        core->registerMediator(make<GuiMediator>(module));
        core->registerMediator(make<StatusMediator>(module)); // above the buttons
        core->registerMediator(make<RewardMediator>(module, module->container));
        core->registerMediator(make<GridLoaderMediator>(module));
        core->registerMediator(make<DailyLoginMediator>());
        // PopupMediator isn't registered here, so it has to be in the core before this command
        // runs.
        core->mediator<PopupMediator>()->mapMediator<WebviewMediator>(GuiDefines::INFO_WEBVIEW_REQUIRED);
        core->registerCommands(COMMANDS);
        registerServerEvents(*core, EVENTS);
    }
};

class GuiCleanupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto core = this->core();
        for (const auto name : { GuiMediator::NAME, DailyLoginMediator::NAME })
            core->removeMediator(name);
        for (const auto name : { GuiDefines::CMD_REWARD_RECIEVED, GuiDefines::CMD_COLLECT_DAILY_REWARD })
            core->removeCommand(name);
    }
};

} // namespace

const Class* GuiModule::getStartupCommand() const { return &Class::of<GuiStartupCommand>(); }
const Class* GuiModule::getCleanupCommand() const { return &Class::of<GuiCleanupCommand>(); }
