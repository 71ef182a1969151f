#pragma once

#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/mvc/Notifier.h"

/// Shows a message with one button. Without a character the reporter tells it.
inline void tellPlayer(
    const Notifier& sender, const QString& message, const QString& headline = {}, const Ref<NpcVo>& npc = {})
{
    const auto popup = make<InfoPopupVo>();
    popup->message = message;
    popup->headline = headline;
    popup->npc = npc;
    sender.send(PopupDefines::INFO_MESSAGE_OCCURED, popup);
}

/// Covers everything until `endWaiting`. The channel to the backend ends it, too, when it stops or loses the
/// connection: what has to be said then would never be seen.
inline void askToWait(const Notifier& sender, const QString& message, const Handler& closed = {})
{
    const auto popup = make<InfoPopupVo>();
    popup->message = message;
    popup->useStage = true;
    popup->isSticky = true;
    popup->key = PopupDefines::WAITING_MESSAGE;
    popup->confirmCallback = closed;
    sender.send(PopupDefines::INFO_MESSAGE_OCCURED, popup);
}

inline void endWaiting(const Notifier& sender)
{
    sender.send(PopupDefines::INFO_MESSAGE_CONCLUDED, PopupDefines::WAITING_MESSAGE);
}
