/*
 * Drives the clip that announces the next match. setLabel() stores the kind of match, which
 * setRemainingTime() then joins with a countdown, a time of day or a date, depending on how far
 * off the start is. setTeams() has to come before the visit mode can switch on, since that mode
 * depends on the home team. The detail panel opens with expand(), which listens to the stage for a
 * tap outside, and collapse() ends that listening.
 */
#include "modules/match/view/MatchTimerUi.h"

#include "modules/main/util/StringUtils.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"

namespace {

constexpr double HOUR = 3'600'000, DAY = 24 * HOUR;
constexpr double VISIT_BEFORE_MATCH = 120'000;

} // namespace

MatchTimerUi::MatchTimerUi()
    : m_clip(ClipLibrary::shared().make("MatchScheduleUi"))
    , m_detail(m_clip->need("detail"))
    , m_expand(m_widgets.add<Button>(m_clip->need("btnExpand"), "down"))
    , m_collapse(m_widgets.add<Button>(m_detail->need("btnCollapse"), "up"))
    , m_lineupA(m_widgets.add<IconButton>(m_detail->need("btnChangeLineupA"), "", "", true))
    , m_lineupB(m_widgets.add<Button>(m_detail->need("btnChangeLineupB")))
    , m_teams(m_detail)
    , m_strengths(m_detail)
{
    m_clip->setCached(true);
    m_lineupA->clickSignal.add(this, &MatchTimerUi::pressTeamA);
    m_lineupB->clickSignal.add(this, &MatchTimerUi::pressTeamB);
    // A release inside the panel must not climb to the stage, where the listener set in
    // listenOutside() would collapse it.
    m_detail->on(
        PointerEvent::MOUSE_UP, EventDispatcher::Listener([](Event& event) { event.stopPropagation(); }));
    collapse();
}

void MatchTimerUi::setLabel(const QString& text)
{
    m_label = text;
    m_clip->write("label", text);
}

void MatchTimerUi::setTeams(const Ref<TeamVO>& teamA, const Ref<TeamVO>& teamB, const Ref<TeamVO>& myTeam)
{
    m_teamA = teamA;
    m_teamB = teamB;
    m_myTeam = myTeam;
    // Reset directly, not through setVisitMode(): that one returns early when the mode is
    // unchanged, and the new teams would keep the old labels.
    m_visitMode = false;
    m_teams.setTeams(teamA, teamB);
    const bool areKnown = teamA && teamB;
    m_lineupA->setEnabled(areKnown);
    m_lineupB->setEnabled(areKnown);
    if (areKnown)
        showButtonLabels();
}

void MatchTimerUi::setRemainingTime(double remaining, double start, const Ref<TeamVO>& shownTeam)
{
    const auto show = [this](const QString& label, const QString& time) {
        m_clip->write("label", StringUtils::replace(label, { m_label }));
        m_clip->write("time", time);
    };
    // Times are in milliseconds: 1'800'000 left is under an hour and shows the countdown,
    // 7'200'000 shows the time of day, 90'000'000 exceeds a day and shows the date.
    if (remaining < HOUR)
        show(_("%1$s in"), m_times.formatTime(remaining));
    else if (remaining < DAY)
        show(_("%1$s at"), m_times.formatTime(start, true, false));
    else {
        // A date such as "12.05.2030" becomes "12.05". Without a dot, lastIndexOf() gives -1 and
        // left() returns the whole text.
        const QString date = m_dates.formatDate(start);
        show(_("%1$s on"), date.left(date.lastIndexOf('.'))); // without the year
    }
    const bool hasGrounds = m_teamA && !m_teamA->userId.isEmpty(); // unlike clubs of the computer
    setVisitMode(remaining < VISIT_BEFORE_MATCH && hasGrounds && m_teamA != shownTeam);
}

void MatchTimerUi::setVisitMode(bool on)
{
    if (m_visitMode == on)
        return;
    m_visitMode = on;
    showButtonLabels();
}

void MatchTimerUi::showButtonLabels()
{
    m_lineupA->setIcon(m_visitMode ? "home" : "");
    m_lineupA->setLabel(m_visitMode ? _("go to the match") : lineupLabel(m_teamA));
    m_lineupB->setLabel(lineupLabel(m_teamB));
}

QString MatchTimerUi::lineupLabel(const Ref<TeamVO>& team) const
{
    return team == m_myTeam ? _("Change Team Lineup") : _("View Team Lineup");
}

void MatchTimerUi::pressTeamA(const Ref<Button>&, PointerEvent& event)
{
    event.stopPropagation();
    if (m_visitMode)
        visitHomeTeamSignal.dispatch(m_teamA);
    else
        openLineup(m_teamA);
}

void MatchTimerUi::pressTeamB(const Ref<Button>&, PointerEvent& event)
{
    event.stopPropagation();
    openLineup(m_teamB);
}

void MatchTimerUi::openLineup(const Ref<TeamVO>& team)
{
    (team == m_myTeam ? lineupViewSignal : lineupChangeSignal).dispatch(team);
}

void MatchTimerUi::expand()
{
    m_expanded = true;
    m_detail->setVisible(true);
    m_expand->setVisible(false);
    // The tap that expands it isn't over yet.
    Clock::get().atEndOfTurn({ this, &MatchTimerUi::listenOutside });
}

void MatchTimerUi::listenOutside()
{
    // By the end of the turn the panel may be collapsed again, already be listened for, or be off
    // the stage; a second listener is never added.
    if (!m_expanded || m_stage || !m_clip->stage())
        return;
    m_stage = m_clip->stage();
    m_stage->on(PointerEvent::MOUSE_UP, this, [this](PointerEvent& event) {
        if (event.stagePosition != PointerEvent::NOWHERE)
            collapse();
    });
}

void MatchTimerUi::collapse()
{
    m_expanded = false;
    m_detail->setVisible(false);
    m_expand->setVisible(true);
    // Clearing m_stage first lets a later expand() listen anew, and a repeated collapse() finds
    // nothing to remove.
    if (const auto stage = std::exchange(m_stage, nullptr))
        stage->off(this);
}
