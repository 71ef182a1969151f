/*
 * Plays the comparison of two line-ups as a timed sequence of rows with a shared bar. `init` takes
 * the values and starts the time budget, `start` builds the rows and opens the bar, and `begin`
 * divides the time that is left among the calls of a timer. A call for a row moves the bar and the
 * masks down and counts to the new totals; the last call goes to `finish`, which hides everything
 * and reports back. `init` has to come before `start`, which relies on its values, step counter
 * and start time.
 */
#include "modules/match/view/MatchStatisticsAnimation.h"

#include "modules/team/utils/LineupValuesConverter.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"

namespace {

constexpr double ANIMATION_DURATION = 19'500; // ms from `init` to the end
constexpr double SHORTEST_INTERVAL = 100, SHORTEST_MOVE = 1500; // ms
constexpr double SCORE_SET_Y_STEP = 50;
constexpr double MOVE = 0.5, BAR_DELAY = 0.9; // seconds
constexpr int CALLS_AFTER_STEPS = 2; // a pause and the end

QString percentOf(double value) { return QString::number(value) + '%'; }

QString resultText(const ComparisonVo& row, int team, bool isFirst)
{
    // A percentage goes before the points, so a fan bonus of 12.5 gives "+12.5 %". Otherwise
    // points that add something get a plus, except in the first row, which is a base and not a
    // change.
    if (row.resultsPercent[team] > 0)
        return QString("+%1 %").arg(row.resultsPercent[team]);
    const int result = row.results[team];
    return (result > 0 && !isFirst ? "+" : "") + QString::number(result);
}

} // namespace

ComparisonBarUi::ComparisonBarUi(const Ref<Clip>& clip)
    : m_clip(clip)
    , m_bar(make<ProgressBar>(clip->need("comparisonBar")))
    , m_totalA(makeCounter("txtTeamA"))
    , m_totalB(makeCounter("txtTeamB"))
{
    clip->setTouchable(false);
}

void ComparisonBarUi::describe(Description& d)
{
    // Registers the share under the name that the tween in `setComparisonBarValues` uses.
    d.property("share", &ComparisonBarUi::share, &ComparisonBarUi::setShare);
}

Ref<Counter> ComparisonBarUi::makeCounter(const char* place) const
{
    const auto field = m_clip->need<TextField>(QString(place) + ".label");
    const auto counter = make<Counter>();
    counter->setDuration(500);
    counter->addCallbackTarget([field](double value) { field->setText(QString::number(int(value))); });
    return counter;
}

void ComparisonBarUi::init()
{
    setShare(0.5);
    m_totalA->setValue(0);
    m_totalB->setValue(0);
}

void ComparisonBarUi::fadeIn(const Callback<>& callback)
{
    m_clip->goToAndStop("endOpen");
    // The callback runs at once, so `begin` is through before `start` returns.
    callback();
}

void ComparisonBarUi::setComparisonBarValues(int totalA, int totalB, bool animated, double delay)
{
    const int both = totalA + totalB;
    // Totals of 300 and 100 give 0.75. With a sum of 0 there is nothing to divide by, so the bar
    // stands in the middle.
    const double share = both ? double(totalA) / both : 0.5;
    // An earlier tween must not go on setting the share next to the new value.
    if (m_tween)
        m_tween->finish();
    if (animated) {
        m_tween = Tween::to(this, 0.5, { { "share", share } }, { .delay = delay });
        m_totalA->countToValue(totalA, delay * 1000);
        m_totalB->countToValue(totalB, delay * 1000);
    } else {
        setShare(share);
        m_totalA->setValue(totalA);
        m_totalB->setValue(totalB);
    }
}

void ComparisonBarUi::dispose()
{
    if (m_tween)
        m_tween->stop();
    m_totalA->dispose();
    m_totalB->dispose();
}

MatchStatisticsAnimation::MatchStatisticsAnimation()
    : m_clip(ClipLibrary::shared().make("StatisticsHeader"))
    , m_values(m_clip->need("teamValues"))
    , m_properties(m_clip->need("properties"))
    , m_bar(m_widgets.add<ComparisonBarUi>(m_clip->need("comparisonBar")))
{
    for (const char* name : { "comparisonBar", "teamValuesMask", "propertiesMask" }) {
        const auto node = m_clip->need(name);
        m_moving.emplace_back(node, node->y());
    }
    m_values->setCached(true);
    m_properties->setCached(true);
    add(m_clip);
    setVisible(false);
}

void MatchStatisticsAnimation::init(
    const Ref<LineupValuesVo>& valuesA, const Ref<LineupValuesVo>& valuesB, const Callback<>& finished)
{
    m_valuesA = valuesA;
    m_valuesB = valuesB;
    m_finished = finished;
    m_step = 0;
    m_isRunning = true;
    m_initTime = Clock::get().now();
}

void MatchStatisticsAnimation::start()
{
    for (const auto& [node, y] : m_moving)
        node->setY(y);
    buildSteps();
    setVisible(true);
    m_bar->init();
    m_bar->fadeIn({ this, &MatchStatisticsAnimation::begin });
}

void MatchStatisticsAnimation::updateValues(
    const Ref<LineupValuesVo>& valuesA, const Ref<LineupValuesVo>& valuesB)
{
    if (!m_isRunning)
        return;
    m_valuesA = valuesA;
    m_valuesB = valuesB;
    // The step counter and the interval stay as they are, so the sequence goes on from the same
    // row, and the rows still to come use the new values.
    buildSteps();
}

