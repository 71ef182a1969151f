/*
 * Feeds the magazine's view from the seasons, matches and news, and sends the player's wishes on
 * as notifications. The view is made at registration, and the handlers rely on it. An opening goes
 * through showSeason, which shows what is known and asks for results; showStandings fills in the
 * table, match days and rewards when they come. Whether news is new depends on its own flag and on
 * the saved ids together.
 */
#include "modules/klubMagazin/view/MagazineMediator.h"

#include "common/gamedata/GameState.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/gui/GuiDefines.h"
#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/match/MatchDefines.h"
#include "modules/news/NewsDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/TournamentDefines.h"
#include "runtime/locale/Texts.h"

MagazineMediator::MagazineMediator(const QString& name)
    : DialogMediator(name)
{
    hear(KlubMagazineDefines::INFO_FEED_LIST_REQUIRED, { this, &MagazineMediator::show });
    hear(TournamentDefines::INFO_TOURNAMENT_FINISHED, { this, &MagazineMediator::showFinishedSeason });
    // The field is emptied before the call, because showFinishedSeason may put the season back if
    // the menu still isn't there. Clearing it afterwards would lose that season.
    hear(GuiDefines::INFO_FADE_IN, { this, [this] {
                                        if (m_finished)
                                            showFinishedSeason(std::exchange(m_finished, nullptr));
                                    } });
    hear(TournamentDefines::INFO_TOURNAMENT_RESULTS_UPDATE, { this, &MagazineMediator::showStandings });
    hear(TournamentDefines::INFO_CURRENT_TOURNAMENT_UPDATE, { this, &MagazineMediator::showFirstSeason });
    hear(MatchDefines::INFO_MATCH_FINISHED, { this, &MagazineMediator::reload });
    hear(NewsDefines::INFO_NEWS_LOADED,
        { this, [this](const Ref<News>& news) { m_view->setPersonalNews(news); } });
    hear(NewsDefines::INFO_VIEWED_NEWS_SET, { this, [this](int count) { m_view->setNewsCount(count); } });
}

void MagazineMediator::onRegister()
{
    const auto teams = find<TeamProxy>();
    // The answers are matched by position, so their order counts. The last one holds the mediator
    // weakly, as the mediator itself owns the view that keeps it.
    m_view = makeView({
        [teams](const Ref<MatchVO>& match) { return match->hasTeam(teams->myTeam()); },
        [teams](const Ref<TeamVO>& team) { return team && team == teams->myTeam(); },
        [steps = find<LeagueStepProxy>()](int rank) {
            const auto step = steps->ownLeagueStep();
            // With 18 teams, 3 promoted and 2 relegated, ranks 1 to 3 give -1, ranks 17 and 18
            // give 1, and the others 0. Without a league step it is 0 for every rank.
            const bool rises = step && rank <= step->promotedTeams;
            const bool falls = step && rank > step->numTeams - step->relegatedTeams;
            return rises ? -1 : falls ? 1 : 0;
        },
        [self = Weak<MagazineMediator>(this)](const Ref<NewsVo>& news) { return self && self->isNew(news); },
    });
    m_view->closeSignal().add(this, &MagazineMediator::close);
    m_view->infoSignal().add(this, &MagazineMediator::showResult);
    m_view->selectSignal().add(this, [this](const Value& day) {
        m_view->setSchedule(find<TournamentMatchScheduleProxy>()->getScheduledMatchesByDay(day.to<int>()));
    });
    // The view names a page by its visible caption, so this has to compare with the same
    // translated text that the button was given.
    m_view->subButtonClicked.add(this, [this](const QString& caption) {
        if (caption == _("Match Days"))
            send(KlubMagazineDefines::INFO_MATCH_DAYS_REQUIRED);
    });
    m_view->saveNewsSeenSignal.add(this, &MagazineMediator::saveSeen);
    // Fetches news that was loaded before this mediator could hear of it. The count is worked out
    // here, while later ones come with their notification.
    if (const auto news = find<INews>()) {
        const auto list = news->newsList();
        m_view->setPersonalNews(list);
        m_view->setNewsCount(
            int(std::ranges::count_if(*list, [this](const auto& each) { return isNew(each); })));
    }
    DialogMediator::onRegister();
}

void MagazineMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>&) { m_view->setSounds(click); }

/// After the live match, if there is one.
void MagazineMediator::showFinishedSeason(const Ref<TournamentInstanceVo>& season)
{
    // One season can wait: another that ends meanwhile takes its place.
    if (GameState::isGameStateWithMenu())
        showSeason(season);
    else
        m_finished = season;
}

