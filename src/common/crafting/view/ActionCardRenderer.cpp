/*
 * Draws action cards: a single card, a stack with its count and recipe, and a slot that may be
 * empty. The stack renderer and the card renderer inside it share one clip. The card is drawn
 * first and picks the frame of its colour, from which the stack then moves on by its count. The
 * slot puts a card above an empty place and shows one of the two.
 */
#include "common/crafting/view/ActionCardRenderer.h"

#include "common/crafting/CraftingDefines.h"
#include "modules/popups/view/ui/utils/PopupLayouts.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/display/Filters.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Tween.h"
#include "ui/images/ImageRenderer.h"

using namespace CraftingDefines;

namespace {

constexpr int FRAMES_PER_COLOR = 4; // stacks of one to four cards
constexpr uint32_t COLORS[] { 0xB36E00, 0x7F7F7F, 0xE2AF20 }; // bronze, silver, gold

/// The place of a card's colour; bronze for one that the catalogue lacks.
int colorOf(const ActionCardVo& card)
{
    // The clamp also keeps the result a valid index for COLORS.
    return std::clamp(card.color, ACTIONCARD_COLOR_BRONZE, ACTIONCARD_COLOR_GOLD);
}

QString kindOf(const ActionCardVo& card)
{
    // A card with neither flag gets an empty text, which clears the label of the card shown
    // before.
    if (card.isAttackingCard)
        return card.isDefendingCard ? _("Universal") : _("Attack");
    return card.isDefendingCard ? _("Defense") : QString();
}

Ref<Clip> availability(const Clip& clip, int number)
{
    return clip.need(QString("availability%1").arg(number));
}

} // namespace

ActionCardRenderer::ActionCardRenderer(const Ref<Clip>& clip, bool selectable, double scale)
    : WidgetRenderer(clip ? clip : ClipLibrary::shared().make("ActionCard"))
    , m_clip(displayObject().as<Clip>())
    , m_selectable(selectable)
    , m_picture(m_widgets.add<ImageRenderer>(
          "imageUrl", m_clip->need<Container>("picture"), QPointF(135, 130), 1, true))
{
    // A plain card shows neither count nor recipe. InventoryActionCardRenderer, which uses the
    // same clip, turns these parts on again when it renders.
    m_clip->need<Node>("countBG")->setVisible(false);
    m_clip->need<Node>("cardCount")->setVisible(false);
    for (unsigned i = 1; i <= LOOTITEMS_PER_ACTIONCARD; ++i)
        availability(*m_clip, i)->setVisible(false);
    if (scale != 1)
        m_clip->setScale(scale);
    m_clip->setCached(true);
}

void ActionCardRenderer::render(const Value& data)
{
    const auto card = data.as<ActionCardVo>();
    m_clip->setVisible(bool(card));
    if (!card)
        return;
    const int color = colorOf(*card);
    // Goes to the first of the colour's four frames: colour 2 begins at 2 * 4 + 1 = 9.
    // InventoryActionCardRenderer::showCount relies on this position.
    m_clip->goToAndStop(color * FRAMES_PER_COLOR + 1);
    m_clip->write("label", card->name);
    // Has to follow the writing of the name, whose lines it counts.
    placeName();
    m_picture->setData(card);
    const auto kind = m_clip->need<TextField>("cardTypeLabel.label");
    kind->setTextColor(COLORS[color]);
    kind->setText(kindOf(*card));
}

/// A longer name begins higher.
void ActionCardRenderer::placeName() const
{
    const auto name = m_clip->need<TextField>("label");
    const double middle = m_clip->need<Node>("labelHelper")->bounds(&*m_clip).center().y();
    const auto& line = name->line(0);
    name->setY(middle - (line.ascent + line.descent) * name->lineCount());
}

void ActionCardRenderer::setSelected(bool selected)
{
    // A card that isn't selectable keeps its look. A selectable one isn't greyed by the
    // constructor either, only by the first call with false.
    if (!m_selectable)
        return;
    m_clip->setFilters(selected ? std::vector<Ref<Filter>>()
                                : std::vector<Ref<Filter>> { make<ColorMatrixFilter>(ColorMatrix::grey()) });
    m_clip->setButtonMode(selected);
    m_clip->setTouchable(selected);
}

