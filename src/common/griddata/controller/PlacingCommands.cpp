/*
 * Starts the placing of a new item. The first command checks the grid, the request and the limit
 * for the item, then switches the action mode and hands a new instance to GridItemInstanceProxy.
 * The second only records on GridDataProxy whether a placing is going on.
 */
#include "common/griddata/controller/PlacingCommands.h"

#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "isoengine/common/IsoEngineGUIDGenerator.h"
#include "modules/gridactions/GridActionsDefines.h"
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
        const auto instances = find<GridItemInstanceProxy>();
        // The limit comes as a text for the player; an empty one means that there is still room
        // for the item.
        if (const QString reason = instances->limitReached(options->item); !reason.isEmpty())
            return tellPlayer(*this, reason);

        // Sent only after all checks, so that a refused placing leaves the action mode as it was.
        send(GridActionsDefines::CMD_ACTION_MODE_CHANGE, GridActionsDefines::PLACE_ITEM_ACTION);
        instances->initObjectPlacing(
            instances->createInstanceOf(options->item, IsoEngineGUIDGenerator::create()), options);
    }
};

class ToogleItemPlacingCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // Set from the body, not flipped: sending the same value twice changes nothing.
        find<GridDataProxy>()->tooglePlacing = notification.body == true;
    }
};

constexpr CommandRow COMMANDS[] {
    { GridDataDefines::CMD_INIT_PLACE_ITEM, command<InitPlaceItemCommand> },
    { GridDataDefines::CMD_TOOGLE_ITEM_PLACING, command<ToogleItemPlacingCommand> },
};

} // namespace

void registerPlacingCommands(Core& core) { core.registerCommands(COMMANDS); }
