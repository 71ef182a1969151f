#pragma once

#include "modules/RunningGame.h"

/// A player who doesn't wait, on lines where requests and answers are late, overtake each other or get lost.
/// After each change what the game shows must be what the next start shows, which is what the account has:
///
///     TEST_F(BadLine, aPieceStandsWhereItWasPutLast)
///     {
///         play([&] {
///             move(bench, { 3, 4 });
///             move(bench, { 5, 4 });
///         });
///     }
struct BadLine : RunningGame {
    struct Line {
        const char* name;
        std::vector<Fault> faults; ///< the first one whose turn it is counts
    };
    static const std::vector<Line> LINES;

    /// Begins on the grounds of a running club.
    BadLine();
    /// Begins with the welcome.
    explicit BadLine(const std::string& world);

    /// Takes the steps once on each line and compares each time. They find the game as the fresh start of the
    /// line before has left it. Time between them passes by `wait`, which costs none.
    void play(const std::function<void()>& steps);
    void take(const Line& line);
    /// The same for a line of one's own: lets all answers come, then starts the game anew on a good line.
    void compareWithFreshStart();
    /// However long it takes, as that costs no time; an error if it never happens. Confirms messages.
    void waitFor(const std::function<bool()>& condition);

private:
    void confirmMessages();
    QStringList club();
    void settle();
    void passWhatIsDue();
    void restart();
};
