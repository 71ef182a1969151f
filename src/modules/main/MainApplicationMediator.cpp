/*
 * Runs the start of the game as a chain in which one step begins when the one before reports back.
 * Local texts come first, then the modules for signing in; a login loads the remote texts, these
 * lead to the GPU layer, its root to the feature modules, and the first grid content starts the
 * game. Meanwhile finished requests move the loading bar, and a change of the stage's size is
 * passed on to the GPU view, the login overlay and GuiDefines. m_gpu and m_initialized keep the
 * later steps from running twice.
 */
#include "modules/main/MainApplicationMediator.h"

#include "VelmoraApp.h"
#include "common/adjustTracking/AdjustModule.h"
#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/Requests.h"
#include "common/facebook/FbDefines.h"
#include "common/facebook/FbModule.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/griddata/GridDataDefines.h"
#include "common/logging/Log.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "gettext/services/CatalogueSources.h"
#include "isoengine/IsoEngineDefines.h"
#include "modules/admin/CheatDefines.h"
#include "modules/admin/CheatModule.h"
#include "modules/gui/GuiDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/login/LoginModule.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/GpuUi.h"
#include "modules/main/MainDefines.h"
#include "modules/main/MainProxy.h"
#include "modules/main/ModuleHolders.h"
#include "modules/main/ModuleTable.h"
#include "modules/match/MatchDefines.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/getPopupScale.h"
#include "modules/popups/view/PopupMediator.h"
#include "modules/team/TeamDefines.h"
#include "modules/tournament/TournamentDefines.h"
#include "runtime/app/Application.h"
#include "runtime/clip/Clip.h"
#include "runtime/device/Device.h"
#include "runtime/files/Folders.h"
#include "runtime/time/Tween.h"
#include "ui/assets/CachingLoader.h"
#include "ui/assets/TypeLoaders.h"

#include <QDir>

namespace {

constexpr auto TEXTS = "frontend"; // the domain of the game's texts

/// What the loading bar counts. Some of it is never reported, so the bar stays below its end.
const QStringList START_UP_STEPS {
    MainDefines::INIT_LOCALIZATION,
    CommunicatorApiDefines::GET_BALANCING,
    CommunicatorApiDefines::GET_USER,
    CommunicatorApiDefines::GET_ITEM_INSTANCES,
    CommunicatorApiDefines::GET_ALL_COUNTRIES,
    CommunicatorApiDefines::GET_ALL_ACHIEVEMENTS,
    CommunicatorApiDefines::GET_SUCCEEDED_ACHIEVEMENT_INSTANCES,
    CommunicatorApiDefines::GET_NPC_LIST,
    CommunicatorApiDefines::GET_QUEST_TASK_INSTANCES,
    CommunicatorApiDefines::GET_TRAININGS,
    CommunicatorApiDefines::GET_ALL_SOUNDS,
    CommunicatorApiDefines::GET_TEAM,
    IsoEngineDefines::CMD_SET_FIXED_ENVIRONMENT,
};

Stage& stage() { return Application::get().stage(); }

} // namespace

MainApplicationMediator::MainApplicationMediator(const QString& name, const Ref<Main>& main)
    : Mediator(name, main)
    , m_requiredActions(START_UP_STEPS)
    , m_touches(make<TouchArbiter>(Ref<Container>(main->application())))
{
    using Self = MainApplicationMediator;
    hear(CommunicatorDefines::INFO_REQUEST_COMPLETED, { this, &Self::requestCompleted });
    hear(GridDataDefines::INFO_GRID_CONTENT_CHANGED, { this, &Self::startGame });
    hear(TeamDefines::INFO_TEAM_CREATION_REQUIRED, { this, &Self::teamCreationRequired });
    // Both ways of signing in go on with the same step, and so do both ways of asking for a login
    // below.
    hear(FbDefines::INFO_FACEBOOK_USER_LOGGED_IN, { this, &Self::userLoggedIn });
    hear(LoginDefines::INFO_LOCALE_USER_LOGGED_IN, { this, &Self::userLoggedIn });
    hear(FbDefines::INFO_LOGIN_REQUIRED, { this, &Self::loginRequired });
    hear(LoginDefines::INFO_LOGIN_REQUIRED, { this, &Self::loginRequired });
    hear(LoginDefines::INFO_LOGIN_OVERLAY_REQUIRED, { this, &Self::placeLoginOverlay });
    hear(PopupDefines::INFO_OPEN_POPUP, { &*m_touches, &TouchArbiter::giveBackClassicTree });
}

