#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/news/model/vo/NewsVo.h"
#include "runtime/mvc/Proxy.h"

/// Messages to the player and news for all, and how many of them are unread. Which were read is a setting of
/// the player, by ids that both kinds share.
class NewsProxy : public Proxy, public INews {
public:
    static constexpr auto NAME = INews::NAME;

    NewsProxy()
        : Proxy(NAME)
    {
    }

    /// One list for all time; the latest message stands first.
    Ref<News> newsList() const override { return m_news; }
    bool newsLoaded() const { return m_newsLoaded; }

    void loadNews();
    void loadUserMessages();
    /// The values of server events.
    void addUserMessage(const Value& message);
    void deleteUserMessage(const Value& message);
    void setViewedNews(const Ref<List<QString>>& ids);

private:
    void onNewsLoaded(const Ref<ResponseVo>& response);
    void onMessagesLoaded(const Ref<ResponseVo>& response);
    void putFirst(const Value& message);
    void checkViewdNews();
    void cleanSavedNewsFromOldNewsEntries();

    const Ref<News> m_news = make<News>();
    int m_numMessages = 0; // at the list's front
    const Ref<ConventionMapper> m_mapper = make<ConventionMapper>();
    Ref<List<QString>> m_viewed; // none before the settings have come
    bool m_newsLoaded = false;
    bool m_messagesLoaded = false;
    bool m_prunePending = true;
};
