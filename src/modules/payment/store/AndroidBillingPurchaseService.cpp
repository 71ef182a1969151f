/*
 * Talks to Android's billing and translates its answers into the purchase events of
 * IPurchaseService. The billing answers with escaped text, which the functions below turn into
 * products and transactions. The constructor's listeners stay until dispose, whereas those for
 * product details exist only while a request runs. The answer with the details also brings
 * unfinished purchases, which are dispatched under the same event as new ones.
 */
#include "modules/payment/store/AndroidBillingPurchaseService.h"

#include "runtime/data/Json.h"
#include "runtime/data/Uri.h"

#include <QRegularExpression>

namespace {

/// Nothing if it isn't JSON.
Value readIfJson(const QString& text)
{
    try {
        return readJson(text);
    } catch (const FormatError&) {
        return {};
    }
}
Value readEscaped(const Value& text) { return readIfJson(unescape(text.to<QString>())); }

/// Hundredths of a price as it is shown, such as "1.499,00 €"; 0 if it has no number. The last point or comma
/// begins the decimals if there are one or two of them.
double readPrice(const QString& shown)
{
    static const QRegularExpression number("[0-9](.*[0-9])?"), decimals("[.,]([0-9]{1,2})$"),
        others("[^0-9]");
    // For "1.499,00 €" the number is "1.499,00"; ",00" is cut off as decimals, "1.499" loses its
    // point, and "1499.000" times 100 gives 149900. In "$1,499" three digits follow the comma, so
    // there are no decimals and the result is the same. The added 0 keeps a digit after the point
    // when there are no decimals.
    QString whole = number.match(shown).captured();
    const auto end = decimals.match(whole);
    if (end.hasMatch())
        whole.truncate(end.capturedStart());
    return (whole.remove(others) + "." + end.captured(1) + "0").toDouble() * 100;
}

/// The billing gives a product as a record or as an escaped text. None if it is neither.
Ref<BuyablePackageVO> readProduct(const Value& told)
{
    const auto plain = told.as<Dict>();
    const auto record = plain && plain->has("title") ? plain : readEscaped(told).as<Dict>();
    if (!record)
        return {};
    const auto product = make<BuyablePackageVO>();
    product->id = record->get<QString>("productId");
    product->title = record->get<QString>("title");
    product->description = record->get<QString>("description");
    product->currency = record->get<QString>("price_currency_code");
    product->price = readPrice(record->get<QString>("price"));
    return product;
}

/// Without a readable order the transaction is empty, which the backend refuses.
Ref<TransactionVo> readPurchase(const Value& purchase)
{
    const auto transaction = make<TransactionVo>();
    const QString signedData = readMember(purchase, "receipt.signedData").to<QString>();
    // The order is parsed to see that it is readable and to get its time. What goes to the backend
    // is the unchanged text, as the signature belongs to exactly those characters.
    const Value order = readIfJson(signedData);
    if (!order)
        return transaction;
    transaction->transactionId = readMember(purchase, "orderID").to<QString>();
    transaction->productId = readMember(purchase, "productId").to<QString>();
    transaction->productQuantity = 1;
    transaction->data = signedData;
    // Kept whole, because finishTransaction has to hand it back to the billing as JSON.
    transaction->receiptData = readMember(purchase, "receipt");
    transaction->date = readMember(order, "purchaseTime").to<double>();
    transaction->signature = readMember(purchase, "receipt.signature").to<QString>();
    return transaction;
}

} // namespace

AndroidBillingPurchaseService::AndroidBillingPurchaseService(const QString& publicKey)
{
    if (!m_billing->isSupported())
        return;
    using Self = AndroidBillingPurchaseService;
    // Both events lead to isAvailable, which asks the billing anew instead of going by the event,
    // so availability may be told more than once.
    m_billing->on(BillingExtension::ENABLED, this, &Self::isAvailable);
    m_billing->on(BillingExtension::DISABLED, this, &Self::isAvailable);
    // Always: purchases may overlap, and some are paid long after they were asked for.
    m_billing->on(BillingExtension::PURCHASE_SUCCESSFUL, this, &Self::purchased);
    m_billing->on(BillingExtension::PURCHASE_ERROR, this, &Self::purchaseFailed);
    m_billing->initialise(publicKey, false);
}

