#pragma once

#include "common/crafting/model/vo/LootItemVo.h"
#include "runtime/clip/Clip.h"
#include "runtime/display/Sprite.h"
#include "ui/components/WidgetRenderer.h"

/// Shows loot, a `LootItemVo`, on a clip `LootItem`.
class LootItemRenderer : public WidgetRenderer {
public:
    explicit LootItemRenderer(const Ref<Clip>& clip = {}, double scale = 1);

protected:
    void render(const Value& item) override;

private:
    const Ref<Clip> m_clip;
    const Ref<AbstractRenderer> m_picture;
};

/// Shows how many of it a player owns, a `LootInventoryItemVo`. What the selected card needs lies on green.
class LootInventoryItemRenderer : public WidgetRenderer {
public:
    using IsRequired = std::function<bool(const Ref<LootItemVo>&)>;

    explicit LootInventoryItemRenderer(const IsRequired& isLootItemRequired);

protected:
    void render(const Value& entry) override;

private:
    const IsRequired m_isRequired;
    const Ref<Shape> m_ground = make<Shape>();
    const Ref<LootItemRenderer> m_item;
};

/// Shows a place in a recipe, a `LootItemSlotVo`: ticked, or grey if that copy is missing.
class LootItemSlotRenderer : public WidgetRenderer {
public:
    LootItemSlotRenderer();

protected:
    void render(const Value& slot) override;

private:
    const Ref<LootItemRenderer> m_item;
};
