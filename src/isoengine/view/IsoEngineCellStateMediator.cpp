/*
 * Lays a picture of the cells' state under the objects and shows it from the ghost's coming to its
 * going. A change of the free cells marks the picture as stale, and refresh draws it anew only
 * while it is shown, so many changes in hiding cost one drawing.
 */
#include "isoengine/view/IsoEngineCellStateMediator.h"

#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/IsoEngineProxy.h"

IsoEngineCellStateMediator::IsoEngineCellStateMediator(const Ref<IsoView>& view)
    : Mediator(NAME, view)
{
    hear(IsoEngineDefines::INFO_FREE_CELLS_CHANGED, { this, &IsoEngineCellStateMediator::freeCellsChanged });
    hear(IsoEngineProxy::INFO_GRID_SIZE_CHANGED, { this, &IsoEngineCellStateMediator::gridSizeChanged });
    hear(IsoEngineInternalDefines::INFO_ACTION_GHOST_ADDED, { this, [this] { show(true); } });
    hear(IsoEngineInternalDefines::INFO_ACTION_GHOST_REMOVED, { this, [this] { show(false); } });
}

void IsoEngineCellStateMediator::onRegister()
{
    const auto scene = make<IsoScene>();
    scene->setId("sectorScene");
    scene->container()->setName("sectorScene");
    scene->addChild(m_overlay);
    viewAs<IsoView>()->addSceneAt(scene, 0); // below all objects
    scene->render();
    m_engine = find<IsoEngineProxy>();
}

void IsoEngineCellStateMediator::freeCellsChanged()
{
    m_isStale = true;
    refresh();
}

/// A grid on which nothing can be built at all isn't shaded.
void IsoEngineCellStateMediator::gridSizeChanged()
{
    // The old picture fits the old size. With the mark taken back as well, the overlay stays empty
    // until the free cells change.
    m_overlay->clear();
    m_isStale = false;
}

void IsoEngineCellStateMediator::show(bool isShown)
{
    m_isShown = isShown;
    refresh();
}

void IsoEngineCellStateMediator::refresh()
{
    if (!m_isShown) {
        m_overlay->hide();
        return;
    }
    // Comes after the check for hiding, so that the mark lasts until the overlay is shown.
    if (std::exchange(m_isStale, false))
        m_overlay->update(m_engine->cellStatusMap(), *m_engine->options());
    m_overlay->show();
}
