#pragma once

#include "common/communicator2/Requests.h"
#include "common/gamedata/model/vo/GameItemVO.h"
#include "runtime/mvc/Proxy.h"

/// The categories of items, and how much of each stands on the grid.
class ItemCategoryProxy : public Proxy {
public:
    static constexpr auto NAME = "CategoryProxy";

    ItemCategoryProxy();

    void loadCategories();
    /// By its id or its name; none if there is none.
    Ref<ItemCategoryVo> getCategoryById(const QString& key) const { return m_categories.value(key); }
    std::vector<Ref<GameItemVO>> filterItemsInCategory(
        const std::vector<Ref<GameItemVO>>& items, const Ref<ItemCategoryVo>& category) const;
    /// None for an item without a category.
    Ref<ItemCategoryLimitStatusVo> getItemCategoryLimitations(const Ref<GameItemVO>& item) const;

private:
    void setCategories(const Ref<ResponseVo>& response);

    QHash<QString, Ref<ItemCategoryVo>> m_categories; // under their ids and their names
};
