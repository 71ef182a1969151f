#pragma once

#include "ui/components/IRenderer.h"

/// The renderers that a list has made so far. Those that show an item come first.
using Renderers = std::vector<Ref<IRenderer>>;

/// Places the renderers of a list. It touches nothing but the place, size and parent of what they show, so
/// that it serves both display trees.
class IListLayout : public Object {
public:
    /// Places the first `count` renderers of a pool; all of them if it is below 0.
    virtual void render(const Renderers& pool, int count = -1) = 0;

    // None where the layout can't tell.
    virtual std::optional<QPointF> getElementSize() { return {}; }
    virtual std::optional<QPointF> getContentSize() { return {}; }
    virtual std::optional<QPointF> getPositionOf(const Ref<IRenderer>&, int /*index*/) { return {}; }
};

/// Adds something to each renderer that a list shows: selection, highlight, dragging.
class IBehavior : public Object {
public:
    /// Also called for a renderer that it acts on already, when another item is shown.
    virtual void applyTo(const Ref<IRenderer>& renderer) = 0;
    virtual void removeFrom(const Ref<IRenderer>& renderer) = 0;
};
