#include "common/griddata/controller/PlacingCommands.h"

#include "common/gamedata/model/ItemCategoryProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "isoengine/common/IsoEngineGUIDGenerator.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/Messages.h"
#include "runtime/locale/Texts.h"
#include "runtime/mvc/Core.h"

namespace {

/// The player has bought an item or taken it out of the stock, and looks for a place for it.
class InitPlaceItemCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto options = notification.bodyAs<PlacingOptionsVo>();
        if (!find<GridDataProxy>()->isOwnGrid())
            return tellPlayer(*this, _("You can only place items on your grid"));
        if (!options || !options->item)
            throw ArgumentError("invalid item placing");
        if (const QString reason = limitReached(options->item); !reason.isEmpty())
            return tellPlayer(*this, reason);

        send(GridActionsDefines::CMD_ACTION_MODE_CHANGE, GridActionsDefines::PLACE_ITEM_ACTION);
        const auto instances = find<GridItemInstanceProxy>();
        instances->initObjectPlacing(
            instances->createInstanceOf(options->item, IsoEngineGUIDGenerator::create()), options);
    }

private:
    QString limitReached(const Ref<GameItemVO>& item) const
    {
        const double placed = find<IsoEngineItemInstanceProxy>()->getInstancesOfItemId(item->id).size();
        if (item->maxAmountOfThisItem > 0 && placed >= item->maxAmountOfThisItem)
            return _("You can only place one item of this kind");
        const auto status = find<ItemCategoryProxy>()->getItemCategoryLimitations(item);
        if (!status)
            return {};
        const auto& category = *status->category;
        if (category.maxAmountOfThisCategory > 0
            && status->currentAmountOfThisCategory >= category.maxAmountOfThisCategory)
            return StringUtils::replace(_("You can only place %1$s items of the categorie %2$s"),
                { category.maxAmountOfThisCategory, category.name });
        if (category.maxAmountOfThisItem > 0
            && status->currentAmountOfThisItem >= category.maxAmountOfThisItem)
            return StringUtils::replace(_("You can place the item %1$s only %2$s times"),
                { item->name, category.maxAmountOfThisItem });
        return {};
    }
};

class ToogleItemPlacingCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<GridDataProxy>()->tooglePlacing = notification.body == true;
    }
};

constexpr CommandRow COMMANDS[] {
    { GridDataDefines::CMD_INIT_PLACE_ITEM, command<InitPlaceItemCommand> },
    { GridDataDefines::CMD_TOOGLE_ITEM_PLACING, command<ToogleItemPlacingCommand> },
};

} // namespace

void registerPlacingCommands(Core& core) { core.registerCommands(COMMANDS); }
