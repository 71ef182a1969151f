#pragma once

#include "runtime/core/Signal.h"
#include "runtime/display/Sprite.h"
#include "runtime/input/PointerEvent.h"
#include "ui/components/layout/PooledLayout.h"

/// A carousel: the selected element stands in the middle, the others beside it on a ring, higher ones to the
/// left. The player turns the ring by dragging and flicking; it comes to rest on whole elements.
///
/// The list that it serves must not scroll by itself. Whoever uses it stores what `selectionChangedSignal`
/// tells as the selection, so that the ring rests there.
class HOptionLayout : public PooledLayout {
public:
    /// How elements are drawn at one place of the ring; what is 0 stays as it is.
    struct Look {
        double width = 0;
        double height = 0;
        double scaleX = 0;
        double scaleY = 0;
    };

    /// The container takes the presses. The looks count only together: of the element in the middle, and of
    /// those a place or more away from it. With `transformContainerContent` elements are drawn as if the
    /// container had no transform of its own.
    HOptionLayout(const Ref<Container>& component, double width, double height,
        std::optional<QSizeF> elementSize = {}, double margin = 0, std::optional<Look> selected = {},
        std::optional<Look> deselected = {}, bool transformContainerContent = false);

    /// The item nearest the middle, on every frame on which the ring is turned away from where it rested.
    Signal<Value> selectionChangedSignal;

    const Value& selection() const { return m_selection; }
    /// Turns the ring there, as soon as it isn't moving.
    void setSelection(const Value& item);
    /// Whether the ring is being turned, rolls or comes to rest.
    bool animating() const { return m_animating; }

    std::optional<QPointF> getElementSize() override;

    void dispose();

protected:
    void place() override;

private:
    enum class Motion { None, Drag, Roll, Snap };

    bool hasLooks() const { return m_selected && m_deselected; }
    QSizeF sizeOf(const Look& look) const;
    double countVisible() const;

    void press(PointerEvent& event);
    void release(PointerEvent& event);
    void roll(double flick);
    void snap(double index);
    void rest();
    void showSelection();
    void move(Motion motion);
    void step();
    void drag();
    void tellMiddle();

    int selectedIndex() const;
    double wrapped(double index) const;
    double shortWay(double way) const;
    double passedTime() const;
    void arrange(double index);
    void draw(Node& node, double offset) const;

    Ref<Container> m_component;
    Ref<Shape> m_receiver = make<Shape>(); // takes presses where no element is
    const QSizeF m_size;
    const std::optional<QSizeF> m_elementSize;
    const double m_margin;
    const std::optional<Look> m_selected, m_deselected;
    const bool m_transformContainerContent;
    QSizeF m_selectedSize, m_deselectedSize;

    Value m_selection;
    bool m_isPlaced = false;
    double m_currentIndex = 0; // what place of the ring is in the middle
    double m_targetIndex = 0; // where the ring rested last, or will
    bool m_animating = false;

    Motion m_motion = Motion::None;
    double m_sourceIndex = 0; // of a roll or snap
    double m_way = 0;
    double m_startTime = 0, m_duration = 0; // ms
    Ref<Stage> m_stage; // while it is pressed
    double m_pressX = 0;
    std::vector<double> m_drags; // where the pointer was on the last frames
};
