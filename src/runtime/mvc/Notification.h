#pragma once

#include "runtime/core/Value.h"

/// A message to whoever observes its name.
class Notification : public Object {
public:
    explicit Notification(const QString& name, const Value& body = {}, const QString& type = {})
        : name(name)
        , body(body)
        , type(type)
    {
    }

    const QString name;
    const Value body;
    const QString type; // an optional qualifier

    /// The body, if it is a `T`; else empty.
    template <class T> Ref<T> bodyAs() const { return body.as<T>(); }
};
