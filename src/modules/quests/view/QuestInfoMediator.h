#pragma once

#include "modules/popups/view/DialogMediator.h"
#include "modules/quests/view/ui/QuestFinishUi.h"

#include <deque>

class QuestVo;

/// Celebrates finished quests, one after the other. Closing the dialog confirms the end, which pays the
/// reward.
class QuestInfoMediator : public DialogMediator {
public:
    static constexpr auto NAME = "QuestInfoMediator";

    QuestInfoMediator();

protected:
    void close() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void questFinished(const Ref<QuestVo>& quest);
    void show(const Ref<QuestVo>& quest);
    void openInventory();

    Widgets m_widgets;
    const Ref<SoundUi> m_sound;
    const Ref<QuestFinishUi> m_view = make<QuestFinishUi>();
    std::deque<Ref<QuestVo>> m_quests; // the first is on the screen
};
