#pragma once

#include "common/timer/SuperTimerProxy.h"
#include "common/utils/date/Formatters.h"
#include "common/utils/number/Counter.h"
#include "modules/team/model/vo/TrainingVo.h"
#include "modules/team/view/ui/renderer/ProgressRenderer.h"
#include "ui/components/ListUi.h"
#include "ui/components/WidgetRenderer.h"
#include "ui/images/ImageRenderer.h"

/// A training as a card with its picture, what it gives and costs, and the players who take part. While it
/// runs the card shows how long it still takes.
class TrainingRenderer : public WidgetRenderer, public ISelectable {
public:
    /// Of a run that has started; none once it is over.
    using ProgressCallback = std::function<Ref<SuperTimerProgressVO>(const Ref<TrainingInstanceVo>&)>;

    /// The behaviors are those of the players on the card. The scale is the strength that fills a bar.
    explicit TrainingRenderer(const ListUi::Behaviors& playerBehaviors = {},
        const ProgressCallback& getProgress = {}, double intensityScale = 100);

    void setSelected(bool) override { } // it stands in the middle
    void dispose() override;

protected:
    void render(const Value& run) override;

private:
    void showGains(const TrainingVo& training);
    void showIdle(const TrainingInstanceVo& run);
    void showRunning();
    void showProgress();
    void showPrice(double price);
    void write(const char* name, const QString& text);
    void show(std::initializer_list<const char*> names, bool isShown);

    const Ref<Clip> m_clip;
    const ProgressCallback m_getProgress;
    const Ref<ListUi> m_players;
    const Ref<ImageRenderer> m_picture;
    const Ref<ProgressRenderer> m_offense, m_midfield, m_defense, m_freshness, m_progress;
    const Ref<Counter> m_price;
    TimeFormatter m_time;
};
