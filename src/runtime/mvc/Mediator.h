#pragma once

#include "runtime/mvc/Notification.h"
#include "runtime/mvc/Notifier.h"

#include "runtime/core/Handler.h"

/// Stands between one view and the rest of the program.
///
/// What it hears stands in its constructor, a line for each notification:
///
///     hear(TeamDefines::INFO_TEAM_UPDATE, { this, &StatusMediator::showTeam });
class Mediator : public Notifier {
public:
    /// Without a name it gets one of its own.
    explicit Mediator(const QString& name = {}, const Value& view = {});

    const QString& name() const { return m_name; }
    const Value& view() const { return m_view; }
    template <class T> Ref<T> viewAs() const { return m_view.as<T>(); }
    void setView(const Value& view) { m_view = view; }

    /// Calls what hears that notification.
    void handle(const Notification&) const;

protected:
    /// From the registration on. The method gets the notification's body, as what it asks for, and its type.
    void hear(const QString& notification, const Handler& method);

    /// Runs inside the registration, when the mediator already hears.
    void onRegister() override { }
    void onRemove() override { }

private:
    friend class Core;

    const QString m_name;
    Value m_view;
    std::vector<std::pair<QString, Handler>> m_heard;
};
