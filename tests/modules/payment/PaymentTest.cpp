/*
 * Tests the purchase of premium packages through two kinds of store, the App Store and Android
 * billing, against a local backend. begin() starts the module, which gets the profiles from the
 * backend and then asks the store for their details. purchasePackage() marks a package as pending
 * and asks the store to sell it; once the store tells of the payment, the backend verifies it, and
 * only a verdict lets the transaction be closed in the store. The fake stores note each request in
 * asked, and tests answer for them with tell(). Extensions and Device are global, so a test
 * chooses its store before begin().
 */
#include "common/FeatureTest.h"
#include "common/adjustTracking/AdjustModule.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/facebook/FbDefines.h"
#include "common/utils/DataUtil.h"
#include "modules/login/LoginDefines.h"
#include "modules/payment/PaymentDefines.h"
#include "modules/payment/PaymentModule.h"
#include "modules/payment/model/PaymentProxy.h"
#include "modules/payment/store/Base64.h"
#include "modules/shop/model/ShopProxy.h"
#include "runtime/data/Json.h"
#include "runtime/data/Uri.h"
#include "runtime/device/Device.h"
#include "runtime/device/Extensions.h"

using localbackend::Call;
using localbackend::Json;
using localbackend::Refusal;

namespace {

/// Stores that a test speaks for. They note what they are asked.
struct AppStore : AppStoreExtension {
    bool isAvailable() const override { return hasRights; }
    // The ids keep their order in the note, so tests that compare the line check the order as
    // well.
    void requestDetails(const QStringList& ids) override { asked << "details " + ids.join(' '); }
    void purchase(const QString& id, int quantity) override
    {
        asked << QString("buy %1 %2").arg(quantity).arg(id);
    }
    void finish(const QString& id) override { asked << "finish " + id; }
    Ref<List<>> pendingTransactions() const override { return pending; }
    // This store's events carry values that are already read, so the JSON is parsed here. Those of
    // Billing carry text.
    void tell(const char* type, const QString& json = "[]")
    {
        dispatch(*make<StoreEvent>(type, readJson(json)));
    }

    bool hasRights = true;
    Ref<List<>> pending = make<List<>>();
    QStringList asked;
};

struct Billing : BillingExtension {
    bool isSupported() const override { return isThere; }
    void initialise(const QString& key, bool) override { asked << "key " + key; }
    void requestProductInfo(const QStringList& ids, const QStringList&) override
    {
        asked << "info " + ids.join(' ');
    }
    void purchase(const QString& id) override { asked << "buy " + id; }
    void removePurchase(const QString& id, const QString& receipt) override
    {
        asked << "remove " + id + " " + receipt;
    }
    void tell(const char* type, const QString& json = {})
    {
        // A json left out is a null QString and gives an event without a value. An empty "" is not
        // null and goes out as text, so the two are different answers.
        dispatch(*make<StoreEvent>(type, json.isNull() ? Value() : Value(escape(json))));
    }

    bool isThere = true;
    QStringList asked;
};

constexpr auto SMALL = "velmora.premium.small";
constexpr auto LARGE = "velmora.premium.large";
constexpr auto PRODUCTS = "info velmora.premium.small velmora.premium.medium velmora.premium.large";

struct Payment : FeatureTest {
    Payment()
    {
        core->registerProxy(shop);
        listen({ PaymentDefines::INFO_PAYMENT_READY, PaymentDefines::INFO_PAYMENT_SUCCESS,
            PaymentDefines::INFO_PAYMENT_FAILED, PaymentDefines::INFO_PAYMENT_UNDECIDED,
            PaymentDefines::INFO_PAYMENT_NOT_AVAILABLE, PaymentDefines::INFO_PAYMENT_DETAILS_FAILED });
    }
    ~Payment() override
    {
        // These settings outlive the fixture. Without the plain extensions, the next test would
        // meet this one's store.
        Extensions::get().appStore = make<AppStoreExtension>();
        Extensions::get().billing = make<BillingExtension>();
        Device::get().manufacturer = "Linux";
        DataUtil::removeItem(MainDefines::FIRST_PURCHASE_KEY);
    }

