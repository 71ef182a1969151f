/*
 * Labels the actions that belong to tagged items, and keeps friendly matches to visited clubs.
 */
#include "modules/gridactions/model/validator/custom/CustomActionValidators.h"

#include "common/gamedata/GameDataDefines.h"
#include "runtime/locale/Texts.h"

QString CustomOverlayActionValidator::getActionLabel(const Item& item, bool, bool)
{
    // Being allowed depends on the grid alone, so other items can get here, too; their label is
    // empty.
    return hasTag(item, GameDataDefines::ITEM_TAG_TRAINING_CENTER) ? _("trainieren") : QString("");
}

GridActionValidationResultVO FriendlyMatchActionValidator::isAllowed(const Item& item, bool isOwnGrid, bool)
{
    // An item without data counts as no ground.
    const bool isGround = item->item && item->item->tags.contains(GameDataDefines::ITEM_TAG_STADIUM_GROUND);
    return { !isOwnGrid && !isGround };
}

QString FriendlyMatchActionValidator::getActionLabel(const Item&, bool, bool)
{
    return _("start friendly match");
}

QString BetActionValidator::getActionLabel(const Item&, bool, bool) { return _("bet"); }
