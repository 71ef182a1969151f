#pragma once

#include "runtime/core/List.h"
#include "runtime/event/EventDispatcher.h"

#include <QStringList>

/// A device's store tells something.
class StoreEvent : public Event {
public:
    explicit StoreEvent(const QString& type, const Value& data = {})
        : Event(type)
        , data(data)
    {
    }

    const Value data;
};

/// The store of iOS devices. Here there is none.
class AppStoreExtension : public EventDispatcher {
public:
    // Data: a list of records with identifier, title, description, priceLocale and price.
    static constexpr auto DETAILS_SUCCEEDED = "detailsSucceeded";
    static constexpr auto DETAILS_FAILED = "detailsFailed";
    // Data: a list of records with transactionId, productId, quantity, date and receipt; after a failure with
    // transactionId, productId and error.
    static constexpr auto PURCHASE_SUCCEEDED = "purchaseSucceeded";
    static constexpr auto PURCHASE_CANCELLED = "purchaseCancelled";
    static constexpr auto PURCHASE_FAILED = "purchaseFailed";
    static constexpr auto FINISH_SUCCEEDED = "finishSucceeded";
    static constexpr auto RESTORE_SUCCEEDED = "restoreSucceeded";
    static constexpr auto RESTORE_FAILED = "restoreFailed";
    static constexpr auto RESTORE_COMPLETED = "restoreCompleted";

    virtual bool isAvailable() const { return false; }
    virtual void requestDetails(const QStringList& /*productIds*/) { }
    virtual void purchase(const QString& /*productId*/, int /*quantity*/) { }
    virtual void finish(const QString& /*transactionId*/) { }
    virtual Ref<List<>> pendingTransactions() const { return make<List<>>(); }
};

/// The billing of Android devices. Here there is none.
class BillingExtension : public EventDispatcher {
public:
    static constexpr auto ENABLED = "purchaseEnabled";
    static constexpr auto DISABLED = "purchaseDisabled";
    // Data: an escaped JSON text with the details of the products by their ids, and with purchases that
    // weren't removed yet.
    static constexpr auto PRODUCT_INFO_RECEIVED = "productInfoReceived";
    static constexpr auto PRODUCT_INFO_ERROR = "productInfoError";
    // Data: one purchase as an escaped JSON text.
    static constexpr auto PURCHASE_SUCCESSFUL = "purchaseSuccessful";
    // Data: the product's id as an escaped JSON text, or none for all purchases that are under way.
    static constexpr auto PURCHASE_ERROR = "purchaseError";

    virtual bool isSupported() const { return false; }
    virtual void initialise(const QString& /*publicKey*/, bool /*debugging*/) { }
    virtual void requestProductInfo(const QStringList& /*productIds*/, const QStringList& /*subscriptionIds*/)
    {
    }
    virtual void purchase(const QString& /*productId*/) { }
    virtual void removePurchase(const QString& /*productId*/, const QString& /*receipt*/) { }
    virtual void stop() { }
};

/// A billing that sells without money, for development and tests. Each purchase is paid at once; a subclass
/// may ask the player first.
class SimulatedBilling : public BillingExtension {
public:
    /// Each product is a record with productId, title, description, price (as shown, "2,99 €") and
    /// price_currency_code. Purchases stay in the file until they are removed; without a file they end with
    /// the program.
    explicit SimulatedBilling(const Ref<List<>>& products, const QString& file = {});

    bool isSupported() const override { return true; }
    void initialise(const QString& publicKey, bool debugging) override;
    void requestProductInfo(const QStringList& productIds, const QStringList& subscriptionIds) override;
    void purchase(const QString& productId) override { pay(productId); }
    void removePurchase(const QString& productId, const QString& receipt) override;

    void pay(const QString& productId);
    /// It counts as paid when the products are asked for the next time, such as at the next start.
    void payLater(const QString& productId);
    void refuse(const QString& productId);

protected:
    /// None if it isn't sold.
    Ref<Dict> product(const QString& id) const;

private:
    Ref<Dict> order(const QString& productId);
    void keep() const;
    void tellLater(const QString& type, const Value& data = {});

    const Ref<List<>> m_products;
    const QString m_file;
    Ref<List<>> m_purchases = make<List<>>();
};
