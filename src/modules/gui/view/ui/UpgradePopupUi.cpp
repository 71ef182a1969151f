/*
 * Puts a question with two item cards and reports the answer through signals. setUpgradeVo stores
 * the question and fills headline, message and cards. The buttons read their notification and data
 * from that stored question, so it has to be set before a click. Closing by the header counts as
 * cancelling. Neither answer takes the popup away here; that is up to the receivers.
 */
#include "modules/gui/view/ui/UpgradePopupUi.h"

#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/utils/TextFitting.h"

UpgradePopupUi::UpgradePopupUi(const ShopItemRenderer::RequirementsOf& requirements,
    const ShopItemRenderer::RequirementsOf& missingRequirements)
    : m_clip(ClipLibrary::shared().make("UpgradePopup"))
    , m_sound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("header")))
    , m_ok(m_widgets.add<Button>(m_clip->need("btnOk"), _("Ok"), m_sound))
    , m_cancel(m_widgets.add<Button>(m_clip->need("btnCancel"), _("Cancel"), m_sound))
    , m_oldItem(m_widgets.add<ShopItemRenderer>(
          requirements, missingRequirements, Ref<SoundPlayer>(), m_clip->need("oldItem"), true))
    , m_newItem(m_widgets.add<ShopItemRenderer>(
          requirements, missingRequirements, Ref<SoundPlayer>(), m_clip->need("newItem"), true))
{
    // Added after the clip's own parts, so that the icons lie over the description.
    m_clip->add(m_icons);
    m_ok->clickSignal.add(this, &UpgradePopupUi::confirm);
    m_cancel->clickSignal.add(this, &UpgradePopupUi::cancel);
    m_header->closeSignal().add(this, &UpgradePopupUi::cancel);
}

void UpgradePopupUi::setUpgradeVo(const Ref<UpgradePopupVo>& question)
{
    m_question = question;
    m_header->setHeadline(question->headline.isEmpty() ? _("Upgrade") : question->headline);
    setMessage(question->message);
    showItem(m_newItem, question->nextItem);
    // Has to come before the loop below, as filling the card may show the condition parts again.
    showItem(m_oldItem, question->item);
    // The player has it already.
    for (const char* condition : { "unavailable", "requiredLevel" })
        if (const auto part = m_clip->need("oldItem")->child(condition))
            part->setVisible(false);
}

void UpgradePopupUi::setMessage(const QString& message)
{
    const auto description = m_clip->need<TextField>("description");
    // The text goes in first, because replaceTextByIcon works on the field. The icons of the
    // previous message are removed, or they would lie over the new one.
    description->setText(message);
    m_icons->removeAll();
    for (const auto& icon : replaceTextByIcon(*description))
        m_icons->add(icon);
}

void UpgradePopupUi::showItem(const Ref<ShopItemRenderer>& card, const Ref<GameItemVO>& item)
{
    // Without an item the card is hidden but not cleared: it keeps its old data until the next
    // item comes.
    card->displayObject()->setVisible(bool(item));
    if (item)
        card->setData(item);
}

void UpgradePopupUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    // Ok and Cancel share this sound object, so one call changes both; the header has its own
    // sound.
    m_sound->setSound(click);
    m_header->setSound(close);
}

void UpgradePopupUi::confirm()
{
    confirmedSignal.dispatch(m_question->confirmNotification, m_question->confirmData);
}

void UpgradePopupUi::cancel()
{
    cancelSignal.dispatch(m_question->cancelNotification, m_question->cancelData);
}
