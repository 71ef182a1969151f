/*
 * Loads the catalogue of action cards, works out what loot a card still lacks and what that costs,
 * and sends the order to craft it. The loot catalogue must be there before the cards are mapped,
 * since their recipes are resolved through LootItemProxy. A craft is framed by a started and a
 * finished message, and the finished one is sent after a failure too.
 */
#include "common/crafting/model/ActionCardProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/crafting/CraftingDefines.h"
#include "common/crafting/model/LootItemInventoryProxy.h"
#include "common/crafting/model/LootItemProxy.h"
#include "common/crafting/model/mapper/CraftingMappers.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "data/mapper/MappingUtil.h"
#include "modules/popups/Messages.h"
#include "runtime/locale/Texts.h"
#include "utils/list/Lists.h"

void ActionCardProxy::loadAllActionCards()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_ALL_ACTIONCARDS),
        Handler(this, &ActionCardProxy::setActionCards));
}

void ActionCardProxy::setActionCards(const Ref<ResponseVo>& response)
{
    using namespace CraftingDefines;
    ActioncardMapper mapper(find<LootItemProxy>());
    m_byId.clear();
    // Has to exist before the loop, because getActionCardById gives none while there is no list.
    m_all = make<Cards>();
    for (const Value& source : elements(response->data)) {
        const auto card = getActionCardById(readMember(source, "id").to<QString>());
        if (!card)
            continue;
        mapper.mapData(card, source);
        // A new card starts at -1, so its colour comes from the success factor: 90 is gold, 89 and
        // 51 are silver, 50 is bronze.
        if (card->color < 0)
            card->color = card->successFactor >= 90 ? ACTIONCARD_COLOR_GOLD
                : card->successFactor > 50          ? ACTIONCARD_COLOR_SILVER
                                                    : ACTIONCARD_COLOR_BRONZE;
        m_all->add(card);
    }
}

Ref<ActionCardVo> ActionCardProxy::getActionCardById(const QString& id)
{
    if (id.isEmpty() || !m_all)
        return {};
    // An unknown id gets a blank card that is remembered, so that later calls return the same
    // object. It stays out of m_all, which is how getActionCardsByIds tells it from a real one.
    auto& card = m_byId[id];
    if (!card)
        card = make<ActionCardVo>(id);
    return card;
}

Ref<ActionCardProxy::Cards> ActionCardProxy::getActionCardsByIds(const Value& ids) const
{
    const auto cards = make<Cards>();
    for (const QString& id : MappingUtil::parseTexts(ids))
        if (const auto card = m_byId.value(id); card && m_all->contains(card))
            cards->add(card);
    return cards;
}

Ref<LootItems> ActionCardProxy::getMissingLootItmes(
    const Ref<LootItems>& owned, const Ref<ActionCardVo>& card) const
{
    // Works on a list of its own, from which each match takes one copy. A recipe of A, A, B with A
    // and B owned finds the first A, misses the second and finds B.
    LootItems left(owned->items);
    const auto missing = make<LootItems>();
    for (const auto& item : *card->requiredLootItems)
        if (!left.remove(item))
            missing->add(item);
    return missing->isEmpty() ? Ref<LootItems>() : missing;
}

Ref<RequirementVo> ActionCardProxy::getRequirements(
    const Ref<LootItems>& missing, const Ref<ActionCardVo>&, const Ref<UserDataVO>& user) const
{
    if (!missing)
        return {};
    const auto price = make<RequirementVo>();
    for (const auto& item : *missing) {
        // A recipe has an empty entry for loot that the catalogue doesn't know; it adds nothing to
        // the price.
        if (!item)
            continue;
        price->standardMoney += item->standardMoney;
        price->premiumMoney += item->premiumMoney;
    }
    // Only the shortfall is converted: a price of 500 against 300 owned turns 200 into premium
    // money.
    if (const double lacking = price->standardMoney - user->standardMoney; lacking > 0) {
        price->premiumMoney += find<PortalConfigurationProxy>()->calculatePremiumMoneyForStandard(lacking);
        price->standardMoney = 0;
    }
    return price;
}

void ActionCardProxy::craftActionCard(
    const Ref<LootItems>& lootItems, const Ref<ActionCardVo>& card, int withPremiumMoney)
{
    double price = 0;
    for (const auto& item : elements<LootItemVo>(getMissingLootItmes(lootItems, card)))
        price += item->standardMoney;
    send(CraftingDefines::INFO_CRAFTING_STARTED, lootItems);
    // The loot travels with the request so that craftFailed can hand it back. Nothing is taken
    // from the inventory here, so the caller must have removed these items already, or a failure
    // would add them twice.
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::CRAFT_ACTIONCARD,
            make<Dict>(Dict { { "lootItems", joinValues(lootItems, "id") }, { "actionCard", card->id },
                { "withPremiumMoney", withPremiumMoney } }),
            RequestOptions { .standardMoney = price }),
        Handler(this, &ActionCardProxy::crafted), Handler(this, &ActionCardProxy::craftFailed),
        { lootItems });
}

void ActionCardProxy::crafted() { send(CraftingDefines::INFO_CRAFTING_FINISHED); }

void ActionCardProxy::craftFailed(const Ref<ResponseVo>&, const Ref<LootItems>& lootItems)
{
    for (const auto& item : *lootItems)
        find<LootItemInventoryProxy>()->addLootItem(item);
    send(CraftingDefines::INFO_CRAFTING_FINISHED);
    tellPlayer(*this, _("The action card could not be crafted. You have got your items back."));
}
