/*
 * Drives the proxies behind the engine directly, without commands or sprites, and checks the state
 * they share: the stacks in the grid cells, the known objects, groups, the one ghost in hand and
 * walking units. An object occupies each cell of its footprint until it is removed or lifted as a
 * ghost, and it returns to the grid when the ghost is cleared. Several tests provoke a refusal and
 * then verify that nothing has changed. Walking units are moved by advancing the shared clock.
 */
#include "Model.h"

#include "runtime/time/Clock.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Accepts a position whose cell lies on the grid and counts the questions, which reveals when an
// answer was remembered.
struct CountingValidator : IPositionValidator {
    int asked = 0;
    bool isPositionValid(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>& grid) override
    {
        ++asked;
        return grid->indexOf(int(object->position.x), int(object->position.y)) >= 0;
    }
};

const auto MEADOW = itemKind("meadow", {}, { 2, 3, 0 });
const auto HOUSE = itemKind("house", { "meadow" }, { 2, 1, 2 });

} // namespace

TEST_F(EngineModelTest, anObjectStandsOnEachCellOfItsFootprint)
{
    // The house covers (-1, 0) and (0, 0), the meadow columns -1 to 0 and rows -1 to 1. They share
    // (0, 0), where the meadow must come first although it was added later.
    engine->addObject(instanceOf(HOUSE, { -1, 0 })); // loaded before what it stands on
    engine->addObject(instanceOf(MEADOW, { -1, -1 }));
    EXPECT_EQ(at(-1, -1), "meadow");
    EXPECT_EQ(at(0, 0), "meadow house");
    EXPECT_EQ(at(0, 1), "meadow");
    EXPECT_EQ(at(1, 0), "-");
    EXPECT_EQ(grid->grid()->content[5 + 5 * 10]->size(), 2); // position (0, 0) is the origin's cell
    EXPECT_EQ(engine->getObjectsAt(0, 0).size(), 2);
    EXPECT_TRUE(engine->getObjectsAt(1, 0).empty());

    EXPECT_THROW(engine->addObject(instances->getItemInstanceById("house")), Error);
    EXPECT_EQ(engine->getAllObjects().size(), 2);
    EXPECT_EQ(instances->getInstancesOf(*HOUSE).size(), 1);
}

TEST_F(EngineModelTest, whatReachesOverTheEdgeIsCutOff)
{
    // The footprint spans columns 4 to 5 and rows -6 to -4, but the grid runs from -5 to 4, so
    // just (4, -5) and (4, -4) remain. Cell (5, -5) would have index 10 + 0 * 10 = 10, which
    // belongs to (-5, -4); without a check of the column the meadow would turn up there.
    const auto meadow = instanceOf(MEADOW, { 4, -6 });
    engine->addObject(meadow);
    EXPECT_EQ(at(4, -5), "meadow");
    EXPECT_EQ(at(5, -5), "-");
    EXPECT_EQ(at(-5, -4), "-"); // the next row's first cell
    engine->removeObject(meadow, false);
    // An emptied cell reads "", while "-" stands for a cell that has held nothing so far.
    EXPECT_EQ(at(4, -5), "");
}

TEST_F(EngineModelTest, aRefusedRemovalOrLiftChangesNothing)
{
    const auto meadow = instanceOf(MEADOW), house = instanceOf(HOUSE);
    engine->addObject(meadow);
    engine->addObject(house);
    heard();
    EXPECT_THROW(engine->removeObject(meadow, false), Error);
    EXPECT_THROW(action->setActionObject(meadow, {}), Error);
    EXPECT_EQ(at(0, 0), "meadow house");
    // The house does not reach row 2, so a removal that gave up halfway could already have emptied
    // this cell.
    EXPECT_EQ(at(0, 2), "meadow");
    EXPECT_EQ(engine->getAllObjects().size(), 2);
    EXPECT_EQ(instances->getItemInstanceById("meadow"), meadow);
    EXPECT_FALSE(action->actionObject());
    EXPECT_FALSE(meadow->isGhost || meadow->isDragged);
    EXPECT_THAT(heard(), ElementsAre());

    engine->removeObject(meadow, true);
    EXPECT_EQ(at(0, 0), "house");
    EXPECT_FALSE(instances->getItemInstanceById("meadow"));
    EXPECT_THAT(heard(), ElementsAre("INFO_OBJECT_REMOVED"));
}

