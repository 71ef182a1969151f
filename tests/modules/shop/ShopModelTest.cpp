/*
 * Checks the shop's rules without a view: the stock, the categories, the offers and the payment,
 * including the premium money that fills a gap. The fixture starts the shop and contracts modules
 * against a scripted backend and listens to their notifications. A test sends a command or a
 * backend event and then compares the notifications and their bodies, which are kept by name until
 * they are cleared. buy() plays the player who agrees to each question.
 */
#include "common/gamedata/model/ItemCategoryProxy.h"
#include "modules/contracts/ContractsDefines.h"
#include "modules/contracts/ContractsModule.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/shop/ShopDefines.h"
#include "modules/shop/ShopModule.h"
#include "modules/shop/model/InventoryProxy.h"
#include "modules/shop/model/ShopProxy.h"
#include "modules/shop/model/vo/BuyItemVo.h"
#include "modules/shop/model/vo/PlacingOptionsVo.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/TeamTest.h"

namespace {

/// A player with a team in front of the shop, which asks one premium for 100 of standard money or 10
/// contracts.
struct ShopModelTest : TeamTest {
    ShopModelTest()
    {
        configuration->standardToPremium = 100;
        configuration->contractsToPremium = 10;
        configuration->experienceLevelToPremium = 1;
        // An empty stock to begin with, so that the texts of stock() hold just what a test adds.
        backend.answer("user/GetInventory", [](Call&) { return Json::array(); });
        make<ShopModule>("test")->startup();
        make<ContractsModule>(ContractsModule::NAME, "test")->startup();
        core->removeProxy(ItemProxy::NAME); // it takes those two when it is registered
        core->registerProxy(make<ItemCategoryProxy>());
        core->registerProxy(make<SoundProxy>());
        core->registerProxy(make<ItemProxy>());
        core->proxy<ItemProxy>()->loadAssetsList();
        listen({ ShopDefines::INFO_INVENTORY_LOADED, ShopDefines::INFO_INVENTORY_ITEM_ADDED,
            ShopDefines::INFO_INVENTORY_ITEM_REMOVED, ShopDefines::INFO_SHOP_ITEM_BUY_CONFIRMED,
            ShopDefines::INFO_SHOP_REQUIRED, ContractsDefines::INFO_BOOST_CONTRACTS_SUCCESS,
            ContractsDefines::INFO_BOOST_CONTRACTS_ERROR, PopupDefines::INFO_CONFIRMATION_REQUIRED,
            PopupDefines::INFO_MESSAGE_OCCURED });
        // The first load has to be over before a test begins, or its notification would turn up
        // among those that the test counts.
        hears("INFO_INVENTORY_LOADED");
        told();
    }

    /// "tree 3, fir 1"
    QString stock() const
    {
        QStringList entries;
        for (const auto& entry : *core->proxy<InventoryProxy>()->getInventory())
            entries << entry->item->id + " " + QString::number(entry->count);
        return entries.join(", ");
    }
    /// Chooses something in the shop, and says yes to what is asked. What came of it.
    QString buy(const Value& choice, bool isInventoryItem = false)
    {
        // Results of an earlier purchase would otherwise be taken for those of this one, since the
        // bodies are looked up by name.
        heard.clear();
        bodies.clear();
        core->send(ShopDefines::CMD_BUY_ITEM, make<BuyItemVo>(choice, isInventoryItem));
        QString text;
        // Without a question the cast gives null and the purchase goes straight on. With one, the
        // popup's own notification and data are sent back, just as its yes button would need them.
        if (const auto question = bodies["INFO_CONFIRMATION_REQUIRED"].as<ConfirmationPopupVo>()) {
            text = question->message + " ";
            core->send(question->confirmNotification, question->confirmData);
        }
        // A confirmed purchase is reported before a message, and a message before a request to
        // open the shop. Nothing waits here, so an outcome that needs the backend's answer has to
        // be awaited by the test with hears().
        if (const auto placing = bodies["INFO_SHOP_ITEM_BUY_CONFIRMED"].as<PlacingOptionsVo>())
            return text + QString("%1 + %2 premium").arg(placing->standardMoney).arg(placing->premiumMoney);
        if (const auto message = bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>())
            return text + message->message;
        return text + bodies["INFO_SHOP_REQUIRED"].toString();
    }
};

} // namespace

