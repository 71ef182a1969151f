#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/tutorial/model/vo/FAQVos.h"
#include "runtime/mvc/Proxy.h"

/// The help pages' topics, loaded once, and the articles of those that were opened.
class FAQProxy : public Proxy {
public:
    static constexpr auto NAME = "FAQProxy";

    FAQProxy()
        : Proxy(NAME)
    {
    }

    void loadFAQThemes();
    void loadFAQArticlesOfCurrentTheme(const Ref<FAQTopicsVo>& topic);
    /// Tells the articles at once if they are known, else when they have come. No topic, no effect.
    void showArticles(const Ref<FAQTopicsVo>& topic);

    const Ref<FAQTopics>& faqTopics() const { return m_topics; }
    // None if there is none.
    Ref<FAQArticles> getFaqArticlesByFaqTopicId(int id) const { return m_articles.value(id); }
    Ref<FAQTopicsVo> getTopicById(int id) const;
    Ref<FAQTopicsVo> getTopicByUUID(const QString& uuid) const;
    Ref<FAQTopicsVo> getFirstTopic() const { return m_topics->at(0); }

    /// Empty for none.
    void setArticleUUID(const QString& uuid) { m_articleUUID = uuid; }
    /// The wanted article becomes the current one, if that topic has it.
    void setCurrentArticle(int topicId);
    const Ref<FAQArticlesVo>& currentArticle() const { return m_currentArticle; }

protected:
    void onRegister() override { loadFAQThemes(); }

private:
    void setTopics(const Ref<ResponseVo>& response);
    void setArticles(const Ref<ResponseVo>& response, const Ref<FAQTopicsVo>& topic, int wish);
    void tellArticles(int topicId, int wish);

    const Ref<ConventionMapper> m_mapper = make<ConventionMapper>();
    const Ref<FAQTopics> m_topics = make<FAQTopics>();
    QHash<int, Ref<FAQArticles>> m_articles; // by topic
    QString m_articleUUID;
    Ref<FAQArticlesVo> m_currentArticle;
    // Wishes to see a topic are counted: an answer that comes late doesn't push aside what was asked for
    // after it.
    int m_lastWish = 0;
    int m_shownWish = 0;
};
