/*
 * Builds the parts that both editions share and switches between the league and the news. A click
 * on a page goes to choosePage, which remembers the page in its section and runs its display;
 * choose swaps whole sections and comes back to the remembered page. Data may arrive whichever
 * section is open: the setters keep it, and news, counter and label appear only in their own
 * section. The reader follows m_activeNews, which select sets before it tells listeners that the
 * article was seen.
 */
#include "modules/klubMagazin/view/ui/MagazineUi.h"

#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"
#include "ui/components/layout/Columns.h"
#include "ui/components/layout/Grids.h"

namespace {

constexpr QSizeF LEAGUE_WINDOW(473, 466), READER_WINDOW(455, 500);
// Whatever the match days take of this is lost to the matches below them; setMatchDays divides it.
constexpr double SCHEDULE_HEIGHT = 490; // the match days and their matches
constexpr double ROW_MARGIN = 10;
constexpr int DAYS_IN_A_ROW = 7; // of a long season; else a finger couldn't hit them
constexpr double DAY_ROW_MARGIN = 6;
constexpr double UNFOLD = 0.3; // seconds
constexpr int NEWS_AT_ONCE = 50;
constexpr double BUTTON_MARGIN = 6;

// In the coordinates of the button's parent, where choose also places the news button.
double bottomOf(const Button& button)
{
    return button.displayObject()->y() + button.displayObject()->height();
}

} // namespace

