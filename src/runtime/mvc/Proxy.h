#pragma once

#include "runtime/mvc/Notifier.h"

/// Owns a part of the model under a name, for as long as its core lives.
class Proxy : public Notifier {
public:
    explicit Proxy(const QString& name, const Value& data = {})
        : m_name(name)
        , m_data(data)
    {
    }

    const QString& name() const { return m_name; }
    const Value& data() const { return m_data; }
    void setData(const Value& data) { m_data = data; }

protected:
    /// Runs inside the registration. It may look others up, send and register more.
    void onRegister() override { }
    /// Releases what the proxy holds outside the core: timers, loads, listeners.
    void onRemove() override { }

private:
    const QString m_name;
    Value m_data;
};
