/*
 * Keeps a list of children in drawing order by running renderer classes over it. Changes to the
 * children or to the choice of renderers only set a flag; the next render lets the base class do
 * its work, then sorts, then styles, and clears the flag.
 */
#include "tessaly/display/IsoScene.h"

#include "runtime/gpu/Landscape.h"
#include "tessaly/display/SceneLayoutRenderers.h"

IsoScene::IsoScene()
    : IsoContainer(make<gpu::Landscape>())
    , m_layoutRenderer(&Class::of<DefaultSceneLayoutRenderer>())
{
}

void IsoScene::setHostContainer(const Ref<Container>& host)
{
    const auto before = m_host.lock();
    if (!host || host == before)
        return;
    // Leaves the old place first: the former host if it still holds the container, otherwise the
    // parent in the scene graph.
    if (before && before->contains(container()))
        container()->removeFromParent();
    else if (const auto parent = this->parent())
        parent->removeChild(this);
    host->add(container());
    m_host = host;
    setOwner(host);
}

void IsoScene::setLayoutRenderer(const Class* type)
{
    if (!type || type == m_layoutRenderer)
        return;
    m_layoutRenderer = type;
    m_invalidated = true;
}

void IsoScene::setStyleRenderers(const std::vector<const Class*>& types)
{
    m_styleRenderers = types;
    m_invalidated = true;
}

void IsoScene::addChildAt(const Ref<iso::Node>& child, int index)
{
    // Checked before the base class is called, so a refused child leaves the scene as it was.
    if (!child.as<IsoDisplayObject>())
        throw ArgumentError("parameter child is not of type IIsoDisplayObject");
    IsoContainer::addChildAt(child, index);
    m_invalidated = true;
}

void IsoScene::setChildIndex(const Ref<iso::Node>& child, int index)
{
    IsoContainer::setChildIndex(child, index);
    m_invalidated = true;
}

void IsoScene::childRemoved(const Ref<iso::Node>& child, bool dispose)
{
    IsoContainer::childRemoved(child, dispose);
    m_invalidated = true;
}

void IsoScene::removeAllChildren(bool dispose)
{
    IsoContainer::removeAllChildren(dispose);
    m_invalidated = true;
}

void IsoScene::renderLogic(bool recursive)
{
    IsoContainer::renderLogic(recursive);
    // Read only after the base class has rendered, so a change made during that is still sorted in
    // this pass.
    if (!m_invalidated)
        return;
    if (layoutEnabled)
        style(*m_layoutRenderer);
    if (stylingEnabled)
        for (const Class* renderer : m_styleRenderers)
            style(*renderer);
    // Cleared last, so the reordering done by the renderers does not ask for another pass.
    m_invalidated = false;
}

void IsoScene::style(const Class& renderer) { renderer.make().as<ISceneRenderer>()->renderScene(*this); }
