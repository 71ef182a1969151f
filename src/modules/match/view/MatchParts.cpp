#include "modules/match/view/MatchParts.h"

#include "modules/team/TeamDefines.h"
#include "runtime/locale/Texts.h"

QString standingText(const Standing& standing) { return QString("%1:%2").arg(standing[0]).arg(standing[1]); }

QString halftimeText(const std::optional<Standing>& standing)
{
    return '(' + (standing ? standingText(*standing) : QString("-:-")) + ')';
}

void writeTeamCaptions(const Clip& clip)
{
    for (const char* team : { "1", "2" }) {
        clip.write(QString("tfAttack") + team, _("A"));
        clip.write(QString("tfMidfield") + team, _("M"));
        clip.write(QString("tfDefense") + team, _("D"));
    }
}

Ref<TeamNotificationVo> lineupRequest(const Ref<TeamVO>& team)
{
    const auto request = make<TeamNotificationVo>(team);
    request->responseNotification = TeamDefines::INFO_LINEUP_CHANGE_REQUESTED;
    return request;
}