    /// Starts the feature, or starts it anew as after a restart.
    void begin()
    {
        // The shop's proxy outlives a restart, so its flag is cleared by hand. Otherwise a wait
        // for it would end at once with the value of the run before.
        shop->paymentProfilesLoaded = false;
        start(make<PaymentModule>(PaymentModule::NAME, core->key()));
        payments = core->proxy<PaymentProxy>();
    }
    Ref<AppStore> useAppStore()
    {
        // Set together with the extension: the tests that sell through Billing run with "Linux"
        // here.
        Device::get().manufacturer = "Velmora iOS";
        const auto store = make<AppStore>();
        Extensions::get().appStore = store;
        return store;
    }
    template <class Asked> bool isAsked(const Ref<Asked>& store, const QString& line)
    {
        // A whole entry has to match, not a part of it, so an id too many or in another place
        // counts as not asked.
        return player.waitUntil([&] { return store->asked.contains(line); });
    }
    double premium()
    {
        double money = 0;
        // The world is reached inside edit() only, so the amount is copied out to a local.
        backend.edit([&](localbackend::World& world) {
            money = world.players[user->id.toStdString()]["user"]["premium_money"].get<double>();
        });
        return money;
    }
    QStringList titles() const
    {
        QStringList titles;
        for (const auto& profile : elements<BuyablePackageVO>(payments->paymentProfiles()))
            titles << QString("%1 %2 %3").arg(profile->title).arg(profile->price).arg(profile->currency);
        return titles;
    }

    Ref<ShopProxy> shop = make<ShopProxy>();
    Ref<PaymentProxy> payments;
};

} // namespace

TEST_F(Payment, sellsWhatBackendAndStoreKnowAtTheStoresPrices)
{
    // The prices are out of order on purpose: A 499, B 99, C 199. The store is then asked for "b c
    // a", from cheap to dear.
    backend.answer("game/GetPaymentProfiles", [](Call&) {
        return Json { { { "title", "A" }, { "price", 499 }, { "itunes_id", "a" },
                          { "payment_image_url", "img/a.png" } },
            { { "title", "B" }, { "price", 99 }, { "itunes_id", "b" },
                { "payment_image_url", "https://x/b.png" } },
            { { "title", "C" }, { "price", 199 }, { "itunes_id", "c" } } };
    });
    const auto store = useAppStore();
    begin();
    ASSERT_TRUE(isAsked(store, "details b c a"));
    // The details are still on their way, so asking again must not make the shop believe that the
    // products are loaded.
    core->send(PaymentDefines::CMD_PAYMENT_REQUIRED);
    EXPECT_FALSE(shop->paymentProfilesLoaded);
    told();
    // Only what both sides know is sold: C is missing here and "other" is unknown to the backend.
    // The store's price replaces the backend's, so A goes from 499 to 549 hundredths, and the
    // currency is what follows "currency=".
    store->tell(AppStoreExtension::DETAILS_SUCCEEDED, R"([
        {"identifier":"a","title":"x","price":5.49,"priceLocale":"en_US@currency=EUR"},
        {"identifier":"other","price":1,"priceLocale":"USD"},
        {"identifier":"b","price":0.29,"priceLocale":"en_US@currency=USD"}])");
    EXPECT_EQ(heard, QStringList("INFO_PAYMENT_READY"));
    EXPECT_EQ(titles(), QStringList({ "B 29 USD", "A 549 EUR" }));
    EXPECT_TRUE(shop->paymentProfilesLoaded);
    // A relative image path gets the backend's address in front; a full one stays as it is.
    EXPECT_EQ(payments->paymentProfiles()->at(1)->thumbnailImageUrl,
        QString::fromStdString(backend.baseUrl()) + "img/a.png");
    EXPECT_EQ(payments->paymentProfiles()->at(0)->thumbnailImageUrl, "https://x/b.png");

    // Whatever the shop makes of them, the developers hear of it.
    core->observe(
        PaymentDefines::INFO_PAYMENT_READY, [](const Notification&) { throw Error("on purpose", 7); });
    core->send(PaymentDefines::CMD_PAYMENT_REQUIRED);
    ASSERT_TRUE(player.waitUntil([&] { return !backend.requests("user/LogError").empty(); }));
    EXPECT_EQ(backend.requests("user/LogError")[0].parameter("string"),
        "paymentFailed :: message: on purpose :: id: 7");
}

