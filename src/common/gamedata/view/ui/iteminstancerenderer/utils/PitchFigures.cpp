/*
 * Moves players and ball on each frame, from moveTo until setTo stops them or the ball's flight
 * ends. Places come in as iso pixels and are turned into screen positions at once, so all movement
 * is reckoned on the screen. A player steers by a velocity and goes on listening after he arrives,
 * while the ball follows a curve fixed by time.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/utils/PitchFigures.h"

#include "common/gamedata/view/ui/iteminstancerenderer/utils/centre.h"
#include "runtime/core/Random.h"
#include "runtime/time/Clock.h"
#include "tessaly/geom/IsoMath.h"

namespace {

constexpr double INERTIA = 50; // frames that a change takes to come through
constexpr double FLIGHT = 1000; // ms
constexpr int MOST_BOUNCES = 3;

double between(double low, double high) { return low + randomNumber() * (high - low); }

QPointF onScreen(QPointF place) { return IsoMath::isoToScreen({ place.x(), place.y() }).flat(); }

} // namespace

PlayerUi::PlayerUi(
    const Ref<gpu::TextureAtlas>& atlas, QPointF formationPlace, double influence, bool isGuest)
    : FigureUi(isGuest ? "p_opponent" : "p_color")
    , m_atlas(atlas)
    , m_origin(onScreen(formationPlace))
    , m_influence(influence)
    , m_step(between(0, 100))
{
}

void PlayerUi::setTo(QPointF play)
{
    // Also starts the listening, so off has to come last. The one frame in between chooses a
    // picture.
    moveTo(play);
    setPosition(m_target.x(), m_target.y());
    onEnterFrame();
    off(ENTER_FRAME, this, &PlayerUi::onEnterFrame);
}

void PlayerUi::moveTo(QPointF play)
{
    // With an influence of 0.3 the target is 30% the play and 70% the place in the formation.
    m_target = onScreen(play) * m_influence + m_origin * (1 - m_influence);
    on(ENTER_FRAME, this, &PlayerUi::onEnterFrame);
}

void PlayerUi::onEnterFrame()
{
    QPointF way = m_target - QPointF(x(), y());
    // From rest and 50 pixels away, the velocity becomes 1 and the player moves 1 / 50 pixel. It
    // grows from frame to frame, which makes the start soft.
    m_velocity += (way - m_velocity) / INERTIA;
    if (way.isNull()) // looks around
        way = { between(-1, 1), between(-1, 1) };
    // Grows with the square of the velocity: at 10 it gains 100 a frame, so a picture stays for
    // ten frames.
    m_step += QPointF::dotProduct(m_velocity, m_velocity);
    showStep(*m_atlas, facingOf(IsoMath::screenToIso({ way.x(), way.y() }).flat()),
        int(qint64(m_step / 1000) % STEPS) + 1);
    setPosition(x() + m_velocity.x() / INERTIA, y() + m_velocity.y() / INERTIA);
}

BallUi::BallUi(const Ref<gpu::Texture>& texture)
    : Image(texture)
{
    centre(*this);
    setScale(0.5);
}

void BallUi::setTo(QPointF place)
{
    m_target = onScreen(place);
    setPosition(m_target.x(), m_target.y());
    off(ENTER_FRAME, this, &BallUi::onEnterFrame);
}

void BallUi::moveTo(QPointF place)
{
    // Starts from the last target, not from where the ball is drawn, so a flight should be over
    // before the next begins.
    m_source = std::exchange(m_target, onScreen(place));
    m_begin = Clock::get().now();
    m_bounces = int(between(0, MOST_BOUNCES + 1));
    m_height = between(20, 100);
    on(ENTER_FRAME, this, &BallUi::onEnterFrame);
}

void BallUi::onEnterFrame()
{
    const double passed = std::min(1., (Clock::get().now() - m_begin) / FLIGHT);
    if (passed == 1)
        off(ENTER_FRAME, this, &BallUi::onEnterFrame);
    // Slows down towards the end: at half time the ball has gone 0.75 of the way.
    const QPointF place = m_source + (m_target - m_source) * (1 - (1 - passed) * (1 - passed));
    const double hop = std::fmod(passed * m_bounces, 1);
    const double arc = 1 - (2 * hop - 1) * (2 * hop - 1);
    // Later hops are lower. With two bounces the tops come at 0.25 and 0.75 of the time, at 2/3
    // and 1/3 of m_height. With none, arc stays 0 and the ball rolls.
    const double height = m_height * std::floor((1 - passed) * m_bounces + 1) / (m_bounces + 1);
    setPosition(place.x(), place.y() - arc * height);
}
