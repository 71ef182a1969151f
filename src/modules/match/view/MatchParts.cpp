/*
 * Building blocks that views of matches share: score texts, the two teams' names and emblems,
 * their strengths, and the request for a line-up. The two widget classes fill fields of a clip
 * that the caller hands over, and tell home from guest by the names of these fields.
 */
#include "modules/match/view/MatchParts.h"

#include "modules/main/util/checkLeagueProgress.h"
#include "modules/team/TeamDefines.h"
#include "runtime/locale/Texts.h"

namespace {

constexpr QSizeF EMBLEM(85, 85);

}

QString standingText(const Standing& standing) { return QString("%1:%2").arg(standing[0]).arg(standing[1]); }

QString halftimeText(const std::optional<Standing>& standing)
{
    // A standing of 1 and 0 gives "(1:0)".
    return '(' + (standing ? standingText(*standing) : QString("-:-")) + ')';
}

void writeTeamCaptions(const Clip& clip)
{
    // The number is the end of the field name, as in "tfAttack1" and "tfAttack2".
    for (const char* team : { "1", "2" }) {
        clip.write(QString("tfAttack") + team, _("A"));
        clip.write(QString("tfMidfield") + team, _("M"));
        clip.write(QString("tfDefense") + team, _("D"));
    }
}

MatchTeamsUi::MatchTeamsUi(const Ref<Clip>& clip)
    : m_clip(clip)
    , m_home(m_widgets.add<LogoRenderer>(clip->need<Container>("myFlag"), EMBLEM))
    , m_guest(m_widgets.add<LogoRenderer>(clip->need<Container>("opponentFlag"), EMBLEM))
{
    // Hidden at first; setTeams() passes them on with the league stars once both teams are known.
    for (const char* badge : { "myleagueStars", "opponentleagueStars" })
        clip->need(badge)->setVisible(false);
}

void MatchTeamsUi::setTeams(const Ref<TeamVO>& home, const Ref<TeamVO>& guest) const
{
    // One missing team empties both sides, so a half-filled pair never shows.
    const bool areKnown = home && guest;
    m_clip->write("myTeamName", areKnown ? home->name : "");
    m_clip->write("opponentTeamName", areKnown ? guest->name : "");
    m_home->setData(areKnown ? home->teamLogo : nullptr);
    m_guest->setData(areKnown ? guest->teamLogo : nullptr);
    if (!areKnown)
        return;
    checkLeagueProgressAndSetStars(m_clip->need("myleagueStars"), home->leagueStars);
    checkLeagueProgressAndSetStars(m_clip->need("opponentleagueStars"), guest->leagueStars);
}

// Both widgets write to the same clip and are kept apart by their prefix. They count the same
// options, which keeps the two sides comparable.
MatchStrengthsUi::MatchStrengthsUi(const Ref<Clip>& clip, const StrengthOptions& counted)
    : m_home(m_widgets.add<SimpleLineupValuesUi>(clip, LineupValuesConverter(counted), "my"))
    , m_guest(m_widgets.add<SimpleLineupValuesUi>(clip, LineupValuesConverter(counted), "opponent"))
{
    writeTeamCaptions(*clip);
}

void MatchStrengthsUi::setLineupValues(
    const Ref<LineupValuesVo>& home, const Ref<LineupValuesVo>& guest) const
{
    m_home->setLineupValues(home, false);
    m_guest->setLineupValues(guest, false);
}

Ref<TeamNotificationVo> lineupRequest(const Ref<TeamVO>& team)
{
    const auto request = make<TeamNotificationVo>(team);
    // Names the notification that is to answer the reload.
    request->responseNotification = TeamDefines::INFO_LINEUP_CHANGE_REQUESTED;
    return request;
}
