/*
 * Draws one entry of the border column, either a quest or the special offer. BorderElementRenderer
 * holds one inner renderer at a time, hands each entry on to it and swaps it when the kind of
 * entry changes. QuestRenderer compares the quest it gets with the one it showed before to decide
 * whether to announce it, and a click comes out as its selectSignal. SpecialOfferRenderer asks the
 * countdown function on each frame while its clock runs, and reports when the time is up.
 */
#include "modules/quests/view/ui/renderer/QuestRenderers.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"
#include "ui/utils/ClipUtils.h"

namespace {

constexpr double PORTRAIT_HEIGHT = 140;

// With three task instances of which one is finished this gives 1, which render() shows as "1 /
// 3".
int countFinished(const QuestVo& quest)
{
    return int(std::ranges::count_if(
        *quest.taskInstances, [](const auto& instance) { return instance->isTaskFinished; }));
}

} // namespace

// A quest

QuestRenderer::QuestRenderer(const Ref<SoundUi>& sound)
    : WidgetRenderer(ClipLibrary::shared().make("NpcButton"))
    , m_clip(displayObject().as<Clip>())
    , m_sound(sound)
    , m_button(m_widgets.add<Button>(m_clip))
    , m_portrait(m_widgets.add<ImageRenderer>(
          "npc.sidebarImageUrl", m_clip->need<Container>("container"), QPointF(-1, PORTRAIT_HEIGHT), 0))
    , m_label(m_clip->need("labelAni"))
{
    m_label->setVisible(false);
    m_button->clickSignal.add(this, &QuestRenderer::select);
    // The height is known only once an image is there, so each update shifts it anew: one 120 high
    // gets y -120. The update may also come without an image.
    m_portrait->imageUpdateSignal.add(this, [](const Ref<ImageRendererBase>&, const Ref<Node>& image) {
        if (image) // it stands on the origin
            image->setY(-image->height());
    });
}

void QuestRenderer::render(const Value& item)
{
    const auto quest = item.as<QuestVo>();
    if (!quest)
        return;
    // The new quest has to be stored before isNew() and announce() run, as both read m_quest.
    const auto before = std::exchange(m_quest, quest);
    if (before && before->id != quest->id)
        m_label->setVisible(false); // it spoke of the one that stood here
    // Setting the same quest again only refreshes progress and portrait. A label that is still
    // visible isn't started a second time.
    if (before != quest) {
        m_button->enable();
        if (isNew() && !m_label->visible())
            announce();
    }
    m_clip->write(
        "progress", QString("%1 / %2").arg(countFinished(*quest)).arg(quest->taskInstances->size()));
    m_portrait->setData(quest);
}

// A quest is new while nobody has viewed it and none of its tasks has begun: amounts of 0 and 2
// already rule it out. The viewed flag is read from the first task alone, so the test for an empty
// list must come before at(0).
bool QuestRenderer::isNew() const
{
    const auto& tasks = *m_quest->taskInstances;
    return !m_quest->isOverlay && !tasks.isEmpty() && !tasks.at(0)->isQuestViewed
        && std::ranges::none_of(
            tasks, [](const auto& task) { return task->isTaskFinished || task->currentAmount > 0; });
}

void QuestRenderer::announce()
{
    constexpr int FIRST_FRAME = 2, LAST_FRAME = 16;
    m_label->setVisible(true);
    // The text stays empty while the frames play; announced() fills it in afterwards.
    m_label->write("tfNew", "");
    if (m_quest->startSound)
        m_sound->play(m_quest->startSound);
    ClipUtils::playFrames(m_label, FIRST_FRAME, LAST_FRAME, Handler(this, &QuestRenderer::announced));
}

void QuestRenderer::announced()
{
    // A click or a different quest may have hidden the label while it was playing; then there is
    // nothing to write.
    if (m_label->visible())
        m_label->write("tfNew", _("New!").toUpper());
}

