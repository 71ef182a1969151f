#include "modules/popups/view/MessageMediator.h"

#include "modules/main/MainDefines.h"
#include "modules/popups/PopupDefines.h"
#include "modules/quests/model/NpcProxy.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "runtime/mvc/Core.h"

QStringList MessageMediator::interests() const { return { SoundDefines::INFO_SOUNDS_AVAILABLE }; }

void MessageMediator::setSounds()
{
    if (const auto sounds = find<SoundProxy>())
        popup().setSounds(sounds->getSoundByName(SoundDefines::BUTTON_CLICK),
            sounds->getSoundByName(SoundDefines::OVERLAY_CLOSE));
}

Ref<NpcVo> MessageMediator::npc(const QString& key) const
{
    const auto roster = find<NpcProxy>();
    return roster ? roster->getNpcById(key) : nullptr;
}

void MessageMediator::openPopup(const Handler& close, const QString& type) const
{
    send(PopupDefines::INFO_OPEN_POPUP, popup().displayObject(), type);
    send(MainDefines::CMD_ADD_RETURN_BTN_SIGNAL, close);
}

void MessageMediator::closePopup(const Handler& close) const
{
    send(PopupDefines::INFO_CLOSE_POPUP, popup().displayObject());
    send(MainDefines::CMD_SPLICE_RETURN_BTN_SIGNAL, close);
}

void MessageMediator::leaveCore() const
{
    if (const auto core = this->core())
        core->removeMediator(name());
}

void MessageMediator::tell(const QString& notification, const Value& body) const
{
    if (!notification.isEmpty())
        send(notification, body);
}
