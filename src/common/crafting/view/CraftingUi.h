/*
 * Declares the crafting view, which the mediator fills through setters and listens to through
 * signals. The signals for closing, help and the tutorial belong to the header and are passed on,
 * while the other two are dispatched by the view itself. The order of the fields matters here,
 * because the constructor builds later ones with the help of earlier ones.
 */
#pragma once

#include "common/crafting/view/ActionCardRenderer.h"
#include "common/crafting/view/LootItemRenderer.h"
#include "common/ui/components/PopupHeaderUi.h"
#include "modules/team/view/ui/OptionListUi.h"

/// The workshop: the player's loot by rareness, all action cards, and what the selected one is made of.
class CraftingUi : public Object {
public:
    CraftingUi(const InventoryActionCardRenderer::Count& getActionCardInventoryCount,
        const InventoryActionCardRenderer::IsAvailable& isLootItemAvaileble,
        const LootInventoryItemRenderer::IsRequired& isLootItemRequired);

    Signal<> craftSignal;
    Signal<Ref<InventoryActionCardVo>> actionCardChangedSignal;
    PopupHeaderUi::ClickSignal& closeSignal() const { return m_header->closeSignal(); }
    PopupHeaderUi::ClickSignal& helpSignal() const { return m_header->helpSignal(); }
    // The header hands out a pointer here, which must not be null. The constructor turns the
    // tutorial button on before anyone can ask for its signal.
    PopupHeaderUi::ClickSignal& repeatTutorialSignal() const { return *m_header->repeatTutorialSignal(); }

    /// Lists of LootInventoryItemVos, ActionCardVos, InventoryActionCardVos and LootItemSlotVos.
    void setLootItemInventory(const Value& inventory);
    void setActionCards(const Value& cards, const Value& stash);
    void setActionCardInventory(const Value& stash);
    void setLootItemSlots(const Value& recipe) { m_recipe->setData(recipe); }

    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);
    void enable() { m_clip->setPointerChildren(true); }
    // Stops pointer input for everything inside the clip, the header's buttons included, until
    // enable is called.
    void disable() { m_clip->setPointerChildren(false); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    Ref<ListUi> makeLootList(
        const QString& metal, const QString& label, const LootInventoryItemRenderer::IsRequired& isRequired);
    Ref<OptionListUi> makeCarousel(const ListUi::Factory& card);

    // Members are constructed in the order of these lines. makeLootList needs m_clip and
    // m_widgets, and makeCarousel needs m_clickSound too, so these three must stay above the lists
    // and the carousel.
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_clickSound;
    const Ref<PopupHeaderUi> m_header;
    const std::array<Ref<ListUi>, 3> m_loot; // bronze, silver, gold
    const Ref<OptionListUi> m_cards;
    const Ref<ListUi> m_recipe;
    const Ref<Button> m_craft;
    // Kept so that setActionCardInventory can rebuild the carousel when just the player's stock is
    // new.
    Value m_catalogue;
};
