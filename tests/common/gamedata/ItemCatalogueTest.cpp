/*
 * Checks how the backend's item catalogue becomes items with categories, states and requirements,
 * and how those are then searched, priced and limited. The fixture registers the category and item
 * proxies and collects the popups; its load() either takes the backend's own catalogue or first
 * replaces it with records built by item(). Bad records and unreadable files must cost as little
 * as possible, so the tests compare which ids survive and which messages appear. The StateMapper
 * tests at the end need no backend: they map short rows of states directly and compare how the
 * states are linked.
 */
#include "common/BackendTest.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemCategoryProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/model/mapper/StateMapper.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "common/userdata/UserDataVO.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/IsoEngineUnitProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/sound/SoundProxy.h"
#include "runtime/data/Json.h"

using localbackend::Json;

namespace {

/// A good record with changes; what becomes null is left out.
Json item(const std::string& id, const Json& changes = Json::object())
{
    // The record mixes numbers and texts such as the depth "3", since the catalogue may hold
    // either.
    const Json state { { "profile_id", "p" }, { "source_state", "Pending" }, { "is_placing_state", 1 } };
    Json record { { "id", id }, { "name", "The " + id }, { "width", 2 }, { "depth", "3" }, { "height", 1 },
        { "tag_names", Json::array() }, { "mandatory_parent_item_ids", Json::array() },
        { "optional_parent_item_ids", Json::array() }, { "item_state_transitions", Json::array({ state }) } };
    // A merge patch removes a key whose new value is null and merges objects, but replaces an
    // array as a whole. Changed item_state_transitions therefore leave nothing of the state above.
    record.merge_patch(changes);
    return record;
}

QString ids(const ItemProxy::Items& items)
{
    QStringList ids;
    for (const auto& item : items)
        ids << item->id;
    return ids.join(' ');
}

struct ItemCatalogueTest : BackendTest {
    ItemCatalogueTest()
    {
        for (const Ref<Proxy>& proxy :
            std::initializer_list<Ref<Proxy>> { make<SoundProxy>(), categories, items })
            core->registerProxy(proxy);
        listen({ GameDataDefines::INFO_ITEM_LIST_LOADED, CommunicatorDefines::INFO_REQUEST_FAILED });
        // One catalogue can cause several messages, so their texts are collected in order.
        core->observe(PopupDefines::INFO_MESSAGE_OCCURED, [this](const Notification& notification) {
            const auto popup = notification.bodyAs<InfoPopupVo>();
            messages << popup->headline + ": " + popup->message;
        });
    }

    /// Loads a catalogue of these records.
    bool load(const std::vector<Json>& records)
    {
        backend.answer("/static/generated/AllItems_de.json",
            [=](localbackend::Call& call) { return call.answerPlainly(), Json(records); });
        return load();
    }
    bool load()
    {
        // The handler counts its calls, so a test can tell that it ran exactly once even if
        // loading took more than one request.
        items->loadAssetsList(Handler([this] { ++timesAnswered; }));
        return hears("INFO_ITEM_LIST_LOADED");
    }

    const Ref<ItemCategoryProxy> categories = make<ItemCategoryProxy>();
    const Ref<ItemProxy> items = make<ItemProxy>();
    int timesAnswered = 0;
    QStringList messages;
};

} // namespace

