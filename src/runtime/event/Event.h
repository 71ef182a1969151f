#pragma once

#include "runtime/core/Value.h"

class EventDispatcher;

enum class EventPhase { Capture, Target, Bubble };

/// Something that happened at an object. Subclasses add what is to be known of it.
class Event : public Object {
public:
    explicit Event(const QString& type, bool bubbles = false, bool cancelable = false)
        : type(type)
        , bubbles(bubbles)
        , cancelable(cancelable)
    {
    }

    const QString type;
    const bool bubbles;
    const bool cancelable;

    /// Where it happened, and whose listeners are being served.
    Ref<EventDispatcher> target;
    Ref<EventDispatcher> currentTarget;
    EventPhase phase = EventPhase::Target;

    /// No further object is served; the other listeners of this one still are.
    void stopPropagation() { m_stopped = true; }
    /// Nobody else is served.
    void stopImmediatePropagation() { m_stopped = m_stoppedAtOnce = true; }
    /// The sender shall not do what it would do by itself.
    void preventDefault() { m_prevented = m_prevented || cancelable; }
    bool isDefaultPrevented() const { return m_prevented; }

private:
    friend class EventDispatcher;
    bool m_stopped = false;
    bool m_stoppedAtOnce = false;
    bool m_prevented = false;
};
