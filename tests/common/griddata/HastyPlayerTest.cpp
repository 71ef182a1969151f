/*
 * Acts out a player's hurried placing, finishing and upgrading against a local backend and checks
 * that nothing can be used more often than it is there for. The steps of a test run inside play():
 * carry() starts a placing action, and putDown() finds room for the held piece and sends the
 * closing command. Between these two calls the held piece lives in IsoEngineActionProxy, not in
 * the fixture. When a piece comes from stock, stockUp() has to run before carry(), because it
 * waits until the client knows the new count.
 */
#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/BadLine.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gridactions/model/GridActionsProxy.h"
#include "modules/shop/model/InventoryProxy.h"

namespace {

/// Somebody who builds faster than the backend answers.
struct HastyPlayerTest : BadLine {
    /// Carries what is on the finger to another place where it can stand, and lets go.
    Ref<GameItemInstanceVO> putDown(const QString& type = {})
    {
        // The request is fetched while the action is still running. It is needed again at the end,
        // after the ghost has been removed.
        const auto action = core()->proxy<IsoEngineActionProxy>();
        const auto request = action->actionParams().as<IsoEngineObjectNotificationVO>();
        const auto item = request->object.as<GameItemInstanceVO>();
        const auto step = make<IsoEngineObjectNotificationVO>();
        step->object = item;
        const Pt start = item->position;
        // The square from -25 to 25 is searched in steps of the item's own width, so the width has
        // to be at least 1. A width of 3 gives 50 / 3 = 16 places in a row.
        const int width = int(item->bounds.x), inARow = 50 / width;
        int place = 0;
        do {
            // Places are counted row by row. With a width of 3, place 17 is column 1 of row 1,
            // which is position (-22, -22).
            step->position = QPoint(place % inARow * width - 25, place / inARow * width - 25);
            // Validity is asked about the item itself, so it has to be moved first and judged
            // afterwards. The starting position is refused even where it is valid, so that a move
            // really ends somewhere else.
            core()->send(IsoEngineInternalDefines::CMD_MOVE_OBJECT, step);
        } while (++place < inARow * inARow
            && (item->position == start || !core()->proxy<IsoEngineProxy>()->isPositionValid(item)));
        EXPECT_LT(place, inARow * inARow) << "no room for " << item->item->id.toStdString();
        // Read before the ghost goes, because this mode decides below whether the piece is added
        // as new or an existing one gets a new position.
        const bool isNew = action->actionMode() == IsoEngineModes::PLACE_OBJECT_ACTION;
        core()->send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
        // Both commands get the original request, not the step used for the search. The place
        // found reaches them through the item, which the two requests share.
        core()->send(
            isNew ? IsoEngineDefines::CMD_ADD_OBJECT : IsoEngineInternalDefines::CMD_SET_OBJECT_POSITION,
            request, type);
        wait(200);
        return item;
    }
    // Only begins the action. The piece stays in the hand until putDown() is called.
    void carry(const QString& kind, bool isInventory)
    {
        const auto options = make<PlacingOptionsVo>();
        options->item = core()->proxy<ItemProxy>()->getItemById(kind);
        options->isInventory = isInventory;
        core()->send(GridDataDefines::CMD_INIT_PLACE_ITEM, options);
    }
    void stockUp(const QString& kind, int count)
    {
        // The backend's stock is set first, then the client is told by a pushed event. Without the
        // event the client would have no reason to change its own count, and the wait below would
        // not end well.
        backend.edit([&](localbackend::World& world) {
            for (auto& [id, player] : world.players)
                player["inventory"][kind.toStdString()] = count;
        });
        backend.push("Inventory::ITEM_ADDED", { { "item_id", kind.toStdString() }, { "count", count } });
        const auto item = core()->proxy<ItemProxy>()->getItemById(kind);
        waitFor([&] { return core()->proxy<InventoryProxy>()->getInventoryCountByItem(item) == count; });
    }
};

} // namespace

TEST_F(HastyPlayerTest, placesNoMorePiecesThanTheStockHolds)
{
    play([&] {
        stockUp("tree", 2);
        carry("tree", true);
        int placed = 0;
        // The game itself decides when to stop: with the continuous type it may hand over another
        // piece after each placing, and the loop ends once nothing is held. With two trees in
        // stock that is after two rounds.
        for (; core()->proxy<IsoEngineActionProxy>()->actionObject(); ++placed)
            putDown(IsoEngineDefines::TYPE_CONTINIOUSLY);
        const bool isInterrupted = player.has("GenericPopup"); // that the connection is lost
        // The popup breaks off the placing after the first piece, so one piece is right in that
        // case and two otherwise.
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
        // Twenty taps, 500 ms apart, cover ten seconds, which leaves time for late answers to
        // arrive between taps. The wait is part of the loop header, so it also follows taps that
        // do nothing.
        for (int tap = 0; tap < 20; ++tap, wait(500)) {
            // Only offers made by the game are taken, so the counter tells how often it would have
            // let the player finish the same building.
            if (actions->isGridActionAllowed(finish, bar)) {
                actions->applyGridAction(bar, finish, 3);
                ++times;
            }
            // Checked after each tap, not just once: a late answer must not throw the finished
            // building back into its building state.
            EXPECT_NE(bar->stateInstance->state->name, GameDataDefines::ITEM_STATE_BUILDING);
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
        // Takes the first building that may be upgraded now. The assertion below has to come
        // before the iterator is used, as there may be none.
        const auto shop = std::ranges::find_if(
            shops, [&](const auto& each) { return actions->isGridActionAllowed(upgrade, each); });
        ASSERT_NE(shop, shops.end());
        // The id is kept instead of the object, because an upgrade can put another instance in its
        // place under the same id. Each tap therefore looks the building up again.
        const QString id = (*shop)->id;
        int times = 0;
        for (int tap = 0; tap < 20; ++tap, wait(500)) {
            const auto seen = core()->proxy<IsoEngineItemInstanceProxy>()->getItemInstanceById(id);
            // Skipping the rest still runs the wait in the loop header, so refused taps take as
            // much time as accepted ones.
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

TEST_F(HastyPlayerTest, findsStandsGroundAndRoadsAsTheyWereLeft)
{
    backend.edit([](localbackend::World& world) {
        for (auto& [id, player] : world.players)
            player["user"]["standard_money"] = 200'000; // for ground on each line
    });
    // Lives outside the body given to play(), so that a further run of the body can find the stand
    // of the run before and put it back into stock, which frees its place.
    QString standId;
    play([&] {
        const auto items = core()->proxy<GridItemInstanceProxy>();
        stockUp("stand", 3);
        if (const auto before = items->findItemInstance(standId))
            items->storeItemInstance(before);
        carry("stand", true);
        const auto stand = putDown();
        standId = stand->id;
        items->finishCurrentState(stand, 20);
        // Noted only after the stand has been put down, since placing can turn it. The move
        // afterwards has to end on another side of the pitch, which shows as a different
        // orientation.
        const QString side = stand->orientation;
        items->initObjectMove(stand);
        putDown();
        EXPECT_NE(stand->orientation, side);
        carry("ground_3", false);
        putDown();
        carry("road", false);
        putDown();
    });
}
