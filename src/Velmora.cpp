/*
 * Begins and ends runs of the game inside one process. A run starts by setting the global
 * MainDefines, then shows the loading screen and builds a VelmoraApp beneath it; ending it takes
 * these apart again and resets the static state that would leak into the next run. The Android
 * variant adds two things: it derives the asset flags from screen and system version, and it
 * adjusts the full-screen mode at each activation.
 */
#include "Velmora.h"

#include "VelmoraApp.h"
#include "common/gamedata/GameState.h"
#include "isoengine/util/assets/IsoEngineTextureAtlasLoader.h"
#include "modules/login/LoginDefines.h"
#include "modules/main/Main.h"
#include "modules/main/MainDefines.h"
#include "runtime/app/Application.h"
#include "runtime/app/Errors.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/device/Device.h"
#include "runtime/device/Extensions.h"
#include "runtime/gpu/Layer.h"
#include "runtime/time/Clock.h"
#include "ui/assets/AssetLoader.h"
#include "ui/preloader/Preloader.h"

Velmora::~Velmora() = default;

void Velmora::construct()
{
    Application& application = Application::get();
    application.stage().add(this);
    Clock::get().setFrameRate(30); // until the game is seen

    // The search ignores case, so "International-Test" counts as well. Anything without that word
    // gets the DACH version and its loading bar.
    const bool international = application.launchParameters.value("environment_core")
                                   .contains("international", Qt::CaseInsensitive);
    MainDefines::VERSION = international ? MainDefines::INTERNATIONAL_VERSION : MainDefines::DACH_VERSION;
    MainDefines::RELEASE_VERSION = application.descriptor.versionNumber;
    MainDefines::SUPPORTED_LANGUAGES = application.descriptor.supportedLanguages.split(' ');
    MainDefines::USE_ADJUST = !Device::get().system.contains("windows", Qt::CaseInsensitive);

    const auto preloader = make<Preloader>(ClipLibrary::shared().make(
        international ? "PreloaderProgressbarInternational" : "PreloaderProgressbar"));
    add(preloader->displayObject());
    preloader->setPercent(100); // the program is loaded before it runs

    // Comes before the app is made, so that the flags are settled when the main module starts.
    detectDeviceCategory();
    m_app = make<VelmoraApp>();
    // Index 0 puts the game behind the loading screen, which was added first and has to cover it.
    insert(m_app, 0);
    m_app->init(preloader);
}

void Velmora::endRun()
{
    const Ref<Velmora> alive(this); // also off the stage
    // The order matters: the main module is disposed while its core still exists, and m_app is
    // released only after the first step has used it. Each step is guarded by itself, so one
    // failure doesn't skip the rest.
    const std::function<void()> steps[] {
        [&] { m_app->main()->dispose(); },
        [] { AssetLoader::reset(); },
        [] { IsoEngineTextureAtlasLoader::clearCache(); },
        [] { Core::remove(Main::NAME); },
        [] {
            if (const auto gpu = gpu::Layer::current())
                gpu->dispose();
        },
        [&] { removeAll(); },
        [&] { m_app = nullptr; },
        [] { Application::get().endRun(); },
    };
    for (const auto& step : steps) // a run that can't end properly is no reason not to begin another
        guarded("ending a run of the game", step);
    LoginDefines::LOGIN_TYPE = {};
    GameState::setCurrentState({});
}

VelmoraAndroid::VelmoraAndroid()
{
    MainDefines::IS_ANDROID_DEVICE = true;
    MainDefines::useATF_Textures = false;
    Application::get().on(Application::ACTIVATE, this, &VelmoraAndroid::fillScreen);
}

void VelmoraAndroid::detectDeviceCategory()
{
    constexpr double SMALL_SCREEN = 500; // pixels on its short side
    constexpr int RECENT_VERSION = 41; // 4.1
    const QSizeF screen = Device::get().screenSize();
    const bool isSmall = std::min(screen.width(), screen.height()) < SMALL_SCREEN;

    const QStringList version = Device::get().systemVersion.split('.');
    // A version without a second part, such as "5", counts as minor 0. Splitting yields at least
    // one part, so version[0] exists even for an empty text.
    bool isMajorKnown = false, isMinorKnown = version.size() < 2;
    const int major = version[0].toInt(&isMajorKnown);
    const int minor = isMinorKnown ? 0 : version[1].toInt(&isMinorKnown);
    // "4.0.4" gives 40 and is old, "4.1.2" gives 41 and is recent. A part that isn't a number
    // makes the version count as old.
    const bool isRecent = isMajorKnown && isMinorKnown && major * 10 + minor >= RECENT_VERSION;

    MainDefines::LOW_MENU_ASSETS_ACTIVE = isSmall;
    const bool isSimulated = Device::get().isDebugger && Device::get().system.contains("Windows");
    // A small screen is excluded here, so this flag and LOW_MENU_ASSETS_ACTIVE are never both set
    // by this method.
    MainDefines::LOW_MEMORY_FAMILY_ACTIVE = !isRecent && !isSmall && !isSimulated;
}

void VelmoraAndroid::fillScreen()
{
    bool& fillsScreen = Application::get().fillsScreen;
    fillsScreen = true;
    try {
        const auto screen = Extensions::get().fullScreen;
        if (!screen->isSupported())
            return;
        if (screen->hasImmersiveMode()) {
            fillsScreen = false; // it does more than a window can
            screen->setImmersive(true);
        } else
            screen->showSystemBars();
    } catch (const std::exception&) {
        // The call may have failed after the immersive branch cleared the flag, so it is set
        // again.
        fillsScreen = true;
    }
}
