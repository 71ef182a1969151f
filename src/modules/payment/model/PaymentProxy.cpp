/*
 * Leads a purchase from the device's store through the backend's check to the notifications that
 * tell its outcome. onRegister opens the store and listens to it; once the store is available, the
 * backend's packages are loaded, kept as the proxy's data and then cut down to what the store
 * sells. A purchase reported as paid goes through validatePurchases to onPurchaseVerified, which
 * finishes it in the store only after a verdict. The data is null while no usable list is known
 * and empty after a load without a store, and several methods branch on that difference.
 */
#include "modules/payment/model/PaymentProxy.h"

#include "common/adjustTracking/AdjustModule.h"
#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/logging/Log.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/MainDefines.h"
#include "modules/payment/PaymentDefines.h"
#include "modules/payment/store/AndroidBillingPurchaseService.h"
#include "modules/payment/store/Base64.h"
#include "modules/payment/store/IOSPurchaseService.h"
#include "modules/shop/model/ShopProxy.h"
#include "runtime/data/Json.h"
#include "runtime/device/Device.h"
#include "runtime/locale/Texts.h"

namespace {

/// Base64 with signs that mean nothing in an address.
QString replaceSignsInBase64Object(QString code)
{
    return code.replace('=', '?').replace('/', '_').replace('+', '-');
}

/// What the backend needs to ask the store whether a purchase is paid.
class VerifyTransactionParameters : public Object {
public:
    // Each store fills only its part: Android's transactions bring data and signature, those of
    // iOS a receipt, and the other fields keep their defaults. The data is encoded here, while the
    // signature only has its signs exchanged.
    explicit VerifyTransactionParameters(const TransactionVo& transaction)
        : transactionId(transaction.transactionId)
        , productId(transaction.productId)
        , receipt(transaction.receipt)
        , data(replaceSignsInBase64Object(Base64::Encode(transaction.data)))
        , signature(replaceSignsInBase64Object(transaction.signature))
    {
    }

    FIELDS_OF(VerifyTransactionParameters)
    FIELD(QString, transactionId);
    FIELD(QString, productId);
    FIELD(QString, receipt);
    FIELD(int, quantity) = 1;
    FIELD(QString, data);
    FIELD(QString, signature);

    static void describe(Description& d) { d.fields<VerifyTransactionParameters>(); }
};

/// A device has one store. Android's is the usual one.
Ref<IPurchaseService> makePurchaseService(const QString& billingKey)
{
    const auto attempt = [](const auto& makeService) -> Ref<IPurchaseService> {
        try {
            return makeService();
        } catch (const std::exception& error) {
            Log::error(QString("opening the store: ") + error.what());
            return {};
        }
    };
    Ref<IPurchaseService> service;
    if (!Device::get().manufacturer.contains("iOS"))
        service = attempt([&] { return make<AndroidBillingPurchaseService>(billingKey); });
    // Tried on iOS, and elsewhere only if Android's service threw. Billing that is merely
    // unsupported doesn't throw: that service is kept and reports itself as unavailable.
    return service ? service : attempt([] { return make<IOSPurchaseService>(); });
}

bool isProduct(const BuyablePackageVO& profile, const QString& id)
{
    return profile.gplayId == id || profile.itunesId == id;
}

/// Whether the backend has decided about a purchase. Broken answers, and those to a player whose session or
/// program is too old, say nothing of it.
bool isVerdict(const ResponseVo& response)
{
    using namespace CommunicatorDefines;
    try {
        if (!readMember(readJson(response.raw->text()), "status"))
            return false;
    } catch (const FormatError&) {
        return false;
    }
    constexpr int OTHER_REASONS[] { -1, ERRORCODE_NO_USER_LOGGED_IN, ERRORCODE_SESSION_EXPIRED,
        ERRORCODE_SESSION_MAINTENANCE, ERRORCODE_VERSION_TO_OLD, ERRORCODE_GENERIC_BACKEND_ERROR };
    // The error is read only when the status is false. A false status with
    // ERRORCODE_SESSION_EXPIRED gives false here, and the purchase stays open; a false status with
    // a code outside the list gives true, and the purchase is closed as failed.
    return response.status
        || std::ranges::find(OTHER_REASONS, response.error->code) == std::end(OTHER_REASONS);
}

} // namespace

