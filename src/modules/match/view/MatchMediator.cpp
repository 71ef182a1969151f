/*
 * Opens and closes the live match as the player moves between clubs and matches start or end. Each
 * way in leads to startMatch(), which refuses unless the curtain is open, no match is shown and
 * the home team is on the screen. Because of these refusals, changeTeam() looks again for a
 * running match when the team, the grid or the curtain changes. finishMatch() undoes the start and
 * then looks for a follow-up.
 */
#include "modules/match/view/MatchMediator.h"

#include "common/gamedata/GameState.h"
#include "common/griddata/GridDataDefines.h"
#include "isoengine/IsoEngineDefines.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/match/view/LiveMatchMediator.h"
#include "modules/popups/model/PopupProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/mvc/Core.h"

MatchMediator::MatchMediator(const Ref<Container>& container)
    : Mediator(NAME)
    , m_container(container)
{
    hear(MatchDefines::INFO_MATCH_STARTED, { this, &MatchMediator::startMatch });
    hear(MatchDefines::INFO_SHOW_CURRENT_MATCH, { this, &MatchMediator::startMatch });
    hear(MatchDefines::INFO_MATCH_FINISHED, { this, &MatchMediator::finishMatch });
    hear(GuiDefines::INFO_CURTAIN_CLOSES, { this, [this] { m_isCurtainClosed = true; } });
    hear(GuiDefines::INFO_CURTAIN_OPENS, { this, [this] { m_isCurtainClosed = false; } });
    for (const auto part : // of the shown club, whichever comes last
        { TeamDefines::INFO_CURRENT_TEAM_CHANGED, GridDataDefines::INFO_GRID_CONTENT_CHANGED,
            GuiDefines::INFO_CURTAIN_OPENS })
        hear(part, { this, &MatchMediator::changeTeam });
}

void MatchMediator::startMatch(const Ref<MatchVO>& match)
{
    // Several notifications can report the same match; the first that gets through wins and the
    // rest end here.
    if (m_match || m_isCurtainClosed || !match || !find<TeamProxy>()->isShown(match->teamA))
        return;
    m_match = match;
    GameState::setCurrentState(GameState::GAME_STATE_MATCH);
    core()->registerMediator(make<LiveMatchMediator>(m_container, match));
    send(GuiDefines::INFO_FADE_OUT);
    send(GridActionsDefines::CMD_ACTION_CANCELED);
    send(IsoEngineDefines::CMD_REMOVE_ALL_HIGHLIGHS);
}

void MatchMediator::changeTeam()
{
    // Leaving the home team's grounds ends the view, not the match. finishMatch() itself looks for
    // a match at the new club.
    if (m_match && m_match->teamA != find<TeamProxy>()->currentTeam())
        finishMatch(m_match);
    else
        showRunningMatch();
}

/// That of the shown club, if it has one.
void MatchMediator::showRunningMatch()
{
    const auto matches = find<MatchSimulationProxy>()->activeMatches()->items;
    const auto here = std::ranges::find(matches, find<TeamProxy>()->currentTeam(), &MatchVO::teamA);
    if (here != matches.end())
        startMatch(*here);
}

void MatchMediator::finishMatch(const Ref<MatchVO>& match)
{
    if (!match || m_match != match)
        return;
    // Has to come before showRunningMatch(), as startMatch() refuses while a match is set. From
    // here on the parameter must not be read: changeTeam() passes m_match itself by reference.
    m_match = nullptr;
    const auto teams = find<TeamProxy>();
    GameState::setCurrentState(
        teams->currentTeam() == teams->myTeam() ? GameState::GAME_STATE_HOME : GameState::GAME_STATE_VISIT);
    // Before the next start, which registers a mediator of the same name.
    core()->removeMediator(LiveMatchMediator::NAME);
    showRunningMatch(); // the next one may have begun already, such as while the device slept
    if (!m_match && !find<PopupProxy>()->gpuPopupIsOpen) // whose closing brings the HUD back
        send(GuiDefines::INFO_FADE_IN);
}
