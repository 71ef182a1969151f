/*
 * Shows messages one at a time and queues those that come meanwhile. `m_message` is the one on the
 * screen; closing it confirms it, then brings up the next or, if none is left, takes the mediator
 * out of the core. A message can also be ended by its key, on the screen or in the queue. All
 * messages share one popup view, so each has to take its extra item out again.
 */
#include "modules/popups/view/InfoPopupMediator.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/Requests.h"
#include "modules/popups/PopupDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

namespace {

void callBack(const InfoPopupVo& message) { message.confirmCallback(message.confirmData); }

QString orElse(const QString& text, const QString& other) { return text.isEmpty() ? other : text; }

} // namespace

InfoPopupMediator::InfoPopupMediator()
    : MessageMediator(NAME)
{
    hear(PopupDefines::INFO_MESSAGE_OCCURED, { this, &InfoPopupMediator::messageOccured });
    hear(PopupDefines::INFO_MESSAGE_CONCLUDED, { this, &InfoPopupMediator::messageConcluded });
    hear(PopupDefines::INFO_CLOSE_INFO_POPUP, { this, &InfoPopupMediator::closeView });
    // The first messages may come before the characters.
    hear(CommunicatorDefines::INFO_REQUEST_COMPLETED,
        { this, [this](const Ref<RequestVo>& request) {
             // `showNpc` reads the current message, so there must be one. Before the list has
             // arrived, the lookup of "reporter" may give nothing; this repeats it.
             if (m_message && request->url == CommunicatorApiDefines::GET_NPC_LIST)
                 showNpc();
         } });
    popup().selectSignal.add(this, &InfoPopupMediator::close);
}

void InfoPopupMediator::messageOccured(const Ref<InfoPopupVo>& message)
{
    if (m_message)
        m_waiting.push_back(message);
    else
        show(message);
}

void InfoPopupMediator::messageConcluded(const Value& key)
{
    if (key.isText())
        conclude(key.toString());
    else
        close();
}

void InfoPopupMediator::closeView(const Value& view)
{
    if (view == popup().displayObject())
        close();
}

void InfoPopupMediator::show(const Ref<InfoPopupVo>& message)
{
    m_message = message;
    // The text is changed in the record itself: "a\r\nb<br>c" becomes "a\nb\nc".
    message->message.replace("\r\n", "\n").replace("<br>", "\n");
    showNpc();
    popup().setContent(orElse(message->headline, _("Info")), message->message, message->subHeadline);
    // The inner fallback covers an empty translation, so the button always has a caption.
    popup().setButtons(message->isSticky ? QStringList() : QStringList(orElse(_("Ok"), "Ok")));
    // Put into the record, not just the popup, so that `close` finds the animation and removes it.
    // An item given by the sender takes precedence.
    if (message->key == PopupDefines::WAITING_MESSAGE && !message->popupUiItem)
        message->popupUiItem = ClipLibrary::shared().make("WaitingBall");
    if (message->popupUiItem)
        popup().addPopupItem(message->popupUiItem);
    MessageMediator::show(message->useStage);
}

void InfoPopupMediator::showNpc() { popup().setNpc(m_message->npc ? m_message->npc : npc("reporter")); }

/// Those that wait go first, or else the next one would come up.
void InfoPopupMediator::conclude(const QString& key)
{
    // The queue is emptied first and refilled with what stays, so a callback that asks for another
    // message can't disturb the loop. Ending "x" in a queue with the keys x, y, x leaves only y.
    for (const auto& message : std::exchange(m_waiting, {})) {
        if (message->key != key) {
            m_waiting.push_back(message);
            continue;
        }
        callBack(*message);
        tell(message->confirmNotification, message->confirmData);
    }
    if (m_message && m_message->key == key)
        close();
}

void InfoPopupMediator::close()
{
    // Clearing the member first makes a second close harmless, and lets a message requested by the
    // callback be shown at once instead of queued.
    const Ref<InfoPopupVo> message = std::exchange(m_message, nullptr);
    if (!message)
        return;
    if (message->popupUiItem)
        popup().removePopupItem(message->popupUiItem);
    takeOff();
    callBack(*message);
    // Say A is closing and B waits. If A's callback asks for C, C is already on the screen, and B
    // stays queued until C closes. Otherwise B comes up now.
    if (!m_message) { // else the callback has asked for another one
        if (m_waiting.empty())
            leaveCore();
        else {
            const Ref<InfoPopupVo> next = m_waiting.front();
            m_waiting.pop_front();
            show(next);
        }
    }
    // Sent last: if the next message is already up, whatever this notification asks to show queues
    // behind it.
    tell(message->confirmNotification, message->confirmData);
}

void InfoPopupMediator::onRemove()
{
    // Messages still waiting when the mediator is removed are dropped without their callbacks or
    // notifications.
    m_waiting.clear();
    MessageMediator::onRemove();
}
