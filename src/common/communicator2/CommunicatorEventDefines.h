/*
 * Provides the strings by which server events are matched. CommunicatorEventProxy looks up an
 * arriving event by its whole name, so domain, colons, spelling and case must agree exactly with
 * what the sender uses; a name that differs in one letter finds no listener and nothing is
 * reported. The constants are free to differ from their strings, and several do, so search for the
 * string when tracing an event.
 */
#pragma once

/// The names of server events: a domain, two colons and the event's own name.
namespace CommunicatorEventDefines {

constexpr auto BOOTSTRAP_ENGINE_READY = "Bootstrap::ENGINE_READY";
constexpr auto BOOTSTRAP_APP_READY = "Bootstrap::APPLICATION_READY";

constexpr auto USER_DATA_CHANGED = "User::UPDATED";
// This pair is in the "User" domain. INVENTORY_ITEM_ADDED and INVENTORY_ITEM_REMOVED below are
// separate events, and listening to one pair doesn't bring the other.
constexpr auto ITEM_PURCHASED = "User::ITEM_PURCHASED";
constexpr auto ITEM_REMOVED = "User::ITEM_REMOVED";
constexpr auto OPEN_ACHIEVEMENTS = "User::SHOW_ACHIEVEMENTS";
constexpr auto USER_LOGOUT = "User::LOG_OUT";
constexpr auto RELOAD = "User::RELOAD";
constexpr auto FINISH_TUTORIAL = "User::FINISH_TUTORIAL";
constexpr auto LOGIN_BONUS_RECEIVED = "User::LOGIN_BONUS_RECEIVED";

// Differs from the next name by a single letter in both constant and string, yet they are two
// events.
constexpr auto REMOVE_ITEM_INSTANCE = "ItemInstance::REMOVE_ITEM_INSTANCE";
constexpr auto REMOVED_ITEM_INSTANCE = "ItemInstance::REMOVED_ITEM_INSTANCE";
constexpr auto ADDED_ITEM_INSTANCE = "ItemInstance::ADDED_ITEM_INSTANCE";
constexpr auto LEVELUP_ITEM_INSTANCE = "ItemInstance::LEVELUP_ITEM_INSTANCE";
constexpr auto UPDATE_ITEM_INSTANCE = "ItemInstance::UPDATED";
constexpr auto CONFIGURE_ITEM_INSTANCE = "ItemInstance::EDIT";
constexpr auto CONFIRM_PREMIUM_ITEM_PLACEMENT = "ItemInstance::PREMIUM_ITEM_INSTANCE_CONFIRMED";
// The spelling at the end of the string is part of the name: correcting it on one side only would
// break the match.
constexpr auto CANCEL_PREMIUM_ITEM_PLACEMENT = "ItemInstance::PREMIUM_ITEM_INSTANCE_CANCELD";

constexpr auto GRID_UPDATED = "Grid::UPDATED";

constexpr auto TEAM_UPDATED = "Team::UPDATED";

constexpr auto PLAYER_ADDED = "Player::ADDED";
constexpr auto PLAYER_REMOVED = "Player::REMOVED";
constexpr auto PLAYER_SOLD = "Player::SOLD";
constexpr auto PLAYER_BOUGHT = "Player::BOUGHT";
constexpr auto PLAYER_UPDATED = "Player::UPDATED";
constexpr auto PLAYER_SUBSTITUTION = "Player::SUBSTITUTION";
constexpr auto PLAYER_WILL_RETIRE = "Player::WILL_RETIRE";
constexpr auto PLAYER_RETIRED = "Player::RETIRED";

// The walker events belong to the "Grid" domain although they stand apart from GRID_UPDATED.
constexpr auto ADD_WALKER = "Grid::INCREASE_WALKER";
constexpr auto REMOVE_WALKER = "Grid::DECREASE_WALKER";

constexpr auto ZOOM_IN = "IsoEngine::ZOOM_IN";
constexpr auto ZOOM_OUT = "IsoEngine::ZOOM_OUT";
constexpr auto CANCEL_CURRENT_ACTION = "IsoEngine::CANCEL_CURRENT_ACTION";
constexpr auto CANCEL_CURRENT_ACTION_BY_KEY = "IsoEngine::ESC";
constexpr auto LOAD_USER_GRID = "IsoEngine::LOAD_USER_GRID";

constexpr auto PLAY_BACKGROUND_SOUND = "Sound::PLAY_BACKGROUND_SOUND";
constexpr auto STOP_BACKGROUND_SOUND = "Sound::STOP_BACKGROUND_SOUND";
constexpr auto PLAY_EVENT_SOUND = "Sound::PLAY_EVENT_SOUND";
constexpr auto STOP_EVENT_SOUND = "Sound::STOP_EVENT_SOUND";
constexpr auto CHANGE_VOLUME = "Sound::CHANGE_VOLUME";
constexpr auto MUTE_SOUND = "Sound::MUTE_SOUND";
constexpr auto UNMUTE_SOUND = "Sound::UNMUTE_SOUND";

constexpr auto INVENTORY_ITEM_ADDED = "Inventory::ITEM_ADDED";
constexpr auto INVENTORY_ITEM_REMOVED = "Inventory::ITEM_REMOVED";

// The domain is "BottomBar", so filtering by a friend list domain would miss it.
constexpr auto FRIENDLIST_INVALIDATED = "BottomBar::REFRESH_FRIENDLIST";

constexpr auto REWARD_RECIEVED = "User::REWARDS_RECEIVED";

// One of two names here whose event part is in mixed case; the other is "ActionCard::Played".
// Changing them to capitals would stop them from matching.
constexpr auto LOOT_REWARD_RECIEVED = "LootItem::Dropped";

constexpr auto MATCH_SCHEDULED = "Match::CREATED";

// A separate name from "User::REWARDS_RECEIVED" above: the lookup takes whole names, so a listener
// for one doesn't hear the other.
constexpr auto MATCH_REWARDS_RECEIVED = "User::MATCH_REWARDS_RECEIVED";

constexpr auto BET_WON = "Bet::WON";
constexpr auto BET_TENDENCE_WON = "Bet::EXACTLY_WON";
constexpr auto BET_LOST = "Bet::LOST";

constexpr auto QUEST_TASK_INSTANCE_UPDATED = "Quest::TASK_UPDATED";
constexpr auto QUEST_FINISHED = "Quest::FINISHED";
constexpr auto QUEST_UNLOCKED = "Quest::UNLOCKED";

constexpr auto ACHIEVEMENT_INSTANCE_SUCCEEDED = "Achievement::SUCCEEDED";

constexpr auto CONTRACT_TIMEOUT = "SponsorshipContract::FULFILLED";

constexpr auto TOURNAMENT_JOINED = "Tournament::TEAM_ADDED";
constexpr auto TOURNAMENT_REMOVED = "Tournament::TEAM_REMOVED";

constexpr auto TOURNAMENT_INSTANCE_JOINED = "TournamentInstance::TEAM_ADDED";
constexpr auto TOURNAMENT_INSTANCE_FINISHED = "TournamentInstance::FINISHED";

constexpr auto TRAINING_INSTANCE_FINISHED = "TrainingInstance::FINISHED";

constexpr auto TEAM_PROMOTED = "Team::PROMOTED";
constexpr auto TEAM_RELEGATED = "Team::RELEGATED";

constexpr auto LOOT_ITEM_ADDED = "LootItemInventory::ADDED";
constexpr auto LOOT_ITEM_REMOVED = "LootItemInventory::REMOVED";

constexpr auto ACTION_CARD_ADDED = "ActionCardInventory::ADDED";
constexpr auto ACTION_CARD_REMOVED = "ActionCardInventory::REMOVED";

// Its domain is "Team", as for TEAM_UPDATED, but each needs a listener of its own.
constexpr auto LINEUP_VALUES_UPDATED = "Team::VALUES_UPDATED";

constexpr auto PAYMENT_STATUS_UPDATE = "Payment::STATUS_UPDATE";

constexpr auto ACTION_CARD_PLAYED = "ActionCard::Played";

// The constants say bonus, the strings "Invitation"; only BONUS_OPEN_POPUP has "Bonus" as its
// domain.
constexpr auto BONUS_CREATED = "Invitation::CREATED";
constexpr auto BONUS_UPDATED = "Invitation::UPDATED";

constexpr auto BONUS_OPEN_POPUP = "Bonus::OPEN_POPUP";

} // namespace CommunicatorEventDefines
