/*
 * Runs the crafting module against prepared backend answers and follows loot and cards from the
 * catalogues through the inventories to the workshop. The fixture sets up the answers, starts the
 * module and waits for the first inventories before it fetches proxies and objects. The tests then
 * push events, hold back or refuse requests and read the counts, notifications and popups that
 * result. They build on the same start: one a, no b, two gold cards, and a gold card that needs a,
 * a and b.
 */
#include "common/FeatureTest.h"
#include "common/crafting/CraftingDefines.h"
#include "common/crafting/CraftingModule.h"
#include "common/crafting/model/ActionCardInventoryProxy.h"
#include "common/crafting/model/ActionCardProxy.h"
#include "common/crafting/model/LootItemInventoryProxy.h"
#include "common/crafting/model/LootItemProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/shop/ShopDefines.h"
#include "runtime/clip/Clip.h"

using namespace CraftingDefines;
using localbackend::Call;
using localbackend::Json;

namespace {

struct CraftingTest : FeatureTest {
    CraftingTest()
    {
        // The answers have to be in place before the module starts, since it loads them then.
        // Numbers and flags come partly as texts on purpose, because the client has to read both
        // forms.
        answer("actioncard/GetAllLootItems",
            R"([{ "id": "a", "name": "Armband", "standard_money": "300", "premium_money": 1, "rareness": 5 },
                { "id": "b", "name": "Bottle", "standard_money": 200, "rareness": "50" }])");
        answer("actioncard/GetAllActionCards",
            R"([{ "id": "gold", "success_factor": 90, "is_attacking_card": "1", "move_types": ["run"],
                  "needed_loot_item_ids": ["a", "a", "b"] },
                { "id": "silver", "success_factor": 51, "is_defending_card": true },
                { "id": "bronze", "success_factor": 50, "is_defending_card": "false", "move_types": null },
                { "id": "gold", "name": "Again", "success_factor": 0 }])");
        answer("actioncard/GetLootItemInventory",
            R"([{ "loot_item_id": "a", "count": 1 }, { "loot_item_id": "b", "count": 0 }])");
        answer("actioncard/GetActionCardInventory",
            R"([{ "action_card_id": "gold", "count": 2 }, { "action_card_id": "silver", "count": 0 }])");
        // Registered before the module starts; the price test below converts money with it.
        core->registerProxy(make<PortalConfigurationProxy>());
        core->proxy<PortalConfigurationProxy>()->loadPortalConfiguration();
        // Listening begins before the start, or the first inventory could arrive unheard.
        listen({ INFO_LOOT_ITEM_INVENTORY_UPDATED, INFO_ACTION_CARD_INVENTORY_UPDATED, INFO_CRAFTING_STARTED,
            INFO_CRAFTING_FINISHED, PopupDefines::INFO_MESSAGE_OCCURED });
        start(make<CraftingModule>(core->key()));
        // An ASSERT can't be used in a constructor, because it returns from the function, so this
        // goes on even after a failure.
        EXPECT_TRUE(hears("INFO_ACTION_CARD_INVENTORY_UPDATED"));
        loot = core->proxy<LootItemProxy>();
        ownLoot = core->proxy<LootItemInventoryProxy>();
        cards = core->proxy<ActionCardProxy>();
        stash = core->proxy<ActionCardInventoryProxy>();
        a = loot->getLootItemById("a");
        b = loot->getLootItemById("b");
        gold = cards->getActionCardById("gold");
    }
    void craft(const LootItems& items)
    {
        const auto order = make<CraftingNotificationVo>();
        order->actionCard = gold;
        order->lootItems = make<LootItems>(items);
        // An arbitrary amount that must arrive unchanged at the server.
        order->withPremiumMoney = 3;
        core->send(CMD_CRAFT_LOOT_ITEMS, order);
    }

    Ref<LootItemProxy> loot;
    Ref<LootItemInventoryProxy> ownLoot;
    Ref<ActionCardProxy> cards;
    Ref<ActionCardInventoryProxy> stash;
    Ref<LootItemVo> a, b;
    Ref<ActionCardVo> gold;
};

} // namespace

