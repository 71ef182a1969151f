#pragma once

/// The zones of a line-up, and the notifications of teams, players, line-ups and trainings.
namespace TeamDefines {

constexpr auto ZONE_KEEPER = "keeper";
constexpr auto ZONE_DEFENDER = "defender";
constexpr auto ZONE_MIDFIELDER = "midfielder";
constexpr auto ZONE_OFFENDER = "offender";

// Teams. The current one is that of the grid on the screen.
constexpr auto INFO_TEAM_UPDATE = "TeamDefines::INFO_TEAM_UPDATE"; // body: TeamVO
constexpr auto INFO_CURRENT_TEAM_CHANGED = "TeamDefines::INFO_CURRENT_TEAM_CHANGED"; // body: TeamVO
constexpr auto CMD_CHANGE_CURRENT_TEAM = "TeamDefines::CMD_CHANGE_CURRENT_TEAM"; // body: GridVO
/// Brings a team up to date and answers with the notification that the body names.
constexpr auto CMD_RELOAD_TEAM = "TeamDefines::CMD_RELOAD_TEAM"; // body: TeamNotificationVo
constexpr auto CMD_HANDLE_TEAM_UPDATE = "TeamDefines::CMD_HANDLE_TEAM_UPDATE"; // body: EventVo

// The own club: its name, emblem, favourite club, morale and places.
constexpr auto CMD_CREATE_TEAM = "TeamDefines::CMD_CREATE_TEAM"; // body: TeamNotificationVo
constexpr auto INFO_TEAM_CREATION_REQUIRED = "TeamDefines::INFO_TEAM_CREATION_REQUIRED"; // opens the dialog
constexpr auto INFO_TEAM_EDIT_REQUIRED
    = "TeamDefines::INFO_TEAM_EDIT_REQUIRED"; // the same for the emblem alone; body: the own TeamVO
constexpr auto INFO_TEAM_CREATION_FAILED = "TeamDefines::INFO_TEAM_CREATION_FAILED"; // opens it again
constexpr auto INFO_TEAM_EDIT_FAILED = "TeamDefines::INFO_TEAM_EDIT_FAILED";
constexpr auto CMD_CHANGE_TEAM_NAME = "TeamDefines::CMD_CHANGE_TEAM_NAME"; // body: the name
constexpr auto CMD_UNLOCK_PLAYER_SLOT = "TeamDefines::CMD_UNLOCK_PLAYER_SLOT";
constexpr auto CMD_RESTORE_TEAM_MORALE = "TeamDefines::CMD_RESTORE_TEAM_MORALE"; // body: TeamNotificationVo
constexpr auto INFO_CLUB_SELECTION_REQUIRED = "TeamDefines::INFO_CLUB_SELECTION_REQUIRED"; // opens the dialog
constexpr auto CMD_CLUB_SELECTED = "TeamDefines::CMD_CLUB_SELECTED"; // body: TeamNotificationVo
constexpr auto INFO_FAV_CLUBS_CHANGED = "TeamDefines::INFO_FAV_CLUBS_CHANGED"; // body: all ClubVos
constexpr auto CMD_SET_TEAM_POPUP_VISIBLILITY
    = "TeamDefines::CMD_SET_TEAM_POPUP_VISIBLILITY"; // body: whether it is open
constexpr auto CMD_SET_CLUB_SELECTION_POPUP_VISIBILITY
    = "TeamDefines::CMD_SET_CLUB_SELECTION_POPUP_VISIBILITY"; // body: whether it is open

// Players.
constexpr auto INFO_PLAYER_UPDATE = "TeamDefines::INFO_PLAYER_UPDATE"; // body: PlayerVo
constexpr auto CMD_HANDLE_PLAYER_ADD = "TeamDefines::CMD_HANDLE_PLAYER_ADD"; // body: EventVo
constexpr auto CMD_HANDLE_PLAYER_REMOVE = "TeamDefines::CMD_HANDLE_PLAYER_REMOVE"; // body: EventVo
constexpr auto CMD_HANDLE_PLAYER_UPDATE = "TeamDefines::CMD_HANDLE_PLAYER_UPDATE"; // body: EventVo
constexpr auto CMD_HANDLE_PLAYER_WILL_RETIRE = "TeamDefines::CMD_HANDLE_PLAYER_WILL_RETIRE"; // body: EventVo
constexpr auto CMD_HANDLE_PLAYER_RETIRED = "TeamDefines::CMD_HANDLE_PLAYER_RETIRED"; // body: EventVo
constexpr auto CMD_UPDATE_PLAYER_VALUES = "TeamDefines::CMD_UPDATE_PLAYER_VALUES"; // body: PlayerUpdateVo
constexpr auto CMD_HEALING_PLAYER = "TeamDefines::CMD_HEALING_PLAYERS"; // body: PlayerNotificationVo
constexpr auto CMD_RESTORE_PLAYERS_FRESHNESS
    = "TeamDefines::CMD_RESTORE_PLAYERS_FRESHNESS"; // body: PlayersNotificationVo

// The squad and the transfer market.
constexpr auto INFO_TEAM_MANAGEMENT_REQUESTED
    = "TeamDefines::INFO_TEAM_MANAGEMENT_REQUESTED"; // opens the squad
constexpr auto INFO_TRANSFERMARKET_REQUESTED
    = "TeamDefines::INFO_TRANSFERMARKET_REQUESTED"; // opens the market
constexpr auto INFO_TRANSFER_MARKET_PLAYERS_UPDATE = "TeamDefines::INFO_TRANSFER_MARKET_PLAYERS_UPDATE";
constexpr auto CMD_FILTER_RESULT = "TeamDefines::CMD_FILTER_RESULT"; // body: FilterNotificationVo
constexpr auto CMD_PAGE_TRANSFERMARKET_FORWARD = "TeamDefines::CMD_PAGE_TRANSFERMARKET_FORWARD";
constexpr auto CMD_PAGE_TRANSFERMARKET_BACKWARD = "TeamDefines::CMD_PAGE_TRANSFERMARKET_BACKWARD";
constexpr auto CMD_PAGE_TRANSFERMARKET_FIRST_PAGE = "TeamDefines::CMD_PAGE_TRANSFERMARKET_FIRST_PAGE";
constexpr auto CMD_PAGE_TRANSFERMARKET_LAST_PAGE = "TeamDefines::CMD_PAGE_TRANSFERMARKET_LAST_PAGE";
constexpr auto CMD_BUY_PLAYER = "TeamDefines::CMD_BUY_PLAYER"; // body: PlayerNotificationVo
constexpr auto CMD_SELL_PLAYER = "TeamDefines::CMD_OFFER_PLAYER"; // body: PlayerNotificationVo
constexpr auto INFO_PLAYER_BOUGHT = "TeamDefines::INFO_PLAYER_BOUGHT"; // body: PlayerVo
constexpr auto INFO_PLAYER_SOLD = "TeamDefines::INFO_PLAYER_SOLD"; // body: PlayerVo
constexpr auto INFO_PLAYER_TRANSFER_CANCELD = "TeamDefines::INFO_PLAYER_TRANSFER_CANCELD"; // body: PlayerVo

// Line-up and tactics.
constexpr auto INFO_LINEUP_CHANGE_REQUESTED
    = "TeamDefines::INFO_LINEUP_CHANGE_REQUESTED"; // opens the dialog; body: TeamVO
constexpr auto INFO_TACTIC_CHANGE_REQUESTED = "TeamDefines::INFO_TACTIC_CHANGE_REQUESTED";
constexpr auto INFO_LINEUP_CHANGED = "TeamDefines::INFO_LINEUP_CHANGED"; // here, saved or not; body: TeamVO
constexpr auto INFO_LINEUP_UPDATE = "TeamDefines::INFO_LINEUP_UPDATE"; // it is saved; body: TempLineUpVo
constexpr auto INFO_LINEUP_CONFIRMED = "TeamDefines::INFO_LINEUP_CONFIRMED"; // heard, but nobody sends it
constexpr auto INFO_LINEUP_VALUES_UPDATE = "TeamDefines::INFO_LINEUP_VALUES_UPDATE"; // body: LineupValuesVo
constexpr auto CMD_HANDLE_LINEUP_VALUES_UPDATE
    = "TeamDefines::CMD_HANDLE_LINEUP_VALUES_UPDATE"; // body: EventVo
// All these have a LineupNotificationVo as body, but for the tactics, which have none.
constexpr auto CMD_REVERT_LINEUP = "TeamDefines::CMD_REVERT_LINEUP";
constexpr auto CMD_APPLY_LINEUP = "TeamDefines::CMD_APPLY_LINEUP";
constexpr auto CMD_APPLY_TACTICS = "TeamDefines::CMD_APPLY_TACTICS";
constexpr auto CMD_ADD_PLAYER_TO_LINEUP = "TeamDefines::CMD_ADD_PLAYER_TO_LINEUP";
constexpr auto CMD_REMOVE_PLAYER_FROM_LINEUP = "TeamDefines::CMD_REMOVE_PLAYER_FROM_LINEUP";
constexpr auto CMD_SET_TACTICAL_ALIGNMENT = "TeamDefines::CMD_SET_TACTICAL_ALIGNMENT";
constexpr auto CMD_SET_TACTICAL_HARDNESS = "TeamDefines::CMD_SET_TACTICAL_HARDNESS";

// Trainings. The commands with a body take a TrainingNotificationVo.
constexpr auto INFO_ITEM_INSTANCE_TRAININGS_REQUIRED
    = "TeamDefines::INFO_ITEM_INSTANCE_TRAININGS_REQUIRED"; // opens the dialog; body: the building
constexpr auto CMD_START_TRAININGS = "TeamDefines::CMD_START_TRAINING";
constexpr auto CMD_ADD_PLAYER_TO_TRAINING = "TeamDefines::CMD_ADD_PLAYER_TO_TRAINING";
constexpr auto CMD_REMOVE_PLAYER_FROM_TRAINING = "TeamDefines::CMD_REMOVE_PLAYER_FROM_TRAINING";
constexpr auto CMD_START_ACCELERATE_TRAINING = "TeamDefines::CMD_START_ACCELERATE_TRAINING";
constexpr auto CMD_RESET_TRAINING_INSTANCES = "TeamDefines::CMD_RESET_TRAINING_INSTANCES"; // no body
constexpr auto CMD_LOAD_TEAM_TRAINING_INSTANCES = "TeamDefines::CMD_LOAD_TEAM_TRAINING_INSTANCES"; // no body
constexpr auto CMD_CONFIRM_TRAINING_RESULTS
    = "TeamDefines::CMD_CONFIRM_TRAINING_RESULTS"; // they were seen; no body
constexpr auto CMD_HANDLE_TRAINING_INSTANCE_FINISHED
    = "TeamDefines::CMD_HANDLE_TRAINING_INSTANCE_FINISHED"; // body: EventVo
constexpr auto INFO_PLAYER_ADDED_TO_TRAINING_INSTANSTACE
    = "TeamDefines::INFO_PLAYER_ADDED_TO_TRAINING_INSTANSTACE";
constexpr auto INFO_PLAYER_REMOVED_FROM_TRAINING_INSTANSTACE
    = "TeamDefines::INFO_PLAYER_REMOVED_FROM_TRAINING_INSTANSTACE";
constexpr auto INFO_TRAINING_INSTANCES_RESETTED
    = "TeamDefines::INFO_TRAINING_INSTANCES_RESETTED"; // those not started are empty
constexpr auto INFO_TRAINING_INSTANCE_PENDING
    = "TeamDefines::INFO_TRAINING_INSTANCE_PENDING"; // asked to start; body: TrainingInstanceVo
constexpr auto INFO_TRAINING_INSTANCE_STARTED
    = "TeamDefines::CMD_TRAINING_INSTANCE_STARTED"; // once for each player; body: TrainingInstanceVo
constexpr auto INFO_TRAINING_INSTANCE_FINISHED
    = "TeamDefines::CMD_TRAINING_INSTANCE_FINISHED"; // body: TrainingInstanceVo
constexpr auto INFO_TRAINING_INSTANCE_START_FAILED
    = "TeamDefines::INFO_TRAINING_INSTANCE_START_FAILED"; // during a match
constexpr auto INFO_TRAINING_TIME_CHECKED
    = "TeamDefines::INFO_TRAINING_TIME_CHECKED"; // it ends before the next match, or may miss it
constexpr auto INFO_TRAINING_RESULT_AVAILABLE
    = "TeamDefines::INFO_TRAINING_RESULT_AVAILABLE"; // opens the dialog; body: TrainingInstanceVo

// Known to others, but neither sent nor heard here.
constexpr auto CMD_ACTIVITY_TIMEOUT = "TeamDefines::CMD_ACTIVITY_TIMEOUT";
constexpr auto INFO_OFFER_PLAYER_PRICE_REQUESTED = "TeamDefines::INFO_OFFER_PLAYER_PRICE_REQUESTED";
constexpr auto INFO_OFFER_PLAYER_EDIT_REQUESTED = "TeamDefines::INFO_OFFER_PLAYER_EDIT_REQUESTED";
constexpr auto INFO_TEAM_PROFILE_REQUESTED = "TeamDefines::INFO_TEAM_PROFILE_REQUESTED";
constexpr auto INFO_TEAM_NAME_CHANGE_REQUESTED = "TeamDefines::INFO_TEAM_NAME_CHANGE_REQUESTED";
constexpr auto INFO_TEAM_COUNTRY_CHANGE_REQUESTED = "TeamDefines::INFO_TEAM_COUNTRY_CHANGE_REQUESTED";

} // namespace TeamDefines
