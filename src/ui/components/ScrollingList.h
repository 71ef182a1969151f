#pragma once

#include "runtime/time/Tween.h"
#include "ui/components/AbstractRenderer.h"
#include "ui/components/Hold.h"
#include "ui/components/IListLayout.h"

/// What the lists of both display trees have in common: renderers that are used again for later data, a
/// layout that places them on a content, and a window behind which that content moves.
class ScrollingList : public AbstractRenderer {
public:
    /// Makes a renderer: a function, or `make<SomeRenderer>`.
    using Factory = std::function<Ref<IRenderer>()>;
    using Behaviors = std::vector<Ref<IBehavior>>;

    /// The position on both axes, from 0 to 1.
    Signal<double, double> scrollSignal;
    /// How much of the content lies beyond the window, and how far one element moves the position.
    Signal<double, double, double, double> contentOverflowChangeSignal;

    /// Whether another number of elements takes the list back to its start. On by default.
    void setAutoReset(bool on) { m_autoReset = on; }
    /// Whether the first renderer shows the last element.
    void setReverse(bool on) { m_reverse = on; }

    const Behaviors& behaviors() const { return m_behaviors; }
    const Ref<IListLayout>& layout() const { return m_layout; }
    void setLayout(const Ref<IListLayout>& layout);
    virtual void reLayout() = 0;

    virtual QPointF contentSize() const;
    QPointF contentOverflow() const;
    QPointF scrollPosition() const { return m_position; }
    QPointF scrollStep() const;

    void dispose() override;

protected:
    ScrollingList(const Ref<Container>& container, const Ref<Container>& content, const Factory& renderer,
        const Ref<IListLayout>& layout);

    /// So that there is a renderer for each of so many elements.
    void growPool(int count);
    /// For what lies outside the window.
    virtual void hideOffscreenContent() = 0;
    void tellOverflow() const;
    /// Takes the content there, at once or in so many seconds, and tells the position.
    void moveContent(QPointF place, double seconds);

    Ref<Container> m_container;
    Ref<Container> m_content;
    Ref<IListLayout> m_layout;
    Behaviors m_behaviors;
    Renderers m_pool; // never fewer than before
    int m_count = 0; // of those that are shown
    std::optional<QSizeF> m_window; // none: all is seen, and nothing scrolls
    QPointF m_position;
    bool m_locked = false; // while it tells of its position, so that a scroll bar's echo has no effect
    bool m_autoReset = true;
    bool m_reverse = false;

private:
    Factory m_renderer;
    Ref<Tween> m_scrollTween;
};
