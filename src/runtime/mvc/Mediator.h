#pragma once

#include "runtime/mvc/Notification.h"
#include "runtime/mvc/Notifier.h"

#include <QStringList>

/// Stands between one view and the rest of the program.
class Mediator : public Notifier {
public:
    /// Without a name it gets one of its own.
    explicit Mediator(const QString& name = {}, const Value& view = {});

    const QString& name() const { return m_name; }
    const Value& view() const { return m_view; }
    template <class T>
    Ref<T> viewAs() const
    {
        return m_view.as<T>();
    }
    void setView(const Value& view) { m_view = view; }

    /// The notifications that it wants to hear; read once, when it is registered.
    virtual QStringList interests() const { return {}; }
    virtual void handle(const Notification&) { }

protected:
    /// Runs inside the registration, when the interests are already observed.
    void onRegister() override { }
    void onRemove() override { }

private:
    const QString m_name;
    Value m_view;
};
