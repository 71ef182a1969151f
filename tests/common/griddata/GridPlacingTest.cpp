/*
 * Drops, moves, turns, upgrades and removes items on the own grounds and compares what the game
 * records, what stands on the engine and what the backend is asked. The fixture starts the game in
 * its constructor, so a test begins with the grounds loaded. Its helpers send the engine's own
 * commands for a drop, and the tests then read the notification bodies that were heard or the
 * requests that arrived. Slowed or refused requests show what holds between an action and its
 * answer. Items made by the helpers have the id "new", by which later lines look them up.
 */
#include "Grounds.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/gamedata/model/ItemCategoryProxy.h"
#include "common/griddata/model/BusySite.h"
#include "common/griddata/model/vo/GameItemInstanceGroupVO.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/IsoEngineGroupProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/resources/model/ResourceProxy.h"
#include "modules/shop/model/InventoryProxy.h"
#include "runtime/locale/Texts.h"

namespace {

struct GridPlacingTest : GroundsTest {
    // The waiting is done in a method because gtest's fatal assertions need a function that
    // returns void. If one fails during construction, gtest skips the test body.
    GridPlacingTest() { start(); }

    /// Drops a new item at a place, as the player would.
    Ref<GameItemInstanceVO> drop(
        const QString& kind, QPoint position, bool isInventory = false, const QString& type = {})
    {
        // This holds before the backend has answered, so even a drop that is refused later passes
        // here. A failed expectation doesn't stop the test, and the instance is returned anyway.
        const auto instance = tryToDrop(kind, position, isInventory, type);
        EXPECT_TRUE(isOnEngine(instance));
        return instance;
    }
    // Goes through the same steps without expecting the item to stay, for drops that the game
    // should turn down.
    Ref<GameItemInstanceVO> tryToDrop(
        const QString& kind, QPoint position, bool isInventory, const QString& type = {})
    {
        const auto instance = items->createInstanceOf(core->proxy<ItemProxy>()->getItemById(kind), "new");
        const auto options = make<PlacingOptionsVo>();
        // The fraction shows how money is told: 120.7 is reported as -120. It is set for inventory
        // items too, so that a test can see that they cost nothing.
        options->standardMoney = 120.7;
        options->premiumMoney = isInventory ? 0 : 3;
        options->isInventory = isInventory;
        items->initObjectPlacing(instance, options);
        instance->position = { double(position.x()), double(position.y()) };
        // Has to come before the add command: with the continuous type, tests look afterwards
        // whether another item is being carried, and a late removal would blur that.
        core->send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
        const auto placing = make<IsoEngineObjectNotificationVO>();
        placing->object = instance;
        placing->placingOptions = options;
        core->send(IsoEngineDefines::CMD_ADD_OBJECT, placing, type);
        return instance;
    }
    QString reward() const
    {
        // What is paid is told as a negative reward, so one string covers price and gain.
        const auto reward = bodies.at("CMD_REWARD_RECIEVED").as<RewardVo>();
        return QString("%1 money, %2 premium, %3 fans")
            .arg(reward->standardMoney)
            .arg(reward->premiumMoney)
            .arg(reward->population);
    }
    /// What the player is told or asked when that item is dropped there.
    template <class Popup> Ref<Popup> dropAndHear(const char* event, const QString& kind, QPoint position)
    {
        listen({ event });
        drop(kind, position);
        // Bodies are kept under the name without its class, so
        // "PopupDefines::INFO_MESSAGE_OCCURED" is looked up as "INFO_MESSAGE_OCCURED". If nothing
        // was heard the result is null, which callers have to check.
        return bodies[QString(event).section("::", 1)].as<Popup>();
    }
    /// Where a tree can be put.
    QPoint meadow() const
    {
        const auto grass = core->proxy<IsoEngineGridProxy>();
        // Takes the first ground that has room and, there, the last free cell visited. The search
        // runs anew with each call, so a cell taken by an earlier drop isn't offered again.
        for (const auto& ground : onEngine->getInstancesOfItemId("ground")) {
            std::optional<QPoint> free;
            ground->eachCell([&](int x, int y) {
                // The ground itself is part of the content, so a size of 1 means that nothing
                // stands on it.
                if (grass->getContentAt(x, y)->size() == 1)
                    free = QPoint(x, y);
            });
            if (free)
                return *free;
        }
        throw Error("all is full");
    }
};

} // namespace

