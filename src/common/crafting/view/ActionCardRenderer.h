#pragma once

#include "common/crafting/model/vo/ActionCardVo.h"
#include "runtime/clip/Clip.h"
#include "ui/components/WidgetRenderer.h"

/// Shows an action card, an `ActionCardVo`, on a clip `ActionCard`.
class ActionCardRenderer : public WidgetRenderer, public ISelectable {
public:
    /// A selectable one is grey and can't be touched while it isn't selected.
    explicit ActionCardRenderer(const Ref<Clip>& clip = {}, bool selectable = true, double scale = 1);

    void setSelected(bool selected) override;

protected:
    void render(const Value& card) override;

private:
    void placeName() const;

    const Ref<Clip> m_clip;
    const bool m_selectable;
    const Ref<AbstractRenderer> m_picture;
};

/// Shows how many of a card a player owns, an `InventoryActionCardVo`, as a stack of cards.
class InventoryActionCardRenderer : public WidgetRenderer, public ISelectable {
public:
    using Count = std::function<int(const Ref<InventoryActionCardVo>&)>;
    /// Whether the player has so many of that loot.
    using IsAvailable = std::function<bool(const Ref<LootItemVo>&, int needed)>;
    /// The label of the loot's frame; null for none.
    using Rareness = std::function<QString(const Ref<LootItemVo>&)>;

    /// Without a function the entry's own count is shown, and no loot. A card in full-screen views has their
    /// scale.
    explicit InventoryActionCardRenderer(const Count& countInventory,
        const IsAvailable& isLootitemAvailable = {}, const Rareness& getLootItemRareness = {},
        bool selectable = true, bool fullscreen = false);

    void setSelected(bool selected) override;

protected:
    void render(const Value& entry) override;

private:
    void showCount(int count) const;
    void showLoot(const ActionCardVo& card) const;

    const Count m_countInventory;
    const IsAvailable m_isLootitemAvailable;
    const Rareness m_getLootItemRareness;
    const bool m_fullscreen;
    const Ref<Clip> m_clip;
    const Ref<ActionCardRenderer> m_card;
};

/// Shows a place for a card, an `ActionCardSlotVo`, with the card that lies in it.
class ActionCardSlotRenderer : public WidgetRenderer {
public:
    /// The transform's own place doesn't count.
    explicit ActionCardSlotRenderer(double scale = 1, const std::optional<QTransform>& transform = {});

protected:
    void render(const Value& slot) override;

private:
    const Ref<Clip> m_empty;
    const Ref<ActionCardRenderer> m_card;
};
