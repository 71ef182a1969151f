#pragma once

#include "runtime/clip/Clip.h"
#include "ui/components/IListLayout.h"

/// Shows a waiting animation while any of its views has no data yet. The views are whole lists, as a rule.
class PendingBehavior : public IBehavior {
public:
    /// Takes the animation out of its parent, where it will be shown.
    explicit PendingBehavior(const Ref<Clip>& pendingAnimation);

    void applyTo(const Ref<IRenderer>& view) override;
    void removeFrom(const Ref<IRenderer>& view) override;

private:
    void update();

    const Ref<Clip> m_pendingAnimation;
    const Ref<Container> m_container;
    Renderers m_renderer;
};
