/*
 * Connects the bets to the rest of the program. The dialogs send commands that end in BetProxy,
 * the server's events reach its updateBet, and two notifications open the dialogs through
 * PopupMediator. The startup command sets all this up and asks for the player's bets.
 */
#include "modules/bet/BetModule.h"

#include "common/communicator2/TakesEvent.h"
#include "modules/bet/BetDefines.h"
#include "modules/bet/model/BetProxy.h"
#include "modules/bet/notifications/BetResultNotificationVo.h"
#include "modules/bet/view/BetMediator.h"
#include "modules/bet/view/BetResultMediator.h"
#include "modules/popups/view/PopupMediator.h"

namespace {

// Only changes the guess of a bet that isn't placed yet; premium money in the wish plays no part
// here.
class SetBetResultCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto wish = notification.bodyAs<BetResultNotificationVo>();
        find<BetProxy>()->updateBetResult(wish->bet, wish->teamAResult, wish->teamBResult);
    }
};

class ConfirmBetCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto wish = notification.bodyAs<BetResultNotificationVo>();
        const auto bets = find<BetProxy>();
        // The kick-off is checked at this last moment because time passes while the dialog or the
        // question about premium money is open. The player is told by comesTooLate itself.
        if (!bets->comesTooLate(*wish->bet))
            bets->placeBet(wish->bet, wish->teamAResult, wish->teamBResult, wish->withPremiumMoney);
    }
};

using UpdateBetCommand = TakesEvent<&BetProxy::updateBet>;
using CollectBetRewardsCommand = Calls<&BetProxy::collectBetRewards>;

constexpr CommandRow COMMANDS[] {
    { BetDefines::CMD_CHANGE_BET_RESULT, command<SetBetResultCommand> },
    { BetDefines::CMD_CONFIRM_BET, command<ConfirmBetCommand> },
    { BetDefines::CMD_COLLECT_BET_REWARD, command<CollectBetRewardsCommand> },
};

// The three outcomes share one command, as updateBet judges a bet by its record and not by the
// event.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::BET_LOST, BetDefines::CMD_RESET_BET, command<UpdateBetCommand> },
    { CommunicatorEventDefines::BET_TENDENCE_WON, BetDefines::CMD_RESET_BET, command<UpdateBetCommand> },
    { CommunicatorEventDefines::BET_WON, BetDefines::CMD_RESET_BET, command<UpdateBetCommand> },
};

class BetStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto core = this->core();
        // Comes first, since loadMyBets below already looks the proxy up.
        core->registerProxy(make<BetProxy>());
        const auto popups = find<PopupMediator>();
        popups->mapMediator<BetMediator>(BetDefines::INFO_BET_STATUS_REQUIRED);
        popups->mapMediator<BetResultMediator>(BetDefines::INFO_BET_RESULT_REQUIRED);
        find<BetProxy>()->loadMyBets();
        core->registerCommands(COMMANDS);
        registerServerEvents(*core, EVENTS);
    }
};

} // namespace

const Class* BetModule::getStartupCommand() const { return &Class::of<BetStartupCommand>(); }
