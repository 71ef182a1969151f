#include "modules/match/view/MatchMediator.h"

#include "common/gamedata/GameState.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/ui/HalfFrameRate.h"
#include "common/ui/layout/InterfaceLayout.h"
#include "common/userdata/UserDataProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/match/view/MatchActionCardUi.h"
#include "modules/match/view/MatchEventUi.h"
#include "modules/match/view/MatchHeaderUi.h"
#include "modules/match/view/MatchParts.h"
#include "modules/match/view/MatchStatisticsAnimation.h"
#include "modules/match/view/RadialCoverUi.h"
#include "modules/popups/PopupDefines.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineupValuesProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/gpu/Layer.h"

namespace {

constexpr double COMPARED_AFTER_KICK_OFF = 3000; // ms; who comes later sees the match at once
constexpr double COMPARED_UNTIL = 23'000; // ms after the kick-off, also for who was away meanwhile
constexpr double CARD_WINDOW = 5000; // ms before the end of a highlight
constexpr double NEXT_HIGHLIGHT = 3000; // ms that the box stays open for it
constexpr QPointF ABOVE(0, -500), BELOW(0, 500);

Ref<MatchVO> matchOf(const MatchEventVo& event)
{
    const auto move = event.move.lock();
    const auto segment = move ? move->segment.lock() : nullptr;
    const auto half = segment ? segment->halftime.lock() : nullptr;
    return half ? half->match.lock() : nullptr;
}

Ref<InterfaceLayout> middle(const Ref<Node>& view, std::optional<QPointF> size, double hMargin,
    double vMargin, const Callback<>& rendered = {})
{
    return make<InterfaceLayout>(
        view, size, InterfaceLayout::ALIGN_CENTER, InterfaceLayout::ALIGN_CENTER, hMargin, vMargin, rendered);
}

} // namespace

/// All that is on the screen, made anew for each match.
struct MatchMediator::Screen {
    Screen(const Ref<Container>& container, const Callback<>& cardsPlaced)
        : container(container)
        , cardLayout(middle(cards->displayObject(), QPointF(565, 178), 0, 240, cardsPlaced))
    {
    }
    ~Screen()
    {
        music->stopSound();
        for (const auto& layout : { headerLayout, comparisonLayout, boxLayout, cardLayout })
            layout->dispose();
        for (const Ref<Node>& view : views())
            view->removeFromParent();
    }

    std::vector<Ref<Node>> views() const
    {
        return { comparison, cover, header->displayObject(), cards->displayObject(), box->displayObject() };
    }
    void add()
    {
        container->insert(cover, 0);
        container->insert(comparison, 0);
        container->add(header->displayObject());
        container->add(cards->displayObject());
    }
    void showCountdown(bool shown) const
    {
        if (shown)
            cards->displayObject()->add(timer->displayObject());
        else
            timer->displayObject()->removeFromParent();
    }

    const Ref<Container> container;
    Widgets widgets;
    const Ref<MatchHeaderUi> header = make<MatchHeaderUi>();
    const Ref<MatchStatisticsAnimation> comparison = widgets.add<MatchStatisticsAnimation>();
    const Ref<MatchEventUi> box = make<MatchEventUi>();
    const Ref<MatchActionCardUi> cards = make<MatchActionCardUi>();
    const Ref<MatchEventTimerUi> timer = make<MatchEventTimerUi>();
    const Ref<RadialCoverUi> cover = make<RadialCoverUi>();
    const Ref<SoundUi> music = widgets.keep(SoundUi::create(SoundDefines::TYPE_MUSIC));
    const Ref<InterfaceLayout> headerLayout = middle(header->displayObject(), {}, 0, -240);
    const Ref<InterfaceLayout> comparisonLayout = middle(comparison, QPointF(782, 82), 388, -120);
    const Ref<InterfaceLayout> boxLayout = middle(box->displayObject(), QPointF(0, 0), 0, 0);
    const Ref<InterfaceLayout> cardLayout;
    const HalfFrameRate frameRate;
    bool isComparing = false;
};

