#pragma once

#include "common/gamedata/model/vo/BuyablePackageVO.h"
#include "runtime/mvc/Proxy.h"

/// Sells contracts for premium money.
class ContractsProxy : public Proxy {
public:
    static constexpr auto NAME = "ContractsProxy";

    ContractsProxy()
        : Proxy(NAME)
    {
    }

    /// The backend's user events bring the contracts and take the money.
    void boostContracts(int contracts, int withPremiumMoney);
    /// All packages; the first has what is missing, unless nothing is.
    Ref<BuyablePackages> getContractsProfiles(int missing = 0) const;
};
