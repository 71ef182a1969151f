/*
 * Checks two things the engine's view draws beyond single items: the shade over ground that can't
 * be built on, and the one sprite that stands for a group. The fixture adds two mediators to a
 * core that already has its grid and view. The shade is read back from pixels in the middle of
 * cells, the group from its sprite's bounds, children and place on the screen.
 */
#include "isoengine/View.h"
#include "isoengine/ui/IsoEngineGroupUI.h"
#include "isoengine/view/IsoEngineCellStateMediator.h"
#include "isoengine/view/IsoEngineGroupMediator.h"
#include "support/Texts.h"

using testing::ElementsAre;

namespace {

struct EngineOverlaysTest : EngineViewTest {
    EngineOverlaysTest()
    {
        core->registerMediator(make<IsoEngineCellStateMediator>(view));
        core->registerMediator(make<IsoEngineGroupMediator>());
    }
    void unlock(const Pt& position, const Pt& bounds)
    {
        const auto ground = instanceOf(itemKind("ground", {}, bounds), position);
        ground->unlocksArea = true;
        engine->addObject(ground);
    }
    /// The cells from (0, 0) to (5, 4), a row after the other: "#" for the shaded ones.
    std::string shaded()
    {
        const QImage picture = driver.picture();
        std::string cells;
        // The slash is added after ++y, so one follows each of the rows 0 to 3 and none follows
        // row 4.
        for (int y = 0; y < 5; ++y, cells += y < 5 ? "/" : "")
            for (int x = 0; x < 6; ++x)
                cells += qGray(picture.pixel(cell(x, y).toPoint())) > 5 ? '#' : '.';
        return cells;
    }
    const std::string nothing = "....../....../....../....../......";
};

} // namespace

TEST_F(EngineOverlaysTest, shadesTheGroundThatCannotBeBuiltOnWhileSomethingIsPlaced)
{
    const auto ghost = instanceOf(itemKind("ghost"));
    unlock({ 1, 1 }, { 3, 1, 0 }); // a ring, and a cell apart from it
    unlock({ 1, 2 }, { 1, 2, 0 });
    unlock({ 3, 2 }, { 1, 2, 0 });
    unlock({ 2, 3 }, { 1, 1, 0 });
    unlock({ 5, 4 }, { 1, 1, 0 });
    EXPECT_EQ(shaded(), nothing);
    action->setActionObject(ghost, {}, false);
    EXPECT_EQ(shaded(), "######/#...##/#.#.##/#...##/#####.");
    // This fills the hole in the ring, the third sign of the third row. The ghost is still held,
    // so the shade has to follow a change made while it is shown.
    unlock({ 2, 2 }, { 1, 1, 0 });
    EXPECT_EQ(shaded(), "######/#...##/#...##/#...##/#####.");
    action->clearActionObject(true);
    EXPECT_EQ(shaded(), nothing);

    grid->setGridSize(40, 40, { 20, 20 });
    action->setActionObject(ghost, {}, false);
    EXPECT_EQ(shaded(), nothing); // of the grid before
}

TEST_F(EngineOverlaysTest, movesTheMembersOfAGroupAsOne)
{
    const auto base = add("base", { 2, 3 }, { 2, 2, 0 });
    const auto roof = add("roof", { 3, 3 }, { 1, 2, 2 });
    const auto door = add("door", { 2, 4 }, { 1, 1, 1 });
    const auto group = make<IsoEngineItemInstanceGroupVO>();
    group->id = "tower";
    group->objects = { base, roof, door };
    engine->addObject(group);

    EXPECT_EQ(group->sprite->isoBounds(), (IBounds { 22 * 50, 24 * 50, 23 * 50, 25 * 50, 0, 100 }));
    EXPECT_THAT(group->sprite->children(), ElementsAre(base->sprite, door->sprite, roof->sprite));
    // Inside the group, places count from the group's own corner: column 23 less column 22 is one
    // cell, or 50.
    EXPECT_EQ(roof->sprite->isoBounds().left, 50);
    const auto seen = [&] { return roof->sprite->container()->toGlobal({}); };
    // The container's origin is the back corner of its cell; the middle of the cell lies (25 + 25)
    // / 2 = 25 pixels lower.
    EXPECT_EQ(seen(), cell(3, 3) - QPointF(0, 25));

    group->sprite->glideTo(25, 23);
    driver.wait(150);
    EXPECT_EQ(seen(), cell(6, 3) - QPointF(0, 25));

    // The glide moved only the group's sprite, by three columns. The roof's own position is still
    // (3, 3), and there it is seen again once the group is gone.
    groups->dissolveGroup(group);
    EXPECT_FALSE(group->sprite);
    EXPECT_THAT(mediator->contentScene()->children(), ElementsAre(base->sprite, door->sprite, roof->sprite));
    EXPECT_EQ(seen(), cell(3, 3) - QPointF(0, 25));
}
