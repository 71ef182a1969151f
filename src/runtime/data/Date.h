#pragma once

#include "runtime/core/Object.h"

/// A moment, read in the device's time zone or in universal time. Two dates of one moment are the same value.
class Date : public Object {
public:
    /// Any amount may be larger than its unit holds, or below 0: the larger units take the rest.
    struct Fields {
        int year = 1970;
        int month = 0; // from 0
        int day = 1;
        double hours = 0;
        double minutes = 0;
        double seconds = 0;
        double milliseconds = 0;
    };

    /// Milliseconds since 1970, universal time.
    explicit Date(double time)
        : m_time(time)
    {
    }
    static Ref<Date> fromLocal(const Fields& fields);
    static Ref<Date> fromUtc(const Fields& fields);

    double time() const { return m_time; }
    Fields local() const;
    Fields utc() const;
    /// Minutes from local to universal time at this moment: -60 in Central European winter.
    int timezoneOffset() const;

    QString toString() const override;
    bool sameAs(const Object& other) const override;

private:
    const double m_time;
};
