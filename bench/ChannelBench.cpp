/*
 * Times requests that go through the communicator's channel against the same number sent by a
 * plain loader, and lets the channel cost five percent more at most. Both go to one local backend,
 * which the constructor starts before it registers the proxies and the module of a core. Either
 * way counts its open answers down in a local variable, while timeUntilDone receives and runs the
 * clock until none is left. The two sides of the figure share the stored runs, so whichever asks
 * first does the measuring.
 */
#include "bench/Figure.h"
#include "common/communicator2/CommunicatorModule.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/main/FlashVarsProxy.h"
#include "runtime/data/Digest.h"
#include "runtime/time/Background.h"

#include "localbackend/LocalBackend.h"

#include <QElapsedTimer>

namespace {

constexpr auto PATH = "game/Ping";

/// Sends requests to a backend of its own, one after the other.
class Requests {
public:
    Requests()
    {
        m_backend.start();
        const QString address = QString::fromStdString(m_backend.apiBaseUrl());
        // The key has to stay the last header, because bare() writes a fresh id into
        // headers.back() before it loads.
        m_bare = { .address = address + PATH,
            .query = "events=0",
            .headers = { { "vzversion", "1.0.0" }, { "os-major", "6" }, { "os-minor", "6.1.0" },
                { "device", "Desktop" }, { "platform", "Android" }, { "language", "en" },
                { "Idempotency-Key", {} } } };

        const auto core = Core::get("requests");
        core->registerProxy(
            make<FlashVarsProxy>(FlashVarsProxy::NAME, make<Dict>(Dict { { "apiBaseURL", address } })));
        const auto clock = make<SuperTimerProxy>();
        core->registerProxy(clock);
        clock->init();
        make<CommunicatorModule>(CommunicatorModule::NAME, core->key())->startup();
        m_channel = core->proxy<CommunicatorRequestProxy>();
    }

    double throughTheChannel(int count)
    {
        // The handlers lower this local by reference, which works because timeUntilDone doesn't
        // return before it is zero.
        int left = count;
        return timeUntilDone(left, [&] {
            for (int i = 0; i < count; ++i)
                m_channel->sendRequest(make<RequestVo>(PATH), Handler([&] { --left; }));
        });
    }

    /// The same on the wire, and nothing done with the answers.
    double bare(int count)
    {
        int left = count;
        const auto loader = make<UrlLoader>();
        const auto load = [this](UrlLoader& loader) {
            m_bare.headers.back().second = randomUuid();
            loader.load(m_bare);
        };
        // An answer starts the next load, so one request at a time is under way. The listener
        // takes a plain pointer, as a Ref would let the loader hold itself.
        loader->on(LoadEvent::COMPLETE, [&, loader = loader.get()] {
            if (--left > 0)
                load(*loader);
        });
        return timeUntilDone(left, [&] { load(*loader); });
    }

private:
    static double timeUntilDone(const int& left, const std::function<void()>& start)
    {
        QElapsedTimer timer;
        timer.start();
        start();
        // This reads the caller's own counter through the reference. With a copy the loop would
        // never end.
        while (left > 0) {
            background::receive(10);
            Clock::get().runTurn();
        }
        return double(timer.nsecsElapsed()) / 1e9;
    }

    LocalBackend m_backend { {} };
    UrlRequest m_bare;
    Ref<CommunicatorRequestProxy> m_channel;
};

struct Times {
    double channel = 0, bare = 0;
};

/// A thousand each, a few at a time by turns, so that other load on the machine meets both alike.
Times measure()
{
    // Made at the first call, outside of both timers, and never destroyed.
    static Requests& requests = *new Requests;
    Times times;
    for (int i = 0; i < 100; ++i) {
        times.channel += requests.throughTheChannel(10);
        times.bare += requests.bare(10);
    }
    return times;
}

/// Both sides of the figure read the same runs.
double timeOf(double Times::*side, int run)
{
    static std::vector<Times> runs;
    // Run 0 is measured when the first side asks for it, and the other side then finds it here.
    while (int(runs.size()) <= run)
        runs.push_back(measure());
    return runs[run].*side;
}

const Figure requests = Figure::ofTimes(
    "1,000 requests through the channel", 1.05,
    [run = 0]() mutable { return timeOf(&Times::channel, run++); },
    [run = 0]() mutable { return timeOf(&Times::bare, run++); });

} // namespace