TEST_F(CraftingTest, theCataloguesKeepOneObjectForEachKind)
{
    // The colour follows from the success factor: 90 is gold, 51 is silver and 50 is still bronze.
    const auto all = cards->getAllActionCards();
    ASSERT_EQ(all->size(), 4);
    EXPECT_EQ(all->at(0)->color, ACTIONCARD_COLOR_GOLD);
    EXPECT_EQ(all->at(1)->color, ACTIONCARD_COLOR_SILVER);
    EXPECT_EQ(all->at(2)->color, ACTIONCARD_COLOR_BRONZE);
    EXPECT_EQ(all->at(3), gold); // told twice: the later words, the first colour
    EXPECT_EQ(gold->name, "Again");
    // The second entry for gold names no loot, so the list from the first one stays, with a in it
    // twice.
    EXPECT_EQ(gold->requiredLootItems->items, (std::vector { a, a, b }));
    EXPECT_EQ(gold->moveTypes->items, std::vector<QString> { "run" });
    EXPECT_TRUE(gold->isAttackingCard);
    // The text false counts as false, although it isn't empty.
    EXPECT_FALSE(all->at(2)->isDefendingCard);
    // A null list of move types becomes an empty one, so callers needn't check for null.
    EXPECT_TRUE(all->at(2)->moveTypes->isEmpty());
    EXPECT_EQ(a->standardMoney, 300);
    EXPECT_EQ(b->rareness, 50);

    const Value ids = make<List<QString>>(List<QString> { "gold", "x", "gold" });
    // Unknown ids are skipped and repeated ones are kept: gold, x, gold gives two cards.
    EXPECT_EQ(cards->getActionCardsByIds(ids)->size(), 2);
    EXPECT_FALSE(cards->getActionCardById(""));
    // Asking for a single unknown id gives a card without a colour, and the same object on the
    // next call. It still doesn't count as known, as the list of two cards below shows.
    const auto unknown = cards->getActionCardById("x");
    EXPECT_EQ(unknown->color, -1);
    EXPECT_EQ(cards->getActionCardById("x"), unknown);
    EXPECT_EQ(cards->getActionCardsByIds(ids)->size(), 2);
    // Unlike the cards, unknown loot keeps its place as a null entry, so the result is as long as
    // the list of ids.
    EXPECT_EQ(loot->getLootItemsByIds(make<List<QString>>(List<QString> { "a", "x", "a" }))->items,
        (std::vector { a, Ref<LootItemVo>(), a }));
}

TEST_F(CraftingTest, inventoriesFollowTheServersEvents)
{
    heard.clear();
    core->send(CMD_ADD_LOOT_ITEM, a); // told before the answer, which counts it too
    ownLoot->loadLootItemInventory();
    stash->loadActionCardInventory();
    ASSERT_TRUE(hears("INFO_ACTION_CARD_INVENTORY_UPDATED"));
    // The event made it 2, and the loaded list sets it back to the server's 1 instead of adding to
    // it.
    EXPECT_EQ(ownLoot->getInventoryCount(a), 1);
    // Loot with a count of 0 isn't listed, unlike action cards.
    EXPECT_EQ(ownLoot->getLootInventory()->size(), 1);
    EXPECT_EQ(stash->getActionCardInventory()->size(), 2); // with the one that there is none of
    EXPECT_EQ(stash->getInventoryAmount(stash->getActionCardInventory()->at(0)), 2);
    // From here on only the pushed events are counted.
    heard.clear();

    const auto tell = [&](const char* event, const char* key, const char* id) {
        backend.push(event, { { key, id } });
    };
    tell("LootItemInventory::ADDED", "loot_item_id", "b");
    tell("LootItemInventory::ADDED", "loot_item_id", "b");
    tell("LootItemInventory::REMOVED", "loot_item_id", "a");
    tell("LootItemInventory::REMOVED", "loot_item_id", "a"); // there is none left
    tell("LootItemInventory::ADDED", "loot_item_id", "x");
    tell("ActionCardInventory::REMOVED", "action_card_id", "gold");
    tell("ActionCardInventory::ADDED", "action_card_id", "bronze");
    // Lets the pushed events arrive before anything is compared.
    settle();
    // Gold, silver with a count of 0, and bronze, which is new.
    ASSERT_EQ(stash->getActionCardInventory()->size(), 3);
    // Two for b and one for the a that was there. Removing an a when none is left and adding the
    // unknown x announce nothing.
    EXPECT_EQ(heard.count("INFO_LOOT_ITEM_INVENTORY_UPDATED"), 3);
    EXPECT_EQ(ownLoot->getLootInventory()->size(), 1);
    EXPECT_EQ(ownLoot->getInventoryCount(b), 2);
    EXPECT_EQ(ownLoot->getInventoryCount(a), 0);
    // One of two gold cards went, and the entry kept its place at the front.
    EXPECT_EQ(stash->getActionCardInventory()->at(0)->count, 1);
}