MatchMediator::MatchMediator(const Ref<Container>& container)
    : Mediator(NAME)
    , m_container(container)
{
    hear(MatchDefines::INFO_MATCH_STARTED, { this, &MatchMediator::startMatch });
    hear(MatchDefines::INFO_SHOW_CURRENT_MATCH, { this, &MatchMediator::startMatch });
    hear(TeamDefines::INFO_CURRENT_TEAM_CHANGED, { this, &MatchMediator::changeTeam });
    hear(MatchDefines::INFO_MATCH_FINISHED, { this, &MatchMediator::finishMatch });
    hear(MatchDefines::INFO_MATCH_HIGHLIGHT_STARTED, { this, &MatchMediator::beginHighlight });
    hear(MatchDefines::INFO_MATCH_HIGHLIGHT_FINISHED, { this, &MatchMediator::endHighlight });
    hear(MatchDefines::INFO_MATCH_MOVE_OCCURED, { this, &MatchMediator::updateCourse });
    hear(MatchDefines::INFO_MATCH_UPDATED, { this, &MatchMediator::updateMatch });
    hear(TeamDefines::INFO_LINEUP_CHANGED, { this, &MatchMediator::updateTeam });
    hear(TeamDefines::INFO_TEAM_UPDATE, { this, &MatchMediator::updateTeam });
    hear(TeamDefines::INFO_LINEUP_VALUES_UPDATE, { this, &MatchMediator::updateValues });
    hear(MatchDefines::INFO_MATCH_USERS_UPDATE, { this, &MatchMediator::updateUsers });
    hear(MatchDefines::INFO_ACTION_CARD_SELECTED, { this, &MatchMediator::cardSelected });
    hear(MatchDefines::INFO_ACTION_CARD_ACCEPTED, { this, &MatchMediator::cardAccepted });
    hear(MatchDefines::INFO_ACTION_CARD_REJECTED, { this, &MatchMediator::cardRejected });
    hear(MatchDefines::INFO_ACTION_CARD_PLAYED, { this, &MatchMediator::cardPlayed });
    hear(GuiDefines::INFO_GRIDLOADER_FADE_OUT_COMPLETE, { this, &MatchMediator::stopStadium });
    hear(PopupDefines::INFO_GPU_POPUP_OPENED, { this, &MatchMediator::hide });
    hear(PopupDefines::INFO_GPU_POPUP_CLOSED, { this, &MatchMediator::show });
    hear(SoundDefines::INFO_SOUNDS_AVAILABLE, { this, &MatchMediator::giveSounds });
}

MatchMediator::~MatchMediator() = default;

void MatchMediator::onRemove() { m_screen = nullptr; }

