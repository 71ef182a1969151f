/*
 * Shows a list with pooled cards and scrolls it page by page. Rendering only notes which item each
 * card is due; hideOffscreenContent hands the items over once a card comes near the window. The
 * scroll position runs from 0 to 1 on each axis, and pages are worked out from it and m_pages. A
 * touch goes from press through startDrag and drag to release, which settles on a whole page and
 * reports through the paging signal whether there are neighbours.
 */
#include "modules/shop/view/GpuShopListUi.h"

#include "runtime/core/List.h"
#include "runtime/core/Reading.h"
#include "runtime/gpu/Quad.h"
#include "runtime/time/Clock.h"

GpuShopListUi::GpuShopListUi(const Ref<Container>& container, const Factory& renderer,
    const Ref<IListLayout>& layout, const Window& window, const PagingSignal& pagingSignal)
    : ScrollingList(container, make<gpu::Sprite>(), renderer, layout)
    , m_pageSize(window.size)
    , m_pageGap(window.pageGap)
    , m_pagingSignal(pagingSignal)
{
    // Without a size m_window stays none: nothing is clipped, there is one page, and all cards are
    // filled at once.
    if (window.size.isEmpty())
        return;
    m_window = window.size;
    container->setClipRect(QRectF(QPointF(), window.clipping.value_or(window.size)));
    setEnabledMouseInteraction(window.isTouchable);
}

// The cards

void GpuShopListUi::render(const Value& value)
{
    std::vector<Value> items = elements(value);
    if (m_reverse)
        std::ranges::reverse(items);
    const int count = int(items.size());
    // Another number of items makes the old position meaningless, so the list starts at its
    // beginning again.
    if (m_autoReset && count != m_count)
        scrollTo(0, 0);
    m_count = count;

    growPool(count);
    m_due.assign(items.begin(), items.end());
    // The pool may be larger than the list. With 10 cards and 6 items the last 4 have nothing due,
    // and leave the tree below.
    m_due.resize(m_pool.size());
    for (size_t i = 0; i < m_pool.size(); ++i) {
        const auto view = m_pool[i]->displayObject();
        if (m_due[i] && !view->parent())
            m_content->add(view);
        else if (!m_due[i] && view->parent()) {
            for (const auto& behavior : m_behaviors)
                behavior->removeFrom(m_pool[i]);
            view->removeFromParent();
        }
    }
    // The order matters: pages are counted from the laid out content, the overflow is corrected
    // next, and visibility is judged by the resulting places.
    m_layout->render(m_pool, count);
    countPages();
    updateOverflow();
    hideOffscreenContent();
    tellPages(roundHalfUp(m_position.x() * (m_pages - 1)));
}

void GpuShopListUi::fill(int index)
{
    // Taking the item out marks the card as filled, so it gets its data once per render. The
    // caller must have checked that an item is due.
    const Value item = *std::exchange(m_due[index], std::nullopt);
    m_pool[index]->setData(item);
    for (const auto& behavior : m_behaviors)
        behavior->applyTo(m_pool[index]);
}

void GpuShopListUi::setBehaviors(const Behaviors& behaviors)
{
    if (behaviors == m_behaviors)
        return;
    const Behaviors before = std::exchange(m_behaviors, behaviors);
    for (size_t i = 0; i < m_pool.size(); ++i) {
        for (const auto& behavior : before)
            behavior->removeFrom(m_pool[i]);
        // Cards that still wait for their item get the new behaviors in fill.
        if (!m_due[i] && m_pool[i]->displayObject()->parent())
            for (const auto& behavior : behaviors)
                behavior->applyTo(m_pool[i]);
    }
}

void GpuShopListUi::reLayout() { m_layout->render(m_pool, m_count); }