PaymentProxy::PaymentProxy()
    : Proxy(NAME)
{
}

void PaymentProxy::onRegister()
{
    m_purchaseService
        = makePurchaseService(find<FlashVarsProxy>()->getValue(PaymentDefines::BILLING_KEY).to<QString>());
    if (!m_purchaseService)
        return;
    // Listening starts before isAvailable, since the service answers with an event that would
    // otherwise find no listener.
    m_purchaseService->on(PurchaseEvent::AVAILABILITY, this, &PaymentProxy::onPurchaseAvailability);
    m_purchaseService->on(PurchaseEvent::PRODUCT_DETAILS, this, &PaymentProxy::onProductDetails);
    m_purchaseService->on(PurchaseEvent::PURCHASE_SUCCESS, this, &PaymentProxy::onPurchaseSuccess);
    m_purchaseService->on(PurchaseEvent::PURCHASE_RESET, this, &PaymentProxy::onPurchaseReset);
    m_purchaseService->on(PurchaseEvent::PURCHASE_FAILED, this, &PaymentProxy::onPurchaseFailed);
    m_purchaseService->isAvailable();
    m_purchaseService->processPendingTransactions(); // without packages only those that are paid matter
}

void PaymentProxy::onRemove()
{
    if (!m_purchaseService)
        return;
    try {
        m_purchaseService->dispose();
    } catch (const std::exception&) {
        // The store is left anyway.
    }
}

// What there is to buy

void PaymentProxy::onPurchaseAvailability(const PurchaseEvent& event)
{
    // Set only by an event of the service, so wherever this flag is true m_purchaseService exists
    // and may be used without a check.
    m_purchaseAvailable = event.data == true;
    if (!m_purchaseAvailable)
        return send(PaymentDefines::INFO_PAYMENT_NOT_AVAILABLE);
    // Without this the empty list would be answered below as the final one, and no request would
    // go to the backend.
    if (const auto profiles = paymentProfiles(); profiles && profiles->isEmpty())
        setData({}); // from a time without the store
    loadPaymentProfiles(PaymentDefines::INFO_PAYMENT_READY);
}

void PaymentProxy::loadPaymentProfiles(const QString& notification)
{
    if (const auto profiles = paymentProfiles())
        return answer(notification, profiles);
    if (!m_purchaseAvailable) {
        setData(make<BuyablePackages>());
        return send(PaymentDefines::INFO_PAYMENT_NOT_AVAILABLE);
    }
    // A call during a running request sends no second one but replaces the notification, so the
    // single answer goes out under the latest name.
    m_responseNotification = notification;
    const auto channel = find<CommunicatorRequestProxy>();
    if (channel->underWay(CommunicatorApiDefines::GET_PAYMENT_PROFILES).empty())
        channel->sendRequest(make<CachedRequestVo>(CommunicatorApiDefines::GET_PAYMENT_PROFILES),
            { this, &PaymentProxy::onPaymentProfilesLoaded },
            { this, &PaymentProxy::onPaymentProfilesFailed });
}

void PaymentProxy::onPaymentProfilesLoaded(const Ref<ResponseVo>& response)
{
    const auto profiles = make<BuyablePackages>();
    ConventionMapper mapper({ { "payment_image_url", "thumbnailImageUrl" } });
    for (const Value& record : elements(response->data)) {
        const auto profile = make<BuyablePackageVO>();
        mapper.mapData(profile, record);
        QString& picture = profile->thumbnailImageUrl;
        if (!picture.isEmpty() && !picture.startsWith("http://") && !picture.startsWith("https://"))
            picture.prepend(find<FlashVarsProxy>()->getValue("baseUrl").to<QString>());
        profiles->add(profile);
    }
    // The list must be in place before the store is asked, because mergeProfiles matches the
    // answer against it. The flag is lowered before the question too, so that the answer can raise
    // it.
    setData(profiles);
    sortProfiles();
    m_productDetailsLoaded = false;
    m_purchaseService->getProductsDetails(*profiles);
}

