/*
 * Puts hand-made items to the validators and snappers directly and compares their answers with
 * fixed numbers. Validators say whether a piece may lie at its position, and snappers say to which
 * position it jumps. Ground is checked both alone and as a group with a house on it, and the
 * answers have to agree. What else lies on the grid comes from objects added to the engine, so
 * tests with several cases have to mind what is left there.
 */
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/model/snapper/GroundSnapper.h"
#include "common/griddata/model/snapper/StadionPartSnapper.h"
#include "common/griddata/model/validator/GamePositionValidator.h"
#include "common/griddata/model/validator/GroundPositionValidator.h"
#include "common/griddata/model/vo/GameItemInstanceGroupVO.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "isoengine/Model.h"
#include "support/Texts.h"

namespace {

/// A grid of 100 x 100 cells around position (0, 0).
struct PositionRulesTest : EngineModelTest {
    // With the origin at (50, 50), positions run from -50 to 49 on both axes: -50 is the first
    // cell and 49 the last.
    PositionRulesTest() { grid->setGridSize(100, 100, { 50, 50 }); }

    // Builds a square piece without adding it to the engine, so it can be judged before it lies
    // anywhere.
    static Ref<GameItemInstanceVO> ground(const QString& name, Pt position, double size)
    {
        const auto item = make<GameItemVO>();
        item->id = item->name = name;
        item->tags = { "ground" };
        const auto instance = make<GameItemInstanceVO>(name);
        instance->item = item;
        instance->bounds = { size, size };
        instance->position = position;
        return instance;
    }
    /// The item with a house on it, as they are moved.
    static Ref<GameItemInstanceGroupVO> withHouse(const Ref<GameItemInstanceVO>& base)
    {
        const auto group = make<GameItemInstanceGroupVO>();
        group->baseObject = base;
        // The house starts 4 cells from the base and is 3 wide, so the group reaches 4 + 3 = 7
        // cells in both directions, further than a small base alone.
        group->objects = { base, ground("house", { base->position.x + 4, base->position.y + 4 }, 3) };
        group->position = base->position;
        group->bounds = { 7, 7 };
        base->group = group;
        return group;
    }
};

} // namespace

TEST_F(PositionRulesTest, objectsStayOnTheGrid)
{
    GamePositionValidator rule;
    // A piece 5 wide at 45 covers 45 to 49 and just fits; at 46 it would need cell 50. The same
    // numbers are tried on both axes.
    for (const auto& [x, isValid] : { std::pair(-50, true), { -51, false }, { 45, true }, { 46, false } }) {
        EXPECT_EQ(rule.isPositionValid(ground("g", { double(x), 0 }, 5), grid->grid()), isValid) << x;
        EXPECT_EQ(rule.isPositionValid(ground("g", { 0, double(x) }, 5), grid->grid()), isValid) << x;
    }
}

TEST_F(PositionRulesTest, groundGrowsOutOfGround)
{
    GroundPositionValidator rule(engine, make<ItemProxy>());
    // Lays one old piece, asks about the new one and takes the old one away again, so that the
    // cases don't influence each other.
    const auto borders = [&](const QString& name, Pt position, double size, Pt neighbour) {
        const auto old = ground("old", neighbour, 1);
        engine->addObject(old);
        const auto piece = ground(name, position, size);
        // Asked before withHouse() is called, because that call links the piece to a group and
        // this answer is meant for the piece alone.
        const bool isValid = rule.isPositionValid(piece, grid->grid());
        EXPECT_EQ(rule.isPositionValid(withHouse(piece), grid->grid()), isValid);
        engine->removeObject(old, true);
        return isValid;
    };
    // Ground at (4, 3) is refused and ground at (5, 3) accepted, while on the near sides the cells
    // directly beside the piece, (2, 3) and (3, 2), count as bordering.
    EXPECT_FALSE(borders("Lawn", { 3, 3 }, 1, { 4, 3 }));
    for (const Pt& neighbour : { Pt(5, 3), Pt(2, 3), Pt(3, 2), Pt(3, 5) })
        EXPECT_TRUE(borders("Lawn", { 3, 3 }, 1, neighbour)) << neighbour.toString();
    EXPECT_TRUE(borders("Lawn", { 49, 3 }, 1, { 48, 3 }));
    EXPECT_FALSE(borders("Lawn", { 50, 3 }, 1, { 49, 3 })) << "beyond the grid";
    // In these three cases the old ground touches the left side, so the piece's own position makes
    // the difference: x = -15 is accepted, x = -10 is not.
    EXPECT_TRUE(borders("Ground 5x5", { -15, 0 }, 5, { -16, 0 }));
    EXPECT_FALSE(borders("Ground 5x5", { -10, 0 }, 5, { -11, 0 }));
    EXPECT_TRUE(borders("Ground 5x5", { 10, 5 }, 5, { 9, 5 }));
}