/// Each row counts what those before it did, and one thing more. Without the values of both teams there are
/// none.
void MatchStatisticsAnimation::buildSteps()
{
    struct Row {
        QString name;
        StrengthOptions counts;
        std::function<QString(const LineupValuesVo&, const ComparisonVo&, int team)> figure;
    };
    const Row rows[] {
        { _("Basis"), { false, false, false, false, false },
            [](const auto&, const auto& row, int team) { return QString::number(row.totals[team]); } },
        { _("Freshness"), { true, false, false, false, false },
            [](const auto& values, const auto&, int) {
                return percentOf(
                    values.numPlayers ? roundHalfUp(double(values.freshness) / values.numPlayers) : 0);
            } },
        { _("Morale"), { true, true, false, false, false },
            [](const auto& values, const auto&, int) { return percentOf(values.morale); } },
        { _("Hardness"), { true, true, true, false, false },
            [](const auto& values, const auto&, int) { return percentOf(values.hardness); } },
        { _("Alignment"), { true, true, true, true, false },
            [](const auto&, const auto& row, int team) { return QString::number(row.results[team]); } },
        { _("Fans"), { true, true, true, true, true },
            [](const auto& values, const auto&, int) { return QString::number(values.fans); } },
    };
    m_steps.clear();
    if (!m_valuesA || !m_valuesB)
        return;
    for (const Row& row : rows) {
        const LineupValuesConverter converter(row.counts);
        ComparisonVo step { .comparedProperty = row.name.toUpper() };
        for (const int team : { 0, 1 }) {
            const LineupValuesVo& values = team == 0 ? *m_valuesA : *m_valuesB;
            step.totals[team] = converter.calculateTeamValue(values);
            // The totals include what the rows before have counted, so what this row adds is the
            // difference: a total of 400 after 420 gives -20. The first row is compared with 0.
            step.results[team] = step.totals[team] - (m_steps.empty() ? 0 : m_steps.back().totals[team]);
            step.figures[team] = row.figure(values, step, team);
            if (row.counts.fanBonus)
                step.resultsPercent[team] = values.fanBonus / 10.0;
        }
        m_steps.push_back(step);
    }
    // The sixth row is repeated as a seventh step, so that the total gets a step of its own.
    // `fillColumns` leaves this step out, since its line needs just a title.
    m_steps.push_back(m_steps.back()); // the total
    fillColumns();
}

void MatchStatisticsAnimation::fillColumns() const
{
    for (size_t i = 0; i + 1 < m_steps.size(); ++i) {
        const ComparisonVo& step = m_steps[i];
        const QString number = QString::number(i + 1);
        m_values->write("tfLeft" + number, step.figures[0]);
        m_values->write("tfMiddle" + number, step.comparedProperty);
        m_values->write("tfRight" + number, step.figures[1]);
        m_properties->write("tfLeft" + number + ".label", resultText(step, 0, i == 0));
        m_properties->write("tfMiddle" + number, step.comparedProperty);
        m_properties->write("tfRight" + number + ".label", resultText(step, 1, i == 0));
    }
    m_values->write("tfMiddle7", _("Total").toUpper());
}

void MatchStatisticsAnimation::begin()
{
    m_startTime = Clock::get().now();
    const double left = ANIMATION_DURATION - (m_startTime - m_initTime);
    // Seven steps and two more calls share the time left: begun 1,500 ms after `init`, that is
    // 18,000 / 9 = 2,000 ms each. If little or nothing is left, the interval stays at 100 ms, and
    // the sequence is rushed through.
    m_interval = std::max(left / double(m_steps.size() + CALLS_AFTER_STEPS), SHORTEST_INTERVAL);
    m_timer = make<Timer>(m_interval);
    m_timer->tickSignal.add(this, &MatchStatisticsAnimation::step);
    m_timer->start();
    step();
}

void MatchStatisticsAnimation::step()
{
    const int steps = int(m_steps.size());
    // With seven steps, calls 1 to 7 show them, call 8 is the pause and call 9 ends it. Without
    // steps, call 2 ends it.
    if (++m_step <= steps)
        showStep(m_steps[m_step - 1]);
    else if (m_step >= steps + CALLS_AFTER_STEPS)
        finish();
}

void MatchStatisticsAnimation::showStep(const ComparisonVo& row)
{
    // The time of this row is over at start + step * interval. The bar's delay and tween take 0.9
    // + 0.5 = 1.4 seconds, so with less than 1,500 ms left, because the interval is short or the
    // tick late, everything jumps to its place.
    const bool moves = m_startTime + m_step * m_interval - Clock::get().now() >= SHORTEST_MOVE;
    for (const auto& [node, begin] : m_moving) {
        // Counted from the first place and not from the current one, so a move cut short doesn't
        // shift later rows: step 3 is 150 below the start.
        const double y = begin + m_step * SCORE_SET_Y_STEP;
        Tween::stopAll(node);
        if (moves)
            Tween::to(node, MOVE, { { "y", y } });
        else
            node->setY(y);
    }
    m_bar->setComparisonBarValues(row.totals[0], row.totals[1], moves, moves ? BAR_DELAY : 0);
    if (m_step == 1)
        m_bar->showComparison();
}

void MatchStatisticsAnimation::finish()
{
    if (const auto timer = std::exchange(m_timer, nullptr))
        timer->stop();
    m_bar->fadeOut();
    setVisible(false);
    m_isRunning = false;
    // The callback is taken out before the call, so a second `finish` doesn't repeat it, and it
    // may call `init` again without its new callback being wiped.
    const Callback<> finished = std::exchange(m_finished, {});
    finished();
}

void MatchStatisticsAnimation::dispose()
{
    if (const auto timer = std::exchange(m_timer, nullptr))
        timer->stop();
    for (const auto& [node, y] : m_moving)
        Tween::stopAll(node);
    // Dropped without a call: after `dispose` the end is not reported.
    m_finished = {};
    m_isRunning = false;
    m_widgets.end();
    Container::dispose();
}
