/*
 * Connects the crafting popup's view with the proxies that hold loot, action cards and the
 * player's money. Notifications and the view's signals lead into the show methods, which fetch
 * fresh data and hand it to m_ui. A selection sets m_card, from which showRecipe builds m_slots,
 * one slot for each copy of loot that the card needs. onCraft makes its order from those slots, so
 * they have to be rebuilt whenever the card or the loot changes. Between the start and the finish
 * of crafting, m_isCrafting holds back the redrawing of cards and recipe that new loot would
 * cause.
 */
#include "common/crafting/view/CraftingPopupMediator.h"

#include "common/crafting/CraftingDefines.h"
#include "common/crafting/model/ActionCardInventoryProxy.h"
#include "common/crafting/model/ActionCardProxy.h"
#include "common/crafting/model/LootItemInventoryProxy.h"
#include "common/crafting/view/CraftingUi.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/main/util/StringUtils.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/shop/PremiumOffer.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tutorial/FAQDefines.h"
#include "modules/tutorial/TutorialDefines.h"
#include "runtime/locale/Texts.h"

using namespace CraftingDefines;

// The three callbacks let the view ask about stock and needs while it draws. They read proxies and
// m_card, and m_card is constructed after m_ui, so the view must not call them from its own
// constructor.
CraftingPopupMediator::CraftingPopupMediator()
    : DialogMediator(NAME)
    , m_ui(make<CraftingUi>([this](const auto& entry) { return getActionCardInventoryCount(entry); },
          [this](const auto& item, int needed) { return isLootItemAvaileble(item, needed); },
          [this](const auto& item) { return isLootItemRequired(item); }))
{
    hear(INFO_LOOT_ITEM_CRAFTING_REQUIRED, { this, &CraftingPopupMediator::show });
    hear(INFO_LOOT_ITEM_INVENTORY_UPDATED, { this, &CraftingPopupMediator::showLoot });
    hear(INFO_ACTION_CARD_INVENTORY_UPDATED, { this, &CraftingPopupMediator::showCards });
    hear(INFO_CRAFTING_STARTED, { this, &CraftingPopupMediator::craftingStarted });
    hear(INFO_CRAFTING_FINISHED, { this, &CraftingPopupMediator::craftingFinished });
    hear(PopupDefines::INFO_GPU_POPUP_OPENED, { this, &CraftingPopupMediator::close });
    m_ui->closeSignal().add(this, [this] { close(); });
    m_ui->helpSignal().add(this, [this] { send(FAQDefines::INFO_FAQ_POPUP_REQUESTED); });
    m_ui->repeatTutorialSignal().add(this, [this] { send(TutorialDefines::INFO_CRAFTING_REPEAT_TUTORIAL); });
    m_ui->craftSignal.add(this, &CraftingPopupMediator::onCraft);
    m_ui->actionCardChangedSignal.add(this, &CraftingPopupMediator::onActionCardChange);
}

void CraftingPopupMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_ui->setSounds(click, close);
}

void CraftingPopupMediator::show()
{
    // A request while the popup is open just refreshes what it shows.
    if (!isOpen())
        open(m_ui->displayObject(), PopupDefines::FULLSCREEN);
    m_ui->setNpc(npc("trainer"));
    showLoot();
}

void CraftingPopupMediator::showLoot()
{
    showInventory();
    if (m_isCrafting)
        return; // what has left the inventory is still in the recipe
    showCards();
    showRecipe();
}

void CraftingPopupMediator::showInventory() const
{
    m_ui->setLootItemInventory(find<LootItemInventoryProxy>()->getLootInventory());
}

void CraftingPopupMediator::showCards() const
{
    m_ui->setActionCards(find<ActionCardProxy>()->getAllActionCards(),
        find<ActionCardInventoryProxy>()->getActionCardInventory());
}

