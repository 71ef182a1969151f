#pragma once

#include "runtime/event/Event.h"

/// What the scene graph and its view tell.
class IsoEvent : public Event {
public:
    static constexpr auto INVALIDATE = "tessaly_invalidate"; // the first change since the last render
    static constexpr auto RENDER = "tessaly_render";
    static constexpr auto RENDER_COMPLETE = "tessaly_renderComplete";
    static constexpr auto MOVE = "tessaly_move";
    static constexpr auto RESIZE = "tessaly_resize";
    static constexpr auto CHILD_ADDED = "tessaly_childAdded"; // `newValue` is the child, also below
    static constexpr auto CHILD_REMOVED = "tessaly_childRemoved";

    explicit IsoEvent(const QString& type, bool bubbles = false)
        : Event(type, bubbles)
    {
    }

    QString propName;
    Value oldValue;
    Value newValue;

    Ref<IsoEvent> clone() const
    {
        const auto copy = make<IsoEvent>(type, bubbles);
        copy->propName = propName;
        copy->oldValue = oldValue;
        copy->newValue = newValue;
        return copy;
    }
};
