/*
 * Feeds the panel that counts down to the own team's next match, and moves it on and off the
 * screen. When a match is scheduled, started, updated or finished, or line-up values change,
 * `update` asks the proxies anew, fills the panel and switches the countdown on or off. The match
 * itself isn't stored here. A match that starts and a fade-out of the HUD both move the panel
 * away, and `m_isHudAway` keeps the end of a match from bringing it back during a fade-out.
 */
#include "modules/match/view/MatchTimerMediator.h"

#include "common/userdata/UserDataDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/match/view/MatchParts.h"
#include "modules/match/view/getMatchTypeString.h"
#include "modules/popups/Messages.h"
#include "modules/quests/model/NpcProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineupValuesProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/core/Reading.h"

namespace {

constexpr double MARGIN = 90; // below the screen's upper edge

}

// `m_view` is made by its initializer in the class and declared before `m_layout`, so the layout
// can take its display object here.
MatchTimerMediator::MatchTimerMediator(const Ref<Container>& container)
    : Mediator(NAME)
    , m_layout(make<InterfaceLayout>(m_view->displayObject(), QPointF(0, 0), InterfaceLayout::ALIGN_CENTER,
          InterfaceLayout::ALIGN_TOP, 0, MARGIN))
{
    hear(MatchDefines::INFO_MATCH_STARTED, { this, &MatchTimerMediator::begin });
    hear(MatchDefines::INFO_MATCH_FINISHED, { this, &MatchTimerMediator::finish });
    hear(MatchDefines::INFO_MATCH_SCHEDULED, { this, &MatchTimerMediator::update });
    hear(MatchDefines::INFO_MATCH_UPDATED, { this, &MatchTimerMediator::update });
    hear(TeamDefines::INFO_LINEUP_VALUES_UPDATE, { this, &MatchTimerMediator::update });
    hear(MatchDefines::INFO_MATCH_SCHEDULE_FAILED, { this, &MatchTimerMediator::refuseFriendly });
    hear(GuiDefines::INFO_FADE_OUT, { this, &MatchTimerMediator::fadeOut });
    hear(GuiDefines::INFO_FADE_IN, { this, &MatchTimerMediator::fadeIn });
    m_view->expandSignal().add(this, &MatchTimerMediator::expand);
    m_view->collapseSignal().add(&*m_view, &MatchTimerUi::collapse);
    m_view->lineupChangeSignal.add(this, &MatchTimerMediator::openLineup);
    m_view->lineupViewSignal.add(this, &MatchTimerMediator::openLineup);
    m_view->visitHomeTeamSignal.add(this, &MatchTimerMediator::visit);
    m_view->setNextMatch(false);
    container->add(m_view->displayObject());
}

void MatchTimerMediator::begin()
{
    m_view->collapse();
    m_view->wasExpandedBeforeFade = false;
    // Collapsed first, then moved up by its lower edge and the margin: with the edge at 120 the
    // offset is -120 - 90 = -210.
    m_layout->fadeTo({ 0, -m_view->displayObject()->bounds().bottom() - MARGIN });
    update();
}

void MatchTimerMediator::finish()
{
    // While the HUD is away the panel stays where it is; `fadeIn` moves it back later.
    if (!m_isHudAway)
        m_layout->fadeTo({ 0, 0 });
    update();
}

Ref<MatchVO> MatchTimerMediator::nextMatch() const
{
    // As long as matches are active there is no next one, and the panel has nothing to count down
    // to.
    return find<MatchSimulationProxy>()->hasActiveMatches()
        ? nullptr
        : find<MatchScheduleProxy>()->getNextMatchByTeam(find<TeamProxy>()->myTeam());
}

void MatchTimerMediator::update()
{
    const auto match = nextMatch();
    const auto& view = m_view->displayObject();
    m_view->setNextMatch(bool(match));
    if (match) {
        showMatch(match);
        view->on(Node::ENTER_FRAME, this, &MatchTimerMediator::count);
    } else {
        m_view->setLabel("");
        // This ends the work on every frame until a later `update` finds a match.
        view->off(Node::ENTER_FRAME, this, &MatchTimerMediator::count);
    }
}

void MatchTimerMediator::showMatch(const Ref<MatchVO>& match)
{
    const auto values = find<LineupValuesProxy>();
    m_view->setTeams(match->teamA, match->teamB, find<TeamProxy>()->myTeam());
    m_view->setLineupValues(values->getValuesByTeam(match->teamA), values->getValuesByTeam(match->teamB));
    m_view->setLabel(getMatchTypeStringFromMatch(*match));
    count();
}

void MatchTimerMediator::count()
{
    // Looked up on every frame, so a match that has gone since the last `update` isn't counted on;
    // the start is then given as 0.
    const auto match = nextMatch();
    m_view->setRemainingTime(find<MatchScheduleProxy>()->getTimeUntillMatchStart(match),
        match ? match->startTimestamp : 0, find<TeamProxy>()->currentTeam());
}

void MatchTimerMediator::expand()
{
    if (const auto match = nextMatch())
        showMatch(match);
    m_view->expand();
}

void MatchTimerMediator::fadeOut(const Value& duration)
{
    m_isHudAway = true;
    m_layout->fadeTo({ 0, -300 }, readNumber(duration));
    if (m_view->expanded()) {
        // Set but not cleared here, so a second fade-out that finds the panel collapsed doesn't
        // forget that it was open.
        m_view->wasExpandedBeforeFade = true;
        m_view->collapse();
    }
}

void MatchTimerMediator::fadeIn(const Value& duration)
{
    m_isHudAway = false;
    m_layout->fadeTo({ 0, 0 }, readNumber(duration));
    // Read and reset in one go, so the panel is reopened once and not at each later fade-in.
    if (std::exchange(m_view->wasExpandedBeforeFade, false))
        expand();
}

void MatchTimerMediator::refuseFriendly()
{
    tellPlayer(*this,
        _("The field is currently occupied or your next league match is starting soon. Try again later!"),
        _("Friendly match not possible"), find<NpcProxy>()->getNpcById("trainer"));
}

void MatchTimerMediator::openLineup(const Ref<TeamVO>& team)
{
    send(TeamDefines::CMD_RELOAD_TEAM, lineupRequest(team));
}

void MatchTimerMediator::visit(const Ref<TeamVO>& team)
{
    send(UserDataDefines::CMD_CHANGE_CURRENT_USER, team->userId);
}
