#pragma once

#include "common/crafting/view/ActionCardRenderer.h"
#include "common/ui/behaviors/DragBehavior.h"
#include "common/ui/behaviors/DropBehavior.h"
#include "common/userdata/UserDataVO.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/quests/model/vo/NpcVo.h"
#include "modules/team/view/LogoRenderer.h"
#include "modules/team/view/ui/OptionListUi.h"
#include "ui/images/ImageRenderer.h"

/// The choice of action cards for the next match, on the clip `TeamTactics`: the player drags them from the
/// stash into slots and back. Who hears the signals changes stash and slots and hands both back.
class ActionCardSelectionUi : public Object {
public:
    /// The first function tells how many copies of an entry's card are free, the second where the entry
    /// stands in the whole stash (-1: nowhere).
    ActionCardSelectionUi(const Ref<Clip>& clip,
        const InventoryActionCardRenderer::Count& countActionCardInventory,
        const Ref<SoundPlayer>& selectSound, const Ref<SoundPlayer>& dragSound,
        const Ref<SoundPlayer>& dropSound,
        const std::function<int(const Ref<InventoryActionCardVo>&)>& getIndexOfActionCard);

    // A card was picked up.
    Signal<Ref<InventoryActionCardVo>> dragInventoryActionCardSignal;
    Signal<Ref<ActionCardSlotVo>> dragActionCardSlotSignal;
    // It was let go, into a slot or elsewhere.
    Signal<Ref<ActionCardVo>, Ref<ActionCardSlotVo>> dropActionCardSignal;
    Signal<Ref<ActionCardVo>> dropActionCardFailSignal;

    /// A list of InventoryActionCardVos. Those of which no copy is free aren't shown.
    void setActionCardInventory(const Value& entries);
    /// A list of ActionCardSlotVos, or none. Locked, no card can be moved.
    void setSelectedActioncards(const Value& cardSlots, bool lock = false);
    /// With the owners of both teams. Without a match the character stands there.
    void setMatch(const Ref<MatchVO>& match, const Ref<UserDataVO>& userA, const Ref<UserDataVO>& userB);
    void setNpc(const Ref<NpcVo>& npc) { m_npc = npc; }

    /// The slots that are shown.
    const Value& placedActionsCards() const { return m_slots->data(); }
    /// How many slots hold a card.
    int placedCardLength() const { return m_placedCardLength; }
    bool locked() const { return m_locked; }

private:
    void showTeam(int index, const Ref<TeamVO>& team, const Ref<UserDataVO>& user) const;
    void makeDraggable(const Ref<SoundPlayer>& dragSound);
    void dragFromStash(const Value& item);
    void dragFromSlot(const Value& item);
    void drop(const Value& card, QPointF point);
    int countFree(const Ref<InventoryActionCardVo>& entry) const;

    const Ref<Clip> m_clip;
    const InventoryActionCardRenderer::Count m_countActionCardInventory;
    const std::function<int(const Ref<InventoryActionCardVo>&)> m_getIndexOfActionCard;
    Widgets m_widgets;
    const Ref<OptionListUi> m_stash;
    const Ref<ListUi> m_slots;
    const Ref<DropBehavior> m_drop;
    const std::array<Ref<LogoRenderer>, 2> m_emblems;
    const Ref<ImageRenderer> m_character;
    Ref<NpcVo> m_npc; // who stands where no match is
    std::vector<Ref<ActionCardVo>> m_dragged; // one for each finger
    int m_placedCardLength = 0;
    bool m_locked = false;
};
