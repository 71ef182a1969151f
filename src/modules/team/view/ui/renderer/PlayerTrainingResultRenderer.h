#pragma once

#include "common/utils/date/Formatters.h"
#include "modules/team/model/vo/TrainingVo.h"
#include "modules/team/view/ui/renderer/PlayerRenderer.h"
#include "modules/team/view/ui/renderer/RadialProgressRenderer.h"
#include "ui/components/WidgetRenderer.h"

/// A player's card with what a training or a match has done: a `TrainingResultVo` shows the gains, a
/// `PlayerVo` what keeps the player out.
class PlayerTrainingResultRenderer : public WidgetRenderer, public ISelectable {
public:
    /// The mode is a label of the clip `PlayerTrainingResultItem`: "_default", "_trainingResult", "_deficit",
    /// "_training" or "_freshness". With `countTrainingAmount` the player's record doesn't have the gains
    /// yet, and the card adds them. Who shows players gives the status function.
    explicit PlayerTrainingResultRenderer(const QString& mode = "_default",
        const PlayerStatusCallback& getPlayerStatus = {}, bool countTrainingAmount = true);

    void setSelected(bool) override { } // the middle of a carousel tells enough

protected:
    void render(const Value& data) override;

private:
    void showStatus(const Ref<PlayerVo>& player);
    void showGains(const TrainingResultVo& result);
    void write(const char* name, const QString& text);
    void show(const char* name, bool isShown);

    const QString m_mode;
    const PlayerStatusCallback m_getPlayerStatus;
    const bool m_countTrainingAmount;
    const Ref<Clip> m_clip;
    const Ref<PlayerCardRenderer> m_card;
    const Ref<RadialProgressRenderer> m_freshness;
    DateFormatter m_dates;
};
