#pragma once

#include "common/communicator2/Requests.h"
#include "common/crafting/model/Inventory.h"
#include "common/crafting/model/vo/ActionCardVo.h"
#include "runtime/mvc/Proxy.h"

class MatchVO;

/// The action cards that the player owns: the stash.
class ActionCardInventoryProxy : public Proxy {
public:
    static constexpr auto NAME = "ActionCardInventoryProxy";
    using Stash = Inventory<&InventoryActionCardVo::actionCard>;

    ActionCardInventoryProxy()
        : Proxy(NAME)
    {
    }

    void loadActionCardInventory();
    void addActionCard(const Ref<ActionCardVo>& card);
    void removeActionCard(const Ref<ActionCardVo>& card);
    /// The copies that aren't set yet for any of the matches, which may be none. Below 0 if more are set than
    /// there are.
    int getInventoryAmount(
        const Ref<InventoryActionCardVo>& entry, const Ref<List<Ref<MatchVO>>>& matches = {}) const;
    /// The list lives.
    const Ref<Stash::Entries>& getActionCardInventory() const { return m_stash.entries(); }

private:
    void setStash(const Ref<ResponseVo>& response);
    void tell() const;

    Stash m_stash;
};