TEST_F(CraftingTest, aListFromBeforeAnEventDoesNotUndoIt)
{
    const auto lists = [&] { return backend.requests("actioncard/GetLootItemInventory").size(); };
    const size_t before = lists();
    // The request is handled at once and its answer, which still says 1, is kept back until after
    // the event.
    backend.misbehave({ .path = "actioncard/GetLootItemInventory", .answerDelay = 300 });
    ownLoot->loadLootItemInventory();
    // The new answer may be set only after the first request has reached the backend; otherwise
    // the late list would already contain the event.
    ASSERT_TRUE(waitUntil([&] { return lists() > before; }));
    answer("actioncard/GetLootItemInventory", R"([{ "loot_item_id": "a", "count": 2 }])");
    core->send(CMD_ADD_LOOT_ITEM, a);
    settle();
    // Taking over the late list would lead back to 1.
    EXPECT_EQ(ownLoot->getInventoryCount(a), 2);
}

TEST_F(CraftingTest, missingLootIsListedAndPriced)
{
    const auto missing = [&](const LootItems& owned) {
        const auto items = cards->getMissingLootItmes(make<LootItems>(owned), gold);
        // A null result counts as nothing missing.
        return items ? items->items : std::vector<Ref<LootItemVo>>();
    };
    EXPECT_EQ(missing({ a }), (std::vector { a, b }));
    // Items are matched one by one: the spare b can't stand in for the second a.
    EXPECT_EQ(missing({ a, b, b }), (std::vector { a }));
    EXPECT_EQ(missing({ a, a, b }).size(), 0u);

    const auto user = make<UserDataVO>();
    // Prices the items a and b and ignores the empty entry: 300 and 200 make 500 in standard
    // money, and the a costs 1 premium on top.
    const auto price = [&](int money) {
        user->standardMoney = money;
        return cards->getRequirements(make<LootItems>(LootItems { a, b, {} }), gold, user);
    };
    EXPECT_EQ(price(600)->standardMoney, 500);
    EXPECT_EQ(price(600)->premiumMoney, 1);
    // With 400 the user is 100 short. The standard part is then 0, and the price of the missing
    // 100 is added to the premium part.
    EXPECT_EQ(price(400)->standardMoney, 0);
    EXPECT_EQ(price(400)->premiumMoney,
        1 + core->proxy<PortalConfigurationProxy>()->calculatePremiumMoneyForStandard(100));
}