/// A page holds whole columns of the grid.
void GpuShopListUi::countPages()
{
    // Three columns have only two gaps between them, so one gap is added to the page. A page of
    // 300 with gaps of 10 and cards of 90 holds 310 / 100, that is 3 columns. Content 650 wide
    // then makes 3 pages.
    const int columns = std::max(1, int((m_pageSize.width() + m_pageGap) / (cardWidth() + m_pageGap)));
    const double columnsWidth = columns * (cardWidth() + m_pageGap);
    const double contentWidth = m_count ? contentSize().x() : 0;
    m_pages = m_window ? int(std::ceil(contentWidth / columnsWidth)) : 1;
}

double GpuShopListUi::cardWidth() const
{
    // The layout's own size comes first, then what the renderer says of itself; measuring the
    // first card is the last resort.
    if (const auto size = m_layout->getElementSize())
        return size->x();
    if (m_pool.empty())
        return 0;
    const auto sized = m_pool.front().as<ISized>();
    return sized ? sized->getSize().width() : m_pool.front()->displayObject()->width();
}

void GpuShopListUi::hideOffscreenContent()
{
    const double page = m_pageSize.width(), width = cardWidth();
    for (int i = 0; i < m_count; ++i) {
        const auto view = m_pool[i]->displayObject();
        const double left = view->x() + m_content->x(), right = left + width;
        // Margin 0 asks whether the card is seen, a margin of one page whether it is next to the
        // window. With a page of 300, a card at 500 is hidden but already filled.
        const auto isWithin = [&](double margin) { return left < page + margin && right > -margin; };
        view->setVisible(!m_window || isWithin(0));
        if (m_due[i] && (!m_window || isWithin(page)))
            fill(i);
    }
}

// Sizes

double GpuShopListUi::width() const
{
    const auto clip = m_container->clipRect();
    return clip ? clip->width() : m_container->width();
}

double GpuShopListUi::height() const
{
    const auto clip = m_container->clipRect();
    return clip ? clip->height() : m_container->height();
}

void GpuShopListUi::setWidth(double width) { m_container->setClipRect(QRectF(0, 0, width, height())); }
void GpuShopListUi::setHeight(double height) { m_container->setClipRect(QRectF(0, 0, width(), height)); }

void GpuShopListUi::updateOverflow()
{
    if (!m_window)
        return;
    tellOverflow();
    // NaN keeps both positions, but the offset is worked out anew from the present overflow. A
    // list at its lower end thus stays there when its height changes.
    if (contentOverflow().y() < 0 || m_position.y() == 1)
        scrollTo(NAN, NAN);
}

// Turning pages

void GpuShopListUi::scrollTo(double x, double y, double milliseconds, bool isUnbounded)
{
    if (m_locked)
        return;
    const auto move = [&](double position, double to) {
        return std::isnan(to) ? position : isUnbounded ? to : std::clamp(to, 0., 1.);
    };
    m_position = { move(m_position.x(), x), move(m_position.y(), y) };
    // An empty list has 0 pages and so a negative range, which counts as 0 here. Three pages of
    // 300 with gaps of 10 have a range of 620: position 0.5 moves the content to -310, the second
    // page.
    moveContent(
        { -std::max(0., range()) * m_position.x(), -std::max(0., contentOverflow().y()) * m_position.y() },
        milliseconds / 1000);
}

void GpuShopListUi::tellPages(double page) const { m_pagingSignal.dispatch(m_pages - 1 > page, page > 0); }

void GpuShopListUi::setEnabledMouseInteraction(bool on)
{
    // Taking the listener off first keeps repeated calls from adding it twice. A drag that is cut
    // short must give the cards their touches back.
    m_container->off(gpu::TouchEvent::TOUCH, this, &GpuShopListUi::touched);
    if (std::exchange(m_hold, nullptr))
        m_content->setTouchable(true);
    if (m_scrollReceiver)
        m_scrollReceiver->removeFromParent();
    m_scrollReceiver = nullptr;
    if (!on || !m_window)
        return;
    m_scrollReceiver = make<gpu::Quad>(m_window->width(), m_window->height());
    m_scrollReceiver->setAlpha(0);
    // At the bottom of the container it lies beneath the cards and doesn't take their touches.
    m_container->insert(m_scrollReceiver, 0);
    m_container->on(gpu::TouchEvent::TOUCH, this, &GpuShopListUi::touched);
}

