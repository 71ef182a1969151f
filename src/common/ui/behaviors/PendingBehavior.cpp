/*
 * Shows or hides an animation according to the data of the views it watches. Each time a view
 * renders, update looks at all of them again; whether the animation has a parent serves as the
 * record of what is shown.
 */
#include "common/ui/behaviors/PendingBehavior.h"

#include "ui/utils/ClipUtils.h"

PendingBehavior::PendingBehavior(const Ref<Clip>& pendingAnimation)
    : m_pendingAnimation(pendingAnimation)
    , m_container(pendingAnimation->parent())
{
    // The parent was stored by the initializers, before this removal makes the animation lose it.
    stopClipsRecursive(pendingAnimation);
    pendingAnimation->removeFromParent();
}

void PendingBehavior::applyTo(const Ref<IRenderer>& view)
{
    m_renderer.push_back(view);
    view->renderSignal.add(this, &PendingBehavior::update);
    update();
}

void PendingBehavior::removeFrom(const Ref<IRenderer>& view)
{
    const auto first = std::ranges::find(m_renderer, view);
    if (first != m_renderer.end())
        m_renderer.erase(first);
    view->renderSignal.remove(this, &PendingBehavior::update);
    update();
}

void PendingBehavior::update()
{
    const bool isPending
        = std::ranges::any_of(m_renderer, [](const auto& view) { return view->data().isNone(); });
    const bool isShown = bool(m_pendingAnimation->parent());
    // Without this, each render of a waiting view would start the animation over.
    if (isPending == isShown)
        return;
    if (isPending) {
        m_pendingAnimation->goToAndPlay(1);
        m_container->add(m_pendingAnimation);
    } else {
        stopClipsRecursive(m_pendingAnimation);
        m_pendingAnimation->removeFromParent();
    }
}
