/*
 * Spreads the cards chosen earlier for a match over a fixed row of four slots and reads them back
 * as a plain list. Each begin builds new slots, so a choice that wasn't applied is gone.
 */
#include "modules/team/model/ActionCardSlots.h"

#include "common/crafting/CraftingDefines.h"

namespace {
constexpr int SLOTS = 4;
}

/// Each slot takes the next card of its kind.
void ActionCardSlots::begin(const Ref<MatchVO>& match, const Ref<List<Ref<ActionCardVo>>>& chosen)
{
    m_match = match;
    m_slots = nullptr;
    if (!match)
        return;
    m_slots = make<List<Ref<ActionCardSlotVo>>>();
    auto left = elements<ActionCardVo>(chosen);
    for (int i = 0; i < SLOTS; ++i) {
        const auto slot = make<ActionCardSlotVo>();
        slot->actionCardType = CraftingDefines::ACTIONCARD_TYPE_CHANCE;
        const auto card = std::ranges::find(left, slot->actionCardType, &ActionCardVo::type);
        if (card != left.end()) {
            slot->actionCard = *card;
            // A card taken leaves the rest, so it fills one slot: with two matching cards, slots 0
            // and 1 get them while 2 and 3 stay empty.
            left.erase(card);
        }
        m_slots->add(slot);
    }
}

int ActionCardSlots::count(const Ref<ActionCardVo>& card) const
{
    return m_slots ? int(std::ranges::count(*m_slots, card, &ActionCardSlotVo::actionCard)) : 0;
}

Ref<List<Ref<ActionCardVo>>> ActionCardSlots::cards() const
{
    const auto cards = make<List<Ref<ActionCardVo>>>();
    for (const auto& slot : elements<ActionCardSlotVo>(m_slots))
        if (slot->actionCard)
            cards->add(slot->actionCard);
    return cards;
}