void MainApplicationMediator::onRegister()
{
    // Worked out once from the stage's size at the start; onResize() leaves it as it is.
    GuiDefines::popupScale = getPopupScale(int(stage().stageWidth()), int(stage().stageHeight()));
    module()->application()->setRequiredNotificatins(m_requiredActions);
    stage().on(Stage::RESIZE, this, &MainApplicationMediator::onResize);
    // Called by hand, as the stage may have its size already and send no event. It fills
    // GuiDefines before the first module starts.
    onResize();
    initLocalizationLocal();
}

void MainApplicationMediator::onRemove()
{
    // Texts, stage and application outlive this mediator, so its listeners have to be taken off.
    Texts::get().off(this);
    stage().off(this);
    Application::get().off(this);
}

// Texts

void MainApplicationMediator::initLocalizationLocal()
{
    const QString language = find<FlashVarsProxy>()->getValue("locale").to<QString>();
    Texts& texts = Texts::get();
    texts.setLocale(Texts::localeOf(language.isEmpty() ? "en" : language));
    texts.setDomain(TEXTS);
    // The listeners come before bindDomain(), which could be done with local files at once.
    awaitTexts("local", &MainApplicationMediator::onLocalizationLocalComplete);
    texts.bindDomain(TEXTS, "./",
        make<LocalFilesystemService>(folderPath(Folder::Application) + QDir::separator() + "i18n"));
}

/// The run goes on without those that can't be loaded.
void MainApplicationMediator::awaitTexts(const QString& origin, void (MainApplicationMediator::*next)())
{
    Texts::get().on(LoadEvent::COMPLETE, this, next);
    Texts::get().on(ErrorEvent::IO_ERROR, this, [this, origin, next](const ErrorEvent& error) {
        Log::error(QString("couldn't load %1 localization! errorId: %2, message: %3")
                       .arg(origin)
                       .arg(error.id)
                       .arg(error.text));
        (this->*next)();
    });
}

void MainApplicationMediator::onLocalizationLocalComplete()
{
    Log::debug("initialized local locale");
    // Without this, the remote load would call this method again and start the sign-in modules a
    // second time.
    Texts::get().off(this);
    initLoginModules();
}

/// The backend may have newer texts than the program.
void MainApplicationMediator::initLocalizationRemote()
{
    const QString base = find<FlashVarsProxy>()->getValue("baseUrl").to<QString>();
    awaitTexts("remote", &MainApplicationMediator::onLocalizationRemoteComplete);
    // For the device's account, LoginProxy sets REVISION before it announces the login, so the
    // value is current here.
    Texts::get().bindDomain(TEXTS, "./", make<URLLoaderService>(base + "i18n", MainDefines::REVISION), true);
}

void MainApplicationMediator::onLocalizationRemoteComplete()
{
    Log::debug("initialized remote locale");
    Texts::get().off(this);
    // This step is reported by hand, as it doesn't come in through requestCompleted().
    module()->application()->handlePreloaderNotification(MainDefines::INIT_LOCALIZATION);
    initGpu();
}

// Signing in

void MainApplicationMediator::initLoginModules()
{
    // The request channel comes first, because the login module sends its requests through it.
    core()->registerMediator(make<CommunicatorModuleMediator>(
        CommunicatorModuleMediator::NAME, make<CommunicatorModule>(CommunicatorModule::NAME, coreKey())));
    if (MainDefines::USE_ADJUST)
        start(make<AdjustModule>(coreKey()));
    initPopupModule();
    const auto timers = make<SuperTimerProxy>();
    core()->registerProxy(timers);
    timers->init();
    start(make<FbModule>(FbModule::NAME, coreKey()));
    start(make<LoginModule>(LoginModule::NAME, coreKey()));
    send(MainDefines::CMD_CHECK_FIRST_APP_START);
    send(MainDefines::CMD_ADD_ANDROID_KEYBOARD_HANDLER);
}

void MainApplicationMediator::initPopupModule()
{
    // FailureMediator calls this before each of its popups, so a repeated call must do nothing.
    if (core()->hasMediator(PopupMediator::NAME))
        return;
    // During the first sign-in m_gpu is still null, and the popup module gets no overlay
    // container. It gets one if the first call comes when the GPU root exists.
    const auto gpu = m_gpu ? m_gpu->root<GpuUi>() : Ref<GpuUi>();
    start(make<PopupModule>(coreKey(), gpu ? gpu->overlayContainer : Ref<gpu::Sprite>()));
}

