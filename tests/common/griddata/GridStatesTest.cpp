/*
 * Follows items through their states: steps taken by the player, choices, finishing for money and
 * states that end with time. Many tests build a kind of item from a short text and step it through
 * the item proxy, then compare the state's name, the events heard and the requests sent. Others
 * use items that the backend delivers. Starting the game is left to each test, as some need just
 * the proxies that the fixture has set up.
 */
#include "Grounds.h"

#include "common/griddata/GridCompanions.h"
#include "common/griddata/model/StateIconProxy.h"
#include "common/griddata/model/errors/GridErrors.h"
#include "modules/gridactions/notifications/GridActionNotificationVo.h"

namespace {

struct GridStatesTest : GroundsTest {
    /// A kind of item whose states are told as "Producing*10>Produced; Produced>Idle,Producing; Idle": those
    /// with a star end by themselves, after so many seconds. It begins in the first one.
    Ref<GameItemInstanceVO> itemWith(const QString& states)
    {
        const auto item = make<GameItemVO>();
        item->id = item->name = states;
        // Finds a state or adds it, since a state can be named as a follower before its own row
        // comes. The list is thus in order of first mention: "Pending>Players,Sponsors; Players;
        // Sponsors; Other" puts Sponsors at index 2 and Other at 3.
        const auto stateNamed = [&](const QString& name) {
            for (const auto& state : item->stateList)
                if (state->name == name)
                    return state;
            const auto state = make<StateVo>();
            state->name = name;
            state->profileId = name.toLower();
            item->stateList.push_back(state);
            return state;
        };
        for (const QString& row : states.split("; ")) {
            const QString head = row.section('>', 0, 0);
            const auto state = stateNamed(head.section('*', 0, 0));
            // "Producing*10>Produced" gives a state that ends by itself after 10,000 ms. Without a
            // star the part after it is empty and the duration becomes 0.
            state->autoComplete = head.contains('*');
            state->duration = head.section('*', 1).toDouble() * 1000;
            // A row without ">" has no followers; skipping empty parts keeps a nameless state from
            // being added.
            for (const QString& next : row.section('>', 1).split(',', Qt::SkipEmptyParts))
                state->nextStates.push_back(stateNamed(next));
        }
        item->initialState = item->stateList.front();
        const auto instance = items->createInstanceOf(item, states);
        instance->stateInstance->endTime = now() + item->initialState->duration;
        return instance;
    }
    static QString stateOf(const Ref<GameItemInstanceVO>& instance)
    {
        return instance->stateInstance->state->name;
    }
};

} // namespace

