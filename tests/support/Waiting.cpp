/*
 * Alternates between taking in outside results and stepping the clock by 10 ms, until a condition
 * holds, real time runs out or a mistake is reported.
 */
#include "support/Waiting.h"

#include "support/SharedTime.h"

#include <QElapsedTimer>

bool waitUntil(const std::function<bool()>& condition, int realMilliseconds)
{
    constexpr int STEP = 10;
    QElapsedTimer real;
    real.start();
    // Only mistakes reported during this wait end it, not earlier ones.
    const int mistakes = mistakeCount();
    while (!condition()) {
        if (real.elapsed() > realMilliseconds || mistakeCount() > mistakes)
            return false;
        SharedTime::receive();
        Clock::get().advance(STEP);
    }
    return true;
}