// The lists are made by addList and addNewsList, which already use m_widgets, m_clip and
// m_newsBar. Members are initialized in the order of their declaration, so those must stay
// declared before the lists. The renderers get their questions as copies, because the reference
// ends with the constructor.
MagazineUi::MagazineUi(
    const QString& clip, const QString& close, const Questions& questions, const Layouts& layouts)
    : m_clip(ClipLibrary::shared().make(clip))
    , m_sound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_close(m_widgets.add<Button>(m_clip->need(close), "close", m_sound))
    , m_league { m_widgets.add<Button>(m_clip->need("leagueBtn"), _("League"), m_sound),
        { "slotContainerLeague", "leagueRewards", "labelHeaderNews", "labelHeaderLeague", "noTournamentLabel",
            "leaguePosition", "tournamentRewardsLabel", "trainer", "newsCounter" },
        "leagueMask" }
    , m_news { m_widgets.add<Button>(m_clip->need("newsBtn"), _("Football News"), m_sound),
        { "slotContainerFeed", "playerListScroller", "newsBackground", "newsPaper", "newsDetailContainer",
            "newsDetailsScroller" },
        "newsMask" }
    , m_newsBar(m_widgets.add<VScrollBarUi>(m_clip->need("playerListScroller"), layouts.news.height(), true))
    , m_newsList(addNewsList(
          [this, isNew = questions.isNew] {
              const auto teaser = make<NewsListItemRenderer>(isNew);
              teaser->newsSelected.add(this, &MagazineUi::select);
              return teaser;
          },
          layouts.news))
    , m_reader(addList(
          m_clip->need("newsDetailContainer"),
          [this] {
              const auto article = make<NewsDetailItemRenderer>();
              article->renderSignal.add(this, &MagazineUi::fitArticle);
              return article;
          },
          make<DynamicVLayout>(-1, ROW_MARGIN), READER_WINDOW))
    , m_table(ClipLibrary::shared().make("LeagueTable"))
    , m_schedule(ClipLibrary::shared().make("Schedule"))
    , m_loader(m_clip->need("leagueLoader"))
    , m_rewardsWidth(layouts.rewardsWidth)
    , m_matchInfo(make<SelectionSignalBehavior>(&ScheduleListItemRenderer::infoSignal))
    , m_dayChoice(make<ChoiceSelectionBehavior>(false, false, true))
    , m_standings(addList(
          m_table->need("leagueListItem"),
          [questions] {
              return make<TableLeagueListItemRenderer>(questions.isMyTeam, questions.getLeagueTrend);
          },
          make<VLayout>(-1, ROW_MARGIN), LEAGUE_WINDOW))
    , m_matches(addList(
          m_schedule->need("matchResultItem"),
          [questions] { return make<ScheduleListItemRenderer>(questions.isMyMatch); },
          make<DynamicVLayout>(-1, ROW_MARGIN), LEAGUE_WINDOW))
    , m_days(addList(m_schedule->need("matchDayContainer"), make<MatchDayListItemRenderer>,
          make<HGridLayout>(DAYS_IN_A_ROW, std::nullopt, QPointF(layouts.dayMargin, DAY_ROW_MARGIN))))
    , m_rewards(addList(
          m_rewardsRow,
          [this] {
              return make<LeagueRewardRenderer>(
                  [this](const Ref<TournamentRewardVo>& reward) { return reward && reward == m_ownReward; },
                  [this] { return m_isFinished; });
          },
          layouts.rewards))
    , m_pending(make<PendingBehavior>(m_loader))
    , m_newsShown(NEWS_AT_ONCE)
{
    // Put off until the scroll event is over, because adding news replaces the data of the very
    // list that is scrolling.
    m_newsList->scrollSignal.add(this, [this] {
        Clock::get().after(0, { this, &MagazineUi::addOlderNews });
    });
    m_clip->need("leagueRewards")->add(m_rewardsRow);
    m_widgets.add<VScrollBarUi>(m_clip->need("newsDetailsScroller"), READER_WINDOW.height(), true)
        ->scroll(m_reader);
    m_matches->setBehaviors({ m_matchInfo });
    m_days->setBehaviors({ m_dayChoice });
    m_pending->applyTo(m_standings);
    m_pending->applyTo(m_matches);

    for (const auto& [label, text] : { std::pair { "labelPosition", _("Position") },
             { "labelTeam", _("Team") }, { "labelMatches", _("Played") }, { "labelWon", _("Won") },
             { "labelDraw", _("Draw") }, { "labelLost", _("Lost") }, { "labelGoals", _("Goals") },
             { "labelDifference", _("+/-") }, { "labelPoints", _("Points") } })
        m_table->write(label, text);
    m_clip->write("labelHeaderNews", _("League News").toUpper());
    m_clip->write("labelHeaderLeague", _("League").toUpper());
    m_clip->write("noTournamentLabel.label", _("You're not playing a season currently."));

    // Both lie in the same place, and showLeaguePage lets one of them be seen.
    for (const auto& area : { m_table, m_schedule })
        m_clip->need("slotContainerLeague")->add(area);
    // The order gives the pages their numbers: 0 is the table, which opens first, and 1 the match
    // days.
    addPage(m_league, "leagueTableBtn", _("League Standings"), { this, [this] { showLeaguePage(true); } });
    addPage(m_league, "leagueDaysBtn", _("Match Days"), { this, [this] { showLeaguePage(false); } });
}

Ref<ListUi> MagazineUi::addList(const Ref<Container>& holder, const ListUi::Factory& renderer,
    const Ref<IListLayout>& layout, QSizeF window, bool scrolls)
{
    return m_widgets.add<ListUi>(holder, renderer, layout, window.width(), window.height(), scrolls);
}

/// All lists of news share one place and one scroll bar.
Ref<ListUi> MagazineUi::addNewsList(const ListUi::Factory& renderer, QSizeF window)
{
    // A holder for each list, so that one can be hidden without the others.
    const auto holder = make<Container>();
    m_clip->need("slotContainerFeed")->add(holder);
    const auto list = addList(holder, renderer, make<DynamicVLayout>(), window);
    m_newsBar->scroll(list);
    return list;
}

// Sections and their pages

void MagazineUi::addPage(Section& section, const char* button, const QString& caption, const Callback<>& show)
{
    // The click handler keeps the page's number and not a reference, as the vector may move its
    // pages when it grows. The section is held by reference, so it has to live as long as the
    // view.
    const int page = int(section.pages.size());
    section.pages.push_back({ m_widgets.add<Button>(m_clip->need(button), caption, m_sound), show });
    section.pages.back().button->clickSignal.add(this, [this, &section, page] { choosePage(section, page); });
}