void MatchMediator::startMatch(const Ref<MatchVO>& match)
{
    if (m_match || !match || !match->teamA || match->teamA != find<TeamProxy>()->currentTeam())
        return;
    GameState::setCurrentState(GameState::GAME_STATE_MATCH);
    m_match = match;
    m_ingameTime = 0;
    m_screen = std::make_unique<Screen>(m_container, Callback<>(this, [this] {
        if (m_screen)
            send(MatchDefines::INFO_ACTION_CARD_LAYOUT_RENDERED, m_screen->cards->displayObject());
    }));
    m_screen->header->lineupViewSignal.add(this, &MatchMediator::openLineup);
    m_screen->header->lineupChangeSignal.add(this, &MatchMediator::openLineup);
    m_screen->cards->selectSignal.add(this, &MatchMediator::playCard);
    giveSounds();
    m_screen->music->loop({});

    const auto values = find<LineupValuesProxy>();
    m_screen->header->setTeams(match->teamA, match->teamB, find<TeamProxy>()->myTeam());
    m_screen->header->setLineupValues(
        values->getValuesByTeam(match->teamA, match), values->getValuesByTeam(match->teamB, match), false);
    m_screen->header->setMatchType(!match->isFriendly());
    updateCourse();
    updateUsers();
    showActionCards();

    const bool compares
        = find<SuperTimerProxy>()->serverTime() - match->startTimestamp < COMPARED_AFTER_KICK_OFF;
    if (compares) {
        m_screen->comparison->init(values->getValuesByTeam(match->teamA),
            values->getValuesByTeam(match->teamB), { this, &MatchMediator::onPregameAnimationFinished });
        m_screen->header->showPregameLayout();
    }
    updateVisibility();
    m_screen->add();
    m_screen->cards->displayObject()->on(Node::ENTER_FRAME, this, &MatchMediator::onEnterFrameUpdate);
    m_screen->headerLayout->setTo(ABOVE);
    m_screen->headerLayout->fadeTo(
        { 0, 0 }, NAN, compares ? Callback<>(this, &MatchMediator::compareTeams) : Callback<>());
    m_screen->cardLayout->setTo(BELOW);
    m_screen->cardLayout->fadeTo({ 0, 0 });

    send(GuiDefines::INFO_FADE_OUT);
    send(GridActionsDefines::CMD_ACTION_CANCELED);
    send(IsoEngineDefines::CMD_REMOVE_ALL_HIGHLIGHS);
}

void MatchMediator::changeTeam()
{
    const auto team = find<TeamProxy>()->currentTeam();
    if (m_match && m_match->teamA != team)
        finishMatch(m_match);
    const auto matches = find<MatchSimulationProxy>()->activeMatches()->items;
    const auto here = std::ranges::find_if(matches, [&](const auto& match) { return match->teamA == team; });
    if (here != matches.end())
        startMatch(*here);
}

void MatchMediator::finishMatch(const Ref<MatchVO>& match)
{
    if (!match || m_match != match)
        return;
    const auto teams = find<TeamProxy>();
    GameState::setCurrentState(
        teams->currentTeam() == teams->myTeam() ? GameState::GAME_STATE_HOME : GameState::GAME_STATE_VISIT);
    find<SuperTimerProxy>()->removeTimerByContent(m_screen->box);
    m_match = nullptr;
    m_highlight = m_previousHighlight = nullptr;
    m_highlightStack.clear();
    m_screen = nullptr;
    if (const auto layer = gpu::Layer::current(); layer && !layer->isStarted())
        layer->start();
    send(GuiDefines::INFO_FADE_IN);
}

void MatchMediator::compareTeams()
{
    if (!m_screen || !m_screen->comparison->isRunning())
        return;
    m_screen->isComparing = true;
    m_screen->comparison->start(m_gpuPopupOpen);
}

void MatchMediator::onPregameAnimationFinished()
{
    m_screen->isComparing = false;
    m_screen->header->showMatchLayout();
    updateVisibility();
}

void MatchMediator::onEnterFrameUpdate()
{
    if (!m_match)
        return;
    const double now = find<SuperTimerProxy>()->serverTime();
    if (m_screen->comparison->isRunning() && now - m_match->startTimestamp > COMPARED_UNTIL)
        m_screen->comparison->finish();
    const auto replay = find<MatchSimulationProxy>();
    const auto half = replay->getCurrentHalftime(m_match);
    double time = replay->getCurrentIngameTime(m_match);
    // Who was away may be far ahead of what the backend has told.
    if (const auto segment = replay->getCurrentSegment(half))
        time = std::min(time, segment->ingameTime + segment->ingameDuration);
    m_ingameTime = std::max(time, m_ingameTime);
    m_screen->header->setCurrentIngameTime(m_ingameTime, half);
    if (m_highlight)
        m_screen->timer->setRemainingTime(m_highlight, m_highlight->time + m_highlight->duration - now);
}

void MatchMediator::hide()
{
    m_gpuPopupOpen = true;
    updateVisibility();
}

