/*
 * Checks how the game adapts to the device: which assets it picks, how it is turned, how it fills
 * the screen and what it tells an attribution service. Small extensions take the place of the
 * platform's services and record what the game asks of them. Device, extensions and the flags of
 * the game are shared by the whole program, so the fixture puts them back when a test ends.
 */
#include "runtime/device/Device.h"
#include "common/adjustTracking/AdjustModule.h"
#include "common/utils/DataUtil.h"
#include "modules/RunningGame.h"
#include "runtime/device/Extensions.h"

namespace {

struct OnDevice : RunningGame {
    ~OnDevice() override
    {
        Device::get() = device;
        Extensions::get() = {};
        application.fillsScreen = false;
        MainDefines::IS_ANDROID_DEVICE = MainDefines::LOW_MENU_ASSETS_ACTIVE
            = MainDefines::LOW_MEMORY_FAMILY_ACTIVE = false;
    }
    // Copied while the fixture is made, before a test changes the shared device, so that the
    // destructor has something to restore.
    const Device device = Device::get();
};

struct Attribution : AttributionExtension {
    void launch(const QString&, const QString&, const QString&, bool) override
    {
        // Throws to the caller, which must still bring the game up.
        if (isBroken)
            throw Error("no network");
    }
    void trackEvent(const QString& token, const Ref<Dict>&) override { events << token; }
    bool isBroken = false;
    QStringList events;
};

// Turns in two steps. CHANGING is dispatched first, and if a listener prevents it, the orientation
// stays and no CHANGE follows. Otherwise the new orientation is already in place when CHANGE is
// heard.
struct Screen : OrientationExtension {
    Orientation orientation() const override { return current; }
    void turnTo(Orientation next) override
    {
        OrientationEvent changing(OrientationEvent::CHANGING, next);
        if (!dispatch(changing))
            return;
        current = next;
        OrientationEvent change(OrientationEvent::CHANGE, next);
        dispatch(change);
    }
    Orientation current = Orientation::Upright;
};

struct ImmersiveMode : FullScreenExtension {
    bool isSupported() const override { return true; }
    bool hasImmersiveMode() const override { return true; }
    void setImmersive(bool immersive) override { isOn = immersive; }
    bool isOn = false;
};

} // namespace

TEST_F(OnDevice, androidDevicesAreSortedByScreenAndMemory)
{
    struct Case {
        const char* version;
        QSizeF screen;
        bool hasSmallScreen, hasLittleMemory;
    };
    const auto document = make<VelmoraAndroid>();
    // Version 4.0.4 means little memory at 800 x 1280 but not at 480 x 800, where only the small
    // screen counts. With 4.4.2 the larger screen has neither mark, and an unknown, empty version
    // is treated as having little memory.
    for (const Case& expected : {
             Case { "4.0.4", { 800, 1280 }, false, true },
             Case { "4.4.2", { 800, 1280 }, false, false },
             Case { "4.0.4", { 480, 800 }, true, false },
             Case { "10", { 1080, 1920 }, false, false },
             Case { "", { 1080, 1920 }, false, true },
         }) {
        Device::get().systemVersion = expected.version;
        application.stage().resize(expected.screen);
        document->construct();
        EXPECT_EQ(MainDefines::LOW_MENU_ASSETS_ACTIVE, expected.hasSmallScreen) << expected.version;
        EXPECT_EQ(MainDefines::LOW_MEMORY_FAMILY_ACTIVE, expected.hasLittleMemory) << expected.version;
        document->endRun();
    }
}

TEST_F(OnDevice, theGameStaysWideHoweverTheDeviceIsHeld)
{
    const auto screen = make<Screen>();
    Extensions::get().orientation = screen;
    Device::get().manufacturer = "iOS";
    start();
    // The screen began upright, so the start itself has turned it. Upside down is refused below,
    // while the other wide orientation is allowed.
    EXPECT_EQ(screen->current, Orientation::RotatedRight);
    screen->turnTo(Orientation::UpsideDown);
    EXPECT_EQ(screen->current, Orientation::RotatedRight);
    screen->turnTo(Orientation::RotatedLeft);
    EXPECT_EQ(screen->current, Orientation::RotatedLeft);
}

TEST_F(OnDevice, androidDevicesGiveTheGameTheWholeScreen)
{
    const auto document = make<VelmoraAndroid>();
    application.activate(true);
    EXPECT_TRUE(application.fillsScreen);
    const auto mode = make<ImmersiveMode>();
    // With an extension that can do it, the immersive mode replaces the filled screen, so the flag
    // set by the first activation must be taken back.
    Extensions::get().fullScreen = mode;
    application.activate(true);
    EXPECT_FALSE(application.fillsScreen);
    EXPECT_TRUE(mode->isOn);
}

TEST_F(OnDevice, theFirstStartIsToldOnceToTheAttributionService)
{
    const auto service = make<Attribution>();
    Extensions::get().attribution = service;
    AdjustDefines::FIRST_OPEN_APP_TRACK = "abc123";
    // One whole run up to the login. Ending it and letting the document go makes room for the
    // next.
    const auto startOnce = [&] {
        start();
        player.waitFor("btnPlaynow");
        document->endRun();
        document = nullptr;
    };
    // The run on Windows tells nothing and must not use up the first start either: the first run
    // on Linux still reports it, and the second doesn't.
    Device::get().system = "Windows 10";
    startOnce();
    EXPECT_TRUE(service->events.isEmpty());
    Device::get().system = "Linux";
    startOnce();
    startOnce();
    EXPECT_EQ(service->events, QStringList("abc123"));

    // Without the key the next run counts as a first start again. The service now fails, yet the
    // game must reach the login, and no second event is recorded.
    DataUtil::removeItem(MainDefines::FIRST_APP_RUN_KEY);
    service->isBroken = true;
    startOnce();
    EXPECT_EQ(service->events.size(), 1);
}