/// One finger turns pages; others don't count until it has left.
void GpuShopListUi::touched(gpu::TouchEvent& event)
{
    for (const gpu::Touch& touch : event.touchesOn(*m_container))
        if (touch.phase == gpu::Touch::Phase::Began && (!m_hold || m_hold->finger() == touch.id))
            press(touch);
}

void GpuShopListUi::press(const gpu::Touch& touch)
{
    constexpr double TREMBLE = 40;
    m_hold = make<Hold>(m_container, touch,
        Hold::Told { .start = { this, &GpuShopListUi::startDrag },
            .move = { this, &GpuShopListUi::drag },
            .end = { this, &GpuShopListUi::release },
            .tremble = TREMBLE });
    // A hold that is replaced in the middle of a drag may have left the content untouchable.
    m_content->setTouchable(true);
    m_lastX = touch.locationIn(*m_container).x();
    m_lastTouchTime = Clock::get().now();
    m_rollSpeed = 0;
    hideOffscreenContent();
}

void GpuShopListUi::startDrag()
{
    m_content->setTouchable(false); // what was touched isn't tapped any more
    // The position already holds the target of a running movement, so it is read back from where
    // the content really is. At -155 with a range of 620 it becomes 0.25, and the drag goes on
    // without a jump.
    if (range() > 0) // a page may still have been on its way
        m_position.setX(-m_content->x() / range());
}

void GpuShopListUi::drag()
{
    // With a single page the range is 0, and the step below would divide by it.
    if (m_pages < 2)
        return;
    const double x = m_container->toLocal(m_hold->position()).x();
    const double step = -(x - m_lastX) / range();
    const double now = Clock::get().now(), passed = now - m_lastTouchTime;
    // The longer the pause, the more the new step counts: after 16 ms its weight is 0.94, after 1
    // ms it is 0. Shorter pauses leave the speed alone.
    if (passed >= 1)
        m_rollSpeed += (step - m_rollSpeed) * (1 - 1 / passed);
    m_lastTouchTime = now;
    m_lastX = x;
    scrollTo(m_position.x() + step, NAN);
}

void GpuShopListUi::turnPage(int way)
{
    if (m_content->pointerChildren()) // else a finger is dragging
        settle(roundHalfUp(m_position.x() * (m_pages - 1)) + way);
}

/// Goes on to the page that the movement points at, at most one further.
void GpuShopListUi::release()
{
    constexpr double ROLL = 60;
    if (!std::exchange(m_hold, nullptr))
        return;
    m_content->setTouchable(true);
    const int last = m_pages - 1;
    const double current = roundHalfUp(m_position.x() * last);
    // On 3 pages, position 0.3 is nearest to page 1. A speed of 0.01 adds 0.6, and 0.9 * 2 rounds
    // to page 2, so a short flick is enough to turn the page.
    const double target = roundHalfUp((m_position.x() + m_rollSpeed * ROLL) * last);
    settle(std::clamp(target, current - 1, current + 1));
}

/// Scrolls to a page, or to the nearest that there is.
void GpuShopListUi::settle(double page)
{
    constexpr double DURATION = 1000;
    const int last = std::max(0, m_pages - 1);
    page = std::clamp(page, 0., double(last));
    // With only one page there is nothing to divide by, and the position is 0.
    scrollTo(last ? page / last : 0, NAN, DURATION);
    tellPages(page);
}

void GpuShopListUi::dispose()
{
    if (!m_container)
        return;
    // The member is const, so its listeners are removed through a copy.
    auto paging = m_pagingSignal; // the view's own, shared with it
    paging.removeAll();
    m_container->off(this);
    m_hold = nullptr;
    ScrollingList::dispose();
}
