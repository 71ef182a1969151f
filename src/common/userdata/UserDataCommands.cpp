/*
 * Turns notifications and server events about players into calls on the proxies that hold and load
 * their data. The tables COMMANDS and EVENTS pair each notification with its command, and
 * registerUserDataCommands binds both. Commands that load something return at once; the name of a
 * notification or a handler travels with the request and brings the result later. Changing the
 * shown club does more: it announces the change, starts the load and then empties the proxies that
 * hold state of the club being left.
 */
#include "common/userdata/UserDataCommands.h"

#include "common/communicator2/TakesEvent.h"
#include "common/facebook/FbProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/ClubModels.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "common/userdata/UserSettingsProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/login/LoginProxy.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/Messages.h"
#include "runtime/locale/Texts.h"
#include "runtime/mvc/Core.h"
#include "utils/list/Lists.h"

namespace {

/// Shows the club of another player, or the own one.
class ChangeCurrentUserCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // Both players are read before anything changes, so further down `me` still tells whether
        // an own player was known when the command began.
        const auto users = find<UserDataProxy>();
        const auto me = users->myUser();
        QString id = idOf(notification.body);
        // No id means the own club. Before the first club is shown there is no own player either,
        // so the id stays empty and the login record is used below.
        if (id.isEmpty() && me)
            id = me->id;
        // The club is on the screen already or on its way. At the start the chosen id and the
        // wanted id are both empty and thus equal; the check for a current user keeps the first
        // call from ending here.
        if (users->currentUser() && users->chosenUserId() == id)
            return;

        // Sent before the load, because setMyUserData changes the current user within its call:
        // listeners hear of the coming change first.
        send(UserDataDefines::INFO_CHANGING_CURRENT_USER);
        send(IsoEngineDefines::INFO_OVERLAY_OPENED);
        if (id.isEmpty()) { // at the start
            // The login brought the own record already, so no request is needed. This also sets
            // the own id, without which myUser() would find nobody in the next line.
            users->setMyUserData(loginData());
            // setMyUserData passes no response notification on, so the grid's command is sent from
            // here; on the other path changeCurrentUser sends it once the answer is in.
            send(GridDataDefines::CMD_CHANGE_CURRENT_GIRD, users->myUser());
        } else
            users->changeCurrentUser(id, GridDataDefines::CMD_CHANGE_CURRENT_GIRD);

        // Skipped for the first club, when no own player was known yet.
        if (me)
            clear("GridActionsProxy"); // back to the default action
        clear("GridActionQueueProxy");
        find<SuperTimerProxy>()->flushTimers<UserDataVO>();
        for (const auto name :
            { "WalkerProxy", "RoutingModuleProxy", "RewardProxy", "GridItemInstanceProxy" })
            clear(name);
    }

private:
    /// Of a player, or an id. Clubs of the computer belong to nobody, whose id is empty.
    static QString idOf(const Value& player)
    {
        // A UserDataVO gives its id and a text counts as the id; any other body, or none, gives an
        // empty one, which execute takes as the own club.
        const auto user = player.as<UserDataVO>();
        return user ? user->id : player.isText() ? player.toString() : QString();
    }

    /// The user object that the backend gave when the player signed in.
    Value loginData() const
    {
        // Only the Facebook login takes the record from FbProxy; other login types, the one on the
        // device alone included, take it from LoginProxy.
        const bool isSocial = LoginDefines::LOGIN_TYPE == LoginDefines::FACEBOOK_LOGIN;
        return find<IUserDataProvider>(isSocial ? FbProxy::NAME : LoginProxy::NAME)->rawUserData();
    }

    void clear(const QString& name) const
    {
        // A proxy that isn't registered is skipped. A name may be listed above only if its proxy
        // implements IClubModel, since the result of the cast is used unchecked.
        if (const auto proxy = core()->proxy(name))
            proxy.as<IClubModel>()->clear();
    }
};

using HandleUserDataUpdateCommand = TakesEvent<&UserDataProxy::updateUser>;

// Lets the server send the player to another club, by the same command that the views use.
class HandleUserChangeCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // An event without a usable id has to stop here: passed on, an empty id would mean the own
        // club and take the player home.
        const Value id = readMember(notification.body, "values.user_id");
        if (id.isText() && truth(id))
            send(UserDataDefines::CMD_CHANGE_CURRENT_USER, id);
    }
};

// Tells the player of a login bonus; an event without a numeric amount or without a type shows
// nothing.
class HandleDailyLoginCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const Value bonus = notification.bodyAs<EventVo>()->values;
        const double amount = plainNumber(readMember(bonus, "amount"));
        const auto type = readMember(bonus, "type").to<QString>();
        if (std::isnan(amount) || type.isEmpty())
            return;
        // The placeholders are numbered, so a translation may put the type before the amount.
        tellPlayer(*this,
            StringUtils::replace(_("You got %1$s {%2$s} for logging in again"), { amount, type }),
            _("Login Bonus!"));
    }
};

