#pragma once

#include "common/ui/layout/StageResizeUtil.h"
#include "modules/klubMagazin/model/vo/FeedVO.h"
#include "modules/klubMagazin/view/ui/MagazineUi.h"

/// The club magazine of the German-speaking edition. It fills the screen, and has news channels beside the
/// player's own news.
class KlubMagazineUi : public MagazineUi {
public:
    explicit KlubMagazineUi(const Questions& questions);

    auto& helpSignal() const { return m_help->clickSignal; }

    void setHeadline(const QString& text) override;
    /// The favourite club's name stands above its channel.
    void setStateNames(const QString& club) { m_news.pages[CLUB_PAGE].button->setLabel(club); }
    /// None takes the articles away.
    void setFeed(const Ref<FeedVO>& feed) { setItems(m_clubFeed, feed); }
    void setGlobalFeed(const Ref<FeedVO>& feed) { setItems(m_globalFeed, feed); }

private:
    static constexpr int CLUB_PAGE = 1;
    struct Feed {
        Ref<ListUi> list;
        Ref<FeedItems> items = {};
    };

    void showNews() override;
    void showPersonalNews();
    void showFeed(const Feed& feed);
    void showReader(bool isShown) const;
    void showList(const Ref<ListUi>& list, const Value& items);
    void setItems(Feed& feed, const Ref<FeedVO>& channel);
    void setSeasonless(bool isSeasonless) override;
    void placeButtons(double screenWidth);

    const Ref<Clip> m_header = m_clip->need("magazinHeader");
    const Ref<Button> m_help;
    Feed m_clubFeed, m_globalFeed;
    Ref<StageResizeUtil> m_stageResize;
};
