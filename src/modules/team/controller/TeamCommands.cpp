/*
 * Turns the team module's notifications and the server's events into calls on its proxies.
 * Commands that merely pass on the body or some of its fields are aliases of templates; those with
 * a class of their own decide something, tell the player a message or wait for an answer. Two
 * tables at the end pair names with commands, and registerTeamCommands gives both to the core. The
 * commands look up their proxies as they run, so these must be registered before the first
 * notification arrives.
 */
#include "modules/team/controller/TeamCommands.h"

#include "common/communicator2/TakesEvent.h"
#include "common/griddata/model/vo/GridVO.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/Messages.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/TeamModels.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/LineupValuesProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/PlayerValuesProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "modules/team/model/TransferMarketProxy.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "runtime/locale/Texts.h"
#include "runtime/mvc/Core.h"

namespace {

// Teams

class ChangeCurrentTeamCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // The timers for these three types are flushed while the team being left is still the
        // current one; the switch comes after.
        find<SuperTimerProxy>()->flushTimers<TeamVO, PlayerVo, PlayerUpdateVo>();
        find<TeamProxy>()->changeCurrentTeam(notification.bodyAs<GridVO>());
    }
};

/// Loads another one's team again if its line-up has changed since, or isn't known. The own one may still be
/// under way when it is asked for: then there is nothing to answer.
class UpdateTeamCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<TeamNotificationVo>();
        const auto team = request->team;
        const auto teams = find<TeamProxy>();
        // Covers an own team that isn't loaded yet. No answer goes out, so whoever asked mustn't
        // count on one.
        if (!team)
            return;
        // The own team is answered from the record at hand, whatever its time stamp. Other teams
        // are first compared with their line-up values.
        if (!(team == teams->myTeam())) {
            const auto values = find<LineupValuesProxy>()->getValuesByTeam(team);
            // Missing values force a reload, as nothing then shows that the record is current.
            // Otherwise the stamps decide: values of 200 against a team of 150 load it again,
            // while 150 against 150 is answered at once.
            if (!values || values->timeStamp > team->timeStamp) {
                // The team arrives after this method has returned, so the name to answer to and
                // the count of journeys are kept in members for teamLoaded.
                m_answerTo = request->responseNotification;
                m_journeys = find<UserDataProxy>()->journeys();
                teams->loadTeamById(team->id, true, Handler(this, &UpdateTeamCommand::teamLoaded));
                return;
            }
        }
        // Reached by the own team and by others whose record is at least as new as their line-up
        // values.
        answer(request->responseNotification, team);
    }

private:
    /// Nobody waits for it any more who has left for another club.
    void teamLoaded(const Ref<TeamVO>& team)
    {
        // Equal counts mean that the player is still where the question was asked. Asked at 3 and
        // loaded at 4, the team is dropped without an answer.
        if (m_journeys == find<UserDataProxy>()->journeys())
            answer(m_answerTo, team);
    }

    QString m_answerTo;
    int m_journeys = 0; // when it was asked for
};

// One notification serves both the creation of a team and a later change of its logo. Which of
// them it is depends on whether there is an own team already.
class CreateTeamCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto wish = notification.bodyAs<TeamNotificationVo>();
        const auto teams = find<TeamProxy>();
        // With an own team and no forceTeamCreation just the logo is taken over, and the name and
        // club in the wish are ignored. Without a team, or when forced, all three go to
        // createTeam.
        if (const auto own = teams->myTeam(); own && !wish->forceTeamCreation)
            teams->changeTeamLogo(own, wish->logo);
        else
            teams->createTeam(wish->teamName, wish->logo, wish->club);
    }
};

class SelectClubCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // Choosing a club goes through createTeam too, with the name and logo left empty, so the
        // club is all that is told.
        find<TeamProxy>()->createTeam({}, {}, notification.bodyAs<TeamNotificationVo>()->club);
    }
};

// The flag is a template argument, a pointer to a member of TeamProxy, so that one body serves
// both popups. The notification's body is read as a truth value and stored; no notification tells
// of the change.
template <bool TeamProxy::*IS_VISIBLE> class SetPopupVisibilityCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        (*find<TeamProxy>()).*IS_VISIBLE = truth(notification.body);
    }
};
using SetTeamPopupVisibilityCommand = SetPopupVisibilityCommand<&TeamProxy::teamEditPopupVisible>;
using SetClubSelectionPopupVisibilityCommand
    = SetPopupVisibilityCommand<&TeamProxy::clubSelectionPopupVisible>;

