#pragma once

/// The notifications and constants of loot, and of the action cards that are crafted from it.
namespace CraftingDefines {

constexpr auto INFO_LOOT_ITEM_CRAFTING_REQUIRED
    = "CraftingDefines::INFO_LOOT_ITEM_CRAFTING_REQUIRED"; // opens the screen
constexpr auto INFO_LOOT_ITEM_INVENTORY_UPDATED
    = "CraftingDefines::INFO_LOOT_ITEM_INVENTORY_UPDATED"; // body: the inventory
constexpr auto INFO_LOOT_ITEM_EXPIRED
    = "CraftingDefines::INFO_LOOT_ITEM_EXPIRED"; // body: the MatchVO whose gift came too late
constexpr auto INFO_ACTION_CARD_INVENTORY_UPDATED
    = "CraftingDefines::INFO_ACTION_CARD_INVENTORY_UPDATED"; // body: the stash
constexpr auto INFO_CRAFTING_STARTED = "CraftingDefines::INFO_CRAFTING_STARTED"; // body: the LootItems used
constexpr auto INFO_CRAFTING_FINISHED = "CraftingDefines::INFO_CRAFTING_FINISHED"; // with success or without

constexpr auto CMD_COLLECT_LOOT_ITEM
    = "CraftingDefines::CMD_COLLECT_LOOT_ITEM"; // body: the MatchVO that gives it
// Body: the record, or the server event of one copy.
constexpr auto CMD_ADD_LOOT_ITEM = "CraftingDefines::CMD_ADD_LOOT_ITEM";
constexpr auto CMD_REMOEVE_LOOT_ITEM = "CraftingDefines::CMD_REMOEVE_LOOT_ITEM";
constexpr auto CMD_ADD_ACTION_CARD = "CraftingDefines::CMD_ADD_ACTION_CARD";
constexpr auto CMD_REMOVE_ACTION_CARD = "CraftingDefines::CMD_REMOVE_ACTION_CARD";
// Body: CraftingNotificationVo.
constexpr auto CMD_CRAFT_LOOT_ITEMS = "CraftingDefines::CMD_CRAFT_LOOT_ITEMS";
constexpr auto CMD_CRAFT_LOOT_ITEMS_WITH_PREMIUM = "CraftingDefines::CMD_CRAFT_LOOT_ITEMS_WITH_PREMIUM";

constexpr auto ACTIONCARD_TYPE_COMMON = "match_common";
constexpr auto ACTIONCARD_TYPE_CHANCE = "match_chance";

constexpr unsigned LOOTITEMS_PER_ACTIONCARD = 4; // that a card has room to show

constexpr int ACTIONCARD_COLOR_BRONZE = 0;
constexpr int ACTIONCARD_COLOR_SILVER = 1;
constexpr int ACTIONCARD_COLOR_GOLD = 2;

// The highest rareness of each class; the lower, the rarer.
constexpr unsigned LOOTITEM_RARENESS_BRONZE = 50;
constexpr unsigned LOOTITEM_RARENESS_SILVER = 5;
constexpr unsigned LOOTITEM_RARENESS_GOLD = 2;

} // namespace CraftingDefines
