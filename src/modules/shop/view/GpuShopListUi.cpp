#include "modules/shop/view/GpuShopListUi.h"

#include "runtime/core/List.h"
#include "runtime/core/Reading.h"
#include "runtime/gpu/Quad.h"
#include "runtime/time/Clock.h"

#include <QScopedValueRollback>

GpuShopListUi::GpuShopListUi(const Ref<Container>& container, const Factory& renderer,
    const Ref<IListLayout>& layout, const Window& window, const PagingSignal& pagingSignal)
    : AbstractRenderer(container)
    , m_container(container)
    , m_renderer(renderer)
    , m_layout(layout)
    , m_window(window)
    , m_pagingSignal(pagingSignal)
{
    container->add(m_content);
    if (!hasWindow())
        return;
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
    if (m_autoReset && count != m_count)
        scrollTo(0, 0);
    m_count = count;

    while (int(m_cells.size()) < count)
        m_cells.push_back({ m_renderer() });
    for (int i = 0; i < int(m_cells.size()); ++i) {
        Cell& cell = m_cells[i];
        cell.isDue = i < count;
        cell.item = cell.isDue ? items[i] : Value();
        const auto view = cell.renderer->displayObject();
        if (cell.isDue && !view->parent())
            m_content->add(view);
        else if (!cell.isDue && view->parent()) {
            for (const auto& behavior : m_behaviors)
                behavior->removeFrom(cell.renderer);
            view->removeFromParent();
        }
    }
    m_layout->render(renderers(), count);
    countPages();
    updateOverflow();
    hideOffscreenContent();
    tellPages(roundHalfUp(m_position.x() * (m_pages - 1)));
}

Renderers GpuShopListUi::renderers() const
{
    Renderers all;
    for (const Cell& cell : m_cells)
        all.push_back(cell.renderer);
    return all;
}

void GpuShopListUi::fill(Cell& cell)
{
    cell.isDue = false;
    cell.renderer->setData(cell.item);
    for (const auto& behavior : m_behaviors)
        behavior->applyTo(cell.renderer);
}

void GpuShopListUi::setBehaviors(const Behaviors& behaviors)
{
    if (behaviors == m_behaviors)
        return;
    const Behaviors before = std::exchange(m_behaviors, behaviors);
    for (const Cell& cell : m_cells) {
        for (const auto& behavior : before)
            behavior->removeFrom(cell.renderer);
        if (!cell.isDue && cell.renderer->displayObject()->parent())
            for (const auto& behavior : behaviors)
                behavior->applyTo(cell.renderer);
    }
}

void GpuShopListUi::setLayout(const Ref<IListLayout>& layout)
{
    m_layout = layout;
    reLayout();
}

void GpuShopListUi::reLayout() { m_layout->render(renderers(), m_count); }

/// A page holds whole columns of the grid.
void GpuShopListUi::countPages()
{
    const double gap = m_window.pageGap, width = m_window.size.width();
    const int columns = std::max(1, int((width + gap) / (cardWidth() + gap)));
    const double columnsWidth = columns * (cardWidth() + gap);
    const double contentWidth = m_count ? contentSize().x() : 0;
    m_pages = hasWindow() ? int(std::ceil(contentWidth / columnsWidth)) : 1;
}

double GpuShopListUi::cardWidth() const
{
    if (const auto size = m_layout->getElementSize())
        return size->x();
    if (m_cells.empty())
        return 0;
    const auto sized = m_cells.front().renderer.as<ISized>();
    return sized ? sized->getSize().width() : m_cells.front().renderer->displayObject()->width();
}