TEST_F(ItemCatalogueTest, theBackendsCatalogueIsReadWholeInThePlayersLanguage)
{
    // The categories are asked for ahead of the items, as an item's category is compared with one
    // of them below.
    categories->loadCategories();
    ASSERT_TRUE(load());
    EXPECT_EQ(messages, QStringList());
    // A readable file in the player's language is enough; the one for all languages isn't
    // requested in addition.
    EXPECT_EQ(backend.requests("static/generated/*").size(), 1u);
    const auto bar = items->getItemById("snack_bar");
    EXPECT_EQ(bar->name, "Imbissbude");
    EXPECT_EQ(bar->category, categories->getCategoryById("Läden"));
    EXPECT_EQ(bar->staticPurchaseRequirements->standardMoney, 900);
    // The item itself comes first in the list of its own upgrades.
    EXPECT_EQ(ids(items->getAllLevelUps(bar)), "snack_bar snack_bar_2 snack_bar_3");
    EXPECT_EQ(bar->initialState->name, "Building");
    EXPECT_EQ(bar->initialState->duration, 60'000);
    EXPECT_EQ(bar->initialState->resourceRequirements.size(), 1u);
    EXPECT_EQ(items->getItemByShopIndex(2)->id, "ground_2");
    EXPECT_EQ(items->getItemById("club_house")->additionalProperties->maxActivities, 2);
    const auto office = items->getItemById("office")->initialState->nextStates.front();
    ASSERT_EQ(office->nextStates.size(), 2u) << "the player chooses what to produce";
    EXPECT_EQ(office->nextStates[1]->displayName, "mit Sponsoren");
}

TEST_F(ItemCatalogueTest, aBadRecordCostsOnlyItself)
{
    // The text "true" doesn't mark a placing state, whereas 1, "1" and true do. This item
    // therefore has a state but none to begin with.
    const Json noPlacing = { { "item_state_transitions",
        { { { "source_state", "Pending" }, { "is_placing_state", "true" } } } } };
    ASSERT_TRUE(load({
        item("good",
            { { "max_amount_of_this_item", "3" }, { "pot_shop_image_url", "" },
                { "shop_image_url", "good.png" } }),
        item("untagged", { { "tag_names", nullptr } }),
        item("boundless", { { "width", 1e12 } }),
        item("good", { { "name", "Another" } }),
        item("unplaceable", noPlacing),
        item("stateless", { { "item_state_transitions", Json::array() } }),
        "no record",
        nullptr,
        item("strange",
            { { "buy_standard_price", Json::object() }, { "name", 5 }, { "additional_properties", "none" },
                { "fans", 1e300 }, { "category_id", Json::array() }, { "max_amount_of_this_item", 0 } }),
    }));
    // The second "good" is dropped and the first one stays. "strange" survives, since wrong types
    // in these fields are put up with.
    EXPECT_EQ(ids(items->getAllItems()), "good strange");
    EXPECT_EQ(timesAnswered, 1);
    // Seven of the nine entries are dropped but five messages appear, so two of them go without
    // one.
    EXPECT_EQ(messages.size(), 5) << messages.join('\n');
    EXPECT_EQ(messages[0], "Item Error: item \"untagged\" has no \"tag_names\"");
    EXPECT_EQ(messages[2], "Item Error: id good already in use by The good");
    const auto good = items->getItemById("good");
    // The bounds are width, depth and height; the depth was the text "3".
    EXPECT_EQ(good->bounds, Pt(2, 3, 1));
    EXPECT_EQ(good->maxAmountOfThisItem, 3);
    // The empty pot_shop_image_url must not displace the shop_image_url.
    EXPECT_EQ(good->shopImageUrl, "good.png");
    // A maximum of 0 is read as -1, the same as no maximum, and not as an item nobody may own.
    EXPECT_EQ(items->getItemById("strange")->maxAmountOfThisItem, -1);
}

TEST_F(ItemCatalogueTest, aCatalogueThatCannotBeReadIsAskedForAgain)
{
    // With times at -1 the fault doesn't wear off, so asking for the same file again can't help
    // and the file for all languages has to step in. The English name below shows that it did.
    backend.misbehave({ .kind = Fault::NOT_JSON, .path = "static/generated/AllItems_de.json", .times = -1 });
    ASSERT_TRUE(load());
    EXPECT_EQ(timesAnswered, 1);
    EXPECT_EQ(items->getItemById("snack_bar")->name, "Snack Bar") << "from the file for all languages";
}

TEST_F(ItemCatalogueTest, theLastFailureIsTold)
{
    backend.misbehave({ .kind = Fault::NOT_JSON, .path = "static/generated/*", .times = -1 });
    items->loadAssetsList();
    ASSERT_TRUE(hears("INFO_REQUEST_FAILED"));
    // Loading gives up after twelve requests in all. The failure is told once they are used up,
    // and the proxy must not count as loaded.
    EXPECT_EQ(backend.requests("static/generated/*").size(), 12u);
    EXPECT_FALSE(items->isLoaded());
}

TEST_F(ItemCatalogueTest, itemsAreFoundByWhatTheyWantAndWhatTheyGrowInto)
{
    const auto wants = [](int level, int step) {
        return Json { { "required_level", level }, { "required_league_step_number", step } };
    };
    ASSERT_TRUE(load({ item("a", wants(5, 0)), item("b", wants(5, 2)), item("c", wants(5, 4)),
        item("d", wants(5, 3)), item("e", wants(0, 3)), item("f", wants(9, 3)),
        item("x", { { "upgrade_item_id", "y" }, { "parent_item_id", "nowhere" } }),
        item("y", { { "upgrade_item_id", "z" }, { "parent_item_id", "x" } }),
        item("z", { { "upgrade_item_id", "x" }, { "parent_item_id", "y" } }) }));
    // League steps count downwards, so a team at step 3 has passed step 4 but not reached step 2:
    // "c" is found and "b" isn't, and "a" wants no step. "d" wants exactly step 3 and is found
    // only with the third argument given.
    EXPECT_EQ(ids(items->getItemsByLevel(5, 3)), "a c");
    EXPECT_EQ(ids(items->getItemsByLevel(5, 3, 10)), "a c d");
    // Here the step decides: "d" and "e" want step 3 and no more than level 5, while "f" wants
    // level 9.
    EXPECT_EQ(ids(items->getItemsByLeagueStep(5, 3, 10)), "d e");
    // The records x, y and z upgrade in a circle, so the walk has to stop on reaching an item it
    // already has.
    EXPECT_EQ(ids(items->getAllLevelUps(items->getItemById("y"))), "y z x") << "a loop ends";
    // Follows the parents instead, from z to y to x, and ends there because the parent "nowhere"
    // doesn't exist.
    EXPECT_EQ(ids(items->getLevelUpInheritanceList(items->getItemById("z"))), "z y x");
    EXPECT_FALSE(items->getItemByShopIndex(0));
}

TEST_F(ItemCatalogueTest, whatABuyerLacksIsTold)
{
    const auto user = make<UserDataVO>();
    user->experienceLevel = 5;
    user->standardMoney = 100;
    user->premiumMoney = 10;
    const auto kind = make<GameItemVO>();
    // A reference into the item, so that each call of missing() changes the league step the proxy
    // will read.
    RequirementVo& wanted = *kind->staticPurchaseRequirements;
    wanted.standardMoney = 250;
    wanted.level = 8;
    const auto missing = [&](int itemStep, int teamStep) {
        wanted.leagueStep = itemStep;
        return items->getMissingItemPurchaseRequirements(
            kind, user, make<Dict>(Dict { { "leagueStep", teamStep } }));
    };
    // The result holds the differences: 8 - 5 levels, 250 - 100 standard money and, as steps count
    // downwards, 4 - 2 league steps. The 10 premium money cover a demand of 0, which gives 0 and
    // not a negative number.
    const auto all = missing(2, 4);
    EXPECT_EQ(all->level, 3);
    EXPECT_EQ(all->standardMoney, 150);
    EXPECT_EQ(all->premiumMoney, 0);
    EXPECT_EQ(all->leagueStep, 2);
    // A demand of step 0 is none at all, and a team at step 4 has already passed step 6.
    EXPECT_EQ(missing(0, 4)->leagueStep, 0);
    EXPECT_EQ(missing(6, 4)->leagueStep, 0);
    user->experienceLevel = 8;
    user->standardMoney = 250;
    // The user now has exactly what is wanted, which suffices; with nothing missing there is no
    // result object at all.
    EXPECT_FALSE(missing(6, 4));
}

TEST_F(ItemCatalogueTest, limitsCountWhatStandsOnTheGrid)
{
    backend.answer("game/GetAllCategories", [](localbackend::Call&) {
        // The first category limits each kind of item, the second all of its items together, and
        // the third nothing. The null row must be skipped.
        return Json::parse(R"([null, {"id": 1, "name": "Each", "max_amount_of_this_item": 2},
            {"id": 2, "name": "All", "max_amount_of_this_category": "3"}, {"id": 3, "name": "Free"}])");
    });
    categories->loadCategories();
    ASSERT_TRUE(load({ item("a", { { "category_id", 1 }, { "upgrade_item_id", "b" } }),
        item("b", { { "category_id", 1 }, { "upgrade_item_id", "c" } }), item("c", { { "category_id", 1 } }),
        item("d", { { "category_id", 2 } }), item("e", { { "category_id", 2 } }),
        item("f", { { "category_id", 3 } }), item("g", { { "category_id", 9 } }) }));
    const auto grid = make<IsoEngineGridProxy>();
    const auto placed = make<IsoEngineItemInstanceProxy>();
    for (const Ref<Proxy>& proxy :
        std::initializer_list<Ref<Proxy>> { make<IsoEngineCellProxy>(), grid, placed })
        core->registerProxy(proxy);
    // The grid gets its size before objects are placed on it.
    grid->setGridSize(10, 10, { 0, 0 });
    for (const char* id : { "a", "c", "d", "d", "e", "f" }) {
        const auto instance = make<GameItemInstanceVO>();
        instance->item = items->getItemById(id);
        placed->addObject(instance);
    }
    // An item counts together with what it can grow into: "a" finds a and c, while "b" finds just
    // c. In the second category d, d and e make 3 for either kind. Without a limit nothing is
    // counted, so "f" gives 0 although one stands there.
    const std::tuple<const char*, int, int> counts[]
        = { { "a", 2, 0 }, { "b", 1, 0 }, { "c", 1, 0 }, { "d", 0, 3 }, { "e", 0, 3 }, { "f", 0, 0 } };
    for (const auto& [id, ofItem, ofCategory] : counts) {
        const auto status = categories->getItemCategoryLimitations(items->getItemById(id));
        EXPECT_EQ(status->currentAmountOfThisItem, ofItem) << id;
        EXPECT_EQ(status->currentAmountOfThisCategory, ofCategory) << id;
    }
    // There is no category 9, so the item has no limitations to report.
    EXPECT_FALSE(categories->getItemCategoryLimitations(items->getItemById("g")));
}

