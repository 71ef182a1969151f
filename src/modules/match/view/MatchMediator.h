#pragma once

#include "common/crafting/model/vo/ActionCardVo.h"
#include "modules/match/model/vo/MatchVO.h"
#include "runtime/display/Container.h"
#include "runtime/mvc/Mediator.h"

#include <deque>
#include <memory>

/// The live match. It lies over the grounds of the home team as long as these are shown and the match runs.
class MatchMediator : public Mediator {
public:
    static constexpr auto NAME = "MatchMediator";

    explicit MatchMediator(const Ref<Container>& container);
    ~MatchMediator() override;

protected:
    void onRemove() override;

private:
    struct Screen;

    // The screen
    void startMatch(const Ref<MatchVO>& match);
    void changeTeam();
    void finishMatch(const Ref<MatchVO>& match);
    void compareTeams();
    void onPregameAnimationFinished();
    void onEnterFrameUpdate();
    void hide();
    void show();
    void updateVisibility() const;
    void stopStadium() const;
    void giveSounds() const;

    // What it tells
    void updateMatch(const Ref<MatchVO>& match);
    void updateTeam(const Ref<TeamVO>& team);
    void updateValues();
    void updateUsers();
    void updateCourse();
    void openLineup(const Ref<TeamVO>& team);

    // Highlights, one after the other
    void beginHighlight(const Ref<MatchEventVo>& event);
    void endHighlight(const Ref<MatchEventVo>& event);
    void showHighlight(const Ref<MatchEventVo>& event);
    void closeEvent();
    void closeBox();

    // Action cards
    void onMatchEventCountDown();
    Ref<List<Ref<ActionCardVo>>> filterActionCards(const MoveVo& move) const;
    void showActionCards();
    void playCard(const Ref<ActionCardVo>& card);
    void cardSelected();
    void cardAccepted();
    void cardRejected();
    void cardPlayed(const Ref<ActionCardVo>& card);

    const Ref<Container> m_container;
    bool m_gpuPopupOpen = false;

    // While a match is shown.
    std::unique_ptr<Screen> m_screen;
    Ref<MatchVO> m_match;
    double m_ingameTime = 0; // never runs back
    Ref<MatchEventVo> m_highlight;
    Ref<MatchEventVo> m_previousHighlight;
    std::deque<Ref<MatchEventVo>> m_highlightStack; // began while another one was shown
    Ref<List<Ref<ActionCardVo>>> m_actionCards; // of the match; none if it has none
};
