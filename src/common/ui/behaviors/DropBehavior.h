#pragma once

#include "runtime/core/Signal.h"
#include "ui/components/IListLayout.h"
#include "ui/components/SoundPlayer.h"

/// Makes renderers the places where something can be dropped.
class DropBehavior : public IBehavior {
public:
    /// A drop counts up to `maxRadius` beside a renderer.
    explicit DropBehavior(double maxRadius, const Ref<SoundPlayer>& dropSound = {})
        : m_maxRadius(maxRadius)
        , m_dropSound(dropSound)
    {
    }

    /// What was dropped, and the item of the renderer that took it.
    Signal<Value, Value> dropSignal;
    /// What fell beside all renderers. Whoever refuses a drop tells it here too.
    Signal<Value> dropFailedSignal;

    void applyTo(const Ref<IRenderer>& renderer) override;
    void removeFrom(const Ref<IRenderer>& renderer) override;

    /// The nearest renderer takes what was dropped on a point of the stage. False if there is none.
    bool drop(const Value& data, QPointF point);

private:
    Ref<IRenderer> nearest(QPointF point) const;

    const double m_maxRadius;
    const Ref<SoundPlayer> m_dropSound;
    Renderers m_instances;
};
