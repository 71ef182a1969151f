/*
 * Takes exceptions that escaped a callback to one handler for the whole program. The exception is
 * first unpacked into an event, which the handler may claim by preventing its default; otherwise
 * it is counted as a mistake.
 */
#include "runtime/app/Errors.h"

#include "runtime/core/Mistakes.h"

namespace {

Callback<UncaughtError&>& handler()
{
    static auto& handler = *new Callback<UncaughtError&>;
    return handler;
}

} // namespace

UncaughtError::UncaughtError(const QString& during, std::exception_ptr error)
    : Event(TYPE, false, true)
    , during(during)
    , error(error)
{
    // Throwing it again is the way to learn the type behind an `exception_ptr`.
    try {
        std::rethrow_exception(error);
    } catch (const Error& known) {
        name = known.name();
        message = known.message();
        stackTrace = known.stackTrace();
        id = known.id();
    } catch (const std::exception& other) {
        message = QString::fromUtf8(other.what());
    } catch (...) {
        message = "unknown error";
    }
}

void onUncaughtError(const Callback<UncaughtError&>& newHandler) { handler() = newHandler; }

void reportError(const QString& during, std::exception_ptr error)
{
    // An error reported while the handler runs skips the handler and goes straight to the
    // mistakes; otherwise a failing handler could call itself without end.
    static bool handling = false;
    const auto event = make<UncaughtError>(during, error);
    if (!handling) {
        handling = true;
        try {
            handler()(*event);
        } catch (const std::exception& second) {
            reportMistake(QString("while reporting an error: ") + second.what());
        }
        handling = false;
    }
    if (!event->isDefaultPrevented())
        reportMistake("error while " + during + ": " + event->message);
}