TEST_F(ShopModelTest, theStockFollowsTheBackend)
{
    const auto list = core->proxy<InventoryProxy>()->getInventory();
    // The rows build on each other. A missing count means one, so tree goes from 3 to 4. Removing
    // a fir that isn't there changes nothing and tells nobody. A list instead of a single entry
    // replaces the whole stock, whatever the event is called, and its "5" is read as a number. A
    // removal with count 0 drops the entry altogether, all 5 stars at once.
    const struct {
        const char* event;
        const char* values;
        const char* stock;
        const char* told;
    } events[] {
        { "ITEM_ADDED", R"({"item_id": "tree", "count": 3})", "tree 3", "INFO_INVENTORY_ITEM_ADDED" },
        { "ITEM_ADDED", R"({"item_id": "tree"})", "tree 4", "INFO_INVENTORY_ITEM_ADDED" },
        { "ITEM_ADDED", R"({"item_id": "fir"})", "tree 4, fir 1", "INFO_INVENTORY_ITEM_ADDED" },
        { "ITEM_REMOVED", R"({"item_id": "tree", "count": 2})", "tree 2, fir 1",
            "INFO_INVENTORY_ITEM_REMOVED" },
        { "ITEM_REMOVED", R"({"item_id": "fir"})", "tree 2", "INFO_INVENTORY_ITEM_REMOVED" },
        { "ITEM_REMOVED", R"({"item_id": "fir"})", "tree 2", "" },
        { "ITEM_REMOVED", R"([{"item_id": "star", "count": "5"}])", "star 5", "INFO_INVENTORY_LOADED" },
        { "ITEM_REMOVED", R"({"item_id": "star", "count": 0})", "", "INFO_INVENTORY_ITEM_REMOVED" },
    };
    for (const auto& [event, values, expected, notification] : events) {
        // Cleared for each row, so that the row's notification is compared alone and a silent
        // event shows up as an empty text.
        heard.clear();
        tell(("Inventory::" + std::string(event)).c_str(), values);
        EXPECT_EQ(stock(), expected) << event << " " << values;
        EXPECT_EQ(heard.join(" "), notification) << event << " " << values;
    }
    // The list is changed in place, even by the row that replaces its content, so whoever holds it
    // keeps seeing the current stock.
    EXPECT_EQ(core->proxy<InventoryProxy>()->getInventory(), list);
}

TEST_F(ShopModelTest, categoriesSellWhatTheCatalogueKnows)
{
    // Items that are absent, null or a plain string all have to end as an empty list, never as
    // null. In the last category the unknown id is left out and the others keep their order.
    answer("game/GetShop", R"({"dataset_name": "shop", "categories": [
        {"name": "a"}, {"name": "b", "items": null}, {"name": "c", "items": "tree"},
        {"name": "d", "items": ["fir", "nothing", "tree"]}]})");
    listen({ ShopDefines::INFO_SHOP_LOADED });
    core->proxy<ShopProxy>()->fetchShopCategories();
    ASSERT_TRUE(hears("INFO_SHOP_LOADED"));
    QStringList sold;
    for (const auto& category : *bodies["INFO_SHOP_LOADED"].as<ShopVo>()->categories) {
        sold << category->name;
        for (const auto& item : elements<GameItemVO>(category->items))
            sold << item->id;
        EXPECT_TRUE(category->items) << category->name;
    }
    EXPECT_EQ(sold.join(" "), "a b c d fir tree");
}

TEST_F(ShopModelTest, theLatestPackagesSayHowLongOffersRun)
{
    const auto shop = core->proxy<ShopProxy>();
    // Hides the fixture's function of the same name: this one sends packages to the shop and gives
    // back the two values that it derives from them.
    const auto tell = [&](const std::vector<std::pair<QString, int>>& offers) {
        const auto profiles = make<BuyablePackages>();
        for (const auto& [bonus, seconds] : offers) {
            const auto package = make<BuyablePackageVO>();
            package->bonusPercentage = bonus;
            package->validAfterRegistration = seconds;
            profiles->add(package);
        }
        core->send(ShopDefines::CMD_SET_EXPIRATION_TIME, profiles);
        return std::pair(shop->highestBonusPercentage, shop->longestExpirationTime);
    };
    // The two maxima are found separately: "many" is no number and loses to 25, but its 7200
    // seconds still count.
    EXPECT_EQ(tell({ { "25", 3600 }, { "many", 7200 }, { "", 0 } }), std::pair(25, 7200));
    // Lower values than before must come through, which shows that each set of packages starts
    // afresh instead of adding to the last maximum.
    EXPECT_EQ(tell({ { "10", 0 } }), std::pair(10, 0));
}