void MagazineUi::choose(Section& section)
{
    // Set before all else, since the calls below ask isShown.
    m_shown = &section;
    for (Section* each : { &m_league, &m_news }) {
        const bool isChosen = each == &section;
        each->button->activate(isChosen);
        // Every part of the chosen section is shown at first, even those that depend on data; the
        // end of this method hides these again where needed.
        for (const char* part : each->parts)
            show(part, isChosen);
        for (const Page& page : each->pages)
            page.button->setVisible(isChosen);
        // The strip folds out to full height or in to none. A clip without one goes on without the
        // movement.
        if (const auto strip = m_clip->child(each->strip))
            Tween::to(strip, UNFOLD, { { "scaleY", isChosen ? 1 : 0 } });
    }
    const bool isLeague = isShown(m_league);
    // The news button slides below whatever is above it: the last page button of the open league,
    // or just the league button. With that one at 100 and 30 high, it goes to 136.
    const Button& above = isLeague ? *m_league.pages.back().button : *m_league.button;
    Tween::to(m_news.button->displayObject(), UNFOLD, { { "y", bottomOf(above) + BUTTON_MARGIN } });
    m_loader->setVisible(isLeague);
    // An edition may override this, so the news can have pages of their own.
    if (!isLeague)
        return showNews();
    closeArticle();
    // The loop above has also shown the label for no season and the counter. Both are set again
    // from the kept values, so that a count of 0 stays hidden.
    setSeasonless(m_isSeasonless);
    setNewsCount(m_newsCount);
    // Only displays the page: going through choosePage would signal a click on it that the player
    // didn't make.
    section.pages[section.page].show();
}

void MagazineUi::choosePage(Section& section, int page)
{
    section.page = page;
    for (const Page& each : section.pages)
        each.button->activate(&each == &section.pages[page]);
    // Sent even if the page was chosen already, so listeners can count repeated clicks.
    subButtonClicked.dispatch(section.pages[page].button->label());
    section.pages[page].show();
}

void MagazineUi::showLeaguePage(bool isTable) const
{
    m_table->setVisible(isTable);
    m_schedule->setVisible(!isTable);
}

void MagazineUi::show(const char* part, bool isShown) const
{
    // The clips of the editions differ, so a part that is missing is passed over.
    if (const auto node = m_clip->child(part))
        node->setVisible(isShown);
}

// The league

void MagazineUi::setStandings(const Ref<TournamentMatchScheduleProxy::Table>& standings, int leagueStep)
{
    m_standings->setData(standings);
    m_clip->write("leaguePosition", QString::number(leagueStep));
    // A table, even a null one, takes the label for no season away. Whoever wants the label has to
    // ask for it afterwards.
    setSeasonless(false);
}

void MagazineUi::setMatchDays(const Ref<List<int>>& days, int current)
{
    m_days->setData(days);
    // Without days nothing is selected, and the current day is ignored.
    m_dayChoice->setSelection(days && !days->isEmpty() ? ui::Items { current } : ui::Items());
    const auto chips = m_schedule->need("matchDayContainer");
    // Measured after the days are set, as their rows decide the height. Days at 40 and 90 high put
    // the matches at 140 and leave them 490 - 140 = 350. With a bottom under 24 the window's 466
    // is the limit.
    const double bottom = chips->y() + chips->height() + ROW_MARGIN;
    m_schedule->need("matchResultItem")->setY(bottom);
    m_matches->setHeight(std::min(LEAGUE_WINDOW.height(), SCHEDULE_HEIGHT - bottom));
}

void MagazineUi::setSchedule(const Ref<Matches>& matches)
{
    m_matches->setData(matches);
    setSeasonless(false);
}

