/*
 * Connects the achievement proxy with one kept dialog and with the popups. To show the dialog, it
 * fills the view from the proxy and asks for it to be opened. Later updates reach the view only
 * while it is on the stage, and a newly reached achievement raises a message whose confirmation
 * opens the list.
 */
#include "modules/achievements/view/AchievementListMediator.h"

#include "modules/achievements/AchievementDefines.h"
#include "modules/achievements/model/AchievementProxy.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/quests/model/NpcProxy.h"
#include "runtime/locale/Texts.h"

AchievementListMediator::AchievementListMediator()
    : Mediator(NAME)
{
    hear(AchievementDefines::INFO_ACHIEVEMENT_LIST_REQUIRED, { this, &AchievementListMediator::show });
    hear(AchievementDefines::IFNO_ACHIEVEMENTS_UPDATED, { this, &AchievementListMediator::update });
    hear(AchievementDefines::INFO_SUCCEEDED_ACHIVIEMENT_INSTANCES_UPDATED,
        { this, &AchievementListMediator::update });
    hear(
        AchievementDefines::INFO_ACHIVIEMENT_INSTANCES_SUCCEEDED, { this, &AchievementListMediator::praise });
    m_view->closeSignal.add(this, [this] { send(PopupDefines::INFO_CLOSE_POPUP, m_view->displayObject()); });
}

void AchievementListMediator::show()
{
    const auto achievements = find<AchievementProxy>();
    // The achievements go first: setting the instances is what builds the rows, and it uses the
    // catalogue that the view holds by then. Either may still be null, which gives no rows or only
    // plain achievements.
    m_view->setAchievements(achievements->getAllAchievements());
    m_view->setAchievementInstances(achievements->getSucceededAchivementInstances());
    m_view->setNpc(find<NpcProxy>()->getNpcById("reporter"));
    send(PopupDefines::INFO_OPEN_POPUP, m_view->displayObject());
}

void AchievementListMediator::update()
{
    // A closed dialog can do without this, as show() reads both lists again.
    if (m_view->displayObject()->stage())
        m_view->setAchievementInstances(find<AchievementProxy>()->getSucceededAchivementInstances());
}

void AchievementListMediator::praise(const Ref<AchievementInstanceVo>& instance)
{
    // Without an entry in the catalogue there is neither a name nor a text to show.
    if (!instance->achievement)
        return;
    const auto popup = make<InfoPopupVo>();
    popup->headline = StringUtils::replace(_("%1$s completed"), { instance->achievement->name });
    popup->message = instance->achievement->successText;
    popup->confirmNotification = AchievementDefines::INFO_ACHIEVEMENT_LIST_REQUIRED;
    send(PopupDefines::INFO_MESSAGE_OCCURED, popup);
}
