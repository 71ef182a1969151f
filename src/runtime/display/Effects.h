#pragma once

#include "runtime/display/Filters.h"
#include "runtime/display/KeptPicture.h"

#include <QRectF>

#include <optional>
#include <vector>

class Node;

/// What few nodes have; kept apart so that the many stay small. `Node` has the functions that set it.
///
/// Filters come first, in their order, then the colour transform, then the mask, then the node's alpha.
struct Effects {
    std::vector<Ref<Filter>> filters;
    ColorTransform color;
    std::optional<QRectF> scrollRect;
    std::optional<QRectF> clipRect;
    bool cached = false;

    Ref<Node> mask;
    /// The nodes that this one is a mask of. It isn't drawn, even if they are gone.
    std::vector<Weak<Node>> masked;

    /// The part of the content that scroll and clip rectangle let through.
    std::optional<QRectF> window() const;
    bool needPicture() const { return !filters.empty() || mask || color != ColorTransform(); }
    /// How far the filters reach, in the node's own units.
    double margin() const;

    KeptPicture picture;
    QTransform maskPlace; // in the picture
    bool isTellingMasked = false;
};
