/*
 * Shows one walker crossing one cell at a time, along a short path of points measured from the
 * middle of the cell. walk() lays the path and update() moves the sprite along it by the clock. At
 * its end, completeSignal is dispatched and the view rests until walk() is called again.
 */
#include "common/routing/view/ui/WalkerUi.h"

#include "common/gamedata/view/ui/iteminstancerenderer/utils/SpriteColorUtil.h"
#include "common/routing/RoutingModuleDefines.h"
#include "isoengine/ui/IsoEngineItemInstanceUi.h"
#include "runtime/core/Random.h"
#include "runtime/time/Clock.h"
#include "tessaly/geom/IsoMath.h"

namespace {

// Pictures per cell length: at a speed of 0.5 cells a second, 29.5 of them pass in a second.
constexpr double STEPS_PER_CELL = 59;

double randomSpeed() { return 0.2 + randomNumber() * 0.6; }
double randomLane() { return randomNumber() < 0.5 ? -0.3 : 0.5; }

// A side with x 1 and y 0 gives 0.5/-0.3 for a lane of -0.3. An unknown key gives the middle.
QPointF pointOn(const QString& key, double lane)
{
    for (const auto& side : RoutingModuleDefines::SIDES)
        if (key == side.key)
            return { side.x ? side.x / 2. : lane, side.y ? side.y / 2. : lane };
    return {};
}

} // namespace

WalkerUi::WalkerUi(int cellSize, const Ref<WalkerVO>& walker)
    : m_cellSize(cellSize)
    , m_walker(walker)
    , m_speed(randomSpeed())
    , m_lane(randomLane())
{
    SpriteColorUtil::loadSprites(m_atlasLoader, "tiny", Ref<IAssetListener>(this));
}

void WalkerUi::assetLoaded(const QString&, const Value& atlas) { m_atlas = atlas.as<gpu::TextureAtlas>(); }

void WalkerUi::standOn(const Ref<IsoEngineItemInstanceUi>& road)
{
    if (const auto before = m_road.lock())
        before->removeContent(this);
    m_road = road;
    if (road)
        road->addContent(this);
}

/// From side to side in a bend through the middle. Who goes straight on keeps to the lane.
void WalkerUi::walk()
{
    if (randomNumber() > 0.9)
        m_speed = randomSpeed();
    // Taken before the lane may change, so that the walker enters where it left the last cell.
    const QPointF in = pointOn(m_walker->startPosition, m_lane);
    const QString direction = m_walker->startPosition + "-" + m_walker->endPosition;
    if (std::exchange(m_direction, direction) != direction)
        m_lane = randomLane();
    const QPointF out = pointOn(m_walker->endPosition, m_lane);
    m_path = { in, in / 2, out / 2, out };
    beginSegment();
    update();
}

void WalkerUi::beginSegment()
{
    const QPointF way = m_path[1] - m_path[0];
    m_start = Clock::get().now();
    // A segment of 0.5 cells at a speed of 0.5 takes 1000 ms.
    m_end = m_start + std::hypot(way.x(), way.y()) / m_speed * 1000;
}

void WalkerUi::update()
{
    if (!m_atlas || m_path.size() < 2)
        return;
    const double now = Clock::get().now();
    while (now >= m_end) {
        m_path.pop_front();
        if (m_path.size() < 2) {
            completeSignal.dispatch(this); // which begins the next cell, or ends the walker
            return;
        }
        beginSegment();
    }
    const QPointF way = m_path[1] - m_path[0];
    // Halfway from 0.5/-0.3 to 0.25/-0.15 is 0.375/-0.225; counted from the corner of the cell,
    // that is 0.875/0.275.
    const QPointF place = m_path[0] + way * (now - m_start) / (m_end - m_start) + QPointF(0.5, 0.5);
    const QPointF onScreen = IsoMath::isoToScreen({ place.x(), place.y() }).flat() * m_cellSize;
    setPosition(int(onScreen.x()), int(onScreen.y()));

    showStep(*m_atlas, facingOf(way), 1 + int(qint64(now / 1000 * m_speed * STEPS_PER_CELL) % STEPS));
}

void WalkerUi::dispose()
{
    m_atlasLoader->cancel();
    standOn({});
    // An update() that still comes afterwards, from a list copied earlier, then returns at once.
    m_path.clear();
    Sprite::dispose();
}
