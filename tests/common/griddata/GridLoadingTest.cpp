/*
 * Loads grids from a local backend and checks which item instances end up in the proxies and on
 * the engine. The fixture answers requests for item instances with records of its own, and the
 * tests start the game, visit a friend or push events, then wait until the effects arrive. Because
 * loading is spread over frames and answers come later, each test waits for a condition or a
 * notification before it looks. The last test needs no backend and maps JSON states directly
 * against a clock that is set by hand.
 */
#include "Grounds.h"

#include "common/griddata/model/mapper/ItemInstanceMapper.h"
#include "modules/resources/model/ResourceProxy.h"

namespace {

struct GridLoadingTest : GroundsTest {
    void goHome() { core->send(UserDataDefines::CMD_CHANGE_CURRENT_USER, QString::fromStdString(own["id"])); }

    /// Answers with these items of the own grid, and with none of others.
    void putOnOwnGrid(const std::vector<Json>& records)
    {
        // The records are captured by value, since the answer is called long after this method has
        // returned.
        backend.answer("grid/GetItemInstances", [=, this](localbackend::Call& call) {
            return call.text("grid") == own["grid_id"] ? Json(records) : Json::array();
        });
    }
    static Json tree(const std::string& id, int column)
    {
        // The column is a number and the row is text, so both ways of writing a cell are read.
        return { { "flash_id", id }, { "item_id", "tree" }, { "position_angle", "E" },
            { "first_horizontal_cell", column }, { "first_vertical_cell", "7" } };
    }
};

} // namespace

TEST_F(GridLoadingTest, theOwnGroundsStandOnTheEngineAsTheBackendHasThem)
{
    start();
    const auto grid = grids->currentGrid();
    EXPECT_TRUE(grids->isOwnGrid());
    EXPECT_EQ(core->proxy<IsoEngineGridProxy>()->grid()->origin,
        QPointF(grid->usableWidth / 2, grid->usableDepth / 2));
    backend.edit([&](localbackend::World& world) {
        const Json& stored = world.player(own["id"])["items"];
        EXPECT_EQ(items->getAllItemInstances().size(), stored.size());
        for (const auto& [id, record] : stored.items()) {
            const auto instance = items->findItemInstance(QString::fromStdString(id));
            ASSERT_TRUE(instance && isOnEngine(instance)) << id;
            // Records count cells from the corner and instances from the middle of the grid, so
            // half the size lies between them.
            EXPECT_EQ(instance->position.x + grid->width / 2, record["first_horizontal_cell"]);
            EXPECT_EQ(instance->position.y + grid->depth / 2, record["first_vertical_cell"]);
            EXPECT_TRUE(instance->stateInstance) << id;
        }
    });
    // Met as long as the club house stands. Wrecking it must take the resource away at once,
    // without loading the grid again.
    const ResourceProxy::Requirements site { make<ResourceRequirement>("constructing") };
    const auto resources = core->proxy<ResourceProxy>();
    EXPECT_TRUE(resources->isResourceAvailable(site));
    items->wrackItemInstance(first("club_house"));
    EXPECT_FALSE(resources->isResourceAvailable(site)) << "what is gone builds nothing";
}