TEST_F(CraftingTest, lootOfARefusedCraftComesBack)
{
    Json sent;
    backend.answer("actioncard/CraftActionCard", [&](Call& call) {
        sent = { call.text("loot_items"), call.text("action_card"), call.text("with_premium_money") };
        return Json(true);
    });
    heard.clear();
    craft({ a });
    // Checked without waiting: the loot is taken off as soon as crafting starts, not when the
    // answer comes.
    EXPECT_EQ(heard, QStringList({ "INFO_CRAFTING_STARTED", "INFO_LOOT_ITEM_INVENTORY_UPDATED" }));
    ASSERT_TRUE(hears("INFO_CRAFTING_FINISHED"));
    EXPECT_EQ(sent, Json({ "a", "gold", "3" }));
    EXPECT_EQ(ownLoot->getInventoryCount(a), 0);

    backend.misbehave({ .kind = Fault::REFUSE, .path = "actioncard/CraftActionCard", .code = 5 });
    // The first craft used up the only a, so another is needed for the refused one.
    core->send(CMD_ADD_LOOT_ITEM, a);
    craft({ a });
    // Gone at first, as with a craft that succeeds; only the refusal brings it back.
    EXPECT_EQ(ownLoot->getInventoryCount(a), 0);
    ASSERT_TRUE(hears("INFO_MESSAGE_OCCURED"));
    EXPECT_EQ(ownLoot->getInventoryCount(a), 1);
}

TEST_F(CraftingTest, theWorkshopOffersWhatIsMissing)
{
    // Enough for what is missing at first, an a and a b: 500 in standard money and exactly 1
    // premium.
    user->standardMoney = 1'000;
    user->premiumMoney = 1;
    core->send(INFO_LOOT_ITEM_CRAFTING_REQUIRED);
    const auto isTicked = [&](int place) {
        // The places follow the order of the card's required loot: a, a, b.
        return player.find<Clip>(QString("requiredLoot/LootItem[%1]").arg(place))->need("iconMc")->visible();
    };
    EXPECT_TRUE(isTicked(0)); // of A, A, B there is one A
    EXPECT_FALSE(isTicked(1));
    EXPECT_FALSE(isTicked(2));

    player.tap("CraftingPopup/btnCraft");
    EXPECT_TRUE(player.tree().contains("Armband, Bottle"));
    core->send(CMD_ADD_LOOT_ITEM, b); // which makes that price wrong
    // The offer is withdrawn when the inventory changes, so the player can't accept an outdated
    // price.
    EXPECT_FALSE(player.tree().contains("Armband, Bottle"));
    EXPECT_TRUE(isTicked(2));

    Json sent;
    backend.answer("actioncard/CraftActionCard", [&](Call& call) {
        sent = { call.text("loot_items"), call.text("with_premium_money") };
        return Json(true);
    });
    // Keeps the craft under way while the ticks and the second press are checked.
    backend.misbehave({ .path = "actioncard/CraftActionCard", .delay = 500 });
    player.tap("CraftingPopup/btnCraft");
    // In this dialog btnCancel goes through with the purchase, as the request checked below shows.
    player.tap("btnCancel");
    // The inventory gives up its loot at the start, but the workshop keeps showing the ticks until
    // crafting has finished.
    EXPECT_TRUE(isTicked(0)) << "until it is made";
    player.tap("CraftingPopup/btnCraft"); // can't be pressed now
    ASSERT_TRUE(hears("INFO_CRAFTING_FINISHED"));
    // Only owned loot is listed. The second a is bought, and its 1 premium goes along as the
    // amount.
    EXPECT_EQ(sent, Json({ "a,b", "1" }));
    EXPECT_FALSE(isTicked(0));
    EXPECT_EQ(heard.count("INFO_CRAFTING_STARTED"), 1);

    // The missing a still costs 1 premium, so the same two taps now lead to the shop's payment tab
    // instead of a craft.
    user->premiumMoney = 0;
    listen({ ShopDefines::INFO_SHOP_REQUIRED });
    player.tap("CraftingPopup/btnCraft");
    player.tap("btnCancel");
    EXPECT_EQ(bodies["INFO_SHOP_REQUIRED"], ShopDefines::TAB_PAYMENT);
    // Another popup that opens closes the workshop.
    core->send(PopupDefines::INFO_GPU_POPUP_OPENED);
    EXPECT_FALSE(player.has("CraftingPopup"));
}
