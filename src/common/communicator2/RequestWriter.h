#pragma once

#include "common/communicator2/Requests.h"
#include "runtime/mvc/Notifier.h"

/// How a request travels: its address, its query or form, its headers and its signature.
class RequestWriter {
public:
    /// Looks up the settings and the server clock in the core of that object.
    explicit RequestWriter(const Notifier& owner)
        : m_owner(owner)
    {
    }

    /// The order is an id that a request keeps when it is sent again.
    UrlRequest write(RequestVo& request, const QString& order, bool includesEvents) const;

private:
    void sign(RequestVo& request) const;

    const Notifier& m_owner;
};
