/*
 * Follows one finger from its press to its end. Stage pointer events and touch events each have
 * their own entry, which picks out the held finger and passes its position to `follow`; there the
 * callbacks are made in the order start, move, end. Dropping the object takes its listeners off
 * the source.
 */
#include "ui/components/Hold.h"

#include "runtime/display/Stage.h"

#include <cmath>

namespace {

constexpr const char* MOVES[] = { PointerEvent::TOUCH_MOVE, PointerEvent::MOUSE_MOVE };
constexpr const char* ENDS[] = { PointerEvent::TOUCH_END, PointerEvent::MOUSE_UP };

} // namespace

Hold::Hold(const Ref<Node>& ground, int finger, QPointF position, const Told& told)
    : m_ground(ground)
    , m_finger(finger)
    , m_told(told)
    , m_start(ground->toLocal(position))
    , m_position(position)
{
}

Hold::Hold(const Ref<Node>& ground, const PointerEvent& press, const Told& told)
    : Hold(ground, press.finger, press.stagePosition, told)
{
    // The ground must be on a stage by now, since the listeners go there; that way moves outside
    // the ground are heard as well.
    m_source = ground->stage();
    for (int family = 0; family < (told.touchOnly ? 1 : 2); ++family)
        for (const auto type : { MOVES[family], ENDS[family] })
            m_source->on(type, this, &Hold::followPointer, { .capture = true });
}

Hold::Hold(const Ref<Node>& ground, const gpu::Touch& press, const Told& told)
    : Hold(ground, press.id, press.global, told)
{
    m_source = ground;
    m_source->on(gpu::TouchEvent::TOUCH, this, &Hold::followTouch);
}

Hold::~Hold() { m_source->off(this); }

void Hold::followPointer(PointerEvent& event)
{
    if (event.finger == m_finger)
        follow(event.stagePosition, event, std::ranges::find(ENDS, event.type) != std::end(ENDS));
}

void Hold::followTouch(gpu::TouchEvent& event)
{
    using Phase = gpu::Touch::Phase;
    for (const gpu::Touch& touch : event.touchesOn(*m_ground))
        if (touch.id == m_finger && (touch.phase == Phase::Moved || touch.isOver()))
            follow(touch.phase == Phase::Cancelled ? PointerEvent::NOWHERE : touch.global, event,
                touch.isOver());
}

void Hold::follow(QPointF position, Event& event, bool ends)
{
    // A callback may drop the hold, whose members are still needed below.
    const Ref<Hold> alive(this);
    m_position = position;
    // A finger that was taken away has no place to measure, so only the end is told.
    if (position == PointerEvent::NOWHERE)
        return m_told.end();
    const QPointF way = m_ground->toLocal(position) - m_start;
    // Measured on the ground, so its scale counts. With a tremble of 5, a way of (3, 4) is exactly
    // 5 and still no move; (4, 4), about 5.7, is one. Once moving, it stays so even back at the
    // start.
    if (!m_isMoving && std::hypot(way.x(), way.y()) > m_told.tremble) {
        m_isMoving = true;
        m_told.start();
    }
    if (m_isMoving) {
        // The last event is left to others, as are all events when no tremble is set.
        if (!ends && m_told.tremble > 0)
            event.stopImmediatePropagation();
        m_told.move();
    }
    if (ends)
        m_told.end();
}
