#pragma once

#include "common/ui/HalfFrameRate.h"
#include "common/ui/layout/InterfaceLayout.h"
#include "modules/match/view/MatchHeaderUi.h"
#include "modules/match/view/MatchStatisticsAnimation.h"
#include "modules/sound/SoundUi.h"
#include "runtime/mvc/Mediator.h"

class MatchHighlightMediator;

/// The screen of a live match, which lives as long as it is shown: both teams, the score and the clock, and
/// at the kick-off the comparison of the teams. Highlights and action cards have a mediator of their own.
class LiveMatchMediator : public Mediator {
public:
    static constexpr auto NAME = "LiveMatchMediator";

    LiveMatchMediator(const Ref<Container>& container, const Ref<MatchVO>& match);

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void updateVisibility() const;
    void stopStadium() const;
    void giveSounds() const;
    void showTime();
    void startComparison();
    void endComparison();

    void updateMatch(const Ref<MatchVO>& match);
    void updateTeam(const Ref<TeamVO>& team);
    void updateValues();
    void updateUsers();
    void updateCourse();
    void showTeams();
    void showStrengths(bool animated);
    void openLineup(const Ref<TeamVO>& team);

    const Ref<MatchVO> m_match;
    double m_ingameTime = 0; // shown; it never runs back

    Widgets m_widgets;
    const Ref<SoundUi> m_music;
    const Ref<MatchStatisticsAnimation> m_comparison;
    const Ref<MatchHeaderUi> m_header = make<MatchHeaderUi>();
    const Ref<InterfaceLayout> m_comparisonLayout, m_headerLayout;
    const Ref<Container> m_ground = make<Container>(); // below all else that the match module shows
    const Ref<Container> m_screen = make<Container>(); // above it
    const Ref<MatchHighlightMediator> m_highlights;
    const HalfFrameRate m_frameRate;
};
