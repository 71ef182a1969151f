/*
 * Defines how the four records of loot and cards describe themselves: each passes on its own
 * declared fields.
 */
#include "common/crafting/model/vo/ActionCardVo.h"

void LootItemVo::describe(Description& d) { d.fields<LootItemVo>(); }
void LootInventoryItemVo::describe(Description& d) { d.fields<LootInventoryItemVo>(); }
void ActionCardVo::describe(Description& d) { d.fields<ActionCardVo>(); }
void InventoryActionCardVo::describe(Description& d) { d.fields<InventoryActionCardVo>(); }
