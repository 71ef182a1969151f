#pragma once

#include "runtime/core/Signal.h"
#include "runtime/input/PointerEvent.h"
#include "ui/components/IListLayout.h"
#include "ui/components/SoundPlayer.h"

class DragUi;

/// Lets the player pick up the items of a list. What is held is shown by one renderer below the finger, the
/// drag view, until it is let go; a `DropBehavior` finds out where it falls.
///
///     drag->dropSignal.add(&*drop, &DropBehavior::drop);
class DragBehavior : public IBehavior {
public:
    using Condition = std::function<bool(const Value& item)>;
    using DataSelector = std::function<Value(const Value& item)>;

    /// Without a container, the drag view is put on the stage; without a drag view, the renderer itself is
    /// dragged, and goes back to its place. The selector answers what is dragged of an item, such as the card
    /// in a slot. A handle is the child by which renderers that have it must be grabbed.
    explicit DragBehavior(const Ref<IRenderer>& dragView, const Ref<Container>& container = {},
        const Condition& condition = {}, const DataSelector& dataSelector = {},
        const Ref<SoundPlayer>& dragSound = {}, const QString& handlerRegion = {});
    ~DragBehavior() override;

    /// The item whose renderer was pressed.
    Signal<Value> dragSignal;
    /// On each frame: what is dragged, the drag view, and the pointer's place on the stage.
    Signal<Value, Ref<IRenderer>, QPointF> moveSignal;
    /// What was dragged, and where on the stage it was let go.
    Signal<Value, QPointF> dropSignal;

    void applyTo(const Ref<IRenderer>& renderer) override;
    /// A drag that is going on ends as usual.
    void removeFrom(const Ref<IRenderer>& renderer) override;

    /// Whether new drags may begin.
    void enable() { m_enabled = true; }
    void disable() { m_enabled = false; }

private:
    friend DragUi;

    /// One drag view can't follow two fingers.
    bool canDrag(const Value& item) const
    {
        const bool isViewFree = !m_dragView || !m_dragView->displayObject()->parent();
        return m_enabled && isViewFree && (!m_condition || m_condition(item));
    }

    const Ref<IRenderer> m_dragView;
    const Ref<Container> m_container;
    const Condition m_condition;
    const DataSelector m_dataSelector;
    const Ref<SoundPlayer> m_dragSound;
    const QString m_handlerRegion;
    bool m_enabled = true;
    std::vector<Ref<DragUi>> m_instances;
};