TEST_F(GridStatesTest, aShopProducesAndIsCollected)
{
    start();
    channel->enableEvents();
    Ref<GameItemInstanceVO> shop;
    for (const auto& instance : items->getItemInstancesByCategories({ "iconed", "reqiresConnection" }))
        if (instance->item->id == "snack_bar" && stateOf(instance) == "Producing")
            shop = instance;
    // The producing shop is already pending here, and stepping it must work all the same.
    ASSERT_TRUE(shop && shop->stateInstance->pending);

    core->send(GridDataDefines::CMD_SET_ITEM_INSTANCE_NEXT_STATE, shop); // before it is done
    EXPECT_EQ(stateOf(shop), "Producing");
    EXPECT_EQ(asked("grid/ChangeState").parameter("profile_id"), "shop");
    ASSERT_TRUE(hears("CMD_ITEM_INSTANCE_INTERACTION_CONFIRMED"));
    // The state has the same name as before the step, so the end time shows the new round: 15
    // minutes ahead, give or take one.
    EXPECT_NEAR(shop->stateInstance->endTime, now() + 15 * 60'000, 60'000);
    settle();

    backend.forgetRequests();
    // Three seconds more than the round lasts. The state then ends by itself, and the game asks
    // for the item instead of sending a change of state.
    pass(15 * 60'000 + 3000);
    EXPECT_EQ(stateOf(shop), "Produced");
    EXPECT_FALSE(shop->stateInstance->pending);
    EXPECT_EQ(asked("grid/GetItemInstance").parameter("flash_id").c_str(), shop->id);
    EXPECT_TRUE(backend.requests("grid/ChangeState").empty());
    settle();
    EXPECT_EQ(stateOf(shop), "Produced");
}

TEST_F(GridStatesTest, stepsLeadWhereTheStatesAllow)
{
    start();
    const struct {
        const char* states;
        const char* next;
    } cases[] {
        { "Built>Idle; Idle", "Idle" },
        { "Idle", "Idle" },
        { "Waiting*0>Built,Sold; Built; Sold", "Waiting" }, // the player has to choose
        { "Producing*9>Passing; Passing*0>Produced; Produced>Idle; Idle", "Idle" }, // collected early
        { "Producing*9>Produced; Produced", "Produced" },
        { "Day*9>Night; Night*9>Day", "Night" },
        { "Day*9>Day", "Day" },
    };
    // A step passes through states that end by themselves and have one follower: from Producing
    // over Passing and Produced to Idle. It stops where nothing follows, where there is a choice
    // and, with Day and Night, before going round in a circle.
    for (const auto& [states, next] : cases) {
        const auto instance = itemWith(states);
        const auto before = instance->stateInstance;
        heard.clear();
        items->setNextState(instance);
        EXPECT_EQ(stateOf(instance), next) << states;
        // Compares the state instances and not their names, so a state that follows itself would
        // count as a change if it got a new instance. An event is due exactly when the instance
        // was replaced.
        EXPECT_EQ(heard.size(), instance->stateInstance == before ? 0 : 1) << states;
    }
    // They have priority, so they don't come in turn with others.
    EXPECT_TRUE(waitUntil([&] { return backend.requests("grid/ChangeState").size() == 4; }));
}

TEST_F(GridStatesTest, choicesAndFinishingAreChecked)
{
    start();
    const auto office = itemWith("Pending>Players,Sponsors; Players; Sponsors; Other");
    const auto states = office->gameItem()->stateList;
    // Two states may follow, so a plain step can't decide. Other is in the list but doesn't follow
    // Pending, so choosing it is refused as well.
    EXPECT_THROW(items->setNextState(office), StateError);
    EXPECT_THROW(items->setSelectedState(office, states[3]), ArgumentError);
    EXPECT_THROW(items->finishCurrentState(office, 3), Error);
    EXPECT_THROW(items->finishCurrentState(make<GameItemInstanceVO>("x"), 3), ItemInstanceError);
    // The command expects the item first and then the state chosen.
    const auto choice = make<List<>>(List<> { office, states[2] });
    core->send(GridDataDefines::CMD_SELECT_ITEM_INSTANCE_NEXT_STATE, choice);
    EXPECT_EQ(asked("grid/ChangeState").parameter("profile_id"), "sponsors");
    EXPECT_EQ(stateOf(office), "Pending") << "the backend's update tells of it";

    backend.forgetRequests();
    const auto house = itemWith("Building*60>Idle; Idle");
    core->send(
        GridDataDefines::CMD_FINISH_ITEM_INSTANCE_STATE, make<GridActionNotificationVo>(house, nullptr, 4));
    // Unlike a choice, finishing for money changes the state at once, without waiting for the
    // backend.
    EXPECT_EQ(stateOf(house), "Idle");
    EXPECT_EQ(asked("grid/ChangeState").parameter("with_premium_money"), "4");
}

TEST_F(GridStatesTest, whatLastsForAWhileGoesByItself)
{
    start();
    const auto castle = first("bouncy_castle");
    // A day in milliseconds. When the castle's time is over, it has to leave both the engine and
    // the records.
    pass(24 * 3600'000);
    EXPECT_FALSE(isOnEngine(castle));
    EXPECT_FALSE(items->findItemInstance(castle->id));
}

TEST_F(GridStatesTest, tagsOfTheStateCountToo)
{
    const auto instance = itemWith("Closed");
    instance->item->tags = { "labeled", "stadium_element" };
    instance->stateInstance->state->additionalTags = { "iconed" };
    const auto has = [&](const char* tag) { return items->isItemInstanceWithTag(instance, tag); };
    EXPECT_TRUE(has("labeled") && has("iconed"));
    // Deductions win over both sources: "labeled" comes from the item and "iconed" from the state.
    instance->stateInstance->state->deductionalTags = { "labeled", "iconed" };
    EXPECT_FALSE(has("labeled") || has("iconed") || has("moveable"));
    instance->stateInstance->state->deductionalTags = {};
    start();
    EXPECT_TRUE(has("labeled"));
    // Makes another grid the player's own, so that the one shown counts as foreign without a visit
    // to a friend.
    grids->updateGrid(readJson(R"({"id": "elsewhere"})"));
    users->myUser()->gridId = "elsewhere";
    EXPECT_FALSE(has("labeled")) << "on the grounds of others, stands have no label";
}

TEST_F(GridStatesTest, iconsTellWhatCanBeCollected)
{
    // Stands in for the roads under the name by which connections are looked up, so that the test
    // can cut the connection at will.
    struct Roads : Proxy, IConnections {
        Roads()
            : Proxy(IConnections::NAME)
        {
        }
        bool checkConnectionRequirements(const Ref<GameItemInstanceVO>&) override { return isConnected; }
        bool isConnected = true;
    };
    const auto icons = core->proxy<StateIconProxy>();
    const auto instance = itemWith("Produced>Idle; Idle>Produced");
    const auto reward = instance->stateInstance->state->reward;
    // Money has to exceed the contracts to get its icon: 6 against 5 does, while 5 against 5 shows
    // contracts, and so does an empty reward of 0 and 0.
    for (const auto& [money, contracts, icon] :
        { std::tuple(6, 5, "standard_money"), { 5, 5, "contracts" }, { 0, 0, "contracts" } }) {
        reward->standardMoney = money;
        reward->contracts = contracts;
        EXPECT_EQ(icons->getMetaIconByItemInstance(instance), icon);
    }
    const auto roads = make<Roads>();
    core->registerProxy(roads);
    roads->isConnected = false;
    EXPECT_TRUE(icons->getMetaIconByItemInstance(instance).isNull());
    // Connects the item again, so that dragging alone is the reason for having no icon.
    roads->isConnected = instance->isDragged = true;
    EXPECT_TRUE(icons->getMetaIconByItemInstance(instance).isNull());

    const auto& states = instance->gameItem()->stateList;
    states[1]->reward = {};
    EXPECT_EQ(icons->getMetaIconByState(states[1]), "contracts") << "of the next one that has a reward";
    // Both states now lack a reward and follow each other, so the search has to end after one
    // round and give nothing.
    states[0]->reward = {};
    EXPECT_TRUE(icons->getMetaIconByState(states[0]).isNull());
}
