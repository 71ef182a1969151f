#pragma once

#include "runtime/display/Node.h"

#include <optional>

/// Factors and offsets (0..255) for each channel.
struct ColorTransform {
    double redFactor = 1, greenFactor = 1, blueFactor = 1, alphaFactor = 1;
    double redOffset = 0, greenOffset = 0, blueOffset = 0, alphaOffset = 0;
    bool operator==(const ColorTransform&) const = default;
};

/// Something done to the finished picture of a node.
class Filter : public Object {
public:
    /// How far the filtered picture reaches beyond the plain one, in the node's own units.
    virtual double margin() const { return 0; }
    /// Changes a premultiplied picture; `scale` is its pixels per unit of the node.
    virtual void apply(QImage& picture, double scale) const = 0;
};

/// What few nodes have; kept apart so that the many stay small.
struct Effects {
    std::vector<Ref<Filter>> filters; // applied first, in this order
    ColorTransform color;
    /// A window: the node is seen only where this one draws. It isn't drawn itself; it may stand anywhere in
    /// the tree.
    Weak<Node> mask;
    bool isMask = false; // kept by whoever sets `mask`; see `setMask`
    /// Shows only this part of the content, with its corner at the node's origin. It limits the node's size.
    std::optional<QRectF> scrollRect;
    /// Shows only this part of the content, where it is.
    std::optional<QRectF> clipRect;
};

/// Makes one node the window of another; none takes the window away.
void setMask(Node& node, const Ref<Node>& mask);
void setFilters(Node& node, std::vector<Ref<Filter>> filters);
void setColorTransform(Node& node, const ColorTransform& color);
void setScrollRect(Node& node, std::optional<QRectF> rectangle);
void setClipRect(Node& node, std::optional<QRectF> rectangle);
