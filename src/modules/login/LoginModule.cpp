/*
 * Lets the player sign in with an id kept on the device. At startup the module registers its
 * proxy, mediator and commands and tries to read that id. Verifying signs in only if both user
 * data and a usable id are stored, and otherwise asks for a login; generating an account creates
 * an id where none can be read. Both end in LoginProxy::authenticateUser, and both rely on
 * MainDefines::DEVICE_ID being set before it.
 */
#include "modules/login/LoginModule.h"

#include "common/facebook/FbDefines.h"
#include "common/utils/DataUtil.h"
#include "modules/login/LoginDefines.h"
#include "modules/login/LoginMediator.h"
#include "modules/login/LoginProxy.h"
#include "modules/main/MainDefines.h"
#include "runtime/app/Errors.h"
#include "runtime/data/Digest.h"
#include "runtime/data/Json.h"

using namespace LoginDefines;

namespace {

/// False if the device has no id yet. What a damaged store has in its place is none: devices with the same
/// one would share an account.
bool readDeviceId()
{
    const QByteArray id = DataUtil::getItem(MainDefines::DEVICE_ID_NAME);
    const auto isVisible = [](char character) { return character > ' ' && character <= '~'; };
    // The check for an empty id is needed because all_of is true for an empty range. A blank, a
    // control character or a byte beyond ASCII rejects the whole id, and DEVICE_ID then stays as
    // it was.
    if (id.isEmpty() || !std::ranges::all_of(id, isVisible))
        return false;
    MainDefines::DEVICE_ID = QString::fromLatin1(id);
    return true;
}

/// Signs in if somebody has played on this device before.
class VerifyLocaleTokenCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // Only the presence of the user data counts here; its content isn't looked at.
        if (DataUtil::getItem(MainDefines::LOCALE_STORED_USER_DATA).isNull() || !readDeviceId())
            return send(FbDefines::INFO_LOGIN_REQUIRED);
        find<LoginProxy>()->authenticateUser();
    }
};

/// The device keeps its id, also when its account was joined with another one. The keychain may have told it
/// only while the player looked at the welcome.
class GenerateNewAccountCommand : public Command {
public:
    void execute(const Notification&) override
    {
        if (!readDeviceId()) {
            // Set before it is stored, since the lambda below reads it from there.
            MainDefines::DEVICE_ID = randomUuid();
            guarded("keeping the device's id",
                [] { DataUtil::setItem(MainDefines::DEVICE_ID_NAME, MainDefines::DEVICE_ID.toUtf8()); });
        }
        find<LoginProxy>()->authenticateUser();
    }
};

// What is written here also marks the device as played on, which VerifyLocaleTokenCommand looks
// for.
class SaveUserDataCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        DataUtil::setItemIfPossible(
            MainDefines::LOCALE_STORED_USER_DATA, writeJson(notification.body).toUtf8());
    }
};

// The device's id stays in the store. The next check asks for a login, and a new account request
// then uses the same id again.
class DeleteUserDataCommand : public Command {
public:
    void execute(const Notification&) override { DataUtil::removeItem(MainDefines::LOCALE_STORED_USER_DATA); }
};

class SetAccountSyncStartedCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<LoginProxy>()->accountSyncStarted = notification.body == true;
    }
};

constexpr CommandRow COMMANDS[] {
    { CMD_VERIFY_LOCALE_TOKEN, command<VerifyLocaleTokenCommand> },
    { CMD_GENERATE_NEW_ACCOUNT, command<GenerateNewAccountCommand> },
    { CMD_SAVE_USER_DATA, command<SaveUserDataCommand> },
    { CMD_DELETE_USER_DATA, command<DeleteUserDataCommand> },
    { CMD_SET_ACCOUNT_SYNC_STARTED, command<SetAccountSyncStartedCommand> },
};

class LoginStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto core = this->core();
        core->registerProxy(make<LoginProxy>());
        core->registerMediator(make<LoginMediator>(notification.bodyAs<Container>()));
        core->registerCommands(COMMANDS);
        // The result can be ignored, because the commands that need the id read it again
        // themselves.
        readDeviceId();
    }
};

class LoginCleanupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto core = this->core();
        core->removeProxy(LoginProxy::NAME);
        core->removeMediator(LoginMediator::NAME);
        // These three look up the LoginProxy removed above. The commands for saving and deleting
        // user data need only the store and stay registered.
        for (const auto command :
            { CMD_VERIFY_LOCALE_TOKEN, CMD_GENERATE_NEW_ACCOUNT, CMD_SET_ACCOUNT_SYNC_STARTED })
            core->removeCommand(command);
    }
};

} // namespace

const Class* LoginModule::getStartupCommand() const { return &Class::of<LoginStartupCommand>(); }
const Class* LoginModule::getCleanupCommand() const { return &Class::of<LoginCleanupCommand>(); }
