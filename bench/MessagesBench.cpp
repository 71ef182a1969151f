/*
 * Sends one notification through a Core to 100 mediators, and pairs that with calling 100 plain
 * functions directly. Both sides raise the same counter, so the handlers do equal work.
 */
#include "bench/Figure.h"
#include "runtime/mvc/Core.h"

namespace {

constexpr int OBSERVERS = 100;
int heard = 0;

class Listener : public Mediator {
public:
    explicit Listener(int number)
        : Mediator(QString::number(number))
    {
        hear("news", [] { ++heard; });
    }
};

const Figure notification(
    "a notification to 100 observers", 10,
    [] {
        // The listeners are registered once; doing it in each run would add observers and time.
        static const auto core = [] {
            const auto core = Core::get("bench");
            for (int i = 0; i < OBSERVERS; ++i)
                core->registerMediator(make<Listener>(i));
            return core;
        }();
        core->send("news");
    },
    [] {
        static const std::vector<std::function<void(const Notification&)>> functions(
            OBSERVERS, [](const Notification&) { ++heard; });
        static const auto news = make<Notification>("news");
        for (const auto& function : functions)
            function(*news);
    });

} // namespace
