/*
 * Reduces the list to its best win, by the lowest step and then the most wins, and turns that into
 * a badge frame, where 0 means hidden.
 */
#include "modules/main/util/checkLeagueProgress.h"

#include "runtime/core/List.h"

namespace {

int badgeFrame(int leagueStep, int wins)
{
    switch (leagueStep) {
    case 3:
        return 1;
    case 2:
        return 6;
    case 1:
        // Step 1 with 10 to 24 wins gives frame 12.
        return wins >= 25 ? 13 : wins >= 10 ? 12 : 11;
    default:
        return 0;
    }
}

} // namespace

void checkLeagueProgressAndSetStars(const Ref<Clip>& badge, const Value& progress)
{
    if (!progress.is<AnyList>())
        return;
    // bestStep stays like this if no record has wins, and badgeFrame() then takes its default, 0.
    int bestStep = std::numeric_limits<int>::max(), mostWins = 0;
    for (const Value& league : elements(progress)) {
        const int step = readMember(league, "leagueStep").to<int>();
        const int wins = readMember(league, "wins").to<int>();
        if (wins > 0 && (step < bestStep || (step == bestStep && wins > mostWins))) {
            bestStep = step;
            mostWins = wins;
        }
    }
    const int frame = badgeFrame(bestStep, mostWins);
    badge->setVisible(frame > 0);
    badge->goToAndStop(std::max(frame, 1));
}
