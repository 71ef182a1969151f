/*
 * Checks which actions an item offers, which item a tap is meant for, how modes change, and how
 * actions are carried out or queued. The proxy is asked directly for what is allowed; commands go
 * through core, and their effect is read from heard and bodies. Tests that need a certain tag or
 * state build an item with item(), others take one from the grounds. The queue's turns come by
 * moving the Clock on.
 */
#include "Actions.h"

#include "common/communicator2/CommunicatorEventProxy.h"
#include "modules/gridactions/model/GridActionQueueProxy.h"
#include "modules/gridactions/model/errors/GridActionError.h"
#include "modules/resources/model/ResourceProxy.h"

using namespace GridActionsDefines;

TEST_F(ActionsTest, anItemOffersWhatItsTagsStateAndPlaceAllow)
{
    start();
    const struct {
        const char* tags;
        const char* states;
        double minutes; // that the first state has run, of 60; none: it isn't timed
        bool isOwn;
        const char* offered;
    } cases[] {
        { "moveable destroyable storeable", "", NAN, true, "Transfer to stock, Move, Sell for 250" },
        { "instant_destroyable", "", NAN, true, "Sell for 250" },
        { "training_center", "", NAN, true, "trainieren" },
        { "", "Building>Pending", 5, true, "Finish instantly" },
        { "", "Pending>Produced", 5, true, "" },
        { "", "Pending>Produced", NAN, true, "Pending" },
        { "", "Pending", NAN, true, "" },
        { "", "Producing>Produced", 11.9, true, "" },
        { "", "Producing>Produced", 12.1, true, "Producing" },
        { "moveable storeable", "Pending>Produced", NAN, false, "" },
        { "stadium_element", "", NAN, false, "start friendly match" },
        { "stadium_element stadium_and_ground_area", "", NAN, false, "" },
        { "betting_office training_center", "", NAN, false, "bet" },
    };
    const QString ownGrid = users->myUser()->gridId;
    for (const auto& row : cases) {
        // Whether the grounds are the player's own hangs on this id, so it is set anew for each
        // row.
        users->myUser()->gridId = row.isOwn ? ownGrid : "another";
        const auto instance = item(row.tags, row.states);
        instance->gameItem()->sellStandardPrice = 250;
        if (const auto running = instance->stateInstance) {
            running->state->reward->standardMoney = 5;
            running->state->reward->contracts = 3;
            // NAN equals nothing, not even itself, hence isnan().
            running->pending = !std::isnan(row.minutes);
            // At 12.1 minutes the start is 726,000 ms ago and the end 2,874,000 ms ahead. The rows
            // with 11.9 and 12.1 lie on both sides of 12 minutes, a fifth of the hour, from where
            // Producing is offered.
            running->startTime = core->proxy<SuperTimerProxy>()->serverTime() - row.minutes * 60'000;
            running->endTime = running->startTime + 3'600'000;
        }
        QStringList offered;
        for (const auto& action : actions->getAvailableActionsByItemInstance(instance))
            offered << actions->getActionLabel(action, instance);
        EXPECT_EQ(offered.join(", "), row.offered) << row.tags << " " << row.states << " " << row.minutes;
    }
}

TEST_F(ActionsTest, anUpgradeWaitsForLevelAndConstruction)
{
    start();
    const auto bar = first("snack_bar");
    const auto upgrade = actions->getActionModeByName(LEVELUP_MODE_ACTION);
    // The check reads the same record, so changing its requirements here is enough.
    const auto next = core->proxy<ItemProxy>()->getItemById(bar->gameItem()->upgradeItemId);
    next->staticPurchaseRequirements->level = int(users->myUser()->experienceLevel);
    EXPECT_TRUE(actions->isGridActionAllowed(upgrade, bar));
    ++next->staticPurchaseRequirements->level;
    EXPECT_FALSE(actions->isGridActionAllowed(upgrade, bar));
    // Back to a level that suffices, so that only the state can be what forbids it.
    --next->staticPurchaseRequirements->level;
    bar->stateInstance->state = item("", "Building")->gameItem()->stateList.front();
    EXPECT_FALSE(actions->isGridActionAllowed(upgrade, bar));
}

