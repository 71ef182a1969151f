/*
 * Writes a category's id, name and two limits as one line, such as "Category: shop, Shop, 3,1".
 */
#include "common/gamedata/model/vo/ItemCategoryVo.h"

void ItemCategoryVo::describe(Description& d) { d.fields<ItemCategoryVo>(); }

QString ItemCategoryVo::toString() const
{
    return QString("Category: %1, %2, %3,%4")
        .arg(id, name)
        .arg(maxAmountOfThisCategory)
        .arg(maxAmountOfThisItem);
}
