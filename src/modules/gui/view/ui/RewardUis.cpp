/*
 * Animates rewards over the scene: pieces that hop out, rest and fly off, and texts that rise and
 * fade. spawn stores a start time that includes the delay and adds a frame handler. The handlers
 * work out each position from the clock instead of adding steps, so a slow frame doesn't distort
 * the path. A piece goes from drop to collectionSignal, and fadeOut then sends it through fly to
 * removeSignal; a text has just rise before its removeSignal.
 */
#include "modules/gui/view/ui/RewardUis.h"

#include "modules/gui/model/RewardProxy.h"
#include "modules/popups/GpuPopupHelper.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Random.h"
#include "runtime/display/Filters.h"

namespace {

constexpr double DROP_TIME = 700, REST_TIME = 1000, FLIGHT_TIME = 700, TEXT_TIME = 1500; // ms
constexpr double FIRST_HOP = 50, SECOND_HOP = 10, RISE = 100;

/// Keeps a text readable on whatever stands behind it.
Ref<Filter> outline(uint32_t textColor)
{
    // Text of colour 0 gets the white outline, and every other colour the dark one.
    return make<GlowFilter>(GlowFilter::Style { .color = textColor == 0 ? 0xFFFFFFu : 0x12283Au,
        .alpha = 0.9,
        .blurX = 5,
        .blurY = 5,
        .strength = 6 });
}

/// 1 at first, 0 in the end, and in between only after that part of the time.
double fadeAfter(double part, double time) { return time <= part ? 1 : (1 - time) / (1 - part); }

} // namespace

// Flying pieces

void RewardUi::spawn(const RewardSpawn& spawn)
{
    m_reward = spawn.reward;
    m_renderer->setData(spawn.reward);
    m_startTime = Clock::get().now() + spawn.delay;
    m_anchor = spawn.anchor;
    // Taking randomNumber as 0 to 1, direction 1 gives a rest 0 to 100 to the right of the anchor,
    // -1 the same to the left, and 0 up to 50 on either side.
    m_rest = { randomNumber() * 100 - 50 + 50 * spawn.direction, randomNumber() * 50 + spawn.height };
    place(m_anchor);
    displayObject()->setVisible(false);
    Clock::get().onFrame(this, &RewardUi::drop);
}

void RewardUi::drop()
{
    // Time counts hops: 0 to 1 is the first, 1 to 2 the second, and up to 0 the delay still runs.
    const double time = (Clock::get().now() - m_startTime) / DROP_TIME;
    displayObject()->setVisible(time > 0);
    // There is no return here: the last frame goes on with way 1 and hop 0, so the piece lands
    // exactly on its resting place however late that frame comes.
    if (time >= 2) {
        stop();
        m_ticket = Clock::get().after(REST_TIME, { this, [this] { collectionSignal.dispatch(this); } });
    }
    if (time <= 0)
        return;
    // arc goes from -1 to 1 within each hop, which makes 1 - arc * arc a parabola. At time 0.25
    // arc is -0.5 and the hop 0.75 * 50 = 37.5; at 1.5 it is the full 10 of the second hop.
    const double arc = 2 * (time - std::floor(time)) - 1;
    const double hop = time < 2 ? (1 - arc * arc) * (time <= 1 ? FIRST_HOP : SECOND_HOP) : 0;
    const double way = std::min(time, 1.);
    displayObject()->setScale(0.5 + 0.5 * way);
    place(m_anchor + m_rest * way - QPointF(0, hop));
}

void RewardUi::moveTo(QPointF anchor)
{
    m_anchor = anchor;
    // A dropping piece takes the new anchor at its next frame, so only a resting one is moved
    // here. A flying one keeps its course, as it started from a fixed point of the screen.
    if (m_ticket && !m_isFlying)
        place(m_anchor + m_rest);
}

void RewardUi::fadeOut(QPointF target)
{
    // Also cancels the rest timer, so a piece that is sent off early doesn't dispatch
    // collectionSignal afterwards.
    stop();
    m_isFlying = true;
    m_start = { displayObject()->x(), displayObject()->y() };
    m_target = target;
    m_startTime = Clock::get().now();
    Clock::get().onFrame(this, &RewardUi::fly);
}

void RewardUi::fly()
{
    const double time = (Clock::get().now() - m_startTime) / FLIGHT_TIME;
    if (time > 1) {
        stop();
        removeSignal.dispatch(this);
        return;
    }
    // The flight speeds up: half the time covers a quarter of the way. The fade starts at 0.9 of
    // the way, which is about 0.95 of the time.
    const double way = time * time;
    displayObject()->setAlpha(fadeAfter(0.9, way));
    place(m_start + (m_target - m_start) * way);
}

void RewardUi::place(QPointF position) { displayObject()->setPosition(position.x(), position.y()); }