TEST_F(EngineModelTest, aGhostIsOffTheGridUntilItIsLetGo)
{
    const auto meadow = instanceOf(MEADOW);
    engine->addObject(meadow);
    heard();
    action->setActionObject(meadow, "request");
    EXPECT_EQ(at(0, 0), "");
    EXPECT_EQ(engine->getObjectsAt(1, 2).size(), 1); // it counts where it hovers
    // A second object cannot be lifted while one is in hand, and the failed attempt must leave the
    // first one's parameters alone.
    EXPECT_THROW(action->setActionObject(instanceOf(HOUSE), {}), Error);
    EXPECT_EQ(action->actionParams(), "request");

    action->moveObjectTo(meadow, { 2, 1 });
    action->clearActionObject();
    EXPECT_EQ(at(2, 1), "meadow");
    EXPECT_THAT(
        heard(), ElementsAre("INFO_ACTION_GHOST_ADDED", "INFO_OBJECT_MOVING", "INFO_ACTION_GHOST_REMOVED"));

    action->setActionObject(meadow, {});
    action->moveObjectTo(meadow, { -5, -5 });
    // With the second argument set, the ghost returns to where it was lifted, (2, 1), and the cell
    // it hovered over stays untouched.
    action->clearActionObject(false, true);
    EXPECT_EQ(at(2, 1), "meadow");
    EXPECT_EQ(at(-5, -5), "-");
}

TEST_F(EngineModelTest, aDragAsksOnceForEachPosition)
{
    const auto rule = make<CountingValidator>();
    const auto meadow = instanceOf(MEADOW);
    engine->setPositionValidator(rule);
    action->setActionObject(meadow, {}, false);
    // Four questions concern two positions, so the rule is asked twice and the repeated ones are
    // answered from memory. That memory must end with the drag: the next question raises the count
    // to 3.
    for (auto [x, valid] : { std::pair { 0, true }, { 9, false }, { 0, true }, { 9, false } }) {
        action->moveObjectTo(meadow, QPointF(x, 0));
        EXPECT_EQ(engine->isPositionValid(meadow), valid) << x;
    }
    EXPECT_EQ(rule->asked, 2);
    action->clearActionObject(true);
    EXPECT_TRUE(engine->isPositionValid(instanceOf(MEADOW)));
    EXPECT_EQ(rule->asked, 3);

    engine->addObject(meadow); // on 9, 0
    action->moveObjectTo(meadow, { 0, 0 });
    EXPECT_FALSE(engine->isPositionValid(instanceOf(HOUSE, { 9, 0 })));
    // With no rule and the second argument set, even column 99 far outside the grid is accepted.
    engine->setPositionValidator({}, true);
    EXPECT_TRUE(engine->isPositionValid(instanceOf(HOUSE, { 99, 0 })));
}

TEST_F(EngineModelTest, groundUnlocksItsCellsWhileItLies)
{
    const auto freeCells = [&] {
        int count = 0;
        for (const auto& row : engine->cellStatusMap())
            count += std::count(row.begin(), row.end(), IsoEngineCellState::AVAILABILITY_FREE);
        return count;
    };
    const auto meadow = instanceOf(MEADOW), house = instanceOf(HOUSE);
    meadow->unlocksArea = true;
    engine->addObject(meadow);
    EXPECT_EQ(freeCells(), 6);
    // The map is indexed by row, then column: position (1, 2), the last cell of the meadow, is row
    // 5 + 2 = 7 and column 5 + 1 = 6.
    EXPECT_EQ(engine->cellStatusMap()[7][6], IsoEngineCellState::AVAILABILITY_FREE);
    EXPECT_THAT(heard(), ElementsAre("INFO_FREE_CELLS_CHANGED", "INFO_OBJECT_UPDATED"));

    engine->addObject(house);
    engine->removeObjectFromGrid(meadow, true);
    // The meadow is forced away from under the house, and the two cells the house covers must not
    // be locked while it stands there.
    EXPECT_EQ(freeCells(), 2); // below the house
    engine->addObjectToGrid(meadow);
    const auto group = make<IsoEngineItemInstanceGroupVO>();
    group->objects = { meadow, house };
    groups->addObject(group);
    action->setActionObject(group, {});
    EXPECT_EQ(freeCells(), 0);
}

TEST_F(EngineModelTest, aGroupMovesWithAllItsMembers)
{
    const auto meadow = instanceOf(MEADOW, { -1, 2 }), house = instanceOf(HOUSE, { -1, 3 });
    engine->addObject(meadow);
    engine->addObject(house);
    heard();
    const auto group = make<IsoEngineItemInstanceGroupVO>();
    group->id = "tempGroup";
    group->objects = { meadow, house };
    groups->addObject(group);
    EXPECT_THAT(
        heard(), ElementsAre("INFO_GROUP_ADDED", "INFO_OBJECT_ADDED_TO_GROUP", "INFO_OBJECT_ADDED_TO_GROUP"));
    // The group starts at its members' smallest coordinates and spans them all: 2 x 3 from the
    // meadow and height 2 from the house. The house keeps its offset, (-1, 3) - (-1, 2) = (0, 1),
    // wherever the group goes.
    EXPECT_EQ(group->position, Pt(-1, 2));
    EXPECT_EQ(group->bounds, Pt(2, 3, 2));
    EXPECT_EQ(house->localPosition(), Pt(0, 1));

    action->setActionObject(group, {});
    EXPECT_EQ(at(-1, 3), "");
    action->moveObjectTo(group, { 0, -3 });
    EXPECT_TRUE(engine->isPositionValid(group));
    EXPECT_EQ(house->position, Pt(0, -2));
    EXPECT_EQ(house->localPosition(), Pt(0, 1));
    EXPECT_THROW(engine->removeObject(house, true), Error); // it has to leave its group first
    action->clearActionObject();
    EXPECT_EQ(at(0, -2), "meadow house");

    groups->dissolveGroup(group);
    EXPECT_FALSE(house->group);
    // Without a group the local position is the same as the position on the grid.
    EXPECT_EQ(house->localPosition(), Pt(0, -2));
    EXPECT_FALSE(groups->getGroupById("tempGroup"));
}