void MatchMediator::show()
{
    m_gpuPopupOpen = false;
    updateVisibility();
}

void MatchMediator::updateVisibility() const
{
    if (!m_screen)
        return;
    for (const auto& view : m_screen->views())
        view->setVisible(!m_gpuPopupOpen);
    // The cards come after the comparison, which waits for the header.
    m_screen->cards->displayObject()->setVisible(!m_gpuPopupOpen && !m_screen->comparison->isRunning());
    m_screen->comparison->setVisible(!m_gpuPopupOpen && m_screen->isComparing);
}

void MatchMediator::stopStadium() const
{
    const auto layer = gpu::Layer::current();
    if (m_match && layer)
        layer->stop();
}

void MatchMediator::giveSounds() const
{
    const auto sounds = find<SoundProxy>();
    if (!m_screen || !sounds)
        return;
    const auto sound = [&](const char* name) { return sounds->getSoundByName(name); };
    m_screen->music->setSound(sound(SoundDefines::MATCH_LOOP));
    m_screen->box->setSounds(sound(SoundDefines::MATCH_INJURY), sound(SoundDefines::MATCH_GOAL),
        sound(SoundDefines::MATCH_START), sound(SoundDefines::MATCH_HALFTIME),
        sound(SoundDefines::MATCH_HALFTIME_FINISHED), sound(SoundDefines::MATCH_FINISHED),
        sound(SoundDefines::MATCH_CARD));
}

void MatchMediator::updateMatch(const Ref<MatchVO>& match)
{
    if (!m_match || m_match != match)
        return;
    m_screen->header->setTeams(match->teamA, match->teamB, find<TeamProxy>()->myTeam());
    updateCourse();
    if (!m_highlight)
        showActionCards();
    const auto values = find<LineupValuesProxy>();
    if (m_screen->comparison->isRunning())
        m_screen->comparison->updateValues(
            values->getValuesByTeam(match->teamA, match), values->getValuesByTeam(match->teamB, match));
}

void MatchMediator::updateTeam(const Ref<TeamVO>& team)
{
    if (!m_match || (m_match->teamA != team && m_match->teamB != team))
        return;
    m_screen->header->setTeams(m_match->teamA, m_match->teamB, find<TeamProxy>()->myTeam());
    updateValues();
}

void MatchMediator::updateValues()
{
    if (!m_match)
        return;
    const auto values = find<LineupValuesProxy>();
    m_screen->header->setLineupValues(values->getValuesByTeam(m_match->teamA, m_match),
        values->getValuesByTeam(m_match->teamB, m_match), true);
    if (m_screen->comparison->isRunning())
        m_screen->comparison->updateValues(
            values->getValuesByTeam(m_match->teamA), values->getValuesByTeam(m_match->teamB));
}

void MatchMediator::updateUsers()
{
    const auto users = find<UserDataProxy>();
    if (m_match)
        m_screen->header->setUsers(
            users->getUserById(m_match->teamA->userId), users->getUserById(m_match->teamB->userId));
}

void MatchMediator::updateCourse()
{
    if (!m_match)
        return;
    const auto replay = find<MatchSimulationProxy>();
    m_screen->header->setEvents(replay->getLastEvents(m_match));
    m_screen->header->setResult(replay->getCurrentStanding(m_match), replay->getHalftimeStanding(m_match));
}

void MatchMediator::openLineup(const Ref<TeamVO>& team)
{
    send(TeamDefines::CMD_RELOAD_TEAM, lineupRequest(team));
}

void MatchMediator::beginHighlight(const Ref<MatchEventVo>& event)
{
    if (m_match && matchOf(*event) == m_match)
        showHighlight(event);
}

