/*
 * Mirrors the node tree in the display tree: each node owns a sprite, which is put into the
 * parent's sprite when the node is added and taken out when it is removed. m_displayListChildren
 * lists the children whose sprites are shown, so a child can belong to the node without being
 * seen. Rendering applies a changed includeInLayout and then goes down through the children.
 */
#include "tessaly/display/IsoContainer.h"

IsoContainer::IsoContainer(const Ref<gpu::Sprite>& container)
    : m_container(container)
{
    m_container->setTouchable(false);
    setProxyTarget(m_container);
}

void IsoContainer::setIncludeInLayout(bool include)
{
    // Once set, the flag stays until a render, even if the value goes back; applyLayout then finds
    // the node in its right state and changes nothing.
    m_includeInLayoutChanged = m_includeInLayoutChanged || include != m_includeInLayout;
    m_includeInLayout = include;
}

int IsoContainer::depth() const
{
    const auto shownIn = m_container->parent();
    return shownIn ? shownIn->indexOf(m_container) : -1;
}

void IsoContainer::addChildAt(const Ref<iso::Node>& child, int index)
{
    const auto shown = child.as<IsoContainer>();
    // The static casts of children elsewhere in this class rely on this check.
    if (!shown)
        throw ArgumentError("parameter child does not implement IContainer.");
    Node::addChildAt(child, index);
    // The base adds nothing if another child has the same id, and then the sprite must stay out as
    // well.
    if (!contains(child) || !shown->m_includeInLayout)
        return;
    // A child that was already shown here isn't listed a second time.
    if (shown->m_container->parent() != m_container)
        m_displayListChildren.push_back(shown);
    m_container->insert(shown->m_container, index);
}

void IsoContainer::setChildIndex(const Ref<iso::Node>& child, int index)
{
    if (!contains(child))
        throw ArgumentError("parameter child is not found within node structure.");
    Node::setChildIndex(child, index);
    if (const auto shown = child.as<IsoContainer>(); shown->m_container->parent() == m_container)
        m_container->setIndex(shown->m_container, index);
}

// Called by removeChild when the node has left the lists but before CHILD_REMOVED is told, so
// listeners find the sprite gone too.
void IsoContainer::childRemoved(const Ref<iso::Node>& child, bool dispose)
{
    const auto shown = child.as<IsoContainer>();
    std::erase(m_displayListChildren, shown);
    if (shown->m_container->parent() == m_container)
        m_container->remove(shown->m_container);
    if (dispose)
        shown->m_container->dispose();
}

void IsoContainer::removeAllChildren(bool dispose)
{
    m_displayListChildren.clear();
    for (int i = numChildren(); i-- > 0;) { // the last ones leave a list most easily
        const auto& shown = static_cast<IsoContainer&>(*children()[i]).m_container;
        shown->removeFromParent();
        if (dispose)
            shown->dispose();
    }
    // Comes last, since the loop above still reads children().
    Node::removeAllChildren();
}

void IsoContainer::lowerChild(const Ref<IsoContainer>& child)
{
    const auto place = std::ranges::find(m_displayListChildren, child);
    // With a, b, c shown, lowering c gives c, a, b. Only this list changes, not the order of the
    // sprites.
    if (place != m_displayListChildren.end())
        std::rotate(m_displayListChildren.begin(), place, place + 1);
}

void IsoContainer::arrangeChildren(const std::vector<Ref<IsoContainer>>& order)
{
    // Children that aren't in the order, such as those not shown, follow after it in the node
    // list; the sprites get the order alone.
    Node::arrange({ order.begin(), order.end() });
    std::vector<Ref<::Node>> shown;
    shown.reserve(order.size());
    for (const auto& child : order)
        shown.push_back(child->m_container);
    m_container->arrange(shown);
}

void IsoContainer::dispose()
{
    removeAllChildren(true);
    m_container->dispose();
}

std::vector<Ref<IsoContainer>> IsoContainer::invalidatedChildren() const
{
    std::vector<Ref<IsoContainer>> found;
    for (const auto& child : children())
        if (const auto container = child.as<IsoContainer>(); container->isInvalidated())
            found.push_back(container);
    return found;
}

void IsoContainer::render(bool recursive)
{
    preRenderLogic();
    renderLogic(recursive);
    postRenderLogic();
}

void IsoContainer::renderLogic(bool recursive)
{
    // Without a parent the flag stays set, and the change waits for the first render under one.
    if (m_includeInLayoutChanged && hasParent())
        applyLayout(static_cast<IsoContainer&>(*parent()));
    if (!recursive)
        return;
    for (int i = 0; i < numChildren(); ++i) { // rendering may change the list
        // The Ref keeps the child alive if its own rendering removes it from the list.
        const Ref<iso::Node> child = children()[i];
        static_cast<IsoContainer&>(*child).render(true);
    }
}

/// Comes into the parent's display or leaves it. Until the next sorting it stands at the bottom.
void IsoContainer::applyLayout(IsoContainer& parent)
{
    m_includeInLayoutChanged = false;
    const Ref<IsoContainer> self(this);
    auto& shown = parent.m_displayListChildren;
    if (!m_includeInLayout) {
        std::erase(shown, self);
        if (m_container->parent() == parent.m_container)
            parent.m_container->remove(m_container);
    } else if (std::ranges::find(shown, self) == shown.end()) {
        // Listed last although its sprite goes to the bottom, because the list keeps the order of
        // coming.
        shown.push_back(self);
        parent.m_container->insert(m_container, 0);
    }
}