/// Loads the friends, then their teams.
class LoadFriendsCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // The teams have to wait for the friends, as their ids are read from the friends' records.
        find<FriendsProxy>()->loadFriends(Handler(this, &LoadFriendsCommand::loadTeams));
    }

private:
    void loadTeams(const Ref<AnyList>& friends)
    {
        // Without a provider of teams the friends are simply left without them. The teams answer
        // with the same notification as the friends, so listeners must look at the body.
        if (const auto teams = find<ITeams>())
            teams->loadTeamsByIds(joinValues(friends, "teamId"), UserDataDefines::INFO_FRIENDS_UPDATED);
    }
};

// Loads teams and players of the current competitors by two separate requests.
class LoadTournamentsCompetitorCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto competitors = find<ISeasons>()->currentCompetitors();
        // Without competitors nothing is requested and no notification follows, so nobody should
        // wait for one.
        if (!competitors || competitors->size() == 0)
            return;
        // Both loads answer with this one name. The users' part comes once for each player: five
        // competitors found make five notifications, besides that of the teams.
        const auto answer = UserDataDefines::INFO_OPPONENTS_LOADED;
        find<ITeams>()->loadTeamsByIds(joinValues(competitors, "teamId"), answer);
        find<UserDataProxy>()->loadUsersByIds(joinValues(competitors, "userId"), answer);
    }
};

// A body without `userIds` makes loadUsersByIds throw; without `responseNotification` the records
// are still updated, and only INFO_USER_UPDATE tells of them.
class LoadUsersByIdCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<UserDataProxy>()->loadUsersByIds(readMember(notification.body, "userIds").as<AnyList>(),
            readMember(notification.body, "responseNotification").to<QString>());
    }
};

// Hands the notification on as it came in the body, where LoadUsersByIdCommand turns it into text
// first.
class LoadTeamsByIdCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<ITeams>()->loadTeamsByIds(readMember(notification.body, "teamIds").as<AnyList>(),
            readMember(notification.body, "responseNotification"));
    }
};

// The body has to be a SaveSettingVO. The value counts locally at once, before the backend has
// answered.
class SaveUserSettingCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto setting = notification.bodyAs<SaveSettingVO>();
        find<UserSettingsProxy>()->setValue(setting->key, setting->value);
    }
};

using GetDailyLoginStepsCommand = Calls<&UserDataProxy::loadDailyLoginSteps>;

// Starts an invitation through the social network.
class InviteUserCommand : public Command {
public:
    void execute(const Notification&) override
    {
        find<FbProxy>()->invite();
        send(FbDefines::INFO_FACEBOOK_INVITE_REQUIRED);
        // Sent straight after the call. No result of invite() is looked at here, so listeners
        // can't conclude that a friend was reached.
        send(UserDataDefines::INFO_FRIEND_INVITED);
    }
};

// CMD_LOAD_FRIENDS isn't in this table: it is bound by its row in EVENTS, although
// UserDataApplicationMediator sends it too.
constexpr CommandRow COMMANDS[] {
    { UserDataDefines::CMD_CHANGE_CURRENT_USER, command<ChangeCurrentUserCommand> },
    { UserDataDefines::CMD_UPDATE_OPPONENTS_DATA, command<LoadTournamentsCompetitorCommand> },
    { UserDataDefines::CMD_SAVE_USER_SETTING, command<SaveUserSettingCommand> },
    { UserDataDefines::CMD_LOAD_USERS_BY_IDS, command<LoadUsersByIdCommand> },
    { UserDataDefines::CMD_LOAD_TEAMS_BY_IDS, command<LoadTeamsByIdCommand> },
    { UserDataDefines::CMD_INVITE_FRIENDS, command<InviteUserCommand> },
    { UserDataDefines::CMD_LOAD_DAILY_LOGIN_STEPS, command<GetDailyLoginStepsCommand> },
};

// Each row holds the server's event, the notification it becomes and the command that handles it.
// LoadFriendsCommand ignores its body, which lets it serve both the event and a plain
// notification.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::USER_DATA_CHANGED, UserDataDefines::CMD_HANDLE_USER_DATA_UPDATE,
        command<HandleUserDataUpdateCommand> },
    { CommunicatorEventDefines::LOAD_USER_GRID, UserDataDefines::CMD_HANDLE_USER_GRID_CHANGE,
        command<HandleUserChangeCommand> },
    { CommunicatorEventDefines::FRIENDLIST_INVALIDATED, UserDataDefines::CMD_LOAD_FRIENDS,
        command<LoadFriendsCommand> },
    { CommunicatorEventDefines::LOGIN_BONUS_RECEIVED, UserDataDefines::CMD_HANDLE_LOGIN_BONUS,
        command<HandleDailyLoginCommand> },
};

} // namespace

void registerUserDataCommands(Core& core)
{
    core.registerCommands(COMMANDS);
    registerServerEvents(core, EVENTS);
}
