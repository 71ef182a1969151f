/*
 * Shows a running match: header, comparison of the teams at the kick-off, and highlights through a
 * mediator of its own. The constructor builds the view and subscribes to the messages, onRegister
 * fills it and starts the clock, and onRemove takes it all back. After that each message refreshes
 * just the part it concerns, while showTime runs on every frame. What is shown of the course comes
 * from MatchSimulationProxy, so it follows the replay and not the end of the record.
 */
#include "modules/match/view/LiveMatchMediator.h"

#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/gui/GuiDefines.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/match/view/MatchHighlightMediator.h"
#include "modules/match/view/MatchParts.h"
#include "modules/match/view/RadialCoverUi.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/PopupProxy.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineupValuesProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/gpu/Layer.h"
#include "runtime/mvc/Core.h"

namespace {

constexpr double COMPARED_AFTER_KICK_OFF = 3000; // ms; who comes later sees the match at once
constexpr double COMPARED_UNTIL = 23'000; // ms after the kick-off, also for who was away meanwhile
constexpr QPointF ABOVE(0, -500);

} // namespace

LiveMatchMediator::LiveMatchMediator(const Ref<Container>& container, const Ref<MatchVO>& match)
    : Mediator(NAME)
    , m_match(match)
    , m_music(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_MUSIC)))
    , m_comparison(m_widgets.add<MatchStatisticsAnimation>())
    , m_comparisonLayout(make<InterfaceLayout>(m_comparison, QPointF(782, 82), InterfaceLayout::ALIGN_CENTER,
          InterfaceLayout::ALIGN_CENTER, 388, -120))
    , m_headerLayout(make<InterfaceLayout>(m_header->displayObject(), std::nullopt,
          InterfaceLayout::ALIGN_CENTER, InterfaceLayout::ALIGN_CENTER, 0, -240))
    , m_highlights(make<MatchHighlightMediator>(m_screen, match))
{
    hear(MatchDefines::INFO_MATCH_MOVE_OCCURED, { this, &LiveMatchMediator::updateCourse });
    hear(MatchDefines::INFO_MATCH_UPDATED, { this, &LiveMatchMediator::updateMatch });
    hear(MatchDefines::INFO_MATCH_USERS_UPDATE, { this, &LiveMatchMediator::updateUsers });
    hear(TeamDefines::INFO_LINEUP_CHANGED, { this, &LiveMatchMediator::updateTeam });
    hear(TeamDefines::INFO_TEAM_UPDATE, { this, &LiveMatchMediator::updateTeam });
    hear(TeamDefines::INFO_LINEUP_VALUES_UPDATE, { this, &LiveMatchMediator::updateValues });
    hear(PopupDefines::INFO_GPU_POPUP_OPENED, { this, &LiveMatchMediator::updateVisibility });
    hear(PopupDefines::INFO_GPU_POPUP_CLOSED, { this, &LiveMatchMediator::updateVisibility });
    hear(GuiDefines::INFO_GRIDLOADER_FADE_OUT_COMPLETE, { this, &LiveMatchMediator::stopStadium });
    hear(SoundDefines::INFO_SOUNDS_AVAILABLE, { this, &LiveMatchMediator::giveSounds });
    m_header->lineupViewSignal.add(this, &LiveMatchMediator::openLineup);
    m_header->lineupChangeSignal.add(this, &LiveMatchMediator::openLineup);

    m_ground->add(m_comparison);
    m_ground->add(make<RadialCoverUi>());
    m_screen->add(m_header->displayObject());
    // Index 0 puts the ground behind everything in the container, while the screen goes on top.
    container->insert(m_ground, 0);
    container->add(m_screen);
}

void LiveMatchMediator::onRegister()
{
    core()->registerMediator(m_highlights);
    // Sounds may be loaded already or come later, so this is called here and again on
    // INFO_SOUNDS_AVAILABLE.
    giveSounds();
    m_music->loop({});
    m_header->setMatchType(!m_match->isFriendly());
    showTeams();
    showStrengths(false);
    updateCourse();
    updateUsers();

    // Also true before the kick-off, when the difference is negative. Who opens the match 2000 ms
    // after it sees the comparison, at 10000 ms no more. A start that is NAN compares as false and
    // gives none.
    if (find<SuperTimerProxy>()->serverTime() - m_match->startTimestamp < COMPARED_AFTER_KICK_OFF) {
        const auto values = find<LineupValuesProxy>();
        m_comparison->init(values->getValuesByTeam(m_match->teamA), values->getValuesByTeam(m_match->teamB),
            { this, &LiveMatchMediator::endComparison });
        m_header->showPregameLayout();
    }
    // Comes after init, because isRunning decides here whether the action cards are shown.
    updateVisibility();
    m_screen->on(Node::ENTER_FRAME, this, &LiveMatchMediator::showTime);
    // The header is put 500 above its place and slides down. Only its arrival starts the
    // comparison prepared above.
    m_headerLayout->setTo(ABOVE);
    m_headerLayout->fadeTo({ 0, 0 }, NAN, { this, &LiveMatchMediator::startComparison });
}

