/*
 * Shows the grounds in a window or, when given an argument, offscreen, where a Driver follows the
 * steps in it. Both ways go through start(), which waits for the layer's root before it creates
 * the grounds inside it. An Error ends in a message and a failing exit code.
 */
#include "modules/main/GpuUi.h"
#include "runtime/app/Driver.h"
#include "runtime/app/Window.h"
#include "runtime/gpu/Layer.h"
#include "runtime/time/Clock.h"
#include "tools/grounds/Grounds.h"

#include <QGuiApplication>

#include <cstdio>

/// The grounds fill the stage, also when it changes.
void start()
{
    Application& application = Application::get();
    // Static, like the grounds below, because the callbacks use both after start() has returned.
    static const auto layer = make<gpu::Layer>(application, Class::of<GpuUi>());
    layer->on(gpu::Layer::ROOT_CREATED, [] {
        static const auto grounds = Grounds::show(
            layer->root<GpuUi>()->isoEngineContainer, BUILD_DIR "/content/server/static/images");
        const auto fit = [] {
            const Stage& stage = Application::get().stage();
            layer->setViewPort({ 0, 0, stage.stageWidth(), stage.stageHeight() });
            grounds->engine()->ui->setSize(stage.stageWidth(), stage.stageHeight());
        };
        Application::get().stage().on(Stage::RESIZE, fit);
        // The event only tells of later changes, so the first size is applied by hand.
        fit();
    });
}

/// See tools/play-grounds.
int main(int count, char** arguments)
try {
    const QString steps = count > 1 ? QString::fromLocal8Bit(arguments[1]) : QString();
    // Qt reads this while QGuiApplication is constructed, so it must be set before.
    if (!steps.isEmpty())
        qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication platform(count, arguments);
    Application& application = Application::get();
    if (steps.isEmpty())
        return runInWindow(application, "Grounds", { 1366, 768 }, [] { start(); });
    Driver driver(application);
    start();
    driver.wait(100);
    driver.follow(steps);
    return EXIT_SUCCESS;
} catch (const Error& error) {
    std::fprintf(stderr, "play-grounds: %s\n", error.what());
    return EXIT_FAILURE;
}
