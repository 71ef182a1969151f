/*
 * Shows one training as a list item, either idle with duration and price or running with a
 * progress bar. `render` fills what both states share, then `showIdle` or `showRunning` sets the
 * rest. While it runs, a frame listener calls `showProgress`, which asks the callback for the time
 * left. Items can be given another run at any moment, so each state undoes what the other has set.
 */
#include "modules/team/view/ui/renderer/TrainingRenderer.h"

#include "modules/gui/NumberFormatter.h"
#include "modules/team/view/ui/renderer/PlayerRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"
#include "ui/components/layout/Rows.h"
#include "ui/utils/Colors.h"

namespace {

constexpr double PLAYER_WIDTH = 47, PLAYER_MARGIN = 10;
constexpr double PICTURE_WIDTH = 289;
constexpr double RESTING = 0.75; // alpha of players who can't leave

} // namespace

// The player tokens are the small kind and get no status callback, so they show no state icons.
// The price goes through a counter that reports its values to `showPrice`.
TrainingRenderer::TrainingRenderer(
    const ListUi::Behaviors& playerBehaviors, const ProgressCallback& getProgress, double intensityScale)
    : WidgetRenderer(ClipLibrary::shared().make("TrainingItem"))
    , m_clip(displayObject().as<Clip>())
    , m_getProgress(getProgress)
    , m_players(m_widgets.add<ListUi>(
          m_clip->need<Container>("playerList"), [] { return make<RemoveablePlayerRenderer>(nullptr, true); },
          make<HLayout>(PLAYER_WIDTH, PLAYER_MARGIN), -1, -1, false))
    , m_picture(m_widgets.add<ImageRenderer>(
          "originalImageUrl", m_clip->need<Container>("trainingPicture"), QPointF(PICTURE_WIDTH, -1)))
    , m_offense(
          m_widgets.add<ProgressRenderer>(m_clip->need("intensityOffense"), intensityScale, _("Offense")))
    , m_midfield(
          m_widgets.add<ProgressRenderer>(m_clip->need("intensityMidfield"), intensityScale, _("Midfield")))
    , m_defense(
          m_widgets.add<ProgressRenderer>(m_clip->need("intensityDefense"), intensityScale, _("Defense")))
    , m_freshness(m_widgets.add<ProgressRenderer>(m_clip->need("freshnessProgress"), 100, _("Freshness")))
    , m_progress(m_widgets.add<ProgressRenderer>(m_clip->need("trainingProgress")))
    , m_price(m_widgets.add<Counter>())
{
    m_players->setBehaviors(playerBehaviors);
    m_price->addCallbackTarget({ this, &TrainingRenderer::showPrice });
    m_clip->need("background")->setCached(true);
}

// A start time above 0 means that the training is running. Null data leaves the item as it was.
void TrainingRenderer::render(const Value& data)
{
    const auto run = data.as<TrainingInstanceVo>();
    if (!run)
        return;
    const TrainingVo& training = *run->training;
    const bool isRunning = run->startedTimestamp > 0;
    m_clip->goToAndStop(isRunning ? 2 : 1);
    write("trainingName", training.name.toUpper());
    write("trainingDescription", training.description);
    show({ "trainingDescriptionBG" }, !training.description.isEmpty());
    showGains(training);
    m_picture->setData(run->training);
    applyColor(m_clip->need("background"), uint32_t(training.color));
    m_players->setData(run->players);
    // Frame 1 stands for no players, so three players lead to frame 4.
    m_clip->need("playerSlots")->goToAndStop(run->players->size() + 1);
    show({ "timeBG", "price", "priceBG", "priceSymbol" }, !isRunning);
    isRunning ? showRunning() : showIdle(*run);
}

// A training that restores freshness shows that one bar in place of the three for strength. All
// four get their values regardless, so the hidden ones are up to date too.
void TrainingRenderer::showGains(const TrainingVo& training)
{
    const bool isRegeneration = training.freshnessStrength > 0;
    show({ "intensityOffense", "intensityMidfield", "intensityDefense" }, !isRegeneration);
    show({ "freshnessProgress" }, isRegeneration);
    m_offense->setData(training.offenseStrength);
    m_midfield->setData(training.midfieldStrength);
    m_defense->setData(training.defenseStrength);
    m_freshness->setData(training.freshnessStrength);
}

// The listener may be left from a run shown before; without its removal the progress parts would
// come back in the next frame.
void TrainingRenderer::showIdle(const TrainingInstanceVo& run)
{
    m_clip->off(Node::ENTER_FRAME, this, &TrainingRenderer::showProgress);
    show({ "progressText", "trainingProgress" }, false);
    m_players->displayObject()->setAlpha(1);
    m_players->displayObject().as<Container>()->setPointerChildren(true);
    write("time", m_time.formatTime(run.training->duration));
    // An empty training shows the price for one player, not for none.
    m_price->countToValue(run.training->priceFor(std::max(1, run.players->size())));
}

// The players can't be touched during a run. The direct call at the end fills the bar now, without
// waiting for the next frame.
void TrainingRenderer::showRunning()
{
    m_players->displayObject().as<Container>()->setPointerChildren(false);
    write("time", "");
    write("labelTrainingInProgress", _("training in progress"));
    m_clip->on(Node::ENTER_FRAME, this, &TrainingRenderer::showProgress);
    showProgress();
}

// The run is read from the data each time, so the listener follows the item to another run.
// Without progress the bar is hidden and the players get their full alpha back.
void TrainingRenderer::showProgress()
{
    const auto run = data().as<TrainingInstanceVo>();
    const auto progress = run && m_getProgress ? m_getProgress(run) : Ref<SuperTimerProgressVO>();
    show({ "progressText", "trainingProgress" }, bool(progress));
    m_players->displayObject()->setAlpha(progress ? RESTING : 1);
    if (!progress)
        return;
    // From 100 to 200 with 25 remaining, the share is 1 - 25 / 100, which sets the bar to 75. The
    // text stops at zero if the time left falls below it.
    m_progress->setData((1 - progress->timeRemaining / (progress->endTime - progress->startTime)) * 100);
    write("progressText", m_time.formatTime(std::max(0.0, progress->timeRemaining)));
}

// Called with the counter's values on the way to the price, which may have fractions; only whole
// numbers are displayed.
void TrainingRenderer::showPrice(double price)
{
    NumberFormatter formatter;
    formatter.integerOnly = true;
    write("price", formatter.format(price));
}

void TrainingRenderer::write(const char* name, const QString& text)
{
    if (const auto field = m_clip->child<TextField>(name))
        field->setText(text);
}

void TrainingRenderer::show(std::initializer_list<const char*> names, bool isShown)
{
    for (const char* name : names)
        if (const auto part = m_clip->child(name))
            part->setVisible(isShown);
}

// The frame listener has to go while the clip is still in use, or `showProgress` could run on a
// disposed item.
void TrainingRenderer::dispose()
{
    m_clip->off(this);
    WidgetRenderer::dispose();
}
