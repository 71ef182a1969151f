#pragma once

#include "runtime/mvc/Command.h"

/// A command that calls a method of a proxy with members of the notification's body:
///
///     using SellPlayerCommand = CallsWith<&TransferMarketProxy::sellPlayer, &PlayerNotificationVo::player>;
template <auto METHOD, auto FIRST, auto... MORE> class CallsWith : public Command {
    template <class P, class R, class... A> static P* ownerOf(R (P::*)(A...));
    template <class B, class M> static B* bodyOf(M B::*);

public:
    void execute(const Notification& notification) override
    {
        using Proxy = std::remove_pointer_t<decltype(ownerOf(METHOD))>;
        const auto body = notification.bodyAs<std::remove_pointer_t<decltype(bodyOf(FIRST))>>();
        ((*find<Proxy>()).*METHOD)((*body).*FIRST, (*body).*MORE...);
    }
};
