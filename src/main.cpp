#include "GameSteps.h"
#include "SimulatedNetwork.h"
#include "SimulatedStore.h"
#include "Velmora.h"
#include "common/adjustTracking/AdjustModule.h"
#include "common/logging/DeveloperLog.h"
#include "common/logging/Log.h"
#include "modules/gui/ZendeskDefines.h"
#include "modules/main/MainDefines.h"
#include "runtime/app/Window.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/clip/DrawingStore.h"
#include "runtime/core/Mistakes.h"
#include "runtime/device/Device.h"
#include "runtime/device/Extensions.h"
#include "runtime/files/Folders.h"
#include "runtime/files/Stores.h"

#include <QGuiApplication>
#include <QIcon>
#include <QStandardPaths>

#include <cstdio>
#include <iostream>

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace {

/// Pictures come and go by the megabyte, and each fresh page of memory costs time. So all threads share what
/// was given back, and more is fetched in large pieces: a start takes a fifth less time, and an hour of
/// playing a tenth less room.
void keepMemoryAtHand()
{
#ifdef __GLIBC__
    constexpr int PIECE = 32 << 20;
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, PIECE);
    mallopt(M_TOP_PAD, PIECE);
#endif
}

/// All options have the form `--name=value`.
QMap<QString, QString> readOptions(int count, char** arguments)
{
    QMap<QString, QString> options;
    for (int i = 1; i < count; ++i) {
        const QString option = QString::fromLocal8Bit(arguments[i]);
        if (!option.startsWith("--") || !option.contains('='))
            throw ArgumentError(QString("\"%1\" should read --name=value").arg(option));
        options[option.section('=', 0, 0).mid(2)] = option.section('=', 1);
    }
    return options;
}

/// Settings of a deployment that other users of the machine needn't see.
void readSecretSettings()
{
    const std::pair<const char*, QString*> settings[] {
        { "VELMORA_APP_SECRET", &MainDefines::APP_SECRET },
        { "VELMORA_ADJUST_APP_TOKEN", &AdjustDefines::ADJUST_APP_TOKEN },
        { "VELMORA_ADJUST_FIRST_OPEN", &AdjustDefines::FIRST_OPEN_APP_TRACK },
        { "VELMORA_ADJUST_FIRST_CONNECT", &AdjustDefines::FIRST_FB_CONNECT_TRACK },
        { "VELMORA_ADJUST_FIRST_PURCHASE", &AdjustDefines::FIRST_PURCHASE_TRACK },
        { "VELMORA_ADJUST_FIFTH_QUEST", &AdjustDefines::FIRST_QUEST_FIVE_DONE_TRACK },
    };
    for (const auto& [name, setting] : settings)
        *setting = qEnvironmentVariable(name);
}

/// Of a device that has none.
void simulateServices(const QMap<QString, QString>& options)
{
    if (const QString store = options.value("store"); !store.isEmpty())
        Extensions::get().billing = make<SimulatedStore>(store);
    if (const QString network = options.value("network"); !network.isEmpty())
        Extensions::get().webLogin = make<SimulatedNetwork>(network);
}

/// The support desk of a deployment, and its form.
void readSupportDesk(const QMap<QString, QString>& options)
{
    ZendeskDefines::BASE_HREF = options.value("supportUrl", ZendeskDefines::BASE_HREF);
    ZendeskDefines::API_KEY_DE = options.value("supportForm", ZendeskDefines::API_KEY_DE);
}

/// Where the developer who started the program reads it.
void showLogs()
{
    readLogs([](const QString& line) { qInfo().noquote() << line; });
    onMistake([](const QString& what) { Log::error(what); });
}

void start()
{
    DrawingStore::setFolder(QStandardPaths::writableLocation(QStandardPaths::CacheLocation) + "/drawings");
    ClipLibrary::shared().addFolder(folderPath(Folder::Application) + "/clips");
    const bool isAndroid = Device::get().system.contains("android", Qt::CaseInsensitive);
    const Ref<Velmora> document = isAndroid ? Ref<Velmora>(make<VelmoraAndroid>()) : make<Velmora>();
    SecretStore::shared().open([document] { document->construct(); });
}

/// Follows what is typed, and says after each line whether it went well.
void followInput(Driver& driver)
{
    for (std::string line; std::getline(std::cin, line);)
        try {
            driver.follow(QString::fromStdString(line));
            std::cerr << "done\n";
        } catch (const Error& error) {
            std::cerr << error.what() << "\nfailed\n";
        }
}

} // namespace

/// The launch settings are options. With `--steps` the program is played without a window, see tools/look.
int main(int count, char** arguments)
try {
    keepMemoryAtHand();
    Application& application = Application::get();
    application.launchParameters = readOptions(count, arguments);
    application.descriptor = { RELEASE, "de en es fr" };
    Device::get().isDebugger = application.launchParameters.contains("debugger");
    if (Device::get().isDebugger)
        showLogs();
    Device::get().language = application.launchParameters.value("language", Device::get().language);

    const QString steps = application.launchParameters.value("steps");
    if (!steps.isEmpty()) {
        qputenv("QT_QPA_PLATFORM", "offscreen");
        qputenv("SDL_AUDIODRIVER", "dummy");
    }
    readSecretSettings();
    simulateServices(application.launchParameters);
    readSupportDesk(application.launchParameters);
    const QGuiApplication platform(count, arguments);
    platform.setWindowIcon(QIcon(folderPath(Folder::Application) + "/icon.png"));
    if (steps.isEmpty())
        return runInWindow(application, "Velmora", { 1366, 768 }, [] { start(); });
    Driver driver(application);
    addGameSteps(driver);
    start();
    if (steps == "-")
        followInput(driver);
    else
        driver.follow(steps);
    return EXIT_SUCCESS;
} catch (const Error& error) {
    std::fprintf(stderr, "velmora: %s\n", error.what());
    return EXIT_FAILURE;
}
