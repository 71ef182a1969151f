#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/BadLine.h"
#include "modules/shop/model/vo/PlacingOptionsVo.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/data/Digest.h"

namespace {

/// A player who is faster than the answers.
struct OrderTest : BadLine {
    Ref<GridItemInstanceProxy> items() { return core()->proxy<GridItemInstanceProxy>(); }
    void tap(const Ref<GameItemInstanceVO>& building)
    {
        core()->send(IsoEngineDefines::INFO_OBJECTS_SELECTED,
            make<List<Ref<IsoEngineObjectVO>>>(std::vector<Ref<IsoEngineObjectVO>> { building }));
        wait(200);
    }
    /// Cells where a tree can be put.
    std::vector<QPoint> meadow()
    {
        std::vector<QPoint> free;
        const auto grass = core()->proxy<IsoEngineGridProxy>();
        for (const auto& ground : core()->proxy<IsoEngineItemInstanceProxy>()->getInstancesOfItemId("ground"))
            ground->eachCell([&](int x, int y) {
                if (grass->getContentAt(x, y)->size() == 1)
                    free.emplace_back(x, y);
            });
        return free;
    }
    Ref<GameItemInstanceVO> placeTree(QPoint cell)
    {
        const auto tree
            = items()->createInstanceOf(core()->proxy<ItemProxy>()->getItemById("tree"), randomUuid());
        const auto placing = make<IsoEngineObjectNotificationVO>();
        placing->object = tree;
        placing->placingOptions = make<PlacingOptionsVo>();
        items()->initObjectPlacing(tree, placing->placingOptions.as<PlacingOptionsVo>());
        tree->position = { double(cell.x()), double(cell.y()) };
        core()->send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
        core()->send(IsoEngineDefines::CMD_ADD_OBJECT, placing);
        wait(200);
        return tree;
    }
    void move(const Ref<GameItemInstanceVO>& piece, QPoint cell)
    {
        const auto engine = core()->proxy<IsoEngineProxy>();
        engine->removeObjectFromGrid(piece, true);
        piece->position = { double(cell.x()), double(cell.y()) };
        engine->addObjectToGrid(piece);
        items()->moveObject(piece);
        wait(200);
    }
};

} // namespace

TEST_F(OrderTest, aBuildingThatWasCollectedFromIsSold)
{
    play([&] {
        player.follow("pass 1200000");
        wait(2000);
        for (const auto& building : items()->getAllItemInstances())
            if (building->stateInstance && building->stateInstance->state->name == "Produced") {
                tap(building);
                items()->wrackItemInstance(building);
                return;
            }
    });
}

TEST_F(OrderTest, whoWasTakenOutOfTheLineUpStaysOut)
{
    play([&] {
        placeTree(meadow().at(0));
        const auto lineups = core()->proxy<LineUpProxy>();
        const auto team = core()->proxy<TeamProxy>()->myTeam();
        const auto lineup = lineups->getTempLineupByTeam(team);
        lineups->removePlayerFromZoneInstance(team, lineup->players->at(lineup->players->size() - 1));
        lineups->applyTempLineup();
    });
}
