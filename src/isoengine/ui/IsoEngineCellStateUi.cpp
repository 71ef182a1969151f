#include "isoengine/ui/IsoEngineCellStateUi.h"

#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "isoengine/model/vo/IsoEngineGridVo.h"
#include "isoengine/ui/utils/GroundShapes.h"

#include <QPainter>

namespace {

constexpr QColor SHADE(0x2C, 0x2C, 0x2C, 255 * 3 / 10);
constexpr int FINENESS = 16; // pixels along a cell: its edges are as soft as one of them

} // namespace

/// One picture that lies on the ground, so that the camera moves it without painting anything anew.
void IsoEngineCellStateUi::update(
    const std::vector<std::vector<int>>& cellStatusMap, const IsoEngineConfigurationVO& options)
{
    clear();
    const int rows = int(cellStatusMap.size()), columns = rows > 0 ? int(cellStatusMap[0].size()) : 0;
    if (columns == 0)
        return;
    QImage shade(columns * FINENESS, rows * FINENESS, QImage::Format_ARGB32_Premultiplied);
    shade.fill(SHADE);
    QPainter painter(&shade);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x)
            if (cellStatusMap[y][x] == IsoEngineCellState::AVAILABILITY_FREE)
                painter.fillRect(x * FINENESS, y * FINENESS, FINENESS, FINENESS, Qt::transparent);
    painter.end();

    const double cellSize = options.gridCellSize;
    sprites()->add(make<IsoImage>(make<gpu::Texture>(shade), Pt(columns * cellSize, rows * cellSize)));
    renderSprites();
}

void IsoEngineCellStateUi::clear()
{
    sprites()->items.clear();
    renderSprites();
}
