#include "runtime/clip/ClipLibrary.h"

#include <benchmark/benchmark.h>

#include <QPainter>

namespace {

void paint(const Clip& clip, QImage& screen)
{
    QPainter painter(&screen);
    clip.paint(painter, QTransform::fromTranslate(640, 384), 1);
}

/// What a player waits for when a message comes: the clip, and its first picture.
void openPopup(benchmark::State& state)
{
    QImage screen(1280, 768, QImage::Format_ARGB32_Premultiplied);
    for (auto _ : state) {
        const auto library = make<ClipLibrary>(); // nothing is kept from the time before
        library->addFolder(SOURCE_DIR "/content/clips");
        const auto popup = library->make("GenericPopup");
        popup->goToAndStop(71);
        paint(*popup, screen);
    }
}
BENCHMARK(openPopup)->Unit(benchmark::kMillisecond);

void paintPopupAgain(benchmark::State& state)
{
    QImage screen(1280, 768, QImage::Format_ARGB32_Premultiplied);
    const auto library = make<ClipLibrary>();
    library->addFolder(SOURCE_DIR "/content/clips");
    const auto popup = library->make("GenericPopup");
    for (auto _ : state)
        paint(*popup, screen);
}
BENCHMARK(paintPopupAgain)->Unit(benchmark::kMillisecond);

} // namespace
