#pragma once

#include "runtime/core/Handler.h"
#include "runtime/mvc/Notification.h"
#include "runtime/mvc/Notifier.h"

/// Handles one notification and is gone; it lives on while somebody holds one of its functions.
class Command : public Notifier {
public:
    virtual void execute(const Notification&) = 0;
    bool livesInItsFunctions() const override { return true; }
};

/// A command that calls one method of a proxy, with the notification's body and type as far as it takes them:
///
///     using StopAllRequestsCommand = Calls<&CommunicatorRequestProxy::stopAllRequests>;
template <auto METHOD> class Calls : public Command {
    template <class P, class R, class... A> static P* owner(R (P::*)(A...));
    template <class P, class R, class... A> static P* owner(R (P::*)(A...) const);

public:
    void execute(const Notification& notification) override
    {
        using Proxy = std::remove_pointer_t<decltype(owner(METHOD))>;
        Handler(&*find<Proxy>(), METHOD)(notification.body, notification.type);
    }
};