TEST_F(Payment, theShopAsksAgainWhenTheStoreHadNothing)
{
    const auto store = useAppStore();
    store->hasRights = false;
    // A payment left from an earlier run, in a store that can't sell at the moment.
    store->pending->add(make<Dict>(Dict { { "transactionId", "1" }, { "productId", SMALL } }));
    begin();
    core->send(PaymentDefines::CMD_PAYMENT_REQUIRED);
    // One comes from the start, the other from the command.
    EXPECT_EQ(told(), "INFO_PAYMENT_NOT_AVAILABLE, INFO_PAYMENT_NOT_AVAILABLE");
    core->send(PaymentDefines::CMD_PAYMENT_REQUIRED);
    // Without a store the list is there but empty. After failed details, further down, there is no
    // list at all.
    EXPECT_TRUE(payments->paymentProfiles()->isEmpty());
    EXPECT_TRUE(isAsked(store, "finish 1")) << "what is paid needs no more of the store";

    // It comes back, first without an answer, then without products.
    const auto billing = make<Billing>();
    Extensions::get().billing = billing;
    Device::get().manufacturer = "Linux";
    begin();
    told();
    for (const auto& [answer, json] : { std::pair(BillingExtension::PRODUCT_INFO_ERROR, ""),
             std::pair(BillingExtension::PRODUCT_INFO_RECEIVED, "{}") }) {
        ASSERT_TRUE(isAsked(billing, PRODUCTS));
        EXPECT_FALSE(payments->productDetailsLoaded()) << "the prices are the backend's";
        // Emptied before the answer is told, so that the next round's isAsked() can't be satisfied
        // by the old line.
        billing->asked.clear();
        billing->tell(answer, json);
        EXPECT_EQ(told(), "INFO_PAYMENT_DETAILS_FAILED");
        EXPECT_FALSE(payments->paymentProfiles());
        EXPECT_FALSE(shop->paymentProfilesLoaded);
        // Starts the request that the next round waits for.
        core->send(PaymentDefines::CMD_PAYMENT_REQUIRED);
    }
}

TEST_F(Payment, aStoreThatComesBackStillSells)
{
    const auto billing = make<Billing>();
    Extensions::get().billing = billing;
    // With the profiles refused there is nothing to ask the store for, so the request at the end
    // shows that they have been fetched after all.
    backend.misbehave({ .kind = Fault::REFUSE, .path = "game/GetPaymentProfiles", .code = 400 });
    begin();
    ASSERT_TRUE(hears("INFO_PAYMENT_NOT_AVAILABLE"));
    billing->isThere = false;
    billing->tell(BillingExtension::DISABLED);
    core->send(PaymentDefines::CMD_PAYMENT_REQUIRED);
    EXPECT_TRUE(payments->paymentProfiles()->isEmpty());
    billing->isThere = true;
    billing->tell(BillingExtension::ENABLED);
    EXPECT_TRUE(isAsked(billing, PRODUCTS));
}

TEST_F(Payment, readsPricesAsAndroidShowsThem)
{
    const auto billing = make<Billing>();
    Extensions::get().billing = billing;
    // The last separator is a decimal one if two digits follow, and groups thousands if three do:
    // "1,49" is 149, but "¥1,200" is 120000. EXPECT_EQ compares doubles exactly, and 0.29 * 100 is
    // 28.999999999999996, so that price and 19.99 are written as products and not as 29 and 1999.
    for (const auto& [shown, hundredths] : { std::pair("0,99 €", 99.), { "US$0.99", 99. }, { "1,49", 149. },
             { "0,29 €", 0.29 * 100 }, { "19,99 €", 19.99 * 100 }, { "1.499,00 €", 149900. },
             { "$1,499.00", 149900. }, { "1 499,00 zł", 149900. }, { "1’499.50 CHF", 149950. },
             { "¥1,200", 120000. }, { "free", 0. } }) {
        begin();
        // Each start makes two requests, the key and the products. The notes are then emptied, or
        // the count would be wrong in the next round.
        ASSERT_TRUE(player.waitUntil([&] { return billing->asked.size() == 2; }));
        billing->asked.clear();
        const QString product
            = QString(R"({"productId":"%1","title":"","price":"%2","price_currency_code":"EUR"})")
                  .arg(SMALL, shown);
        // A product comes as a record or as a text.
        const QString value = hundredths < 1000 ? product : '"' + escape(product) + '"';
        // The entry "y" holds no product. It must neither disturb the reading of "x" nor add a
        // profile.
        billing->tell(
            BillingExtension::PRODUCT_INFO_RECEIVED, R"({"details":{"x":)" + value + R"(,"y":"%"}})");
        // The backend has three profiles, but the store knows one of them.
        ASSERT_EQ(payments->paymentProfiles()->size(), 1) << shown;
        EXPECT_EQ(payments->paymentProfiles()->at(0)->price, hundredths) << shown;
    }
}

