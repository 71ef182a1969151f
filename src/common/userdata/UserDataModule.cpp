/*
 * Starts and ends the user data module. The startup command registers the proxies, then the
 * mediators, then the commands; the cleanup command removes by name. In between,
 * UserDataApplicationMediator waits for the news that everything is ready and sends the commands
 * that show the own club and load the friends.
 */
#include "common/userdata/UserDataModule.h"

#include "common/userdata/DescisionOverlayMediator.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataCommands.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "common/userdata/UserSettingsProxy.h"
#include "common/userdata/view/FanCapacityDisplayMediator.h"
#include "common/userdata/view/FriendListMediator.h"
#include "common/userdata/view/MoneyDisplayMediator.h"
#include "modules/main/MainProxy.h"

namespace {

// Runs with the module itself as the notification's body.
class UserDataStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto core = this->core();
        core->registerProxy(make<UserSettingsProxy>());
        core->registerProxy(make<FriendsProxy>());
        // UserDataProxy looks up the settings and the friends by type while it handles answers, so
        // both are registered by the time it can be asked for anything.
        core->registerProxy(make<UserDataProxy>());
        // The module is the display container of the mediators that get it;
        // DescisionOverlayMediator is made without one.
        const auto module = notification.bodyAs<UserDataModule>();
        core->registerMediator(make<UserDataApplicationMediator>(module));
        core->registerMediator(make<MoneyDisplayMediator>(module));
        core->registerMediator(make<FanCapacityDisplayMediator>(module));
        core->registerMediator(make<FriendListMediator>(module));
        core->registerMediator(make<DescisionOverlayMediator>());
        registerUserDataCommands(*core);
    }
};

// Removal goes by name, so a mediator that is added at startup needs its NAME in this list as
// well.
class UserDataCleanupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto core = this->core();
        for (const auto name :
            { UserDataApplicationMediator::NAME, FriendListMediator::NAME, MoneyDisplayMediator::NAME,
                FanCapacityDisplayMediator::NAME, DescisionOverlayMediator::NAME })
            core->removeMediator(name);
        // The mediators are gone by now, so none of them stays registered while the records
        // disappear.
        core->removeProxy(UserDataProxy::NAME);
        core->removeCommand(UserDataDefines::CMD_CHANGE_CURRENT_USER);
        core->removeCommand(UserDataDefines::CMD_LOAD_DAILY_LOGIN_STEPS);
    }
};

} // namespace

const Class* UserDataModule::getStartupCommand() const { return &Class::of<UserDataStartupCommand>(); }
const Class* UserDataModule::getCleanupCommand() const { return &Class::of<UserDataCleanupCommand>(); }

UserDataApplicationMediator::UserDataApplicationMediator(const Ref<UserDataModule>& module)
    : Mediator(NAME, module)
{
    hear(MainProxy::INFO_FLASH_READY_CHANGED, { this, &UserDataApplicationMediator::loadClub });
}

void UserDataApplicationMediator::loadClub(bool isReady)
{
    // The notification reports changes in both directions; only the change to ready counts.
    if (!isReady)
        return;
    // Without a body this means the own club. If that club is shown already, the command does
    // nothing, while the friends are loaded again each time.
    send(UserDataDefines::CMD_CHANGE_CURRENT_USER);
    send(UserDataDefines::CMD_LOAD_FRIENDS);
}