void PaymentProxy::onPaymentProfilesFailed() { send(PaymentDefines::INFO_PAYMENT_NOT_AVAILABLE); }

void PaymentProxy::onProductDetails(const PurchaseEvent& event)
{
    // Raised before validatePurchases runs: if the store has no products the data is null, and
    // with the flag still down the waiting purchases would be queued again and another load
    // started.
    m_productDetailsLoaded = true;
    const auto products = event.data.as<BuyablePackages>();
    const bool hasProducts = products && !products->isEmpty();
    if (hasProducts)
        mergeProfiles(*products);
    else
        setData({});
    // The waiting purchases are handed over even if the store knows no product, since they are
    // paid. exchange empties the member before they are gone through.
    validatePurchases(std::exchange(m_pendingTransactions, {}));
    find<ShopProxy>()->paymentProfilesLoaded = hasProducts;
    if (!hasProducts)
        return send(PaymentDefines::INFO_PAYMENT_DETAILS_FAILED);
    sortProfiles();
    answer(m_responseNotification, paymentProfiles());
}

/// Leaves what the store sells, at its prices.
void PaymentProxy::mergeProfiles(const BuyablePackages& products)
{
    const auto sold = make<BuyablePackages>();
    // A copy of the list, from which each matched profile is taken out, so no profile is added
    // twice. Those left over at the end aren't sold by this store and drop out.
    std::vector<Ref<BuyablePackageVO>> others = paymentProfiles() ? paymentProfiles()->items : sold->items;
    for (const auto& product : products) {
        const auto found = std::ranges::find_if(others,
            [&](const auto& profile) { return m_purchaseService->equalsProfile(*profile, *product); });
        if (found == others.end())
            continue;
        (*found)->price = product->price;
        (*found)->currency = product->currency;
        sold->add(*found);
        others.erase(found);
    }
    setData(sold);
}

void PaymentProxy::sortProfiles()
{
    // Cheapest first, with equal prices in their former order. Needs a list, which both callers
    // have set before. It runs again after the merge because the store's prices replace the
    // backend's.
    std::ranges::stable_sort(
        paymentProfiles()->items, {}, [](const auto& profile) { return profile->price; });
}

Ref<BuyablePackageVO> PaymentProxy::getPaymentProfileByUUID(const QString& uuid) const
{
    for (const auto& profile : elements<BuyablePackageVO>(data()))
        if (profile->uuid == uuid)
            return profile;
    return {};
}

Ref<BuyablePackageVO> PaymentProxy::getPaymentByProviderId(const QString& productId) const
{
    if (productId.isEmpty())
        return {};
    const auto portal = find<PortalConfigurationProxy>();
    // Without a configuration the environment counts as not live. Then part of the iOS name is
    // enough: "gold1" finds a package with the itunesId "test.gold1".
    const bool isLive = portal && portal->config() && portal->config()->environment == "production-live";
    for (const auto& profile : elements<BuyablePackageVO>(data()))
        if (isProduct(*profile, productId) || (!isLive && profile->itunesId.contains(productId)))
            return profile;
    return {};
}

// Buying

void PaymentProxy::purchasePackage(const Ref<BuyablePackageVO>& profile)
{
    if (!m_purchaseAvailable)
        return send(PaymentDefines::INFO_PAYMENT_NOT_AVAILABLE);
    setPending(profile, true);
    m_purchaseService->purchaseItem(profile);
}

void PaymentProxy::onPurchaseSuccess(const PurchaseEvent& event)
{
    validatePurchases(*event.data.as<Transactions>());
}