void MainApplicationMediator::start(const Ref<ModuleCore>& module)
{
    // Added before its startup in every case, whereas a feature module's row decides on the order.
    this->module()->add(module);
    module->startup();
}

void MainApplicationMediator::loginRequired() { module()->application()->hidePreloaderImage(); }

/// The overlay falls in from above, at the right edge.
void MainApplicationMediator::placeLoginOverlay(const Ref<Clip>& overlay)
{
    constexpr double FALL = 1.6; // seconds
    if (!overlay)
        return;
    m_loginOverlay = overlay;
    overlay->goToAndStop(1);
    fitLoginOverlay();
    // Needs the scaled height, so it follows fitLoginOverlay(): an overlay 900 high that rests at
    // 0 starts at -900, just out of sight.
    overlay->setY(overlay->y() - overlay->height());
    stage().add(overlay);
    Tween::to(overlay, FALL, { { "y", 0 } }, { .easing = easing::bounceOut });
}

void MainApplicationMediator::fitLoginOverlay()
{
    constexpr double WIDE = 3.0 / 2;
    constexpr double DRAWN_HEIGHT = 1750, DRAWN_HEIGHT_WIDE = 1575;
    // The reference is weak, and onResize() also calls this before an overlay has been placed or
    // after it has gone.
    const auto overlay = m_loginOverlay.lock();
    if (!overlay)
        return;
    const QSizeF screen = Device::get().screenSize();
    // Sorted by length, so that it doesn't matter how the device is held: 1920 by 1080 gives about
    // 1.78 either way. That is above 1.5, so on a stage 1080 high the scale is 1080 / 1575, about
    // 0.69.
    const double longSide = std::max(screen.width(), screen.height());
    const double shortSide = std::min(screen.width(), screen.height());
    overlay->setScale(
        stage().stageHeight() / (longSide / shortSide > WIDE ? DRAWN_HEIGHT_WIDE : DRAWN_HEIGHT));
    // Read after the scaling, so that the overlay's right side meets the edge of the stage.
    overlay->setX(stage().stageWidth() - overlay->width());
}

void MainApplicationMediator::userLoggedIn()
{
    // Needed again, since loginRequired() may have hidden it while the player was choosing.
    module()->application()->showPreloaderImage();
    initLocalizationRemote();
}

// The GPU tree

void MainApplicationMediator::initGpu()
{
    // A further login in the same run loads the remote texts once more and gets here again; the
    // layer and the modules are kept.
    if (m_gpu)
        return;
    m_touches->begin();
    Application& application = Application::get();
    m_gpu = make<gpu::Layer>(application, Class::of<GpuUi>());
    // Set before start(), so that the root isn't missed if it is created at once.
    m_gpu->on(gpu::Layer::ROOT_CREATED, this, &MainApplicationMediator::onRootCreated);
    m_gpu->start();
    if (Device::get().isDebugger)
        m_gpu->showStatistics();
    // Registered only now, because both handlers use m_gpu without a check.
    application.on(Application::ACTIVATE, this, &MainApplicationMediator::onActivate);
    application.on(Application::DEACTIVATE, this, &MainApplicationMediator::onDeactivate);
}

void MainApplicationMediator::onRootCreated()
{
    const auto root = m_gpu->root<GpuUi>();
    m_touches->watch(root);
    // The modules are made with the root's containers, so it must exist; they start before the
    // notification, so that they can hear it.
    initModules();
    send(MainDefines::INFO_GPU_PREPARED, root);
}

void MainApplicationMediator::onActivate()
{
    m_gpu->start();
    m_touches->giveBackClassicTree();
}

void MainApplicationMediator::onDeactivate() { m_gpu->stop(); }

void MainApplicationMediator::onResize()
{
    const QSizeF size(stage().stageWidth(), stage().stageHeight());
    // The stage can change its size before the layer has a root, and then there is no GPU view to
    // fit.
    if (m_gpu && m_gpu->root()) {
        m_gpu->stage().resize(size);
        m_gpu->setViewPort({ QPointF(), size });
    }
    fitLoginOverlay();
    // The overlay has been fitted even so; just the notification is left out when the size is the
    // same as before.
    if (size == QSizeF(GuiDefines::width, GuiDefines::height))
        return;
    GuiDefines::width = size.width();
    GuiDefines::height = size.height();
    send(GuiDefines::INFO_RESIZE);
}

// The modules

