#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "modules/match/view/MatchParts.h"

/// What both dialogs of a bet show: the two teams, the match and the rewards.
class BetMatchUi : public Object {
public:
    BetMatchUi(const QString& clip, const QString& headline, const QString& subheadline);

    /// Both teams, or none.
    void setTeams(const Ref<TeamVO>& home, const Ref<TeamVO>& guest) { m_teams.setTeams(home, guest); }
    void setResult(const Standing& final, const std::optional<Standing>& halftime, bool isLeague);
    virtual void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);

    auto& closeSignal() const { return m_header->closeSignal(); }
    const Ref<Clip>& displayObject() const { return m_clip; }

protected:
    void setMatchType(bool isLeague);
    /// The countdown or the score.
    void showScore(bool shown);
    void setReward(const char* box, double amount, double alpha = 1);

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_sound;
    const Ref<PopupHeaderUi> m_header;

private:
    const MatchTeamsUi m_teams;
};