namespace {

/// Reads rows of states; a row has "state", "next", "in" (its profile) and others as in the catalogue.
Ref<GameItemVO> itemWithStates(QString rows)
{
    // The quotes are part of the search, so only whole quoted words are replaced. A value that
    // equals one of the short keys would be changed too, so the rows must not use such names.
    rows.replace("\"state\"", "\"source_state\"").replace("\"next\"", "\"destination_state\"");
    rows.replace("\"in\"", "\"profile_id\"").replace("\"below\"", "\"children_data\"");
    rows.replace("\"first\"", "\"is_placing_state\"");
    const auto item = make<GameItemVO>();
    // The mapper fills the given item. The name "House" is there because an error message quotes
    // it.
    StateMapper().mapData(
        item, make<Dict>(Dict { { "name", "House" }, { "item_state_transitions", readJson(rows) } }));
    return item;
}

/// "A>B" for a state with one next one, "A>B/b" for one that lies in the profile b.
QString story(const GameItemVO& item)
{
    QStringList story;
    for (const auto& state : item.stateList) {
        QStringList next;
        for (const auto& following : state->nextStates)
            next << following->name + "/" + following->profileId;
        story << state->name + ">" + next.join(',');
    }
    return story.join(' ');
}

} // namespace

TEST(StateMapper, statesFollowEachOtherByTheirNames)
{
    // Each case holds the rows, the initial state's name and the story. In the second one S leads
    // to N in both child profiles; from there N finds S in the parent's profile, and M's unknown
    // next state is left out. The third shows again that the text "true" marks no initial state.
    const std::tuple<const char*, const char*, const char*> cases[] {
        { R"([{"in": "p", "state": "A", "next": "B", "first": "1"}, {"in": "p", "state": "B", "next": "A"}])",
            "A", "A>B/p B>A/p" },
        { R"([{"in": "p", "state": "S", "next": "N", "below": [{"in": "x", "state": "N", "next": "S", "first": true},
              {"in": "y", "state": "M", "next": "Nowhere"}, {"in": "y", "state": "N", "next": "M"}]}])",
            "N", "S>N/x,N/y N>S/p M> N>M/y" },
        { R"([{"in": "p", "state": "A", "first": "true"}])", "", "A>" },
        { R"([])", "", "" },
    };
    for (const auto& [rows, initial, expected] : cases) {
        const auto item = itemWithStates(rows);
        EXPECT_EQ(item->initialState ? item->initialState->name : QString(""), initial) << rows;
        EXPECT_EQ(story(*item), expected) << rows;
    }
}

