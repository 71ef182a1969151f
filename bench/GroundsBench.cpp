/*
 * Measures the grounds of a town in three ways: painting them while the view pans, asking what
 * stands on the cells, and asking whether a building fits there. Town is made once and shared by
 * the three figures. Its constructor paints the stage into Draws, and the bare side of the panning
 * figure draws these recorded images without the tree. The other two are held against copying the
 * stacks of the grid.
 */
#include "bench/Draws.h"
#include "bench/Figure.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "runtime/display/Stage.h"
#include "runtime/gpu/Sprite.h"
#include "tools/grounds/Grounds.h"

#include <benchmark/benchmark.h>

namespace {

constexpr QSize SCREEN(1366, 768);
constexpr int CELLS = 60;

/// The grounds of tools/play-grounds.
struct Town {
    Town()
    {
        stage->add(container);
        view->setSize(SCREEN.width(), SCREEN.height());
        view->centerOnPt({ 1500, 1500 });
        view->render();
        QPainter painter(&draws);
        // Recorded before the first pan, so the places belong to a view with way at zero. Later
        // frames find them by taking way off.
        stage->paint(painter, QTransform::fromTranslate(Draws::MARGIN, Draws::MARGIN), 1);
    }
    static Town& get()
    {
        static auto& town = *new Town;
        return town;
    }

    /// Moves to and fro, and answers how far it is from the middle.
    QPointF pan()
    {
        ++frames;
        // Any 200 frames in a row add up to nothing: a hundred steps of 7 and a hundred of -7
        // across, and likewise with 3 down. So way stays between -7 and 693 across, and between -3
        // and 147 down.
        const QPointF step(frames % 200 < 100 ? 7 : -7, frames % 100 < 50 ? 3 : -3);
        way += step;
        view->pan(step.x(), step.y());
        view->render();
        return way;
    }
    template <class F> void draw(F content)
    {
        QPainter painter(&picture);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        content(painter);
    }

    // The order matters, as members are made from top to bottom: grounds needs the container, and
    // view comes out of grounds.
    Ref<Stage> stage = make<Stage>();
    Ref<gpu::Sprite> container = make<gpu::Sprite>();
    Ref<Grounds> grounds = Grounds::show(container, BUILD_DIR "/content/server/static/images");
    Ref<IsoView> view = grounds->engine()->ui;
    Draws draws;
    QImage picture { SCREEN, QImage::Format_ARGB32_Premultiplied };
    QPointF way;
    int frames = 0;
};

const Figure panning(
    "a frame of the grounds while panning", 1.3,
    [] {
        Town& town = Town::get();
        town.pan();
        town.draw([&](QPainter& painter) { town.stage->paint(painter, {}, 1); });
    },
    [] {
        Town& town = Town::get();
        // Pans here as well, so that moving the view weighs on both sides and the painting makes
        // the difference.
        const QPointF way = town.pan();
        town.draw([&](QPainter& painter) {
            for (const auto& [place, image, source] : town.draws.list)
                if (const QRectF seen = place.translated(-way); seen.intersects(QRectF({}, SCREEN)))
                    painter.drawImage(seen, image, source);
        });
    });

template <class F> void eachCell(F work)
{
    // From -30 to 29 both ways, which makes 3,600 calls.
    for (int y = -CELLS / 2; y < CELLS / 2; ++y)
        for (int x = -CELLS / 2; x < CELLS / 2; ++x)
            work(x, y);
}

const Figure lookups(
    "asking each cell of the grounds what stands there", 3,
    [] {
        const auto engine = Town::get().grounds->find<IsoEngineProxy>();
        eachCell([&](int x, int y) { benchmark::DoNotOptimize(engine->getObjectsAt(x, y).size()); });
    },
    [] {
        // Taken at the first call and kept. A cell without a stack may be null, hence the test
        // below.
        static const auto stacks = Town::get().grounds->find<IsoEngineGridProxy>()->grid()->content;
        for (const auto& stack : stacks)
            if (stack)
                benchmark::DoNotOptimize(std::vector(*stack).size());
    });

const Figure placing(
    "asking of each cell whether a building could stand there", 12,
    [] {
        const auto engine = Town::get().grounds->find<IsoEngineProxy>();
        // One building is made and then moved from cell to cell, so that making it doesn't count.
        static const auto building = [] {
            const auto building = make<IsoEngineItemInstanceVO>();
            building->item = make<IsoEngineItemVO>();
            building->item->mandatoryParentItemIds = { "ground" };
            building->bounds = { 1, 1, 1 };
            return building;
        }();
        eachCell([&](int x, int y) {
            building->position = { double(x), double(y) };
            benchmark::DoNotOptimize(engine->isPositionValid(building));
        });
    },
    [] {
        static const auto stacks = Town::get().grounds->find<IsoEngineGridProxy>()->grid()->content;
        for (const auto& stack : stacks)
            if (stack)
                benchmark::DoNotOptimize(std::vector(*stack).size());
    });

} // namespace
