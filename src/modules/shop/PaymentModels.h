#pragma once

#include "common/gamedata/model/vo/BuyablePackageVO.h"

/// What the shop asks of the purchases for money, which start after it. They are looked up by their name in
/// the core and may be missing: then no premium money is for sale.
class IPaymentProfiles {
public:
    static constexpr auto NAME = "PaymentProxy";

    virtual ~IPaymentProfiles() = default;
    /// The cheapest first; none before they are loaded.
    virtual Ref<BuyablePackages> paymentProfiles() const = 0;
    /// Whether the store has told its prices.
    virtual bool productDetailsLoaded() const = 0;
    /// None if there is none.
    virtual Ref<BuyablePackageVO> getPaymentProfileByUUID(const QString& uuid) const = 0;
};
