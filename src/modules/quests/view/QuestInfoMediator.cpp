#include "modules/quests/view/QuestInfoMediator.h"

#include "modules/gui/model/RewardProxy.h"
#include "modules/quests/QuestDefines.h"
#include "modules/quests/model/vo/QuestVo.h"
#include "modules/shop/ShopDefines.h"
#include "modules/sound/SoundDefines.h"
#include "runtime/locale/Texts.h"

QuestInfoMediator::QuestInfoMediator()
    : DialogMediator(NAME)
    , m_sound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
{
    hear(QuestDefines::INFO_QUEST_FINISHED, { this, &QuestInfoMediator::questFinished });
    m_view->closeSignal().add(this, &QuestInfoMediator::close);
    m_view->selectBuildingSignal().add(this, &QuestInfoMediator::openInventory);
}

void QuestInfoMediator::setSounds(const Ref<SoundVO>&, const Ref<SoundVO>& close)
{
    m_view->setSounds(close);
}

void QuestInfoMediator::questFinished(const Ref<QuestVo>& quest)
{
    if (!quest->rewards && quest->successText.isEmpty()) {
        send(QuestDefines::CMD_CONFIRM_QUEST_FINISHED, quest);
        return;
    }
    m_quests.push_back(quest);
    if (m_quests.size() == 1)
        show(quest);
}

void QuestInfoMediator::show(const Ref<QuestVo>& quest)
{
    m_view->setContent(quest->name, quest->successText, _("Your Reward"));
    m_view->setNpc(quest->npc);
    const auto rewards = make<SingleRewards>();
    const auto buildings = make<List<Ref<GameItemVO>>>();
    for (const auto& reward : elements<SingleRewardVo>(quest->rewards)) {
        if (reward->type != RewardProxy::TYPE_ITEM)
            rewards->add(reward);
        else if (const auto building = reward.as<ItemRewardVo>(); building && building->item)
            buildings->add(building->item);
    }
    m_view->setRewards(rewards);
    m_view->setUnlockedBuildings(buildings);
    if (quest->finishSound)
        m_sound->play(quest->finishSound);
    open(m_view->displayObject());
}

void QuestInfoMediator::close()
{
    takeOff();
    const auto quest = m_quests.front();
    m_quests.pop_front();
    send(QuestDefines::CMD_CONFIRM_QUEST_FINISHED, quest);
    if (m_quests.empty())
        leaveCore();
    else
        show(m_quests.front());
}

void QuestInfoMediator::openInventory()
{
    send(ShopDefines::INFO_SHOP_REQUIRED, ShopDefines::TAB_INVENTORY);
    close();
}
