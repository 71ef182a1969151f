#include "modules/quests/view/QuestDetailMediator.h"

#include "common/userdata/UserDataProxy.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/PopupDefines.h"
#include "modules/quests/QuestDefines.h"
#include "modules/quests/model/QuestTaskProxy.h"
#include "modules/shop/PremiumOffer.h"
#include "modules/team/TeamDefines.h"
#include "runtime/locale/Texts.h"

QuestDetailMediator::QuestDetailMediator()
    : DialogMediator(NAME)
{
    hear(QuestDefines::INFO_QUEST_DETAIL_REQUIRED, { this, &QuestDetailMediator::show });
    hear(QuestDefines::INFO_QUEST_TASK_INSTANCE_UPDATED, { this, &QuestDetailMediator::update });
    hear(QuestDefines::INFO_QUEST_TASKS_UPDATED, { this, &QuestDetailMediator::update });
    hear(QuestDefines::INFO_QUEST_FINISHED, { this, &QuestDetailMediator::questFinished });
    hear(PopupDefines::INFO_GPU_POPUP_OPENED,
        { this, [this] { DialogMediator::close(); } }); // such as the shop
    m_view->closeSignal().add(this, &QuestDetailMediator::close);
    m_view->skipSignal.add(this, &QuestDetailMediator::skip);
}

void QuestDetailMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_view->setSounds(click, close);
}

void QuestDetailMediator::show(const Ref<QuestVo>& quest)
{
    m_quest = quest;
    m_view->setQuest(*quest);
    m_view->speak(quest->npc);
    if (!isOpen())
        open(m_view->displayObject());
}

/// After a reload all quests are new objects.
void QuestDetailMediator::update()
{
    for (const auto& quest : elements<QuestVo>(find<QuestTaskProxy>()->getActiveQuests()))
        if (quest->id == m_quest->id)
            m_quest = quest;
    m_view->setQuest(*m_quest);
}

void QuestDetailMediator::questFinished(const Ref<QuestVo>& quest)
{
    if (quest->id == m_quest->id)
        DialogMediator::close();
}

void QuestDetailMediator::close()
{
    const bool asksForTeam = m_quest->asksForTeam();
    DialogMediator::close();
    if (asksForTeam)
        send(TeamDefines::INFO_TEAM_CREATION_REQUIRED);
}

void QuestDetailMediator::skip()
{
    if (find<QuestTaskProxy>()->isBeingSkipped(*m_quest))
        return;
    const auto question = make<ConfirmationPopupVo>();
    question->headline = _("skip quest");
    question->message
        = StringUtils::replace(_("skip this quest for %1$s {premium_money}?"), { m_quest->premiumToSkip });
    offerForPremium(*question, m_quest->premiumToSkip, find<UserDataProxy>()->purse()->premiumMoney,
        QuestDefines::CMD_SKIP_QUEST, m_quest);
    question->abortNotification = PopupDefines::INFO_CLOSE_POPUP; // nobody pays for what is done
    question->abortData = m_view->displayObject();
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}
