/*
 * Renders boxes of known sizes through list and grid layouts and compares their places with
 * numbers worked out by hand. A Pool builds the boxes, adds them to one parent and reads their
 * coordinates back relative to it. Besides the places, the tests ask for the content size, the
 * position at an index and the index at a point.
 */
#include "common/ui/layout/DynamicHCenterLayout.h"
#include "ui/components/Rows.h"
#include "ui/components/layout/Columns.h"
#include "ui/components/layout/Grids.h"
#include "ui/components/layout/Rows.h"

#include <gtest/gtest.h>

namespace {

using Places = std::vector<QPointF>;

struct Pool {
    explicit Pool(const std::vector<QSizeF>& sizes)
    {
        for (const QSizeF size : sizes) {
            renderers.push_back(make<Row>(size.width(), size.height()));
            parent->add(renderers.back()->displayObject());
        }
    }
    Pool(int count, QSizeF size)
        : Pool(std::vector(count, size))
    {
    }
    Places places() const
    {
        Places places;
        for (const auto& renderer : renderers)
            places.emplace_back(renderer->displayObject()->x(), renderer->displayObject()->y());
        return places;
    }

    Ref<Container> parent = make<Container>();
    Renderers renderers;
};

} // namespace

TEST(Layouts, placeTheirElements)
{
    struct Case {
        Ref<IListLayout> layout;
        std::vector<QSizeF> sizes;
        Places places;
        std::optional<QPointF> contentSize;
    };
    const std::vector<QSizeF> three(3, { 57.4, 57.4 }), hundreds(3, { 100, 20 }), two(2, { 50, 20 });
    const std::vector<QSizeF> growing { { 10, 20 }, { 10, 30 }, { 10, 40 } };
    const std::vector<QSizeF> cells(3, { 40.2, 30 });
    // HLayout and VLayout step by whole numbers: 57.4 + 10 becomes 67, then 134. Centred layouts
    // halve what is left: 3 * 100 + 2 * 10 = 320 gives (485 - 320) / 2 = 82.5. Dynamic ones add up
    // the real sizes: 20 + 10 = 30, then 30 + 30 + 10 = 70. A grid step is rounded up, 40.2 + 8 to
    // 49, while the content size keeps 2 * 40.2 + 8 = 88.4.
    const Case cases[] = {
        { make<HLayout>(-1, 10), three, { { 0, 0 }, { 67, 0 }, { 134, 0 } }, QPointF(192.2, 0) },
        { make<HLayout>(50, 0, true), two, { { -50, 0 }, { -100, 0 } }, QPointF(100, 0) },
        { make<HCenterLayout>(485, -1, 10), hundreds, { { 82.5, 0 }, { 192.5, 0 }, { 302.5, 0 } },
            QPointF(485, 0) },
        { make<DynamicHCenterLayout>(480, -1, -10), { { 100, 20 }, { 120, 20 } }, { { 135, 0 }, { 225, 0 } },
            {} },
        { make<DynamicHCenterLayout>(480, -1, -10, true), { { 100, 20 }, { 120, 20 } },
            { { 245, 0 }, { 135, 0 } }, {} },
        { make<VLayout>(-1, 10), three, { { 0, 0 }, { 0, 67 }, { 0, 134 } }, QPointF(0, 191) },
        { make<VLayout>(30, 0, true), two, { { 0, 30 }, { 0, 0 } }, QPointF(0, 60) },
        { make<DynamicVLayout>(-1, 10), growing, { { 0, 0 }, { 0, 30 }, { 0, 70 } }, QPointF(10, 110) },
        { make<DynamicVLayout>(-1, 10, true), growing, { { 0, 90 }, { 0, 50 }, { 0, 0 } }, QPointF(10, 110) },
        { make<HGridLayout>(2, std::nullopt, QPointF(8, 6)), cells, { { 0, 0 }, { 49, 0 }, { 0, 36 } },
            QPointF(88.4, 66) },
        { make<VGridLayout>(2, std::nullopt, QPointF(8, 6)), cells, { { 0, 0 }, { 0, 36 }, { 49, 0 } },
            QPointF(88.4, 66) },
        { make<HGridLayout>(0), cells, { { 0, 0 }, { 0, 30 }, { 0, 60 } }, {} },
    };
    for (const Case& c : cases) {
        const Pool pool(c.sizes);
        SCOPED_TRACE(&c - cases);
        // An empty render comes first and must leave nothing behind that shifts the real one.
        c.layout->render({}, 0);
        c.layout->render(pool.renderers, int(pool.renderers.size()));
        EXPECT_EQ(pool.places(), c.places);
        EXPECT_EQ(c.layout->getContentSize(), c.contentSize);
    }
}

TEST(Layouts, tellWhereAnElementStands)
{
    const Pool pool({ { 10, 20 }, { 10, 30 }, { 10, 40 } });
    DynamicVLayout dynamic(-1, 10);
    dynamic.render(pool.renderers, 3);
    EXPECT_EQ(dynamic.getPositionOf(pool.renderers[0], 0), QPointF(0, 0));
    EXPECT_EQ(dynamic.getPositionOf(pool.renderers[2], 2), QPointF(0, 110));
    EXPECT_EQ(dynamic.getPositionOf(pool.renderers[2], 3), QPointF(0, 0));
    VLayout reversed(30, 5, true);
    reversed.render(pool.renderers, 2);
    // Elements of 30 with a gap of 5 in reversed order: the first stands below the second, at 35.
    EXPECT_EQ(reversed.getPositionOf(pool.renderers[0], 0), QPointF(0, 35));
    EXPECT_EQ(pool.parent->indexOf(pool.renderers[0]->displayObject()), 2) << "above all others";
    // With a fixed width the position is known without a render: -(1 + 1) * 50 = -100.
    EXPECT_EQ(HLayout(50, 0, true).getPositionOf(pool.renderers[1], 1), QPointF(-100, 0));
}

TEST(Layouts, openAGapWhereSomethingIsToBeInserted)
{
    const Pool pool(3, { 100, 20 });
    pool.parent->setX(1000);
    HLayout row(100, 10);
    row.render(pool.renderers, 3);
    // Points are in outer coordinates, so 1160 is 160 inside the parent, half way through element
    // 1 (110 to 210), which gives 1.5. 1105 falls into the gap before element 1, and points beyond
    // the ends are held to 0 and 3.
    for (const auto& [x, index] :
        { std::pair { 900.0, 0.0 }, { 1160.0, 1.5 }, { 1105.0, 1.0 }, { 5000.0, 3.0 } })
        EXPECT_EQ(row.getIndexAt({ x, 0 }), index) << x;
    // 1100 is the end of element 0, so the extra 40 opens ahead of element 1 and moves all that
    // follow: 110 to 150, 220 to 260.
    row.setSpacing(40, QPointF(1100, 0));
    EXPECT_EQ(pool.places(), (Places { { 0, 0 }, { 150, 0 }, { 260, 0 } }));
    row.setSpacing(0, {});
    EXPECT_EQ(pool.places(), (Places { { 0, 0 }, { 110, 0 }, { 220, 0 } }));
}
