/*
 * Extends the shared magazine to the whole screen and gives its news section three pages: the
 * player's own news, the club's channel and the general one. Each has its own list in the same
 * place, and showList leaves one of them visible. The base calls showNews when its news changes or
 * the section opens, and this passes the call to the current page. Channels may come at any time;
 * their items are kept, and drawn at once if their list is in view.
 */
#include "modules/klubMagazin/view/ui/KlubMagazineUi.h"

#include "runtime/locale/Texts.h"
#include "ui/components/layout/Rows.h"

namespace {

constexpr double LIST_WIDTH = 394, LIST_HEIGHT = 400;
constexpr double DAY_MARGIN = 8;
constexpr double REWARD_WIDTH = 85, REWARD_MARGIN = 10, REWARDS_WIDTH = 690;
constexpr double BUTTON_EDGE = 120, BUTTON_STEP = 160;

} // namespace

KlubMagazineUi::KlubMagazineUi(const Questions& questions)
    : MagazineUi("KlubMagazine", "magazinHeader.btnClose", questions,
        { DAY_MARGIN, make<HLayout>(REWARD_WIDTH, REWARD_MARGIN), REWARDS_WIDTH,
            { LIST_WIDTH, LIST_HEIGHT } })
    , m_help(m_widgets.add<Button>(m_header->need("btnHelp"), "help", m_sound))
    , m_clubFeed { addNewsList(make<FeedListItemRenderer>, { LIST_WIDTH, LIST_HEIGHT }) }
    , m_globalFeed { addNewsList(make<FeedListItemRenderer>, { LIST_WIDTH, LIST_HEIGHT }) }
{
    m_header->need("btnBack")->setVisible(false);
    m_stageResize
        = make<StageResizeUtil>(m_header, StageResizeUtil::Layout(this, &KlubMagazineUi::placeButtons));

    // The club's page has to be the second, because setStateNames finds it by CLUB_PAGE, which is
    // 1. Its caption stays empty until then.
    addPage(m_news, "personalNewsBtn", _("News"), { this, &KlubMagazineUi::showPersonalNews });
    addPage(m_news, "choosenTeamNewsBtn", "", { this, [this] { showFeed(m_clubFeed); } });
    addPage(m_news, "overallNewsBtn", _("All Teams"), { this, [this] { showFeed(m_globalFeed); } });
    // Choosing a page also runs its display, even in a section that isn't open. The league is
    // therefore opened last, which hides the parts of the news again.
    for (Section* section : { &m_news, &m_league }) {
        section->button->clickSignal.add(this, [this, section] { choose(*section); });
        choosePage(*section, 0);
    }
    choose(m_league);
}

/// As those of all views that fill the screen.
void KlubMagazineUi::placeButtons(double screenWidth)
{
    // The screen's edge is converted into the header's own coordinates, which its layout may have
    // scaled. If it lies at 1000 there, the close button goes to 880 and the help button to 720.
    const double right = m_header->toLocal({ screenWidth, 0 }).x() - BUTTON_EDGE;
    m_close->displayObject()->setX(right);
    m_help->displayObject()->setX(right - BUTTON_STEP);
}

void KlubMagazineUi::setHeadline(const QString& text)
{
    const auto line = m_header->need<TextField>("headlineTxt");
    const auto twoLines = m_header->need<TextField>("twoLinedHeadlineTxt");
    // Both fields get the text, since the choice between them needs it measured.
    line->setText(text);
    twoLines->setText(text);
    const bool isTooLong = line->textWidth() > line->width();
    line->setVisible(!isTooLong);
    twoLines->setVisible(isTooLong);
    // In smaller letters it may fit into one line after all, which then stands in the middle.
    twoLines->setY(line->y() + (twoLines->lineCount() == 1 ? twoLines->textHeight() / 2 : 0));
    // The underline fits the line directly above it, which is the last one if the headline is
    // broken.
    m_clip->need<Node>("mcUnderline")
        ->setWidth(isTooLong ? twoLines->line(twoLines->lineCount() - 1).width : line->textWidth());
}

// News

void KlubMagazineUi::showNews() { m_news.pages[m_news.page].show(); }

void KlubMagazineUi::showPersonalNews()
{
    // An article that is already open stays; otherwise the first one opens and counts as seen.
    if (!m_activeNews && !m_personalNews->isEmpty())
        select(m_personalNews->items.front());
    showReader(!m_personalNews->isEmpty());
    // The list has to be made visible here, because the base only fills it and the reader.
    showList(m_newsList, latestNews());
    MagazineUi::showNews();
}

void KlubMagazineUi::showFeed(const Feed& feed)
{
    // The reader belongs to the personal news, so it is closed and hidden while a channel is
    // shown.
    closeArticle();
    showReader(false);
    showList(feed.list, feed.items);
}

void KlubMagazineUi::showReader(bool isShown) const
{
    for (const auto part : { "newsPaper", "newsDetailContainer" })
        show(part, isShown);
}

void KlubMagazineUi::showList(const Ref<ListUi>& list, const Value& items)
{
    // All three are gone through, so that whichever was visible before disappears.
    for (const auto& each : { m_newsList, m_clubFeed.list, m_globalFeed.list })
        each->displayObject()->setVisible(each == list);
    list->setData(items);
}

void KlubMagazineUi::setItems(Feed& feed, const Ref<FeedVO>& channel)
{
    const auto items = channel ? channel->itemsList : nullptr;
    // The exchange stands first in the condition, so that the items are kept even when their list
    // is out of view; showFeed takes them from there later. The same items again cause no redraw.
    if (std::exchange(feed.items, items) != items && isShown(m_news) && feed.list->displayObject()->visible())
        showFeed(feed);
}

// The league

/// The chosen page can be chosen again: quests count how often.
void KlubMagazineUi::setSeasonless(bool isSeasonless)
{
    MagazineUi::setSeasonless(isSeasonless);
    for (const Page& page : m_league.pages) {
        // The state is set anew without changing it, and the next call then has the last word on
        // whether the button can be clicked. So the active page can be clicked as well, as long as
        // there is a season.
        page.button->activate(page.button->active());
        page.button->setEnabled(!isSeasonless);
    }
}
