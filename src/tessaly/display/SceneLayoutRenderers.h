#pragma once

#include "tessaly/display/ISceneRenderer.h"

#include <QStringList>

#include <array>
#include <vector>

/// Brings objects into the order in which they hide each other: whatever lies further back on all three axes
/// is drawn first.
class DefaultSceneLayoutRenderer : public ISceneRenderer {
public:
    void renderScene(IsoContainer& scene) override;

    /// Where boxes begin and end on the three axes.
    struct Boxes {
        std::array<std::vector<double>, 3> begin, end;
    };
    /// The boxes' numbers, the one to be drawn first at the beginning. A box lies behind another if it
    /// begins, on each axis, before the other ends. Where boxes lie behind each other, the first one asked
    /// about ends up in front; those that have nothing to do with each other keep their order.
    static std::vector<int> drawingOrder(const Boxes& boxes);
};

/// Sorts by the objects' places alone. Where they are the same, the order stays, as for things that stand on
/// each other.
class SimpleSceneLayoutRenderer : public ISceneRenderer {
public:
    QStringList sortOnProps { "y", "x", "z" };

    void renderScene(IsoContainer& scene) override;
};
