#pragma once

#include "runtime/core/Class.h"
#include "runtime/display/Geometry.h"
#include "runtime/event/EventDispatcher.h"

#include <QTransform>

#include <cmath>
#include <concepts>
#include <memory>
#include <optional>
#include <vector>

class Container;
class Filter;
class QPainter;
class Stage;
struct ColorTransform;
struct Effects;

/// What can be shown, in the classic tree and in the GPU tree: a place in its parent, and how it is seen.
///
/// A new kind of leaf says what it draws (`drawSelf`), how large that is (`ownBounds`) and where a pointer
/// hits it (`hitsSelf`), all in its own coordinates; everything else is done here.
///
/// Numbers that aren't known (NaN) or have no end count as 0 in its place and size.
class Node : public EventDispatcher {
public:
    // Events. Added and removed bubble; the stage events go to every node of the subtree.
    static constexpr auto ADDED = "added";
    static constexpr auto REMOVED = "removed";
    static constexpr auto ADDED_TO_STAGE = "addedToStage";
    static constexpr auto REMOVED_FROM_STAGE = "removedFromStage"; // while `stage` is still readable
    /// Once a displayed frame, also to hidden nodes and to those off the stage.
    static constexpr auto ENTER_FRAME = "enterFrame";

    Node();
    ~Node() override;

    /// Unique by itself. A node that a clip made refuses another name.
    const QString& name() const { return m_name; }
    virtual void setName(const QString& name) { m_name = name; }

    double x() const { return m_x; }
    double y() const { return m_y; }
    double scaleX() const { return m_scaleX; }
    double scaleY() const { return m_scaleY; }
    double rotation() const { return m_rotation; } // radians
    void setX(double x) { place(m_x, x); }
    void setY(double y) { place(m_y, y); }
    void setScaleX(double scale) { place(m_scaleX, scale); }
    void setScaleY(double scale) { place(m_scaleY, scale); }
    void setRotation(double radians) { place(m_rotation, radians); }
    /// The point of the node that lies at (x, y).
    void setPivotX(double x) { place(m_pivotX, x); }
    void setPivotY(double y) { place(m_pivotY, y); }
    void setPosition(double x, double y)
    {
        setX(x);
        setY(y);
    }
    void setScale(double scale)
    {
        setScaleX(scale);
        setScaleY(scale);
    }
    /// From the node's coordinates to its parent's. Setting it takes the place of all the values above.
    QTransform transform() const;
    void setTransform(const QTransform& transform);

    /// The size of what it shows, hidden children included, in its parent's coordinates. Writing rescales,
    /// also after 0.
    virtual double width() const;
    virtual double height() const;
    virtual void setWidth(double width);
    virtual void setHeight(double height);

    double alpha() const { return m_alpha; }
    void setAlpha(double alpha) { place(m_alpha, alpha); }
    bool visible() const { return m_visible; }
    void setVisible(bool visible);

    /// Done to the finished picture of the node with all below it, in this order. See Filters.h.
    const std::vector<Ref<Filter>>& filters() const;
    void setFilters(const std::vector<Ref<Filter>>& filters);
    /// Done after the filters.
    const ColorTransform& colorTransform() const;
    void setColorTransform(const ColorTransform& color);
    /// A window: the node is seen only where the mask draws. A mask isn't drawn itself; it may stand anywhere
    /// in the tree or outside, and be the mask of several nodes.
    Ref<Node> mask() const;
    void setMask(const Ref<Node>& mask);
    /// Shows only this part of the content, moved so that its corner lies at the node's origin.
    std::optional<QRectF> scrollRect() const;
    void setScrollRect(const std::optional<QRectF>& rectangle);
    /// Shows only this part of the content, where it is.
    std::optional<QRectF> clipRect() const;
    void setClipRect(const std::optional<QRectF>& rectangle);
    /// A hint: the node rarely changes, so that a picture of it pays, which follows every change. What is
    /// seen is the same, but that the node fades as one instead of each of its parts. Others say "flattened".
    bool cached() const;
    void setCached(bool cached);

    /// Whether the node itself can be the target of a pointer. If not, what lies behind it is tried.
    bool pointerEnabled() const { return m_pointerEnabled; }
    void setPointerEnabled(bool enabled) { m_pointerEnabled = enabled; }
    /// Whether a pointer finds the node or anything below it.
    virtual void setTouchable(bool touchable) { setPointerEnabled(touchable); }
    /// The hand cursor; buttons use it as their enabled state.
    bool buttonMode() const { return m_buttonMode; }
    void setButtonMode(bool on) { m_buttonMode = on; }

    Ref<Container> parent() const;
    /// The stage that the node stands on; none while it is off it.
    virtual Ref<Stage> stage() const;
    void removeFromParent();
    /// Ends its use: gives up its filters and listeners; a container ends and gives up its children too.
    /// Harmless when repeated, and the node can be used anew.
    virtual void dispose();