TEST(StateMapper, contradictingRowsAreRefused)
{
    // All rows at the top must share one profile, and one placing state at most may exist,
    // counting the rows below others. The messages are compared letter by letter, and the two
    // about initial states differ, which tells the same level from a nested one.
    const std::pair<const char*, const char*> cases[] {
        { R"([{"in": "p", "state": "A"}, {"in": "q", "state": "B"}])",
            "there is only one root cycle possible! @House" },
        { R"([{"in": "p", "state": "A", "first": 1}, {"in": "p", "state": "B", "first": 1}])",
            "Item cannot have more then one initial state!" },
        { R"([{"in": "p", "state": "A", "first": 1, "below": [{"in": "q", "state": "B", "first": 1}]}])",
            "Item cannot have mor then one initial state!" },
        { R"([null])", "a state without \"source_state\"" },
    };
    for (const auto& [rows, message] : cases) {
        try {
            itemWithStates(rows);
            // Reached only if the rows were accepted, which is the failure here.
            ADD_FAILURE() << rows;
        } catch (const FormatError& error) {
            EXPECT_EQ(error.message(), message);
        }
    }
}

TEST(StateMapper, aRunOfAStatePaysItsItemButNoPremiumMoney)
{
    // Neither row names a profile, so both belong to the same root. The duration is in seconds,
    // also as text, so "1.5" becomes 1500 milliseconds.
    const auto item = itemWithStates(R"([{"state": "A", "first": 1, "duration": "1.5", "standard_money": 100,
        "premium_money": 5, "temporally_added_tags": ["requires_constructing"], "is_entrance_connection_required": true},
        {"state": "B", "is_autostart": "1"}])");
    const auto state = item->initialState;
    EXPECT_EQ(state->duration, 1500);
    EXPECT_TRUE(state->autoComplete);
    EXPECT_TRUE(item->stateList[1]->autoComplete);
    EXPECT_EQ(state->resourceRequirements.size(), 1u);
    ASSERT_EQ(state->connectionRequirements.size(), 1u);
    EXPECT_TRUE(state->connectionRequirements[0]->isOption);
    // The premium money stays in the state's reward; it is left out only in the reward of a run,
    // checked below.
    EXPECT_EQ(state->reward->premiumMoney, 5);

    const auto house = make<GameItemInstanceVO>("house");
    const auto run = state->createInstance(house);
    EXPECT_EQ(run->reward->standardMoney, 100);
    EXPECT_EQ(run->reward->premiumMoney, 0);
    // The reward holds its house weakly, so whoever keeps a run must keep the house alive as well.
    EXPECT_EQ(run->reward->itemInstance.lock(), house);
    // A run without a house to belong to is refused with an exception.
    EXPECT_THROW(state->createInstance({}), Error);
}
