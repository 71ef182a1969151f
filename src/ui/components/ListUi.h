#pragma once

#include "runtime/display/Sprite.h"
#include "ui/components/ScrollingList.h"

/// Shows each element of a list with a renderer of its own. Renderers are made when they are first needed and
/// used again for later data.
///
/// With a width and a height it is a window on its content, scrolled by wheel, by dragging, by calls and by a
/// bar: `bar->scroll(list)`.
class ListUi : public ScrollingList {
public:
    ListUi(const Ref<Container>& container, const Factory& renderer, const Ref<IListLayout>& layout,
        double width = -1, double height = -1, bool enableMouseInteraction = true);

    /// Whether others are kept from hearing the wheel that scrolled the list.
    void setConsumeScrollEvent(bool on) { m_consumeScrollEvent = on; }
    /// Whether the player can scroll, until the list comes onto the stage anew.
    void setEnabledMouseInteraction(bool on);

    void setBehaviors(const Behaviors& behaviors);
    void reLayout() override;

    /// Of the window; of all that is shown if the list has none. Only a window can be resized.
    double width() const;
    double height() const;
    void setWidth(double width);
    void setHeight(double height);
    QPointF contentSize() const override;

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

    bool isShown(const IRenderer& renderer) const { return renderer.displayObject()->parent() == m_content; }
    void place();
    void updateOverflow();
    void resize(QSizeF size);
    void scroll(double x, double y, double seconds);
    void scrollToRenderer(int index, QPointF offset);
    void hideOffscreenContent() override;
    /// False if nothing has changed since the last time.
    bool measureExtents();
    bool isOutside(const Extent& extent) const;
    std::vector<int> findInside() const;
    void setHidden(int index, bool isHidden);

    void turnWheel(PointerEvent& event);
    void press(PointerEvent& event);
    void startDrag();
    void drag();
    void endDrag();
    void leaveStage();
    void returnToStage();

    int m_numElements = 0; // when the list went back to its start last
    bool m_consumeScrollEvent = false;

    Ref<Shape> m_scrollReceiver; // takes presses and the wheel where no renderer is
    std::vector<Extent> m_extents;
    std::vector<int> m_fromTop; // the extents' places, by their tops
    double m_tallest = 0;
    std::vector<int> m_inside; // of the window
    uint64_t m_measuredRevision = 0;

    const bool m_enableMouseInteraction;
    const bool m_handleTouchOnly;

    Ref<Hold> m_hold; // while it is pressed
    double m_lastScrollY = 0;
    std::optional<QPointF> m_scrollContentSize; // measured once a drag
};
