#pragma once

/// How the game drives the isometric engine, and what it hears from it. Bodies without a class of their own
/// are objects on the grid (`IsoEngineObjectVO`).
namespace IsoEngineDefines {

// Commands.
constexpr auto CMD_SET_OPTIONS = "IsoEngineDefines::CMD_SET_OPTIONS"; // body: IsoEngineConfigurationVO
constexpr auto CMD_SET_ISO_SPACE = "IsoEngineDefines::CMD_INIT_ISO_SPACE"; // body: IsoEngineSpaceVO
constexpr auto CMD_SET_ACTION_MODE = "IsoEngineDefines::CMD_SET_ACTION_MODE"; // body: mode name (text)
/// Body: GPU display object.
constexpr auto CMD_SET_FIXED_ENVIRONMENT = "IsoEngineDefines::CMD_SET_FIXED_ENVIRONMENT";
/// Body: that display object.
constexpr auto CMD_REMOVE_FIXED_ENVIRONMENT = "IsoEngineDefines::CMD_REMOVE_FIXED_ENVIRONMENT";
/// Body: IsoEngineMoveViewToPositionNotificationVO.
constexpr auto CMD_MOVE_VIEW_TO_POSITION = "IsoEngineDefines::CMD_MOVE_VIEW_TO_POSITION";
/// Body: IsoEngineObjectNotificationVO.
constexpr auto CMD_INIT_NEW_OBJECT_PLACING = "IsoEngineDefines::CMD_INIT_NEW_OBJECT_PLACING";
/// Body: IsoEngineObjectNotificationVO. A group that can't be lifted as a whole is told as a failed move.
constexpr auto CMD_INIT_MOVE_OBJECT = "IsoEngineDefines::CMD_INIT_MOVE_OBJECT";
/// Body: IsoEngineObjectNotificationVO; type passed on.
constexpr auto CMD_ADD_OBJECT = "IsoEngineDefines::CMD_ADD_OBJECT";
/// Body: IsoEngineUpgradeItemInstanceNotificationVO.
constexpr auto CMD_UPGRADE_ITEM_INSTANCE = "IsoEngineDefines::CMD_UPGRADE_ITEM_INSTANCE";
/// Body: IsoEngineObjectNotificationVO (object, force).
constexpr auto CMD_REMOVE_OBJECT = "IsoEngineDefines::CMD_REMOVE_ITEM_INSTANCE";
/// Body: IsoEngineHighlightNotificationVO.
constexpr auto CMD_SET_HIGHLIGHT = "IsoEngineDefines::CMD_SET_ITEM_INSTANCE_HIGHLIGHT";
constexpr auto CMD_REMOVE_ALL_HIGHLIGHS = "IsoEngineDefines::CMD_REMOVE_ALL_HIGHLIGHS";
constexpr auto CMD_CLEAR_GRID = "IsoEngineDefines::CMD_CLEAR_GRID";
constexpr auto CMD_DISPOSE_UI = "IsoEngineDefines::CMD_DISPOSE_UI";
constexpr auto CMD_RESTORE_UI = "IsoEngineDefines::CMD_RESTORE_UI";
constexpr auto CMD_FORCE_RENDER = "IsoEngineDefines::CMD_FORCE_RENDER";
constexpr auto CMD_CANCEL_CURRENT_INTERACTION = "IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION";
/// Body: IsoEngineItemInstanceGroupNotificationVO (object, groupId, autoCreate).
constexpr auto CMD_ADD_OBJECT_TO_GROUP = "IsoEngineDefines::CMD_ADD_OBJECT_TO_GROUP";
/// Body: IsoEngineItemInstanceGroupNotificationVO (object, autoDestruct).
constexpr auto CMD_REMOVE_OBJECT_FROME_GROUP = "IsoEngineDefines::CMD_REMOVE_OBJECT_FROME_GROUP";
/// Body: IsoEngineItemInstanceGroupNotificationVO (group, else groupId).
constexpr auto CMD_DISSOLVE_GROUP = "IsoEngineDefines::CMD_REMOVE_GROUP";
constexpr auto CMD_MOVE_UNIT = "IsoEngineDefines::CMD_MOVE_UNIT"; // body: IsoEngineUnitNotificationVo
constexpr auto CMD_STOP_UNIT = "IsoEngineDefines::CMD_STOP_UNIT"; // body: IsoEngineUnitNotificationVo
constexpr auto CMD_ADD_GROUP = "IsoEngineDefines::CMD_ADD_GROUP";
/// Body: IsoEngineCellContentNotificationVO.
constexpr auto CMD_REMOVE_DISPLAYOBJECT_FROM_SPRITE = "IsoEngineDefines::CMD_REMOVE_CONTENT_FROM_CELL";
/// Body: IsoEngineCellContentNotificationVO.
constexpr auto CMD_ADD_DISPLAYOBJECT_TO_SPRITE = "IsoEngineDefines::CMD_ADD_CONTENT_TO_CELL";

// News. Some of these names ask the engine's view for something.
constexpr auto INFO_GRID_CLEARED = "IsoEngineDefines::INFO_GRID_CLEARED";
constexpr auto INFO_UI_DISPOSED = "IsoEngineDefines::INFO_UI_DISPOSED";
constexpr auto INFO_UI_RESTORED = "IsoEngineDefines::INFO_UI_RESTORED";
/// Body: the unit.
constexpr auto INFO_UNIT_MOVE_FINISHED = "IsoEngineInternalDefines::INFO_UNIT_MOVE_FINISHED";
/// Asks for it, body: the object.
constexpr auto INFO_OBJECT_UPDATED = "IsoEngineDefines::INFO_OBJECT_UPDATED";
constexpr auto INFO_INIT_ISO_ENGINE_MODULE_FINISHED
    = "IsoEngineDefines::INFO_INIT_ISO_ENGINE_MODULE_FINISHED";
/// Body: list of the objects on the tapped cell, or none.
constexpr auto INFO_OBJECTS_SELECTED = "IsoEngineDefines::INFO_ITEM_INSTANCE_SELECTED";
constexpr auto INFO_OBJECT_MOVING = "IsoEngineDefines::INFO_OBJECT_MOVING"; // body: the ghost object
/// Body: IsoEngineObjectNotificationVO of the move.
constexpr auto INFO_OBJECT_MOVE_FINISHED = "IsoEngineDefines::INFO_OBJECT_MOVE_FINISHED";
/// Body: IsoEngineObjectNotificationVO of the move.
constexpr auto INFO_OBJECT_MOVE_STARTED = "IsoEngineDefines::INFO_OBJECT_MOVE_STARTED";
/// Body: the object, back at its last position.
constexpr auto INFO_OBJECT_MOVE_FAILED = "IsoEngineDefines::INFO_OBJECT_MOVE_FAILED";
/// Body: IsoEngineObjectNotificationVO of the add; type passed on.
constexpr auto INFO_OBJECT_PLACE_FINISHED = "IsoEngineDefines::INFO_OBJECT_PLACE_FINISHED";
/// Body: the object, its sprite already disposed.
constexpr auto INFO_OBJECT_PLACE_FAILED = "IsoEngineDefines::INFO_OBJECT_PLACE_FAILED";
/// Body: the new object.
constexpr auto INFO_OBJECT_PLACE_STARTED = "IsoEngineDefines::INFO_OBJECT_PLACE_STARTED";
/// Asks for it, body: the object.
constexpr auto INFO_OBJECT_ROTATED = "IsoEngineDefines::INFO_ITEM_INSTANCE_ROTATED";
/// Body: IsoEngineUpgradeItemInstanceNotificationVO.
constexpr auto INFO_ITEM_INSTANCE_UPGRADED = "IsoEngineDefines::INFO_ITEM_INSTANCE_UPGRADED";
/// Body: the old item, back on the grid.
constexpr auto INFO_ITEM_INSTANCE_UPGRADE_FAILED = "IsoEngineDefines::INFO_ITEM_INSTANCE_UPGRADE_FAILED";
/// Body: IsoEngineObjectNotificationVO with only the object set.
constexpr auto INFO_OBJECT_REMOVED = "IsoEngineDefines::INFO_OBJECT_REMOVED";
constexpr auto INFO_FREE_CELLS_CHANGED = "IsoEngineDefines::INFO_FREE_CELLS_CHANGED";
constexpr auto INFO_VIEW_MOVED = "IsoEngineDefines::INFO_VIEW_MOVED";
constexpr auto INFO_PANNING_VIEW = "IsoEngineDefines::INFO_PANNING_VIEW";
constexpr auto INFO_VIEW_PANNED = "IsoEngineDefines::INFO_VIEW_PANNED";
/// Body: the current zoom factor (number).
constexpr auto INFO_ZOOM_LEVEL_CHANGED = "IsoEngineDefines::INFO_ZOOM_LEVEL_CHANGED";
/// Body: whether the player has come closer, with two fingers or the wheel.
constexpr auto INFO_VIEW_ZOOMED = "IsoEngineDefines::INFO_VIEW_ZOOMED";
constexpr auto INFO_ZOOM_IN = "IsoEngineDefines::INFO_ZOOM_IN"; // asks for it
constexpr auto INFO_ZOOM_OUT = "IsoEngineDefines::INFO_ZOOM_OUT"; // asks for it
constexpr auto INFO_MOUSE_EVENTS_ENABLED = "IsoEngineDefines::INFO_MOUSE_EVENTS_ENABLED"; // asks for it
constexpr auto INFO_MOUSE_EVENTS_DISABLED = "IsoEngineDefines::INFO_MOUSE_EVENTS_DISABLED"; // asks for it
/// Body: the object, now drawn in the ghost scene.
constexpr auto INFO_GHOST_ADDED = "IsoEngineDefines::INFO_GHOST_ADDED";
constexpr auto INFO_OVERLAY_OPENED = "IsoEngineDefines::INFO_OVERLAY_OPENED"; // asks for it
constexpr auto INFO_DISPOSED_UI = "IsoEngineDefines::INFO_DISPOSED_UI";
constexpr auto INFO_ZOOM_RESET_REQUESTED = "IsoEngineDefines::INFO_ZOOM_RESET_REQUESTED"; // asks for it
/// Body: IsoEngineUpgradeItemInstanceNotificationVO.
constexpr auto INFO_ITEM_PREPARED_FOR_LEVELUP = "IsoEngineDefines::INFO_ITEM_PREPARED_FOR_LEVELUP";
constexpr auto INFO_ZOOM_LEVEL_CHANGE = "IsoEngineDefines::INFO_ZOOM_LEVEL_CHANGE"; // asks for it
constexpr auto INFO_OBJECT_ROLL_OVER = "IsoEngineDefines::INFO_ITEM_INSTANCE_ROLL_OVER";
constexpr auto INFO_OBJECT_ROLL_OUT = "IsoEngineDefines::INFO_ITEM_INSTANCE_ROLL_OUT";
constexpr auto INFO_HOVERD_OBJECTS_UPDAED = "IsoEngineDefines::itemInstances";
constexpr auto INFO_SELECTION_CHANGED = "IsoEngineDefines::INFO_SELECTION_CHANGED";
constexpr auto INFO_VISIBILITY_TOGGLE_REQUESTED = "IsoEngineDefines::INFO_VISIBILITY_TOGGLE_REQUESTED";

/// An object was put down with the shift key held: another one of its kind follows.
constexpr auto TYPE_CONTINIOUSLY = "IsoEngineDefines::TYPE_CONTINIOUSLY";

} // namespace IsoEngineDefines