void AndroidBillingPurchaseService::isAvailable()
{
    dispatch(PurchaseEvent::AVAILABILITY, m_billing->isSupported());
}

void AndroidBillingPurchaseService::getProductsDetails(const BuyablePackages& profiles)
{
    using Self = AndroidBillingPurchaseService;
    m_billing->on(BillingExtension::PRODUCT_INFO_RECEIVED, this, &Self::detailsReceived);
    m_billing->on(BillingExtension::PRODUCT_INFO_ERROR, this, &Self::detailsFailed);
    QStringList ids;
    for (const auto& profile : profiles)
        if (!profile->gplayId.isEmpty())
            ids << profile->gplayId;
    m_billing->requestProductInfo(ids, {});
}

void AndroidBillingPurchaseService::detailsReceived(const StoreEvent& answer)
{
    // The listeners go before anything is dispatched: a receiver that asks for details again would
    // otherwise lose its new listeners.
    stopWaitingForDetails();
    const Value told = readEscaped(answer.data);
    const auto products = make<BuyablePackages>();
    if (const auto details = readMember(told, "details").as<Dict>())
        for (const auto& [id, record] : *details)
            if (const auto product = readProduct(record))
                products->add(product);
    // Products first, so that PaymentProxy has its merged list when the unfinished purchases
    // arrive and needn't hold them back.
    dispatch(PurchaseEvent::PRODUCT_DETAILS, products);

    const auto unfinished = make<Transactions>();
    for (const Value& purchase : elements(readMember(told, "purchases")))
        unfinished->add(readPurchase(purchase));
    if (!unfinished->isEmpty())
        dispatch(PurchaseEvent::PURCHASE_SUCCESS, unfinished);
}

void AndroidBillingPurchaseService::detailsFailed()
{
    stopWaitingForDetails();
    dispatch(PurchaseEvent::PRODUCT_DETAILS, Value());
}

void AndroidBillingPurchaseService::stopWaitingForDetails()
{
    using Self = AndroidBillingPurchaseService;
    m_billing->off(BillingExtension::PRODUCT_INFO_RECEIVED, this, &Self::detailsReceived);
    m_billing->off(BillingExtension::PRODUCT_INFO_ERROR, this, &Self::detailsFailed);
}

void AndroidBillingPurchaseService::purchaseItem(const Ref<BuyablePackageVO>& profile, int)
{
    // Noted before the billing is asked, so that an answer during the call finds the package.
    m_pending.push_back(profile);
    m_billing->purchase(profile->gplayId);
}

void AndroidBillingPurchaseService::purchased(const StoreEvent& answer)
{
    const auto transaction = readPurchase(readEscaped(answer.data));
    std::erase_if(m_pending, [&](const auto& package) { return package->gplayId == transaction->productId; });
    dispatch(PurchaseEvent::PURCHASE_SUCCESS, make<Transactions>(Transactions { transaction }));
}

/// Not every billing says which purchase has failed.
void AndroidBillingPurchaseService::purchaseFailed(const StoreEvent& answer)
{
    const QString id = readEscaped(answer.data).to<QString>();
    // exchange empties the list, and packages that aren't meant go back into it. With a and b
    // pending, a failure of b resets b and keeps a; a failure without an id resets both.
    for (const auto& package : std::exchange(m_pending, {}))
        if (id.isEmpty() || package->gplayId == id)
            dispatch(PurchaseEvent::PURCHASE_RESET, package);
        else
            m_pending.push_back(package);
}

void AndroidBillingPurchaseService::finishTransaction(const TransactionVo& transaction)
{
    m_billing->removePurchase(transaction.productId, writeJson(transaction.receiptData));
}

void AndroidBillingPurchaseService::dispose()
{
    m_billing->off(this);
    // The constructor starts the billing only if it is supported, so only then is there something
    // to stop.
    if (m_billing->isSupported())
        m_billing->stop();
}
