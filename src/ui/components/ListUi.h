#pragma once

#include "runtime/display/Sprite.h"
#include "runtime/input/PointerEvent.h"
#include "runtime/time/Tween.h"
#include "ui/components/AbstractRenderer.h"
#include "ui/components/IListLayout.h"

/// Shows each element of a list with a renderer of its own. Renderers are made when they are first needed and
/// used again for later data.
///
/// With a width and a height it is a window on its content, scrolled by wheel, by dragging, by calls and by a
/// bar: `bar->scroll(list)`.
class ListUi : public AbstractRenderer {
public:
    /// Makes a renderer: a function, or `make<SomeRenderer>`.
    using Factory = std::function<Ref<IRenderer>()>;
    using Behaviors = std::vector<Ref<IBehavior>>;

    ListUi(const Ref<Container>& container, const Factory& renderer, const Ref<IListLayout>& layout,
        double width = -1, double height = -1, bool enableMouseInteraction = true);

    /// The position on both axes, from 0 to 1.
    Signal<double, double> scrollSignal;
    /// How much of the content lies beyond the window, and how far one element moves the position.
    Signal<double, double, double, double> contentOverflowChangeSignal;

    /// Whether another number of elements takes the list back to its start. On by default.
    void setAutoReset(bool on) { m_autoReset = on; }
    /// Whether others are kept from hearing the wheel that scrolled the list.
    void setConsumeScrollEvent(bool on) { m_consumeScrollEvent = on; }
    /// Whether the first renderer shows the last element.
    void setReverse(bool on) { m_reverse = on; }
    /// Whether the player can scroll, until the list comes onto the stage anew.
    void setEnabledMouseInteraction(bool on);

    const Behaviors& behaviors() const { return m_behaviors; }
    void setBehaviors(const Behaviors& behaviors);
    const Ref<IListLayout>& layout() const { return m_layout; }
    void setLayout(const Ref<IListLayout>& layout);
    void reLayout();

    /// Of the window; of all that is shown if the list has none. Only a window can be resized.
    double width() const;
    double height() const;
    void setWidth(double width);
    void setHeight(double height);
    QPointF contentSize() const;
    QPointF contentOverflow() const;

    QPointF scrollPosition() const { return m_position; }
    QPointF scrollStep() const;
    /// Glides to a position from 0 to 1. A NaN keeps that axis.
    void scrollTo(double x, double y);
    void jumpTo(double x, double y);
    /// Glides until the item can be seen, also if it is shown by a list within this one.
    void scrollToData(const Value& item);

    ItemPosition tryGetPosOf(const Value& item) override;
    /// Where the layout has put an item of this list itself.
    std::optional<QPointF> getPositionOf(const Value& item) const;

    void dispose() override;

protected:
    void render(const Value& items) override;

private:
    /// What is known of a renderer's place, so that scrolling needn't measure it again.
    struct Extent {
        uint64_t revision = 0;
        double scale = NAN;
        double rotation = 0;
        double top = 0;
        double height = 0;
        bool isHidden = false; // by the list, because it lies outside the window
    };

    const Ref<Container>& container() const { return m_container; }
    bool isShown(const IRenderer& renderer) const { return renderer.displayObject()->parent() == m_content; }
    void place();
    void updateOverflow();
    void resize(QSizeF size);
    void scroll(double x, double y, bool glides);
    void scrollToRenderer(int index, QPointF offset);
    void cull();
    /// False if nothing has changed since the last time.
    bool measureExtents();
    bool isOutside(const Extent& extent) const;
    std::vector<int> findInside() const;
    void setHidden(int index, bool isHidden);

    void turnWheel(PointerEvent& event);
    void press(PointerEvent& event);
    void move(PointerEvent& event);
    void release(PointerEvent& event);
    void endDrag();
    void leaveStage();
    void returnToStage();

    Ref<Container> m_container;
    Factory m_renderer;
    Ref<IListLayout> m_layout;
    Behaviors m_behaviors;
    Renderers m_pool;
    int m_count = 0; // of the elements shown
    int m_numElements = 0; // when the list went back to its start last
    bool m_autoReset = true;
    bool m_consumeScrollEvent = false;
    bool m_reverse = false;

    Ref<Container> m_content; // moves below the window
    Ref<Shape> m_scrollReceiver; // takes presses and the wheel where no renderer is
    std::optional<QSizeF> m_window;
    std::vector<Extent> m_extents;
    std::vector<int> m_fromTop; // the extents' places, by their tops
    double m_tallest = 0;
    std::vector<int> m_inside; // of the window
    uint64_t m_measuredRevision = 0;

    QPointF m_position;
    Ref<Tween> m_scrollTween;
    bool m_locked = false; // while it tells of its position, so that a scroll bar's echo has no effect
    const bool m_enableMouseInteraction;
    const bool m_handleTouchOnly;

    // While it is pressed
    Ref<Stage> m_stage;
    int m_finger = 0;
    QPointF m_pressPoint;
    double m_lastScrollY = 0;
    bool m_dragging = false;
    std::optional<QPointF> m_scrollContentSize; // measured once a drag
};