TEST_F(Payment, onlyAVerdictEndsAPurchase)
{
    const auto store = useAppStore();
    begin();
    ASSERT_TRUE(isAsked(store, "details velmora.premium.small velmora.premium.medium velmora.premium.large"));
    store->tell(AppStoreExtension::DETAILS_SUCCEEDED,
        R"([{"identifier":"velmora.premium.small","price":1.99,"priceLocale":"EUR"}])");
    const auto package = payments->paymentProfiles()->at(0);
    listen({ AdjustDefines::CMD_TRACK_REVENUE, MainDefines::CMD_CHECK_FIRST_PURCHASE });
    // Makes an endpoint that refuses with the given code. The return type is spelled out because
    // the body only throws and would otherwise be taken for void.
    const auto refuse = [](int code) { return [code](Call&) -> Json { throw Refusal(code, "no"); }; };
    // Each case has the backend's answer, the notifications expected in their order, and whether
    // the purchase is over. Over means that the transaction is finished in the store and the
    // package is no longer pending. Code 400 is a verdict on the purchase, while 101, 201 and 2342
    // say nothing about it, so the transaction stays open and can be verified later.
    const struct {
        const char* name;
        localbackend::Endpoint answer;
        QString told;
        bool isOver;
    } cases[] {
        { "accepted",
            [](Call&) {
                return Json { { "handledBefore", false } };
            },
            "INFO_PAYMENT_SUCCESS CMD_TRACK_REVENUE CMD_CHECK_FIRST_PURCHASE", true },
        { "known",
            [](Call&) {
                // A payment that was handled before is finished in silence, so its revenue isn't
                // tracked twice.
                return Json { { "handledBefore", true } };
            },
            "", true },
        { "refused", refuse(400), "INFO_PAYMENT_FAILED", true },
        { "nobody signed in", refuse(101), "INFO_PAYMENT_UNDECIDED", false },
        { "closed", refuse(201), "INFO_PAYMENT_UNDECIDED", false },
        { "too old", refuse(2342), "INFO_PAYMENT_UNDECIDED", false },
        { "other JSON",
            [](Call& call) {
                call.answerPlainly();
                // Readable JSON, but without handledBefore, so it can't count as a verdict.
                return Json { { "page", "Please log into this network" } };
            },
            "INFO_PAYMENT_UNDECIDED", false },
    };
    for (const auto& [name, answer, expected, isOver] : cases) {
        backend.answer("payment/VerifyITunesPayment", answer);
        // Forgotten in each round, so that the wait below can't be satisfied by the request of the
        // round before.
        backend.forgetRequests();
        payments->purchasePackage(package);
        EXPECT_TRUE(package->isPending);
        // Takes the notes and leaves the list empty, so whatever is in it later came from the
        // verdict. Only the last line counts, since the first round still has the details request
        // before it.
        EXPECT_EQ(std::exchange(store->asked, {}).last(), "buy 1 velmora.premium.small");
        // Called for its side effect: it empties heard.
        told();
        store->tell(AppStoreExtension::PURCHASE_SUCCEEDED,
            R"([{"transactionId":"7","productId":"velmora.premium.small","quantity":1,"receipt":"r"}])");
        ASSERT_TRUE(player.waitUntil([&] { return !backend.requests("payment/*").empty(); }));
        // Waits for the sign that fits the case. A payment known before is told to nobody, so for
        // purchases that are over it has to be the store's "finish".
        EXPECT_TRUE(player.waitUntil([&] { return isOver ? !store->asked.isEmpty() : !heard.isEmpty(); }))
            << name;
        EXPECT_EQ(heard.join(' '), expected) << name;
        EXPECT_EQ(store->asked, isOver ? QStringList("finish 7") : QStringList()) << name;
        EXPECT_EQ(package->isPending, !isOver) << name;
    }
    // The only one left, from the last round.
    const auto request = backend.requests("payment/*")[0];
    EXPECT_EQ(request.method, "POST");
    EXPECT_EQ(request.parameter("receipt"), "r");
    EXPECT_EQ(request.parameter("quantity"), "1");
    EXPECT_EQ(request.parameter("data"), "");
    // Comes from the first case, the only one that tracks revenue: the store's 1.99 makes 199.
    EXPECT_EQ(bodies["CMD_TRACK_REVENUE"].as<RevenueTrackVo>()->amountInCents, 199);

    told();
    store->tell(AppStoreExtension::PURCHASE_CANCELLED,
        R"([{"transactionId":"8","productId":"velmora.premium.small"}])");
    EXPECT_EQ(heard.join(' '), "INFO_PAYMENT_FAILED");
    EXPECT_FALSE(package->isPending);
    store->tell(AppStoreExtension::RESTORE_SUCCEEDED, R"([{"transactionId":"9"}])");
    // The last case left the list empty, so both lines are new. Neither a cancelled nor a restored
    // transaction waits for the backend; they are finished while the event is being told.
    EXPECT_EQ(store->asked.join(", "), "finish 8, finish 9");
}

