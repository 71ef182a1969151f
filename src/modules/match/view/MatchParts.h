#pragma once

#include "modules/match/model/vo/MatchVO.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "runtime/clip/Clip.h"

// What the views of matches share.

/// "2:1".
QString standingText(const Standing& standing);
/// "(1:0)"; "(-:-)" as long as there is none.
QString halftimeText(const std::optional<Standing>& standing);
/// Heads the strengths of both teams: attack, midfield, defence.
void writeTeamCaptions(const Clip& clip);

/// The body of `TeamDefines::CMD_RELOAD_TEAM` that opens the team's line-up.
Ref<TeamNotificationVo> lineupRequest(const Ref<TeamVO>& team);
