#pragma once

#include "runtime/core/Handler.h"

#include <vector>

/// A shown number that counts from its old to its new value.
class Counter : public Object {
public:
    Counter() = default;
    ~Counter() override;

    /// Of later counts, in milliseconds.
    void setDuration(uint32_t milliseconds) { m_duration = milliseconds; }
    double getValue() const { return m_value; }
    /// Shows the value at once.
    void setValue(double value);
    /// Counts from the present value, after ten frames and the delay. The very first value is shown at once.
    void countToValue(double value, double delay = 0);

    /// Called with the present value on every change.
    void addCallbackTarget(const Handler& callback) { m_callbacks.push_back(callback); }
    /// Writes what the formatter makes of the value into a member of the object. One member an object.
    void addPropertyTarget(const Ref<Object>& target, const QString& property, const Handler& formatter = {});

    /// Ends it for good.
    void dispose();

private:
    struct PropertyTarget {
        Weak<Object> object;
        QString property;
        Handler formatter;
    };

    void stop();
    void wait();
    void run();
    void show(double value);

    double m_value = 0;
    double m_source = 0;
    double m_target = 0;
    double m_startTime = 0;
    double m_duration = 1000;
    double m_delay = 0;
    double m_delayStart = 0;
    int m_frames = 0;
    bool m_initialised = false;
    std::vector<Handler> m_callbacks;
    std::vector<PropertyTarget> m_properties;
};
