/*
 * Fills the top of the match screen for two teams that are built alike, each finding its children
 * by a prefix of their names. The teams given to setTeams are remembered, and later calls compare
 * against them by identity: to sort events to a side, to animate the own values and to pick the
 * signal for a tapped line-up button. So setTeams has to come before the events and strengths.
 * Events travel through a list per side, whose layout turns in-game time into a position and whose
 * renderer picks the icon.
 */
#include "modules/match/view/MatchHeaderUi.h"

#include "modules/main/util/checkLeagueProgress.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/view/MatchParts.h"
#include "modules/match/view/getMatchTypeString.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"
#include "ui/utils/TextFitting.h"

namespace {

constexpr QSizeF EMBLEM(110, 110), SMALL_EMBLEM(30, 30);
constexpr QPointF PICTURE(40, 40);
constexpr double TIME_LINE = 542;
constexpr double MATCH_DURATION = 2 * MatchDefines::INGAME_DURATION;
constexpr double MINUTE = 60'000;

constexpr std::pair<int, const char*> ICONS[] {
    { MatchDefines::MATCH_EVENT_TYPE_GOAL, "goal" },
    { MatchDefines::MATCH_EVENT_TYPE_CARD_YELLOW, "yellowcard" },
    { MatchDefines::MATCH_EVENT_TYPE_CARD_RED, "redcard" },
    { MatchDefines::MATCH_EVENT_TYPE_CARD_YELLOW_RED, "yellowredcard" },
    { MatchDefines::MATCH_EVENT_TYPE_INJURED, "injured" },
};

double ingameTimeOf(const Value& event)
{
    // An event without a move, or whose move is gone, stands at the start of the line.
    const auto move = event ? event.as<MatchEventVo>()->move.lock() : nullptr;
    return move ? move->ingameTime : 0;
}

const LineupValuesConverter ALL_FACTORS { { .fanBonus = true } };

} // namespace

// Takes clip, details and widgets from the header while that is still being constructed, so the
// header must declare those three before its sides.
MatchHeaderUi::Side::Side(
    MatchHeaderUi& header, const QString& name, const char* smallStars, const char* lineupButton)
    : clip(header.m_clip)
    , details(header.m_details)
    , name(name)
    , stars(clip->need(name + "leagueStars"))
    , smallStars(details->need(smallStars))
    , logo(header.m_widgets.add<LogoRenderer>(clip->need<Container>(name + "Flag"), EMBLEM))
    , smallLogo(
          header.m_widgets.add<LogoRenderer>(details->need<Container>(name + "FlagSmall"), SMALL_EMBLEM))
    , picture(header.m_widgets.add<ImageRenderer>(
          "avatarImageSmallUrl", clip->need<Container>(name + "Picture"), PICTURE))
    , values(header.m_widgets.add<SimpleLineupValuesUi>(details, ALL_FACTORS, name))
    , lineup(header.m_widgets.add<Button>(details->need(lineupButton), "team"))
    , events(header.m_widgets.add<ListUi>(details->need<Container>(name + "Events"),
          make<MatchTimelineEventRenderer>,
          make<TimeLineLayout>(TIME_LINE, 0, MATCH_DURATION, TimeLineLayout::TimeOf(ingameTimeOf)), -1, -1,
          false))
{
    stars->setVisible(false);
    this->smallStars->setVisible(false);
    lineup->displayObject()->need("icon")->setScale(0.5);
    // The handler keeps the address of this side, so a side must stay where it was built and not
    // be copied or moved.
    lineup->clickSignal.add(&header, [&header, this] { header.openLineup(*this); });
}

void MatchHeaderUi::Side::setTeam(const Ref<TeamVO>& team)
{
    const Value emblem = team ? Value(team->teamLogo) : Value();
    logo->setData(emblem);
    smallLogo->setData(emblem);
    setLengthControlledText(*clip->need<TextField>(name + "TeamName"), team ? team->name : "");
    // Without a team the button is off, so openLineup has a team to send.
    lineup->setEnabled(bool(team));
    if (!team)
        return;
    checkLeagueProgressAndSetStars(stars, team->leagueStars);
    checkLeagueProgressAndSetStars(smallStars, team->leagueStars);
}

void MatchHeaderUi::Side::setUser(const Ref<UserDataVO>& user)
{
    picture->setData(user);
    clip->write(name + "Name", user ? user->name : "");
}

MatchHeaderUi::MatchHeaderUi()
    : m_clip(ClipLibrary::shared().make("MatchTop"))
    , m_details(m_clip->need("matchDetails"))
    , m_progress(m_widgets.add<ProgressBar>(m_details->need("matchProgressHalftimeOne")))
    , m_home(*this, "my", "leagueStarsOne", "btnChangeLineupA")
    , m_guest(*this, "opponent", "leagueStarsTwo", "btnChangeLineupB")
{
    m_clip->setCached(true);
    writeTeamCaptions(*m_details);
    showMatchLayout();
}

