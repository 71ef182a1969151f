#pragma once

/// What the parts of the engine tell each other.
namespace IsoEngineInternalDefines {

/// Body: the object.
constexpr auto CMD_ADD_ITEM_INSTANCE_ACTION_GHOST
    = "IsoEngineInternalDefines::CMD_ADD_ITEM_INSTANCE_ACTION_GHOST";
constexpr auto CMD_REMOVE_ACTION_GHOST = "IsoEngineInternalDefines::CMD_REMOVE_ITEM_INSTANCE_ACTION_GHOST";
/// Body: IsoEngineObjectNotificationVO.
constexpr auto CMD_SET_OBJECT_POSITION = "IsoEngineInternalDefines::CMD_SET_ITEM_INSTANCE_POSITION";
/// Body: the ghost.
constexpr auto CMD_FADE_OUT_SURROUNDING_ITEM_INSTANCES
    = "IsoEngineInternalDefines::CMD_FADE_OUT_SURROUNDING_ITEM_INSTANCES";
/// Body: the ghost.
constexpr auto CMD_FADE_IN_SURROUNDING_ITEM_INSTANCES
    = "IsoEngineInternalDefines::CMD_FADE_IN_SURROUNDING_ITEM_INSTANCES";
/// Body: IsoEngineObjectNotificationVO (object, position).
constexpr auto CMD_MOVE_OBJECT = "IsoEngineInternalDefines::CMD_MOVE_OBJECT";
constexpr auto INFO_INIT_ISO_ENGINE_MODULE_FINISHED
    = "IsoEngineInternalDefines::INFO_INIT_ISO_ENGINE_MODULE_FINISHED";
constexpr auto INFO_GROUP_ADDED = "IsoEngineInternalDefines::INFO_GROUP_ADDED"; // body: the group
constexpr auto INFO_GROUP_REMOVED = "IsoEngineInternalDefines::INFO_GROUP_REMOVED"; // body: the group
/// Body: the member.
constexpr auto INFO_OBJECT_ADDED_TO_GROUP = "IsoEngineInternalDefines::INFO_OBJECT_ADDED_TO_GROUP";
/// Body: the member.
constexpr auto INFO_OBJECT_REMOVED_FROM_GROUP = "IsoEngineInternalDefines::INFO_OBJECT_REMOVED_FROM_GROUP";
constexpr auto INFO_UNIT_ADDED = "IsoEngineInternalDefines::INFO_UNIT_ADDED"; // body: the unit
constexpr auto INFO_UNIT_REMOVED = "IsoEngineInternalDefines::INFO_UNIT_REMOVED"; // body: the unit
constexpr auto CMD_MOVE_UNIT = "IsoEngineInternalDefines::CMD_MOVE_UNIT"; // body: the unit
/// Body: the unit.
constexpr auto INFO_UNIT_MOVE_STARTED = "IsoEngineInternalDefines::INFO_UNIT_MOVE_STARTED";
constexpr auto INFO_ACTION_GHOST_ADDED = "IsoEngineDefines::INFO_ACTION_GHOST_ADDED"; // body: the ghost
/// Body: the former ghost.
constexpr auto INFO_ACTION_GHOST_REMOVED = "IsoEngineDefines::INFO_ACTION_GHOST_REMOVED";
constexpr auto INFO_ACTION_MODE_CHANGED = "IsoEngineInternalDefines::INFO_ACTION_MODE_CHANGED";
constexpr auto INFO_UNIT_MOVED = "IsoEngineInternalDefines::INFO_UNIT_MOVED"; // body: the unit
constexpr auto INFO_ISO_SPACE_CHANGED = "IsoEngineInternalDefines::INFO_ISO_SPACE_CHANGED";
constexpr auto INFO_GRID_CLEARED = "IsoEngineInternalDefines::INFO_GRID_CLEARED";

constexpr int GRID_CELL_SIZE = 50; // iso pixels
constexpr int GRID_SECTOR_SIZE = 15; // cells
constexpr int HIGHLIGHT_COLOR_MOUSE_OVER_ITEM = 0xFFAC00;
constexpr int HIGHLIGHT_COLOR_CELL_FREE = 0x00FF00;
constexpr int HIGHLIGHT_COLOR_CELL_NOT_FREE = 0xFF0000;
constexpr double GHOST_ALPHA = 1;
constexpr double GRID_SECTOR_ALPHA = 0.3;
constexpr int GRID_SECTOR_COLOR = 0x2C2C2C;
constexpr int EVENT_HORIZON_COLOR = 0x36C2F8;
constexpr double EVENT_HORIZON_ALPHA = 0.3;
constexpr double EVENT_HORIZON_LINE_STRENGTH = 3;
constexpr double EVENT_HORIZON_LINE_ALPHA = 1;
constexpr double ZOOM_LEVEL_STEP = 0.25;

/// How near and how far the camera goes, by the device.
double MAX_ZOOM_IN_FACTOR();
double MAX_ZOOM_OUT_FACTOR();

} // namespace IsoEngineInternalDefines

/// The states that the engine's objects can be in.
namespace IsoEngineItemInstanceStateDefines {

constexpr auto UNSET = "Unset";
constexpr auto BUILDING = "Building";
constexpr auto READY = "Ready";
constexpr auto WITHERED = "Withered";
constexpr auto DIRTY = "Dirty";
constexpr auto GHOST = "Ghost";
constexpr auto RAISING33 = "Raising33";
constexpr auto RAISING66 = "Raising66";
constexpr auto RAISING100 = "Raising100";
constexpr auto RAISED = "Raised";
constexpr auto PRODUCING = "Producing";
constexpr auto PRODUCED = "Produced";

} // namespace IsoEngineItemInstanceStateDefines
