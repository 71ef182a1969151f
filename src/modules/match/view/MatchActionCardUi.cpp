/*
 * Shows a row of action cards and reports a tap on one of those that can be played now. Two
 * behaviours share the list: one remembers the node of the tapped card to tint or shake it, the
 * other holds the playable cards. Filling the list empties that second set, so the playable cards
 * have to be set after the cards.
 */
#include "modules/match/view/MatchActionCardUi.h"

#include "common/crafting/view/ActionCardRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Random.h"
#include "ui/components/layout/Rows.h"

namespace {

constexpr double SCALE = 0.4;
constexpr double MARGIN = -7;
constexpr double OFFSET = 3; // of a shaking card

} // namespace

void ActionCardSelectionBehaviour::onSelect(const Ref<IRenderer>& renderer, Event& event)
{
    // This must run while m_selected is still the previous card, or that card would keep its tint
    // and go on shaking.
    reset();
    m_selected = renderer->displayObject();
    SelectionBehavior::onSelect(renderer, event);
}

void ActionCardSelectionBehaviour::tint(const ColorTransform& color) const
{
    if (m_selected)
        m_selected->setColorTransform(color);
}

void ActionCardSelectionBehaviour::reject()
{
    tint({});
    // A second rejection during the shaking would otherwise take a displaced position for the
    // place of rest.
    if (!m_selected || m_rest)
        return;
    m_rest = QPointF(m_selected->x(), m_selected->y());
    m_selected->on(Node::ENTER_FRAME, this, &ActionCardSelectionBehaviour::shake);
}

void ActionCardSelectionBehaviour::shake() const
{
    // Offsets start from m_rest, not from the current position, so the card doesn't drift away.
    const auto offset = [] { return (2 * randomNumber() - 1) * OFFSET; };
    m_selected->setPosition(m_rest->x() + offset(), m_rest->y() + offset());
}

void ActionCardSelectionBehaviour::reset()
{
    const auto selected = std::exchange(m_selected, {});
    if (!selected)
        return;
    selected->setColorTransform({});
    if (const auto rest = std::exchange(m_rest, {})) {
        selected->off(Node::ENTER_FRAME, this, &ActionCardSelectionBehaviour::shake);
        selected->setPosition(rest->x(), rest->y());
    }
}

/// The renderer may show another card now.
void ActionCardSelectionBehaviour::applyTo(const Ref<IRenderer>& renderer)
{
    if (renderer->displayObject() == m_selected)
        reset();
    SelectionBehavior::applyTo(renderer);
}

void ActionCardSelectionBehaviour::removeFrom(const Ref<IRenderer>& renderer)
{
    if (renderer->displayObject() == m_selected)
        reset();
    SelectionBehavior::removeFrom(renderer);
}

MatchActionCardUi::MatchActionCardUi()
    : m_clip(ClipLibrary::shared().make("MatchBottom"))
    , m_cards(m_widgets.add<ListUi>(
          m_clip->need<Container>("placedChanceList"),
          [] { return make<ActionCardRenderer>(Ref<Clip>(), true, SCALE); }, make<HLayout>(-1, MARGIN), -1,
          -1, false))
{
    m_clip->setCached(true);
    m_choice->selectSignal.add(this, &MatchActionCardUi::choose);
    m_cards->setBehaviors({ m_choice, m_selectable });
}

void MatchActionCardUi::setActionCards(const Value& cards)
{
    m_cards->setData(cards);
    setActionCardsSelectable({});
}

void MatchActionCardUi::setActionCardsSelectable(const Value& cards)
{
    m_selectable->setSelection(elements(cards));
}

void MatchActionCardUi::choose(const Value& card)
{
    // A tapped card outside the selection still becomes the chosen node, but no signal goes out.
    if (std::ranges::count(m_selectable->selection(), card) > 0)
        selectSignal.dispatch(card.as<ActionCardVo>());
}
