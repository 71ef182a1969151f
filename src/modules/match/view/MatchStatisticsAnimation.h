#pragma once

#include "common/utils/number/Counter.h"
#include "modules/gui/view/ui/ProgressBar.h"
#include "modules/team/model/vo/LineupValuesVo.h"
#include "runtime/clip/Clip.h"
#include "runtime/time/Timer.h"
#include "runtime/time/Tween.h"
#include "ui/components/Widgets.h"

#include <array>

/// A row of the comparison before a match. Of two numbers the first is the home team's.
struct ComparisonVo {
    QString comparedProperty; // in upper case
    std::array<int, 2> totals {}; // with all that counts up to this row
    std::array<int, 2> results {}; // what this row adds
    std::array<QString, 2> figures; // the teams' own, such as "87%"
    std::array<double, 2> resultsPercent {}; // of the fans' bonus; 0 if there is none
};

/// A bar that two teams share, between two numbers that count.
class ComparisonBarUi : public Object {
public:
    explicit ComparisonBarUi(const Ref<Clip>& clip);

    void init();
    void fadeIn(const Callback<>& callback);
    void showComparison() { m_clip->goToAndStop("complete"); }
    void fadeOut() { m_clip->goToAndStop("endClose"); }
    /// The delay of an animation is in seconds. Two totals of 0 share alike.
    void setComparisonBarValues(int totalA, int totalB, bool animated = true, double delay = 0);

    const Ref<Clip>& displayObject() const { return m_clip; }
    void dispose();

    static void describe(Description& d);

private:
    double share() const { return m_bar->progress(); }
    void setShare(double share) { m_bar->setProgress(share); }
    Ref<Counter> makeCounter(const char* place) const;

    const Ref<Clip> m_clip;
    const Ref<ProgressBar> m_bar;
    const Ref<Counter> m_totalA, m_totalB;
    Ref<Tween> m_tween;
};

/// Compares both teams at the kick-off, row by row: what the players can do, and what freshness, morale,
/// tactics and fans add or take away. It ends in time, however late it begins.
class MatchStatisticsAnimation : public Container {
public:
    MatchStatisticsAnimation();

    /// Sets the time budget going. The callback is called at the end.
    void init(const Ref<LineupValuesVo>& valuesA, const Ref<LineupValuesVo>& valuesB,
        const Callback<>& finished = {});
    void start();
    /// Does nothing unless it runs.
    void updateValues(const Ref<LineupValuesVo>& valuesA, const Ref<LineupValuesVo>& valuesB);
    bool isRunning() const { return m_isRunning; }
    /// At once.
    void finish();
    void dispose() override;

private:
    void buildSteps();
    void fillColumns() const;
    void begin();
    void step();
    void showStep(const ComparisonVo& row);

    const Ref<Clip> m_clip, m_values, m_properties;
    Widgets m_widgets;
    const Ref<ComparisonBarUi> m_bar;
    /// What moves down row by row, and where it begins.
    std::vector<std::pair<Ref<Node>, double>> m_moving;
    Ref<LineupValuesVo> m_valuesA, m_valuesB;
    Callback<> m_finished;
    std::vector<ComparisonVo> m_steps;
    Ref<Timer> m_timer;
    int m_step = 0;
    double m_initTime = 0, m_startTime = 0, m_interval = 0; // ms
    bool m_isRunning = false;
};