void MatchMediator::showHighlight(const Ref<MatchEventVo>& event)
{
    if (m_highlight)
        return m_highlightStack.push_back(event);
    m_highlight = event;
    find<SuperTimerProxy>()->removeTimerByContent(m_screen->box);
    m_screen->cards->resetSelection();
    showActionCards(); // without those played by now
    m_screen->box->playActionCards({}, {});
    m_screen->box->showEvent(event, m_previousHighlight);
    m_container->add(m_screen->box->displayObject());
    if (event->move->hasCountdown) // last: the window may be open already
        find<SuperTimerProxy>()->addTimeout(event->time + event->duration - CARD_WINDOW, m_screen->box,
            Handler(this, &MatchMediator::onMatchEventCountDown));
}

void MatchMediator::endHighlight(const Ref<MatchEventVo>& event)
{
    if (!m_match)
        return;
    if (m_highlight != event) {
        std::erase(m_highlightStack, event);
        return;
    }
    m_screen->showCountdown(false);
    m_screen->cards->setActionCardsSelectable({});
    m_screen->box->hide({ this, &MatchMediator::closeEvent });
}

/// The box stays on the screen from one highlight to the next, up to that of a terminating move. The next one
/// doesn't come if it was over before the backend told it.
void MatchMediator::closeEvent()
{
    m_previousHighlight = std::exchange(m_highlight, nullptr);
    if (m_previousHighlight->move->isTerminating)
        closeBox();
    else
        find<SuperTimerProxy>()->addTimeout(
            m_previousHighlight->time + m_previousHighlight->duration + NEXT_HIGHLIGHT, m_screen->box,
            Handler(this, &MatchMediator::closeBox));
    if (m_highlightStack.empty())
        return;
    const auto next = m_highlightStack.front();
    m_highlightStack.pop_front();
    showHighlight(next);
}

void MatchMediator::closeBox()
{
    m_screen->box->reset();
    m_screen->box->displayObject()->removeFromParent();
}

void MatchMediator::onMatchEventCountDown()
{
    if (!m_highlight || !m_actionCards)
        return;
    m_screen->cards->setActionCardsSelectable(filterActionCards(*m_highlight->move.lock()));
    m_screen->showCountdown(true);
}

Ref<List<Ref<ActionCardVo>>> MatchMediator::filterActionCards(const MoveVo& move) const
{
    const auto myTeam = find<TeamProxy>()->myTeam();
    const auto fitting = make<List<Ref<ActionCardVo>>>();
    for (const auto& card : *m_actionCards) {
        const bool fitsMove
            = !card->moveTypes || card->moveTypes->isEmpty() || card->moveTypes->contains(move.moveType);
        const bool fitsSide = (card->isAttackingCard && move.offenderTeam == myTeam)
            || (card->isDefendingCard && move.defenderTeam == myTeam);
        if (fitsMove && fitsSide)
            fitting->add(card);
    }
    return fitting;
}

void MatchMediator::showActionCards()
{
    m_actionCards = m_match->actioncards ? make<List<Ref<ActionCardVo>>>(*m_match->actioncards) : nullptr;
    m_screen->cards->setActionCards(m_actionCards);
}

void MatchMediator::playCard(const Ref<ActionCardVo>& card)
{
    m_screen->cards->setActionCardsSelectable({});
    send(MatchDefines::CMD_PLAY_ACTION_CARD, card);
}

void MatchMediator::cardSelected()
{
    if (!m_match)
        return;
    m_screen->cards->setActionCardsSelectable({});
    m_screen->cards->playActionCard();
}

void MatchMediator::cardAccepted()
{
    if (!m_match)
        return;
    m_screen->cards->setActionCardsSelectable({});
    m_screen->cards->acceptActionCard();
}

void MatchMediator::cardRejected()
{
    if (!m_match)
        return;
    m_screen->cards->setActionCardsSelectable({});
    m_screen->cards->rejectActionCard();
    m_screen->box->playActionCards({}, {});
}

void MatchMediator::cardPlayed(const Ref<ActionCardVo>& card)
{
    if (!m_match)
        return;
    m_screen->box->playActionCards(card, {});
    showActionCards();
}
