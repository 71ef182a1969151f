#pragma once

/// What can be done with the items on the grid.
namespace GridActionsDefines {

// Modes, by the names under which the engine knows them, too.
constexpr auto DEFAULT_MODE_ACTION = "defaultAction";
constexpr auto MOVE_MODE_ACTION = "moveAction";
constexpr auto WRECK_MODE_ACTION = "wreckAction";
constexpr auto LEVELUP_MODE_ACTION = "levelUpAction";
constexpr auto INVENTORY_MODE_ACTION = "inventoryAction";
constexpr auto PLACE_ITEM_ACTION = "placeItemAction";
constexpr auto SUPPORT_FRIEND_ACTION_MODE = "GridActionsDefines::SUPPORT_FRIEND_ACTION_MODE";
constexpr auto DESTRUCTIVE_FRIEND_ACTION_MODE = "GridActionsDefines::DESTRUCTIVE_FRIEND_ACTION_MODE";
constexpr auto CANCEL_STATE_MODE = "GridActionsDefines::CANCEL_STATE_MODE"; // finish a building at once
constexpr auto FRIENDLY_MATCH_MODE = "GridActionsDefines::FRIENDLY_MATCH_MODE";
constexpr auto TRAINING_MODE = "GridActionsDefines::TRAINING_MODE";
constexpr auto BET_MODE = "GridActionsDefines::BET_MODE";

// Commands. Body: GridActionNotificationVo, where nothing else is said.
constexpr auto CMD_REMOVE_ITEM_INSTANCE = "GridActionsDefines::CMD_REMOVE_ITEM_INSTANCE";
constexpr auto CMD_MOVE_ITEM_INSTANCE = "GridActionsDefines::CMD_MOVE_ITEM_INSTANCE";
constexpr auto CMD_STORE_ITEM_INSTANCE = "GridActionsDefines::CMD_STORE_ITEM_INSTANCE";
constexpr auto CMD_SELECT_ITEM_INSTANCE = "GridActionsDefines::CMD_SELECT_ITEM_INSTANCE";
constexpr auto CMD_LEVELUP_ITEM_INSTANCE = "GridActionsDefines::CMD_LEVELUP_ITEM_INSTANCE";
constexpr auto CMD_ACTION_MODE_CHANGE = "GridActionsDefines::CMD_ACTION_CLICKED"; // body: the mode's name
constexpr auto CMD_ACTION_CANCELED = "GridActionsDefines::CMD_ACTION_CANCELED"; // no body
constexpr auto CMD_CUSTOM_OVERLAY_ACTION = "GridActionsDefines::CMD_CUSTOM_OVERLAY_ACTION";
constexpr auto CMD_STADIUM_ACTION = "GridActionsDefines::CMD_STADIUM_ACTION";
constexpr auto CMD_BET_ACTION = "GridActionsDefines::CMD_BET_ACTION";
constexpr auto CMD_APPLY_GRID_ACTION = "GridActionsDefines::CMD_APPLY_GRID_ACTION";

constexpr auto INFO_ACTION_QUEUE_UPDATE
    = "GridActionsDefines::INFO_ACTION_QUEU_UPDATE"; // another action has come to the head of the queue
constexpr auto TYPE_CHEATED = "GridActionsDefines::TYPE_CHEATED"; // of notifications that testers send

// Icons in the wheel of actions.
constexpr auto MOVE_MODE_ACTION_FRAMELABEL = "move";
constexpr auto WRECK_MODE_ACTION_FRAMELABEL = "remove";
constexpr auto LEVELUP_MODE_ACTION_FRAMELABEL = "ugrade";
constexpr auto INVENTORY_MODE_ACTION_FRAMELABEL = "inventory";
constexpr auto PLACE_ITEM_ACTION_FRAMELABEL = "placeMode";
constexpr auto CANCEL_STATE_ACTION_FRAMELABEL = "earn";

} // namespace GridActionsDefines
