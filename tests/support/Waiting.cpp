#include "support/Waiting.h"

#include "runtime/time/Background.h"
#include "runtime/time/Clock.h"

#include <QElapsedTimer>

bool waitUntil(const std::function<bool()>& condition, int realMilliseconds)
{
    constexpr int STEP = 10;
    QElapsedTimer real;
    real.start();
    const int mistakes = mistakeCount();
    while (!condition()) {
        if (real.elapsed() > realMilliseconds || mistakeCount() > mistakes)
            return false;
        background::receive(STEP);
        Clock::get().advance(STEP);
    }
    return true;
}
