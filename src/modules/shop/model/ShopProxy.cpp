/*
 * Loads the shop's categories and puts together the packages on sale. The mapper turns the item
 * ids in the answer into catalogue items, which is why the catalogue has to be loaded first. The
 * list of packages is a snapshot: setBuyablePackages has to run again after the contract or
 * payment profiles change.
 */
#include "modules/shop/model/ShopProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/main/MainDefines.h"
#include "modules/shop/PaymentModels.h"
#include "modules/shop/ShopDefines.h"

ShopProxy::ShopProxy()
    : Proxy(NAME)
{
}

void ShopProxy::fetchShopCategories()
{
    const auto parameters = make<Dict>();
    parameters->set("shop", "shop");
    parameters->set("grid_version", MainDefines::GRID_VERSION);
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_SHOP, parameters), { this, &ShopProxy::setShop });
}

/// Items that the catalogue doesn't have are not for sale.
void ShopProxy::setShop(const Ref<ResponseVo>& response)
{
    const auto catalogue = find<ItemProxy>();
    const auto mapper = make<ConventionMapper>();
    // The provider has to be registered before mapData runs. Of two ids with one unknown, the
    // category gets a single item.
    mapper->addDataProvider("items", "items", [catalogue](const Value& ids) {
        const auto items = make<List<Ref<GameItemVO>>>();
        for (const Value& id : elements(ids))
            if (const auto item = catalogue->getItemById(id.to<QString>()))
                items->add(item);
        return items;
    });
    const auto shop = make<ShopVo>();
    mapper->mapData(shop, response->data);
    m_shops.push_back(shop);
    send(ShopDefines::INFO_SHOP_LOADED, shop);
}

Ref<ShopVo> ShopProxy::getShopByDatasetName(const QString& name) const
{
    const auto shop = std::ranges::find(m_shops, name, [](const auto& known) { return known->datasetName; });
    return shop == m_shops.end() ? Ref<ShopVo>() : *shop;
}

void ShopProxy::setBuyablePackages()
{
    // A new list is filled, so contractProfiles isn't changed when the payment packages are
    // appended.
    const auto packages = make<BuyablePackages>();
    if (contractProfiles)
        packages->items = contractProfiles->items;
    const auto payments = find<IPaymentProfiles>();
    // Until the product details are loaded, the list holds the contract packages alone.
    if (payments && payments->productDetailsLoaded())
        if (const auto profiles = payments->paymentProfiles())
            packages->items.insert(packages->items.end(), profiles->begin(), profiles->end());
    buyablePackages = packages;
}

void ShopProxy::setExpirationTime(const Value& paymentProfiles)
{
    // Both start at 0 again, so values from earlier profiles don't linger. The two maxima are
    // independent: 20 percent for 3600 s and 10 percent for 7200 s give 20 and 7200.
    highestBonusPercentage = longestExpirationTime = 0;
    for (const auto& package : elements<BuyablePackageVO>(paymentProfiles)) {
        longestExpirationTime = std::max(longestExpirationTime, package->validAfterRegistration);
        highestBonusPercentage = std::max(highestBonusPercentage, readInteger(package->bonusPercentage));
    }
}
