#pragma once

#include "common/communicator2/Requests.h"
#include "common/crafting/model/vo/ActionCardVo.h"
#include "common/gamedata/model/vo/RequirementVo.h"
#include "common/userdata/UserDataVO.h"
#include "runtime/mvc/Proxy.h"

/// The catalogue of action cards, and how they are crafted. There is one object for each kind, compared by
/// identity everywhere.
class ActionCardProxy : public Proxy {
public:
    static constexpr auto NAME = "ActionCardProxy";
    using Cards = List<Ref<ActionCardVo>>;

    ActionCardProxy()
        : Proxy(NAME)
    {
    }

    void loadAllActionCards();
    /// One that the catalogue doesn't have is empty but for its id; none without an id, or before the
    /// catalogue is loaded.
    Ref<ActionCardVo> getActionCardById(const QString& id);
    /// Those of the list that the catalogue has, in order.
    Ref<Cards> getActionCardsByIds(const Value& ids) const;
    /// In the catalogue's order; none before it is loaded.
    const Ref<Cards>& getAllActionCards() const { return m_all; }

    /// What the card needs beyond what is owned, one for each copy; none if nothing is missing.
    Ref<LootItems> getMissingLootItmes(const Ref<LootItems>& owned, const Ref<ActionCardVo>& card) const;
    /// What the missing loot costs. Standard money that the user hasn't got is converted to premium money.
    Ref<RequirementVo> getRequirements(
        const Ref<LootItems>& missing, const Ref<ActionCardVo>& card, const Ref<UserDataVO>& user) const;
    /// The card comes by a server event. If it can't be made the loot goes back to the inventory.
    void craftActionCard(
        const Ref<LootItems>& lootItems, const Ref<ActionCardVo>& card, int withPremiumMoney);

private:
    void setActionCards(const Ref<ResponseVo>& response);
    void crafted();
    void craftFailed(const Ref<ResponseVo>& response, const Ref<LootItems>& lootItems);

    QHash<QString, Ref<ActionCardVo>> m_byId;
    Ref<Cards> m_all;
};
