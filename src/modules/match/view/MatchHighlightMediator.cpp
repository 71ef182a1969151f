/*
 * Runs the highlights of one match through a single box, one at a time, and opens the action cards
 * for a choice near the end of those with a countdown. An event enters through begin(), which
 * shows it or queues it; end() hides the box, and close() then remembers the event as the previous
 * one and takes the next from the queue. m_highlight is the state that the rest depends on: it
 * stays set until the box has finished hiding. Timeouts are filed under m_box, so that show() and
 * onRemove() can drop them together.
 */
#include "modules/match/view/MatchHighlightMediator.h"

#include "common/timer/SuperTimerProxy.h"
#include "modules/match/MatchDefines.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/model/TeamProxy.h"

namespace {

constexpr double CARD_WINDOW = 5000; // ms before the end of a highlight
constexpr double NEXT_HIGHLIGHT = 3000; // ms that the box stays open for it
// Offset from which the cards slide to their place when the mediator is registered.
constexpr QPointF BELOW(0, 500);

// Climbs from the event to its match through weak references. The result is null as soon as one
// link is gone, and begin() then ignores the event.
Ref<MatchVO> matchOf(const MatchEventVo& event)
{
    const auto move = event.move.lock();
    const auto segment = move ? move->segment.lock() : nullptr;
    const auto half = segment ? segment->halftime.lock() : nullptr;
    return half ? half->match.lock() : nullptr;
}

// On the same clock as serverTime(), in ms.
double endOf(const MatchEventVo& event) { return event.time + event.duration; }

} // namespace

// m_box and m_cards are created by their initializers in the class, where they are declared before
// the layouts. That order has to stay, since the layouts take their display objects here.
MatchHighlightMediator::MatchHighlightMediator(const Ref<Container>& screen, const Ref<MatchVO>& match)
    : Mediator(NAME)
    , m_screen(screen)
    , m_match(match)
    , m_boxLayout(make<InterfaceLayout>(m_box->displayObject(), QPointF(0, 0), InterfaceLayout::ALIGN_CENTER,
          InterfaceLayout::ALIGN_CENTER))
    , m_cardLayout(make<InterfaceLayout>(m_cards->displayObject(), QPointF(565, 178),
          InterfaceLayout::ALIGN_CENTER, InterfaceLayout::ALIGN_CENTER, 0, 240, Callback<>(this, [this] {
              send(MatchDefines::INFO_ACTION_CARD_LAYOUT_RENDERED, m_cards->displayObject());
          })))
{
    using namespace MatchDefines;
    hear(INFO_MATCH_HIGHLIGHT_STARTED, { this, &MatchHighlightMediator::begin });
    hear(INFO_MATCH_HIGHLIGHT_FINISHED, { this, &MatchHighlightMediator::end });
    hear(INFO_MATCH_UPDATED, { this, &MatchHighlightMediator::updateMatch });
    hear(INFO_ACTION_CARD_SELECTED, { &*m_cards, &MatchActionCardUi::playActionCard });
    hear(INFO_ACTION_CARD_ACCEPTED, { &*m_cards, &MatchActionCardUi::acceptActionCard });
    hear(INFO_ACTION_CARD_REJECTED, { this, &MatchHighlightMediator::cardRejected });
    hear(INFO_ACTION_CARD_PLAYED, { this, &MatchHighlightMediator::cardPlayed });
    hear(SoundDefines::INFO_SOUNDS_AVAILABLE, { this, &MatchHighlightMediator::giveSounds });
    m_cards->selectSignal.add(this, &MatchHighlightMediator::playCard);
    m_cards->displayObject()->on(Node::ENTER_FRAME, this, &MatchHighlightMediator::countDown);
}

void MatchHighlightMediator::onRegister()
{
    // The sounds may not be there yet; INFO_SOUNDS_AVAILABLE then brings the same call later.
    giveSounds();
    updateCards();
    m_screen->add(m_cards->displayObject());
    m_cardLayout->setTo(BELOW);
    m_cardLayout->fadeTo({ 0, 0 });
}

// The timeouts call back into this mediator, so none may outlast it.
void MatchHighlightMediator::onRemove() { find<SuperTimerProxy>()->removeTimerByContent(m_box); }

void MatchHighlightMediator::giveSounds() const
{
    if (const auto sounds = find<SoundProxy>())
        m_box->setSounds([&](const char* name) { return sounds->getSoundByName(name); });
}

// Highlights

void MatchHighlightMediator::begin(const Ref<MatchEventVo>& event)
{
    if (matchOf(*event) != m_match)
        return;
    // Also true while the box is still hiding, so an event that begins then waits for close().
    if (m_highlight)
        m_waiting.push_back(event);
    else
        show(event);
}

