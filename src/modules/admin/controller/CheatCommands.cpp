/*
 * Answers the notifications of the admin console. Every command first passes one check of the own
 * user's right, which also brings the body into the form of a list of parts. Most commands then
 * only call a proxy's method with these parts, through a template; the others look proxies up by
 * kind or add an argument. A table ties the notifications to the commands.
 */
#include "modules/admin/controller/CheatCommands.h"

#include "common/userdata/UserDataProxy.h"
#include "modules/admin/CheatDefines.h"
#include "modules/admin/model/CheatProxies.h"
#include "modules/admin/view/CheatConsoleLoader.h"
#include "runtime/locale/Texts.h"

using namespace CheatDefines;

namespace {

/// Runs for users with the right to the console only: anybody can send a notification.
class CheatCommand : public Command {
public:
    // Final, so that no subclass can leave out the check; they fill in run() instead. Without user
    // data, a user or the right, the command ends silently.
    void execute(const Notification& notification) final
    {
        const auto users = find<UserDataProxy>();
        const auto user = users ? users->myUser() : Ref<UserDataVO>();
        // A body that isn't a list becomes the only part: the text "abc" arrives as { "abc" }, and
        // a missing body as one empty value.
        if (user && user->canCheat)
            run(notification.body.is<AnyList>() ? elements(notification.body)
                                                : std::vector<Value> { notification.body });
    }

protected:
    virtual void run(const std::vector<Value>& parts) = 0;
};

/// Calls a proxy with the parts of the body.
template <auto METHOD> class CheatCalls : public CheatCommand {
    // Declared only for decltype, which reads from it the class that a method belongs to:
    // &PaymentCheatProxy::syncPayments gives PaymentCheatProxy. It doesn't match const methods.
    template <class P, class R, class... A> static P* owner(R (P::*)(A...));

protected:
    void run(const std::vector<Value>& parts) override
    {
        using Proxy = std::remove_pointer_t<decltype(owner(METHOD))>;
        // The parts become the arguments in their order, so a body must follow the method's
        // parameters: for a user's log, first the user and then the date.
        Handler(&*find<Proxy>(), METHOD).call(parts);
    }
};
using LoadCheatConsoleCommand = CheatCalls<&CheatConsoleLoader::open>;
using SearchUserCommand = CheatCalls<&UserCheatProxy::searchUser>;
using FetchUserLogCommand = CheatCalls<&UserCheatProxy::fetchUserLog>;
using FetchTeamLogCommand = CheatCalls<&UserCheatProxy::fetchTeamLog>;
using LoginUserCommand = CheatCalls<&UserCheatProxy::login>;
using LogoutUserCommand = CheatCalls<&UserCheatProxy::logout>;
using LoadTournamentInfosCommand = CheatCalls<&TournamentCheatProxy::getTournament>;
using SyncPaymentsCommand = CheatCalls<&PaymentCheatProxy::syncPayments>;

class LoadDependenciesCommand : public CheatCommand {
protected:
    void run(const std::vector<Value>& parts) override
    {
        // Asks every proxy that is there, whatever kind was chosen. In MODULES a parent stands
        // before its children, as in grid, team, player. The second part must be present even if
        // no entry is chosen, since at() throws when the list is too short.
        for (const QString kind : MODULES)
            if (const auto proxy = find<CheatProxy>(CheatProxy::nameOf(kind)))
                proxy->loadDependency(parts.at(1).as<Dict>(), parts[0].to<QString>());
    }
};

class ChangeValueCommand : public CheatCommand {
protected:
    void run(const std::vector<Value>& parts) override
    {
        // A kind that has no proxy changes nothing.
        if (const auto proxy = find<CheatProxy>(CheatProxy::nameOf(parts[0].to<QString>())))
            proxy->changeValue(parts.at(1).as<Dict>(), parts.at(2).to<QString>(), parts.at(3).to<QString>());
    }
};

class SendUserMessageCommand : public CheatCommand {
protected:
    void run(const std::vector<Value>& parts) override
    {
        // Not one of the CheatCalls, since the third argument comes from here and not from the
        // body.
        find<UserCheatProxy>()->sendUserMessage(
            parts[0].as<Dict>(), parts.at(1).to<QString>(), _("Systemnachricht"));
    }
};

// A command class takes effect only through its row here, as the whole table is registered at
// once.
constexpr CommandRow COMMANDS[] {
    { CMD_LOAD_CHEAT_CONSOLE, command<LoadCheatConsoleCommand> },
    { CMD_SEARCH_USER, command<SearchUserCommand> },
    { CMD_LOAD_DEPENDENCIES, command<LoadDependenciesCommand> },
    { CMD_CHANE_VALUE, command<ChangeValueCommand> },
    { CMD_FETCH_USER_LOG, command<FetchUserLogCommand> },
    { CMD_FETCH_TEAM_USER_LOG, command<FetchTeamLogCommand> },
    { CMD_LOGIN_USER, command<LoginUserCommand> },
    { CMD_LOGOUT_USER, command<LogoutUserCommand> },
    { CMD_SEND_USER_MESSAGE, command<SendUserMessageCommand> },
    { CMD_LOAD_TOURNAMENT_INFOS, command<LoadTournamentInfosCommand> },
    { CMD_SYNC_PAYMENTS, command<SyncPaymentsCommand> },
};

} // namespace

void registerCheatCommands(Core& core) { core.registerCommands(COMMANDS); }
