#pragma once

#include "common/ui/behaviors/PendingBehavior.h"
#include "common/ui/behaviors/Selection.h"
#include "modules/klubMagazin/view/ui/renderer/LeagueRenderers.h"
#include "modules/klubMagazin/view/ui/renderer/NewsRenderers.h"
#include "modules/sound/SoundUi.h"
#include "modules/tournament/model/TournamentMatchScheduleProxy.h"
#include "ui/components/ListUi.h"
#include "ui/components/VScrollBarUi.h"

/// What the club magazines of both editions show: the table, the match days and the rewards of a season, and
/// the player's news with the article beside them.
class MagazineUi : public Object {
public:
    struct Questions {
        ScheduleListItemRenderer::IsMyMatch isMyMatch;
        TableLeagueListItemRenderer::IsMyTeam isMyTeam;
        TableLeagueListItemRenderer::GetLeagueTrend getLeagueTrend;
        NewsListItemRenderer::IsNew isNew;
    };
    using Rewards = List<Ref<TournamentRewardVo>>;

    Signal<Ref<NewsVo>> saveNewsSeenSignal; // new ones were read
    Signal<QString> subButtonClicked; // its caption
    auto& closeSignal() const { return m_close->clickSignal; }
    auto& infoSignal() const { return m_matchInfo->selectSignal; }
    auto& selectSignal() const { return m_dayChoice->selectSignal; }

    virtual void setHeadline(const QString& text) = 0;
    /// No table lets the player wait for it.
    void setStandings(const Ref<TournamentMatchScheduleProxy::Table>& standings, int leagueStep);
    void setMatchDays(const Ref<List<int>>& days, int current);
    void setSchedule(const Ref<Matches>& matches);
    void setRewards(const Ref<Rewards>& rewards, const Ref<TournamentRewardVo>& own, bool isFinished);
    /// The club plays no season.
    virtual void disabledLeagueNews(int leagueStep);
    virtual void setPersonalNews(const Ref<News>& news);
    /// Of news that weren't read; 0 hides it.
    void setNewsCount(int count);
    void setSounds(const Ref<SoundVO>& click) { m_sound->setSound(click); }

    const Ref<Clip>& displayObject() const { return m_clip; }

protected:
    /// What the player can choose below a section's button.
    struct Page {
        Ref<Button> button;
        Callback<> show;
    };
    struct Section {
        Ref<Button> button;
        std::vector<const char*> parts; // seen with it alone
        const char* strip; // unfolds behind the pages' buttons
        std::vector<Page> pages = {};
        int page = 0;
    };
    struct Layouts {
        double dayMargin; // between the numbers of a row
        Ref<IListLayout> rewards;
        double rewardsWidth; // a longer row shrinks
        QSizeF news; // the window
    };

    MagazineUi(const QString& clip, const QString& close, const Questions& questions, const Layouts& layouts);

    void addPage(Section& section, const char* button, const QString& caption, const Callback<>& show);
    void choose(Section& section);
    void choosePage(Section& section, int page);
    bool isShown(const Section& section) const { return m_shown == &section; }
    virtual void showNews();
    void showArticle();
    /// The first ones; more come when the player has scrolled to the last.
    Ref<News> latestNews() const;
    void closeArticle() const { m_reader->setData(make<News>()); }
    Ref<ListUi> addNewsList(const ListUi::Factory& renderer, QSizeF window);
    void select(const Ref<NewsVo>& news);
    virtual void setSeasonless(bool isSeasonless);
    void show(const char* part, bool isShown) const;

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_sound;
    const Ref<Button> m_close;
    Section m_league, m_news;
    const Ref<VScrollBarUi> m_newsBar;
    const Ref<ListUi> m_newsList, m_reader;
    Ref<News> m_personalNews = make<News>();
    Ref<NewsVo> m_activeNews;

private:
    Ref<ListUi> addList(const Ref<Container>& holder, const ListUi::Factory& renderer,
        const Ref<IListLayout>& layout, QSizeF window = { -1, -1 }, bool scrolls = true);
    void showLeaguePage(bool isTable) const;
    void fitArticle(const Ref<IRenderer>& article);
    void addOlderNews();

    const Section* m_shown = nullptr;
    const Ref<Clip> m_table, m_schedule, m_loader;
    const Ref<Container> m_rewardsRow = make<Container>();
    const double m_rewardsWidth;
    const Ref<SelectionSignalBehavior> m_matchInfo;
    const Ref<ChoiceSelectionBehavior> m_dayChoice;
    const Ref<ListUi> m_standings, m_matches, m_days, m_rewards;
    const Ref<PendingBehavior> m_pending;
    Ref<TournamentRewardVo> m_ownReward;
    bool m_isFinished = false;
    bool m_isSeasonless = false;
    int m_newsCount = 0;
    int m_newsShown = 0; // at most
};
