/*
 * Keeps at most one badge for a running match, with its type and score, and slides it away and
 * back with the HUD. begin(), end() and changeTeam() decide which match has the badge; showBadge()
 * and removeBadge() create and drop its match, view and layout together, so these are either all
 * set or all null. A click leads to the match, if need be by way of its home club.
 */
#include "modules/match/view/MatchProgressMediator.h"

#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/gui/GuiDefines.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/match/view/MatchParts.h"
#include "modules/match/view/getMatchTypeString.h"
#include "modules/popups/model/PopupProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Reading.h"

namespace {

// Offset that lifts the badge beyond the top edge.
constexpr QPointF OUT_OF_SIGHT(0, -300);

}

MatchProgressUi::MatchProgressUi()
    : m_clip(ClipLibrary::shared().make("MatchProgress"))
    , m_button(m_widgets.add<Button>(m_clip))
{
    m_clip->setCached(true);
}

// The score goes into the field called "time".
void MatchProgressUi::setStanding(const Standing& standing) { m_clip->write("time", standingText(standing)); }

MatchProgressMediator::MatchProgressMediator(const Ref<Container>& container)
    : Mediator(NAME)
    , m_container(container)
{
    hear(MatchDefines::INFO_MATCH_STARTED, { this, &MatchProgressMediator::begin });
    hear(MatchDefines::INFO_MATCH_FINISHED, { this, &MatchProgressMediator::end });
    hear(MatchDefines::INFO_MATCH_MOVE_OCCURED, { this, &MatchProgressMediator::showStanding });
    hear(MatchDefines::INFO_MATCH_UPDATED, { this, &MatchProgressMediator::showStanding });
    hear(TeamDefines::INFO_CURRENT_TEAM_CHANGED, { this, &MatchProgressMediator::changeTeam });
    hear(GuiDefines::INFO_FADE_OUT, { this, &MatchProgressMediator::fadeOut });
    hear(GuiDefines::INFO_FADE_IN, { this, &MatchProgressMediator::fadeIn });
}

void MatchProgressMediator::begin(const Ref<MatchVO>& match)
{
    // The first match keeps the badge. One that begins later gets its chance in end().
    if (!m_match)
        showBadge(match);
}

void MatchProgressMediator::end(const Ref<MatchVO>& match)
{
    if (m_match == match)
        removeBadge();
    // If the badge belongs to another match that still runs, begin() leaves it alone.
    if (const auto next = find<MatchSimulationProxy>()->activeMatches()->at(0)) // which has begun meanwhile
        begin(next);
}

void MatchProgressMediator::changeTeam()
{
    if (m_match) {
        // A badge made at journey count 4 survives a change of team while the count is still 4,
        // and goes once it is 5.
        if (m_journey != find<UserDataProxy>()->journeys()) // else the match began on the way here
            removeBadge();
        return;
    }
    const auto team = find<TeamProxy>()->currentTeam();
    for (const auto& match : *find<MatchSimulationProxy>()->activeMatches())
        if (match->teamA == team)
            return showBadge(match);
}

void MatchProgressMediator::showBadge(const Ref<MatchVO>& match)
{
    m_match = match;
    m_journey = find<UserDataProxy>()->journeys();
    m_badge = make<MatchProgressUi>();
    m_badge->viewMatchSignal().add(this, &MatchProgressMediator::viewMatch);
    m_badge->setLabel(getMatchTypeStringFromMatch(*match));
    // Needs m_match and m_badge, which are set above.
    showStanding();
    m_layout = make<InterfaceLayout>(m_badge->displayObject(), QPointF(0, 0), InterfaceLayout::ALIGN_CENTER,
        InterfaceLayout::ALIGN_TOP, 0, 90);
    m_container->add(m_badge->displayObject());
    // With a popup open the badge appears and slides away; if just the HUD is gone, it starts out
    // of sight.
    if (find<PopupProxy>()->gpuPopupIsOpen)
        m_layout->fadeTo(OUT_OF_SIGHT);
    else if (m_isHudAway)
        m_layout->setTo(OUT_OF_SIGHT);
}

void MatchProgressMediator::removeBadge()
{
    m_match = nullptr;
    m_badge->displayObject()->removeFromParent();
    // Disposed of while the badge it places still exists.
    m_layout->dispose();
    m_layout = nullptr;
    m_badge = nullptr;
}

void MatchProgressMediator::showStanding()
{
    // Heard for any match, so it takes no match from the notification and asks for the standing of
    // the one on the badge.
    if (m_badge)
        m_badge->setStanding(find<MatchSimulationProxy>()->getCurrentStanding(m_match));
}

void MatchProgressMediator::fadeOut(const Value& duration)
{
    // Remembered even without a badge, for one that showBadge() creates later.
    m_isHudAway = true;
    if (m_layout)
        m_layout->fadeTo(OUT_OF_SIGHT, readNumber(duration));
}

void MatchProgressMediator::fadeIn(const Value& duration)
{
    m_isHudAway = false;
    // An open popup keeps the badge away even though the HUD comes back.
    if (m_layout && !find<PopupProxy>()->gpuPopupIsOpen)
        m_layout->fadeTo({ 0, 0 }, readNumber(duration));
}

void MatchProgressMediator::viewMatch()
{
    // On the home team's grounds the match can open directly. Elsewhere the player is taken there
    // first, and MatchMediator opens the running match when the team changes.
    if (m_match->teamA == find<TeamProxy>()->currentTeam())
        send(MatchDefines::INFO_SHOW_CURRENT_MATCH, m_match);
    else
        send(UserDataDefines::CMD_CHANGE_CURRENT_USER, m_match->teamA->userId);
}
