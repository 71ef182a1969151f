/*
 * Scans the list once for the lowest step with wins, breaking ties by the number of wins, and
 * shows the matching badge frame or hides the badge.
 */
#include "modules/main/util/checkLeagueProgressAndSetStars.h"

namespace {

/// 0 if there is nothing to show.
int frameFor(const AnyList& leagueProgress)
{
    int bestStep = std::numeric_limits<int>::max(), mostWins = 0;
    for (int i = 0; i < leagueProgress.size(); ++i) {
        const Value entry = leagueProgress.get(i);
        // A single empty entry hides the badge, even if earlier ones had wins.
        if (entry.isNone())
            return 0;
        const int step = readMember(entry, "leagueStep").to<int>();
        const int wins = readMember(entry, "wins").to<int>();
        // mostWins starts at 0, so the tie branch needs no test of its own for wins.
        if ((wins > 0 && step < bestStep) || (step == bestStep && wins > mostWins)) {
            bestStep = step;
            mostWins = wins;
        }
    }
    switch (bestStep) {
    case 3:
        return 1;
    case 2:
        return 6;
    case 1:
        return mostWins < 10 ? 11 : mostWins < 25 ? 12 : 13;
    default:
        return 0;
    }
}

} // namespace

void checkLeagueProgressAndSetStars(const Ref<Clip>& badge, const Ref<AnyList>& leagueProgress)
{
    if (!leagueProgress)
        return;
    const int frame = frameFor(*leagueProgress);
    badge->goToAndStop(std::max(frame, 1));
    badge->setVisible(frame > 0);
}
