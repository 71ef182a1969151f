/*
 * Measures how long the isometric scene takes to sort its objects after one has moved. A thousand
 * objects are held against a plain sort of a thousand numbers, and two thousand against one
 * thousand, which shows how the cost grows. The scenes are built at the first call and kept, so
 * later calls pay for the move and the render alone.
 */
#include "bench/Figure.h"
#include "tessaly/display/IsoScene.h"
#include "tessaly/display/IsoSprite.h"

#include <benchmark/benchmark.h>

#include <random>

namespace {

constexpr int CELL = 50;

/// Objects of different footprints all over a grid.
struct PlacedObjects {
    explicit PlacedObjects(int count)
    {
        // A fixed seed gives the same objects in each run of the program.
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
        // Changes between 0 and 1,500, so that no call leaves the object where it was.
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
    // A fresh copy, since the next call would otherwise sort what is sorted already.
    auto sorted = numbers;
    std::ranges::sort(sorted);
    benchmark::DoNotOptimize(sorted.data());
});

// Twice the objects would take twice as long if the cost grew evenly, and four times if it grew
// with the square. The limit of 3 lies between.
const Figure sortingMore(
    "sorting 2,000 placed objects", 3,
    [] {
        static PlacedObjects objects(2'000);
        objects.move();
    },
    sort1000Objects);

} // namespace
