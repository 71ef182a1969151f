#pragma once

#include "lunder/events/EventDispatcherProxy.h"

#include <vector>

namespace iso {

/// A node of the engine's scene graph, which has nothing to do with the display tree's `::Node`.
class Node : public EventDispatcherProxy {
public:
    Node();
    ~Node() override;

    /// Unique by itself, also after an empty one was set.
    const QString& id() const { return m_id; }
    void setId(const QString& id);

    Value data; // the caller's

    /// What shows or holds it: a host, else its parent.
    Ref<Object> owner() const { return m_owner ? m_owner.lock() : Ref<Object>(m_parent); }
    Ref<Node> parent() const { return Ref<Node>(m_parent); }
    bool hasParent() const { return m_parent; }
    /// The topmost ancestor, or the node itself.
    Ref<Node> getRootNode();
    /// The leaves below the node; with branches, each of them follows what is below it.
    std::vector<Ref<Node>> getDescendantNodes(bool includeBranches = false) const;
    /// Whether it is a child.
    bool contains(const Ref<Node>& node) const { return node->m_parent == this; }

    const std::vector<Ref<Node>>& children() const { return m_children; }
    int numChildren() const { return int(m_children.size()); }
    /// An error where there is none.
    Ref<Node> getChildAt(int index) const;
    Ref<Node> getChildByID(const QString& id) const { return m_childrenById.value(id); }
    /// -1 for a stranger.
    int getChildIndex(const Ref<Node>& child) const;

    void addChild(const Ref<Node>& child) { addChildAt(child, numChildren()); }
    /// A child of another parent leaves it. Nothing happens if a child has that id already.
    virtual void addChildAt(const Ref<Node>& child, int index);
    virtual void setChildIndex(const Ref<Node>& child, int index);
    /// These answer the child, or none if it isn't there. With `dispose` it is ended too.
    Ref<Node> removeChild(const Ref<Node>& child, bool dispose = false);
    Ref<Node> removeChildAt(int index, bool dispose = false);
    Ref<Node> removeChildByID(const QString& id, bool dispose = false);
    /// Without telling each.
    virtual void removeAllChildren(bool dispose = false);

    virtual void dispose() { }

protected:
    virtual void childRemoved(const Ref<Node>&, bool /*dispose*/) { }
    void setOwner(const Ref<Object>& owner) { m_owner = owner; }
    /// Brings children into this order, below all others.
    void arrange(const std::vector<Ref<Node>>& order);

private:
    void tell(const QString& type, const Ref<Node>& child);

    QString m_ownId;
    QString m_id;
    Weak<Object> m_owner;
    Node* m_parent = nullptr; // a parent holds its children and takes itself off when it goes
    std::vector<Ref<Node>> m_children;
    QHash<QString, Ref<Node>> m_childrenById;
};

} // namespace iso