/// Whether they came in this run or are left from an earlier one.
TEST_F(Payment, whatIsPaidBeforeTheProductsAreKnownIsVerifiedAfterwards)
{
    const auto store = useAppStore();
    // The second transaction carries an error and isn't a payment, so it adds no success below.
    store->pending = readJson(R"([{"transactionId":"1","productId":"velmora.premium.small"},
        {"transactionId":"2","productId":"velmora.premium.small","error":"cancelled"}])")
                         .as<List<>>();
    begin();
    // Arrives before the products are known and names one that the backend doesn't sell. It is
    // verified all the same.
    store->tell(AppStoreExtension::PURCHASE_SUCCEEDED, R"([{"transactionId":"3","productId":"gone"}])");
    ASSERT_TRUE(isAsked(store, "details velmora.premium.small velmora.premium.medium velmora.premium.large"));
    EXPECT_EQ(backend.requests("game/GetPaymentProfiles").size(), 1u);
    backend.answer("payment/VerifyITunesPayment", [](Call&) { return Json { { "handledBefore", false } }; });
    told();
    // Leaves only the two finishes to be counted.
    store->asked.clear();
    // Even a failed request for details sets the waiting payments going.
    store->tell(AppStoreExtension::DETAILS_FAILED);
    EXPECT_TRUE(player.waitUntil([&] { return store->asked.size() == 2; }));
    // The two verifications may be answered in either order.
    store->asked.sort();
    EXPECT_EQ(store->asked, QStringList({ "finish 1", "finish 3" }));
    EXPECT_EQ(heard.count("INFO_PAYMENT_SUCCESS"), 2);
    // After DETAILS_FAILED no product is known, so whichever success came last has this general
    // title.
    EXPECT_EQ(bodies["INFO_PAYMENT_SUCCESS"].as<BuyablePackageVO>()->title, "this item");
}

