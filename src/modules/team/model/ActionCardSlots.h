#pragma once

#include "common/crafting/model/vo/ActionCardVo.h"
#include "modules/match/model/vo/MatchVO.h"

/// The action cards for a match while a player chooses them. They reach it only when they are applied.
class ActionCardSlots {
public:
    /// Begins with the cards that were chosen before.
    void begin(const Ref<MatchVO>& match, const Ref<List<Ref<ActionCardVo>>>& chosen);

    /// Whose cards they are; none without a match, and then there are no slots either.
    const Ref<MatchVO>& match() const { return m_match; }
    const Ref<List<Ref<ActionCardSlotVo>>>& all() const { return m_slots; }
    int count(const Ref<ActionCardVo>& card) const;
    /// Without the empty slots.
    Ref<List<Ref<ActionCardVo>>> cards() const;

private:
    Ref<MatchVO> m_match;
    Ref<List<Ref<ActionCardSlotVo>>> m_slots;
};
