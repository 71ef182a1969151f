#pragma once

#include "runtime/gpu/Sprite.h"
#include "tessaly/core/Node.h"
#include "tessaly/geom/IBounds.h"

class IsoDisplayObject;

/// A node that is seen: it owns a container of the display tree, which stands in that of its parent.
class IsoContainer : public iso::Node {
public:
    explicit IsoContainer(const Ref<gpu::Sprite>& container = make<gpu::Sprite>());

    /// What shows the node. It takes no touches: the engine finds out itself which cell was touched.
    const Ref<gpu::Sprite>& container() const { return m_container; }
    /// Whether the parent shows the node. A change is seen after the next render.
    bool includeInLayout() const { return m_includeInLayout; }
    void setIncludeInLayout(bool include);
    /// The children that are shown, in the order in which they came.
    const std::vector<Ref<IsoContainer>>& displayListChildren() const { return m_displayListChildren; }
    /// The place among what the parent shows; -1 if it isn't shown.
    int depth() const;

    /// The box that it takes in the engine's space: around all that it shows, if it has no place of its own.
    virtual IBounds isoBounds() const { return SceneBounds(*this); }

    /// Whether there are changes that the next render applies.
    virtual bool isInvalidated() const { return false; }
    std::vector<Ref<IsoContainer>> invalidatedChildren() const;
    /// Applies the changes, and those of all nodes below if it is recursive.
    void render(bool recursive = true);

    void addChildAt(const Ref<iso::Node>& child, int index) override;
    void setChildIndex(const Ref<iso::Node>& child, int index) override;
    void removeAllChildren(bool dispose = false) override;
    /// Puts a child before all others that are shown, as if it had come first.
    void lowerChild(const Ref<IsoContainer>& child);
    /// Brings shown children into this order, which must hold all of them, at once.
    void arrangeChildren(const std::vector<Ref<IsoContainer>>& order);
    void dispose() override;

protected:
    virtual void preRenderLogic() { }
    virtual void renderLogic(bool recursive);
    virtual void postRenderLogic() { }

    void childRemoved(const Ref<iso::Node>& child, bool dispose) override;
    virtual void childInvalidated() { }

private:
    friend class IsoDisplayObject;
    void applyLayout(IsoContainer& parent);

    const Ref<gpu::Sprite> m_container;
    std::vector<Ref<IsoContainer>> m_displayListChildren;
    bool m_includeInLayout = true;
    bool m_includeInLayoutChanged = false;
};
