#pragma once

#include "common/ui/layout/InterfaceLayout.h"
#include "modules/match/view/MatchActionCardUi.h"
#include "modules/match/view/MatchEventUi.h"
#include "runtime/mvc/Mediator.h"

#include <deque>

/// Tells the highlights of the match that is shown, one after the other, and lets the player play action
/// cards in them.
class MatchHighlightMediator : public Mediator {
public:
    static constexpr auto NAME = "MatchHighlightMediator";

    MatchHighlightMediator(const Ref<Container>& screen, const Ref<MatchVO>& match);

    bool isShown() const { return bool(m_highlight); }
    void showCards(bool shown) const { m_cards->displayObject()->setVisible(shown); }

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void begin(const Ref<MatchEventVo>& event);
    void end(const Ref<MatchEventVo>& event);
    void show(const Ref<MatchEventVo>& event);
    void countDown() const;
    void close();
    void closeBox() const;

    void updateMatch(const Ref<MatchVO>& match) const;
    void updateCards() const;
    void offerCards(const MoveVo& move) const;
    void withdrawCards() const;
    void playCard(const Ref<ActionCardVo>& card) const;
    void cardRejected() const;
    void cardPlayed(const Ref<ActionCardVo>& card) const;

    void giveSounds() const;

    const Ref<Container> m_screen;
    const Ref<MatchVO> m_match;
    const Ref<MatchEventUi> m_box = make<MatchEventUi>();
    const Ref<MatchActionCardUi> m_cards = make<MatchActionCardUi>();
    const Ref<MatchEventTimerUi> m_countdown = make<MatchEventTimerUi>(); // while cards are offered
    const Ref<InterfaceLayout> m_boxLayout, m_cardLayout;

    Ref<MatchEventVo> m_highlight; // in the box
    Ref<MatchEventVo> m_previous;
    std::deque<Ref<MatchEventVo>> m_waiting; // began while another one was shown
};
