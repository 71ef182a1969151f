/*
 * Counts each mistake and passes it to a replaceable function, unless an `ExpectedMistakes` is
 * alive to collect it instead.
 */
#include "runtime/core/Mistakes.h"

#include <QDebug>

namespace {

struct State {
    std::function<void(const QString&)> take = [](const QString& what) { qWarning().noquote() << what; };
    int count = 0;
    ExpectedMistakes* expected = nullptr;
};

State& state()
{
    // Never deleted, so destructors that run at exit can still report.
    static auto& state = *new State;
    return state;
}

} // namespace

void reportMistake(const QString& what)
{
    if (state().expected) {
        state().expected->told << what;
        return;
    }
    ++state().count;
    state().take(what);
}

void onMistake(const std::function<void(const QString&)>& take) { state().take = take; }

int mistakeCount() { return state().count; }

// Remembers the one before it, so nested ones must end in reverse order.
ExpectedMistakes::ExpectedMistakes()
    : m_before(std::exchange(state().expected, this))
{
}

ExpectedMistakes::~ExpectedMistakes() { state().expected = m_before; }
