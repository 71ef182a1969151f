/*
 * Keeps cores by key and carries notifications between the parts of each. A sent notification
 * becomes one object, which deliver() hands to the observers listed under its name. Commands and
 * mediators are served through that same list: a command's entry leads to runCommand(), a
 * mediator's entries to its methods. Registration puts a part into its map and into m_registered
 * before its hook runs, and removal takes it out before its hook, so the hooks find the tables up
 * to date.
 */
#include "runtime/mvc/Core.h"

#include "runtime/app/Errors.h"

#include <QVarLengthArray>

namespace {

QHash<QString, Ref<Core>>& cores()
{
    // Never destroyed, so that cores can still be looked up while other static objects end.
    static auto& cores = *new QHash<QString, Ref<Core>>;
    return cores;
}

} // namespace

Ref<Core> Core::get(const QString& key)
{
    if (!has(key))
        install(key, make<Core>());
    return cores().value(key);
}

bool Core::has(const QString& key) { return cores().contains(key); }

void Core::install(const QString& key, const Ref<Core>& core)
{
    if (has(key))
        throw ArgumentError("there is a core \"" + key + "\" already");
    // Notifier::enter() copies the key, so it has to be set before parts are registered through
    // the table.
    core->m_key = key;
    cores().insert(key, core);
}

void Core::remove(const QString& key)
{
    // take() empties the place first: while the parts end, has() is false for this key, and get()
    // would make a new core.
    if (const Ref<Core> core = cores().take(key))
        core->removeAll();
}

void Core::removeAll()
{
    // From here on send() does nothing, so what the parts send from onRemove() reaches nobody.
    // Each pass takes the newest part off m_registered before its hook runs; a part that a hook
    // registers meanwhile is ended by a later pass.
    m_dropped = true;
    while (!m_registered.empty()) {
        const Ref<Notifier> newest = m_registered.back();
        guarded("ending a part of core \"" + m_key + "\"", [&] {
            if (const auto mediator = newest.as<Mediator>())
                removeMediator(mediator->name());
            else if (const auto proxy = newest.as<Proxy>())
                removeProxy(proxy->name());
        });
    }
    m_commands.clear();
    m_observers.clear();
}

void Core::registerCommand(const QString& name, const Class* command)
{
    // One observer stands for the name, whichever class is bound. A second class just replaces the
    // first in the map and inherits its place among the observers.
    if (!m_commands.contains(name))
        addObserver(name, Observer(this, &Core::runCommand), this);
    m_commands.insert(name, command);
}

void Core::registerCommands(std::span<const CommandRow> rows)
{
    for (const CommandRow& row : rows)
        registerCommand(row.notification, &row.command());
}

void Core::removeCommands(std::span<const CommandRow> rows)
{
    for (const CommandRow& row : rows)
        removeCommand(row.notification);
}

void Core::removeCommand(const QString& name)
{
    if (m_commands.remove(name))
        removeObservers(name, this);
}

void Core::runCommand(const Notification& notification)
{
    // Empty if null was bound, or if the core was dropped while this notification was still being
    // served.
    const Class* type = m_commands.value(notification.name);
    if (!type)
        return;
    const Ref<Command> command = type->make().as<Command>();
    // Before execute(), because find() and send() go through the core that is set here.
    command->enter(*this);
    command->execute(notification);
}

void Core::registerProxy(const Ref<Proxy>& proxy)
{
    removeProxy(proxy->name());
    m_proxies.insert(proxy->name(), proxy);
    m_registered.push_back(proxy);
    proxy->enter(*this);
    // The cast is needed: Proxy makes the hook protected, while Notifier has Core as a friend.
    static_cast<Notifier&>(*proxy).onRegister();
}

Ref<Proxy> Core::removeProxy(const QString& name)
{
    const Ref<Proxy> proxy = m_proxies.take(name);
    if (!proxy)
        return {};
    std::erase(m_registered, Ref<Notifier>(proxy));
    // The proxy still knows its core here, so the hook can send and find others, but its own name
    // is free already.
    static_cast<Notifier&>(*proxy).onRemove();
    return proxy;
}

void Core::registerMediator(const Ref<Mediator>& mediator)
{
    removeMediator(mediator->name());
    m_mediators.insert(mediator->name(), mediator);
    m_registered.push_back(mediator);
    mediator->enter(*this);
    // Before the hook, so that the mediator hears what it sends from there. The core reads m_heard
    // just here; what hear() adds later gets no observer until the mediator is registered again.
    for (const auto& [name, method] : mediator->m_heard)
        addObserver(name,
            Observer(mediator.get(),
                [method = method](
                    const Notification& notification) { method(notification.body, notification.type); }),
            mediator.get());
    static_cast<Notifier&>(*mediator).onRegister();
}

Ref<Mediator> Core::removeMediator(const QString& name)
{
    const Ref<Mediator> mediator = m_mediators.take(name);
    if (!mediator)
        return {};
    std::erase(m_registered, Ref<Notifier>(mediator));
    // keys() is a copy, so the table may change inside the loop. This comes before the hook, which
    // therefore no longer hears what it sends.
    for (const QString& observed : m_observers.keys())
        removeObservers(observed, mediator.get());
    static_cast<Notifier&>(*mediator).onRemove();
    return mediator;
}

void Core::observe(const QString& name, const Observer& observer) { addObserver(name, observer, nullptr); }

void Core::stopObserving(const QString& name, const Observer& observer)
{
    takeOut(m_observers[name], [&](const Entry& entry) { return entry.observer == observer; });
}

void Core::addObserver(const QString& name, const Observer& observer, const Object* owner)
{
    auto& entries = m_observers[name];
    // A repeated observer keeps its first place and its first owner.
    if (std::ranges::any_of(entries, [&](const Ref<Entry>& entry) { return entry->observer == observer; }))
        return;
    const auto entry = make<Entry>();
    entry->observer = observer;
    entry->owner = owner;
    entries.push_back(entry);
}

void Core::removeObservers(const QString& name, const Object* owner)
{
    takeOut(m_observers[name], [&](const Entry& entry) { return entry.owner == owner; });
}

void Core::send(const QString& name, const Value& body, const QString& type)
{
    if (m_dropped)
        return;
    // An observer may remove the core; this holds it until the delivery is over.
    const Ref<Core> alive(this);
    const auto notification = make<Notification>(name, body, type);
    deliver(*notification);
}

void Core::deliver(const Notification& notification)
{
    const auto observers = m_observers.constFind(notification.name);
    if (observers == m_observers.cend())
        return;
    // A copy, since observers may come and go while this runs. One that is added now misses this
    // notification; one that is marked as removed is passed over although the copy has it. Up to
    // 16 entries need no allocation.
    QVarLengthArray<Ref<Entry>, 16> served(observers->begin(), observers->end());
    for (const auto& entry : served)
        if (!entry->removed)
            entry->observer(notification);
}
