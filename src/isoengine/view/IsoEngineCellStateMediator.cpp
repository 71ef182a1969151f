#include "isoengine/view/IsoEngineCellStateMediator.h"

#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/IsoEngineProxy.h"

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

QStringList IsoEngineCellStateMediator::interests() const
{
    return { IsoEngineDefines::INFO_FREE_CELLS_CHANGED, IsoEngineProxy::INFO_GRID_SIZE_CHANGED,
        IsoEngineInternalDefines::INFO_ACTION_GHOST_ADDED,
        IsoEngineInternalDefines::INFO_ACTION_GHOST_REMOVED };
}

void IsoEngineCellStateMediator::handle(const Notification& notification)
{
    if (notification.name == IsoEngineProxy::INFO_GRID_SIZE_CHANGED) {
        m_overlay->clear(); // a grid on which nothing can be built at all isn't shaded
        m_isStale = false;
        return;
    }
    if (notification.name == IsoEngineDefines::INFO_FREE_CELLS_CHANGED)
        m_isStale = true;
    else
        m_isShown = notification.name == IsoEngineInternalDefines::INFO_ACTION_GHOST_ADDED;
    refresh();
}

void IsoEngineCellStateMediator::refresh()
{
    if (!m_isShown) {
        m_overlay->hide();
        return;
    }
    if (std::exchange(m_isStale, false))
        m_overlay->update(m_engine->cellStatusMap(), *m_engine->options());
    m_overlay->show();
}
