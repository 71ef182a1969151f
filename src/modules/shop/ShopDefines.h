#pragma once

#include <QPointF>

/// The shop's notifications, and the sizes of its cards.
namespace ShopDefines {

// Opening it. The body may name the tab: true stands for the payment.
constexpr auto INFO_SHOP_REQUIRED = "ShopDefines::INFO_SHOP_REQUIRED";
constexpr auto INFO_SHOP_RELEASED = "ShopDefines::INFO_SHOP_RELEASED"; // closes it
constexpr auto TAB_INVENTORY = "ShopDefines::TAB_INVENTORY";
constexpr auto TAB_PAYMENT = "ShopDefines::TAB_PAYMENT";

// Buying.
constexpr auto CMD_BUY_ITEM = "ShopDefines::CMD_BUY_ITEM"; // body: BuyItemVo
constexpr auto INFO_SHOP_ITEM_BUY_CONFIRMED
    = "ShopDefines::INFO_SHOP_ITEM_BUY_CONFIRMED"; // body: PlacingOptionsVo
constexpr auto CMD_SET_BUYABLE_PACKAGES = "ShopDefines::CMD_SET_BUYABLE_PACKAGES";
constexpr auto CMD_SET_EXPIRATION_TIME = "ShopDefines::CMD_SET_EXPIRATION_TIME"; // body: payment profiles
constexpr auto INFO_SPECIAL_OFFER_EXPPIRED = "ShopDefines::INFO_SPECIAL_OFFER_EXPPIRED";

// What is for sale, and what lies in the stock.
constexpr auto INFO_SHOP_LOADED = "ShopDefines::INFO_SHOP_LOADED"; // body: ShopVo
constexpr auto INFO_INVENTORY_LOADED = "ShopDefines::INFO_INVENTORY_LOADED"; // body: all InventoryItemVos
constexpr auto INFO_INVENTORY_ITEM_ADDED = "ShopDefines::INFO_INVENTORY_ITEM_ADDED"; // the same
constexpr auto INFO_INVENTORY_ITEM_REMOVED = "ShopDefines::INFO_INVENTORY_ITEM_REMOVED"; // the same
constexpr auto CMD_ADD_INVENTORY_ITEM = "ShopDefines::CMD_ADD_INVENTORY_ITEM"; // body: EventVo
constexpr auto CMD_REMOVE_INVENTORY_ITEM = "ShopDefines::CMD_REMOVE_INVENTORY_ITEM"; // body: EventVo
constexpr auto CATEGORY_DATASET_NAME_PACKAGES = "packages";
constexpr auto CATEGORY_DATASET_NAME_INVENTORY = "inventory";

constexpr QPointF ELEMENT_SIZE(480, 666);
constexpr QPointF ELEMENT_MARGINS(15, 15);

} // namespace ShopDefines
