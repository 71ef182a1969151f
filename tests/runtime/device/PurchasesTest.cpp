/*
 * Takes the simulated shop through asking, buying, paying later, removing and refusing. Each
 * answer is a StoreEvent: its type goes into told, and its data, which is escaped JSON, is read
 * into data. The purchases live in a file, so a new billing on the same file acts as the next
 * start of the program. The steps build on each other, and the counts hold only if the file has no
 * purchases at the beginning.
 */
#include "runtime/device/Purchases.h"
#include "runtime/data/Json.h"
#include "runtime/data/Uri.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"

#include <gtest/gtest.h>

TEST(SimulatedBilling, sellsItsProductsAndKeepsPurchasesUntilTheyAreRemoved)
{
    const auto products = readJson(R"([
        {"productId":"money.small","title":"Purse","description":"","price":"0,99 €","price_currency_code":"EUR"},
        {"productId":"money.large","title":"Chest","description":"","price":"9,99 €","price_currency_code":"EUR"}])")
                              .as<List<>>();
    const QString file = pathInside(Folder::User, "purchases.json");
    Ref<SimulatedBilling> billing;
    QStringList told;
    Ref<Dict> data;
    // Runs again in the middle of the test, so it also attaches the listeners anew: those of the
    // former billing don't carry over.
    const auto start = [&] {
        billing = make<SimulatedBilling>(products, file);
        for (const char* type : { BillingExtension::PRODUCT_INFO_RECEIVED,
                 BillingExtension::PURCHASE_SUCCESSFUL, BillingExtension::PURCHASE_ERROR })
            billing->on(type, [&](StoreEvent& event) {
                told << event.type;
                data = event.data.isNone() ? Ref<Dict>()
                                           : readJson(unescape(event.data.toString())).as<Dict>();
            });
    };
    start();
    // Runs one deed, checks that it told nothing before the clock moved, and returns the types
    // told since, joined by spaces. Emptying told in the same step is what lets the next call
    // start with its check.
    const auto after = [&](const std::function<void()>& deed) {
        deed();
        EXPECT_TRUE(told.isEmpty());
        Clock::get().advance(1);
        return std::exchange(told, {}).join(' ');
    };
    const auto purchases = [&] {
        // The unknown product causes no error; it is just absent from the details. The answer
        // overwrites data, which the callers below rely on.
        after([&] { billing->requestProductInfo({ "money.small", "unknown" }, {}); });
        EXPECT_EQ(readMember(data, "details").as<Dict>()->keys(), QStringList("money.small"));
        return data->get("purchases").as<List<>>()->size();
    };

    EXPECT_EQ(purchases(), 0);
    EXPECT_EQ(after([&] { billing->purchase("unknown"); }), BillingExtension::PURCHASE_ERROR);
    EXPECT_EQ(after([&] { billing->purchase("money.small"); }), BillingExtension::PURCHASE_SUCCESSFUL);
    EXPECT_EQ(data->get("productId"), Value("money.small"));
    // The signed data is a string that itself holds JSON, so it is read a second time.
    const Value signedData = readJson(readMember(data, "receipt.signedData").toString());
    // The time is in milliseconds: a present one is about 1.7e12, while seconds would be about
    // 1.7e9 and fail.
    EXPECT_GT(readMember(signedData, "purchaseTime").to<double>(), 1e12);
    // Taken before purchases() is called, which replaces data with its own answer.
    const QString receipt = writeJson(data->get("receipt"));
    // Paying later tells nothing at the time, but the next list holds the purchase, the second of
    // the same product.
    EXPECT_EQ(after([&] { billing->payLater("money.small"); }), "");
    EXPECT_EQ(purchases(), 2);
    // Both purchases have the same product, so it is the receipt that picks the one to go.
    billing->removePurchase("money.small", receipt);
    start(); // of the program, after its end
    EXPECT_EQ(purchases(), 1);
    // The receipt of the remaining purchase comes from the list that the last call of purchases()
    // left in data.
    billing->removePurchase("money.small",
        writeJson(readMember(data, "purchases").as<AnyList>()->get(0).as<Dict>()->get("receipt")));
    EXPECT_EQ(purchases(), 0);
    EXPECT_EQ(after([&] { billing->refuse("money.small"); }), BillingExtension::PURCHASE_ERROR);
    // What is left in the file would be counted by the next run.
    removeFile(file);
}
