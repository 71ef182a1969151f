#pragma once

#include "common/communicator2/Requests.h"
#include "common/gamedata/model/vo/BuyablePackageVO.h"
#include "modules/shop/model/vo/ShopVo.h"
#include "runtime/mvc/Proxy.h"

/// What the shop sells: the backend's categories of items, and packages of contracts and premium money.
class ShopProxy : public Proxy {
public:
    static constexpr auto NAME = "ShopProxy";

    ShopProxy();

    /// The catalogue of items must be there.
    void fetchShopCategories();
    /// None before it is loaded.
    Ref<ShopVo> getShopByDatasetName(const QString& name) const;

    // Both lists are none before they are made, and share their packages.
    Ref<BuyablePackages> contractProfiles;
    Ref<BuyablePackages> buyablePackages; // all of them, those with contracts first
    bool paymentProfilesLoaded = false; // with the prices of the store
    /// Puts the packages together that can be bought now.
    void setBuyablePackages();

    // The special offers for new players: the highest bonus in percent, and how many seconds after the
    // registration the last one ends.
    int highestBonusPercentage = 0;
    int longestExpirationTime = 0;
    void setExpirationTime(const Value& paymentProfiles);

private:
    void setShop(const Ref<ResponseVo>& response);

    std::vector<Ref<ShopVo>> m_shops;
};
