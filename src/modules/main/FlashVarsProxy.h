#pragma once

#include "runtime/core/List.h"
#include "runtime/mvc/Proxy.h"

/// The launch settings by key: "apiBaseURL", "baseUrl", "locale", "rssFeed", and for the social network
/// "graphUrl", "redirectUrl" and "fbAppId".
class FlashVarsProxy : public Proxy {
public:
    static constexpr auto NAME = "FlashVarsProxy";
    static constexpr auto INITIALIZED = "FlashVarsProxy::INITIALIZED"; // told before any feature exists

    FlashVarsProxy(const QString& name, const Ref<Dict>& settings)
        : Proxy(name, settings)
    {
    }

    /// Nothing for a key that was never set.
    Value getValue(const QString& key) const { return data().as<Dict>()->get(key); }

protected:
    void onRegister() override { send(INITIALIZED); }
};
