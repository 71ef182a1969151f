/*
 * Talks to the App Store and translates its answers into the purchase events of IPurchaseService.
 * Records become transactions in readTransactions, whether they come with an event or are asked
 * for, and products become packages through a mapper. Purchase listeners are set once in the
 * constructor, those for product details only while a request runs. processPendingTransactions
 * hands in what the store still holds.
 */
#include "modules/payment/store/IOSPurchaseService.h"

namespace {

/// Of a list of the store's records.
Ref<Transactions> readTransactions(const Value& told)
{
    const auto transactions = make<Transactions>();
    for (const Value& record : elements(told)) {
        const auto transaction = make<TransactionVo>();
        transaction->transactionId = readMember(record, "transactionId").to<QString>();
        transaction->productId = readMember(record, "productId").to<QString>();
        transaction->productQuantity = readMember(record, "quantity").to<int>();
        transaction->date = readMember(record, "date").to<double>();
        transaction->receipt = readMember(record, "receipt").to<QString>();
        transaction->error = readMember(record, "error").to<QString>();
        transactions->add(transaction);
    }
    return transactions;
}

} // namespace

IOSProductMapper::IOSProductMapper()
    : ConventionMapper({ { "identifier", "id" } })
{
    // The last part after "@" is "currency=EUR", and of that the last part after "=" is "EUR".
    addDataProvider("priceLocale", "currency", { [](const QString& locale) { // "en_US@currency=EUR"
        return locale.section('@', -1).section('=', -1);
    } });
    // Prices are kept in hundredths. The rounding matters: 19.99 times 100 falls just short of
    // 1999 as a double.
    addDataProvider("price", "price", { [](double price) { return roundHalfUp(price * 100); } });
}

IOSPurchaseService::IOSPurchaseService()
{
    const auto tell = [this](const char* told, const char* type) {
        m_store->on(told, this,
            [this, type](const StoreEvent& event) { dispatch(type, readTransactions(event.data)); });
    };
    tell(AppStoreExtension::PURCHASE_SUCCEEDED, PurchaseEvent::PURCHASE_SUCCESS);
    // A cancelled purchase counts as a failed one, so PaymentProxy treats both alike and finishes
    // their transactions.
    tell(AppStoreExtension::PURCHASE_CANCELLED, PurchaseEvent::PURCHASE_FAILED);
    tell(AppStoreExtension::PURCHASE_FAILED, PurchaseEvent::PURCHASE_FAILED);
    // Restored transactions are finished right here and no purchase event goes out, so
    // PaymentProxy isn't told of them.
    m_store->on(AppStoreExtension::RESTORE_SUCCEEDED, this, [this](const StoreEvent& event) {
        for (const auto& transaction : elements<TransactionVo>(readTransactions(event.data)))
            finishTransaction(*transaction);
    });
}

void IOSPurchaseService::isAvailable() { dispatch(PurchaseEvent::AVAILABILITY, m_store->isAvailable()); }

void IOSPurchaseService::getProductsDetails(const BuyablePackages& profiles)
{
    m_store->on(AppStoreExtension::DETAILS_SUCCEEDED, this, &IOSPurchaseService::detailsSucceeded);
    m_store->on(AppStoreExtension::DETAILS_FAILED, this, &IOSPurchaseService::detailsFailed);
    QStringList ids;
    for (const auto& profile : profiles)
        ids << profile->itunesId;
    m_store->requestDetails(ids);
}

void IOSPurchaseService::detailsSucceeded(const StoreEvent& answer)
{
    // Removed before the dispatch, so that a receiver asking again keeps its new listeners.
    stopWaitingForDetails();
    const auto products = make<BuyablePackages>();
    for (const Value& product : elements(answer.data)) {
        products->add(make<BuyablePackageVO>());
        m_products.mapData(products->items.back(), product);
    }
    dispatch(PurchaseEvent::PRODUCT_DETAILS, products);
}

void IOSPurchaseService::detailsFailed()
{
    stopWaitingForDetails();
    // No value stands for no products; PaymentProxy then drops its list.
    dispatch(PurchaseEvent::PRODUCT_DETAILS, Value());
}

void IOSPurchaseService::stopWaitingForDetails()
{
    m_store->off(AppStoreExtension::DETAILS_SUCCEEDED, this, &IOSPurchaseService::detailsSucceeded);
    m_store->off(AppStoreExtension::DETAILS_FAILED, this, &IOSPurchaseService::detailsFailed);
}

void IOSPurchaseService::purchaseItem(const Ref<BuyablePackageVO>& profile, int quantity)
{
    m_store->purchase(profile->itunesId, quantity);
}

void IOSPurchaseService::finishTransaction(const TransactionVo& transaction)
{
    m_store->finish(transaction.transactionId);
}

void IOSPurchaseService::processPendingTransactions()
{
    // Each goes out in a list of its own, as paid and failed ones travel under different events.
    // While PaymentProxy has no packages it ignores the failed ones.
    for (const auto& transaction : elements<TransactionVo>(readTransactions(m_store->pendingTransactions())))
        dispatch(
            transaction->error.isEmpty() ? PurchaseEvent::PURCHASE_SUCCESS : PurchaseEvent::PURCHASE_FAILED,
            make<Transactions>(Transactions { transaction }));
}
