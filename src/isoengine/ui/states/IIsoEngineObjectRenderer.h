#pragma once

#include "runtime/core/Callback.h"

class IsoEngineConfigurationVO;
class IsoEngineObjectVO;
class Node;

/// Draws an object of the grid: makes what its sprite shows.
///
/// Renderers can be chained: one that wraps another passes everything on to it, and may show the other's
/// picture inside its own. A chain belongs to one sprite, which ends it.
class IIsoEngineObjectRenderer : public Object {
public:
    /// Takes what the sprite shall show from now on, or none.
    using Content = Callback<const Ref<Node>&>;

    /// Called once, before everything else. The renderer may hand out content at any time afterwards, such as
    /// when a picture has been loaded; it keeps and ends what it hands out.
    virtual void init(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineConfigurationVO>& options,
        const Content& showContent)
        = 0;
    /// The object may look different now.
    virtual void render() = 0;
    /// The object goes to that cell, counted from the corner of the grid. At once, also if the sprite glides.
    virtual void setPosition(double x, double y, double z = 0) = 0;
    virtual void dispose() = 0;

    /// The next renderer of the chain; none at its end.
    virtual Ref<IIsoEngineObjectRenderer> wrapped() const { return {}; }
    /// The first one of the chain, from this one on, that is a `T`; none if there is none.
    template <class T> Ref<T> getRenderer()
    {
        for (Ref<IIsoEngineObjectRenderer> renderer(this); renderer; renderer = renderer->wrapped())
            if (const auto found = renderer.template as<T>())
                return found;
        return {};
    }
};
