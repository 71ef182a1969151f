/*
 * Carries out the notifications about seasons by calling the proxies. The player's commands join,
 * leave or decline a season and pass the outcome on to the command that keeps the declined id. The
 * commands for server events hand the raw values of the event to the proxy that owns the data,
 * which maps them. Two tables pair names with commands, and registerTournamentCommands() binds
 * both.
 */
#include "modules/tournament/controller/TournamentCommands.h"

#include "common/communicator2/TakesEvent.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/model/TournamentInstanceProxy.h"
#include "modules/tournament/model/TournamentMatchScheduleProxy.h"
#include "modules/tournament/model/TournamentProxy.h"
#include "modules/tournament/model/TournamentScheduleProxy.h"

namespace {

// The body has to be an EventVo. The result refers into that event, so it must not be used after
// the notification is gone.
const Value& valuesOf(const Notification& notification) { return notification.bodyAs<EventVo>()->values; }

// Takes the way through the command instead of writing the setting, so that the update
// notification goes out as well.
void setCanceled(const Command& command, const QString& seasonId, bool canceled)
{
    command.send(TournamentDefines::CMD_SET_CANCELED_TOURNAMENT,
        make<Dict>(Dict { { "id", seasonId }, { "canceled", canceled } }));
}

// Does nothing without a season in the body or without an own team. A join also takes back an
// earlier refusal.
class JoinTournamentCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto season = notification.bodyAs<TournamentScheduleVo>();
        const auto team = find<TeamProxy>()->myTeam();
        if (!season || !team)
            return;
        find<TournamentProxy>()->joinTournament(season->id, team);
        setCanceled(*this, season->id, false);
    }
};

/// Leaves the joined season that starts next, or declines the one that could be joined.
class LeaveTournamentCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto seasons = find<TournamentProxy>();
        const auto joined = seasons->getNextTournament();
        const auto open = find<TournamentScheduleProxy>()->getNextSchedule();
        if (!joined && !open)
            return;
        // A joined season goes before an open one. The check above makes sure that open is set
        // when joined is not.
        const QString season = joined ? joined->id : open->id;
        // An open season is also left if hasAskedFor() says so. Otherwise there is nothing to
        // leave and it is only marked as declined, which needs no team.
        if (joined || seasons->hasAskedFor(season)) {
            const auto team = find<TeamProxy>()->myTeam();
            if (!team)
                return;
            seasons->leaveTournament(season, team);
        }
        setCanceled(*this, season, true);
    }
};

// There is room for one id only, so declining season "8" after "7" keeps just "8". Taking a
// refusal back stores "-1", whatever id the body holds.
class SetCanceledTournamentCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const bool canceled = truth(readMember(notification.body, "canceled"));
        find<UserSettingsProxy>()->setValue(TournamentDefines::USER_SETTINGS_KEY_TOURNAMENT_CANCELED,
            canceled ? readMember(notification.body, "id") : Value("-1"));
        // Sent without a body because the setting has changed, not the list of seasons.
        send(TournamentDefines::INFO_UPCOMMING_TOURNAMENT_UPDATE);
    }
};

// Tries the group in the body, then the one being played, then the last finished one. If there is
// none at all, the proxy gets none and sends no request.
class LoadTournamentResultsCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        auto group = notification.bodyAs<TournamentInstanceVo>();
        const auto groups = find<TournamentInstanceProxy>();
        if (!group)
            group = groups->getCurrentTournamentInstance();
        if (!group)
            group = groups->getLastTournamentInstance();
        find<TournamentMatchScheduleProxy>()->loadMatchesResultByTournament(group);
    }
};

// Without an own team the event is ignored.
class HandleTournamentJoinedCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        if (find<TeamProxy>()->myTeam())
            find<TournamentProxy>()->addRawTournament(valuesOf(notification));
    }
};

// The event names the season by "tournament_id", which is read as text to match the ids of the
// seasons.
class HandleTournamentRemovedCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<TournamentProxy>()->removeRawTournament(
            readMember(valuesOf(notification), "tournament_id").to<QString>());
    }
};

using HandleTournamentInstanceJoinedCommand = TakesEvent<&TournamentInstanceProxy::addRawTournamentInstance>;

class HandleTournamentInstanceFinishedCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // The group is finished first, because mapping its record looks up the season in
        // TournamentProxy. Removing the season before would take it away from that lookup.
        const auto group
            = find<TournamentInstanceProxy>()->finishRawTournamentInstance(valuesOf(notification));
        // The group itself is always there, made from the record if need be, but its season may be
        // none.
        if (group->tournament)
            find<TournamentProxy>()->removeRawTournament(group->tournament->id);
    }
};

/// The own team rises or falls.
template <const char* const& INFO> class HandleTeamMovedCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // Nothing is sent if updateTeam() returns no team. INFO refers to a named constant, since
        // a string literal can't be a template argument.
        if (const auto team = find<TeamProxy>()->updateTeam(valuesOf(notification)))
            send(INFO, team);
    }
};
using HandleTeamPromotedCommand = HandleTeamMovedCommand<TournamentDefines::INFO_TEAM_PROMOTED>;
using HandleTeamRelegatedCommand = HandleTeamMovedCommand<TournamentDefines::INFO_TEAM_RELEGATED>;

constexpr CommandRow COMMANDS[] {
    { TournamentDefines::CMD_JOIN_TOURNAMENT, command<JoinTournamentCommand> },
    { TournamentDefines::CMD_LEAVE_TOURNAMENT, command<LeaveTournamentCommand> },
    { TournamentDefines::CMD_SET_CANCELED_TOURNAMENT, command<SetCanceledTournamentCommand> },
    { TournamentDefines::CMD_LOAD_TOURNAMENT_RESULTS, command<LoadTournamentResultsCommand> },

};

// Each row joins a server event to the notification that stands for it and to the command that
// handles it.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::TOURNAMENT_JOINED, TournamentDefines::CMD_HANDLE_TOURNAMENT_JOINED,
        command<HandleTournamentJoinedCommand> },
    { CommunicatorEventDefines::TOURNAMENT_REMOVED, TournamentDefines::CMD_HANDLE_TOURNAMENT_REMOVED,
        command<HandleTournamentRemovedCommand> },
    { CommunicatorEventDefines::TOURNAMENT_INSTANCE_JOINED,
        TournamentDefines::CMD_HANDLE_TOURNAMENT_INSTANCE_JOIND,
        command<HandleTournamentInstanceJoinedCommand> },
    { CommunicatorEventDefines::TOURNAMENT_INSTANCE_FINISHED,
        TournamentDefines::CMD_HANDLE_TOURNAMENT_FINISHED, command<HandleTournamentInstanceFinishedCommand> },
    { CommunicatorEventDefines::TEAM_PROMOTED, TournamentDefines::CMD_HANDLE_TEAM_PROMOTED,
        command<HandleTeamPromotedCommand> },
    { CommunicatorEventDefines::TEAM_RELEGATED, TournamentDefines::CMD_HANDLE_TEAM_RELEGATED,
        command<HandleTeamRelegatedCommand> },
};

} // namespace

void registerTournamentCommands(Core& core)
{
    core.registerCommands(COMMANDS);
    registerServerEvents(core, EVENTS);
}
