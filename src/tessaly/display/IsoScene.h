#pragma once

#include "tessaly/display/ISceneRenderer.h"
#include "tessaly/display/IsoDisplayObject.h"

/// Keeps its objects in the order in which they hide each other. It sorts them when it is rendered, and only
/// if something has changed.
class IsoScene : public IsoContainer {
public:
    IsoScene();

    /// A display container that shows the scene directly; without one, a view or nobody does.
    Ref<Container> hostContainer() const { return m_host.lock(); }
    void setHostContainer(const Ref<Container>& host);

    bool isInvalidated() const override { return m_invalidated; }
    void invalidateScene() { m_invalidated = true; }

    bool layoutEnabled = true;
    bool stylingEnabled = true;
    /// The class of the scene renderer that sorts, and of those that run after it. None is ignored.
    const Class& layoutRenderer() const { return *m_layoutRenderer; }
    void setLayoutRenderer(const Class* type);
    const std::vector<const Class*>& styleRenderers() const { return m_styleRenderers; }
    void setStyleRenderers(const std::vector<const Class*>& types);

    void addChildAt(const Ref<iso::Node>& child, int index) override;
    void setChildIndex(const Ref<iso::Node>& child, int index) override;
    void removeAllChildren(bool dispose = false) override;

protected:
    void renderLogic(bool recursive) override;
    void childRemoved(const Ref<iso::Node>& child, bool dispose) override;
    void childInvalidated() override { m_invalidated = true; }

private:
    void style(const Class& renderer);

    Weak<Container> m_host;
    const Class* m_layoutRenderer;
    std::vector<const Class*> m_styleRenderers;
    bool m_invalidated = false;
};
