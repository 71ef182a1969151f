#pragma once

#include "common/communicator2/Requests.h"
#include "common/crafting/model/vo/LootItemVo.h"
#include "runtime/mvc/Proxy.h"

/// The catalogue of loot. There is one object for each kind, compared by identity everywhere.
class LootItemProxy : public Proxy {
public:
    static constexpr auto NAME = "LootItemProxy";

    LootItemProxy()
        : Proxy(NAME)
    {
    }

    void loadAllLootItems();
    /// None if the catalogue doesn't have it.
    Ref<LootItemVo> getLootItemById(const QString& id) const { return m_byId.value(id); }
    /// One entry for each id of the list, in order; empty for an unknown one.
    Ref<LootItems> getLootItemsByIds(const Value& ids) const;

private:
    void setLootItems(const Ref<ResponseVo>& response);

    QHash<QString, Ref<LootItemVo>> m_byId;
};
