#include "modules/popups/view/InfoPopupMediator.h"

#include "modules/popups/PopupDefines.h"
#include "runtime/locale/Texts.h"

namespace {

void callBack(const InfoPopupVo& message) { message.confirmCallback(message.confirmData); }

QString orElse(const QString& text, const QString& other) { return text.isEmpty() ? other : text; }

} // namespace

InfoPopupMediator::InfoPopupMediator()
    : MessageMediator(NAME)
{
    popup().selectSignal.add(this, &InfoPopupMediator::close);
}

QStringList InfoPopupMediator::interests() const
{
    return MessageMediator::interests()
        << PopupDefines::INFO_MESSAGE_OCCURED << PopupDefines::INFO_MESSAGE_CONCLUDED
        << PopupDefines::INFO_CLOSE_INFO_POPUP;
}

void InfoPopupMediator::handle(const Notification& notification)
{
    if (notification.name == PopupDefines::INFO_MESSAGE_OCCURED) {
        const auto message = notification.bodyAs<InfoPopupVo>();
        if (m_message)
            m_waiting.push_back(message);
        else
            show(message);
    } else if (notification.name == PopupDefines::INFO_MESSAGE_CONCLUDED) {
        if (notification.body.isText())
            conclude(notification.body.toString());
        else
            close();
    } else if (notification.name == PopupDefines::INFO_CLOSE_INFO_POPUP) {
        if (notification.body == popup().displayObject())
            close();
    } else
        MessageMediator::handle(notification);
}

void InfoPopupMediator::show(const Ref<InfoPopupVo>& message)
{
    m_message = message;
    message->message.replace("\r\n", "\n").replace("<br>", "\n");
    popup().setNpc(message->npc ? message->npc : npc("reporter"));
    popup().setContent(orElse(message->headline, _("Info")), message->message, message->subHeadline);
    popup().setButtons(message->isSticky ? QStringList() : QStringList(orElse(_("Ok"), "Ok")));
    if (message->popupUiItem)
        popup().addPopupItem(message->popupUiItem);
    openPopup({ this, &InfoPopupMediator::close }, message->useStage ? PopupDefines::USE_STAGE : "");
}

void InfoPopupMediator::conclude(const QString& key)
{
    if (m_message && m_message->key == key)
        return close();
    const auto found
        = std::ranges::find_if(m_waiting, [&](const auto& message) { return message->key == key; });
    if (found == m_waiting.end())
        return;
    const Ref<InfoPopupVo> message = *found;
    m_waiting.erase(found);
    callBack(*message);
    tell(message->confirmNotification, message->confirmData);
}

void InfoPopupMediator::close()
{
    const Ref<InfoPopupVo> message = std::exchange(m_message, nullptr);
    if (!message)
        return;
    if (message->popupUiItem)
        popup().removePopupItem(message->popupUiItem);
    closePopup({ this, &InfoPopupMediator::close });
    callBack(*message);
    if (!m_message) { // else the callback has asked for another one
        if (m_waiting.empty())
            leaveCore();
        else {
            const Ref<InfoPopupVo> next = m_waiting.front();
            m_waiting.pop_front();
            show(next);
        }
    }
    tell(message->confirmNotification, message->confirmData);
}

void InfoPopupMediator::onRemove()
{
    m_waiting.clear();
    MessageMediator::onRemove();
}
