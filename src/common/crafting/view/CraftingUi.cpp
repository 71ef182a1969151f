/*
 * Builds the crafting view on the clip CraftingPopup and fills it with data. Loot is split by
 * rareness into three scrolling lists, the cards go into a carousel, and the recipe of the
 * selected card has a row of its own. Data comes in through the setters, while clicks and
 * selections go out as signals, so the view decides nothing about crafting itself. What a renderer
 * needs to know about stock it asks through the callbacks given to the constructor.
 */
#include "common/crafting/view/CraftingUi.h"

#include "common/crafting/CraftingDefines.h"
#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/components/VScrollBarUi.h"
#include "ui/components/layout/Grids.h"
#include "ui/components/layout/Rows.h"

using namespace CraftingDefines;

namespace {

/// The class of loot, as its drawings call it; null for loot outside all classes.
QString getLootItemRareness(const Ref<LootItemVo>& item)
{
    // Lower numbers are rarer, and the first limit that isn't exceeded wins, so the limits must
    // stay in rising order. A rareness just above the gold limit fails the first test and gives
    // "rare" if it is within the silver one. Zero, negative numbers and anything above the bronze
    // limit belong to no class.
    if (item && item->rareness > 0)
        for (const auto& [most, name] : { std::pair { LOOTITEM_RARENESS_GOLD, "superrare" },
                 { LOOTITEM_RARENESS_SILVER, "rare" }, { LOOTITEM_RARENESS_BRONZE, "common" } })
            if (item->rareness <= int(most))
                return name;
    return {};
}

} // namespace

CraftingUi::CraftingUi(const InventoryActionCardRenderer::Count& getActionCardInventoryCount,
    const InventoryActionCardRenderer::IsAvailable& isLootItemAvaileble,
    const LootInventoryItemRenderer::IsRequired& isLootItemRequired)
    : m_clip(ClipLibrary::shared().make("CraftingPopup"))
    , m_clickSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("bg.header"), _("Action Cards Headline"),
          _("Combine your selected items and craft Action Cards for your matches"),
          PopupHeaderOptions { .hasHelp = true, .fillsScreen = true }))
    , m_loot {
        makeLootList("Bronze", _("Your Items Bronze"), isLootItemRequired),
        makeLootList("Silver", _("Your Items Silver"), isLootItemRequired),
        makeLootList("Gold", _("Your Items Gold"), isLootItemRequired),
    }
    , m_cards(makeCarousel([=] {
        // The factory outlives the constructor's arguments, so it captures copies of the callbacks
        // and not references to them.
        return make<InventoryActionCardRenderer>(
            getActionCardInventoryCount, isLootItemAvaileble, getLootItemRareness, false, true);
    }))
    , m_recipe(m_widgets.add<ListUi>(m_clip->need<Container>("requiredLoot"), make<LootItemSlotRenderer>,
          make<HLayout>(25, 15), -1, -1, false))
    , m_craft(m_widgets.add<Button>(m_clip->need("btnCraft"), _("Create"), m_clickSound))
{
    m_clip->setCached(true);
    m_header->showRepeatTutorialButton(true);
    m_craft->clickSignal.add(this, [this] { craftSignal.dispatch(); });
    m_cards->selectionSignal.add(this,
        [this](const Value& entry) { actionCardChangedSignal.dispatch(entry.as<InventoryActionCardVo>()); });
}

Ref<ListUi> CraftingUi::makeLootList(
    const QString& metal, const QString& label, const LootInventoryItemRenderer::IsRequired& isRequired)
{
    constexpr double WIDTH = 240, HEIGHT = 166, BAR_HEIGHT = 160;
    // The metal's name leads to three parts of the clip: "Silver" gives labelSilver, silverLoot
    // and lootScrollbarSilver. Renaming a part in the drawing breaks this.
    m_clip->write("label" + metal, label);
    // The list's factory keeps its own copy of isRequired, as it makes renderers after this method
    // has returned.
    const auto list = m_widgets.add<ListUi>(
        m_clip->need<Container>(metal.toLower() + "Loot"),
        [isRequired] { return make<LootInventoryItemRenderer>(isRequired); },
        make<HGridLayout>(4, QPointF(56, 54), QPointF(6, 2)), WIDTH, HEIGHT);
    m_widgets.add<VScrollBarUi>(m_clip->need("lootScrollbar" + metal), BAR_HEIGHT, true, true)->scroll(list);
    return list;
}

Ref<OptionListUi> CraftingUi::makeCarousel(const ListUi::Factory& card)
{
    constexpr OptionListUi::Ring RING {
        .size = { 760, 224 }, .option = { 150, 200 }, .margin = 30, .others = { .scaleX = 0.8, .scaleY = 0.8 }
    };
    return m_widgets.add<OptionListUi>(m_clip, card, RING, m_clickSound);
}

void CraftingUi::setLootItemInventory(const Value& inventory)
{
    // Must stand in the same order as m_loot, since one index is used for both: common is bronze,
    // rare is silver, superrare is gold.
    const QString classes[] { "common", "rare", "superrare" };
    for (size_t i = 0; i < m_loot.size(); ++i) {
        const auto shown = make<List<Ref<LootInventoryItemVo>>>();
        // Goes through the inventory once per list. Entries with a count of zero and loot without
        // a class match no list and stay hidden.
        for (const auto& entry : elements<LootInventoryItemVo>(inventory))
            if (entry->count > 0 && getLootItemRareness(entry->lootItem) == classes[i])
                shown->add(entry);
        m_loot[i]->setData(shown);
    }
}

void CraftingUi::setActionCards(const Value& cards, const Value& stash)
{
    // Has to be kept before the next call, which builds its entries from the catalogue.
    m_catalogue = cards;
    setActionCardInventory(stash);
}

/// Cards that the player doesn't have are shown too.
void CraftingUi::setActionCardInventory(const Value& stash)
{
    const auto owned = elements<InventoryActionCardVo>(stash);
    const auto entries = make<List<Ref<InventoryActionCardVo>>>();
    // The catalogue sets the order and the length of the carousel. With cards A and B of which the
    // player owns B, it gets a new entry for A and then the player's own entry for B. An owned
    // card that isn't in the catalogue doesn't appear.
    for (const auto& card : elements<ActionCardVo>(m_catalogue)) {
        const auto known
            = std::ranges::find(owned, card, [](const auto& entry) { return entry->actionCard; });
        entries->add(known != owned.end() ? *known : make<InventoryActionCardVo>());
        // A new entry has no card until this line; for a known one it changes nothing that the
        // search hasn't matched already.
        entries->items.back()->actionCard = card;
    }
    m_cards->setData(entries);
}

void CraftingUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    // The craft button and the carousel share this sound object, so one call changes both.
    m_clickSound->setSound(click);
    m_header->setSound(close);
}
