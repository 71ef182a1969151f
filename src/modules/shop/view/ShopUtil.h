#pragma once

#include "common/gamedata/model/vo/BuyablePackageVO.h"
#include "common/gamedata/model/vo/GameItemVO.h"
#include "runtime/core/Signal.h"

/// What the shop's pages and cards ask of the models.
struct ShopRules {
    template <class T> using OfItem = std::function<T(const Ref<GameItemVO>&)>;
    template <class T> using OfPackage = std::function<T(const BuyablePackageVO&)>;

    OfItem<Ref<RequirementVo>> getItemRequirements;
    OfItem<Ref<RequirementVo>> getMissingItemRequirements; // none: the player can buy it
    OfItem<Ref<ItemCategoryLimitStatusVo>> getItemCategoryLimitations; // may be none
    OfItem<Ref<ItemInventoryInfoVo>> getItemInventoryInformations;
    OfPackage<bool> isSpecialOffer; // now
    OfPackage<QString> getSpecialOfferCountdown; // "02:05:09"
    OfItem<bool> isGroundPurchaseable; // of a piece of ground: whether its turn has come
};

/// Puts a category's items in the shop's order, and knows which of them the player can have no more of.
class ShopUtil : public Object, public ShopRules {
public:
    using Items = std::vector<Ref<GameItemVO>>;

    explicit ShopUtil(const ShopRules& rules)
        : ShopRules(rules)
    {
    }

    /// The package's offer has just run out.
    Signal<Ref<BuyablePackageVO>> offerExpiredSignal;

    /// What brings fans, roads, all else, and last what needs a higher league or level.
    Items sortItems(Items items) const;
    /// False if the player has as many of it as there may be, those in stock included.
    bool checkLimitationsByItem(const Ref<GameItemVO>& item) const;

    void dispose();
};