TEST_F(GridPlacingTest, whatIsPlacedIsToldInTheBackendsCellsAndPaidAtOnce)
{
    const QPoint place = meadow();
    const auto instance = drop("tree", place);
    EXPECT_EQ(reward(), "-120 money, -3 premium, 2 fans");
    const auto request = asked("grid/PlaceItem");
    const auto grid = grids->currentGrid();
    // The engine counts cells from the middle of the grid and the backend from its edge, so half
    // the size is added: on a grid 40 wide, x = -5 is sent as 15.
    for (const auto& [key, value] : { std::pair("flash_id", QString("new")), { "item", "tree" },
             { "grid", grid->id }, { "first_horizontal_cell", QString::number(place.x() + grid->width / 2) },
             { "first_vertical_cell", QString::number(place.y() + grid->depth / 2) },
             { "position_angle", "N" }, { "with_premium_money", "3" },
             { "user_server", users->myUser()->userServerId } })
        EXPECT_EQ(request.parameter(key).c_str(), value) << key;
    EXPECT_TRUE(hears("CMD_ITEM_INSTANCE_INTERACTION_CONFIRMED"));
    EXPECT_TRUE(isOnEngine(instance));

    // Storing takes back the fans but returns no money. Placing the item again from the inventory
    // brings the fans back and costs nothing.
    items->storeItemInstance(instance);
    EXPECT_EQ(reward(), "0 money, 0 premium, -2 fans");
    EXPECT_FALSE(isOnEngine(instance) || items->findItemInstance("new"));
    asked("grid/StoreItem");
    drop("tree", place, true);
    EXPECT_EQ(reward(), "0 money, 0 premium, 2 fans");
}

