#pragma once

#include "common/ui/behaviors/Selection.h"
#include "common/ui/components/PopupHeaderUi.h"
#include "modules/tutorial/model/vo/FAQVos.h"
#include "ui/components/ListUi.h"

/// The help pages: topics, and the articles of one of them.
class FAQUi : public Object {
public:
    FAQUi();

    Signal<Ref<FAQTopicsVo>> topicSelectedSignal;
    Signal<QString> openLinkSignal; // the address
    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }

    /// Chooses the first one if none was chosen yet.
    void setFAQTopics(const Ref<FAQTopics>& topics);
    void setFAQArticles(const Ref<FAQArticles>& articles);
    /// Marks a topic alone; none for no mark.
    void setPreselectedTopic(const Ref<FAQTopicsVo>& topic);
    /// Scrolls to it, and again when pictures above it have come.
    void setCurrentArticle(const Ref<FAQArticlesVo>& article);

    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);
    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    Ref<IRenderer> makeTopic();
    Ref<IRenderer> makeArticle();
    void select(const Ref<FAQTopicsVo>& topic);
    void layOutArticles();

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_clickSound;
    const Ref<PopupHeaderUi> m_header;
    const Ref<HighlightBehavior> m_marks = make<HighlightBehavior>();
    const Ref<ListUi> m_topics, m_articles;
    Ref<FAQTopicsVo> m_activeTopic;
    Ref<FAQArticlesVo> m_currentArticle; // until the player scrolls
};
