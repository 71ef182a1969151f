#pragma once

#include "runtime/core/Signal.h"
#include "runtime/core/Value.h"
#include "runtime/display/Node.h"

/// Whether an item was found in a renderer, and where the layout around it has put it, if it can tell.
struct ItemPosition {
    bool success = false;
    std::optional<QPointF> position;
};

/// A view that shows one item on a node of either display tree: a list's cell, a picture, a whole list.
class IRenderer : public Object {
public:
    /// Shows the item, also when it is the same as before: it may have changed.
    virtual void setData(const Value& item) = 0;
    virtual const Value& data() const = 0;
    /// None once it is disposed.
    virtual const Ref<Node>& displayObject() const = 0;
    virtual void dispose() = 0;
    /// Looks for an item in a list that the renderer holds.
    virtual ItemPosition tryGetPosOf(const Value& item) = 0;

    /// The renderer and its item, after each time that it was shown.
    Signal<Ref<IRenderer>, Value> renderSignal;
};

/// A renderer that shows by itself whether its item is selected.
class ISelectable {
public:
    virtual ~ISelectable() = default;
    virtual void setSelected(bool selected) = 0;
};
