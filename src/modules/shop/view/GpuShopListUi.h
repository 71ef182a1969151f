#pragma once

#include "runtime/gpu/Sprite.h"
#include "runtime/gpu/TouchEvent.h"
#include "runtime/time/Tween.h"
#include "ui/components/AbstractRenderer.h"
#include "ui/components/IListLayout.h"

/// Whether there is a page after and one before the shown one.
using PagingSignal = Signal<bool, bool>;

/// A renderer that knows its size without being measured.
class ISized {
public:
    virtual ~ISized() = default;
    virtual QSizeF getSize() = 0;
};

/// Shows each element of a list with a card on the GPU tree, in pages that a finger turns.
///
/// Cards get their elements when their page is next to the window: a long list opens as fast as a short one.
class GpuShopListUi : public AbstractRenderer {
public:
    using Factory = std::function<Ref<IRenderer>()>;
    using Behaviors = std::vector<Ref<IBehavior>>;

    /// The window shows one page. Without a size it shows all, and nothing scrolls.
    struct Window {
        QSizeF size;
        double pageGap = 0;
        bool isTouchable = true;
        std::optional<QSizeF> clipping = {}; // none: its size
    };

    GpuShopListUi(const Ref<Container>& container, const Factory& renderer, const Ref<IListLayout>& layout,
        const Window& window, const PagingSignal& pagingSignal = {});

    /// The position on both axes, from 0 to 1.
    Signal<double, double> scrollSignal;
    /// How much of the content lies beyond the window, and how far one element moves the position.
    Signal<double, double, double, double> contentOverflowChangeSignal;

    /// Tells that there are no other pages yet.
    void init() const { m_pagingSignal.dispatch(false, false); }

    const Behaviors& behaviors() const { return m_behaviors; }
    void setBehaviors(const Behaviors& behaviors);
    const Ref<IListLayout>& layout() const { return m_layout; }
    void setLayout(const Ref<IListLayout>& layout);
    void reLayout();

    /// Of what is seen. Pages stay as large as they were made.
    double width() const;
    double height() const;
    void setWidth(double width);
    void setHeight(double height);

    QPointF scrollPosition() const { return m_position; }
    QPointF scrollStep() const;
    QPointF contentSize() const;
    QPointF contentOverflow() const;
    /// A NaN keeps that axis. Unbounded positions may lie outside 0 to 1.
    void scrollTo(double x, double y, double milliseconds = 0, bool isUnbounded = false);

    void setEnabledMouseInteraction(bool on);
    /// Whether another number of elements takes the list back to its first page. On by default.
    void setAutoReset(bool on) { m_autoReset = on; }
    /// Whether the first card shows the last element.
    void setReverse(bool on) { m_reverse = on; }

    void dispose() override;

protected:
    void render(const Value& items) override;

private:
    struct Cell {
        Ref<IRenderer> renderer;
        Value item;
        bool isDue = false; // the renderer hasn't got the item yet
    };

    bool hasWindow() const { return !m_window.size.isEmpty(); }
    /// By which the pages scroll.
    double range() const { return (m_pages - 1) * (m_window.size.width() + m_window.pageGap); }
    double cardWidth() const;
    Renderers renderers() const;
    void fill(Cell& cell);
    void countPages();
    void hideOffscreenContent();
    void updateOverflow();
    void tellPages(double page) const;

    void touched(gpu::TouchEvent& event);
    void begin(const gpu::Touch& touch);
    void drag(const gpu::Touch& touch);
    void end();

    Ref<Container> m_container;
    const Factory m_renderer;
    Ref<IListLayout> m_layout;
    Window m_window;
    const PagingSignal m_pagingSignal;
    Behaviors m_behaviors;
    bool m_autoReset = true;
    bool m_reverse = false;

    Ref<Container> m_content = make<gpu::Sprite>(); // moves behind the window
    Ref<Node> m_scrollReceiver; // takes touches where no card is
    std::vector<Cell> m_cells; // never fewer than before
    int m_count = 0; // of the cells that are shown
    int m_pages = 1;
    QPointF m_position;
    Ref<Tween> m_scrollTween;
    bool m_locked = false; // while it tells of its position

    std::optional<int> m_finger; // that is down
    bool m_dragging = false;
    QPointF m_touchStart;
    double m_lastX = 0;
    double m_lastTouchTime = 0; // ms
    double m_rollSpeed = 0; // the smoothed step of the position
};
