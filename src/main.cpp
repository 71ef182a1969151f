#include "runtime/app/Driver.h"
#include "runtime/app/Window.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/files/Folders.h"

#include <QGuiApplication>

#include <cstdio>

namespace {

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

void start(Application& application)
{
    ClipLibrary::shared().addFolder(folderPath(Folder::Application) + "/clips");
    Stage& stage = application.stage();
    const auto loading = ClipLibrary::shared().make("Loading");
    const auto centre = [&stage, loading = loading.get()] {
        loading->setPosition(stage.stageWidth() / 2, stage.stageHeight() / 2);
    };
    stage.on(Stage::RESIZE, centre);
    stage.add(loading);
    centre();
}

} // namespace

/// The launch settings are options. With `--steps` the program is played without a window, see tools/look.
int main(int count, char** arguments)
try {
    Application& application = Application::get();
    application.launchParameters = readOptions(count, arguments);
    application.descriptor = { VERSION, "de en es fr" };

    const QString steps = application.launchParameters.value("steps");
    if (!steps.isEmpty()) {
        qputenv("QT_QPA_PLATFORM", "offscreen");
        qputenv("SDL_AUDIODRIVER", "dummy");
    }
    const QGuiApplication platform(count, arguments);
    if (steps.isEmpty()) {
        start(application);
        return runInWindow(application, "Velmora", { 1366, 768 });
    }
    Driver driver(application);
    start(application);
    driver.follow(steps);
    return EXIT_SUCCESS;
} catch (const Error& error) {
    std::fprintf(stderr, "velmora: %s\n", error.what());
    return EXIT_FAILURE;
}