TEST_F(Payment, anAndroidPurchaseIsHeardBesideAnother)
{
    const auto billing = make<Billing>();
    Extensions::get().billing = billing;
    begin();
    ASSERT_TRUE(player.waitUntil([&] { return billing->asked.size() == 2; }));
    billing->tell(BillingExtension::PRODUCT_INFO_RECEIVED,
        R"({"details":{"1":{"productId":"velmora.premium.small","title":"","price":"1"},
                       "2":{"productId":"velmora.premium.large","title":"","price":"2"}}})");
    const auto first = payments->paymentProfiles()->at(0), second = payments->paymentProfiles()->at(1);
    backend.answer("payment/VerifyGooglePayment", [](Call&) { return Json { { "handledBefore", false } }; });
    // The signed data is JSON inside a JSON string, hence the escaped quotes. The store has to get
    // the receipt back in the same form when the purchase is removed.
    const auto paid = [](const char* product) {
        return QString(
            R"({"orderID":"o","productId":"%1","receipt":{"signedData":"{\"purchaseTime\":5}","signature":"a+/="}})")
            .arg(product);
    };
    const auto removed = [](const char* product) {
        return QString(R"(remove %1 {"signedData":"{\"purchaseTime\":5}","signature":"a+/="})").arg(product);
    };
    payments->purchasePackage(first);
    payments->purchasePackage(second);
    told();
    billing->tell(BillingExtension::PURCHASE_SUCCESSFUL, paid(SMALL));
    EXPECT_TRUE(isAsked(billing, removed(SMALL)));
    // Only the product named in the event is settled; the other purchase goes on.
    EXPECT_FALSE(first->isPending);
    EXPECT_TRUE(second->isPending);
    const auto request = backend.requests("payment/*")[0];
    EXPECT_EQ(request.parameter("data"), "eyJwdXJjaGFzZVRpbWUiOjV9");
    // The signature is sent with other characters: + becomes -, / becomes _ and = becomes ?.
    EXPECT_EQ(request.parameter("signature"), "a-_?");

    payments->purchasePackage(first);
    // The product's id comes as a JSON text, so it needs its own quotes.
    billing->tell(BillingExtension::PURCHASE_ERROR, '"' + QString(SMALL) + '"');
    EXPECT_FALSE(first->isPending);
    EXPECT_TRUE(second->isPending);
    payments->purchasePackage(first);
    billing->tell(BillingExtension::PURCHASE_ERROR); // it doesn't say which
    // One for the error that named its product, and two for the one that didn't, which ends both
    // pending purchases.
    EXPECT_EQ(heard.count("INFO_PAYMENT_FAILED"), 3);
    EXPECT_FALSE(first->isPending || second->isPending);
    // This purchase was already given up by the nameless error. A payment that arrives late is
    // still verified and removed from the store.
    billing->tell(BillingExtension::PURCHASE_SUCCESSFUL, paid(LARGE));
    EXPECT_TRUE(isAsked(billing, removed(LARGE)));
}

/// The connection breaks on the way there or back, an answer is lost, the program ends: the money comes once.
TEST_F(Payment, aPurchaseSurvivesWhateverHappens)
{
    const auto products = make<List<>>();
    products->add(make<Dict>(Dict { { "productId", SMALL }, { "title", "" }, { "price", "1,99 €" } }));
    // Lives outside the loop, so it keeps its purchases while the module is restarted, as a real
    // store would.
    const auto billing = make<SimulatedBilling>(products);
    Extensions::get().billing = billing;
    const auto isReady = [&] { return shop->paymentProfilesLoaded; };
    // Asks the store itself how many purchases it still holds; -1 means that no answer has come
    // yet.
    const auto openPurchases = [&] {
        int open = -1;
        billing->on(BillingExtension::PRODUCT_INFO_RECEIVED, [&](StoreEvent& event) {
            open = readMember(readJson(unescape(event.data.toString())), "purchases").as<AnyList>()->size();
        });
        billing->requestProductInfo({}, {});
        player.waitUntil([&] { return open >= 0; });
        // The listener refers to the local open and must go before this returns. As this takes off
        // the listeners of all others too, it is called after the payment proxy has been removed.
        billing->removeAllListeners();
        return open;
    };
    for (const Fault::Kind kind :
        { Fault::NONE, Fault::DROP, Fault::STATUS_500, Fault::NOT_JSON, Fault::CUT_SHORT }) {
        SCOPED_TRACE(kind);
        begin();
        ASSERT_TRUE(player.waitUntil(isReady));
        const double before = premium();
        // The fault stays for every attempt until behave() is called.
        backend.misbehave({ .kind = kind, .path = "payment/Verify*", .times = -1 });
        backend.forgetRequests();
        payments->purchasePackage(payments->paymentProfiles()->at(0));
        ASSERT_TRUE(player.waitUntil([&] { return !backend.requests("payment/*").empty(); }));
        // Leaves time for the answer, or its failure, to be dealt with before the program ends.
        player.wait(200);
        // Comes before the restart, so that the verification made there gets through.
        backend.behave();

        core->removeProxy(PaymentProxy::NAME); // the program ends
        // The requests still under way are stopped and the proxy is replaced, so nothing of the
        // old run can answer in the new one.
        channel->stopAllRequests();
        core->removeProxy(CommunicatorRequestProxy::NAME);
        channel = make<CommunicatorRequestProxy>();
        core->registerProxy(channel);
        begin();
        EXPECT_TRUE(player.waitUntil([&] { return premium() == before + 20; }));
        settle();
        // Looked at again once all is quiet: a second credit would come after the first 20 and
        // escape the wait above.
        EXPECT_EQ(premium(), before + 20);
        core->removeProxy(PaymentProxy::NAME);
        // A purchase still open here would be verified again at each start.
        EXPECT_EQ(openPurchases(), 0);
    }
}

