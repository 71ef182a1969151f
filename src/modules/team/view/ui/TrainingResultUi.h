/*
 * Declares a popup that takes a list of results and reports its closing through the header's
 * signal.
 */
#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "modules/team/view/ui/OptionListUi.h"

/// Shows what finished trainings have brought.
class TrainingResultUi : public Object {
public:
    TrainingResultUi();

    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }

    /// `TrainingResultVo`s; without any, those shown stay.
    void setTrainingResults(const Value& results);
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    // Must precede nothing but its users: `closeSignal` and `setNpc` both go through it, so it
    // lives as long as the popup.
    const Ref<PopupHeaderUi> m_header;
    const Ref<OptionListUi> m_results;
};
