#include "isoengine/ui/IsoEngineCellStateUi.h"

#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "isoengine/model/vo/IsoEngineGridVo.h"
#include "tessaly/geom/IsoMath.h"

namespace {

constexpr uint32_t SHADE = 0x2C2C2C;
constexpr double SHADE_ALPHA = 0.3;

} // namespace

IsoEngineCellStateUi::IsoEngineCellStateUi()
{
    const auto skins = make<List<>>();
    skins->add(m_shade);
    setSprites(skins);
    hide();
}

void IsoEngineCellStateUi::update(
    const std::vector<std::vector<int>>& cellStatusMap, const IsoEngineConfigurationVO& options)
{
    auto& canvas = m_shade->canvas().clear().fill(SHADE, SHADE_ALPHA);
    const auto corner = [&](size_t x, size_t y) {
        return IsoMath::isoToScreen({ double(x * options.gridCellSize), double(y * options.gridCellSize) })
            .flat();
    };
    // Blocked cells that lie side by side in a row make one shape. All are one fill, so that no seams show.
    for (size_t y = 0; y < cellStatusMap.size(); ++y) {
        const auto& row = cellStatusMap[y];
        for (size_t from = 0, to; from < row.size(); from = to) {
            for (to = from + 1; to < row.size() && row[to] == row[from];)
                ++to;
            if (row[from] == IsoEngineCellState::AVAILABILITY_BLOCKED)
                canvas.polygon(
                    QPolygonF({ corner(from, y), corner(to, y), corner(to, y + 1), corner(from, y + 1) }));
        }
    }
}
