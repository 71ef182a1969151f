#pragma once

#include "common/communicator2/CommunicatorEventProxy.h"
#include "common/communicator2/CommunicatorModule.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/MainDefines.h"
#include "runtime/data/Json.h"
#include "runtime/files/Stores.h"
#include "runtime/time/Background.h"
#include "support/Journal.h"
#include "support/SharedTime.h"
#include "support/Texts.h"

#include "localbackend/LocalBackend.h"
#include <gtest/gtest.h>

/// A local backend, and a core "test" that can speak to it. For a feature's own tests see `FeatureTest`.
struct BackendTest : testing::Test, Journal {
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

    void listen(const QStringList& names) { Journal::listen(core, names); }
    /// What the backend answers from now on.
    void answer(const char* path, const localbackend::Json& data)
    {
        backend.answer(path, [data](localbackend::Call&) { return data; });
    }
    void answer(const char* path, const char* json) { answer(path, localbackend::Json::parse(json)); }
    /// A server event, as the channel hands it over.
    void tell(const char* event, const char* json)
    {
        core->proxy<CommunicatorEventProxy>()->dispatchEvent(make<EventVo>(event, readJson(json)));
    }
    void tell(const char* event, const localbackend::Json& values) { tell(event, values.dump().c_str()); }
    /// Whether nothing is under way: no request, no download, no work beside the main thread.
    static bool isIdle() { return background::Awaited::count() == 0; }
    /// Waits until all that was asked is answered, with all that is asked because of it. Waiting server
    /// events come along.
    void settle()
    {
        bool isAnswered = false;
        channel->sendRequest(make<RequestVo>("game/Ping"), [&] { isAnswered = true; });
        EXPECT_TRUE(waitUntil([&] { return isAnswered && isIdle(); }));
    }
    double now() const { return core->proxy<SuperTimerProxy>()->serverTime(); }
    /// Lets so many ms pass at once, here and in the backend.
    void pass(double ms)
    {
        backend.shiftClock(ms);
        core->proxy<SuperTimerProxy>()->adjustTime(now() + ms);
    }

    static constexpr auto SECRET = "0123456789abcdefghijklmnopqrstuv";
    LocalBackend backend { { .secret = SECRET } };
    SharedTime time { backend };
    Ref<Core> core;
    Ref<CommunicatorRequestProxy> channel;
};