TEST_F(ActionsTest, whatCarriesSomethingStays)
{
    start();
    const auto square = below(first("mosaic"));
    const auto offered = [&](const char* action) {
        return actions->isGridActionAllowed(actions->getActionModeByName(action), square);
    };
    EXPECT_FALSE(offered(INVENTORY_MODE_ACTION));
    EXPECT_FALSE(offered(WRECK_MODE_ACTION));
    EXPECT_TRUE(offered(MOVE_MODE_ACTION)) << "with all that is on it";
    // Takes every mosaic and star off the grounds, not just those on the square.
    for (const auto& instance : items->getAllItemInstances())
        if (instance->item->id == "mosaic" || instance->item->id == "star")
            items->storeItemInstance(instance);
    EXPECT_TRUE(offered(INVENTORY_MODE_ACTION));
    EXPECT_TRUE(offered(WRECK_MODE_ACTION));
}

TEST_F(ActionsTest, aTapIsMeantForTheTopmostItemThatHasAnAction)
{
    start();
    const auto office = item("", "Pending>Produced"), house = item("moveable"), square = item("moveable");
    // item() makes things 1 high; at 0 the square is lower than the house.
    square->bounds.z = 0;
    const auto unit = make<IsoEngineObjectVO>();
    // An untimed Pending has an action of its own, so the office wins though others come after it.
    // Being moveable doesn't count here.
    EXPECT_EQ(actions->filterInteractionObject({ square, office, house, unit }), office);
    EXPECT_EQ(actions->filterInteractionObject({ square, house, unit }), house) << "the highest";
    // The last in the list is the topmost.
    EXPECT_EQ(actions->filterInteractionObject({ square, unit }), unit) << "the topmost";
    EXPECT_FALSE(actions->filterInteractionObject({}));
    const auto pitch = item("training_center");
    EXPECT_EQ(actions->getCustomActionMode(pitch)->name, TRAINING_MODE);
    core->send(CMD_ACTION_MODE_CHANGE, PLACE_ITEM_ACTION);
    // A mode other than the default one goes before the item's own.
    EXPECT_EQ(actions->getCustomActionMode(pitch)->name, PLACE_ITEM_ACTION);
}

TEST_F(ActionsTest, modesAreChangedAndCancelled)
{
    listen({ GridActionsProxy::INFO_CURRENT_ACTION_MODE_CHANGED,
        IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION });
    const auto mode = [&] { return actions->currentActionMode()->name; };
    core->send(CMD_ACTION_CANCELED);
    // There is nothing to cancel in the default mode.
    EXPECT_TRUE(heard.isEmpty());
    core->send(CMD_ACTION_MODE_CHANGE, PLACE_ITEM_ACTION);
    core->send(CMD_ACTION_MODE_CHANGE, PLACE_ITEM_ACTION);
    EXPECT_EQ(mode(), PLACE_ITEM_ACTION);
    // The second change to the same mode tells nobody.
    EXPECT_EQ(heard.count("INFO_CURRENT_ACTION_MODE_CHANGED"), 1);
    EXPECT_THROW(core->send(CMD_ACTION_MODE_CHANGE, TRAINING_MODE), Error);
    EXPECT_EQ(mode(), PLACE_ITEM_ACTION);
    heard.clear();
    core->proxy<CommunicatorEventProxy>()->dispatchEvent(make<EventVo>("IsoEngine::ESC"));
    // The interaction is cancelled before the new mode is told.
    EXPECT_EQ(heard.join(", "), "CMD_CANCEL_CURRENT_INTERACTION, INFO_CURRENT_ACTION_MODE_CHANGED");
    EXPECT_EQ(mode(), DEFAULT_MODE_ACTION);
}

