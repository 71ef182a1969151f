#pragma once

#include "runtime/core/Callback.h"
#include "runtime/core/Class.h"
#include "runtime/mvc/Command.h"
#include "runtime/mvc/Mediator.h"
#include "runtime/mvc/Notification.h"
#include "runtime/mvc/Proxy.h"

#include <map>
#include <span>

/// Binds a command to a notification: `{ CMD_START_GAME, command<StartGameCommand> }`.
struct CommandRow {
    const char* notification;
    const Class& (*command)();
};
template <class C> const Class& command() { return Class::of<C>(); }

/// An application core: commands, proxies and mediators that know each other by name and talk by
/// notifications.
class Core : public Object {
public:
    /// The core of that key; makes a plain one if there is none.
    static Ref<Core> get(const QString& key);
    static bool has(const QString& key);
    /// Puts a core of a subclass under a key that is still free.
    static void install(const QString& key, const Ref<Core>& core);
    /// Ends everything that is registered in the core, newest first, and forgets it. What is sent into it
    /// later reaches nobody.
    static void remove(const QString& key);

    const QString& key() const { return m_key; }

    /// Each notification of that name is handled by a new object of the class. A later class replaces the
    /// earlier one; none may be bound, which does nothing.
    template <class C> void registerCommand(const QString& name) { registerCommand(name, &Class::of<C>()); }
    void registerCommand(const QString& name, const Class* command);
    void removeCommand(const QString& name);
    /// A module's table of commands.
    void registerCommands(std::span<const CommandRow> rows);
    void removeCommands(std::span<const CommandRow> rows);
    bool hasCommand(const QString& name) const { return m_commands.contains(name); }

    /// Registering under a taken name first removes the one that holds it. The registration hook runs inside
    /// the call.
    void registerProxy(const Ref<Proxy>& proxy);
    Ref<Proxy> proxy(const QString& name) const { return m_proxies.value(name); }
    /// The proxy of that class under its own name, or another one; empty if there is none.
    template <class T> Ref<T> proxy(const QString& name = T::NAME) const
    {
        return m_proxies.value(name).template as<T>();
    }
    bool hasProxy(const QString& name) const { return m_proxies.contains(name); }
    Ref<Proxy> removeProxy(const QString& name);

    void registerMediator(const Ref<Mediator>& mediator);
    Ref<Mediator> mediator(const QString& name) const { return m_mediators.value(name); }
    template <class T> Ref<T> mediator(const QString& name = T::NAME) const
    {
        return m_mediators.value(name).template as<T>();
    }
    bool hasMediator(const QString& name) const { return m_mediators.contains(name); }
    Ref<Mediator> removeMediator(const QString& name);

    /// Serves all observers of the name before it returns, in the order in which they began to observe.
    void send(const QString& name, const Value& body = {}, const QString& type = {});

    /// Observes a name without a mediator. The same observer counts once for a name.
    using Observer = Callback<const Notification&>;
    void observe(const QString& name, const Observer& observer);
    void stopObserving(const QString& name, const Observer& observer);

protected:
    /// Every notification passes here.
    virtual void deliver(const Notification&);

private:
    struct Entry : Object {
        Observer observer;
        const Object* owner = nullptr; // the mediator, or the core itself for a command
        bool removed = false;
    };
    using Entries = std::vector<Ref<Entry>>;

    void addObserver(const QString& name, const Observer& observer, const Object* owner);
    void removeObservers(const QString& name, const Object* owner);
    void runCommand(const Notification&);
    void removeAll();

    QString m_key;
    bool m_dropped = false;
    QHash<QString, Entries> m_observers;
    QHash<QString, const Class*> m_commands;
    QHash<QString, Ref<Proxy>> m_proxies;
    QHash<QString, Ref<Mediator>> m_mediators;
    std::vector<Ref<Notifier>> m_registered; // oldest first
};
