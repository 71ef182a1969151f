/*
 * Keeps listeners sorted by priority and serves events to them along a tree. `dispatch` works in
 * two steps: it gathers the matching listeners of the objects on the way, found through
 * `eventParent`, and only then calls them. A listener can therefore move objects or add listeners
 * without changing the way of the event being served.
 */
#include "runtime/event/EventDispatcher.h"

void EventDispatcher::on(const QString& type, const Listener& listener, Options options)
{
    std::erase_if(m_listeners, [](const Ref<Entry>& entry) { return entry->listener.isGone(); });
    // Priority isn't compared: adding an equal listener again with another priority leaves the old
    // entry where it stands.
    for (const auto& entry : m_listeners)
        if (entry->type == type && entry->options.capture == options.capture && entry->listener == listener)
            return;
    const auto entry = make<Entry>();
    entry->type = type;
    entry->listener = listener;
    entry->options = options;
    // Goes before the first lower priority, so equals are served in the order they were added: a
    // new 3 among 5, 3, 0 becomes the third.
    const auto place = std::ranges::find_if(
        m_listeners, [&](const Ref<Entry>& other) { return other->options.priority < options.priority; });
    m_listeners.insert(place, entry);
    listenerAdded(type);
}

void EventDispatcher::off(const QString& type, const Listener& listener, bool capture)
{
    takeOut(m_listeners, [&](const Entry& entry) {
        return entry.type == type && entry.options.capture == capture && entry.listener == listener;
    });
}

void EventDispatcher::off(const Object* owner)
{
    takeOut(m_listeners, [&](const Entry& entry) { return entry.listener.isBoundTo(owner); });
}

void EventDispatcher::removeAllListeners()
{
    takeOut(m_listeners, [](const Entry&) { return true; });
}

bool EventDispatcher::hasListener(const QString& type) const
{
    return std::ranges::any_of(m_listeners,
        [&](const Ref<Entry>& entry) { return entry->type == type && !entry->listener.isGone(); });
}

EventDispatcher::Entries EventDispatcher::listenersFor(const Event& event, EventPhase phase) const
{
    Entries entries;
    for (const auto& entry : m_listeners)
        if (entry->type == event.type && entry->options.capture == (phase == EventPhase::Capture))
            entries.push_back(entry);
    return entries;
}

bool EventDispatcher::dispatch(const QString& type)
{
    const auto event = make<Event>(type);
    return dispatch(*event);
}

bool EventDispatcher::dispatch(Event& event)
{
    struct Stop {
        Ref<EventDispatcher> object;
        EventPhase phase;
        Entries listeners;
    };
    const Ref<Event> alive(&event);
    std::vector<Stop> way;
    const auto visit = [&](const Ref<EventDispatcher>& object, EventPhase phase) {
        if (auto listeners = object->listenersFor(event, phase); !listeners.empty())
            way.push_back({ object, phase, std::move(listeners) });
    };

    std::vector<Ref<EventDispatcher>> ancestors;
    ancestors.reserve(16);
    for (auto parent = eventParent(); parent; parent = parent->eventParent())
        ancestors.push_back(parent);
    const Ref<EventDispatcher> self(this);
    // Without a parent this object is the outermost one, and its capture listeners are served
    // first. With parents, its own capture listeners don't hear of events at itself.
    if (ancestors.empty())
        visit(self, EventPhase::Capture);
    for (auto outer = ancestors.rbegin(); outer != ancestors.rend(); ++outer)
        visit(*outer, EventPhase::Capture);
    visit(self, EventPhase::Target);
    // For a leaf in a box on a stage the way is stage, box, leaf, and then box, stage if it
    // bubbles.
    if (event.bubbles)
        for (const auto& ancestor : ancestors)
            visit(ancestor, EventPhase::Bubble);

    event.target = self;
    for (const auto& stop : way) {
        // A plain stop is looked at only here, between objects; the immediate one also ends the
        // inner loop, and then this one, as it sets both flags.
        if (event.m_stopped)
            break;
        event.currentTarget = stop.object;
        event.phase = stop.phase;
        for (const auto& entry : stop.listeners) {
            // The gathered lists are copies that share their entries with the object, so a removal
            // shows only in this flag.
            if (!entry->removed)
                entry->listener(event);
            if (event.m_stoppedAtOnce)
                break;
        }
    }
    event.currentTarget = nullptr;
    return !event.m_prevented;
}
