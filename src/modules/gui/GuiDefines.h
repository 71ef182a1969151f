#pragma once

#include <QString>

/// The HUD's notifications, and the size of the screen that layouts work with.
namespace GuiDefines {

// The HUD leaves the screen and comes back. Body: 1 lets it slide; 0 or none moves it at once.
constexpr auto INFO_FADE_OUT = "GuiDefines::INFO_FADE_OUT";
constexpr auto INFO_FADE_IN = "GuiDefines::INFO_FADE_IN";
constexpr auto INFO_RESIZE = "GuiDefines::INFO_RESIZE";
constexpr auto INFO_RESET_SIZE = "GuiDefines::INFO_RESET_SIZE";
// The curtain begins to close before another club's grounds come, and to open when they can be seen.
constexpr auto INFO_CURTAIN_CLOSES = "GuiDefines::INFO_CURTAIN_CLOSES";
constexpr auto INFO_CURTAIN_OPENS = "GuiDefines::INFO_CURTAIN_OPENS";
constexpr auto INFO_GRIDLOADER_FADE_OUT_COMPLETE = "GuiDefines::INFO_GRIDLOADER_FADE_OUT_COMPLETE";
/// Body: RewardVo with its item instance.
constexpr auto CMD_REWARD_RECIEVED = "GuiDefines::CMD_REWARD_RECIEVED";
/// Body: EventVo of the server event "User::REWARDS_RECEIVED".
constexpr auto CMD_HANDLE_REWARD_RECIEVED = "GuiDefines::CMD_HANDLE_REWARD_RECIEVED";
/// Body: EventVo of the server event "LootItem::Dropped".
constexpr auto CMD_HANDLE_LOOT_REWARD_RECIEVED = "GuiDefines::CMD_HANDLE_LOOT_REWARD_RECIEVED";
/// Body: SingleRewardVo.
constexpr auto INFO_SINGLE_REWARD_RECIEVED = "GuiDefines::INFO_SINGLE_REWARD_RECIEVED";
/// Body: LootItemRewardVo.
constexpr auto INFO_LOOT_ITEM_REWARD_RECIEVED = "GuiDefines::INFO_LOOT_ITEM_REWARD_RECIEVED";
constexpr auto CMD_REWARD_COLLECTED = "GuiDefines::CMD_REWARD_COLLECTED"; // body: SingleRewardVo
constexpr auto INFO_REWARD_COLLECTED = "GuiDefines::INFO_REWARD_COLLECTED"; // body: SingleRewardVo
constexpr auto CMD_LOAD_USER_INVENTATIONS = "GuiDefines::CMD_LOAD_USER_INVENTATIONS";
/// Body: EventVo of "Invitation::CREATED" or "Invitation::UPDATED".
constexpr auto CMD_UPDATE_INVENTATION = "GuiDefines::CMD_UPDATE_INVENTATION";
/// Body: EventVo of "Bonus::OPEN_POPUP".
constexpr auto CMD_SET_BONUS_POPUP_VISIBILITY = "GuiDefines::CMD_SET_NONUS_POPUP_VISIBILITY";
/// Body: the invitations by id.
constexpr auto INFO_INVENTATIONS_PARSED = "GuiDefines::INFO_INVENTATIONS_PARSED";
constexpr auto INFO_REWARDS_PARSED = "GuiDefines::INFO_REWARDS_PARSED"; // body: list of InventationRewardVo
/// Body: int, the number of joined invitees.
constexpr auto INFO_JOINS_UPDATED = "GuiDefines::INFO_JOINS_UPDATED";
/// Body: Boolean, whether the bonus popup is to show.
constexpr auto INFO_OPEN_DAILY_LOGIN_POPUP = "GuiDefines::INFO_OPEN_DAILY_LOGIN_POPUP";
constexpr auto CMD_COLLECT_DAILY_REWARD = "GuiDefines::CMD_COLLECT_DAILY_REWARD";
/// Body: the premium money amount of the answer.
constexpr auto INFO_DAILY_LOGIN_REWARD_RECEIVED = "GuiDefines::INFO_DAILY_LOGIN_REWARD_RECEIVED";
constexpr auto INFO_DAILY_LOGIN_REWARD_FAILED = "GuiDefines::INFO_DAILY_LOGIN_REWARD_FAILED";
constexpr auto INFO_WEBVIEW_REQUIRED = "GuiDefines::INFO_WEBVIEW_REQUIRED";
constexpr auto INFO_OPEN_WEBVIEW = "GuiDefines::INFO_OPEN_WEBVIEW"; // body: WebviewSessionVO

/// The stage's size in pixels; written when it changes, before `INFO_RESIZE` is sent.
inline double width = 760;
inline double height = 595;
inline double popupScale = 1;

// Icons over buildings that tell what can be collected.
constexpr auto STATE_ICON_PRODUCED = "standard_money";
constexpr auto STATE_ICON_CONTRACTS_PRODUCED = "contracts";
constexpr const char* STATE_ICON_DISCONNECTED = nullptr; // nothing, without its road

// On the grid.
constexpr int HIGHLIGHT_COLOR_MOUSE_OVER_ITEM = 0xFFFFFF;
constexpr int HIGHLIGHT_COLOR_CELL_FREE = 0xB2F144;
constexpr int HIGHLIGHT_COLOR_CELL_NOT_FREE = 0xEA2B29;

} // namespace GuiDefines