InventoryActionCardRenderer::InventoryActionCardRenderer(const Count& countInventory,
    const IsAvailable& isLootitemAvailable, const Rareness& getLootItemRareness, bool selectable,
    bool fullscreen)
    : WidgetRenderer(ClipLibrary::shared().make("ActionCard"))
    , m_countInventory(countInventory)
    , m_isLootitemAvailable(isLootitemAvailable)
    , m_getLootItemRareness(getLootItemRareness)
    , m_fullscreen(fullscreen)
    , m_clip(displayObject().as<Clip>())
    , m_card(m_widgets.add<ActionCardRenderer>(m_clip, selectable))
{
    m_clip->need("itemCount")->setVisible(bool(isLootitemAvailable));
    if (fullscreen)
        FullscreenLayout(m_clip).layout();
}

void InventoryActionCardRenderer::render(const Value& data)
{
    const auto entry = data.as<InventoryActionCardVo>();
    const auto card = entry ? entry->actionCard : Ref<ActionCardVo>();
    m_card->setData(card);
    // A count function may give less than 0, as getInventoryAmount can; showCount then hides the
    // number as it does for 0.
    showCount(!entry ? 0 : m_countInventory ? m_countInventory(entry) : entry->count);
    // Whoever passes isLootitemAvailable must pass getLootItemRareness too, because showLoot calls
    // it without a check.
    if (card && m_isLootitemAvailable)
        showLoot(*card);
    if (m_fullscreen)
        FullscreenLayout(m_clip).layout();
}

void InventoryActionCardRenderer::showCount(int count) const
{
    m_clip->need<Node>("countBG")->setVisible(count > 0);
    m_clip->need<Node>("cardCount")->setVisible(count > 0);
    if (count <= 0)
        return;
    m_clip->write("cardCount", QString::number(count));
    // Counts on from the first frame of the colour, so the card must have been drawn just before.
    // With that at 5, three copies give 5 + 3 - 1 = 7, and four or more give 8.
    m_clip->goToAndStop(m_clip->currentFrame() + std::min(count, FRAMES_PER_COLOR) - 1);
}

void InventoryActionCardRenderer::showLoot(const ActionCardVo& card) const
{
    const auto& recipe = card.requiredLootItems->items;
    for (size_t i = 0; i < LOOTITEMS_PER_ACTIONCARD; ++i) {
        const auto mark = availability(*m_clip, int(i) + 1);
        mark->setVisible(i < recipe.size());
        // Set back first, since the clip is used again for other cards. It also stays like this if
        // the loot has no label.
        mark->goToAndStop("unavailable");
        if (i >= recipe.size())
            continue;
        // Counts this kind up to and including this place. A recipe of A, B, A asks for 1, 1 and
        // 2, so a player with a single A sees the third mark as unavailable.
        const auto needed = std::count(recipe.begin(), recipe.begin() + i + 1, recipe[i]);
        if (!m_isLootitemAvailable(recipe[i], int(needed)))
            continue;
        if (const QString label = m_getLootItemRareness(recipe[i]); !label.isEmpty())
            mark->goToAndStop(label);
    }
}

/// The card in the middle of a carousel is lifted, and has no shadow.
void InventoryActionCardRenderer::setSelected(bool selected)
{
    const auto shadow = m_clip->need("itemCount");
    shadow->setVisible(!selected);
    // The part lies lower, at 210, only while the card isn't selected and loot is shown; otherwise
    // it goes to 160.
    Tween::to(shadow, 0.5, { { "y", !selected && m_isLootitemAvailable ? 210 : 160 } });
    m_card->setSelected(selected);
}

ActionCardSlotRenderer::ActionCardSlotRenderer(double scale, const std::optional<QTransform>& transform)
    : WidgetRenderer(make<Container>())
    , m_empty(ClipLibrary::shared().make("ActionCardSlot"))
    , m_card(m_widgets.add<ActionCardRenderer>(Ref<Clip>(), false, scale))
{
    m_empty->write("cardType", _("Chance Card"));
    m_empty->write("tfHeader", _("Add"));
    m_empty->setScale(scale);
    m_empty->setCached(true);
    const auto place = displayObject().as<Container>();
    // The order of adding puts the card above the empty place.
    place->add(m_empty);
    place->add(m_card->displayObject());
    if (transform) {
        place->setTransform(*transform);
        // Has to come after setTransform, which would bring the transform's offset back.
        place->setPosition(0, 0);
    }
}

void ActionCardSlotRenderer::render(const Value& data)
{
    const auto slot = data.as<ActionCardSlotVo>();
    const auto card = slot ? slot->actionCard : Ref<ActionCardVo>();
    m_card->setData(card);
    // The card renderer hides itself without a card, so the empty place shows exactly then. No
    // slot at all looks like an empty one.
    m_empty->setVisible(!card);
}