/// Those that come before the store has told its products wait for that, if it can.
void PaymentProxy::validatePurchases(const Transactions& transactions)
{
    if (transactions.isEmpty())
        return;
    // Loading leads to onProductDetails, which hands these purchases in again. If the store isn't
    // available, there is nothing to wait for and they are verified at once.
    if (!paymentProfiles() && !m_productDetailsLoaded && m_purchaseAvailable) {
        auto& waiting = m_pendingTransactions.items;
        waiting.insert(waiting.end(), transactions.begin(), transactions.end());
        return loadPaymentProfiles(PaymentDefines::INFO_PAYMENT_READY);
    }
    // One handler takes both success and failure, as onPurchaseVerified itself tells a refusal
    // from an answer that decides nothing. The transaction travels with its request, so
    // overlapping answers stay apart.
    const Handler verified(this, &PaymentProxy::onPurchaseVerified);
    for (const auto& transaction : transactions)
        find<CommunicatorRequestProxy>()->sendRequest(
            make<RequestVo>(m_purchaseService->getAPIEndpoint(),
                make<VerifyTransactionParameters>(*transaction),
                RequestOptions { .method = "POST", .hasPriority = true, .reloadOnError = false }),
            verified, verified, { transaction });
}

void PaymentProxy::onPurchaseVerified(const Ref<ResponseVo>& response, const Ref<TransactionVo>& transaction)
{
    // No verdict leaves the transaction unfinished and the package pending, so that the store can
    // hand the purchase in again.
    if (!isVerdict(*response))
        return send(PaymentDefines::INFO_PAYMENT_UNDECIDED, packageOf(*transaction));
    endPending(*transaction);
    if (!response->status)
        return handleFailedTransaction(*transaction);

    // A purchase the backend has handled before, for example when the game ended before finishing
    // it, is finished silently: no success, no revenue and no check for a first purchase. The same
    // holds for an answer without data.
    const bool isNew = response->data && !statusTruth(readMember(response->data, "handledBefore"));
    const auto package = packageOf(*transaction);
    if (isNew)
        send(PaymentDefines::INFO_PAYMENT_SUCCESS, package);
    m_purchaseService->finishTransaction(*transaction);
    if (!isNew)
        return;
    if (MainDefines::USE_ADJUST && package->price > 0)
        send(AdjustDefines::CMD_TRACK_REVENUE, make<RevenueTrackVo>(package->price));
    send(MainDefines::CMD_CHECK_FIRST_PURCHASE);
}

void PaymentProxy::handleFailedTransaction(const TransactionVo& transaction)
{
    send(PaymentDefines::INFO_PAYMENT_FAILED, packageOf(transaction));
    m_purchaseService->finishTransaction(transaction);
    // onPurchaseFailed comes here without endPending having run, so the mark is taken off here as
    // well.
    endPending(transaction);
}

void PaymentProxy::onPurchaseFailed(const PurchaseEvent& event)
{
    if (paymentProfiles())
        for (const auto& transaction : elements<TransactionVo>(event.data))
            handleFailedTransaction(*transaction);
}

void PaymentProxy::onPurchaseReset(const PurchaseEvent& event)
{
    const auto package = event.data.as<BuyablePackageVO>();
    if (!paymentProfiles())
        return;
    send(PaymentDefines::INFO_PAYMENT_FAILED, package);
    setPending(package, false);
}

/// One that isn't sold any more has no name.
Ref<BuyablePackageVO> PaymentProxy::packageOf(const TransactionVo& transaction) const
{
    if (const auto package = getPaymentByProviderId(transaction.productId))
        return package;
    const auto unknown = make<BuyablePackageVO>();
    unknown->title = _("this item");
    return unknown;
}

void PaymentProxy::setPending(const Ref<BuyablePackageVO>& profile, bool isPending)
{
    profile->isPending = isPending;
    send(PaymentDefines::INFO_PRODUCT_ITEM_IS_PENDING_CHANGED, profile);
}

void PaymentProxy::endPending(const TransactionVo& transaction)
{
    // Goes by either store's id and doesn't stop at the first hit, so packages that share a
    // product are all released.
    for (const auto& profile : elements<BuyablePackageVO>(data()))
        if (isProduct(*profile, transaction.productId))
            setPending(profile, false);
}
