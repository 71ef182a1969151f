#pragma once

#include "common/communicator2/CommunicatorModule.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/MainDefines.h"
#include "runtime/files/Stores.h"
#include "support/Texts.h"
#include "support/Waiting.h"

#include "localbackend/LocalBackend.h"
#include <gtest/gtest.h>

/// A local backend, and a core "test" that can speak to it.
struct BackendTest : testing::Test {
    BackendTest()
    {
        backend.start();
        MainDefines::APP_SECRET = SECRET;
        startCore();
    }
    ~BackendTest() override
    {
        Core::remove("test");
        for (const QString secret :
            { "deviceId", "localeStoredUserData", "store/com.orvane.kesta.FacebookProxy" })
            SecretStore::shared().remove(secret);
        MainDefines::DEVICE_ID = MainDefines::AUTHORIZATION = {};
    }

    void startCore()
    {
        core = Core::get("test");
        const auto baseUrl = QString::fromStdString(backend.baseUrl());
        core->registerProxy(make<FlashVarsProxy>(FlashVarsProxy::NAME,
            make<Dict>(Dict { { "apiBaseURL", QString::fromStdString(backend.apiBaseUrl()) },
                { "baseUrl", baseUrl }, { "graphUrl", baseUrl + "v2.1" }, { "locale", "de" } })));
        const auto clock = make<SuperTimerProxy>();
        core->registerProxy(clock);
        clock->init();
        make<CommunicatorModule>(CommunicatorModule::NAME, "test")->startup();
        channel = core->proxy<CommunicatorRequestProxy>();
    }

    /// Notes notifications in `heard`, without their class, and keeps the last body of each in `bodies`.
    void listen(std::initializer_list<const char*> names)
    {
        for (const QString name : names)
            core->observe(name, [this](const Notification& notification) {
                const QString event = notification.name.section("::", 1);
                heard << event;
                bodies[event] = notification.body;
            });
    }
    bool hears(const QString& event)
    {
        return waitUntil([&] { return heard.contains(event); });
    }

    static constexpr auto SECRET = "0123456789abcdefghijklmnopqrstuv";
    LocalBackend backend { { .secret = SECRET } };
    Ref<Core> core;
    Ref<CommunicatorRequestProxy> channel;
    QStringList heard;
    std::map<QString, Value> bodies;
};
