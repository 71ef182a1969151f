#pragma once

#include "common/communicator2/Requests.h"
#include "modules/payment/store/PurchaseService.h"
#include "modules/shop/PaymentModels.h"
#include "runtime/mvc/Proxy.h"

/// The packages of premium money, and their way from the device's store through the backend to the player.
///
/// The backend tells what there is, the store at which price. What the store reports as paid is verified by
/// the backend, which credits it. Until the backend has decided, the purchase stays open in the store, and
/// the next start of the game hands it in again.
class PaymentProxy : public Proxy, public IPaymentProfiles {
public:
    using IPaymentProfiles::NAME;

    PaymentProxy();

    Ref<BuyablePackages> paymentProfiles() const override { return data().as<BuyablePackages>(); }
    bool productDetailsLoaded() const override { return m_productDetailsLoaded; }
    /// The notification tells the packages, once they are there.
    void loadPaymentProfiles(const QString& notification);

    Ref<BuyablePackageVO> getPaymentProfileByUUID(const QString& uuid) const override;
    /// By its name in one of the stores.
    Ref<BuyablePackageVO> getPaymentByProviderId(const QString& productId) const;

    /// One of the loaded packages.
    void purchasePackage(const Ref<BuyablePackageVO>& profile);

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void onPurchaseAvailability(const PurchaseEvent& event);
    void onPaymentProfilesLoaded(const Ref<ResponseVo>& response);
    void onPaymentProfilesFailed();
    void onProductDetails(const PurchaseEvent& event);
    void mergeProfiles(const BuyablePackages& products);
    void sortProfiles();

    void onPurchaseSuccess(const PurchaseEvent& event);
    void onPurchaseFailed(const PurchaseEvent& event);
    void onPurchaseReset(const PurchaseEvent& event);
    void validatePurchases(const Transactions& transactions);
    void onPurchaseVerified(const Ref<ResponseVo>& response, const Ref<TransactionVo>& transaction);
    void handleFailedTransaction(const TransactionVo& transaction);

    Ref<BuyablePackageVO> packageOf(const TransactionVo& transaction) const;
    void setPending(const Ref<BuyablePackageVO>& profile, bool isPending);
    void endPending(const TransactionVo& transaction);

    Ref<IPurchaseService> m_purchaseService; // none if there is no store at all
    bool m_purchaseAvailable = false;
    bool m_productDetailsLoaded = false; // the store has told of the latest list's products, or of none
    QString m_responseNotification;
    Transactions m_pendingTransactions; // paid before the store's first answer
};
