#pragma once

#include "modules/popups/view/DialogMediator.h"
#include "modules/quests/view/ui/QuestDetailUi.h"

/// Shows a quest. Another one takes the place of that on the screen.
class QuestDetailMediator : public DialogMediator {
public:
    static constexpr auto NAME = "QuestDetailMediator";

    QuestDetailMediator();

protected:
    void close() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void show(const Ref<QuestVo>& quest);
    void update();
    void questFinished(const Ref<QuestVo>& quest);
    void skip();

    const Ref<QuestDetailUi> m_view = make<QuestDetailUi>();
    Ref<QuestVo> m_quest;
};
