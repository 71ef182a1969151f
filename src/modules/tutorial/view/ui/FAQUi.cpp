/*
 * Shows the help topics in one list and the articles of a topic in another, each with a scroll
 * bar. Choosing a topic marks it and sends topicSelectedSignal; the articles come back from
 * outside through setFAQArticles(). The view remembers the article it was told to scroll to,
 * because pictures that load later move the rows. Each such change lays the list out anew and
 * scrolls again, until the player scrolls.
 */
#include "modules/tutorial/view/ui/FAQUi.h"

#include "modules/sound/SoundDefines.h"
#include "modules/tutorial/view/ui/renderer/FAQRenderers.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/components/VScrollBarUi.h"
#include "ui/components/layout/Columns.h"

namespace {

constexpr double TOPICS_WIDTH = 495, TOPICS_HEIGHT = 526;
// The height goes to both the list and its scroll bar, which have to agree on the visible part.
constexpr double ARTICLES_WIDTH = 530, ARTICLES_HEIGHT = 506;

} // namespace

// The initialisers build on each other: the clip gives the containers, m_widgets takes the parts,
// and the rows use m_clickSound. The order of the members in the class must therefore stay.
FAQUi::FAQUi()
    : m_clip(ClipLibrary::shared().make("HelpFAQPopup"))
    , m_clickSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(
          m_clip->need("header"), _("FAQ").toUpper(), _("FAQ Explain Text under headline")))
    , m_topics(m_widgets.add<ListUi>(
          m_clip->need<Container>("themeContainer"), [this] { return makeTopic(); },
          make<DynamicVLayout>(30, 10), TOPICS_WIDTH))
    , m_articles(m_widgets.add<ListUi>(
          m_clip->need<Container>("themeArticlesContainer"), [this] { return makeArticle(); },
          make<DynamicVLayout>(-1, 4), ARTICLES_WIDTH, ARTICLES_HEIGHT))
{
    m_clip->goToAndStop(1);
    m_clip->setCached(true);
    m_topics->setBehaviors({ m_marks });
    m_widgets.add<VScrollBarUi>(m_clip->need("faqTopicListScroller"), TOPICS_HEIGHT, true)->scroll(m_topics);
    m_widgets.add<VScrollBarUi>(m_clip->need("faqArticlesListScroller"), ARTICLES_HEIGHT, true)
        ->scroll(m_articles);
    // From here on the player decides what is in view; a late picture must not pull the list back
    // to the article.
    for (const char* event : { PointerEvent::WHEEL, PointerEvent::TOUCH_BEGIN })
        m_clip->on(event, this, [this] { m_currentArticle = nullptr; });
}

Ref<IRenderer> FAQUi::makeTopic()
{
    // All rows share one click sound, so a single setSounds() reaches every row.
    const auto topic = make<FAQTopicListItemRenderer>(m_clickSound);
    topic->onTopicSelected.add(this, &FAQUi::select);
    return topic;
}

Ref<IRenderer> FAQUi::makeArticle()
{
    const auto article = make<FAQArticleListItemRenderer>(m_clickSound);
    article->openLinkSignal.add(this, [this](const QString& address) { openLinkSignal.dispatch(address); });
    // A row reports a new height once its picture has been dealt with, and the rows below have to
    // move.
    article->resizeSignal.add(this, &FAQUi::layOutArticles);
    return article;
}

void FAQUi::setFAQTopics(const Ref<FAQTopics>& topics)
{
    m_topics->setData(topics);
    // Topics are set again at each opening, so the first one is chosen just once. An empty list
    // chooses nothing and leaves that to a later call.
    if (!m_activeTopic && !topics->isEmpty())
        select(topics->at(0));
}

void FAQUi::select(const Ref<FAQTopicsVo>& topic)
{
    m_activeTopic = topic;
    setPreselectedTopic(topic);
    // Sent last, when the mark is set, as known articles may come back during this call.
    topicSelectedSignal.dispatch(topic);
}

void FAQUi::setPreselectedTopic(const Ref<FAQTopicsVo>& topic)
{
    // Only moves the mark: no signal is sent and m_activeTopic stays, so the mediator can mark a
    // topic and request its articles itself.
    m_marks->setSelection(topic ? ui::Items { topic } : ui::Items());
}

void FAQUi::setFAQArticles(const Ref<FAQArticles>& articles)
{
    // The remembered article belongs to the old list. The new one starts at its top until
    // setCurrentArticle() says otherwise.
    m_currentArticle = nullptr;
    m_articles->setData(articles);
    m_articles->jumpTo(NAN, 0);
}

void FAQUi::setCurrentArticle(const Ref<FAQArticlesVo>& article)
{
    m_currentArticle = article;
    m_articles->scrollToData(article);
}

void FAQUi::layOutArticles()
{
    // The rows need their new places first, or the scroll would aim at the old ones.
    m_articles->reLayout();
    if (m_currentArticle)
        m_articles->scrollToData(m_currentArticle);
}

void FAQUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_clickSound->setSound(click);
    m_header->setSound(close);
}
