#pragma once

#include "isoengine/ui/states/IIsoEngineObjectRenderer.h"
#include "tessaly/display/IsoDisplayObject.h"

/// The sprite of an object on the grid. It is an object of the scene graph too, whichever kind: hence the
/// virtual base.
class IIsoEngineObjectUi : public virtual IsoDisplayObject {
public:
    /// Draws the object as it is now, and takes its size.
    virtual void update() = 0;
    /// In red, for a place where the object can't stand.
    virtual void setHighlight(bool on) = 0;
    /// Jumps to a cell, counted from the corner of the grid, or of the group for a member of one. The caller
    /// renders the scene once all stand where they should.
    virtual void setPosition(double x, double y, double z = 0);
    /// Glides there in a moment and renders the scene at the end.
    virtual void glideTo(double x, double y, double z = 0);

    /// The first renderer of the sprite's chain that is a `T`; none if there is none.
    template <class T = IIsoEngineObjectRenderer> Ref<T> getRenderer() const
    {
        const auto head = renderer();
        return head ? head->template getRenderer<T>() : Ref<T>();
    }

protected:
    explicit IIsoEngineObjectUi(int cellSize)
        : m_cellSize(cellSize)
    {
    }

    /// From a footprint and height in cells.
    void takeSize(const Pt& bounds);
    virtual Ref<IIsoEngineObjectRenderer> renderer() const { return {}; }

private:
    void gliding() { render(); }
    void arrived();

    const int m_cellSize;
};