TEST_F(GridPlacingTest, whoHoldsShiftPlacesAnotherOneIfThereIsOne)
{
    const auto stock = make<InventoryProxy>();
    core->registerProxy(stock);
    const auto tree = core->proxy<ItemProxy>()->getItemById("tree");
    const auto action = core->proxy<IsoEngineActionProxy>();
    // Drops a tree with shift held and tells whether another one is carried afterwards. It then
    // cancels that one and removes the placed one, so that the next call finds the same number of
    // trees and the id "new" unused.
    const auto isFollowed = [&](bool isInventory) {
        const auto placed = drop("tree", meadow(), isInventory, IsoEngineDefines::TYPE_CONTINIOUSLY);
        const bool isCarrying = bool(action->actionObject());
        core->send(IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION);
        items->removeItemInstance(placed->id);
        return isCarrying;
    };
    // The answers stay out for a minute, so the purchases below remain unpaid while the next ones
    // are decided.
    backend.misbehave({ .path = "grid/PlaceItem", .delay = 60'000 });
    // Enough for four trees. Each call of isFollowed(false) uses up one: after the second and
    // third drop there is money for two and then one more, after the fourth for none, so nothing
    // follows.
    users->myUser()->standardMoney = tree->staticPurchaseRequirements->standardMoney * 4;
    listen({ PopupDefines::INFO_MESSAGE_OCCURED });
    // Leaves room for a single tree, which the drop itself takes. The player isn't told of the
    // limit, as nothing was refused.
    tree->maxAmountOfThisItem = onEngine->getInstancesOfItemId("tree").size() + 1;
    EXPECT_FALSE(isFollowed(false)) << "there may be no more";
    EXPECT_FALSE(heard.contains("INFO_MESSAGE_OCCURED"));
    tree->maxAmountOfThisItem = -1;
    EXPECT_TRUE(isFollowed(false));
    EXPECT_TRUE(isFollowed(false));
    EXPECT_FALSE(isFollowed(false)) << "the others aren't paid yet";

    backend.behave();
    settle();
    backend.misbehave({ .path = "grid/PlaceItem", .delay = 300 });
    // Three pieces in stock: the drops leave 2, 1 and 0 at hand, so the third isn't followed. The
    // pieces at hand shrink with the drop, while the inventory keeps its count of 3 until the
    // backend answers.
    for (int i = 0; i < 3; ++i)
        stock->addItem(tree);
    EXPECT_TRUE(isFollowed(true));
    EXPECT_EQ(stock->getPiecesAtHand()->at(0)->count, 2);
    EXPECT_TRUE(isFollowed(true));
    EXPECT_FALSE(isFollowed(true)) << "it was the last one";
    EXPECT_TRUE(stock->getPiecesAtHand()->isEmpty());
    EXPECT_FALSE(isOnEngine(tryToDrop("tree", meadow(), true))) << "it would be bought";
    EXPECT_EQ(stock->getInventory()->at(0)->count, 3) << "the backend hasn't answered yet";
}

TEST_F(GridPlacingTest, aRefusedOrCancelledPlacingLeavesNothing)
{
    backend.misbehave({ .kind = Fault::REFUSE, .path = "grid/PlaceItem" });
    const auto refused = drop("tree", meadow());
    // The confirmation is sent after a refusal as well, so it marks the end of the exchange and
    // not its success.
    ASSERT_TRUE(hears("CMD_ITEM_INSTANCE_INTERACTION_CONFIRMED"));
    EXPECT_FALSE(isOnEngine(refused) || items->findItemInstance("new"));

    // An item that was never placed has nowhere to return to, so cancelling removes its record.
    // The tree further down already stood on the grounds and keeps its record.
    const auto cancelled = items->createInstanceOf(refused->gameItem(), "other");
    items->initObjectPlacing(cancelled, make<PlacingOptionsVo>());
    core->send(IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION);
    EXPECT_FALSE(items->findItemInstance("other"));

    const auto tree = first("tree");
    items->cancelInteraction(tree); // a move
    EXPECT_EQ(items->findItemInstance(tree->id), tree);

    // Clears the earlier placing, so that the last check sees just what this cancellation causes.
    // The tree leaves the engine without a word to the backend.
    backend.forgetRequests();
    core->send(GridDataDefines::CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CANCELD, tree);
    EXPECT_FALSE(isOnEngine(tree));
    settle();
    EXPECT_TRUE(backend.requests("grid/*").empty());
}

TEST_F(GridPlacingTest, whatIsOnTheFingerWaitsWhenTheSystemTakesItAway)
{
    const auto view = core->mediator<IsoEngineMediator>();
    const auto action = core->proxy<IsoEngineActionProxy>();
    auto& input = Application::get().input();
    view->ui()->setSize(5000, 5000); // all grounds are seen
    const auto tree = items->createInstanceOf(core->proxy<ItemProxy>()->getItemById("tree"), "new");
    items->initObjectPlacing(tree, make<PlacingOptionsVo>());
    Clock::get().advance(300);
    // Worked out anew at each call, since the tree's place on the screen changes when it is moved.
    const auto place
        = [&] { return view->getIScreenCoordinates(tree, IsoEngineCoordinatesDefines::BOTTOM_CENTER); };
    action->moveObjectTo(tree, meadow());
    const Pt reached = tree->position;
    input.press(place());
    // A cancelled press is no release: the tree is still carried and stays where it was. The full
    // press and release further down puts it there and sends the request.
    input.cancel(Input::MOUSE);
    EXPECT_EQ(action->actionObject(), tree);
    EXPECT_EQ(tree->position, reached);
    // Gives a wrongly sent request time to arrive; without it the check for none could pass too
    // early.
    settle();
    EXPECT_TRUE(backend.requests("grid/*").empty());

    input.press(place());
    input.release(place());
    EXPECT_FALSE(action->actionObject());
    asked("grid/PlaceItem");
}

TEST_F(GridPlacingTest, whatStandsOnAnItemMovesAlong)
{
    const auto square = below(first("mosaic"));
    const auto action = core->proxy<IsoEngineActionProxy>();
    // As something stands on the square, the action object is a group, with the square as its base
    // and first member.
    items->initObjectMove(square);
    const auto group = action->actionObject().as<GameItemInstanceGroupVO>();
    ASSERT_TRUE(group);
    EXPECT_EQ(group->baseObject, square);
    EXPECT_EQ(group->objects.front(), square);
    EXPECT_GT(group->objects.size(), 1u);
    core->send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
    items->moveObject(group);
    EXPECT_TRUE(core->proxy<IsoEngineGroupProxy>()->getAllGroups().empty());
    // One request for the base is enough, although several items move. Settling before the count
    // would bring to light any further ones.
    EXPECT_EQ(asked("grid/MoveItem").parameter("flash_id").c_str(), square->id);
    settle();
    EXPECT_EQ(backend.requests("grid/MoveItem").size(), 1u);

    EXPECT_THROW(items->wrackItemInstance(square), Error);
    EXPECT_TRUE(isOnEngine(square) && items->findItemInstance(square->id)) << "something stands on it";
}

TEST_F(GridPlacingTest, anUpdateTurnsNothingThatIsBeingDragged)
{
    const auto stand = first("stand");
    const QString side = stand->orientation;
    // Picks a side that surely differs from the present one: S if it faces N, otherwise N.
    const Value told = readJson(
        QString(R"({"flash_id": "%1", "position_angle": "%2"})").arg(stand->id, side == "N" ? "S" : "N"));
    items->initObjectMove(stand);
    items->updateItemInstance(told);
    EXPECT_EQ(stand->orientation, side);
    // The update that came during the drag isn't kept for later: cancelling leaves the old side,
    // and it takes the same update once more to turn the stand.
    core->send(IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION);
    EXPECT_EQ(stand->orientation, side);
    items->updateItemInstance(told);
    EXPECT_NE(stand->orientation, side);
}

TEST_F(GridPlacingTest, anUpgradedItemTakesOverWhenTheBackendTellsOfIt)
{
    channel->enableEvents();
    const auto house = first("club_house");
    core->send(GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_LEVELUP, house);
    // The larger item stands on the engine at once under the same id, while the proxy keeps the
    // old one until the backend confirms. In between, the two give different instances for one id.
    const auto larger = onEngine->getItemInstanceById(house->id).as<GameItemInstanceVO>();
    EXPECT_EQ(larger->item->id, "club_house_2");
    EXPECT_TRUE(larger->stateInstance->pending);
    // An update that still names the old item mustn't count as the confirmation.
    tell("ItemInstance::UPDATED", { { "flash_id", house->id.toStdString() }, { "item_id", "club_house" } });
    EXPECT_EQ(items->findItemInstance(house->id), house) << "that was before";
    EXPECT_EQ(asked("grid/UpgradeItem").parameter("with_premium_money"), "0");
    ASSERT_TRUE(waitUntil([&] { return items->findItemInstance(house->id) == larger; }));
    EXPECT_EQ(larger->resource->maxActivities, 3);

    const auto sold = first("snack_bar");
    items->wrackItemInstance(sold);
    // The snack bar is gone by now, so the command does nothing and the only upgrade request stays
    // that of the house.
    core->send(GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_LEVELUP, sold); // the question was still open
    EXPECT_FALSE(isOnEngine(sold));
    settle();
    EXPECT_EQ(backend.requests("grid/UpgradeItem").size(), 1u);
}

TEST_F(GridPlacingTest, aSiteKnowsWhatItBuildsWhicheverUpdateComesFirst)
{
    const auto house = first("club_house"), bar = first("snack_bar");
    core->send(GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_LEVELUP, bar);
    const QString building = R"({"flash_id": "%1", "active_activities_data":
            [{"finished_timestamp": 4e9, "data": {"flash_id": "%2"}}]})";
    // The house tells of work on the bar before the bar's own update has arrived. Its activity
    // must still end up pointing to the upgraded bar and not to the one replaced.
    items->updateItemInstance(readJson(building.arg(house->id, bar->id)));
    items->updateItemInstance(readJson(QString(R"({"flash_id": "%1"})").arg(bar->id)));
    ASSERT_EQ(house->resource->activities.size(), 1u);
    EXPECT_EQ(house->resource->activities.front()->location.lock()->item->id, "snack_bar_2");
}

