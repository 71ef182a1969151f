/*
 * Chooses by kind which fields of a record make up its line in the console's lists. People, teams,
 * tournaments, purchases and invitations are named from the record alone. Items, action cards and
 * loot hold just an id, which is looked up in the game's own catalogues through the core.
 */
#include "modules/admin/view/CheatObjectFormatter.h"

#include "common/crafting/model/ActionCardProxy.h"
#include "common/crafting/model/LootItemProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "modules/admin/CheatDefines.h"
#include "modules/gui/NumberFormatter.h"

using namespace CheatDefines;

namespace {

/// Those that the entry has.
QString join(const Dict& entry, std::initializer_list<const char*> keys)
{
    // Missing parts are left out before joining, so a user without a middle name reads "Ann Lee"
    // with one blank, not two.
    QStringList parts;
    for (const auto key : keys)
        if (const auto part = entry.get<QString>(key); !part.isEmpty())
            parts << part;
    return parts.join(' ');
}

} // namespace

QString CheatObjectFormatter::format(const QString& kind, const Dict& entry) const
{
    if (kind == MODULE_USER)
        return join(entry, { "first_name", "middle_name", "last_name" });
    if (kind == MODULE_PLAYER)
        return join(entry, { "firstname", "lastname" });
    if (kind == MODULE_TOURNAMENT)
        return join(entry, { "id", "start_time" });
    if (kind == MODULE_TEAM)
        return entry.get<QString>("name");
    if (kind == MODULE_ITEM)
        return formatItems(entry);
    if (kind == MODULE_ACTION_CARD)
        return formatActionCards(entry);
    if (kind == MODULE_LOOT)
        return formatLootItems(entry);
    if (kind == MODULE_PAYMENT) {
        // The rows come from `PaymentCheatProxy`, which leaves the amount out when the backend has
        // no record of the purchase. The part before the colons is then empty, rather than a 0
        // that would look like an amount.
        const Value amount = entry.get("premium_amount");
        return (amount ? NumberFormatter().format(amount.to<double>()) : QString())
            + " :: " + entry.get<QString>("timestamp");
    }
    if (kind == MODULE_INVITATION)
        return entry.get<QString>("inviting_user_id") + " -> " + entry.get<QString>("invited_user_id");
    // Kinds without a rule of their own go by their id.
    return entry.get<QString>("id");
}

QString CheatObjectFormatter::formatItems(const Dict& item) const
{
    const auto id = item.get<QString>("item_id");
    // The core is held weakly and tested on each call. Without core, catalogue or a known item,
    // the bare id is shown.
    const auto catalogue = m_core ? m_core->proxy<ItemProxy>() : Ref<ItemProxy>();
    const auto kind = catalogue ? catalogue->getItemById(id) : Ref<GameItemVO>();
    return kind ? kind->name : id;
}

QString CheatObjectFormatter::formatActionCards(const Dict& card) const
{
    const auto id = card.get<QString>("action_card_id");
    const auto cards = m_core ? m_core->proxy<ActionCardProxy>() : Ref<ActionCardProxy>();
    const auto known = cards ? cards->getActionCardById(id) : Ref<ActionCardVo>();
    // A card that is known but has no name also falls back to its id.
    return known && !known->name.isEmpty() ? known->name : id;
}

QString CheatObjectFormatter::formatLootItems(const Dict& loot) const
{
    const auto items = m_core ? m_core->proxy<LootItemProxy>() : Ref<LootItemProxy>();
    const auto known = items ? items->getLootItemById(loot.get<QString>("loot_item_id")) : Ref<LootItemVo>();
    // Unlike the other two lookups, this one doesn't fall back to the id.
    return known ? known->name : "undefined";
}