TEST_F(ShopModelTest, whatIsMissingIsMadeUpForWithPremiumMoney)
{
    const auto user = core->proxy<UserDataProxy>()->myUser();
    const auto shop = core->proxy<ItemProxy>();
    const auto tree = shop->getItemById("tree"), statue = shop->getItemById("statue"); // 120; 15 premium
    // Ends with the tab as text, because buy() appends the body of INFO_SHOP_REQUIRED to the
    // question.
    const QString getMore = "Do you want to get more {premium_money}? ShopDefines::TAB_PAYMENT";
    // With 19 of 120, the tree is 101 short. At 100 for one premium that is 1.01, rounded up to 2,
    // so the player pays 19 + 2. With just 1 premium the same question is asked, but the yes leads
    // to the packages. A stored tree costs nothing, and a price in premium money can't be made up
    // for with anything else.
    const struct {
        Ref<GameItemVO> item;
        bool isStored;
        double standardMoney, premiumMoney;
        QString result;
    } cases[] {
        { tree, false, 120, 0, "120 + 0 premium" },
        { tree, true, 0, 0, "0 + 0 premium" },
        { tree, false, 19, 2,
            "You are 101 {standard_money} short. Do you want to fill in with 2 {premium_money}? "
            "19 + 2 premium" },
        { tree, false, 19, 1,
            "You are 101 {standard_money} short. Do you want to fill in with 2 {premium_money}? "
            "ShopDefines::TAB_PAYMENT" },
        { statue, false, 0, 15, "0 + 15 premium" },
        { statue, false, 0, 5, "You are 10 {premium_money} short. " + getMore },
    };
    for (const auto& [item, isStored, standardMoney, premiumMoney, result] : cases) {
        // Both amounts are set for each row, so the rows don't depend on each other.
        user->standardMoney = standardMoney;
        user->premiumMoney = premiumMoney;
        EXPECT_EQ(buy(item, isStored), result);
    }
    EXPECT_TRUE(buy(shop->getItemById("office")).contains("construction lot"))
        << "the club has no club house";
}

TEST_F(ShopModelTest, oneOfThePackagesHasTheContractsThatTheLineupLacks)
{
    const auto user = core->proxy<UserDataProxy>()->myUser();
    const double needed = lineups->getNeededContractsByLineup(lineups->getLineupByTeam(teams->myTeam()));
    // Both commands are sent again on each call, since the packages depend on the contracts the
    // user has at that moment. The contract packages are set first, then the list that the shop
    // sells.
    const auto packages = [this] {
        core->send(ContractsDefines::CMD_SET_CONTRACTS_PACKAGES);
        core->send(ShopDefines::CMD_SET_BUYABLE_PACKAGES);
        QStringList all;
        for (const auto& package : *core->proxy<ShopProxy>()->buyablePackages)
            all << QString("%1 for %2").arg(package->amount).arg(package->price);
        return all.join(", ");
    };
    user->contracts = needed;
    EXPECT_EQ(packages(), "250 for 25, 2500 for 250");
    // 15 contracts at 10 for one premium make 1.5, rounded up to 2. The package that fits the gap
    // comes before the fixed ones, which is why at(0) finds it below.
    user->contracts = needed - 15;
    EXPECT_EQ(packages(), "15 for 2, 250 for 25, 2500 for 250");

    const auto package = core->proxy<ShopProxy>()->buyablePackages->at(0);
    user->premiumMoney = 1;
    EXPECT_EQ(buy(package), "you've not enough premium money to buy this item");
    user->premiumMoney = 2;
    answer("user/BuyContracts", "true");
    // The text is ignored, as the outcome comes only with the backend's answer.
    buy(package);
    EXPECT_TRUE(hears("INFO_BOOST_CONTRACTS_SUCCESS"));
    EXPECT_EQ(backend.requests("user/BuyContracts").back().parameter("contracts"), "15");
    EXPECT_EQ(backend.requests("user/BuyContracts").back().parameter("with_premium_money"), "2");
    backend.misbehave({ .kind = Fault::REFUSE, .path = "user/BuyContracts" });
    buy(package);
    EXPECT_TRUE(hears("INFO_BOOST_CONTRACTS_ERROR"));
    // A refusal carries the number of contracts that were asked for, not a message.
    EXPECT_EQ(bodies["INFO_BOOST_CONTRACTS_ERROR"], 15);
}