TEST_F(GridPlacingTest, onlySoManyOfAKindAndOnlyOnTheOwnGrounds)
{
    listen({ PopupDefines::INFO_MESSAGE_OCCURED });
    const auto options = make<PlacingOptionsVo>();
    options->item = core->proxy<ItemProxy>()->getItemById("tree");
    const auto refusal = [&] {
        // Without this a refusal from an earlier call would be read again when no popup comes.
        bodies.clear();
        core->send(GridDataDefines::CMD_INIT_PLACE_ITEM, options);
        const auto popup = bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>();
        return popup ? popup->message : QString();
    };
    EXPECT_EQ(refusal(), "");
    EXPECT_EQ(
        core->proxy<IsoEngineActionProxy>()->actionObject().as<GameItemInstanceVO>()->item, options->item);
    EXPECT_TRUE(grids->tooglePlacing);
    core->send(PopupDefines::INFO_OPEN_POPUP); // whatever opens ends the placing
    EXPECT_FALSE(core->proxy<IsoEngineActionProxy>()->actionObject() || grids->tooglePlacing);

    // Limits are added from here on without lifting the former ones, so each message also shows
    // which check wins: the category's limit over its limit for one item, the item's own limit
    // over both, and foreign grounds over them all.
    const auto category = options->item->category;
    const int trees = onEngine->getInstancesOfItemId("tree").size();
    category->maxAmountOfThisItem = trees;
    EXPECT_EQ(refusal(),
        StringUtils::replace(
            _("You can place the item %1$s only %2$s times"), { options->item->name, trees }));
    // Some limit is set while the present amount is read; then the amount itself becomes the
    // limit, so that the category is exactly full.
    category->maxAmountOfThisCategory = 1;
    const int all = core->proxy<ItemCategoryProxy>()
                        ->getItemCategoryLimitations(options->item)
                        ->currentAmountOfThisCategory;
    category->maxAmountOfThisCategory = all;
    EXPECT_EQ(refusal(),
        StringUtils::replace(
            _("You can only place %1$s items of the categorie %2$s"), { all, category->name }));
    options->item->maxAmountOfThisItem = trees;
    EXPECT_EQ(refusal(), _("You can only place one item of this kind"));

    visitAFriend();
    ASSERT_TRUE(waitUntil([&] { return !grids->isOwnGrid(); }));
    EXPECT_EQ(refusal(), _("You can only place items on your grid"));
}