using HandleTeamUpdateCommand = TakesEvent<&TeamProxy::updateTeam>;
using RestoreTeamMoraleCommand
    = CallsWith<&TeamProxy::resotoreMorale, &TeamNotificationVo::team, &TeamNotificationVo::withPremium>;
using UnlockSlotCommand = Calls<&TeamProxy::unlockPlayerSlot>;
using ChangeTeamNameCommand = Calls<&TeamProxy::changeName>;

// Players

void tellPlayerStatus(const Command& command, const QString& text, const Value& player)
{
    // The name is read from the event's raw record and not from a PlayerVo, so the message doesn't
    // depend on whether PlayerProxy holds the player. First and last name are joined by a space
    // and go into the text as one value, which is why the texts have a single placeholder.
    const auto name = [&](const char* key) { return readMember(player, key).to<QString>(); };
    tellPlayer(command, StringUtils::replace(text, { name("firstname") + " " + name("lastname") }),
        _("Player Status"));
}

class HandlePlayerWillRetireCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const Value player = notification.bodyAs<EventVo>()->values;
        // The message depends on the update: if updatePlayer returns false, nothing is told.
        if (find<PlayerProxy>()->updatePlayer(player))
            tellPlayerStatus(*this,
                _("Player %1$s will end his career next season. Make sure to get a replacement until then!"),
                player);
    }
};

class HandlePlayerRetireCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const Value player = notification.bodyAs<EventVo>()->values;
        // Told without a condition, unlike the notice of a coming retirement, which needs a
        // successful update first.
        tellPlayerStatus(
            *this, _("Your player %1$s has ended his career and won't be available anymore!"), player);
        // The squad loses him through the same method as a player who was removed or sold. The
        // message above needs just the event's values, so it doesn't rely on his record.
        find<PlayerProxy>()->removeRawPlayer(player);
    }
};

using HandlePlayerAddCommand = TakesEvent<&PlayerProxy::addRawPlayer>;
using HandlePlayerRemoveCommand = TakesEvent<&PlayerProxy::removeRawPlayer>;
using HandlePlayerUpdateCommand = TakesEvent<&PlayerProxy::updatePlayer>;
using HealingPlayersCommand
    = CallsWith<&PlayerProxy::healPlayers, &PlayerNotificationVo::player, &PlayerNotificationVo::withPremium>;
using RestorePlayerFreshnessCommand = CallsWith<&PlayerProxy::restorePlayerFreshnesses,
    &PlayersNotificationVo::players, &PlayersNotificationVo::withPremium>;
using UpdatePlayerValueCommand = Calls<&PlayerValuesProxy::applyValueUpdate>;

// The transfer market

/// Before a page is shown there is none to turn.
template <auto TURN> class TransferMarketPageCommand : public Command {
public:
    // TURN is one of the market's four paging methods, given as a template argument, and is called
    // with the page that is shown now.
    void execute(const Notification&) override
    {
        const auto market = find<TransferMarketProxy>();
        if (const auto page = market->getCurrentPage())
            ((*market).*TURN)(page);
    }
};

// Passes the player and the choice of premium on to the market. Without an own team the order is
// dropped, and no message says so.
class BuyPlayerCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto order = notification.bodyAs<PlayerNotificationVo>();
        if (find<TeamProxy>()->myTeam()) // who has no club can't buy yet
            find<TransferMarketProxy>()->buyPlayer(order->player, order->withPremium);
    }
};

using FilterTransferMarketPlayerCommand
    = CallsWith<&TransferMarketProxy::loadPlayers, &FilterNotificationVo::zone>;
using SellPlayerCommand = CallsWith<&TransferMarketProxy::sellPlayer, &PlayerNotificationVo::player>;

// Line-up

using Lineup = LineupNotificationVo;
using AddPlayerToLineupCommand = CallsWith<&LineUpProxy::addPlayerToZoneInstance, &Lineup::team,
    &Lineup::player, &Lineup::zoneInstance, &Lineup::index>;
using RemovePlayerFromLineupCommand
    = CallsWith<&LineUpProxy::removePlayerFromZoneInstance, &Lineup::team, &Lineup::player>;
using SetTacticsCommand
    = CallsWith<&LineUpProxy::setTacticalAlignment, &Lineup::team, &Lineup::alignment, &Lineup::hardness>;
using RevertLineupCommand = Calls<&LineUpProxy::revertTempLineup>;
using ApplyLineupCommand = Calls<&LineUpProxy::applyTempLineup>;
using ApplyTacticsCommand = Calls<&LineUpProxy::applyTactics>;
using HandleLineupValuesUpdateCommand = TakesEvent<&LineupValuesProxy::updateLineupValues>;

