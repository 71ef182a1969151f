/*
 * The App Store's variant of the purchase service: to what every store has to offer it adds a
 * product mapper of its own, the backend address for its receipts and its rule for matching
 * packages.
 */
#pragma once

#include "data/mapper/ConventionMapper.h"
#include "modules/payment/store/PurchaseService.h"
#include "runtime/device/Extensions.h"

/// Makes packages of the App Store's products, with prices in hundredths.
class IOSProductMapper : public ConventionMapper {
public:
    IOSProductMapper();
};

/// The App Store.
class IOSPurchaseService : public IPurchaseService {
public:
    IOSPurchaseService();

    void isAvailable() override;
    void getProductsDetails(const BuyablePackages& profiles) override;
    void purchaseItem(const Ref<BuyablePackageVO>& profile, int quantity) override;
    void finishTransaction(const TransactionVo& transaction) override;
    void processPendingTransactions() override;
    QString getAPIEndpoint() const override { return "payment/VerifyITunesPayment"; }
    // The order of the arguments matters: a backend package with `itunesId` "gems5" matches the
    // store's product with `id` "gems5", whatever `id` the package itself has.
    bool equalsProfile(const BuyablePackageVO& profile, const BuyablePackageVO& product) const override
    {
        return profile.itunesId == product.id;
    }

private:
    void detailsSucceeded(const StoreEvent& answer);
    void detailsFailed();
    void stopWaitingForDetails();

    // Fetched once, when the service is made, and kept for its whole life.
    const Ref<AppStoreExtension> m_store = Extensions::get().appStore;
    IOSProductMapper m_products;
};