void MatchHeaderUi::setTeams(const Ref<TeamVO>& teamA, const Ref<TeamVO>& teamB, const Ref<TeamVO>& myTeam)
{
    m_home.team = teamA;
    m_guest.team = teamB;
    m_myTeam = myTeam;
    // As long as one team is missing, both sides are shown empty, though the one that is known is
    // already remembered.
    const bool isKnown = teamA && teamB;
    m_home.setTeam(isKnown ? teamA : nullptr);
    m_guest.setTeam(isKnown ? teamB : nullptr);
}

void MatchHeaderUi::setMatchType(bool isLeague)
{
    m_clip->write("matchType", getMatchTypeStringForType(isLeague));
}

void MatchHeaderUi::setLineupValues(
    const Ref<LineupValuesVo>& valuesA, const Ref<LineupValuesVo>& valuesB, bool animated)
{
    m_home.values->setLineupValues(valuesA, animated && m_home.team == m_myTeam);
    m_guest.values->setLineupValues(valuesB, animated && m_guest.team == m_myTeam);
}

void MatchHeaderUi::setUsers(const Ref<UserDataVO>& userA, const Ref<UserDataVO>& userB)
{
    m_home.setUser(userA);
    m_guest.setUser(userB);
}

void MatchHeaderUi::setResult(const Standing& standing, const std::optional<Standing>& halftimeStanding)
{
    m_details->write("scores", standingText(standing));
    m_details->write("scoresHalftime", halftimeText(halftimeStanding));
}

void MatchHeaderUi::setEvents(const Ref<MatchEvents>& events)
{
    // Expects the whole history each time, not just what is new.
    const auto home = make<MatchEvents>(), guest = make<MatchEvents>();
    int count = 0;
    for (const auto& event : events ? events->items : std::vector<Ref<MatchEventVo>>()) {
        if (event->type <= 0)
            continue;
        // Counts events that can't be placed too, as those without a move or team are skipped
        // after this. Types 3, 0 and 4 give 2.
        ++count;
        if (!event->move || !event->team)
            continue;
        if (event->team == m_home.team)
            home->add(event);
        else if (event->team == m_guest.team)
            guest->add(event);
    }
    // The lists are built anew when the count differs from the last one, which spares them on
    // repeated calls. It starts at -1, so the first call gets through even with no events, and a
    // null list always clears both sides. A change of teams alone doesn't sort the events again.
    if (std::exchange(m_numEvents, count) == count && events)
        return;
    m_home.events->setData(home);
    m_guest.events->setData(guest);
}

void MatchHeaderUi::setCurrentIngameTime(double milliseconds, const Ref<HalfTimeVo>& half)
{
    // An unknown half is treated like the first. With halves of 45 minutes, 47 minutes in the
    // first half are shown as 45 with the bar at 0.5, while 60 in the second give two thirds.
    const double time
        = half && half->number != 1 ? milliseconds : std::min(milliseconds, MatchDefines::INGAME_DURATION);
    m_progress->setProgress(time / MATCH_DURATION);
    m_details->write("time", QString("%1 '").arg(int(time / MINUTE)));
}

void MatchHeaderUi::showDetails(bool shown)
{
    m_clip->write("labelComparison", _("Team strength comparison"));
    // The caption and the details exclude each other.
    m_clip->child("labelComparison")->setVisible(!shown);
    m_details->setVisible(shown);
}

void MatchHeaderUi::openLineup(const Side& side) const
{
    (side.team == m_myTeam ? lineupViewSignal : lineupChangeSignal).dispatch(side.team);
}

MatchTimelineEventRenderer::MatchTimelineEventRenderer()
    : AbstractRenderer(ClipLibrary::shared().make("Icons"))
{
    displayObject()->setScale(0.8);
    displayObject()->setCached(true);
}

void MatchTimelineEventRenderer::render(const Value& event)
{
    const auto icon = displayObject().as<Clip>();
    const int type = event ? event.as<MatchEventVo>()->type : 0;
    const auto found = std::ranges::find(ICONS, type, [](const auto& row) { return row.first; });
    icon->setVisible(found != std::end(ICONS));
    // The lookup may have ended without a row, which must not be read; visibility, set just above,
    // tells whether there is one.
    icon->goToAndStop(icon->visible() ? found->second : "close");
}

TimeLineLayout::TimeLineLayout(double width, double minTime, double maxTime, const QString& timeField)
    : TimeLineLayout(width, minTime, maxTime,
        TimeOf([timeField](const Value& item) { return readNumber(readMember(item, timeField)); }))
{
}

void TimeLineLayout::render(const Renderers& pool, int)
{
    for (const auto& renderer : pool) {
        // On a line of 542 for 90 minutes, the 30th comes to 180.67 and is cut to 180. The two
        // ends must differ, as their distance is the divisor. Times beyond them aren't held back
        // and land outside the line.
        const double part = (m_timeOf(renderer->data()) - m_minTime) / (m_maxTime - m_minTime);
        renderer->displayObject()->setPosition(std::trunc(part * m_width), 0);
    }
}