// Trainings

class StartTrainingCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto order = notification.bodyAs<TrainingNotificationVo>();
        // The match simulation starts after this module and may be missing. That counts as no
        // running match, so the training may start.
        const auto matches = find<IMatchSimulation>();
        if (!matches || !matches->hasActiveMatches()) {
            find<TrainingInstanceProxy>()->startTrainingInstance(order->trainingInstance, order->withPremium);
            return;
        }
        // Refused before TrainingInstanceProxy is asked for anything. The notification tells
        // listeners that the start failed, and the message tells the player why.
        send(TeamDefines::INFO_TRAINING_INSTANCE_START_FAILED);
        tellPlayer(
            *this, _("You cannot start trainings while playing a match. All your players are on the field."));
    }
};

// Ignores the notification's body: the instances loaded are those of the own team as it is known
// at that moment.
class LoadTrainingInstancesCommand : public Command {
public:
    void execute(const Notification&) override
    {
        find<TrainingInstanceProxy>()->loadTrainingInstancesByTeam(find<TeamProxy>()->myTeam());
    }
};

using Training = TrainingNotificationVo;
using AddPlayerToTrainingCommand = CallsWith<&TrainingInstanceProxy::addPlayerToTrainingInstance,
    &Training::player, &Training::trainingInstance>;
using RemovePlayerFromTrainingCommand = CallsWith<&TrainingInstanceProxy::removePlayerFromTrainingInstance,
    &Training::player, &Training::trainingInstance>;
using AccelerateTrainingInstancesCommand = CallsWith<&TrainingInstanceProxy::accelerateTrainingInstance,
    &Training::trainingInstance, &Training::timeLeft, &Training::withPremium>;
using ResetTrainingInstancesCommand = Calls<&TrainingInstanceProxy::resetPendingTrainingInstances>;
using ConfirmTrainingResultsCommand = Calls<&TrainingInstanceProxy::confirmTrainingResults>;
using HandleTrainingInstanceFinishedCommand = TakesEvent<&TrainingInstanceProxy::addTrainingInstanceResult>;

// Pairs each notification with the command that handles it. Alignment and hardness share
// SetTacticsCommand, which passes both values each time; LineUpProxy skips a value that is NaN, so
// one can be changed while the other stays. The four paging rows differ just in the market's
// method that they name.
constexpr CommandRow COMMANDS[] {
    { TeamDefines::CMD_CHANGE_CURRENT_TEAM, command<ChangeCurrentTeamCommand> },
    { TeamDefines::CMD_RELOAD_TEAM, command<UpdateTeamCommand> },
    { TeamDefines::CMD_CREATE_TEAM, command<CreateTeamCommand> },
    { TeamDefines::CMD_CLUB_SELECTED, command<SelectClubCommand> },
    { TeamDefines::CMD_SET_TEAM_POPUP_VISIBLILITY, command<SetTeamPopupVisibilityCommand> },
    { TeamDefines::CMD_SET_CLUB_SELECTION_POPUP_VISIBILITY, command<SetClubSelectionPopupVisibilityCommand> },
    { TeamDefines::CMD_UNLOCK_PLAYER_SLOT, command<UnlockSlotCommand> },
    { TeamDefines::CMD_CHANGE_TEAM_NAME, command<ChangeTeamNameCommand> },
    { TeamDefines::CMD_RESTORE_TEAM_MORALE, command<RestoreTeamMoraleCommand> },

    { TeamDefines::CMD_HEALING_PLAYER, command<HealingPlayersCommand> },
    { TeamDefines::CMD_RESTORE_PLAYERS_FRESHNESS, command<RestorePlayerFreshnessCommand> },
    { TeamDefines::CMD_UPDATE_PLAYER_VALUES, command<UpdatePlayerValueCommand> },

    { TeamDefines::CMD_FILTER_RESULT, command<FilterTransferMarketPlayerCommand> },
    { TeamDefines::CMD_PAGE_TRANSFERMARKET_FORWARD,
        command<TransferMarketPageCommand<&TransferMarketProxy::nextPage>> },
    { TeamDefines::CMD_PAGE_TRANSFERMARKET_FIRST_PAGE,
        command<TransferMarketPageCommand<&TransferMarketProxy::firstPage>> },
    { TeamDefines::CMD_PAGE_TRANSFERMARKET_LAST_PAGE,
        command<TransferMarketPageCommand<&TransferMarketProxy::lastPage>> },
    { TeamDefines::CMD_PAGE_TRANSFERMARKET_BACKWARD,
        command<TransferMarketPageCommand<&TransferMarketProxy::previousPage>> },
    { TeamDefines::CMD_BUY_PLAYER, command<BuyPlayerCommand> },
    { TeamDefines::CMD_SELL_PLAYER, command<SellPlayerCommand> },

    { TeamDefines::CMD_REVERT_LINEUP, command<RevertLineupCommand> },
    { TeamDefines::CMD_APPLY_LINEUP, command<ApplyLineupCommand> },
    { TeamDefines::CMD_APPLY_TACTICS, command<ApplyTacticsCommand> },
    { TeamDefines::CMD_ADD_PLAYER_TO_LINEUP, command<AddPlayerToLineupCommand> },
    { TeamDefines::CMD_REMOVE_PLAYER_FROM_LINEUP, command<RemovePlayerFromLineupCommand> },
    { TeamDefines::CMD_SET_TACTICAL_ALIGNMENT, command<SetTacticsCommand> },
    { TeamDefines::CMD_SET_TACTICAL_HARDNESS, command<SetTacticsCommand> },

    { TeamDefines::CMD_ADD_PLAYER_TO_TRAINING, command<AddPlayerToTrainingCommand> },
    { TeamDefines::CMD_REMOVE_PLAYER_FROM_TRAINING, command<RemovePlayerFromTrainingCommand> },
    { TeamDefines::CMD_START_TRAININGS, command<StartTrainingCommand> },
    { TeamDefines::CMD_CONFIRM_TRAINING_RESULTS, command<ConfirmTrainingResultsCommand> },
    { TeamDefines::CMD_START_ACCELERATE_TRAINING, command<AccelerateTrainingInstancesCommand> },
    { TeamDefines::CMD_RESET_TRAINING_INSTANCES, command<ResetTrainingInstancesCommand> },
    { TeamDefines::CMD_LOAD_TEAM_TRAINING_INSTANCES, command<LoadTrainingInstancesCommand> },

};

