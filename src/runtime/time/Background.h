#pragma once

#include "runtime/time/Clock.h"

/// What goes on beside the main thread: downloads, decoding, reading of files. Its results come back on the
/// main thread, between other events.
namespace background {

/// Runs `work` on a worker thread, then `done` on the main one. The work may touch nothing that is shared:
/// references are counted without locks. An error that it throws is reported, and `done` still called.
void run(std::function<void()> work, const Callback<>& done, Lifetime lifetime = Lifetime::Run);
/// Lets go of all that was to be done for the current run.
void endRun();

/// While one lives, a result is awaited.
class Awaited {
public:
    Awaited() { ++s_count; }
    ~Awaited() { --s_count; }
    Awaited(const Awaited&) = delete;
    Awaited& operator=(const Awaited&) = delete;
    static int count() { return s_count; }

private:
    static int s_count;
};

/// For who steps the clock by hand: passes on what has come. If more is awaited, gives it so many real
/// milliseconds and returns at the first sign of it.
void receive(int milliseconds);

} // namespace background
