/*
 * Keeps messages and news in one list and reports how many are unread. The first m_numMessages
 * items are messages and the rest is news, so each change to the front has to keep that count
 * right. News, messages and the viewed ids may arrive in any order; each arrival leads to
 * checkViewdNews(), which stays silent until the ids are there.
 */
#include "modules/news/model/NewsProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/news/NewsDefines.h"

#include <QDateTime>

namespace {

Ref<RequestVo> requestFor(const char* url)
{
    const double now = double(QDateTime::currentMSecsSinceEpoch());
    return make<RequestVo>(url, make<Dict>(Dict { { "timestamp", now } }));
}

} // namespace

void NewsProxy::loadNews()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        requestFor(CommunicatorApiDefines::GET_ALL_NEWS), Handler(this, &NewsProxy::onNewsLoaded));
}

void NewsProxy::onNewsLoaded(const Ref<ResponseVo>& response)
{
    for (const Value& record : elements(response->data)) {
        const auto news = make<NewsVo>();
        m_mapper->mapData(news, record);
        // News goes to the end, behind the messages, and isn't compared with what is listed. That
        // suits a single load.
        m_news->add(news);
    }
    m_newsLoaded = true;
    checkViewdNews();
    send(NewsDefines::INFO_NEWS_LOADED, m_news);
}

void NewsProxy::loadUserMessages()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        requestFor(CommunicatorApiDefines::GET_USER_MESSAGES), Handler(this, &NewsProxy::onMessagesLoaded));
}

void NewsProxy::onMessagesLoaded(const Ref<ResponseVo>& response)
{
    // Each message goes to the front, so the answer's last one ends up first: 1, 2, 3 are listed
    // as 3, 2, 1.
    for (const Value& message : elements(response->data))
        putFirst(message);
    m_messagesLoaded = true;
    checkViewdNews();
}

void NewsProxy::addUserMessage(const Value& message)
{
    putFirst(message);
    checkViewdNews();
}

/// One that is listed already, because its event came before the answer, moves.
void NewsProxy::putFirst(const Value& message)
{
    const auto news = make<NewsVo>();
    news->id = readMember(message, "id").to<int>();
    news->createdDate = readMember(message, "time").to<QString>();
    news->header = readMember(message, "data.title").to<QString>();
    news->content = readMember(message, "data.body").to<QString>();
    // Only the messages are searched, so news with the same id stays. A known message is erased
    // and inserted again, which leaves the count as it was.
    const auto begin = m_news->items.begin(), end = begin + m_numMessages;
    const auto known = std::ranges::find(begin, end, news->id, &NewsVo::id);
    if (known != end)
        m_news->items.erase(known);
    else
        ++m_numMessages;
    m_news->items.insert(m_news->items.begin(), news);
}

void NewsProxy::deleteUserMessage(const Value& message)
{
    const int id = readMember(message, "id").to<int>();
    const auto found = std::ranges::find_if(*m_news, [id](const auto& news) { return news->id == id; });
    if (found != m_news->end()) {
        // Compared before erasing, which invalidates the iterator. With two messages, index 1
        // lowers the count to one, while index 2 is news and leaves it.
        if (found - m_news->begin() < m_numMessages)
            --m_numMessages;
        m_news->items.erase(found);
    }
    checkViewdNews();
}

void NewsProxy::setViewedNews(const Ref<List<QString>>& ids)
{
    m_viewed = ids;
    // Before the news is there a count would be too low; onNewsLoaded() makes up for it.
    if (m_newsLoaded)
        checkViewdNews();
}

/// Tells how many are unread, as soon as the settings are known.
void NewsProxy::checkViewdNews()
{
    if (!m_viewed)
        return;
    const auto isUnread = [this](const auto& news) {
        return !news->wasRead && !m_viewed->contains(QString::number(news->id));
    };
    send(NewsDefines::INFO_VIEWED_NEWS_SET, int(std::ranges::count_if(*m_news, isUnread)));
    // The exchange stands last, so the one chance to prune is used up only when both lists are
    // loaded.
    if (m_newsLoaded && m_messagesLoaded && std::exchange(m_prunePending, false))
        cleanSavedNewsFromOldNewsEntries();
}

/// Forgets the ids of what is gone, unless all of them are: then the lists are rather not to be trusted.
void NewsProxy::cleanSavedNewsFromOldNewsEntries()
{
    const auto kept = make<List<QString>>();
    for (const QString& id : *m_viewed)
        if (std::ranges::any_of(*m_news, [&](const auto& news) { return QString::number(news->id) == id; }))
            kept->add(id);
    // With 3, 5, 9 viewed and only 5 and 9 listed, "5" and "9" are saved. If nothing was dropped,
    // nothing is sent.
    if (!kept->isEmpty() && kept->size() < m_viewed->size())
        send(UserDataDefines::CMD_SAVE_USER_SETTING,
            make<SaveSettingVO>(UserSettingsDefines::KEY_VIEWED_NEWS, kept));
}