    /// From the node's coordinates to those of the outermost parent.
    QTransform globalTransform() const;
    QPointF toGlobal(QPointF local) const { return globalTransform().map(local); }
    QPointF toLocal(QPointF global) const { return globalTransform().inverted().map(global); }
    /// The box around all that it shows, in the coordinates of any node of the tree (default: its own).
    QRectF bounds(const Node* space = nullptr) const;
    /// The box around what `paintContent` draws, in its own coordinates: without hidden nodes, with shadows.
    QRectF inkBounds() const { return paintedContent({}); }

    /// Draws the node with all below it. The painter's transform and opacity are left changed.
    void paint(QPainter& painter, const QTransform& parentTransform, double parentAlpha) const;
    /// Draws what the node holds, without its own place, alpha, visibility and effects.
    void paintContent(QPainter& painter, const QTransform& toDevice) const
    {
        drawContent(painter, toDevice, 1);
    }

    /// The topmost node below a point in the parent's coordinates that takes the pointer; none if there is
    /// none.
    Ref<Node> hitTest(QPointF inParent);

    /// As long as it stays the same, the node shows the same. Its own place, alpha and visibility don't
    /// count, those of the nodes below it do.
    uint64_t revision() const { return m_revision; }
    /// As long as it stays the same, the node is painted the same: what changes in hidden nodes doesn't
    /// count.
    uint64_t look() const { return m_look; }
    /// To be called when what the node shows has changed.
    void changed() { tellAncestry(true); }

    static void describe(Description& d);

protected:
    virtual void drawSelf(QPainter&) const { }
    virtual QRectF ownBounds() const { return {}; }
    virtual bool hitsSelf(QPointF point) const { return holds(ownBounds(), point); }

    /// For what the node itself shows.
    template <class T> void set(T& member, T value)
    {
        if (member == value)
            return;
        member = value;
        changed();
    }

    /// With the children of containers. `ofContent` maps from the node's coordinates to those asked for.
    virtual QRectF contentBounds(const QTransform& ofContent) const;
    /// The bounds of all that is painted: without hidden nodes, with shadows and the like.
    virtual QRectF paintedContent(const QTransform& toDevice) const { return contentBounds(toDevice); }
    virtual void drawContent(QPainter&, const QTransform& global, double alpha) const;
    virtual Ref<Node> hitContent(QPointF point);

    Ref<EventDispatcher> eventParent() const override;
    void listenerAdded(const QString& type) override;

private:
    friend class Container;

    /// For where and how the parent shows the node.
    template <class T> void place(T& member, T value)
    {
        if constexpr (std::floating_point<T>)
            value = std::isfinite(value) ? value : 0;
        if (member == value)
            return;
        const bool wasSeen = isSeen();
        member = value;
        placed(wasSeen || isSeen());
    }
    void placed(bool isSeen);
    bool isSeen() const { return m_visible && m_alpha > 0; }
    /// Counts a change in the node and all that holds it.
    void tellAncestry(bool isSeen);

    /// From the node's coordinates to its parent's, with the shift of its scroll rectangle.
    QTransform toParent() const;
    /// The bounds of the part that its windows let through.
    QRectF shownBounds(const QTransform& ofContent) const;
    /// Whether the node draws at a point in its own coordinates, taking the pointer or not.
    virtual bool covers(QPointF point) const { return hitsSelf(point); }

    // In Effects.cpp
    Effects& ownEffects();
    bool isMask() const;
    void tellMasked();
    QTransform maskPlace() const; // from the mask's coordinates to the node's own
    bool letsThrough(QPointF point) const;
    void paintEffects(QPainter& painter, const QTransform& toDevice, double alpha) const;
    void paintWindow(QPainter& painter, const QTransform& toDevice, double alpha) const;
    void takePicture(const QPainter& painter, const QTransform& toDevice) const;
    QRectF paintedBounds(const QTransform& toDevice) const;

    /// Tells the subtree that it came onto a stage or is about to leave it.
    virtual void tellStageChange(const QString& eventType);
    void tellFrame();

    QString m_name;
    Container* m_parent = nullptr; // a parent holds its children and takes itself off when it goes
    double m_x = 0, m_y = 0, m_scaleX = 1, m_scaleY = 1, m_rotation = 0, m_pivotX = 0, m_pivotY = 0;
    double m_skew = 0; // how far the y axis is turned beyond the x axis; only a set transform has any
    double m_alpha = 1;
    bool m_visible = true;
    bool m_pointerEnabled = true;
    bool m_buttonMode = false;
    std::unique_ptr<Effects> m_effects;
    uint64_t m_revision = 0;
    uint64_t m_look = 0;
};
