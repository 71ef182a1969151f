#pragma once

/// How every module talks to the popup layer.
namespace PopupDefines {

// Messages and questions.
constexpr auto INFO_MESSAGE_OCCURED = "PopupDefines::INFO_MESSAGE_OCCURED"; // body: an InfoPopupVo
/// Ends the message on screen as its button would. With a text as body only the message with that `key` ends,
/// also if it still waits for its turn.
constexpr auto INFO_MESSAGE_CONCLUDED = "PopupDefines::INFO_MESSAGE_CONCLUDED";
/// The `key` of messages that ask to wait for an answer of the backend. The request channel ends them when
/// none can come any more: the connection is lost, or all requests stop.
constexpr auto WAITING_MESSAGE = "PopupDefines::WAITING_MESSAGE";
constexpr auto INFO_CLOSE_INFO_POPUP = "PopupDefines::INFO_CLOSE_INFO_POPPUP"; // body: the popup's view
constexpr auto INFO_CONFIRMATION_REQUIRED
    = "PopupDefines::INFO_CONFIRMATION_REQUIRED"; // body: a ConfirmationPopupVo

// Dialogs of other modules. Body: the view, or a record with the view as `popupObject`; type: one of the
// types below.
constexpr auto INFO_OPEN_POPUP = "PopupDefines::INFO_OPEN_POPUP";
constexpr auto INFO_CLOSE_POPUP = "PopupDefines::INFO_CLOSE_POPUP"; // body: the view itself
constexpr auto INFO_GPU_POPUP_OPENED = "PopupDefines::INFO_GPU_POPUP_OPENED";
constexpr auto INFO_GPU_POPUP_CLOSED = "PopupDefines::INFO_GPU_POPUP_CLOSED"; // the last one

// The layer's own book of what is open. Body: the view.
constexpr auto CMD_ADD_OPEN_POPUP_OBJECT = "PopupDefines::CMD_ADD_OPEN_POPUP_OBJECT";
constexpr auto CMD_REMOVE_OPEN_POPUP_OBJECT = "PopupDefines::CMD_REMOVE_OPEN_POPUP_OBJECT";
constexpr auto CMD_SET_CURRENT_POPUP_OBJECT = "PopupDefines::CMD_SET_CURRENT_POPUP_OBJECT";
constexpr auto CMD_TOGGLE_GPU_POPUP_OPEN = "PopupDefines::CMD_TOGGLE_GPU_POPUP_OPEN"; // body: a flag

// Types of popups; any other text gives a centred one.
constexpr auto FULLSCREEN = "PopupDefines::FULLSCREEN";
constexpr auto POPUP_TYPE_TUTORIAL = "PopupDefines::POPUP_TYPE_TUTORIAL"; // full screen too
constexpr auto USE_STAGE = "PopupDefines::USE_STAGE"; // above everything else, nothing dims
constexpr auto WITH_RAYS = "PopupDefines::WITH_RAYS";
constexpr auto POPUP_TYPE_ANIMATED = "PopupDefines::POPUP_TYPE_ANIMATED";

/// The canvas of full-screen views.
constexpr int POPUP_FULLSCREEN_HEIGHT = 1536;
constexpr int POPUP_FULLSCREEN_WIDTH = POPUP_FULLSCREEN_HEIGHT * 16 / 9;

} // namespace PopupDefines
