/*
 * Keeps two colours, that of the shown team and that of its guests, in step with the current team
 * and its home matches. takeColors() works out both, compares them with the pair applied last and
 * passes new ones to SpriteColorUtil. repaint() goes further and has texture atlases reprocessed,
 * while a change of the current team only sets the colours. awaitKickOff() schedules a repaint
 * shortly before a match starts.
 */
#include "modules/team/view/TeamColorThemeMediator.h"

#include "common/gamedata/view/ui/iteminstancerenderer/utils/SpriteColorUtil.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "ui/utils/Colors.h"

namespace {

constexpr auto PITCH = "/pitch/"; // whose atlas alone has guests
constexpr double AHEAD = 10'000; // ms before the kick-off: painting takes a moment
constexpr double LOOK_ALIKE = 0.13; // as do two reds, or amber and orange, but not red and orange

} // namespace

TeamColorThemeMediator::TeamColorThemeMediator()
    : Mediator(NAME)
{
    hear(TeamDefines::INFO_CURRENT_TEAM_CHANGED, { this, &TeamColorThemeMediator::takeColors });
    for (const auto change : { TeamDefines::INFO_TEAM_UPDATE, MatchDefines::INFO_MATCH_STARTED,
             MatchDefines::INFO_MATCH_FINISHED })
        hear(change, { this, &TeamColorThemeMediator::repaint });
    hear(MatchDefines::INFO_MATCH_UPDATED, { this, &TeamColorThemeMediator::awaitKickOff });
}

bool TeamColorThemeMediator::takeColors()
{
    const auto shown = find<TeamProxy>()->currentTeam();
    const auto guests = this->guests(shown);
    // Without a team, its logo or a guest logo the colours applied last stay as they are.
    if (!shown || !shown->teamLogo || !guests)
        return false;
    const uint32_t color = shown->teamLogo->primaryColor;
    const bool isOtherTeam = guests != shown->teamLogo;
    // Guests whose primary colour is closer than 0.13 to the shown team's get their secondary one;
    // at exactly 0.13 they keep the primary.
    const uint32_t guestColor = isOtherTeam && colorDistance(guests->primaryColor, color) < LOOK_ALIKE
        ? guests->secondaryColor
        : guests->primaryColor;
    if (color == m_color && guestColor == m_guestColor)
        return false;
    SpriteColorUtil::setColor(m_color = color);
    SpriteColorUtil::setOpponentColor(m_guestColor = guestColor);
    return true;
}

Ref<LogoVO> TeamColorThemeMediator::guests(const Ref<TeamVO>& shown) const
{
    if (const auto match = homeMatch(shown); match && match->teamB && match->teamB->teamLogo)
        return match->teamB->teamLogo;
    const auto own = find<TeamProxy>()->myTeam();
    return own ? own->teamLogo : Ref<LogoVO>();
}

Ref<MatchVO> TeamColorThemeMediator::homeMatch(const Ref<TeamVO>& team) const
{
    const auto replay = find<MatchSimulationProxy>(); // starts later than teams
    if (!replay || !team)
        return {};
    for (const auto& match : *replay->activeMatches())
        if (match->teamA == team)
            return match;
    const auto schedule = find<MatchScheduleProxy>();
    const auto next = schedule->getNextMatchByTeam(team);
    // The limit is inclusive, so a repaint timed 10,000 ms ahead, at 990,000 for a kick-off at
    // 1,000,000, already finds the match near.
    const bool isNear = next && schedule->getTimeUntillMatchStart(next) <= AHEAD;
    return isNear && next->teamA == team ? next : nullptr;
}

/// The shirts are ready when the teams run in.
void TeamColorThemeMediator::awaitKickOff(const Ref<MatchVO>& match)
{
    if (find<MatchScheduleProxy>()->getTimeUntillMatchStart(match) > 0)
        find<SuperTimerProxy>()->addTimeout(
            match->startTimestamp - AHEAD, {}, Handler(this, &TeamColorThemeMediator::repaint));
}

void TeamColorThemeMediator::repaint()
{
    // Read before takeColors() overwrites it: if only the guests' colour has changed, reprocessing
    // is limited to the pitch path.
    const uint32_t before = m_color;
    if (takeColors())
        IsoEngineTextureAtlasLoader::reprocessAssets(m_color == before ? PITCH : "");
}
