/*
 * Keeps a tree of nodes in two stores that must agree, the ordered m_children and m_childrenById
 * for lookup by id. A parent holds its children by Ref, while a child points back with a plain
 * m_parent, so whatever takes a child out must clear that pointer. addChildAt and removeChild tell
 * listeners of their changes; reordering and removeAllChildren do so silently.
 */
#include "tessaly/core/Node.h"

#include "tessaly/events/IsoEvent.h"

namespace iso {

Node::Node()
{
    // The counter is shared by all nodes and gives "node0", "node1" and so on. m_ownId keeps this
    // first id for a later setId with an empty text.
    static uint32_t made = 0;
    m_ownId = m_id = "node" + QString::number(made++);
}

Node::~Node()
{
    // Others may still hold a child, whose plain pointer to this node would dangle.
    for (const auto& child : m_children)
        child->m_parent = nullptr;
}

void Node::setId(const QString& id)
{
    const QString& next = id.isEmpty() ? m_ownId : id;
    if (next == m_id)
        return;
    if (m_parent) {
        // Checked before anything changes, so a refused id leaves the node and its parent as they
        // were.
        if (m_parent->m_childrenById.contains(next))
            throw ArgumentError("\"" + m_parent->m_id + "\" has a child \"" + next + "\" already");
        m_parent->m_childrenById.insert(next, m_parent->m_childrenById.take(m_id));
    }
    m_id = next;
}

Ref<Node> Node::getRootNode()
{
    Node* root = this;
    while (root->m_parent)
        root = root->m_parent;
    return root;
}

// Goes depth first and puts a branch after its descendants: for a child A with the leaves B and C
// it answers B, C, A with branches and B, C without.
std::vector<Ref<Node>> Node::getDescendantNodes(bool includeBranches) const
{
    std::vector<Ref<Node>> found;
    for (const auto& child : m_children) {
        const auto below = child->getDescendantNodes(includeBranches);
        found.insert(found.end(), below.begin(), below.end());
        if (includeBranches || child->m_children.empty())
            found.push_back(child);
    }
    return found;
}

Ref<Node> Node::getChildAt(int index) const
{
    if (index < 0 || index >= numChildren())
        throw ArgumentError(QString("\"%1\" has no child %2").arg(m_id).arg(index));
    return m_children[index];
}

int Node::getChildIndex(const Ref<Node>& child) const
{
    const auto found = std::ranges::find(m_children, child);
    return found == m_children.end() ? -1 : int(found - m_children.begin());
}

void Node::addChildAt(const Ref<Node>& child, int index)
{
    // Ends here too if the child is already in this node; it then keeps its place.
    if (m_childrenById.contains(child->m_id))
        return;
    if (child->m_parent)
        child->m_parent->removeChild(child);
    child->m_parent = this;
    m_children.insert(m_children.begin() + std::clamp(index, 0, numChildren()), child);
    m_childrenById.insert(child->m_id, child);
    tell(IsoEvent::CHILD_ADDED, child);
}

void Node::setChildIndex(const Ref<Node>& child, int index)
{
    const int present = getChildIndex(child);
    if (present < 0)
        throw ArgumentError("\"" + child->m_id + "\" is no child of \"" + m_id + "\"");
    const Ref<Node> moved = child;
    // The index counts without the moved child: with a, b, c, moving a to 1 leaves b, c and then
    // gives b, a, c.
    m_children.erase(m_children.begin() + present);
    m_children.insert(m_children.begin() + std::clamp(index, 0, numChildren()), moved);
}

Ref<Node> Node::removeChild(const Ref<Node>& child, bool dispose)
{
    if (!child || child->m_parent != this)
        return {};
    // The argument may refer into m_children, as it does from removeChildAt, so a Ref of its own
    // keeps the child through the erasing.
    const Ref<Node> removed = child;
    removed->m_parent = nullptr;
    std::erase(m_children, removed);
    m_childrenById.remove(removed->m_id);
    childRemoved(removed, dispose);
    tell(IsoEvent::CHILD_REMOVED, removed);
    if (dispose)
        removed->dispose();
    return removed;
}

Ref<Node> Node::removeChildAt(int index, bool dispose)
{
    return index >= 0 && index < numChildren() ? removeChild(m_children[index], dispose) : Ref<Node>();
}

Ref<Node> Node::removeChildByID(const QString& id, bool dispose)
{
    return removeChild(getChildByID(id), dispose);
}

void Node::removeAllChildren(bool dispose)
{
    // The local list keeps the children alive until all are detached and disposed.
    const auto children = std::exchange(m_children, {});
    m_childrenById.clear();
    for (const auto& child : children)
        child->m_parent = nullptr;
    if (dispose)
        for (const auto& child : children)
            child->dispose();
}

void Node::arrange(const std::vector<Ref<Node>>& order)
{
    // With the children a, b, c, d the order c, a gives c, a, b, d.
    auto arranged = order;
    if (int(order.size()) < numChildren())
        for (const auto& child : m_children)
            if (std::ranges::find(order, child) == order.end())
                arranged.push_back(child);
    m_children = std::move(arranged);
}

void Node::tell(const QString& type, const Ref<Node>& child)
{
    if (!hasListener(type))
        return;
    const auto event = make<IsoEvent>(type);
    event->newValue = child;
    dispatch(*event);
}

} // namespace iso
