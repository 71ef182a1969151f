#pragma once

#include "runtime/display/Node.h"

/// A node with children; the last one is drawn on top.
class Container : public Node {
public:
    ~Container() override;

    /// On top. A child of another parent leaves it; one that is here already moves to the top.
    void add(const Ref<Node>& child) { insert(child, size()); }
    void insert(const Ref<Node>& child, int index);
    /// An error if it isn't a child of this container.
    void remove(const Ref<Node>& child);
    void removeAll();
    void dispose() override;

    int size() const { return int(m_children.size()); }
    const std::vector<Ref<Node>>& children() const { return m_children; }
    /// An error where there is none.
    Ref<Node> childAt(int index) const;
    /// -1 for a stranger.
    int indexOf(const Ref<Node>& child) const;
    void setIndex(const Ref<Node>& child, int index);
    void swap(const Ref<Node>& a, const Ref<Node>& b);
    /// Whether the node is this container or stands anywhere below it.
    bool contains(const Ref<Node>& node) const;
    /// Brings the children into this order. Those that are new come in; those that aren't in it stay on top.
    void arrange(const std::vector<Ref<Node>>& order);
    /// Stable, also when the comparison contradicts itself.
    void sort(const std::function<double(const Ref<Node>&, const Ref<Node>&)>& compare);

    /// The child of that name, or the one at the end of a path ("bg.header"); none if there is none.
    Ref<Node> child(const QString& path) const;
    template <class T> Ref<T> child(const QString& path) const { return child(path).template as<T>(); }

    /// Whether children can be targets of a pointer. If not, the container is the target in their place.
    bool pointerChildren() const { return m_pointerChildren; }
    void setPointerChildren(bool enabled) { m_pointerChildren = enabled; }
    void setTouchable(bool touchable) override
    {
        setPointerEnabled(touchable);
        setPointerChildren(touchable);
    }

protected:
    QRectF contentBounds(const QTransform& ofContent) const override;
    void drawContent(QPainter&, const QTransform& global, double alpha) const override;
    Ref<Node> hitContent(QPointF point) override;

    /// A node that fails is missing in the picture, and its error is told after the painting: the rest is
    /// seen all the same, and so is the message about it.
    static void paintPart(const Node& part, QPainter& painter, const QTransform& global, double alpha);

    QRectF paintedContent(const QTransform& toDevice) const override;
    /// The box that a child paints into, in the child's own coordinates.
    static QRectF paintedBounds(const Node& child) { return child.paintedBounds(QTransform()); }

private:
    friend class Node;

    bool covers(QPointF point) const override;
    void tellStageChange(const QString& eventType) override;
    void welcome(const Ref<Node>& child);
    void release(const Ref<Node>& child);
    void childrenChanged();
    void childShown(const Node& child);

    std::vector<Ref<Node>> m_children;
    mutable std::vector<int> m_visibleChildren; // of many: their places
    mutable bool m_knowsVisible = false;
    bool m_pointerChildren = true;
};
