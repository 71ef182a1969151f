#pragma once

#include "modules/payment/store/PurchaseService.h"
#include "runtime/device/Extensions.h"

/// Android's billing. With the details of its products it also tells of purchases that were never finished.
class AndroidBillingPurchaseService : public IPurchaseService {
public:
    explicit AndroidBillingPurchaseService(const QString& publicKey);

    void isAvailable() override;
    void getProductsDetails(const BuyablePackages& profiles) override;
    void purchaseItem(const Ref<BuyablePackageVO>& profile, int quantity) override;
    void finishTransaction(const TransactionVo& transaction) override;
    QString getAPIEndpoint() const override { return "payment/VerifyGooglePayment"; }
    bool equalsProfile(const BuyablePackageVO& profile, const BuyablePackageVO& product) const override
    {
        return profile.gplayId == product.id;
    }
    void dispose() override;

private:
    void detailsReceived(const StoreEvent& answer);
    void detailsFailed();
    void stopWaitingForDetails();
    void purchased(const StoreEvent& answer);
    void purchaseFailed(const StoreEvent& answer);

    const Ref<BillingExtension> m_billing = Extensions::get().billing;
    std::vector<Ref<BuyablePackageVO>> m_pending; // being bought, the first one first
};