TEST_F(PositionRulesTest, noGroundLiesOnOtherGround)
{
    GroundPositionValidator rule(engine, make<ItemProxy>());
    const auto piece = ground("Lawn", { 3, 3 }, 1);
    const auto isValid = [&] { return rule.isPositionValid(piece, grid->grid()); };
    // This neighbour stays for the whole test. It gives the piece something to grow out of, so the
    // answers depend only on what lies at (3, 3).
    engine->addObject(ground("neighbour", { 2, 3 }, 1));
    engine->addObject(instanceOf(itemKind("street"), { 3, 3 }));
    EXPECT_TRUE(isValid()) << "a street without ground";
    action->setActionObject(piece, {}, false);
    EXPECT_TRUE(isValid()) << "it isn't in its own way";
    engine->addObject(ground("old", { 3, 3 }, 1));
    EXPECT_FALSE(isValid());
}

TEST_F(PositionRulesTest, groundLiesOnItsLatticeWithAllThatStandsOnIt)
{
    GroundSnapper snapper;
    // Positions are rounded down to a multiple of 5, not towards zero: 4 becomes 0 and 9 becomes
    // 5, but -1 becomes -5.
    for (const auto& [position, snapped] : { std::pair(4, 0), { 0, 0 }, { -1, -5 }, { -5, -5 }, { 9, 5 } }) {
        const auto piece = ground("Ground 5x5", { double(position), double(position) }, 5);
        EXPECT_EQ(snapper.snapPosition(piece, grid->grid()), QPointF(snapped, snapped)) << position;
        // The group is 7 wide, yet it has to follow the lattice of its 5-wide base.
        EXPECT_EQ(snapper.snapPosition(withHouse(piece), grid->grid()), QPointF(snapped, snapped))
            << position;
    }
}

TEST_F(PositionRulesTest, standsJumpOntoTheNearestPlaceOfTheirSize)
{
    StadionPartSnapper snapper(instances);
    const auto stand = instanceOf(itemKind("stand", { "small", "place" }, { 3, 3, 2 }), { 10, 10 });
    const auto snapped = [&] { return snapper.snapPosition(stand, grid->grid()); };
    EXPECT_EQ(snapped(), QPointF(10, 10));
    // This one is only a cell away and its tag fits, but it measures 2 x 2 and the stand 3 x 3, so
    // it is passed over. The third number differs for the other places too and doesn't matter.
    engine->addObject(instanceOf(itemKind("small", {}, { 2, 2, 0 }), { 10, 9 }));
    engine->addObject(instanceOf(itemKind("place", {}, { 3, 3, 0 }), { 16, 10 }));
    engine->addObject(instanceOf(itemKind("place", {}, { 3, 3, 0 }), { 4, 10 }));
    // Both fitting places are 6 cells away, and the one added first is expected. One cell further
    // left the distances are 7 and 5, so the other one wins.
    EXPECT_EQ(snapped(), QPointF(16, 10));
    stand->position = { 9, 10 };
    EXPECT_EQ(snapped(), QPointF(4, 10));
}
