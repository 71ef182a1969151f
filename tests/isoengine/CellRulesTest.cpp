/*
 * Asks the cell rules directly which items one grid cell accepts, which may leave it and in what
 * order they are sorted, using hand-made stacks in place of a real grid. The stacks list their
 * items from the ground up, except where sorting is tested. The two street kinds are marked by
 * uuid, while the other kinds refer to their parents by name.
 */
#include "Model.h"

namespace {

struct CellRulesTest : EngineModelTest {
    CellRulesTest()
    {
        street->uuid = IsoEngineCellProxy::STREET_UUID;
        fixedStreet->uuid = IsoEngineCellProxy::STREET_FIXED_UUID;
        ground->name = "My Ground 5x5 (grass)";
        ground->optionalParentItemIds = { "house" };
        lamp->optionalParentItemIds = { "house" };
    }

    CellStack stack(std::initializer_list<Ref<IsoEngineItemVO>> items)
    {
        CellStack made;
        for (const auto& item : items)
            made.push_back(instanceOf(item));
        return made;
    }
    // The validator gets the address of the stack, so a copy taken beforehand shows that a mere
    // question left the cell as it was.
    bool takes(const CellStack& on, const Ref<IsoEngineItemVO>& item)
    {
        const CellStack before = on;
        const bool answer = cells->validateGridCell(&on, 0, 0, instanceOf(item));
        EXPECT_EQ(on, before);
        return answer;
    }

    Ref<IsoEngineItemVO> street = itemKind("street");
    Ref<IsoEngineItemVO> fixedStreet = itemKind("fixedStreet");
    Ref<IsoEngineItemVO> ground = itemKind("ground");
    Ref<IsoEngineItemVO> house = itemKind("house", { "ground" });
    Ref<IsoEngineItemVO> shed = itemKind("shed", { "fixedStreet" });
    Ref<IsoEngineItemVO> lamp = itemKind("lamp");
};

} // namespace

TEST_F(CellRulesTest, anItemStandsOnItsParentsAlone)
{
    EXPECT_TRUE(takes(stack({ street }), ground));
    EXPECT_TRUE(takes(stack({ fixedStreet }), ground));
    EXPECT_FALSE(takes(stack({ street, ground, house }), ground)); // streets alone, whatever its parents say
    EXPECT_TRUE(takes(stack({ street, ground }), house));
    EXPECT_FALSE(takes(stack({ street }), house));
    // The lamp has no required parent, so its optional one decides: a house bears it, a bare
    // street does not.
    EXPECT_TRUE(takes(stack({ street, ground, house }), lamp));
    EXPECT_FALSE(takes(stack({ street }), lamp));
    EXPECT_FALSE(takes(stack({ fixedStreet }), shed)); // a fixed street bears ground alone

    // Where nothing has ever stood, the ground itself decides.
    EXPECT_TRUE(cells->validateGridCell(nullptr, 0, 0, instanceOf(fixedStreet)));
    EXPECT_TRUE(cells->validateGridCell(nullptr, 0, 0, instanceOf(lamp)));
    EXPECT_FALSE(cells->validateGridCell(nullptr, 0, 0, instanceOf(house)));
}

TEST_F(CellRulesTest, severalItemsJoinAndLeaveTogether)
{
    const CellStack placed = stack({ street, ground, house });
    // The last argument is the item that leaves. The ground cannot go from under the house that
    // needs it, but the house can go, and both can go at once.
    EXPECT_FALSE(cells->validateGridCell(&placed, 0, 0, {}, placed[1]));
    EXPECT_TRUE(cells->validateGridCell(&placed, 0, 0, {}, placed[2]));
    EXPECT_TRUE(cells->validateGridCellMultiInstance(&placed, 0, 0, {}, { placed[1], placed[2] }));
    const CellStack fixed = stack({ fixedStreet });
    // Asked through the multi-item check, the shed may join its fixed street, a pair that the
    // single-item check refuses.
    EXPECT_TRUE(cells->validateGridCellMultiInstance(&fixed, 0, 0, stack({ shed })));
    EXPECT_FALSE(cells->validateGridCellMultiInstance(nullptr, 0, 0, stack({ house })));

    EXPECT_THROW(cells->validateGridCell(&placed, 0, 0, {}, fixed[0]), Error);
    EXPECT_THROW(cells->validateGridCell(nullptr, 0, 0, {}, fixed[0]), Error);
}

TEST_F(CellRulesTest, sortsFromTheGroundUpOrLeavesTheOrder)
{
    CellStack mixed = stack({ lamp, house, ground, street });
    const CellStack sorted { mixed[3], mixed[2], mixed[1], mixed[0] };
    cells->sortItemInstances(mixed);
    EXPECT_EQ(mixed, sorted);

    // The house lacks its ground and the shed its fixed street, so no valid order exists and the
    // stack must come back unchanged.
    CellStack impossible = stack({ house, street, shed });
    const CellStack before = impossible;
    cells->sortItemInstances(impossible);
    EXPECT_EQ(impossible, before);
}
