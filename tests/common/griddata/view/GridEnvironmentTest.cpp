/*
 * Checks which background pictures are loaded for a grid and how they are laid out around it.
 * changeTo() announces a grid and answers the file requests at once, so the result can be read
 * right after the call. The mediator sends the finished background as a command, and a small
 * listener in place of the engine collects it.
 */
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/view/GridEnvironmentMediator.h"
#include "isoengine/IsoEngineDefines.h"
#include "runtime/device/Device.h"
#include "runtime/mvc/Core.h"
#include "support/Files.h"
#include "support/Texts.h"

using testing::ElementsAre;

namespace {

struct GridEnvironmentTest : testing::Test {
    // Keeps the containers in the order in which they came, also when the same one is sent twice,
    // so tests can tell a resend from silence.
    struct Engine : Mediator {
        Engine() { hear(IsoEngineDefines::CMD_SET_FIXED_ENVIRONMENT, { this, &Engine::take }); }
        void take(const Value& country) { countries.push_back(country.as<Container>()); }
        std::vector<Ref<Container>> countries;
    };

    GridEnvironmentTest()
    {
        // The listener is registered first, so it already hears commands when the mediator joins.
        core->registerMediator(engine);
        core->registerMediator(make<GridEnvironmentMediator>());
    }
    // Runs before the members are destroyed, so the mediator leaves while the core and the served
    // files still exist.
    ~GridEnvironmentTest() override { core->removeMediator(GridEnvironmentMediator::NAME); }

    void changeTo(int width, int depth)
    {
        const auto grid = make<GridVO>();
        grid->usableWidth = width;
        grid->usableDepth = depth;
        core->send(GridDataProxy::INFO_CURRENT_GRID_CHANGED, grid);
        Files::answer();
    }

    FilesAtHand served;
    Ref<Core> core = make<Core>();
    Ref<Engine> engine = make<Engine>();
};

} // namespace

TEST_F(GridEnvironmentTest, theCountryFollowsTheWidthOfTheGrounds)
{
    // Only pictures 1 to 3 exist. The fourth is asked for all the same, and its absence must not
    // hold back the other three.
    for (int i = 1; i <= 3; ++i) // the last picture is missing
        Files::files[QString("static/images/background_0%1.jpg").arg(i)] = "r";
    changeTo(30, 30);
    EXPECT_THAT(Files::asked,
        ElementsAre("static/images/background_01.jpg", "static/images/background_02.jpg",
            "static/images/background_03.jpg", "static/images/background_04.jpg"));
    ASSERT_EQ(engine->countries.size(), 1);
    const auto country = engine->countries[0];
    EXPECT_EQ(QPointF(country->x(), country->y()), QPointF(-2048, -1303));
    // The pictures are 2048 apart: the second lies to the right of the first, the third below it.
    ASSERT_EQ(country->size(), 3);
    EXPECT_EQ(QPointF(country->childAt(1)->x(), country->childAt(1)->y()), QPointF(2048, 0));
    EXPECT_EQ(QPointF(country->childAt(2)->x(), country->childAt(2)->y()), QPointF(0, 2048));

    // Only the depth has changed, so nothing is sent again.
    changeTo(30, 25);
    EXPECT_EQ(engine->countries.size(), 1);

    // Cleared so that the first entry belongs to the new width, which uses another set of
    // pictures.
    Files::asked.clear();
    changeTo(31, 31);
    EXPECT_EQ(Files::asked.value(0), "static/images/background_40_01.jpg");
    // The same container is sent a second time after being moved, which is why the older reference
    // shows the new height below.
    EXPECT_THAT(engine->countries, ElementsAre(country, country));
    EXPECT_EQ(country->y(), -1050);
}

TEST_F(GridEnvironmentTest, oldTabletsSeePlainGrass)
{
    // The device is shared by the whole process. Its old value is put back before the checks,
    // because a failed assertion would leave the test early.
    const QString system = std::exchange(Device::get().system, "iPhone OS 5.1 iPad1,1");
    changeTo(30, 30);
    Device::get().system = system;
    EXPECT_TRUE(Files::asked.isEmpty());
    ASSERT_EQ(engine->countries.size(), 1);
    // A square of 4096 with its middle at (0, 0), made without any picture.
    EXPECT_EQ(engine->countries[0]->bounds(), QRectF(-2048, -2048, 4096, 4096));
}
