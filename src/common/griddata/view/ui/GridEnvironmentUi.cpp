/*
 * Fills one container with the land around the grid: two rows of two pictures, or a plain green
 * square on devices with little memory. renderEnvironment queues the pictures and show places them
 * once the queue is done; both ways end with environmentUpdatedSignal.
 */
#include "common/griddata/view/ui/GridEnvironmentUi.h"

#include "runtime/device/Device.h"
#include "runtime/gpu/Image.h"
#include "ui/assets/TypeLoaders.h"

namespace {

constexpr int LARGE_GRID = 31; // cells, from which on the grounds need the other pictures
constexpr int TILE = 2048;
constexpr uint32_t GRASS = 0x4E831E;

/// Where the grounds' rear corner is in the pictures.
constexpr double CORNER_IN_SMALL = TILE - 2 * 356 - 33, CORNER_IN_LARGE = TILE / 2 + 26;

/// The first tablets don't have the memory for four such pictures.
bool hasLittleMemory()
{
    const QString system = Device::get().system.toLower();
    return system.contains("ipad1") || system.contains("ipad3g");
}

} // namespace

QStringList GridEnvironmentUi::files() const
{
    // Width 30 leads to background_01.jpg, width 31 to background_40_01.jpg.
    const QString size = m_gridWidth < LARGE_GRID ? "" : "40_";
    QStringList files;
    for (int i = 1; i <= 4; ++i)
        files << "static/images/background_" + size + "0" + QString::number(i) + ".jpg";
    return files;
}

void GridEnvironmentUi::renderEnvironment(int gridWidth)
{
    if (gridWidth == m_gridWidth)
        return;
    // Before the new width is stored, as dispose sets it back to -1.
    dispose();
    m_gridWidth = gridWidth;
    if (hasLittleMemory()) {
        const auto grass = make<gpu::Quad>(2 * TILE, 2 * TILE, GRASS);
        grass->setPosition(-TILE, -TILE);
        m_container->add(grass);
        environmentUpdatedSignal.dispatch();
        return;
    }
    for (const QString& file : files())
        m_loader->enqueue(file);
    m_loader->loadQueue({}, { this, &GridEnvironmentUi::show });
}

/// A picture that couldn't be loaded leaves a gap.
void GridEnvironmentUi::show()
{
    const QStringList pictures = files();
    for (int i = 0; i < pictures.size(); ++i) {
        const QImage picture = loadedPicture(m_loader->getAsset(pictures[i]));
        AssetLoader::instance().unload(pictures[i]);
        if (picture.isNull())
            continue;
        const auto tile = make<gpu::Image>(make<gpu::Texture>(picture));
        // Row by row: index 1 stands at (2048, 0), index 2 at (0, 2048).
        tile->setPosition(i % 2 * TILE, i / 2 * TILE);
        m_container->add(tile);
    }
    // Brings the seam between left and right to x 0 and the rear corner to y 0: up by 1303 for
    // small grids, by 1050 for large ones.
    m_container->setPosition(-TILE, m_gridWidth < LARGE_GRID ? -CORNER_IN_SMALL : -CORNER_IN_LARGE);
    environmentUpdatedSignal.dispatch();
}

void GridEnvironmentUi::dispose()
{
    m_loader->cancel();
    m_container->removeAll();
    // Lets the same width be rendered again after a dispose.
    m_gridWidth = -1;
}