TEST_F(GridPlacingTest, premiumMoneyIsSpentOnlyAfterAYes)
{
    const auto question
        = dropAndHear<ConfirmationPopupVo>(PopupDefines::INFO_CONFIRMATION_REQUIRED, "statue", meadow());
    ASSERT_TRUE(question);
    // The statue already stands on the engine while the question is open, but nothing may have
    // been sent. Sending the popup's own notification and data is the player's yes.
    settle();
    EXPECT_TRUE(backend.requests("grid/*").empty());
    core->send(question->confirmNotification, question->confirmData);
    const int price
        = core->proxy<ItemProxy>()->getItemById("statue")->staticPurchaseRequirements->premiumMoney;
    EXPECT_EQ(asked("grid/PlaceItem").parameter("with_premium_money").c_str(), QString::number(price));
}

TEST_F(GridPlacingTest, whatIsOrderedTakesItsSiteAtOnce)
{
    const auto house = first("club_house");
    house->resource->activities.clear();
    // Leaves the house one free site, so a single order decides whether there is another.
    house->resource->maxActivities = 1;
    const auto tree = core->proxy<ItemProxy>()->getItemById("tree");
    // A reference, so that the tree itself gets the requirement and not just a copy of it.
    auto& needs = tree->initialState->resourceRequirements;
    needs = { make<ResourceRequirement>(ResourceDefines::REQUIREMENT_CONSTRUCTING) };
    backend.misbehave({ .path = "grid/PlaceItem", .delay = 60'000 });
    EXPECT_TRUE(core->proxy<ResourceProxy>()->isResourceAvailable(needs));
    const auto ordered = drop("tree", meadow());
    EXPECT_FALSE(core->proxy<ResourceProxy>()->isResourceAvailable(needs));
    EXPECT_EQ(BusySite(*items, *tree).provider(), house);
    EXPECT_TRUE(BusySite(*items, *tree).message().contains(tree->name));
    // Sends a further request about the ordered tree while the placing is unanswered. Availability
    // has to follow from the requests under way: paying to finish frees the site and an upgrade
    // takes it again.
    const auto send = [&](const char* url, int premiumMoney) {
        channel->sendRequest(
            make<RequestVo>(url, make<ChangeStateParameters>("", ordered->id, "", premiumMoney),
                RequestOptions { .about = { ordered->id } }));
    };
    send(CommunicatorApiDefines::CHANGE_STATE, 1);
    EXPECT_TRUE(core->proxy<ResourceProxy>()->isResourceAvailable(needs)) << "it is finished for money";
    send(CommunicatorApiDefines::LEVELUP_ITEM, 0);
    EXPECT_FALSE(core->proxy<ResourceProxy>()->isResourceAvailable(needs)) << "and upgraded at once";
    // The house now works on the tree itself. The waiting upgrade goes on with that activity, so
    // one of two sites is taken; counted separately, they would fill both. With a single site,
    // finishing for money must free it despite the activity still listed.
    const auto former = make<ActivityVO>();
    former->location = ordered;
    house->resource->activities = { former };
    house->resource->maxActivities = 2;
    EXPECT_TRUE(core->proxy<ResourceProxy>()->isResourceAvailable(needs)) << "by the crew that it has";
    house->resource->maxActivities = 1;
    send(CommunicatorApiDefines::CHANGE_STATE, 1);
    EXPECT_TRUE(core->proxy<ResourceProxy>()->isResourceAvailable(needs)) << "which is free at once";
}

TEST_F(GridPlacingTest, whatNeedsAFreeSiteGoesAgainWithoutOne)
{
    const auto house = first("club_house");
    // Fills the house up to its limit, whatever it was working on before, so that no site is left
    // for the tree.
    while (int(house->resource->activities.size()) < house->resource->maxActivities) {
        const auto building = make<ActivityVO>();
        building->location = house;
        house->resource->activities.push_back(building);
    }
    core->proxy<ItemProxy>()->getItemById("tree")->initialState->resourceRequirements
        = { make<ResourceRequirement>(ResourceDefines::REQUIREMENT_CONSTRUCTING) };
    const auto message = dropAndHear<InfoPopupVo>(PopupDefines::INFO_MESSAGE_OCCURED, "tree", meadow());
    ASSERT_TRUE(message);
    EXPECT_EQ(message->headline, _("Attention"));
    // The item waits while the message is open. It is the message's confirmation that removes it
    // from the records and the engine.
    ASSERT_TRUE(items->findItemInstance("new"));
    core->send(message->confirmNotification, message->confirmData);
    EXPECT_FALSE(items->findItemInstance("new") || onEngine->getItemInstanceById("new"));
    settle();
    EXPECT_TRUE(backend.requests("grid/*").empty());
}
