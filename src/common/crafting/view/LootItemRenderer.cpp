/*
 * Draws loot in three ways on the same kind of clip, LootItem. The plain renderer picks the frame
 * by rareness and loads the picture, and it hides the amount and the tick. The other two contain a
 * plain one and switch on what they need: the inventory renderer the amount and a green ground,
 * the slot renderer the tick.
 */
#include "common/crafting/view/LootItemRenderer.h"

#include "common/crafting/CraftingDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/display/Filters.h"
#include "ui/images/ImageRenderer.h"

using namespace CraftingDefines;

namespace {

constexpr double PICTURE = 50;
constexpr double MARGIN = 3; // of what is required
constexpr double GROUND = 55;
constexpr double CORNER = 25;
constexpr uint32_t GREEN = 0x009900;
constexpr double SLOT_SCALE = 0.7;

// Works just for renderers whose display object is a Clip. LootInventoryItemRenderer sits on a
// plain Container, so it has to pass its inner m_item and not itself.
Clip& clipOf(const IRenderer& renderer) { return *renderer.displayObject().as<Clip>(); }

void showAmount(const Clip& clip, bool isShown)
{
    clip.need<Node>("amountBG")->setVisible(isShown);
    clip.need<Node>("amount")->setVisible(isShown);
}

} // namespace

// Without a clip the renderer makes its own. m_clip is therefore read back from displayObject and
// not from the argument, which may be null.
LootItemRenderer::LootItemRenderer(const Ref<Clip>& clip, double scale)
    : WidgetRenderer(clip ? clip : ClipLibrary::shared().make("LootItem"))
    , m_clip(displayObject().as<Clip>())
    , m_picture(m_widgets.add<ImageRenderer>(
          "inventoryImageUrl", m_clip->need<Container>("lootImage"), QPointF(PICTURE, PICTURE), 1, true))
{
    if (scale != 1)
        m_clip->setScale(scale);
    showAmount(*m_clip, false);
    m_clip->need("iconMc")->setVisible(false);
    m_clip->setCached(true);
}

void LootItemRenderer::render(const Value& data)
{
    const auto item = data.as<LootItemVo>();
    // Tests the rarest class first, as lower numbers are rarer; whatever is above the silver limit
    // counts as common. Null loot leaves the frame alone and just empties the data of the picture.
    if (item)
        m_clip->goToAndStop(item->rareness <= int(LOOTITEM_RARENESS_GOLD) ? "superrare"
                : item->rareness <= int(LOOTITEM_RARENESS_SILVER)         ? "rare"
                                                                          : "common");
    m_picture->setData(item);
}

LootInventoryItemRenderer::LootInventoryItemRenderer(const IsRequired& isLootItemRequired)
    : WidgetRenderer(make<Container>())
    , m_isRequired(isLootItemRequired)
    , m_item(m_widgets.add<LootItemRenderer>())
{
    const auto place = displayObject().as<Container>();
    // Added before the item so that the green lies beneath it; the item's offset of 3 leaves a
    // green edge at the top and the left.
    place->add(m_ground);
    place->add(m_item->displayObject());
    m_item->displayObject()->setPosition(MARGIN, MARGIN);
    showAmount(clipOf(*m_item), true);
    // Drawn once; render just shows or hides it.
    m_ground->canvas().fill(GREEN).roundedRectangle({ 0, 0, GROUND, GROUND }, CORNER / 2, CORNER / 2);
}

void LootInventoryItemRenderer::render(const Value& data)
{
    const auto entry = data.as<LootInventoryItemVo>();
    m_item->setData(entry ? entry->lootItem : Ref<LootItemVo>());
    clipOf(*m_item).write("amount", QString::number(entry ? entry->count : 0));
    // The check of the entry comes first, so the callback isn't asked about a missing one.
    m_ground->setVisible(entry && m_isRequired(entry->lootItem));
}

LootItemSlotRenderer::LootItemSlotRenderer()
    : WidgetRenderer(ClipLibrary::shared().make("LootItem"))
    , m_item(m_widgets.add<LootItemRenderer>(displayObject().as<Clip>(), SLOT_SCALE))
{
    clipOf(*this).need("iconMc")->goToAndStop("check_item");
}

void LootItemSlotRenderer::render(const Value& data)
{
    const auto slot = data.as<LootItemSlotVo>();
    const bool isUsed = slot && slot->isUsed;
    Clip& clip = clipOf(*this);
    m_item->setData(slot ? slot->lootItem : Ref<LootItemVo>());
    clip.need("iconMc")->setVisible(isUsed);
    clip.need<Node>("lootImage")->setAlpha(isUsed ? 1 : 0.5);
    // The empty list matters as much as the filter: it takes the grey off again when a slot that
    // was missing becomes used. A null slot is drawn like a missing copy.
    clip.setFilters(isUsed ? std::vector<Ref<Filter>>()
                           : std::vector<Ref<Filter>> { make<ColorMatrixFilter>(ColorMatrix::grey()) });
}