void LiveMatchMediator::onRemove()
{
    m_music->stopSound();
    // Registered by onRegister, so it has to go together with this mediator.
    core()->removeMediator(MatchHighlightMediator::NAME);
    m_ground->removeFromParent();
    m_screen->removeFromParent();
    // The layer may still be running, if the match is closed before the grid loader has faded out
    // and stopStadium was called.
    if (const auto layer = gpu::Layer::current(); layer && !layer->isStarted())
        layer->start();
}

void LiveMatchMediator::updateVisibility() const
{
    const bool isVisible = !find<PopupProxy>()->gpuPopupIsOpen;
    m_ground->setVisible(isVisible);
    m_screen->setVisible(isVisible);
    // Cards wait for the end of the comparison, also when a popup closes in the meantime;
    // endComparison then shows them.
    m_highlights->showCards(!m_comparison->isRunning());
}

/// Nothing of it is seen behind the match. It goes on when the match is closed.
void LiveMatchMediator::stopStadium() const
{
    if (const auto layer = gpu::Layer::current())
        layer->stop();
}

void LiveMatchMediator::giveSounds() const
{
    if (const auto sounds = find<SoundProxy>())
        m_music->setSound(sounds->getSoundByName(SoundDefines::MATCH_LOOP));
}

void LiveMatchMediator::showTime()
{
    const double now = find<SuperTimerProxy>()->serverTime();
    // A highlight ends the comparison early. Otherwise the server's time decides and not a count
    // of frames, so a pause in drawing doesn't prolong it.
    const bool isOver = m_highlights->isShown() || now - m_match->startTimestamp > COMPARED_UNTIL;
    if (m_comparison->isRunning() && isOver)
        m_comparison->finish();
    const auto replay = find<MatchSimulationProxy>();
    const auto half = replay->getCurrentHalftime(m_match);
    double time = replay->getCurrentIngameTime(m_match);
    // Who was away may be far ahead of what the backend has told.
    if (const auto segment = replay->getCurrentSegment(half))
        time = std::min(time, segment->ingameTime + segment->ingameDuration);
    // The clock never runs backwards. If it shows 600000 ms and the limit above now gives 590000,
    // it stands still until the replay has caught up.
    m_ingameTime = std::max(time, m_ingameTime);
    m_header->setCurrentIngameTime(m_ingameTime, half);
}

// The comparison at the kick-off

void LiveMatchMediator::startComparison()
{
    // The header slides in for latecomers too, but for them init wasn't called and there is
    // nothing to start.
    if (m_comparison->isRunning())
        m_comparison->start();
}

void LiveMatchMediator::endComparison()
{
    m_header->showMatchLayout();
    m_highlights->showCards(true);
}

// What changes

void LiveMatchMediator::updateMatch(const Ref<MatchVO>& match)
{
    // The message is sent for other matches as well.
    if (match != m_match)
        return;
    showTeams();
    updateCourse();
    const auto values = find<LineupValuesProxy>();
    m_comparison->updateValues( // with what the fans add in this match alone
        values->getValuesByTeam(match->teamA, match), values->getValuesByTeam(match->teamB, match));
}

void LiveMatchMediator::updateTeam(const Ref<TeamVO>& team)
{
    if (!m_match->hasTeam(team))
        return;
    showTeams();
    // A changed lineup or team may change the strengths too, so both are shown anew.
    updateValues();
}

void LiveMatchMediator::updateValues()
{
    // Changes are animated, whereas onRegister sets the first values at once.
    showStrengths(true);
    const auto values = find<LineupValuesProxy>();
    m_comparison->updateValues(
        values->getValuesByTeam(m_match->teamA), values->getValuesByTeam(m_match->teamB));
}

void LiveMatchMediator::updateUsers()
{
    const auto users = find<UserDataProxy>();
    // Needs both teams to be set, as their user ids are read without a check.
    m_header->setUsers(
        users->getUserById(m_match->teamA->userId), users->getUserById(m_match->teamB->userId));
}

void LiveMatchMediator::updateCourse()
{
    const auto replay = find<MatchSimulationProxy>();
    m_header->setEvents(replay->getLastEvents(m_match));
    // Taken from the replay, since teamPointsA and teamPointsB of the match hold the goals at the
    // end and would give the result away.
    m_header->setResult(replay->getCurrentStanding(m_match), replay->getHalftimeStanding(m_match));
}

void LiveMatchMediator::showTeams()
{
    m_header->setTeams(m_match->teamA, m_match->teamB, find<TeamProxy>()->myTeam());
}

void LiveMatchMediator::showStrengths(bool animated)
{
    const auto values = find<LineupValuesProxy>();
    m_header->setLineupValues(values->getValuesByTeam(m_match->teamA, m_match),
        values->getValuesByTeam(m_match->teamB, m_match), animated);
}

void LiveMatchMediator::openLineup(const Ref<TeamVO>& team)
{
    // Both signals of the header end here. The view opens nothing itself but sends a command with
    // the team's request.
    send(TeamDefines::CMD_RELOAD_TEAM, lineupRequest(team));
}