void QuestRenderer::select()
{
    // The label is hidden before the signal goes out, so an announcement that is still playing
    // ends without its text.
    m_label->setVisible(false);
    m_button->enable();
    selectSignal.dispatch(m_quest);
}

void QuestRenderer::dispose()
{
    // The playback holds a handler into this object, so it is stopped before the base class tears
    // the widget down.
    ClipUtils::stopPlayback(m_label);
    WidgetRenderer::dispose();
}

// The offer

SpecialOfferRenderer::SpecialOfferRenderer(const Handler& countdown)
    : AbstractRenderer(ClipLibrary::shared().make("SpecialOfferSymbol"))
    , m_clip(displayObject().as<Clip>())
    , m_countdown(countdown)
{
    m_clip->write("label", _("starterkit offer"));
    m_clip->setButtonMode(true);
    m_clip->on(
        PointerEvent::CLICK, this, [this] { shopRequestSignal.dispatch(data().as<SpecialOfferVo>()); });
    // The clock follows the stage: an offer that isn't shown asks for no time and doesn't report
    // its end either.
    m_clip->on(Node::ADDED_TO_STAGE, this, &SpecialOfferRenderer::startClock);
    m_clip->on(Node::REMOVED_FROM_STAGE, this, &SpecialOfferRenderer::stopClock);
}

void SpecialOfferRenderer::render(const Value& item)
{
    const auto offer = item.as<SpecialOfferVo>();
    if (!offer)
        return;
    m_clip->write("percent", QString("%1%").arg(offer->bonusPercentage));
    // A clip that is already on the stage gets no further ADDED_TO_STAGE, and showTime() may have
    // stopped the clock for the offer before this one.
    if (m_clip->stage())
        startClock();
}

void SpecialOfferRenderer::startClock() { Clock::get().onFrame(this, &SpecialOfferRenderer::showTime); }
void SpecialOfferRenderer::stopClock() { Clock::get().offFrame(this, &SpecialOfferRenderer::showTime); }

void SpecialOfferRenderer::showTime()
{
    const QString time = m_countdown().toString();
    // The end is read from the text itself: "00:00:01" is still written, while "00:00:00" or
    // anything with a minus sign ends the offer. Stopping the clock first keeps the next frame
    // from reporting it again.
    if (time == "00:00:00" || time.contains("-")) {
        stopClock();
        offerExpiredSignal.dispatch(data().as<SpecialOfferVo>());
    } else
        m_clip->write("time", time);
}

void SpecialOfferRenderer::dispose()
{
    stopClock();
    m_clip->off(this);
    AbstractRenderer::dispose();
}

// Either of them

BorderElementRenderer::BorderElementRenderer(const Ref<SoundUi>& sound, const Handler& countdown)
    : AbstractRenderer(make<Container>())
    , m_sound(sound)
    , m_countdown(countdown)
{
}

void BorderElementRenderer::render(const Value& entry)
{
    const bool isQuest = entry.is<QuestVo>();
    // A quest after a quest keeps the inner renderer; an offer after a quest replaces it. The new
    // one has its own signals, so whatever was connected to the old one must be connected again
    // through renderer(). An entry that is no quest goes to the offer's renderer, which ignores
    // all but a SpecialOfferVo.
    if (!m_renderer || bool(m_renderer.as<QuestRenderer>()) != isQuest) {
        drop();
        m_renderer = isQuest ? Ref<IRenderer>(make<QuestRenderer>(m_sound))
                             : Ref<IRenderer>(make<SpecialOfferRenderer>(m_countdown));
        displayObject().as<Container>()->add(m_renderer->displayObject());
    }
    m_renderer->setData(entry);
}

void BorderElementRenderer::drop()
{
    if (!m_renderer)
        return;
    m_renderer->displayObject()->removeFromParent();
    // The member is emptied before dispose() runs, so a second drop() finds nothing to do.
    std::exchange(m_renderer, nullptr)->dispose();
}

void BorderElementRenderer::dispose()
{
    drop();
    AbstractRenderer::dispose();
}
