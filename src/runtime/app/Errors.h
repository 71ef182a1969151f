#pragma once

#include "runtime/core/Callback.h"
#include "runtime/event/Event.h"

/// What escaped from an event, timer, tween, frame or load callback.
class UncaughtError : public Event {
public:
    static constexpr auto TYPE = "uncaughtError";

    UncaughtError(const QString& during, std::exception_ptr error);

    const QString during;
    const std::exception_ptr error;
    QString name = "Error";
    QString message;
    QString stackTrace;
    int id = 0;
};

/// Receives everything that escapes `guarded`. If it doesn't prevent the event's default, the error counts as
/// a mistake (see Mistakes.h).
void onUncaughtError(const Callback<UncaughtError&>& handler);

/// Hands an error to the handler; errors of the handler itself are only logged.
void reportError(const QString& during, std::exception_ptr error);

/// Runs what the runtime itself starts (never a call that game code makes), and reports what it throws.
template <class F> void guarded(const QString& during, F&& work)
{
    try {
        work();
    } catch (...) {
        reportError(during, std::current_exception());
    }
}
