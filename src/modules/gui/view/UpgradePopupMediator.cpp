/*
 * Opens the question on INFO_UPGRADE_POPUP_REQUIRED and passes the answer on as the notification
 * that the view hands over. Confirming and cancelling share one path, answer. The view is made in
 * onRegister, which has to run before the first question.
 */
#include "modules/gui/view/UpgradePopupMediator.h"

#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/team/model/TeamProxy.h"

UpgradePopupMediator::UpgradePopupMediator()
    : DialogMediator(NAME)
{
    hear(GridDataDefines::INFO_UPGRADE_POPUP_REQUIRED, { this, &UpgradePopupMediator::ask });
}

void UpgradePopupMediator::onRegister()
{
    const auto items = find<ItemProxy>();
    const auto users = find<UserDataProxy>();
    const auto teams = find<TeamProxy>();
    // Made before the base registers, since setSounds needs it. The user and the team are asked
    // for at each call, so missing requirements are those of the moment.
    m_view = make<UpgradePopupUi>(
        [items](const Ref<GameItemVO>& item) { return items->getItemPurchaseRequirements(item); },
        [items, users, teams](const Ref<GameItemVO>& item) {
            return items->getMissingItemPurchaseRequirements(item, users->myUser(), teams->myTeam());
        });
    m_view->confirmedSignal.add(this, &UpgradePopupMediator::answer);
    m_view->cancelSignal.add(this, &UpgradePopupMediator::answer);
    DialogMediator::onRegister();
}

void UpgradePopupMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_view->setSounds(click, close);
}

void UpgradePopupMediator::ask(const Ref<UpgradePopupVo>& question)
{
    m_view->setNpc(npc(question->npc.isEmpty() ? "manager" : question->npc));
    m_view->setUpgradeVo(question);
    // An open dialog only gets new contents.
    if (!isOpen())
        open(m_view->displayObject());
}

void UpgradePopupMediator::answer(const QString& notification, const Value& body)
{
    // Closes first, so that a question raised by the notification isn't closed along with this
    // one.
    close();
    if (!notification.isEmpty())
        send(notification, body);
}
