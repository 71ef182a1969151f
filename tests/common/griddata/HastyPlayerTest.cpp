#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/BadLine.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gridactions/model/GridActionsProxy.h"
#include "modules/shop/model/InventoryProxy.h"

namespace {

/// Somebody who builds faster than the backend answers.
struct HastyPlayerTest : BadLine {
    /// Puts what is carried down where there is room for it.
    Ref<GameItemInstanceVO> putDown(const QString& type = {})
    {
        const auto action = core()->proxy<IsoEngineActionProxy>();
        const auto placing = action->actionParams().as<IsoEngineObjectNotificationVO>();
        const auto item = placing->object.as<GameItemInstanceVO>();
        const auto grass = core()->proxy<IsoEngineGridProxy>();
        const auto isFree = [&](const Pt& place) {
            item->position = place;
            return item->everyCell([&](int x, int y) {
                const CellStack* stack = grass->getContentAt(x, y);
                return stack && stack->size() == 1 && stack->front()->unlocksArea;
            });
        };
        int cell = 0;
        while (cell < 1600 && !isFree(Pt(cell % 40 - 20, cell / 40 - 20)))
            ++cell;
        EXPECT_LT(cell, 1600) << "there is no room";
        core()->send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
        core()->send(IsoEngineDefines::CMD_ADD_OBJECT, placing, type);
        wait(200);
        return item;
    }
    void carry(const QString& kind, bool isInventory)
    {
        const auto options = make<PlacingOptionsVo>();
        options->item = core()->proxy<ItemProxy>()->getItemById(kind);
        options->isInventory = isInventory;
        core()->send(GridDataDefines::CMD_INIT_PLACE_ITEM, options);
    }
};

} // namespace

TEST_F(HastyPlayerTest, placesNoMorePiecesThanTheStockHolds)
{
    play([&] {
        backend.edit([](localbackend::World& world) {
            for (auto& [id, player] : world.players)
                player["inventory"]["tree"] = 2;
        });
        backend.push("Inventory::ITEM_ADDED", { { "item_id", "tree" }, { "count", 2 } });
        const auto tree = core()->proxy<ItemProxy>()->getItemById("tree");
        const auto stock = core()->proxy<InventoryProxy>();
        waitFor([&] { return stock->getInventoryCountByItem(tree) == 2; });

        carry("tree", true);
        int placed = 0;
        for (; core()->proxy<IsoEngineActionProxy>()->actionObject(); ++placed)
            putDown(IsoEngineDefines::TYPE_CONTINIOUSLY);
        const bool isInterrupted = player.has("GenericPopup"); // that the connection is lost
        EXPECT_EQ(placed, isInterrupted ? 1 : 2);
    });
}

TEST_F(HastyPlayerTest, paysOnceForABuildingThatIsFinishedAtOnce)
{
    play([&] {
        carry("snack_bar", false);
        const auto bar = putDown();
        const auto actions = core()->proxy<GridActionsProxy>();
        const auto finish = actions->getActionModeByName(GridActionsDefines::CANCEL_STATE_MODE);
        int times = 0;
        for (int tap = 0; tap < 20; ++tap, wait(500))
            if (actions->isGridActionAllowed(finish, bar)) {
                actions->applyGridAction(bar, finish, 3);
                ++times;
            }
        EXPECT_EQ(times, 1);
    });
}

TEST_F(HastyPlayerTest, upgradesABuildingOnce)
{
    play([&] {
        const auto actions = core()->proxy<GridActionsProxy>();
        const auto upgrade = actions->getActionModeByName(GridActionsDefines::LEVELUP_MODE_ACTION);
        const auto shops = core()->proxy<GridItemInstanceProxy>()->getItemInstancesByCategories(
            { GameDataDefines::ITEM_TAG_ICONED });
        const auto shop = std::ranges::find_if(
            shops, [&](const auto& each) { return actions->isGridActionAllowed(upgrade, each); });
        ASSERT_NE(shop, shops.end());
        const QString id = (*shop)->id;
        int times = 0;
        for (int tap = 0; tap < 20; ++tap, wait(500)) {
            const auto seen = core()->proxy<IsoEngineItemInstanceProxy>()->getItemInstanceById(id);
            if (!actions->isGridActionAllowed(upgrade, seen.as<GameItemInstanceVO>()))
                continue;
            core()->send(GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_LEVELUP, seen);
            ++times;
        }
        EXPECT_EQ(times, 1);
        // So that the site is free for the next one.
        actions->applyGridAction(
            core()->proxy<IsoEngineItemInstanceProxy>()->getItemInstanceById(id).as<GameItemInstanceVO>(),
            actions->getActionModeByName(GridActionsDefines::CANCEL_STATE_MODE), 20);
    });
}
