#pragma once

/// The notifications and constants of the matches.
namespace MatchDefines {

constexpr auto CMD_CREATE_MATCH
    = "MatchDefines::CMD_CREATE_MATCH"; // asks a visited player for a friendly; body: UserDataVO
constexpr auto CMD_START_MATCH = "MatchDefines::CMD_START_MATCH"; // body: MatchVO
constexpr auto CMD_APPLY_ACTIONCARDS_TO_MATCH
    = "MatchDefines::CMD_APPLY_ACTIONCARDS_TO_MATCH"; // for the next match; body: MatchCardsVo
constexpr auto CMD_PLAY_ACTION_CARD = "MatchDefines::CMD_PLAY_ACTION_CARD"; // body: ActionCardVo
constexpr auto CMD_CONFIRM_MATCH_RESULT = "MatchDefines::CMD_CONFIRM_MATCH_RESULT"; // body: MatchVO
constexpr auto CMD_GET_PENDING_MACTHES = "MatchDefines::CMD_GET_PENDING_MACTHES";
// Server events; body: EventVo.
constexpr auto CMD_MATCH_SHEDULED = "MatchDefines::CMD_MATCH_SHEDULED";
constexpr auto CMD_HANDLE_MATCH_RESULT_AVAILABLE = "MatchDefines::CMD_HANDLE_MATCH_RESULT_AVAILABLE";
constexpr auto CMD_HANDLE_SUBSTITUTION = "MatchDefines::CMD_HANDLE_SUBSTITUTION";
constexpr auto CMD_ACTION_CARD_PLAYED = "MatchDefines::CMD_ACTION_CARD_PLAYED";

constexpr auto INFO_MATCH_SCHEDULED
    = "MatchDefines::INFO_MATCH_SCHEDULED"; // body: MatchVO; none if the server announced it
constexpr auto INFO_MATCH_SCHEDULE_FAILED = "MatchDefines::INFO_MATCH_SCHEDULE_FAILED"; // no friendly
// Body: MatchVO.
constexpr auto INFO_MATCH_UPDATED = "MatchDefines::INFO_MATCH_UPDATED";
constexpr auto INFO_MATCH_STARTED = "MatchDefines::INFO_MATCH_STARTED";
constexpr auto INFO_MATCH_FINISHED = "MatchDefines::INFO_MATCH_FINISHED";
constexpr auto INFO_MATCH_HALFTIME = "MatchDefines::INFO_MATCH_HALFTIME";
constexpr auto INFO_MATCH_RESTART = "MatchDefines::INFO_MATCH_RESTART";
constexpr auto INFO_SHOW_CURRENT_MATCH
    = "MatchDefines::INFO_SHOW_CURRENT_MATCH"; // its badge was tapped at home

constexpr auto INFO_MATCH_MOVE_OCCURED = "MatchDefines::INFO_MATCH_MOVE_OCCURED"; // body: MoveVo
// Body: MatchEventVo.
constexpr auto INFO_MATCH_HIGHLIGHT_STARTED = "MatchDefines::INFO_MATCH_HIGHLIGHT_STARTED";
constexpr auto INFO_MATCH_HIGHLIGHT_FINISHED = "MatchDefines::INFO_MATCH_HIGHLIGHT_FINISHED";

// Body: ActionCardVo.
constexpr auto INFO_ACTION_CARD_SELECTED = "MatchDefines::INFO_ACTION_CARD_SELECTED"; // by the player
constexpr auto INFO_ACTION_CARD_ACCEPTED = "MatchDefines::INFO_ACTION_CARD_ACCEPTED";
constexpr auto INFO_ACTION_CARD_REJECTED = "MatchDefines::INFO_ACTION_CARD_REJECTED";
constexpr auto INFO_ACTION_CARD_PLAYED = "MatchDefines::INFO_ACTION_CARD_PLAYED"; // by either side

constexpr auto INFO_ACTION_CARD_LAYOUT_RENDERED
    = "MatchDefines::INFO_ACTION_CARD_LAYOUT_RENDERED"; // body: the node of the card bar
constexpr auto INFO_MATCH_USERS_UPDATE
    = "MatchDefines::INFO_MATCH_USERS_UPDATE"; // body: UserDataVO, an owner of one of the teams
constexpr auto INFO_CENTER_CAMERA_ON_MATCH_START = "MatchDefines::INFO_CENTER_CAMERA_ON_MATCH_START";
constexpr auto INFO_MATCH_RESULT_AVAILABLE
    = "MatchDefines::INFO_MATCH_RESULT_AVAILABLE"; // opens the result; body: MatchRewardVo

// What an event of a match is; see `MatchEventVo::type`.
constexpr int MATCH_EVENT_TYPE_GOAL = 1;
constexpr int MATCH_EVENT_TYPE_FOUL = 2;
constexpr int MATCH_EVENT_TYPE_CARD_YELLOW = 3;
constexpr int MATCH_EVENT_TYPE_CARD_RED = 4;
constexpr int MATCH_EVENT_TYPE_CARD_YELLOW_RED = 5;
constexpr int MATCH_EVENT_TYPE_INJURED = 6;
constexpr int MATCH_EVENT_TYPE_START = 7;
constexpr int MATCH_EVENT_TYPE_BREAK = 8;
constexpr int MATCH_EVENT_TYPE_BREAK_END = 9;
constexpr int MATCH_EVENT_TYPE_END = 10;

constexpr auto SEGMENT_TYPE_FLOW = "halftime_segment_flow";
constexpr auto SEGMENT_TYPE_CHANCE = "halftime_segment_chance";

constexpr double INGAME_DURATION = 2'700'000; // ms of play in one half

} // namespace MatchDefines
