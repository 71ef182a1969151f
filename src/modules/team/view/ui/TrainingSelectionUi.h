#pragma once

#include "common/ui/behaviors/DragBehavior.h"
#include "common/ui/behaviors/DropBehavior.h"
#include "common/ui/components/PopupHeaderUi.h"
#include "modules/gui/view/ui/IconButton.h"
#include "modules/team/view/ui/OptionListUi.h"
#include "modules/team/view/ui/PlayerListUi.h"
#include "modules/team/view/ui/renderer/TrainingRenderer.h"
#include "modules/team/view/ui/utils/PlayerState.h"

/// The players who can train beside a carousel of trainings, onto which they are dragged.
class TrainingSelectionUi : public Object {
public:
    using Run = Ref<TrainingInstanceVo>;

    TrainingSelectionUi(const std::function<bool(const Ref<PlayerVo>&)>& isPlayerReady,
        const TrainingRenderer::ProgressCallback& getProgress, const PlayerStatusCallback& getPlayerStatus);

    Signal<Ref<PlayerVo>, Run> addToTrainingSignal;
    /// Without a run, since the player can be in one only.
    Signal<Run, Ref<PlayerVo>> removeFromTrainingSignal;
    Signal<Run> confirmSignal; // start it
    Signal<Run> accelerateSignal; // end it now
    Signal<Value>& trainingChangeSignal() const { return m_trainings->selectionSignal; }
    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }
    PopupHeaderUi::ClickSignal& helpSignal() const { return m_header->helpSignal(); }

    void setZones(const List<Ref<ZoneVo>>& zones) { m_players->setZones(zones); }
    void setTeam(const Ref<TeamVO>& team);
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    /// What fills the bars of the cards made from now on.
    void setMaxTrainingStrength(double scale) { m_scale = scale; }
    void setTrainigns(std::vector<Run> runs);
    /// The price of starting the selected run, and how it stands.
    void setCurrentTrainingInstanceState(double cost, bool isRunning, bool isPending);
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close, const Ref<SoundVO>& drag,
        const Ref<SoundVO>& drop);

    /// None before there are any.
    Run currentTrainingInstance() const { return m_trainings->selection().as<TrainingInstanceVo>(); }
    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    Ref<OptionListUi> makeTrainings(const TrainingRenderer::ProgressCallback& getProgress);
    void dropped(const Value& player, const Value& run);
    void buttonPressed();

    const Ref<Clip> m_clip;
    const std::function<bool(const Ref<PlayerVo>&)> m_isPlayerReady;
    Widgets m_widgets;
    const Ref<SoundUi> m_clickSound, m_dragSound, m_dropSound;
    const Ref<PopupHeaderUi> m_header;
    const Ref<DropBehavior> m_drop;
    const Ref<DragBehavior> m_tokenDrag, m_playerDrag;
    double m_scale = 100;
    const Ref<OptionListUi> m_trainings;
    const Ref<PlayerListUi> m_players;
    const Ref<IconButton> m_start;
};
