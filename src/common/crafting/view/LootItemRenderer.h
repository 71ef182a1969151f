#pragma once

#include "common/crafting/model/vo/LootItemVo.h"
#include "runtime/clip/Clip.h"
#include "runtime/display/Sprite.h"
#include "ui/components/AbstractRenderer.h"
#include "ui/components/Widgets.h"

/// Shows loot, a `LootItemVo`, on a clip `LootItem`.
class LootItemRenderer : public AbstractRenderer {
public:
    explicit LootItemRenderer(const Ref<Clip>& clip = {}, double scale = 1);

protected:
    void render(const Value& item) override;

private:
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<AbstractRenderer> m_picture;
};

/// Shows how many of it a player owns, a `LootInventoryItemVo`. What the selected card needs lies on green.
class LootInventoryItemRenderer : public AbstractRenderer {
public:
    using IsRequired = std::function<bool(const Ref<LootItemVo>&)>;

    explicit LootInventoryItemRenderer(const IsRequired& isLootItemRequired);

protected:
    void render(const Value& entry) override;

private:
    const IsRequired m_isRequired;
    const Ref<Shape> m_ground = make<Shape>();
    Widgets m_widgets;
    const Ref<LootItemRenderer> m_item;
};

/// Shows a place in a recipe, a `LootItemSlotVo`: ticked, or grey if that copy is missing.
class LootItemSlotRenderer : public AbstractRenderer {
public:
    LootItemSlotRenderer();

protected:
    void render(const Value& slot) override;

private:
    Widgets m_widgets;
    const Ref<LootItemRenderer> m_item;
};
