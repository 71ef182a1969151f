#pragma once

/// The notifications of the grid that the shown club stands on.
namespace GridDataDefines {

constexpr auto TEMP_GROUP_NAME = "tempGroup"; // of an item that is being moved with what stands on it

constexpr auto CMD_CHANGE_CURRENT_GIRD = "GridDataDefines::CMD_CHANGE_GIRD"; // body: UserDataVO
constexpr auto INFO_GRID_CONTENT_CHANGED = "GridDataDefines::INFO_GRID_CONTENT_CHANGED";
/// Body: GameItemInstanceVO.
constexpr auto INFO_ITEM_INSTANCE_STATE_CHANGED = "GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED";
/// Body: GameItemInstanceVO.
constexpr auto INFO_ITEM_INSTANCE_STATE_SELCTION_REQUIRED
    = "GridDataDefines::INFO_ITEM_INSTANCE_STATE_SELCTION_REQUIRED";
constexpr auto INFO_ITEM_INSTANCE_REMOVED = "GridDataDefines::INFO_ITEM_INSTANCE_REMOVED";
/// Body: GameItemInstanceVO.
constexpr auto CMD_SET_ITEM_INSTANCE_NEXT_STATE = "GridDataDefines::CMD_SET_ITEM_INSTANCE_NEXT_STATE";
/// Body: list [GameItemInstanceVO, StateVo].
constexpr auto CMD_SELECT_ITEM_INSTANCE_NEXT_STATE = "GridDataDefines::CMD_SELECT_ITEM_INSTANCE_NEXT_STATE";
/// Body: GridActionNotificationVo.
constexpr auto CMD_FINISH_ITEM_INSTANCE_STATE = "GridDataDefines::CMD_CANCEL_ITEM_INSTANCE_STATE";
/// Body: StateInstanceVo.
constexpr auto CMD_ITEM_INSTANCE_STATE_TIMEOUT = "GridDataDefines::CMD_ITEM_INSTANCE_STATE_TIMEOUT";
/// Body: GameItemInstanceVO.
constexpr auto CMD_ITEM_INSTANCE_INTERACTION_CONFIRMED
    = "GridDataDefines::CMD_ITEM_INSTANCE_INTERACTION_CONFIRMED";
constexpr auto CMD_INIT_PLACE_ITEM = "GridDataDefines::CMD_INIT_PLACE_ITEM"; // body: PlacingOptionsVo
/// Body: EventVo of "Grid::UPDATED".
constexpr auto CMD_HANDEL_GRID_UPDATE = "GridDataDefines::CMD_UPDATE_GRID";
/// Body: GridActionNotificationVo or GameItemInstanceVO; the event body of
/// "ItemInstance::LEVELUP_ITEM_INSTANCE".
constexpr auto CMD_HANDLE_ITEM_INSTANCE_LEVELUP = "GridDataDefines::CMD_LEVELUP_ITEM_INSTANCE";
constexpr auto CMD_HANDLE_PREMIUM_ITEM_INSTANCE_PLACE = "GridDataDefines::CMD_PLACE_PREMIUM_ITEM_INSTANCE";
/// Body: GridActionNotificationVo; the event body of "ItemInstance::REMOVE_ITEM_INSTANCE".
constexpr auto CMD_HANDLE_ITEM_INSTANCE_REMOVED = "GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_REMOVED";
/// Body: EventVo of "ItemInstance::UPDATED".
constexpr auto CMD_HANDLE_ITEM_INSTANCE_UPDATE = "GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_UPDATE";
/// Body: IsoEngineObjectNotificationVO; the event body of "ItemInstance::PREMIUM_ITEM_INSTANCE_CONFIRMED".
constexpr auto CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CONFIRMED
    = "GridDataDefines::CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CONFIRMED";
/// Body: GameItemInstanceVO; the event body of "ItemInstance::PREMIUM_ITEM_INSTANCE_CANCELD".
constexpr auto CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CANCELD
    = "GridDataDefines::CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CANCELD";
constexpr auto CMD_TOOGLE_ITEM_PLACING = "GridDataDefines::CMD_TOOGLE_ITEM_PLACING"; // body: flag
/// Body: UpgradePopupVo.
constexpr auto INFO_UPGRADE_POPUP_REQUIRED = "GridDataDefines::INFO_UPGRADE_POPUP_REQUIRED";

} // namespace GridDataDefines
