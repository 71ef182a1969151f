/*
 * Holds one run together: the constructor provides the core, init() starts the main module in it,
 * and the remaining methods pass loading progress on to the preloader. The preloader is kept only
 * until disposePreloader(), and the methods that forward to it check for that. On iOS the app also
 * keeps the picture out of portrait.
 */
#include "VelmoraApp.h"

#include "LoggingFacade.h"
#include "common/logging/Log.h"
#include "modules/main/Main.h"
#include "runtime/device/Device.h"
#include "runtime/device/Extensions.h"
#include "ui/preloader/Preloader.h"

namespace {

bool isPortrait(Orientation orientation)
{
    return orientation == Orientation::Upright || orientation == Orientation::UpsideDown;
}

} // namespace

VelmoraApp::VelmoraApp()
{
    // A core that is already installed under this name is kept. Velmora::endRun() removes it, so
    // the next run gets a fresh one.
    if (!Core::has(Main::NAME))
        Core::install(Main::NAME, make<LoggingFacade>());
}

VelmoraApp::~VelmoraApp() = default;

void VelmoraApp::init(const Ref<IPreloader>& preloader)
{
    Log::logLevelFilter = Log::LEVEL_DEBUG;
    m_preloader = preloader.as<Preloader>();
    if (Device::get().manufacturer.contains("iOS"))
        holdLandscape();
    m_main = make<Main>(Main::NAME, Main::NAME, this);
    add(m_main);
    m_main->startup();
    m_main->setVisible(false); // until the game starts
}

/// These devices turn the picture with the hand, and the game is drawn for a wide screen.
void VelmoraApp::holdLandscape()
{
    const auto screen = Extensions::get().orientation;
    screen->on(OrientationEvent::CHANGING, this, &VelmoraApp::refusePortrait);
    screen->on(OrientationEvent::CHANGE, this, &VelmoraApp::leavePortrait);
    // The listeners only hear later changes; the device may already be upright now.
    leavePortrait();
}

void VelmoraApp::refusePortrait(OrientationEvent& change)
{
    // Stops the turn before it happens. leavePortrait() handles the case where the picture is in
    // portrait all the same.
    if (isPortrait(change.next))
        change.preventDefault();
}

void VelmoraApp::leavePortrait()
{
    const auto screen = Extensions::get().orientation;
    if (isPortrait(screen->orientation()))
        screen->turnTo(Orientation::RotatedRight);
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
    // The picture leaves the display tree before the preloader is disposed. Clearing the reference
    // makes a second call return early.
    m_preloader->displayObject()->removeFromParent();
    m_preloader->dispose();
    m_preloader = nullptr;
}
