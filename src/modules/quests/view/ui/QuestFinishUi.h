#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"
#include "common/ui/behaviors/Selection.h"
#include "common/ui/components/PopupHeaderUi.h"
#include "modules/gui/model/vo/SingleRewardVo.h"
#include "ui/components/ListUi.h"

/// Celebrates a finished quest: thanks, the reward, and buildings among it.
class QuestFinishUi : public Object {
public:
    QuestFinishUi();

    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }
    Signal<Value, Value>& selectBuildingSignal() const { return m_taps->selectSignal; } // GameItemVO

    void setContent(const QString& headline, const QString& message, const QString& label);
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void setRewards(const Ref<List<Ref<SingleRewardVo>>>& rewards) { m_rewards->setData(rewards); }
    void setUnlockedBuildings(const Ref<List<Ref<GameItemVO>>>& buildings);
    void setSounds(const Ref<SoundVO>& close) { m_header->setSound(close); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<PopupHeaderUi> m_header;
    const Ref<SelectionBehavior> m_taps = make<SelectionBehavior>();
    const Ref<ListUi> m_buildings, m_rewards;
};
