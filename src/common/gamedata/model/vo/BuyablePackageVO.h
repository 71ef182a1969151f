#pragma once

#include "runtime/core/List.h"

/// A package of contracts, which costs premium money, or of premium money, which a store sells.
class BuyablePackageVO : public Object {
public:
    FIELDS_OF(BuyablePackageVO)
    FIELD(QString, id); // in a store's answer: the store's name of the product
    FIELD(QString, uuid); // of a payment profile
    FIELD(int, amount) = 0; // of contracts or premium money
    FIELD(double, price) = 0; // whole premium money, or hundredths of the store's currency
    FIELD(QString, currency); // `PREMIUM_MONEY`, or the store's code, such as "EUR"
    FIELD(QString, title);
    FIELD(QString, subTitle); // of an offer; may be none
    FIELD(QString, description);
    FIELD(QString, thumbnailImageUrl);
    FIELD(QString, killdate);
    FIELD(QString, livedate);
    FIELD(QString, bonusPercentage); // a whole number; may be none
    FIELD(int, validAfterRegistration) = 0; // seconds for which it is a special offer; 0: it is none
    FIELD(QString, itunesId);
    FIELD(QString, gplayId);
    FIELD(bool, isPending) = false; // it is being bought

    static constexpr auto PREMIUM_MONEY = "premium_money";
    bool isForPremiumMoney() const { return currency == PREMIUM_MONEY; }

    static void describe(Description& d) { d.fields<BuyablePackageVO>(); }
};

using BuyablePackages = List<Ref<BuyablePackageVO>>;
