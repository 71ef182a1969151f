#include "VelmoraApp.h"

#include "LoggingFacade.h"
#include "common/logging/Log.h"
#include "modules/main/Main.h"
#include "ui/preloader/Preloader.h"

VelmoraApp::VelmoraApp()
{
    if (!Core::has(Main::NAME))
        Core::install(Main::NAME, make<LoggingFacade>());
}

VelmoraApp::~VelmoraApp() = default;

void VelmoraApp::init(const Ref<IPreloader>& preloader)
{
    Log::logLevelFilter = Log::LEVEL_DEBUG;
    m_preloader = preloader.as<Preloader>();
    m_main = make<Main>(Main::NAME, Main::NAME, this);
    add(m_main);
    m_main->startup();
    m_main->setVisible(false); // until the game starts
}

void VelmoraApp::setRequiredNotificatins(const QStringList& list)
{
    if (m_preloader)
        m_preloader->setListNoteInterests(list);
}

void VelmoraApp::handlePreloaderNotification(const QString& name)
{
    if (m_preloader)
        m_preloader->requestFinished(name);
}

void VelmoraApp::showPreloaderImage()
{
    if (m_preloader)
        m_preloader->showImage();
}

void VelmoraApp::hidePreloaderImage()
{
    if (m_preloader)
        m_preloader->hideImage();
}

void VelmoraApp::disposePreloader()
{
    if (!m_preloader)
        return;
    m_preloader->displayObject()->removeFromParent();
    m_preloader->dispose();
    m_preloader = nullptr;
}
