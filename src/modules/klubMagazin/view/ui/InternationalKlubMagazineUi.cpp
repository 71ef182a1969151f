/*
 * Fits the shared magazine into a popup with its own sizes and a second button that closes it. Its
 * news section has no pages, so the base shows the personal news there directly. It starts with
 * the first page of the league.
 */
#include "modules/klubMagazin/view/ui/InternationalKlubMagazineUi.h"

#include "runtime/locale/Texts.h"
#include "ui/components/layout/Rows.h"

namespace {

constexpr double LIST_WIDTH = 375, LIST_HEIGHT = 470;
constexpr double DAY_MARGIN = 3;
constexpr double REWARDS_WIDTH = 473, REWARD_WIDTH = 75, REWARD_MARGIN = 10;
constexpr double LONGEST_LINE = 905, LINE_END = 5;

} // namespace

InternationalKlubMagazineUi::InternationalKlubMagazineUi(const Questions& questions)
    : MagazineUi("KlubMagazineInternational", "btnClose", questions,
        { DAY_MARGIN, make<HCenterLayout>(REWARDS_WIDTH, REWARD_WIDTH, REWARD_MARGIN), REWARDS_WIDTH,
            { LIST_WIDTH, LIST_HEIGHT } })
{
    // Passes the click on as one of the close button, so that listeners need just one signal.
    m_widgets.add<Button>(m_clip->need("btnOk"), _("ok"), m_sound)
        ->clickSignal.add(this,
            [this](const Ref<Button>&, PointerEvent& event) { closeSignal().dispatch(m_close, event); });
    for (Section* section : { &m_league, &m_news })
        section->button->clickSignal.add(this, [this, section] { choose(*section); });
    choose(m_league);
    choosePage(m_league, 0);
}

void InternationalKlubMagazineUi::setHeadline(const QString& text)
{
    m_clip->write("headline2", text);
    // A text 300 wide gets a line of 305, and one of 950 stops at 905.
    m_clip->need<Node>("mcUnderline")
        ->setWidth(std::min(LONGEST_LINE, m_clip->need<TextField>("headline2")->textWidth() + LINE_END));
}

void InternationalKlubMagazineUi::setPersonalNews(const Ref<News>& news)
{
    MagazineUi::setPersonalNews(news);
    // Selecting marks an article as seen, so it waits until the news section is in view.
    if (isShown(m_news) && !news->isEmpty())
        select(news->items.front());
}