TEST_F(Payment, tellsThePlayerHowItWentAndOffersToKeepIt)
{
    begin();
    // The messages about the missing store come some time after the start. They queue up, hence
    // the loop.
    player.wait(500);
    while (player.has("btnOk"))
        player.tap("btnOk"); // there is no store here
    const auto package = make<BuyablePackageVO>();
    package->title = "Gold";
    listen({ FbDefines::CMD_SYNC_WITH_FACEBOOK });
    for (const auto& [news, words] :
        { std::pair(PaymentDefines::INFO_PAYMENT_FAILED, "Gold was not purchased!"),
            { PaymentDefines::INFO_PAYMENT_UNDECIDED, "Your purchase of Gold is still being checked." },
            { PaymentDefines::INFO_PAYMENT_NOT_AVAILABLE, "There's no payment service available." },
            { PaymentDefines::INFO_PAYMENT_DETAILS_FAILED, "Couldn't retrieve products list from shop." },
            { PaymentDefines::INFO_PAYMENT_SUCCESS, "Thank you for buying Gold!" } }) {
        core->send(news, package);
        EXPECT_TRUE(text("message").startsWith(words)) << text("message").toStdString();
        // The login type is changed only after this loop, so even the success offers no Facebook
        // button yet.
        EXPECT_FALSE(player.has("FacebookBtnsmall"));
        player.tap("btnOk");
    }
    LoginDefines::LOGIN_TYPE = LoginDefines::LOCALE_LOGIN;
    told();
    // Both buttons close the message, but only the second asks for the sync, which makes the count
    // of one below.
    for (const auto button : { "btnOk", "FacebookBtnsmall" }) {
        core->send(PaymentDefines::INFO_PAYMENT_SUCCESS, package);
        EXPECT_TRUE(player.has("FacebookBtnsmall"));
        player.tap(button);
        EXPECT_FALSE(player.has("message"));
    }
    EXPECT_EQ(heard.count("CMD_SYNC_WITH_FACEBOOK"), 1);
}

TEST(Base64, breaksLinesAndKeepsTheLowByteOfEachCharacter)
{
    const auto code = [](int length) { return Base64::Encode(QString(length, 'x')); };
    EXPECT_EQ(Base64::Encode("abc"), "YWJj");
    EXPECT_EQ(Base64::Encode("ab"), "YWI=");
    // 321 is 0x141, and its low byte 0x41 is "A".
    EXPECT_EQ(Base64::Encode(QChar(321)), Base64::Encode("A"));
    // Nothing in gives an empty text, not a null one.
    EXPECT_FALSE(Base64::Encode({}).isNull());
    // 57 bytes make 76 characters, and a full line ends with a break: 77. One byte more adds a
    // group of four, 81, and 114 bytes make two full lines, 154.
    EXPECT_EQ(code(57).size(), 77);
    EXPECT_EQ(code(57).back(), '\n');
    EXPECT_EQ(code(58).size(), 81);
    EXPECT_EQ(code(114).size(), 154);
}