void RewardUi::stop()
{
    Clock::get().offFrame(this, &RewardUi::drop);
    Clock::get().offFrame(this, &RewardUi::fly);
    Clock::get().cancel(m_ticket);
}

void RewardUi::destruct()
{
    stop();
    if (!m_renderer)
        return;
    displayObject()->removeFromParent();
    m_renderer->dispose();
    m_renderer = nullptr;
}

// Texts

BonusUi::BonusUi()
    : m_amount(addLabel(32, 0))
    , m_title(addLabel(20, 30))
{
}

Ref<GpuTextField> BonusUi::addLabel(double size, double y)
{
    constexpr int WIDTH = 200, HEIGHT = 50;
    const auto label = make<GpuTextField>(WIDTH, HEIGHT, "", GpuPopupHelper::fontName, size);
    // Centres the label on x 0 and the given y: for y 30 its corner is at (-100, 5).
    label->setPosition(-WIDTH / 2, y - HEIGHT / 2);
    m_container->add(label);
    return label;
}

void BonusUi::spawn(const RewardSpawn& spawn)
{
    m_reward = spawn.reward;
    m_amount->setText(spawn.amount);
    m_title->setText(spawn.title);
    for (const auto& label : { m_amount, m_title })
        label->setColor(spawn.color);
    m_container->setFilters({ outline(spawn.color) });
    m_container->setCached(true);
    m_container->setVisible(false);
    m_anchor = spawn.anchor;
    m_offset = spawn.offset;
    m_startTime = Clock::get().now() + spawn.delay;
    Clock::get().onFrame(this, &BonusUi::rise);
}

void BonusUi::rise()
{
    const double time = (Clock::get().now() - m_startTime) / TEXT_TIME;
    if (time > 1) {
        // The frame handler is taken off in destruct, so the receiver has to call that to end the
        // text. The return matters because destruct sets m_container to null.
        removeSignal.dispatch(this);
        return;
    }
    constexpr double FULLY_SEEN = 0.8;
    // Must be read before the next line changes the visibility. The signal itself waits until the
    // position is set, so that its receivers can rely on letters() and way().
    const bool begins = time >= 0 && !m_container->visible();
    m_container->setVisible(time >= 0);
    // Climbs to 1 at time 0.8 and then drops to 0: at 0.4 and again at 0.9 it is 0.5.
    m_container->setAlpha(std::min(time / FULLY_SEEN, fadeAfter(FULLY_SEEN, time)));
    // The rise slows down towards its end: at half the time, 75 of the 100 points are done.
    const QPointF place = m_anchor + m_offset - QPointF(0, RISE * (1 - (1 - time) * (1 - time)));
    m_container->setPosition(place.x(), place.y());
    if (begins)
        beginSignal.dispatch(this);
}

QRectF BonusUi::letters() const
{
    if (!m_container->visible())
        return {};
    const auto place
        = [](const GpuTextField& label) { return label.transform().mapRect(label.textBounds()); };
    return m_container->transform().mapRect(place(*m_amount) | place(*m_title));
}

QRectF BonusUi::way() const
{
    const double time = (Clock::get().now() - m_startTime) / TEXT_TIME;
    // Extends the letters upwards by what is left of the rise, which is 25 points at half the
    // time.
    return letters().adjusted(0, -RISE * (1 - time) * (1 - time), 0, 0);
}

void BonusUi::stepAside(double way)
{
    // The offset serves the coming frames; the container is moved as well, so that letters() is
    // right before the next one.
    m_offset.rx() += way;
    m_container->setX(m_container->x() + way);
}

void BonusUi::destruct()
{
    Clock::get().offFrame(this, &BonusUi::rise);
    if (!m_container)
        return;
    m_container->removeFromParent();
    m_container->dispose();
    m_container = nullptr;
}

// Icons

RewardIconRenderer::RewardIconRenderer()
    : AbstractRenderer(make<FlashToGpuDisplayObject>(ClipLibrary::shared().make("RewardIcon")))
{
}

void RewardIconRenderer::render(const Value& data)
{
    static const std::map<QString, int> frames { { RewardProxy::TYPE_STANDARDMONEY, 1 },
        { RewardProxy::TYPE_CONTRACTS, 2 }, { RewardProxy::TYPE_EXPERIENCEPOINTS, 3 } };
    const auto piece = data.as<SingleRewardVo>();
    picture()->setVisible(bool(piece));
    if (!piece)
        return;
    if (const auto frame = frames.find(piece->type); frame != frames.end())
        picture()->viewComponent().as<Clip>()->goToAndStop(frame->second);
    picture()->update();
}

void RewardIconRenderer::dispose()
{
    if (displayObject())
        displayObject()->dispose();
    AbstractRenderer::dispose();
}
