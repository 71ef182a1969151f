#pragma once

#include "modules/match/model/vo/MatchVO.h"
#include "modules/match/view/MatchRewardRenderer.h"
#include "modules/team/view/LogoRenderer.h"
#include "modules/tournament/model/vo/LeagueStepVo.h"
#include "ui/components/Button.h"
#include "ui/components/WidgetRenderer.h"

/// What a place in the final table pays.
class LeagueRewardRenderer : public MatchRewardRenderer {
public:
    using IsMyReward = std::function<bool(const Ref<TournamentRewardVo>&)>;

    /// The own reward stands out once the season is over.
    LeagueRewardRenderer(const IsMyReward& isMyReward, const std::function<bool()>& isLeagueFinished);

protected:
    void render(const Value& reward) override;

private:
    const IsMyReward m_isMyReward;
    const std::function<bool()> m_isLeagueFinished;
};

/// The number of a match day.
class MatchDayListItemRenderer : public WidgetRenderer, public ISelectable {
public:
    MatchDayListItemRenderer();
    void setSelected(bool selected) override { m_button->setEnabled(!selected); }

protected:
    void render(const Value& day) override;

private:
    const Ref<Button> m_button;
};

/// A match with its score.
class ScheduleListItemRenderer : public WidgetRenderer {
public:
    using IsMyMatch = std::function<bool(const Ref<MatchVO>&)>;
    explicit ScheduleListItemRenderer(const IsMyMatch& isMyMatch = {});

    Signal<Ref<MatchVO>> infoSignal; // the player asks how an own match went

protected:
    void render(const Value& match) override;

private:
    const Ref<Clip> m_clip;
    const IsMyMatch m_isMyMatch;
    const Ref<LogoRenderer> m_home, m_guest;
    const Ref<Button> m_info;
};

/// A line of the league's table.
class TableLeagueListItemRenderer : public WidgetRenderer {
public:
    using IsMyTeam = std::function<bool(const Ref<TeamVO>&)>;
    using GetLeagueTrend = std::function<int(int rank)>; // below 0: it rises; above 0: it falls

    explicit TableLeagueListItemRenderer(
        const IsMyTeam& isMyTeam = {}, const GetLeagueTrend& getLeagueTrend = {});

protected:
    void render(const Value& line) override;

private:
    const Ref<Clip> m_clip;
    const IsMyTeam m_isMyTeam;
    const GetLeagueTrend m_getLeagueTrend;
    const Ref<LogoRenderer> m_logo;
};
