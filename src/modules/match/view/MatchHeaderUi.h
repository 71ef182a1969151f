#pragma once

#include "common/userdata/UserDataVO.h"
#include "modules/gui/view/ui/ProgressBar.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/team/view/LogoRenderer.h"
#include "modules/team/view/ui/SimpleLineupValuesUi.h"
#include "ui/components/Button.h"
#include "ui/components/ListUi.h"
#include "ui/components/Widgets.h"
#include "ui/images/ImageRenderer.h"

/// The top of the live match: both teams with their owners and strengths, the score, the clock, and a line
/// for each team on which its goals, cards and injuries stand at their minute.
class MatchHeaderUi : public Object {
public:
    MatchHeaderUi();

    // The team whose line-up button was tapped: the own one, and any other.
    Signal<Ref<TeamVO>> lineupViewSignal;
    Signal<Ref<TeamVO>> lineupChangeSignal;

    /// The home team, its guest and the own one.
    void setTeams(const Ref<TeamVO>& teamA, const Ref<TeamVO>& teamB, const Ref<TeamVO>& myTeam);
    void setMatchType(bool isLeague);
    /// Only the own team's count up.
    void setLineupValues(
        const Ref<LineupValuesVo>& valuesA, const Ref<LineupValuesVo>& valuesB, bool animated);
    void setUsers(const Ref<UserDataVO>& userA, const Ref<UserDataVO>& userB);
    void setResult(const Standing& standing, const std::optional<Standing>& halftimeStanding);
    /// All that has happened so far; none for nothing.
    void setEvents(const Ref<MatchEvents>& events);
    /// The first half ends in its 45th minute, however long it lasts.
    void setCurrentIngameTime(double milliseconds, const Ref<HalfTimeVo>& half);

    // Above the comparison of both teams, and above the match.
    void showPregameLayout() { showDetails(false); }
    void showMatchLayout() { showDetails(true); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    /// One of the two teams; `name` begins the names of its children.
    struct Side {
        Side(MatchHeaderUi& header, const QString& name, const char* smallStars, const char* lineupButton);

        void setTeam(const Ref<TeamVO>& team);
        void setUser(const Ref<UserDataVO>& user);

        const Ref<Clip> clip, details;
        const QString name;
        const Ref<Clip> stars, smallStars;
        const Ref<LogoRenderer> logo, smallLogo;
        const Ref<ImageRenderer> picture;
        const Ref<SimpleLineupValuesUi> values;
        const Ref<Button> lineup;
        const Ref<ListUi> events;
        Ref<TeamVO> team;
    };

    void showDetails(bool shown);
    void openLineup(const Side& side) const;

    const Ref<Clip> m_clip;
    const Ref<Clip> m_details;
    Widgets m_widgets;
    const Ref<ProgressBar> m_progress;
    Side m_home, m_guest;
    Ref<TeamVO> m_myTeam;
    int m_numEvents = -1; // shown last
};

/// An icon on a time line, for a `MatchEventVo`. What needs none is hidden.
class MatchTimelineEventRenderer : public AbstractRenderer {
public:
    MatchTimelineEventRenderer();

protected:
    void render(const Value& event) override;
};

/// Places elements along a line, each at its time.
class TimeLineLayout : public IListLayout {
public:
    using TimeOf = std::function<double(const Value& item)>;

    TimeLineLayout(double width, double minTime, double maxTime, const TimeOf& timeOf)
        : m_width(width)
        , m_minTime(minTime)
        , m_maxTime(maxTime)
        , m_timeOf(timeOf)
    {
    }
    /// The items have their time under that name.
    TimeLineLayout(double width, double minTime, double maxTime, const QString& timeField);

    void render(const Renderers& pool, int count = -1) override;

private:
    const double m_width, m_minTime, m_maxTime;
    const TimeOf m_timeOf;
};
