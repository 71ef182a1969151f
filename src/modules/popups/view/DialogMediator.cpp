/*
 * Carries a dialog's view onto the screen and off again by notifications to the popup layer, and
 * keeps the back key in step with it. `takeOff` undoes what `open` or `openWithoutBackKey` did,
 * and `close` also takes the mediator out of the core. Sounds and characters are looked up in
 * their proxies, which may not be there yet.
 */
#include "modules/popups/view/DialogMediator.h"

#include "modules/main/MainDefines.h"
#include "modules/popups/PopupDefines.h"
#include "modules/quests/model/NpcProxy.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "runtime/mvc/Core.h"

DialogMediator::DialogMediator(const QString& name)
    : Mediator(name)
{
    hear(SoundDefines::INFO_SOUNDS_AVAILABLE, { this, &DialogMediator::giveSounds });
}

void DialogMediator::open(const Ref<Node>& view, const QString& type)
{
    openWithoutBackKey(view, type);
    m_hasBackKey = true;
    send(MainDefines::CMD_ADD_RETURN_BTN_SIGNAL, Handler(this, &DialogMediator::goBack));
}

void DialogMediator::openWithoutBackKey(const Ref<Node>& view, const QString& type)
{
    m_opened = view;
    send(PopupDefines::INFO_OPEN_POPUP, view, type);
}

void DialogMediator::close()
{
    takeOff();
    leaveCore();
}

void DialogMediator::takeOff()
{
    // The member is cleared before anything is sent, so a repeated call, even from within these
    // notifications, finds nothing to close.
    const auto view = std::exchange(m_opened, nullptr);
    if (!view)
        return;
    send(PopupDefines::INFO_CLOSE_POPUP, view);
    // Only `open` sets the flag, so a dialog opened without the back key leaves that key's stack
    // alone. The handler names the same object and method as the one added there.
    if (std::exchange(m_hasBackKey, false))
        send(MainDefines::CMD_SPLICE_RETURN_BTN_SIGNAL, Handler(this, &DialogMediator::goBack));
}

void DialogMediator::leaveCore() const
{
    if (const auto core = this->core())
        core->removeMediator(name());
}

void DialogMediator::setSounds(const Ref<SoundVO>&, const Ref<SoundVO>&) { }

void DialogMediator::giveSounds()
{
    // Without the proxy nothing happens for now; the notification heard in the constructor brings
    // the sounds later.
    if (const auto sounds = find<SoundProxy>())
        setSounds(sounds->getSoundByName(SoundDefines::BUTTON_CLICK),
            sounds->getSoundByName(SoundDefines::OVERLAY_CLOSE));
}

Ref<NpcVo> DialogMediator::npc(const QString& key) const
{
    const auto roster = find<NpcProxy>();
    return roster ? roster->getNpcById(key) : nullptr;
}
