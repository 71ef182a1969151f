#pragma once

#include "common/gamedata/model/vo/BuyablePackageVO.h"
#include "runtime/event/EventDispatcher.h"

/// One purchase, as its store tells of it. Receipts and signatures stay out of logs, so it has no dump.
class TransactionVo : public Object {
public:
    QString transactionId;
    QString productId;
    int productQuantity = 0;
    double date = NAN; // ms
    // Of the App Store.
    QString receipt;
    QString error; // none if it is paid
    // Of Android's billing.
    QString data; // what is signed
    QString signature;
    Value receiptData; // by which the billing knows the purchase
};

using Transactions = List<Ref<TransactionVo>>;

class PurchaseEvent : public Event {
public:
    static constexpr auto AVAILABILITY = "PurchaseEvent::AVAILABILITY"; // a flag
    static constexpr auto PRODUCT_DETAILS
        = "PurchaseEvent::PRODUCT_DETAILS"; // BuyablePackages, or none if the store failed
    static constexpr auto PURCHASE_SUCCESS = "PurchaseEvent::PURCHASE_SUCCESS"; // Transactions that are paid
    static constexpr auto PURCHASE_FAILED = "PurchaseEvent::PURCHASE_FAILED"; // Transactions that aren't
    static constexpr auto PURCHASE_RESET
        = "PurchaseEvent::PURCHASE_RESET"; // the BuyablePackageVO that isn't bought

    PurchaseEvent(const QString& type, const Value& data)
        : Event(type)
        , data(data)
    {
    }

    const Value data;
};

/// A device's store, whichever it is. It answers by `PurchaseEvent`s.
class IPurchaseService : public EventDispatcher {
public:
    virtual void isAvailable() = 0;
    /// Asks for the store's names and prices of these packages.
    virtual void getProductsDetails(const BuyablePackages& profiles) = 0;
    virtual void purchaseItem(const Ref<BuyablePackageVO>& profile, int quantity = 1) = 0;
    /// The player has the goods, or will never get them: the store may forget the purchase.
    virtual void finishTransaction(const TransactionVo& transaction) = 0;
    /// Tells again of the purchases that were never finished, for stores that don't do so by themselves.
    virtual void processPendingTransactions() { }
    /// Where the backend verifies this store's purchases.
    virtual QString getAPIEndpoint() const = 0;
    /// Whether the backend's package is that product of the store.
    virtual bool equalsProfile(const BuyablePackageVO& profile, const BuyablePackageVO& product) const = 0;
    virtual void dispose() { }

protected:
    using EventDispatcher::dispatch;
    void dispatch(const QString& type, const Value& data) { dispatch(*make<PurchaseEvent>(type, data)); }
};
