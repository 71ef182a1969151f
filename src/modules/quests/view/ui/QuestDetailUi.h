#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "modules/gui/view/ui/IconButton.h"
#include "modules/quests/model/vo/QuestVo.h"
#include "ui/components/ListUi.h"

/// A quest's tasks, told by the character who sets them.
class QuestDetailUi : public Object {
public:
    QuestDetailUi();

    Signal<> skipSignal;
    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }

    void setQuest(const QuestVo& quest);
    /// The character says something, if that one has a voice.
    void speak(const Ref<NpcVo>& npc);
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_clickSound, m_voice;
    const Ref<PopupHeaderUi> m_header;
    const Ref<IconButton> m_skip;
    const Ref<Button> m_continue;
    const Ref<ListUi> m_tasks;
    const Ref<ImageRenderer> m_npc;
};
