#pragma once

#include "common/gamedata/view/ui/iteminstancerenderer/GameItemInstanceStateRenderer.h"

class IsoEngineProxy;

/// Draws a road or a fence, joined to those of its kind beside it: "road_Pending_E_S.png" turns from east to
/// south.
class PathRenderer : public GameItemInstanceStateRenderer {
public:
    PathRenderer(const ItemLevel& getItemLevel, const Ref<IsoEngineProxy>& engine)
        : GameItemInstanceStateRenderer(getItemLevel)
        , m_engine(engine)
    {
    }

    void render() override;
    void setPosition(double x, double y, double z) override;
    void dispose() override;

protected:
    /// Its neighbours may be others.
    bool isInvaidated(const Ref<GameItemInstanceVO>&) const override { return true; }
    Ref<gpu::Texture> renderTexture(const Look& look) const override;

private:
    /// The one that it is joined to at that step away; none if there is none.
    Ref<PathRenderer> neighborAt(int x, int y) const;
    /// Those that it was joined to, and those that it is joined to now.
    void updateNeighbors();

    const Weak<IsoEngineProxy> m_engine; // which holds the sprites' objects
    std::vector<Weak<PathRenderer>> m_neighbors;
    bool m_isOnGrid = false;
};
