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
