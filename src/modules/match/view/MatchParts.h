#pragma once

#include "modules/match/model/vo/MatchVO.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "modules/team/view/LogoRenderer.h"
#include "modules/team/view/ui/SimpleLineupValuesUi.h"
#include "ui/components/Widgets.h"

// What the views of matches share.

/// "2:1".
QString standingText(const Standing& standing);
/// "(1:0)"; "(-:-)" as long as there is none.
QString halftimeText(const std::optional<Standing>& standing);
/// Heads the strengths of both teams: attack, midfield, defence.
void writeTeamCaptions(const Clip& clip);

/// Both teams side by side: names, emblems and league stars. What belongs to the home team is called "my..."
/// in the clip, what belongs to its guest "opponent...".
class MatchTeamsUi {
public:
    explicit MatchTeamsUi(const Ref<Clip>& clip);

    /// Both, or none.
    void setTeams(const Ref<TeamVO>& home, const Ref<TeamVO>& guest) const;

private:
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<LogoRenderer> m_home, m_guest;
};

/// The strengths of both teams.
class MatchStrengthsUi {
public:
    explicit MatchStrengthsUi(const Ref<Clip>& clip, const StrengthOptions& counted = {});

    /// Without values all strengths are 0.
    void setLineupValues(const Ref<LineupValuesVo>& home, const Ref<LineupValuesVo>& guest) const;

private:
    Widgets m_widgets;
    const Ref<SimpleLineupValuesUi> m_home, m_guest;
};

/// The body of `TeamDefines::CMD_RELOAD_TEAM` that opens the team's line-up.
Ref<TeamNotificationVo> lineupRequest(const Ref<TeamVO>& team);
