#pragma once

#include "runtime/gpu/Sprite.h"
#include "ui/components/ScrollingList.h"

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
class GpuShopListUi : public ScrollingList {
public:
    /// The window shows one page. Without a size it shows all, and nothing scrolls.
    struct Window {
        QSizeF size;
        double pageGap = 0;
        bool isTouchable = true;
        std::optional<QSizeF> clipping = {}; // none: its size
    };

    GpuShopListUi(const Ref<Container>& container, const Factory& renderer, const Ref<IListLayout>& layout,
        const Window& window, const PagingSignal& pagingSignal = {});

    /// Tells that there are no other pages yet.
    void init() const { m_pagingSignal.dispatch(false, false); }

    void setBehaviors(const Behaviors& behaviors);
    void reLayout() override;

    /// Of what is seen. Pages stay as large as they were made.
    double width() const;
    double height() const;
    void setWidth(double width);
    void setHeight(double height);

    /// A NaN keeps that axis. Unbounded positions may lie outside 0 to 1.
    void scrollTo(double x, double y, double milliseconds = 0, bool isUnbounded = false);

    void setEnabledMouseInteraction(bool on);
    /// To the page after (1) or before (-1) the shown one.
    void turnPage(int way);
    void dispose() override;

protected:
    void render(const Value& items) override;

private:
    /// By which the pages scroll.
    double range() const { return (m_pages - 1) * (m_pageSize.width() + m_pageGap); }
    double cardWidth() const;
    void fill(int index);
    void countPages();
    void hideOffscreenContent() override;
    void updateOverflow();
    void tellPages(double page) const;

    void touched(gpu::TouchEvent& event);
    void press(const gpu::Touch& touch);
    void startDrag();
    void drag();
    void release();
    void settle(double page);

    const QSizeF m_pageSize;
    const double m_pageGap;
    const PagingSignal m_pagingSignal;
    Ref<Node> m_scrollReceiver; // takes touches where no card is
    std::vector<std::optional<Value>> m_due; // the items that the renderers haven't got yet
    int m_pages = 1;

    Ref<Hold> m_hold; // while a finger is down
    double m_lastX = 0;
    double m_lastTouchTime = 0; // ms
    double m_rollSpeed = 0; // the smoothed step of the position
};
