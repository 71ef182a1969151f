#pragma once

#include "runtime/display/Sprite.h"
#include "tessaly/display/IsoSprite.h"

class IsoEngineConfigurationVO;

/// Shades the cells on which nothing can be built, so that the free ground stands out.
class IsoEngineCellStateUi : public IsoSprite {
public:
    IsoEngineCellStateUi();

    /// The map's rows, with values of `IsoEngineCellState`.
    void update(const std::vector<std::vector<int>>& cellStatusMap, const IsoEngineConfigurationVO& options);
    void clear() { m_shade->canvas().clear(); }

    void show() { m_shade->setVisible(true); }
    void hide() { m_shade->setVisible(false); }

private:
    const Ref<Shape> m_shade = make<Shape>();
};
