#pragma once

#include "runtime/core/List.h"

/// A category of the shop: a tile on its first page.
class ShopCategoryVo : public Object {
public:
    FIELDS_OF(ShopCategoryVo)
    FIELD(QString, id);
    FIELD(QString, name);
    FIELD(QString, datasetName); // two have names of their own, see `ShopDefines`
    FIELD(QString, categoryImage);
    /// Of GameItemVOs; the shop itself puts BuyablePackageVOs and InventoryItemVOs into the two others.
    FIELD(Ref<AnyList>, items) = make<List<>>();

    static void describe(Description& d) { d.fields<ShopCategoryVo>(); }
};

/// A shop with all that it sells.
class ShopVo : public Object {
public:
    FIELDS_OF(ShopVo)
    FIELD(QString, name);
    FIELD(QString, datasetName); // the game's shop is "shop"
    FIELD(QString, id);
    FIELD(Ref<List<Ref<ShopCategoryVo>>>, categories) = make<List<Ref<ShopCategoryVo>>>();

    static void describe(Description& d) { d.fields<ShopVo>(); }
};