// Each row has a server event, the name of a command and the command itself. Two events may lead
// to one command: bought players are handled like added ones, and sold players like removed ones.
// A retired player has a command of his own because a message goes with his removal.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::TEAM_UPDATED, TeamDefines::CMD_HANDLE_TEAM_UPDATE,
        command<HandleTeamUpdateCommand> },
    { CommunicatorEventDefines::PLAYER_ADDED, TeamDefines::CMD_HANDLE_PLAYER_ADD,
        command<HandlePlayerAddCommand> },
    { CommunicatorEventDefines::PLAYER_BOUGHT, TeamDefines::CMD_HANDLE_PLAYER_ADD,
        command<HandlePlayerAddCommand> },
    { CommunicatorEventDefines::PLAYER_REMOVED, TeamDefines::CMD_HANDLE_PLAYER_REMOVE,
        command<HandlePlayerRemoveCommand> },
    { CommunicatorEventDefines::PLAYER_SOLD, TeamDefines::CMD_HANDLE_PLAYER_REMOVE,
        command<HandlePlayerRemoveCommand> },
    { CommunicatorEventDefines::PLAYER_UPDATED, TeamDefines::CMD_HANDLE_PLAYER_UPDATE,
        command<HandlePlayerUpdateCommand> },
    { CommunicatorEventDefines::PLAYER_WILL_RETIRE, TeamDefines::CMD_HANDLE_PLAYER_WILL_RETIRE,
        command<HandlePlayerWillRetireCommand> },
    { CommunicatorEventDefines::PLAYER_RETIRED, TeamDefines::CMD_HANDLE_PLAYER_RETIRED,
        command<HandlePlayerRetireCommand> },
    { CommunicatorEventDefines::TRAINING_INSTANCE_FINISHED,
        TeamDefines::CMD_HANDLE_TRAINING_INSTANCE_FINISHED, command<HandleTrainingInstanceFinishedCommand> },
    { CommunicatorEventDefines::LINEUP_VALUES_UPDATED, TeamDefines::CMD_HANDLE_LINEUP_VALUES_UPDATE,
        command<HandleLineupValuesUpdateCommand> },
};

} // namespace

void registerTeamCommands(Core& core)
{
    core.registerCommands(COMMANDS);
    // Server events are registered apart from the commands above, since their rows carry an event
    // name besides the command's name.
    registerServerEvents(core, EVENTS);
}
