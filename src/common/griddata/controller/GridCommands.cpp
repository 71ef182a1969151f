/*
 * Turns notifications about the grid into calls on its proxies. Four of the commands move an
 * item's state on: to the next one, to a chosen one, to an early finish, or onwards after a
 * timeout. The fifth swaps the grid on the screen. The commands keep nothing between calls; what
 * they need comes in the notification's body.
 */
#include "common/griddata/controller/GridCommands.h"

#include "common/griddata/GridDataDefines.h"
#include "common/griddata/controller/eventhandler/GridEventHandlers.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/griddata/model/vo/GridDataQueuedActionVO.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataVO.h"
#include "modules/team/TeamDefines.h"
#include "runtime/mvc/Core.h"

namespace {

class SetItemInstanceNextStateCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<GridItemInstanceProxy>()->setNextState(notification.bodyAs<GameItemInstanceVO>());
    }
};

class SelectItemInstanceNextStateCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // The body is a list in a fixed order: the item instance first, then the state chosen for
        // it.
        const auto choice = notification.bodyAs<AnyList>();
        find<GridItemInstanceProxy>()->setSelectedState(
            choice->get(0).as<GameItemInstanceVO>(), choice->get(1).as<StateVo>());
    }
};

class FinishItemInstanceStateCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto action = notification.bodyAs<GridActionNotificationVo>();
        find<GridItemInstanceProxy>()->finishCurrentState(action->itemInstance, action->withPremiumMoney);
    }
};

class HandleStateTimeoutCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto ended = notification.bodyAs<StateInstanceVo>();
        // A state holds its item only weakly, so the lock is empty once the item is gone, and the
        // timeout then does nothing.
        const auto instance = ended->target.lock();
        if (instance && instance->stateInstance == ended) // else something else has ended it meanwhile
            find<GridItemInstanceProxy>()->setNextState(instance);
    }
};

class ChangeGridCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // Done before the request goes out, not when the answer comes.
        // GridItemInstanceProxy::clear flushes again then, but only the timers of states and
        // items.
        find<SuperTimerProxy>()
            ->flushTimers<GridVO, GameItemInstanceVO, StateInstanceVo, GridDataQueuedActionVO, ActivityVO>();
        // The notification goes out once the new grid is set. It isn't sent if the answer is the
        // grid already shown.
        find<GridDataProxy>()->changeCurrentGrid(
            notification.bodyAs<UserDataVO>(), TeamDefines::CMD_CHANGE_CURRENT_TEAM);
    }
};

constexpr CommandRow COMMANDS[] {
    { GridDataDefines::CMD_SET_ITEM_INSTANCE_NEXT_STATE, command<SetItemInstanceNextStateCommand> },
    { GridDataDefines::CMD_SELECT_ITEM_INSTANCE_NEXT_STATE, command<SelectItemInstanceNextStateCommand> },
    { GridDataDefines::CMD_FINISH_ITEM_INSTANCE_STATE, command<FinishItemInstanceStateCommand> },
    { GridDataDefines::CMD_ITEM_INSTANCE_STATE_TIMEOUT, command<HandleStateTimeoutCommand> },
    { GridDataDefines::CMD_CHANGE_CURRENT_GIRD, command<ChangeGridCommand> },
};

} // namespace

void registerGridCommands(Core& core)
{
    core.registerCommands(COMMANDS);
    registerGridEventHandlers(core);
}