void MagazineMediator::showSeason(const Ref<TournamentInstanceVo>& season)
{
    // Without a team of one's own the magazine doesn't open at all.
    const auto own = find<TeamProxy>()->myTeam();
    if (!own)
        return;
    send(TournamentDefines::CMD_LOAD_TOURNAMENT_RESULTS, season);
    // Headline and rewards follow the season that the schedule holds at this moment. The one
    // passed in goes into the load request and nowhere else; it is null when the player opens the
    // magazine.
    const auto shown = find<TournamentMatchScheduleProxy>()->tournamentInstance();
    m_view->setHeadline(shown && shown->isFinished ? _("Once again the last match day changed everything")
                                                   : _("The daily football madness, compact on one side."));
    const auto step = shown ? shownStep() : nullptr;
    // No reward is marked as the player's yet, even for a finished season: that needs the rank,
    // which showStandings finds in the table.
    m_view->setRewards(step ? step->rewards : make<MagazineUi::Rewards>(), nullptr, false);
    // A null table stands for standings that are still to come. Without a season the page gets
    // empty lists and its label instead.
    if (shown)
        m_view->setStandings(nullptr, shownStepNumber());
    else
        m_view->disabledLeagueNews(own->leagueStep);
    send(KlubMagazineDefines::INFO_TOURNAMENT_STANDINGS_REQUIRED);
    // If it is open already, its contents change in place.
    if (!isOpen())
        openView();
}

void MagazineMediator::showStandings(const Ref<TournamentMatchScheduleProxy::Table>& standings)
{
    if (!standings)
        return;
    const auto schedule = find<TournamentMatchScheduleProxy>();
    m_view->setStandings(standings, shownStepNumber());
    m_view->setMatchDays(schedule->matchDays(), schedule->currentMatchDay());
    m_view->setSchedule(schedule->getScheduledMatchesByDay(schedule->currentMatchDay()));

    const auto season = schedule->tournamentInstance();
    const bool isFinished = season && season->isFinished;
    const auto step = shownStep();
    const auto rewards = step ? step->rewards : make<MagazineUi::Rewards>();
    Ref<TournamentRewardVo> own;
    const auto line
        = std::ranges::find(*standings, find<TeamProxy>()->myTeam(), &TournamentStatisticsVo::team);
    // The player's reward is the one whose rank equals the team's new rank: a team that ends
    // second gets the reward of rank 2. If several share the rank, the last is taken. In a running
    // season, or if the team isn't in the table, none is marked.
    if (isFinished && line != standings->end())
        for (const auto& reward : *rewards)
            if (reward->rank == (*line)->newRank)
                own = reward;
    m_view->setRewards(rewards, own, isFinished);
}

/// The magazine was opened before the seasons had come.
void MagazineMediator::showFirstSeason()
{
    // Once the schedule holds a season, later updates do nothing here.
    if (isOpen() && !find<TournamentMatchScheduleProxy>()->tournamentInstance())
        show();
}

void MagazineMediator::reload()
{
    if (isOpen())
        send(TournamentDefines::CMD_LOAD_TOURNAMENT_RESULTS);
}

void MagazineMediator::showResult(const Value& value)
{
    // Anything but a match is passed over, and so is a match without rewards.
    const auto match = value.as<MatchVO>();
    if (!match || !match->rewards)
        return;
    // Only the rewards are sent, so they have to carry their match. The edition may still adjust
    // them before they go out.
    match->rewards->match = match;
    prepareResult(*match->rewards);
    send(MatchDefines::INFO_MATCH_RESULT_AVAILABLE, match->rewards);
}

/// The level of the season whose matches are shown, which may not be the club's present one.
int MagazineMediator::shownStepNumber() const
{
    // The shown season decides, then the player's team, and without both it is 0.
    const auto season = find<TournamentMatchScheduleProxy>()->tournamentInstance();
    const auto own = find<TeamProxy>()->myTeam();
    return season ? season->leagueStep : own ? own->leagueStep : 0;
}

// May be none; the callers then show an empty list of rewards.
Ref<LeagueStepVo> MagazineMediator::shownStep() const
{
    return find<LeagueStepProxy>()->getLeageStepByIndex(shownStepNumber());
}

QStringList MagazineMediator::viewedNews() const
{
    // Empty parts are dropped, so that "3,,5" gives 3 and 5. A setting that was never saved gives
    // an empty list.
    const Value ids = find<UserSettingsProxy>()->getValue(UserSettingsDefines::KEY_VIEWED_NEWS);
    return ids.isNone() ? QStringList() : ids.toString().split(',', Qt::SkipEmptyParts);
}

bool MagazineMediator::isNew(const Ref<NewsVo>& news) const
{
    // Either mark is enough: the flag tells of this session even before the saved ids do.
    return !news->wasRead && !viewedNews().contains(QString::number(news->id));
}

void MagazineMediator::saveSeen(const Ref<NewsVo>& news)
{
    if (!isNew(news))
        return;
    // Set before the loop, which collects this article by its flag like the others.
    news->wasRead = true;
    QStringList ids = viewedNews(); // without the latest, if an older record of the player has come since
    // Saved ids stay, also those of articles no longer in the list. With 3 and 5 saved, and 5 and
    // 8 read, the result is 3, 5 and 8.
    for (const auto& each : *find<INews>()->newsList())
        if (const QString id = QString::number(each->id); each->wasRead && !ids.contains(id))
            ids.append(id);
    send(UserDataDefines::CMD_SAVE_USER_SETTING,
        make<SaveSettingVO>(UserSettingsDefines::KEY_VIEWED_NEWS,
            make<List<QString>>(std::vector<QString>(ids.begin(), ids.end()))));
}
