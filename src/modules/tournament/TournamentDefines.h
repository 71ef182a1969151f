#pragma once

/// The notifications of leagues and seasons. A season is called a tournament.
namespace TournamentDefines {

/// The season that can be joined. Body: TournamentScheduleVo, or none.
constexpr auto INFO_TOURNAMENT_SCHEDULE_UPDATE = "TournamentDefines::INFO_TOURNAMENT_SCHEDULE_UPDATE";
/// The seasons that the own team has joined. Body: list of TournamentVo, or none.
constexpr auto INFO_UPCOMMING_TOURNAMENT_UPDATE = "TournamentDefines::INFO_UPCOMMING_TOURNAMENT_UPDATE";
/// The group that the own team plays in. Body: TournamentInstanceVo, or none.
constexpr auto INFO_CURRENT_TOURNAMENT_UPDATE = "TournamentDefines::INFO_CURRENT_TOURNAMENT_UPDATE";
/// Body: the TournamentInstanceVo that is over.
constexpr auto INFO_TOURNAMENT_FINISHED = "TournamentDefines::INFO_TOURNAMENT_FINISHED";

constexpr auto CMD_JOIN_TOURNAMENT = "TournamentDefines::CMD_JOIN_TOURNAMENT"; // body: TournamentScheduleVo
constexpr auto CMD_LEAVE_TOURNAMENT = "TournamentDefines::CMD_LEAVE_TOURNAMENT";
/// Keeps which season the player declined. Body: "id" of the season, and "canceled".
constexpr auto CMD_SET_CANCELED_TOURNAMENT = "TournamentDefines::CMD_SET_CANCELED_TOURNAMENT";

/// Loads a group's matches. Body: TournamentInstanceVo; without one it is the current group, or the last.
constexpr auto CMD_LOAD_TOURNAMENT_RESULTS = "TournamentDefines::CMD_LOAD_TOURNAMENT_RESULTS";
/// Body: the table, a list of TournamentStatisticsVo; none while it loads.
constexpr auto INFO_TOURNAMENT_RESULTS_UPDATE = "TournamentDefines::INFO_TOURNAMENT_RESULTS_UPDATE";

// Of server events. Body: EventVo.
constexpr auto CMD_HANDLE_TOURNAMENT_JOINED = "TournamentDefines::CMD_HANDLE_TOURNAMENT_JOINED";
constexpr auto CMD_HANDLE_TOURNAMENT_REMOVED = "TournamentDefines::CMD_HANDLE_TOURNAMENT_REMOVED";
constexpr auto CMD_HANDLE_TOURNAMENT_INSTANCE_JOIND
    = "TournamentDefines::CMD_HANDLE_TOURNAMENT_INSTANCE_JOIND";
constexpr auto CMD_HANDLE_TOURNAMENT_FINISHED = "TournamentDefines::CMD_HANDLE_TOURNAMENT_FINISHED";
constexpr auto CMD_HANDLE_TEAM_PROMOTED = "TournamentDefines::CMD_HANDLE_TEAM_PROMOTED";
constexpr auto CMD_HANDLE_TEAM_RELEGATED = "TournamentDefines::CMD_HANDLE_TEAM_RELEGATED";

constexpr auto INFO_TEAM_PROMOTED = "TournamentDefines::INFO_TEAM_PROMOTED"; // body: the own TeamVO
constexpr auto INFO_TEAM_RELEGATED = "TournamentDefines::INFO_TEAM_RELEGATED"; // body: the own TeamVO

/// Body: where the badge of the next season ends now, a number.
constexpr auto INFO_PARTICIPATION_UI_POS_CHANGED = "TournamentDefines::INFO_PARTICIPATION_UI_POS_CHANGED";

/// The player's setting that holds the id of the declined season; "-1" for none.
constexpr auto USER_SETTINGS_KEY_TOURNAMENT_CANCELED = "userCanceledTournament";

} // namespace TournamentDefines
