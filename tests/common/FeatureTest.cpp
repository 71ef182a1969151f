/*
 * Builds what a feature needs around it on top of the local backend, from the stage and the GPU
 * layer to the modules and the admitted player, and takes it down again. The second half registers
 * two GoogleTest listeners: one gathers the program's log and prints it for tests that fail, the
 * other puts global settings back before a test begins.
 */
#include "common/FeatureTest.h"

#include "common/logging/DeveloperLog.h"
#include "common/userdata/UserDataModule.h"
#include "modules/asyncupdate/AsyncUpdateModule.h"
#include "modules/gui/GuiDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/main/GpuUi.h"
#include "modules/main/MainCommands.h"
#include "modules/main/MainProxy.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundUi.h"
#include "runtime/data/Json.h"
#include "runtime/time/Clock.h"
#include "ui/assets/AssetLoader.h"

#include <QDebug>

FeatureTest::FeatureTest()
{
    resize(1366, 768);
    AssetLoader::instance().init(QString::fromStdString(backend.baseUrl()));
    core->registerProxy(make<MainProxy>());
    registerMainCommands(*core);

    gpu = make<gpu::Layer>(Application::get(), Class::of<GpuUi>());
    Clock::get().advance(1);
    start(make<PopupModule>(core->key(), gpu->root<GpuUi>()->overlayContainer));
    start(make<AsyncUpdateModule>(AsyncUpdateModule::NAME, core->key()));
    start(make<UserDataModule>(UserDataModule::NAME, core->key()));

    const auto users = core->proxy<UserDataProxy>();
    // The backend and the program have different JSON types, so the record passes between them as
    // text. It must be set before `myUser` is asked for.
    users->setMyUserData(readJson(QString::fromStdString(backend.admit().dump())));
    user = users->myUser();
    // Comes last, so that the modules and the player's record exist before server events arrive.
    channel->enableEvents();
}

FeatureTest::~FeatureTest()
{
    // The core goes while the GPU layer still exists. The base class removes it too, but its
    // destructor runs only after this one.
    Core::remove(core->key());
    gpu->dispose();
    AssetLoader::reset();
    AssetLoader::instance().restoreDefaults();
    Application::get().endRun();
}

void FeatureTest::start(const Ref<ModuleCore>& module)
{
    stage.add(module);
    module->startup();
}

QString FeatureTest::text(const QString& path)
{
    return player.has(path) ? player.find<TextField>(path)->text() : QString();
}

void FeatureTest::resize(double width, double height)
{
    // The size is kept both in the stage and in `GuiDefines`; both are set before the
    // notification, whose listeners may read either.
    stage.resize({ width, height });
    GuiDefines::width = width;
    GuiDefines::height = height;
    core->send(GuiDefines::INFO_RESIZE);
}

namespace {

/// Shows what the program logged in a test that failed.
class LogOfFailures : public testing::EmptyTestEventListener {
public:
    LogOfFailures()
    {
        readLogs([this](const QString& line) { m_lines << line; });
    }
    // GoogleTest calls this before it constructs the fixture, and `OnTestEnd` after destroying it,
    // so the log covers setting up and taking down as well.
    void OnTestStart(const testing::TestInfo&) override { m_lines.clear(); }
    void OnTestEnd(const testing::TestInfo& test) override
    {
        if (test.result()->Failed())
            qInfo().noquote() << "The program's log:\n" + m_lines.join('\n');
    }

private:
    QStringList m_lines;
};

/// Each test begins as the program does, whatever was played before it.
class FreshStart : public testing::EmptyTestEventListener {
public:
    void OnTestStart(const testing::TestInfo&) override
    {
        Clock::get().setFrameRate(30);
        LoginDefines::LOGIN_TYPE = {};
        SoundUi::setMuted(false);
        for (const char* type : { SoundDefines::TYPE_FX, SoundDefines::TYPE_MUSIC })
            SoundUi::setGlobalVolume(1, type);
    }
};

// The constant exists for its initialiser, which runs before the tests do. GoogleTest takes
// ownership of the listeners, and they hear of all tests in the same program, not only those built
// on `FeatureTest`.
[[maybe_unused]] const bool LISTENS = [] {
    auto& listeners = testing::UnitTest::GetInstance()->listeners();
    listeners.Append(new LogOfFailures);
    listeners.Append(new FreshStart);
    return true;
}();

} // namespace
