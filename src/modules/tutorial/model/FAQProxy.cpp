/*
 * Fetches the help topics on registration and a topic's articles when they are first wanted, and
 * tells both by notifications. showArticles() numbers each wish, then answers from m_articles or
 * sends a request whose answer comes back through setArticles(). Both ways end in tellArticles(),
 * which drops outdated wishes, and then in setCurrentArticle(), which looks for the wanted uuid
 * among the topic's articles.
 */
#include "modules/tutorial/model/FAQProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "modules/tutorial/FAQDefines.h"

void FAQProxy::loadFAQThemes()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_FAQ_TOPICS), Handler(this, &FAQProxy::setTopics));
}

void FAQProxy::setTopics(const Ref<ResponseVo>& response)
{
    // Fills the one list that faqTopics() gives out, so whoever holds it sees the topics too.
    for (const Value& record : elements(response->data)) {
        const auto topic = make<FAQTopicsVo>();
        m_mapper->mapData(topic, record);
        m_topics->add(topic);
    }
    send(FAQDefines::INFO_FAQ_TOPICS_LOADED, m_topics);
}

void FAQProxy::showArticles(const Ref<FAQTopicsVo>& topic)
{
    if (!topic)
        return;
    // Counted even if the articles are known, so that an answer still on its way for an earlier
    // topic is recognised as older.
    ++m_lastWish;
    if (m_articles.contains(topic->id))
        tellArticles(topic->id, m_lastWish);
    else
        loadFAQArticlesOfCurrentTheme(topic);
}

void FAQProxy::loadFAQArticlesOfCurrentTheme(const Ref<FAQTopicsVo>& topic)
{
    const auto parameters = make<Dict>(Dict { { "topic_id", topic->id } });
    // The topic and the number of the wish travel with the request, as m_lastWish may have grown
    // by the time the answer comes.
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_FAQ_ARTICLES, parameters),
        Handler(this, &FAQProxy::setArticles), {}, { topic, m_lastWish });
}

void FAQProxy::setArticles(const Ref<ResponseVo>& response, const Ref<FAQTopicsVo>& topic, int wish)
{
    const auto articles = make<FAQArticles>();
    for (const Value& record : elements(response->data)) {
        const auto article = make<FAQArticlesVo>();
        m_mapper->mapData(article, record);
        articles->add(article);
    }
    // An empty answer isn't kept: the topic is requested again at the next wish, and
    // tellArticles() finds null for now.
    if (!articles->isEmpty())
        m_articles.insert(topic->id, articles);
    tellArticles(topic->id, wish);
}

void FAQProxy::tellArticles(int topicId, int wish)
{
    // With topic A as wish 1 and B as wish 2, B's answer may come first and set m_shownWish to 2.
    // A's answer then stops here, since 1 < 2, but its articles are already kept for later.
    if (wish < m_shownWish)
        return;
    const auto articles = m_articles.value(topicId);
    if (articles)
        m_shownWish = wish;
    // The articles must go out before the current one: FAQUi::setFAQArticles() forgets the article
    // to scroll to, so the other order would lose it.
    send(FAQDefines::INFO_FAQ_ARTICLES_LOADED, articles);
    if (articles)
        setCurrentArticle(topicId);
}

void FAQProxy::setCurrentArticle(int topicId)
{
    // Cleared first, so an empty uuid, or one that this topic doesn't have, is told as null. The
    // wanted uuid itself stays set.
    m_currentArticle = nullptr;
    if (const auto articles = m_articles.value(topicId); articles && !m_articleUUID.isEmpty())
        for (const auto& article : *articles)
            if (!m_currentArticle && article->uuid == m_articleUUID)
                m_currentArticle = article;
    send(FAQDefines::INFO_CURRENT_ARTICLE_SET, m_currentArticle);
}

Ref<FAQTopicsVo> FAQProxy::getTopicById(int id) const
{
    // Null for an unknown id, and also while the topics haven't come yet.
    const auto found = std::ranges::find(*m_topics, id, &FAQTopicsVo::id);
    return found == m_topics->end() ? nullptr : *found;
}

Ref<FAQTopicsVo> FAQProxy::getTopicByUUID(const QString& uuid) const
{
    const auto found = std::ranges::find(*m_topics, uuid, &FAQTopicsVo::uuid);
    return found == m_topics->end() ? nullptr : *found;
}