void CraftingPopupMediator::showRecipe()
{
    // The same list object is emptied, refilled and handed to the view again. Without a card the
    // recipe is an empty list, which clears the slots on screen.
    m_slots->items.clear();
    const auto recipe = m_card ? m_card->requiredLootItems : make<LootItems>();
    for (const auto& item : *recipe) {
        const auto slot = make<LootItemSlotVo>();
        slot->lootItem = item;
        const auto isSame = [&](const auto& other) { return other->lootItem == item; };
        // The count covers the slots added so far, so this copy has to be added after it. If a
        // recipe lists an item three times and the player owns two, the slots ask for 1, 2 and 3
        // copies: the first two are used, the third is not.
        slot->isUsed = isLootItemAvaileble(item, 1 + int(std::ranges::count_if(*m_slots, isSame)));
        m_slots->add(slot);
    }
    m_ui->setLootItemSlots(m_slots);
}

void CraftingPopupMediator::onActionCardChange(const Ref<InventoryActionCardVo>& entry)
{
    // A null entry means that no card is selected. m_card has to change first, because showRecipe
    // reads it directly and the view reads it through isLootItemRequired.
    m_card = entry ? entry->actionCard : Ref<ActionCardVo>();
    showRecipe();
    showInventory(); // with marks on what the card needs
}

void CraftingPopupMediator::onCraft()
{
    if (!m_card)
        return;
    const auto order = make<CraftingNotificationVo>();
    order->actionCard = m_card;
    // Puts just the copies that the player owns into the order. With two of three copies owned,
    // the order holds two and the third is left for getMissingLootItmes to find.
    for (const auto& slot : *m_slots)
        if (slot->isUsed)
            order->lootItems->add(slot->lootItem);
    // A null result means that the order is complete and can be sent without asking the player.
    if (const auto missing = find<ActionCardProxy>()->getMissingLootItmes(order->lootItems, m_card))
        offerMissing(order, missing);
    else
        send(CMD_CRAFT_LOOT_ITEMS, order);
}

void CraftingPopupMediator::offerMissing(
    const Ref<CraftingNotificationVo>& order, const Ref<LootItems>& missing) const
{
    const auto purse = find<UserDataProxy>()->purse();
    const auto price = find<ActionCardProxy>()->getRequirements(missing, m_card, purse);
    // Changes the caller's order, so that the command carries the same price as the question
    // shows.
    order->withPremiumMoney = price->premiumMoney;
    QStringList names;
    // Loot without a name is left out of the text, but it still counts in the price, which was
    // worked out from the whole list.
    for (const auto& item : *missing)
        if (item && !item->name.isEmpty())
            names << item->name;

    const auto question = make<ConfirmationPopupVo>();
    question->npc = "trainer";
    question->message = StringUtils::replace(
        _("craft %1$s for %2$s"), { names.join(", "), formatRequirements(*price, false, true) });
    offerForPremium(
        *question, price->premiumMoney, purse->premiumMoney, CMD_CRAFT_LOOT_ITEMS_WITH_PREMIUM, order);
    question->abortNotification = INFO_LOOT_ITEM_INVENTORY_UPDATED; // other loot, another price
    question->abortData = find<LootItemInventoryProxy>()->getLootInventory();
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

void CraftingPopupMediator::craftingStarted()
{
    m_isCrafting = true;
    m_ui->disable();
}

void CraftingPopupMediator::craftingFinished()
{
    // Has to be cleared before showLoot, which would otherwise return early and leave the recipe
    // as it was before crafting.
    m_isCrafting = false;
    m_ui->enable();
    showLoot();
}

/// Copies that aren't set for a match yet.
int CraftingPopupMediator::getActionCardInventoryCount(const Ref<InventoryActionCardVo>& entry) const
{
    const auto schedule = find<MatchScheduleProxy>();
    const auto teams = find<TeamProxy>();
    // If the schedule or the team isn't there yet, a null list goes in place of the team's next
    // matches.
    return find<ActionCardInventoryProxy>()->getInventoryAmount(
        entry, schedule && teams ? schedule->getNextMatchesByTeam(teams->myTeam()) : Ref<Matches>());
}

bool CraftingPopupMediator::isLootItemAvaileble(const Ref<LootItemVo>& item, int needed) const
{
    // The number needed is a total over the recipe so far, not one per slot, so it is compared
    // with the whole stock.
    return find<LootItemInventoryProxy>()->getInventoryCount(item) >= needed;
}

bool CraftingPopupMediator::isLootItemRequired(const Ref<LootItemVo>& item) const
{
    return m_card && m_card->requiredLootItems->contains(item);
}
