/*
 * Declares the mediator between the crafting view and the game's data. Its private methods are
 * handlers of notifications and signals or steps that these share, and the three const queries at
 * the end serve as callbacks for the view.
 */
#pragma once

#include "common/crafting/model/vo/ActionCardVo.h"
#include "modules/popups/view/DialogMediator.h"

class CraftingUi;

/// The workshop, where the player crafts action cards from loot and buys what is missing.
class CraftingPopupMediator : public DialogMediator {
public:
    static constexpr auto NAME = "CraftingPopupMediator";

    CraftingPopupMediator();

protected:
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void show();
    void showLoot();
    void showInventory() const;
    void showCards() const;
    void showRecipe();
    void onActionCardChange(const Ref<InventoryActionCardVo>& entry);
    void onCraft();
    void offerMissing(const Ref<CraftingNotificationVo>& order, const Ref<LootItems>& missing) const;
    void craftingStarted();
    void craftingFinished();

    int getActionCardInventoryCount(const Ref<InventoryActionCardVo>& entry) const;
    bool isLootItemAvaileble(const Ref<LootItemVo>& item, int needed) const;
    bool isLootItemRequired(const Ref<LootItemVo>& item) const;

    const Ref<CraftingUi> m_ui;
    // Null while no card is selected; onCraft then does nothing and no loot is marked as required.
    Ref<ActionCardVo> m_card; // the selected one
    const Ref<List<Ref<LootItemSlotVo>>> m_slots = make<List<Ref<LootItemSlotVo>>>(); // its recipe
    // True from craftingStarted to craftingFinished; meanwhile showLoot updates the inventory
    // alone.
    bool m_isCrafting = false;
};
