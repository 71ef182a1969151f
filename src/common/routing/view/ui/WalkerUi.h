#pragma once

#include "common/gamedata/view/ui/iteminstancerenderer/utils/FigureUi.h"
#include "common/routing/model/vo/WalkerVO.h"
#include "isoengine/util/assets/IsoEngineTextureAtlasLoader.h"
#include "runtime/core/Signal.h"

class IsoEngineItemInstanceUi;

/// Somebody who walks across a road, in the club's colour. The pictures are in the atlas "tiny".
class WalkerUi : public FigureUi, public IAssetListener {
public:
    WalkerUi(int cellSize, const Ref<WalkerVO>& walker);

    /// The walker has crossed the cell.
    Signal<Ref<WalkerUi>> completeSignal;
    const Ref<WalkerVO>& walker() const { return m_walker; }

    /// Shown there and nowhere else; on none, not at all.
    void standOn(const Ref<IsoEngineItemInstanceUi>& road);
    /// Begins to cross the walker's cell.
    void walk();
    /// Once a frame. Before the pictures are there, nobody moves.
    void update();
    void dispose() override;

    void assetLoaded(const QString& url, const Value& atlas) override;
    void assetError(const QString&) override { }

private:
    void beginSegment();

    const int m_cellSize;
    const Ref<WalkerVO> m_walker;
    Weak<IsoEngineItemInstanceUi> m_road;

    double m_speed; // cells a second
    double m_lane; // where the walker crosses the sides of cells, from their middle
    QString m_direction;
    std::deque<QPointF> m_path; // in cells, from the middle of the road
    double m_start = 0, m_end = 0; // when the walker passes the path's first two points

    const Ref<IsoEngineTextureAtlasLoader> m_atlasLoader = make<IsoEngineTextureAtlasLoader>();
    Ref<gpu::TextureAtlas> m_atlas; // owned by all loaders together
};