TEST_F(GridLoadingTest, aGridThatIsLeftWhileItLoadsLeavesNothingOnTheNextOne)
{
    std::vector<Json> trees;
    for (int column = 0; column < 50; ++column)
        trees.push_back(tree("tree" + std::to_string(column), column));
    putOnOwnGrid(trees);
    core->observe(IsoEngineDefines::CMD_ADD_OBJECT,
        [](const Notification&) { Clock::get().spend(100); }); // one a frame
    core->send(MainProxy::INFO_FLASH_READY_CHANGED, true);
    ASSERT_TRUE(waitUntil([&] { return !onEngine->getAllItemInstances().empty(); }));
    visitAFriend();
    // Fewer than 50 stand when the grid is left, which proves that loading was really interrupted.
    EXPECT_LT(onEngine->getAllItemInstances().size(), trees.size());
    // Asks for the own grid's items although it is being left, so the answer must be thrown away
    // if the friend's grid is already there. That grid has no items, and so anything found on it
    // later would be left over.
    items->loadGridItemInstances(grids->myGrid()); // its answer comes before or after the friend's grid
    ASSERT_TRUE(waitUntil([&] { return !grids->isOwnGrid(); }));
    ASSERT_TRUE(hears("INFO_GRID_CONTENT_CHANGED"));
    settle();
    EXPECT_TRUE(onEngine->getAllItemInstances().empty());
    EXPECT_TRUE(items->getAllItemInstances().empty());

    // Forgets the notification of the visit, or the wait below would end before the own grid is
    // loaded.
    heard.clear();
    goHome();
    ASSERT_TRUE(hears("INFO_GRID_CONTENT_CHANGED"));
    EXPECT_EQ(onEngine->getAllItemInstances().size(), trees.size());
}

// Null, 7, the unknown item and the empty id are dropped. A missing cell, a cell far outside and
// broken states do not cost the record its place in the list. Of the two records called a the
// first wins, so it stands in column 3 and not 9.
TEST_F(GridLoadingTest, oneBadRecordCostsOnlyItself)
{
    Json nowhere = tree("nowhere", 3), unknown = tree("unknown", 3), twice = tree("a", 9),
         far = tree("far", 0);
    nowhere.erase("first_horizontal_cell");
    unknown["item_id"] = "castle in the air";
    far["first_vertical_cell"] = 2147483647;
    Json nameless = tree("", 3), odd = tree("odd", 8);
    odd["states"] = "none";
    odd["active_activities_data"] = 5;
    putOnOwnGrid({ nullptr, 7, nowhere, unknown, nameless, tree("a", 3), twice, far, odd });
    start();
    QStringList ids;
    for (const auto& instance : onEngine->getAllItemInstances())
        ids << instance->id;
    EXPECT_EQ(ids.join(' '), "nowhere a far odd");
    EXPECT_EQ(items->findItemInstance("a")->position.x, 3 - grids->currentGrid()->width / 2);
    // States that are no list are passed over, and the item gets Pending.
    EXPECT_EQ(items->findItemInstance("odd")->stateInstance->state->name, "Pending");
}

TEST_F(GridLoadingTest, updatesChangeAllButThePlace)
{
    putOnOwnGrid({ tree("a", 3) });
    start();
    const auto instance = items->findItemInstance("a");
    const Pt position = instance->position;
    Json record = tree("a", 12);
    record["position_angle"] = "S";
    QStringList redrawn;
    core->observe(IsoEngineDefines::INFO_OBJECT_UPDATED,
        [&](const Notification& notification) { redrawn << notification.bodyAs<IsoEngineObjectVO>()->id; });
    channel->enableEvents();
    // Pushed before the known item, so it has been dealt with once that one has turned, and it
    // must not have caused a redraw.
    backend.push("ItemInstance::UPDATED", tree("unknown", 3));
    backend.push("ItemInstance::UPDATED", record);
    ASSERT_TRUE(waitUntil([&] { return instance->orientation == "S"; }));
    // The record says column 12, but an update must not move what already stands.
    EXPECT_EQ(instance->position, position);
    EXPECT_EQ(redrawn, QStringList("a"));
    EXPECT_FALSE(heard.contains("INFO_ITEM_INSTANCE_STATE_CHANGED"));

    backend.push("ItemInstance::REMOVE_ITEM_INSTANCE", { { "flash_id", "unknown" } });
    backend.push("ItemInstance::LEVELUP_ITEM_INSTANCE", { { "flash_id", "a" } });
    backend.push("ItemInstance::PREMIUM_ITEM_INSTANCE_CONFIRMED", { { "flash_id", "a" } });
    backend.push("ItemInstance::REMOVE_ITEM_INSTANCE", { { "flash_id", "a" } });
    ASSERT_TRUE(waitUntil([&] { return !isOnEngine(instance); }));
    EXPECT_FALSE(items->findItemInstance("a"));
    // Gives a request time to reach the backend, so that the check for none means something.
    settle();
    EXPECT_TRUE(backend.requests("grid/*").empty());
}

