/*
 * Plays on a whole map with taps and drags at cells, and checks the order in which its objects are
 * drawn. The fixture shows the grounds in a layer of its own and finds the engine's mediator
 * there. A test first moves the view to the cells it needs, then acts through the driver, and
 * reads the result from the map by the ids of its objects.
 */
#include "tools/grounds/Grounds.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "modules/main/GpuUi.h"
#include "runtime/app/Driver.h"
#include "runtime/gpu/Layer.h"
#include "runtime/mvc/Core.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

/// Plays on the grounds of `tools/play-grounds`. Cells are those of the map.
struct PlayGroundsTest : testing::Test {
    PlayGroundsTest()
    {
        driver.wait(1);
        grounds = Grounds::show(
            layer->root<GpuUi>()->isoEngineContainer, BUILD_DIR "/content/server/static/images");
        grounds->engine()->ui->setSize(1366, 768);
        view = grounds->find<IsoEngineMediator>();
    }
    ~PlayGroundsTest() override
    {
        // The grounds' core goes first, while the layer that holds its view still exists.
        Core::remove(Grounds::NAME);
        layer->dispose();
    }

    void lookAt(int column, int row)
    {
        const auto request = make<IsoEngineMoveViewToPositionNotificationVO>();
        // The request counts from cell (30, 30) of the map, so column 34 is sent as 4 and column
        // 10 as -20.
        request->column = column - 30;
        request->row = row - 30;
        request->duration = 0;
        grounds->send(IsoEngineDefines::CMD_MOVE_VIEW_TO_POSITION, request);
    }
    QPointF cell(int column, int row) const
    {
        return grounds->engine()->ui->isoToLocal({ (column + 0.5) * 50, (row + 0.5) * 50 });
    }
    QString at(int column, int row) const { return grounds->objectAt(column, row)->id; }
    bool isCarrying() const { return bool(grounds->find<IsoEngineActionProxy>()->actionObject()); }

    // Members are made in this order and destroyed in reverse, so the driver's screen is there
    // before the layer and outlasts it.
    Driver driver { Application::get(), { 1366, 768 } };
    Ref<gpu::Layer> layer = make<gpu::Layer>(Application::get(), Class::of<GpuUi>());
    Ref<Grounds> grounds;
    Ref<IsoEngineMediator> view;
};

} // namespace

TEST_F(PlayGroundsTest, whatStandsInFrontHidesWhatIsBehind)
{
    // Seen from the front, boxes meet unless they lie apart along one of the three edges of a cube.
    const auto meet = [](const IBounds& a, const IBounds& b) {
        // The line of sight runs along (1, 1, 1), so x - y, x - z and y - z stay the same along
        // it. Two boxes cover each other on the screen only if their ranges overlap in all three;
        // boxes that merely touch don't count.
        return a.left - a.front < b.right - b.back && b.left - b.front < a.right - a.back
            && a.left - a.top < b.right - b.bottom && b.left - b.top < a.right - a.bottom
            && a.back - a.top < b.front - b.bottom && b.back - b.top < a.front - a.bottom;
    };
    // True if a lies wholly to the right of b, in front of it or above it. A box from 50 to 100
    // along x is before one from 0 to 50, so it has to be drawn later.
    const auto isBefore = [](const IBounds& a, const IBounds& b) {
        return a.left >= b.right || a.back >= b.front || a.bottom >= b.top;
    };
    const auto& drawn = view->contentScene()->children();
    EXPECT_GT(drawn.size(), 800);
    std::vector<IBounds> boxes;
    for (const auto& sprite : drawn)
        boxes.push_back(sprite.as<IsoContainer>()->isoBounds());
    // Children are drawn in order, so the later one covers the earlier. Flat boxes on one level
    // are each before the other, as bottom >= top holds both ways; their order is left open. The
    // first failure ends the test, since 800 boxes already make some 320,000 pairs.
    for (size_t i = 0; i < boxes.size(); ++i)
        for (size_t later = i + 1; later < boxes.size(); ++later)
            ASSERT_FALSE(meet(boxes[i], boxes[later]) && isBefore(boxes[i], boxes[later])
                && !isBefore(boxes[later], boxes[i]))
                << drawn[i]->toString() << " is hidden by " << drawn[later]->toString();
}

TEST_F(PlayGroundsTest, aBuildingIsCarriedToAFreePlaceOrGoesBack)
{
    lookAt(30, 42);
    ASSERT_EQ(at(34, 42), "snack bar at 34,42");
    driver.tap(cell(34, 42));
    EXPECT_TRUE(isCarrying());
    driver.drag(cell(34, 42), cell(30, 39)); // onto the training ground
    EXPECT_FALSE(isCarrying());
    EXPECT_EQ(at(34, 42), "snack bar at 34,42");

    driver.tap(cell(34, 42));
    driver.drag(cell(34, 42), cell(30, 43));
    EXPECT_FALSE(isCarrying());
    EXPECT_EQ(at(34, 42), "ground at 30,40");
    EXPECT_EQ(at(30, 43), "snack bar at 34,42");
    // The bar covers this cell as well as (30, 43), and its id still names the place it came from.
    EXPECT_EQ(at(29, 42), "snack bar at 34,42");
}

TEST_F(PlayGroundsTest, groundIsCarriedWithAllThatStandsOnIt)
{
    lookAt(10, 5);
    ASSERT_EQ(at(12, 0), "tree at 12,0");
    driver.tap(cell(11, 0));
    driver.drag(cell(11, 0), cell(2, 2)); // to the farthest corner, where there is none
    EXPECT_FALSE(isCarrying());
    EXPECT_EQ(at(1, 0), "ground at 10,0");
    // The ground went from column 10 to column 0, and the tree kept its distance of two columns.
    EXPECT_EQ(at(2, 0), "tree at 12,0");
    EXPECT_FALSE(grounds->objectAt(12, 0));
}