void MatchHighlightMediator::show(const Ref<MatchEventVo>& event)
{
    const auto clock = find<SuperTimerProxy>();
    // Drops the pending closeBox() of the highlight before. If that one ended at 10000, its
    // timeout is due at 13000; a next highlight that ends at 12500 would otherwise lose the box at
    // 13000 instead of 15500.
    clock->removeTimerByContent(m_box);
    m_highlight = event;
    m_cards->resetSelection();
    updateCards(); // without those played by now
    m_box->playActionCards({}, {});
    m_box->showEvent(event, m_previous);
    m_screen->add(m_box->displayObject());
    // With a time of 60000 and a duration of 12000, the cards are offered from 67000 on.
    // m_highlight has to be set before, as the handler compares it with the event.
    if (const auto move = event->move.lock(); move->hasCountdown) // last: the time may have come already
        clock->addTimeout(endOf(*event) - CARD_WINDOW, m_box, Handler(this, [this, event, move] {
            if (m_highlight == event)
                offerCards(*move);
        }));
}

void MatchHighlightMediator::countDown() const
{
    // Runs in each frame, whether or not the countdown is on the screen, so it is up to date when
    // offerCards() adds it.
    if (m_highlight)
        m_countdown->setRemainingTime(
            m_highlight, endOf(*m_highlight) - find<SuperTimerProxy>()->serverTime());
}

void MatchHighlightMediator::end(const Ref<MatchEventVo>& event)
{
    // Over before its turn came: it is taken out of the queue and the box stays as it is.
    if (event != m_highlight) {
        std::erase(m_waiting, event);
        return;
    }
    // Before the hiding starts, so that no card can be chosen while the box goes away.
    withdrawCards();
    m_box->hide({ this, &MatchHighlightMediator::close });
}

/// The box stays on the screen from one highlight to the next, up to that of a terminating move. The next one
/// doesn't come if it was over before the backend told it.
void MatchHighlightMediator::close()
{
    // Cleared first, because closeBox() does nothing while a highlight is set.
    m_previous = std::exchange(m_highlight, nullptr);
    if (m_previous->move->isTerminating)
        closeBox();
    else
        find<SuperTimerProxy>()->addTimeout(
            endOf(*m_previous) + NEXT_HIGHLIGHT, m_box, Handler(this, &MatchHighlightMediator::closeBox));
    if (m_waiting.empty())
        return;
    // show() cancels the timeout set above, so the box stays open between the two.
    const auto next = m_waiting.front();
    m_waiting.pop_front();
    show(next);
}

void MatchHighlightMediator::closeBox() const
{
    if (m_highlight) // after a jump of the clock the next one may have come with the end of the pause
        return;
    m_box->reset();
    m_box->displayObject()->removeFromParent();
}

// Action cards

void MatchHighlightMediator::updateMatch(const Ref<MatchVO>& match) const
{
    // Left out during a highlight, since updateCards() would withdraw the cards on offer. show()
    // catches up with the next one.
    if (match == m_match && !m_highlight)
        updateCards();
}

void MatchHighlightMediator::updateCards() const
{
    withdrawCards();
    m_cards->setActionCards(m_match->actioncards);
}

/// Those that help the own team in the move. A match without a choice of cards has no countdown either.
void MatchHighlightMediator::offerCards(const MoveVo& move) const
{
    if (!m_match->actioncards)
        return;
    const auto myTeam = find<TeamProxy>()->myTeam();
    const auto fitting = make<List<Ref<ActionCardVo>>>();
    for (const auto& card : *m_match->actioncards) {
        // A card without move types fits any move.
        const bool fitsMove
            = !card->moveTypes || card->moveTypes->isEmpty() || card->moveTypes->contains(move.moveType);
        // If the own team defends, a card needs isDefendingCard; one with both flags passes on
        // either side.
        const bool fitsSide = (card->isAttackingCard && move.offenderTeam == myTeam)
            || (card->isDefendingCard && move.defenderTeam == myTeam);
        if (fitsMove && fitsSide)
            fitting->add(card);
    }
    m_cards->setActionCardsSelectable(fitting);
    m_cards->displayObject()->add(m_countdown->displayObject());
}

void MatchHighlightMediator::withdrawCards() const
{
    m_cards->setActionCardsSelectable({});
    m_countdown->displayObject()->removeFromParent();
}

void MatchHighlightMediator::playCard(const Ref<ActionCardVo>& card) const
{
    // At once, without waiting for the answer, so that a second card can't be chosen meanwhile.
    withdrawCards();
    send(MatchDefines::CMD_PLAY_ACTION_CARD, card);
}

void MatchHighlightMediator::cardRejected() const
{
    m_cards->rejectActionCard();
    // Takes the card out of the box again, as show() does for a new highlight.
    m_box->playActionCards({}, {});
}

void MatchHighlightMediator::cardPlayed(const Ref<ActionCardVo>& card) const
{
    m_box->playActionCards(card, {});
    updateCards();
}
