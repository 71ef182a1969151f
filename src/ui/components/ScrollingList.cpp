/*
 * Holds what scrolling lists share: the renderer pool, the sizes that scrolling is reckoned from,
 * and the movement of the content. A derived list works out a place and hands it to moveContent(),
 * which sets or glides the content, has the derived class hide what lies outside and then tells
 * listeners the position. Sizes come from the layout if it knows them, otherwise from the nodes.
 */
#include "ui/components/ScrollingList.h"

#include <QScopedValueRollback>

ScrollingList::ScrollingList(const Ref<Container>& container, const Ref<Container>& content,
    const Factory& renderer, const Ref<IListLayout>& layout)
    : AbstractRenderer(container)
    , m_container(container)
    , m_content(content)
    , m_layout(layout)
    , m_renderer(renderer)
{
    container->add(content);
}

void ScrollingList::growPool(int count)
{
    while (int(m_pool.size()) < count)
        m_pool.push_back(m_renderer());
}

void ScrollingList::setLayout(const Ref<IListLayout>& layout)
{
    m_layout = layout;
    reLayout();
}

QPointF ScrollingList::contentSize() const
{
    try {
        if (const auto size = m_layout ? m_layout->getContentSize() : std::nullopt)
            return *size;
    } catch (const Error&) {
        // Some layouts can't tell before anything is shown.
    }
    return { m_content->width(), m_content->height() };
}

QPointF ScrollingList::contentOverflow() const
{
    return m_window ? contentSize() - QPointF(m_window->width(), m_window->height()) : QPointF();
}

QPointF ScrollingList::scrollStep() const
{
    if (!m_window)
        return {};
    if (m_pool.empty())
        return { 1, 1 };
    const auto known = m_layout ? m_layout->getElementSize() : std::nullopt;
    const Node& first = *m_pool.front()->displayObject();
    const QPointF size = known ? *known : QPointF(first.width(), first.height());
    const QPointF overflow = contentOverflow();
    // The share of the position that one element takes: 50 high with an overflow of 200 gives
    // 0.25. It is of use only while the overflow is above 0, so callers check that first.
    return { size.x() / overflow.x(), size.y() / overflow.y() };
}

void ScrollingList::tellOverflow() const
{
    const QPointF overflow = contentOverflow(), step = scrollStep();
    contentOverflowChangeSignal.dispatch(overflow.x(), overflow.y(), step.x(), step.y());
}

void ScrollingList::moveContent(QPointF place, double seconds)
{
    if (m_window) {
        // An earlier glide would go on pulling the content to its old goal.
        if (m_scrollTween)
            m_scrollTween->stop();
        if (seconds > 0)
            m_scrollTween = Tween::to(m_content, seconds, { { "x", place.x() }, { "y", place.y() } },
                { .onStep = { this, &ScrollingList::hideOffscreenContent } });
        else
            m_content->setPosition(place.x(), place.y());
    }
    hideOffscreenContent();
    // A listener may let go of the last reference to the list. Locals end in reverse order, so the
    // lock is undone before this reference can free the object that holds it.
    const Ref<ScrollingList> alive(this);
    const QScopedValueRollback lock(m_locked, true);
    scrollSignal.dispatch(m_position.x(), m_position.y());
}

void ScrollingList::dispose()
{
    if (!m_container)
        return;
    if (m_scrollTween)
        m_scrollTween->stop();
    // The pool is emptied first, so that whatever the calls below set off finds no renderer half
    // disposed. Behaviors leave before the renderer is disposed, because it has no display object
    // afterwards.
    const Renderers pool = std::exchange(m_pool, {});
    for (const auto& renderer : pool) {
        for (const auto& behavior : m_behaviors)
            behavior->removeFrom(renderer);
        renderer->dispose();
    }
    m_content->removeAll();
    scrollSignal.removeAll();
    contentOverflowChangeSignal.removeAll();
    m_behaviors.clear();
    m_count = 0;
    m_renderer = nullptr;
    m_layout = nullptr;
    m_scrollTween = nullptr;
    m_content = nullptr;
    // A null container marks the list as disposed and makes a second call return at once.
    m_container = nullptr;
    AbstractRenderer::dispose();
}