void GpuShopListUi::hideOffscreenContent()
{
    const double page = m_window.size.width(), width = cardWidth();
    for (int i = 0; i < m_count; ++i) {
        Cell& cell = m_cells[i];
        const auto view = cell.renderer->displayObject();
        const double left = view->x() + m_content->x(), right = left + width;
        const auto isWithin = [&](double margin) { return left < page + margin && right > -margin; };
        view->setVisible(!hasWindow() || isWithin(0));
        if (cell.isDue && (!hasWindow() || isWithin(page)))
            fill(cell);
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

QPointF GpuShopListUi::contentSize() const
{
    return m_layout->getContentSize().value_or(QPointF(m_content->width(), m_content->height()));
}

QPointF GpuShopListUi::contentOverflow() const
{
    if (!hasWindow())
        return {};
    return contentSize() - QPointF(m_window.size.width(), m_window.size.height());
}

QPointF GpuShopListUi::scrollStep() const
{
    if (!hasWindow())
        return {};
    if (m_cells.empty())
        return { 1, 1 };
    const auto view = m_cells.front().renderer->displayObject();
    const QPointF cell = m_layout->getElementSize().value_or(QPointF(view->width(), view->height()));
    const QPointF overflow = contentOverflow();
    return { cell.x() / overflow.x(), cell.y() / overflow.y() };
}

void GpuShopListUi::updateOverflow()
{
    if (!hasWindow())
        return;
    const QPointF overflow = contentOverflow(), step = scrollStep();
    contentOverflowChangeSignal.dispatch(overflow.x(), overflow.y(), step.x(), step.y());
    if (overflow.y() < 0 || m_position.y() == 1)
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
    if (hasWindow()) {
        const double contentX = -std::max(0., range()) * m_position.x();
        const double contentY = -std::max(0., contentOverflow().y()) * m_position.y();
        if (m_scrollTween)
            m_scrollTween->stop();
        if (milliseconds > 0)
            m_scrollTween
                = Tween::to(m_content, milliseconds / 1000, { { "x", contentX }, { "y", contentY } },
                    { .onStep = { this, &GpuShopListUi::hideOffscreenContent } });
        else
            m_content->setPosition(contentX, contentY);
    }
    hideOffscreenContent();
    const QScopedValueRollback lock(m_locked, true);
    scrollSignal.dispatch(m_position.x(), m_position.y());
}

void GpuShopListUi::tellPages(double page) const { m_pagingSignal.dispatch(m_pages - 1 > page, page > 0); }

void GpuShopListUi::setEnabledMouseInteraction(bool on)
{
    m_container->off(gpu::TouchEvent::TOUCH, this, &GpuShopListUi::touched);
    if (m_scrollReceiver)
        m_scrollReceiver->removeFromParent();
    m_scrollReceiver = nullptr;
    if (!on || !hasWindow())
        return;
    m_scrollReceiver = make<gpu::Quad>(m_window.size.width(), m_window.size.height());
    m_scrollReceiver->setAlpha(0);
    m_container->insert(m_scrollReceiver, 0);
    m_container->on(gpu::TouchEvent::TOUCH, this, &GpuShopListUi::touched);
}

/// One finger turns pages; others don't count until it has left.
void GpuShopListUi::touched(gpu::TouchEvent& event)
{
    using Phase = gpu::Touch::Phase;
    const auto touches = event.touchesOn(*m_container);
    const auto known
        = std::ranges::find(touches, m_finger, [](const auto& touch) { return std::optional(touch.id); });
    const auto touch = m_finger && known != touches.end() ? known : touches.begin();
    if (touch == touches.end())
        return;
    if (touch->phase == Phase::Began)
        return begin(*touch);
    if (m_finger != touch->id || touch->phase == Phase::Stationary)
        return;
    drag(*touch);
    if (touch->phase == Phase::Ended)
        end();
    else if (m_dragging)
        event.stopPropagation();
}

void GpuShopListUi::begin(const gpu::Touch& touch)
{
    m_finger = touch.id;
    m_dragging = false;
    m_content->setTouchable(true);
    m_touchStart = touch.locationIn(*m_container);
    m_lastX = m_touchStart.x();
    m_lastTouchTime = Clock::get().now();
    m_rollSpeed = 0;
    hideOffscreenContent();
}

void GpuShopListUi::drag(const gpu::Touch& touch)
{
    constexpr double TREMBLE = 40;
    const QPointF point = touch.locationIn(*m_container), way = point - m_touchStart;
    if (!m_dragging) {
        if (std::hypot(way.x(), way.y()) <= TREMBLE)
            return;
        m_dragging = true;
        m_content->setTouchable(false); // what was touched isn't tapped any more
        if (range() > 0) // a page may still have been on its way
            m_position.setX(-m_content->x() / range());
    }
    if (m_pages < 2)
        return;
    const double step = -(point.x() - m_lastX) / range();
    const double now = Clock::get().now(), passed = now - m_lastTouchTime;
    if (passed >= 1)
        m_rollSpeed += (step - m_rollSpeed) * (1 - 1 / passed);
    m_lastTouchTime = now;
    m_lastX = point.x();
    scrollTo(m_position.x() + step, NAN);
}

/// Goes on to the page that the movement points at, at most one further.
void GpuShopListUi::end()
{
    constexpr double ROLL = 60, DURATION = 1000;
    const int last = m_pages - 1;
    m_finger.reset();
    m_dragging = false;
    m_content->setTouchable(true);
    if (last < 1) {
        scrollTo(NAN, NAN, DURATION);
        return tellPages(0);
    }
    const double current = roundHalfUp(m_position.x() * last);
    const double target = std::clamp(
        double(roundHalfUp((m_position.x() + m_rollSpeed * ROLL) * last)), current - 1, current + 1);
    scrollTo(target / last, NAN, DURATION);
    tellPages(target);
}

void GpuShopListUi::dispose()
{
    if (!m_container)
        return;
    auto paging = m_pagingSignal; // the view's own, shared with it
    paging.removeAll();
    m_container->off(this);
    if (m_scrollTween)
        m_scrollTween->stop();
    setBehaviors({});
    for (const Cell& cell : m_cells)
        cell.renderer->dispose();
    m_cells.clear();
    m_count = 0;
    m_content->removeAll();
    scrollSignal.removeAll();
    contentOverflowChangeSignal.removeAll();
    m_container = nullptr;
    AbstractRenderer::dispose();
}
