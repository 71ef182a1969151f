/*
 * Turns changes of place and size into flags and applies them at the next render. A setter goes
 * through place or resize to change, which stores the value, and then to invalidate, which informs
 * the parent and listeners once. renderLogic clears the flags, moves the sprite to where the place
 * is seen and sends MOVE and RESIZE through the display tree if somebody listens there.
 */
#include "tessaly/display/IsoDisplayObject.h"

#include "runtime/core/List.h"
#include "tessaly/events/IsoEvent.h"
#include "tessaly/geom/IsoMath.h"

namespace {

/// Whether anybody listens to what bubbles up from there.
bool isHeard(const ::Node& shown, const QString& event)
{
    for (const ::Node* node = &shown; node; node = node->parent().get())
        if (node->hasListener(event))
            return true;
    return false;
}

} // namespace

void IsoDisplayObject::describe(Description& d)
{
    // Writing by name uses the same setters, so rounding and invalidation apply, and so do the
    // overrides of the size setters in subclasses.
    d.property("x", &IsoDisplayObject::x, &IsoDisplayObject::setX);
    d.property("y", &IsoDisplayObject::y, &IsoDisplayObject::setY);
    d.property("z", &IsoDisplayObject::z, &IsoDisplayObject::setZ);
    d.property("width", &IsoDisplayObject::width, &IsoDisplayObject::setWidth);
    d.property("length", &IsoDisplayObject::length, &IsoDisplayObject::setLength);
    d.property("height", &IsoDisplayObject::height, &IsoDisplayObject::setHeight);
}

void IsoDisplayObject::moveTo(double x, double y, double z)
{
    // Each axis is set by itself, so with autoUpdate a move along all three renders three times.
    setX(x);
    setY(y);
    setZ(z);
}

void IsoDisplayObject::setSize(double width, double length, double height)
{
    setWidth(width);
    setLength(length);
    setHeight(height);
}

void IsoDisplayObject::place(double Pt::*axis, double value)
{
    if (!change(m_position, m_lastPosition, axis, value))
        return;
    invalidatePosition();
    if (autoUpdate)
        render();
}

void IsoDisplayObject::resize(double Pt::*axis, double value)
{
    // A negative size counts by its amount: -40 becomes 40.
    if (!change(m_size, m_lastSize, axis, std::abs(value)))
        return;
    invalidateSize();
    if (autoUpdate)
        render();
}

bool IsoDisplayObject::change(Pt& values, Pt& before, double Pt::*axis, double value)
{
    // Rounding comes before comparing, so going from 10 to 10.4 is no change and causes no render.
    if (!usePreciseValues)
        value = roundHalfUp(value);
    if (values.*axis == value)
        return false;
    // Only this axis is remembered: after x goes from 5 to 8, the earlier x is 5, while y and z
    // keep what they had.
    before.*axis = std::exchange(values.*axis, value);
    return true;
}

void IsoDisplayObject::invalidatePosition()
{
    m_positionInvalidated = true;
    invalidate();
}

void IsoDisplayObject::invalidateSize()
{
    m_sizeInvalidated = true;
    invalidate();
}

void IsoDisplayObject::invalidate()
{
    // Stays set until renderLogic clears it, so many changes between two renders reach the parent
    // as one.
    if (std::exchange(m_invalidateSent, true))
        return;
    if (const auto parent = this->parent().as<IsoContainer>())
        parent->childInvalidated();
    if (hasListener(IsoEvent::INVALIDATE))
        EventDispatcher::dispatch(IsoEvent::INVALIDATE);
}

void IsoDisplayObject::renderLogic(bool recursive)
{
    // Nothing is cleared here, so changes made without a parent are applied by the first render
    // under one.
    if (!hasParent() && !renderAsOrphan)
        return;
    // Cleared before the work, so that a move made by a listener of MOVE sets it again and isn't
    // lost.
    if (std::exchange(m_positionInvalidated, false))
        validatePosition();
    if (std::exchange(m_sizeInvalidated, false))
        validateSize();
    // Cleared before the children render, so that what they report meanwhile can be passed on
    // again.
    m_invalidateSent = false;
    IsoContainer::renderLogic(recursive);
}

void IsoDisplayObject::validatePosition()
{
    const QPointF place = screenPoint();
    if (usePreciseValues)
        container()->setPosition(place.x(), place.y());
    else
        container()->setPosition(roundHalfUp(place.x()), roundHalfUp(place.y()));
    // The event and its copies are made only if somebody hears them. The copies keep their values
    // when the object moves on.
    if (isHeard(*container(), IsoEvent::MOVE))
        tell(IsoEvent::MOVE, "position", m_lastPosition.clone(), m_position.clone());
}

// Only tells of the new size; there is nothing to draw at this level.
void IsoDisplayObject::validateSize()
{
    if (!isHeard(*container(), IsoEvent::RESIZE))
        return;
    const auto record = [](const Pt& size) {
        return make<Dict>(std::initializer_list<Dict::Entry> {
            { "width", size.x }, { "length", size.y }, { "height", size.z } });
    };
    tell(IsoEvent::RESIZE, "size", record(m_lastSize), record(m_size));
}

/// Tells the display tree.
void IsoDisplayObject::tell(
    const QString& type, const QString& property, const Value& before, const Value& now)
{
    const auto event = make<IsoEvent>(type, true);
    event->propName = property;
    event->oldValue = before;
    event->newValue = now;
    dispatch(*event);
}

QPointF IsoDisplayObject::screenPoint() const { return IsoMath::isoToScreen(m_position).flat(); }

QPointF IsoDisplayObject::farPoint() const
{
    // With x 10 and width 40 the corner lies at x 50; z stays that of the object, so the height
    // doesn't count.
    return IsoMath::isoToScreen({ x() + width(), y() + length(), z() }).flat();
}

QRectF IsoDisplayObject::screenBounds() const
{
    return container()->bounds().translated(container()->x(), container()->y());
}

QRectF IsoDisplayObject::getBounds(const ::Node& space) const
{
    QRectF bounds = screenBounds();
    const auto shownIn = container()->parent();
    // Only the corner is converted, through global coordinates; the box keeps its width and
    // height. Without a parent the corner is taken as global already.
    bounds.moveTopLeft(space.toLocal(shownIn ? shownIn->toGlobal(bounds.topLeft()) : bounds.topLeft()));
    return bounds;
}

Ref<IsoDisplayObject> IsoDisplayObject::clone() const
{
    // Made from the runtime type, so a subclass gets its own class. The place isn't copied.
    const auto copy = type().make().as<IsoDisplayObject>();
    copy->setSize(width(), length(), height());
    return copy;
}
