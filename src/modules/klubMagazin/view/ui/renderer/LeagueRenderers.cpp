/*
 * Fills the rows of the league pages: rewards, match days, matches and table lines. Each renderer
 * takes its clip from the shared ClipLibrary, sets up its child widgets in the constructor and
 * writes one data object into the clip whenever render runs. Highlighting is done by sending the
 * clip to another frame, and callbacks handed to the constructors decide which one, so nothing
 * here knows by itself who the player is. Matches and table lines share showTeam for emblem, stars
 * and name.
 */
#include "modules/klubMagazin/view/ui/renderer/LeagueRenderers.h"

#include "modules/main/util/checkLeagueProgress.h"
#include "modules/match/view/MatchParts.h"
#include "modules/tournament/model/vo/TournamentRoundVo.h"
#include "runtime/clip/ClipLibrary.h"
#include "ui/utils/TextFitting.h"

namespace {

constexpr QSizeF EMBLEM(32, 32);

const char* bySign(int number, const char* below, const char* zero, const char* above)
{
    return number < 0 ? below : number > 0 ? above : zero;
}

void showTeam(const Ref<TeamVO>& team, LogoRenderer& logo, const Ref<Clip>& stars, TextField& name)
{
    logo.setData(team->teamLogo);
    // Hidden before the helper runs, because a renderer can be given another team later and the
    // stars of the previous one must not count.
    stars->setVisible(false); // without any league won
    checkLeagueProgressAndSetStars(stars, team->leagueStars);
    setLengthControlledText(name, team->name);
}

} // namespace

LeagueRewardRenderer::LeagueRewardRenderer(
    const IsMyReward& isMyReward, const std::function<bool()>& isLeagueFinished)
    : MatchRewardRenderer(ClipLibrary::shared().make("LeagueReward"))
    , m_isMyReward(isMyReward)
    , m_isLeagueFinished(isLeagueFinished)
{
    m_setGreySuccessColor = true;
}

void LeagueRewardRenderer::render(const Value& data)
{
    MatchRewardRenderer::render(data);
    const auto reward = data.as<TournamentRewardVo>();
    const auto clip = displayObject().as<Clip>();
    clip->write("rewardType", QString("%1.").arg(reward ? reward->rank : 0));
    // The season is asked about first, so m_isMyReward isn't called while it still runs.
    // Afterwards it is called even when the data held no reward, so it has to cope with null.
    clip->goToAndStop(m_isLeagueFinished() && m_isMyReward(reward) ? 2 : 1);
}

// The whole clip serves as the button, so setSelected makes the chosen day unclickable by
// disabling it.
MatchDayListItemRenderer::MatchDayListItemRenderer()
    : WidgetRenderer(ClipLibrary::shared().make("MatchDayElement"))
    , m_button(m_widgets.add<Button>(displayObject().as<Clip>()))
{
}

void MatchDayListItemRenderer::render(const Value& day)
{
    displayObject().as<Clip>()->write("text.matchDay", day.toString());
}

ScheduleListItemRenderer::ScheduleListItemRenderer(const IsMyMatch& isMyMatch)
    : WidgetRenderer(ClipLibrary::shared().make("MatchResultItem"))
    , m_clip(displayObject().as<Clip>())
    , m_isMyMatch(isMyMatch)
    , m_home(m_widgets.add<LogoRenderer>(m_clip->need("myFlag"), EMBLEM))
    , m_guest(m_widgets.add<LogoRenderer>(m_clip->need("opponentFlag"), EMBLEM))
    , m_info(m_widgets.add<Button>(m_clip->need("btnMatchInfo"), "info"))
{
    m_clip->setCached(true);
    // The match is looked up at the click and not captured here, so the signal carries whatever
    // the row shows by then.
    m_info->clickSignal.add(this, [this] { infoSignal.dispatch(data().as<MatchVO>()); });
}

void ScheduleListItemRenderer::render(const Value& data)
{
    const auto match = data.as<MatchVO>();
    // Without a match the row keeps its former content.
    if (!match)
        return;
    showTeam(
        match->teamA, *m_home, m_clip->need("leagueStarsOne"), *m_clip->need<TextField>("labels.myTeamName"));
    showTeam(match->teamB, *m_guest, m_clip->need("leagueStarsTwo"),
        *m_clip->need<TextField>("labels.opponentTeamName"));
    m_clip->write("labels.scores",
        match->isFinished ? standingText({ match->teamPointsA, match->teamPointsB }) : "- : -");
    m_clip->write("labels.scoresHalftime", halftimeText(match->halftimeStanding()));
    // The callback may be left out, and calling an empty std::function would throw. Without one no
    // match counts as the player's, so the info button stays hidden too.
    const bool isMine = m_isMyMatch && m_isMyMatch(match);
    m_clip->goToAndStop(isMine ? "_active" : "_up");
    m_info->setVisible(isMine && match->isFinished);
}

TableLeagueListItemRenderer::TableLeagueListItemRenderer(
    const IsMyTeam& isMyTeam, const GetLeagueTrend& getLeagueTrend)
    : WidgetRenderer(ClipLibrary::shared().make("ScheduleListItem"))
    , m_clip(displayObject().as<Clip>())
    , m_isMyTeam(isMyTeam)
    , m_getLeagueTrend(getLeagueTrend)
    , m_logo(m_widgets.add<LogoRenderer>(m_clip->need("logo"), EMBLEM))
{
    m_clip->setCached(true);
}

void TableLeagueListItemRenderer::render(const Value& data)
{
    const auto line = data.as<TournamentStatisticsVo>();
    if (!line)
        return;
    showTeam(line->team, *m_logo, m_clip->need("leagueStars"), *m_clip->need<TextField>("labels.labelTeam"));
    // Only a positive difference needs its sign added below: 15 goals to 12 give "+3", 12 to 15
    // give "-3", and equal numbers give a plain "0".
    const int difference = line->goals - line->goalsAgainst;
    for (const auto& [label, text] : std::initializer_list<std::pair<const char*, QString>> {
             { "labelRank", QString::number(line->newRank) },
             { "labelMatches", QString::number(line->wonMatches + line->drawMatches + line->lostMatches) },
             { "labelWon", QString::number(line->wonMatches) },
             { "labelDraw", QString::number(line->drawMatches) },
             { "labelLose", QString::number(line->lostMatches) },
             { "labelGoals", standingText({ line->goals, line->goalsAgainst }) },
             { "labelRate", (difference > 0 ? "+" : "") + QString::number(difference) },
             { "labelPoints", QString::number(line->points) },
         })
        m_clip->write(QString("labels.") + label, text);

    // The trend belongs to the place and not to the team. Its sign runs against that of climbed
    // below: here a negative number picks the Up frames. Without a callback it is 0, which picks
    // the neutral frame.
    const int trend = m_getLeagueTrend ? m_getLeagueTrend(line->newRank) : 0;
    const bool isMine = m_isMyTeam && m_isMyTeam(line->team);
    m_clip->goToAndStop(isMine ? bySign(trend, "_meUp", "_meDefault", "_meDown")
                               : bySign(trend, "_defaultUp", "_default", "_defaultDown"));
    // A smaller rank is a better place, so going from 5 to 3 gives 2 and "league_up", and from 3
    // to 5 gives -2 and "league_down". An old rank of 0 is no place to compare with and counts as
    // no change.
    const int climbed = line->oldRank == 0 ? 0 : line->oldRank - line->newRank;
    m_clip->need("icon")->goToAndStop(bySign(climbed, "league_down", "league_still", "league_up"));
}
