#include "bench/Figure.h"
#include "isoengine/view/IsoView.h"
#include "runtime/display/Stage.h"
#include "runtime/gpu/Image.h"
#include "tessaly/display/IsoSprite.h"
#include "tessaly/geom/IsoMath.h"

#include <QPainter>

#include <benchmark/benchmark.h>

#include <random>

namespace {

constexpr int CELL = 50;

/// Objects of different footprints all over a grid.
struct PlacedObjects {
    explicit PlacedObjects(int count)
    {
        std::mt19937 random(1);
        for (int i = 0; i < count; ++i) {
            const auto sprite = make<IsoSprite>();
            sprite->setSize(
                int(random() % 4 + 1) * CELL, int(random() % 4 + 1) * CELL, int(random() % 3) * CELL);
            sprite->moveTo(int(random() % 60) * CELL, int(random() % 60) * CELL, 0);
            scene->addChild(sprite);
        }
        scene->render();
    }
    /// Moves one of them, which means that all are sorted anew.
    void move()
    {
        const auto moved = scene->displayListChildren().front().as<IsoSprite>();
        moved->setX(moved->x() == 0 ? 30 * CELL : 0);
        scene->render();
    }

    Ref<IsoScene> scene = make<IsoScene>();
};

void sort1000Objects()
{
    static PlacedObjects objects(1'000);
    objects.move();
}

const Figure sorting("sorting 1,000 placed objects", 100, sort1000Objects, [] {
    static const std::vector<int> numbers = [] {
        std::mt19937 random(1);
        std::vector<int> numbers(1'000);
        std::ranges::generate(numbers, random);
        return numbers;
    }();
    auto sorted = numbers;
    std::ranges::sort(sorted);
    benchmark::DoNotOptimize(sorted.data());
});

const Figure sortingMore(
    "sorting 2,000 placed objects", 3,
    [] {
        static PlacedObjects objects(2'000);
        objects.move();
    },
    sort1000Objects);

/// A ground of 60 x 60 cells with 400 objects on it, in an atlas of two pictures.
class Grounds {
public:
    Grounds()
    {
        view->setSize(SCREEN.width(), SCREEN.height());
        stage->add(view->displayObject());
        view->addScene(scene);
        const auto atlas = make<gpu::Texture>(pictures);
        const auto tile = make<gpu::Texture>(*atlas, gpu::Texture::Part { TILE, {} });
        const auto house = make<gpu::Texture>(*atlas, gpu::Texture::Part { HOUSE, {} });
        for (int i = 0; i < 3'600; ++i)
            add(tile, { i % 60 * CELL, i / 60 * CELL }, { CELL, CELL }, { -50, 0 });
        for (int i = 0; i < 400; ++i)
            add(house, { i % 20 * 3 * CELL, i / 20 * 3 * CELL }, { 2 * CELL, 2 * CELL, CELL }, { -100, -50 });
        scene->render();
        view->centerOnPt({ 30 * CELL, 30 * CELL });
    }

    void frame()
    {
        pan();
        draw([this](QPainter& painter) { stage->paint(painter, {}, 1); });
    }

    /// Draws the same pictures at the same places.
    void bareFrame()
    {
        pan();
        draw([this](QPainter& painter) {
            const QPointF corner = view->mainContainer()->toGlobal({});
            for (const auto& [place, source] : drawn)
                if (const QRectF target(place + corner, source.size()); target.intersects(QRectF({}, SCREEN)))
                    painter.drawImage(target, pictures, source);
        });
    }

private:
    static constexpr QSizeF SCREEN { 1366, 768 };
    static constexpr QRectF TILE { 0, 0, 100, 50 };
    static constexpr QRectF HOUSE { 0, 50, 200, 150 };

    void add(const Ref<gpu::Texture>& texture, const Pt& place, const Pt& size, QPointF offset)
    {
        const auto picture = make<gpu::Image>(texture);
        picture->setPosition(offset.x(), offset.y());
        const auto sprite = make<IsoSprite>();
        sprite->setSprites(make<List<>>(std::vector { Value(picture) }));
        sprite->setSize(size.x, size.y, size.z);
        sprite->moveTo(place.x, place.y, 0);
        scene->addChild(sprite);
        drawn.emplace_back(IsoMath::isoToScreen(place).flat() + offset, size.z ? HOUSE : TILE);
    }
    void pan()
    {
        ++frames;
        view->pan(frames % 200 < 100 ? 7 : -7, frames % 100 < 50 ? 3 : -3);
    }
    template <class F> void draw(F content)
    {
        picture.fill(Qt::black);
        QPainter painter(&picture);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        content(painter);
    }

    /// A tile of the ground and a house, soft at their edges.
    const QImage pictures = [] {
        QImage image(200, 200, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        QPainter painter(&image);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(Qt::darkGreen);
        painter.drawPolygon(QPolygonF({ { 50, 0 }, { 100, 25 }, { 50, 50 }, { 0, 25 } }));
        painter.setBrush(Qt::darkRed);
        painter.drawPolygon(
            QPolygonF({ { 100, 50 }, { 200, 100 }, { 200, 150 }, { 100, 200 }, { 0, 150 }, { 0, 100 } }));
        return image;
    }();
    QImage picture { SCREEN.toSize(), QImage::Format_ARGB32_Premultiplied };
    Ref<Stage> stage = make<Stage>();
    Ref<IsoView> view = make<IsoView>();
    Ref<IsoScene> scene = make<IsoScene>();
    std::vector<std::pair<QPointF, QRectF>> drawn;
    int frames = 0;
};

const Figure panning(
    "a frame of the grounds while panning", 1.3,
    [] {
        static Grounds grounds;
        grounds.frame();
    },
    [] {
        static Grounds grounds;
        grounds.bareFrame();
    });

} // namespace