TEST_F(ActionsTest, actionsAreDoneOrRefused)
{
    start();
    listen({ PopupDefines::INFO_MESSAGE_OCCURED, PopupDefines::INFO_CONFIRMATION_REQUIRED,
        GridDataDefines::CMD_SET_ITEM_INSTANCE_NEXT_STATE });
    const auto apply = [&](const Ref<GameItemInstanceVO>& instance, const char* name) {
        core->send(CMD_APPLY_GRID_ACTION,
            make<GridActionNotificationVo>(instance, actions->getActionModeByName(name)));
    };
    // Caught by hand instead of with EXPECT_THROW, as the error itself is looked at; ADD_FAILURE()
    // reports an apply() that doesn't throw.
    try {
        apply(item("destroyable"), MOVE_MODE_ACTION);
        ADD_FAILURE();
    } catch (const GridActionError& error) {
        EXPECT_EQ(error.message(), "This item is not moveable.");
        EXPECT_EQ(error.gridAction->name, MOVE_MODE_ACTION);
    }

    const auto house = item("destroyable");
    const auto question
        = [&] { return bodies["INFO_CONFIRMATION_REQUIRED"].as<ConfirmationPopupVo>()->message; };
    apply(house, WRECK_MODE_ACTION);
    // Without a price there is nothing to sell, so the question is another one.
    EXPECT_EQ(question(), "Do you want to knock Test down?");
    house->gameItem()->sellStandardPrice = 1250;
    apply(house, WRECK_MODE_ACTION);
    EXPECT_EQ(question(), "Do you want to sell Test for 1.250 {standard_money}?");

    const auto road = first("road");
    apply(road, WRECK_MODE_ACTION);
    EXPECT_FALSE(isOnEngine(road)) << "without a question";
    asked("cheat/DestroyItem");

    const auto site = item("", "Pending>Produced");
    // The site stands in the first state; the last one, which it would go to, asks for a resource
    // nobody has.
    site->gameItem()->stateList.back()->resourceRequirements = { make<ResourceRequirement>("unknown") };
    apply(site, DEFAULT_MODE_ACTION);
    EXPECT_EQ(bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->message, "ressource is missing");
    EXPECT_FALSE(heard.contains("CMD_SET_ITEM_INSTANCE_NEXT_STATE"));
}

TEST_F(ActionsTest, queuedActionsWaitForTheirTurnAndTheBackend)
{
    const auto queue = core->proxy<GridActionQueueProxy>();
    QStringList done;
    const auto add = [&](const Ref<GameItemInstanceVO>& instance, const QString& name, bool isConfirmed) {
        const auto element = make<GridDataQueuedActionVO>();
        element->gridActionNotification = make<GridActionNotificationVo>(instance);
        // The state at the time of queuing; an item that has left it by its turn is passed over.
        element->requiredState = instance->stateInstance->state;
        element->confirmed = isConfirmed;
        // name is copied, as the callback runs long after add() has returned.
        element->customCallback = Handler([&done, name] { done << name; });
        queue->addToQueue(element);
    };
    const auto first = item("", "Pending"), second = item("", "Pending"), third = item("", "Pending");
    add(first, "first", false);
    // An item that is waiting can't be queued a second time.
    EXPECT_THROW(add(first, "again", true), Error);
    add(second, "second", true);
    add(third, "third", true);
    EXPECT_TRUE(second->inQueue);
    Clock::get().advance(3100);
    EXPECT_EQ(done.join(""), "first");
    // Time enough for the other two, if the first didn't hold them up.
    Clock::get().advance(6000);
    EXPECT_EQ(done.join(""), "first") << "the backend hasn't answered";
    second->stateInstance->state = make<StateVo>(); // it has gone on by itself
    // The first was queued unconfirmed, so the queue stands still until this comes.
    core->send(GridDataDefines::CMD_ITEM_INSTANCE_INTERACTION_CONFIRMED, first);
    Clock::get().advance(3100);
    EXPECT_EQ(done.join(""), "firstthird");
    EXPECT_FALSE(second->inQueue);
    // third was queued as confirmed and needs no such message.
    EXPECT_FALSE(queue->currentQueuedAction());
}