void MagazineUi::setRewards(const Ref<Rewards>& rewards, const Ref<TournamentRewardVo>& own, bool isFinished)
{
    // Both are set before the data, because the renderers ask for them when they draw a reward.
    m_ownReward = own;
    m_isFinished = isFinished;
    m_rewards->setData(rewards);
    m_clip->write("tournamentRewardsLabel", rewards->isEmpty() ? "" : _("Tournament Rewards").toUpper());
    // A row that is too long becomes smaller, and begins where its room does.
    m_rewardsRow->setScale(1);
    m_rewardsRow->setX(0);
    // Measured at full size, or the shrinking of an earlier row would count too. A row of 920 in a
    // room of 690 gets a scale of 0.75.
    const double width = m_rewardsRow->width();
    if (width <= m_rewardsWidth)
        return;
    m_rewardsRow->setScale(m_rewardsWidth / width);
    // The bounds are taken in the parent's coordinates with the row at 0. If its content begins at
    // -12, the row moves to 12.
    m_rewardsRow->setX(-m_rewardsRow->bounds(m_rewardsRow->parent().get()).left());
}

void MagazineUi::disabledLeagueNews(int leagueStep)
{
    setStandings(make<TournamentMatchScheduleProxy::Table>(), leagueStep);
    setMatchDays(make<List<int>>(), 0);
    setSchedule(make<Matches>());
    // Has to be last, since the setters above switch the label off.
    setSeasonless(true);
}

void MagazineUi::setSeasonless(bool isSeasonless)
{
    // Kept even while the news is open, for choose to apply when the league returns.
    m_isSeasonless = isSeasonless;
    show("noTournamentLabel", isSeasonless && isShown(m_league));
}

// News

void MagazineUi::setPersonalNews(const Ref<News>& news)
{
    m_personalNews = news;
    if (isShown(m_news))
        showNews();
}

void MagazineUi::showNews()
{
    m_newsList->setData(latestNews());
    showArticle();
}

void MagazineUi::showArticle()
{
    // The reader is a list with one article or none. The papers in the background fill its place
    // while nothing is open.
    m_reader->setData(m_activeNews ? make<News>(std::vector { m_activeNews }) : make<News>());
    show("newsBackground.papers", !m_activeNews);
}

Ref<News> MagazineUi::latestNews() const
{
    const auto& all = m_personalNews->items;
    // Taken from the front and limited by what there is: of 120 articles the first 50 at the
    // start, of 30 all.
    return make<News>(std::vector(all.begin(), all.begin() + std::min(int(all.size()), m_newsShown)));
}

void MagazineUi::addOlderNews()
{
    // Read before the list grows, because it is needed to find the old place again.
    const double end = m_newsList->contentOverflow().y();
    // Positions run up to 1 at the end. Before that, or when all news is shown already, nothing is
    // added.
    if (m_newsList->scrollPosition().y() < 1 || m_newsShown >= m_personalNews->size())
        return;
    m_newsShown += NEWS_AT_ONCE;
    m_newsList->setData(latestNews());
    // Keeps the same article in view although the list is longer now: if the overflow grows from
    // 1000 to 2500, the old end lies at 0.4.
    m_newsList->jumpTo(NAN, end / m_newsList->contentOverflow().y());
}

/// Its picture has come.
void MagazineUi::fitArticle(const Ref<IRenderer>& article)
{
    // An article that has left the reader meanwhile needs no new layout.
    if (article->displayObject()->parent())
        m_reader->reLayout();
}

void MagazineUi::select(const Ref<NewsVo>& news)
{
    // Choosing the open article again neither draws it anew nor reports it as seen a second time.
    if (!news || news == m_activeNews)
        return;
    m_activeNews = news;
    showArticle();
    saveNewsSeenSignal.dispatch(news);
}

void MagazineUi::setNewsCount(int count)
{
    // Kept while the news is open too; the counter itself belongs to the league section and
    // appears from 1 upwards.
    m_newsCount = count;
    m_clip->write("newsCounter.counter", QString::number(count));
    show("newsCounter", count > 0 && isShown(m_league));
}
