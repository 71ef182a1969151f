#pragma once

#include "tessaly/display/IsoSprite.h"

class IsoEngineConfigurationVO;

/// Shades the cells on which nothing can be built, so that the free ground stands out.
class IsoEngineCellStateUi : public IsoSprite {
public:
    IsoEngineCellStateUi() { hide(); }

    /// The map's rows, with values of `IsoEngineCellState`.
    void update(const std::vector<std::vector<int>>& cellStatusMap, const IsoEngineConfigurationVO& options);
    void clear();

    void show() { container()->setVisible(true); }
    void hide() { container()->setVisible(false); }
};