TEST_F(EngineModelTest, aGroupFitsWhereAllItsMembersDo)
{
    const auto group = make<IsoEngineItemInstanceGroupVO>();
    group->objects = { instanceOf(HOUSE, { 0, 0 }), instanceOf(HOUSE, { 0, 1 }) };
    groups->addObject(group);
    EXPECT_FALSE(engine->isPositionValid(group));
    // The meadow covers rows 0 to 2, enough for the houses in rows 0 and 1. Moved by two they
    // stand in rows 2 and 3, and the one without ground makes the whole group invalid.
    engine->addObject(instanceOf(MEADOW));
    EXPECT_TRUE(engine->isPositionValid(group));
    action->moveObjectBy(group, { 0, 2 });
    EXPECT_FALSE(engine->isPositionValid(group));
}

TEST_F(EngineModelTest, objectsJoinAndLeaveGroupsById)
{
    const auto meadow = instanceOf(MEADOW);
    // The third argument allows a missing group to be created and an object to leave its old
    // group; without it both cases throw. Group "a" vanishes with its last member, whereas "b" is
    // kept, empty and without extent, because the removal passes false.
    EXPECT_THROW(groups->addObjectToGroup(meadow, "a", false), Error);
    groups->addObjectToGroup(meadow, "a", true);
    EXPECT_THROW(groups->addObjectToGroup(meadow, "b", false), Error);
    EXPECT_EQ(meadow->group->id, "a");
    groups->addObjectToGroup(meadow, "b", true);
    EXPECT_FALSE(groups->getGroupById("a"));
    groups->removeObjectFromGroup(meadow, false);
    EXPECT_EQ(groups->getGroupById("b")->bounds, Pt());
}

TEST_F(EngineModelTest, clearingForgetsAllButTheNextGridIsEmpty)
{
    engine->addObject(instanceOf(MEADOW));
    // Clearing drops the grid as well, so a new size has to be set before objects can be added
    // again.
    engine->clear();
    EXPECT_TRUE(engine->getAllObjects().empty() && instances->getAllItemInstances().empty());
    EXPECT_FALSE(grid->grid());
    EXPECT_TRUE(engine->getObjectsAt(0, 0).empty());
    grid->setGridSize(4, 4, { 2, 2 });
    engine->addObject(instanceOf(MEADOW));
    EXPECT_EQ(at(0, 0), "meadow");
}

TEST_F(EngineModelTest, aUnitWalksItsPathInTime)
{
    const auto unit = make<IsoEngineUnitVO>();
    unit->bounds = { 1, 1, 1 };
    engine->addObject(unit);
    const auto walk = [&](double milliseconds) {
        Clock::get().advance(milliseconds);
        units->moveUnitInTime(unit);
        return unit->position;
    };
    units->moveUnitOnPath(unit, { { 3, 0 }, { 3, 1 } }, 1000);
    // The time is shared out by length: 3 of 4 cells take 750 milliseconds and the last one 250.
    // After 375 the unit is halfway along the first leg, at 1.5; after 875 it is halfway along the
    // second, at row 0.5. The third step overshoots the end and must stop at (3, 1).
    EXPECT_EQ(unit->pathDuration, (std::vector { 750, 250 }));
    EXPECT_EQ(walk(375), Pt(1.5, 0));
    EXPECT_EQ(units->getUnitsAt(2, 0).size(), 1);
    EXPECT_FALSE(engine->isPositionValid(instanceOf(MEADOW, { 1, 0 })));
    EXPECT_EQ(walk(500), Pt(3, 0.5));
    heard();
    EXPECT_EQ(walk(500), Pt(3, 1));
    EXPECT_THAT(heard(), ElementsAre("INFO_UNIT_MOVED", "INFO_UNIT_MOVE_FINISHED"));

    // The meadow covers (1, 2), and a unit may not stand on it.
    engine->addObject(instanceOf(MEADOW));
    unit->position = { 1, 2 };
    EXPECT_FALSE(engine->isPositionValid(unit));
}