TEST_F(GridLoadingTest, gridRecordsAreFilledInPlaceAndKeepTheirSize)
{
    start();
    const auto grid = grids->currentGrid();
    const int width = grid->width;
    const auto update = [&](const QString& json) { grids->updateGrid(readJson(json.arg(grid->id))); };
    // A width of 0 is refused and the old one kept, while the population is accepted as text. The
    // grid fetched before the update shows the new number, so the object was filled and not
    // replaced.
    update(R"({"id": "%1", "width": 0, "usable_width": 2000000000, "depth": null, "population": "70"})");
    EXPECT_EQ(grid->width, width);
    EXPECT_EQ(grid->population, 70);
    EXPECT_EQ(heard, QStringList("INFO_CURRENT_GRID_UPDATE"));

    const double soon = core->proxy<SuperTimerProxy>()->serverTime() + 1000;
    QString announcement = R"({"id": "%1", "delayed_value_updates":
        [{"name": "population", "value": 5, "time": SOON, "is_incremental": true}]})";
    // SOON is replaced first, and update() then puts the grid's id for %1. Once the time has
    // passed, the increment makes 70 + 5 = 75.
    update(announcement.replace("SOON", numberText(soon)));
    Clock::get().advance(1100);
    EXPECT_EQ(grid->population, 75);
}

TEST(StateInstanceMapper, findsTheRunningStateAndChainsTheOthers)
{
    const auto clock = make<SuperTimerProxy>();
    clock->init();
    // 200.4 seconds, as the clock counts milliseconds and the records count seconds.
    clock->adjustTime(200'400);
    const auto item = make<GameItemVO>();
    for (const auto& [name, duration, profile] : { std::tuple("A", 50, "p"), { "B", 50, "p" },
             { "C", 70, "p" }, { "B", 90, "q" }, { "Passing", 0, "p" } }) {
        const auto state = make<StateVo>();
        state->name = name;
        state->duration = duration * 1000;
        state->autoComplete = true;
        state->profileId = profile;
        item->stateList.push_back(state);
    }
    const auto chain = [&](const QString& states) {
        const auto instance = make<GameItemInstanceVO>("a");
        instance->item = item;
        StateInstanceMapper(clock).mapData(instance, readJson("{\"states\": " + states + "}"));
        QStringList runs;
        // Begins with the running state and follows those to come, so states that are over do not
        // appear.
        for (auto run = instance->stateInstance; run; run = run->nextStateInstance)
            runs << run->state->name + numberText(run->startTime / 1000) + "-"
                    + numberText(run->endTime / 1000);
        return runs.join(' ');
    };
    // The records are put in order of time first. A is over at 200.4, and B runs until C begins at
    // 300, although its own 50 seconds would end at 250.
    EXPECT_EQ(
        chain(R"([{"name": "C", "time": 300}, {"name": "A", "time": 100}, {"name": "B", "time": "200"}])"),
        "B200-300 C300-370");
    EXPECT_EQ(chain(R"([{"name": "A", "time": 100}, {"name": "B", "time": 201}])"), "A100-201 B201-251")
        << "B begins with the next full second";
    // Passing takes no time and is left out of the chain, so C follows A directly at 240.
    EXPECT_EQ(
        chain(
            R"([{"name": "A", "time": 190}, {"name": "Passing", "time": 240}, {"name": "C", "time": 240}])"),
        "A190-240 C240-310");
    // Two states are called B and the profile decides: q lasts 90 seconds and runs until 240,
    // while p would have ended at 200.
    EXPECT_EQ(chain(R"([{"name": "B", "profile_id": "q", "time": 150}])"), "B150-240");
    EXPECT_EQ(chain(R"([{"name": "A", "time": 190}, {"name": "D", "time": 240}])"), "")
        << "it stays as it was";
}
