#pragma once

#include "common/utils/date/Formatters.h"
#include "modules/gui/view/ui/IconButton.h"
#include "modules/match/view/MatchParts.h"

/// The own team's next match: its kind, the time until it begins and, on demand, both teams.
class MatchTimerUi : public Object {
public:
    MatchTimerUi();

    auto& expandSignal() const { return m_expand->clickSignal; }
    auto& collapseSignal() const { return m_collapse->clickSignal; }
    // The team whose button was tapped.
    Signal<Ref<TeamVO>> lineupChangeSignal;
    Signal<Ref<TeamVO>> lineupViewSignal;
    Signal<Ref<TeamVO>> visitHomeTeamSignal;

    /// Hidden without a match.
    void setNextMatch(bool hasMatch) { m_clip->setVisible(hasMatch); }
    /// The kind of match.
    void setLabel(const QString& text);
    /// The home team, its guest and the own one.
    void setTeams(const Ref<TeamVO>& teamA, const Ref<TeamVO>& teamB, const Ref<TeamVO>& myTeam);
    void setLineupValues(const Ref<LineupValuesVo>& valuesA, const Ref<LineupValuesVo>& valuesB)
    {
        m_strengths.setLineupValues(valuesA, valuesB);
    }
    /// Shortly before a match elsewhere, the home team's button leads there.
    void setRemainingTime(double remaining, double start, const Ref<TeamVO>& shownTeam);

    /// Shows the teams until something outside them is tapped.
    void expand();
    void collapse();
    bool expanded() const { return m_expanded; }
    bool wasExpandedBeforeFade = false;

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    void listenOutside();
    void setVisitMode(bool on);
    void showButtonLabels();
    QString lineupLabel(const Ref<TeamVO>& team) const;
    void pressTeamA(const Ref<Button>&, PointerEvent& event);
    void pressTeamB(const Ref<Button>&, PointerEvent& event);
    void openLineup(const Ref<TeamVO>& team);

    const Ref<Clip> m_clip;
    const Ref<Clip> m_detail;
    Widgets m_widgets;
    const Ref<Button> m_expand, m_collapse;
    const Ref<IconButton> m_lineupA;
    const Ref<Button> m_lineupB;
    const MatchTeamsUi m_teams;
    const MatchStrengthsUi m_strengths;
    Ref<TeamVO> m_teamA, m_teamB, m_myTeam;
    QString m_label;
    TimeFormatter m_times;
    DateFormatter m_dates;
    Ref<Stage> m_stage; // while it is listened to
    bool m_expanded = false;
    bool m_visitMode = false;
};
