#pragma once

#include "common/ui/behaviors/DragBehavior.h"
#include "runtime/display/Stage.h"
#include "ui/components/Hold.h"

/// Lets one renderer be dragged.
class DragUi : public Object {
public:
    DragUi(DragBehavior& behavior, const Ref<IRenderer>& target);
    /// A drag that is going on is called off.
    ~DragUi() override;

    const Ref<IRenderer>& target() const { return m_target; }
    bool isDragged() const { return bool(m_hold); }
    /// Begins no more drags.
    void dispose();
    bool isDisposed() const { return m_disposed; }

private:
    void press(PointerEvent& event);
    void start(const PointerEvent& event);
    void step();
    void release();
    void endDrag();

    Ref<Node> handle() const;

    DragBehavior& m_behavior;
    const Ref<IRenderer> m_target;
    Ref<Node> m_handle;
    bool m_disposed = false;

    // While it is dragged
    struct Home {
        Ref<Container> parent;
        int index;
        QTransform place;
    };
    std::optional<Home> m_home; // of a renderer that is dragged itself
    Ref<IRenderer> m_view;
    Ref<Container> m_container; // of the view
    Value m_data;
    Ref<Hold> m_hold;
    QPointF m_grab; // the pointer's place on the view
};