void MainApplicationMediator::initModules()
{
    AssetLoader& assets = AssetLoader::instance();
    // The address and the loaders are set before the modules start, as these may ask for assets
    // right away.
    assets.init(find<FlashVarsProxy>()->getValue("baseUrl").to<QString>());
    for (const auto extension : { VECTOR_CLIP, "atf", "png", "xml", "json", "jpg", "jpeg", "gif" })
        assets.setLoaderByType<CachingLoader>(extension);

    // The order of the table is the order of the start.
    for (const ModuleRow& row : featureModules())
        start(row);
    find<MainProxy>()->setFlashReady(true);
    stage().on(KeyEvent::KEY_UP, this, &MainApplicationMediator::onConsoleKey);
    if (Device::get().system.contains("windows", Qt::CaseInsensitive))
        stage().on(KeyEvent::KEY_UP, this, &MainApplicationMediator::onDebugKey);
}

void MainApplicationMediator::start(const ModuleRow& row)
{
    const auto module = row.make(coreKey(), *m_gpu->root<GpuUi>());
    // Kept whatever the row's place says, so that the module lives on even if neither branch below
    // adds it.
    m_modules.push_back(module);
    if (row.place == ModuleRow::ADDED_BEFORE_START)
        this->module()->add(module);
    if (row.hold)
        core()->registerMediator(row.hold(module));
    else
        module->startup();
    if (row.place == ModuleRow::ADDED_AFTER_START)
        this->module()->add(module);
}

void MainApplicationMediator::initCheatModule()
{
    // The command's presence is taken as the sign that the console has been started, so pressing
    // F12 repeatedly starts it once.
    if (core()->hasCommand(CheatDefines::CMD_LOAD_CHEAT_CONSOLE))
        return;
    const auto console = make<CheatModule>(CheatModule::NAME, coreKey());
    m_modules.push_back(console);
    console->startup();
    module()->add(console);
}

/// F12 opens the admin console, for those who may use it.
void MainApplicationMediator::onConsoleKey(KeyEvent& event)
{
    const auto user = find<UserDataProxy>()->myUser();
    // The codes of the function keys follow one another, so F1 + 11 is F12.
    if (event.keyCode != KeyEvent::F1 + 11 || !user || !user->canCheat)
        return;
    // The console is started on its first use, and before the command is sent, or nobody would
    // carry it out.
    initCheatModule();
    send(CheatDefines::CMD_LOAD_CHEAT_CONSOLE);
}

/// Shows rare events to developers on their desktops.
void MainApplicationMediator::onDebugKey(KeyEvent& event)
{
    // Counted from F1 these are F9, F8 and F7, then the letter C. The notifications go out without
    // a body, so they carry no team, user or match.
    const std::pair<int, const char*> keys[] {
        { KeyEvent::F1 + 8, TournamentDefines::INFO_TEAM_RELEGATED },
        { KeyEvent::F1 + 7, TournamentDefines::INFO_TEAM_PROMOTED },
        { KeyEvent::F1 + 6, UserDataDefines::INFO_USER_LEVEL_UP },
        { 'C', MatchDefines::INFO_CENTER_CAMERA_ON_MATCH_START },
    };
    for (const auto& [key, notification] : keys)
        if (event.keyCode == key)
            send(notification);
}

void MainApplicationMediator::requestCompleted(const Ref<RequestVo>& request)
{
    const QString url = request->url;
    // True only while the step is still open, so a request that is repeated later doesn't move the
    // bar again.
    if (m_requiredActions.removeOne(url))
        module()->application()->handlePreloaderNotification(url);
}

/// A player without a team must make one first.
void MainApplicationMediator::teamCreationRequired()
{
    // Taken off without a report: the bar doesn't move for it, not even when a team is loaded
    // later.
    m_requiredActions.removeOne(CommunicatorApiDefines::GET_TEAM);
}

/// With the first content of the grid there is something to see.
void MainApplicationMediator::startGame()
{
    // The grid's content changes again during the game, but only its first change may start it.
    if (std::exchange(m_initialized, true))
        return;
    send(MainDefines::CMD_START_GAME);
    module()->application()->disposePreloader();
    // From here on BackKeyMediator::isSaving() looks at the requests under way, so quitting may
    // have to wait.
    find<MainProxy>()->setGameStarted(true);
    Clock::get().setFrameRate(60);
    module()->setVisible(true);
    // launchSettings() doesn't set this key, so the tracking depends on somebody having set it to
    // 1 by now.
    if (readInteger(find<FlashVarsProxy>()->getValue("firstRun")) == 1)
        send(GameDataDefines::CMD_TRACK_FEATURE_USAGE, make<TrackingVo>("Game", "Load", "Finished"));
    send(CommunicatorDefines::CMD_START_ASYNC_UPDATES);
}
