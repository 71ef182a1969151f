/*
 * Takes an object from the start of a drag to its end, whether it is new, lifted off the grid or
 * the successor of an upgraded building. Placing, moving and upgrading first cancel what is still
 * running, then make their object the action proxy's ghost; move steps shift it until a release,
 * an add or a cancel lets it go. The commands share the ghost, its params and the mode through
 * that proxy, and the mode decides whether a release or a cancel puts the object on the grid.
 * Cancelling a ghost also drops the rules, so new ones are set after the cancel.
 */
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/common/IsoEngineLogger.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/controller/EngineCommands.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"

using namespace IsoEngineDefines;
using namespace IsoEngineModes;

namespace {

using Request = IsoEngineObjectNotificationVO;
using Upgrade = IsoEngineUpgradeItemInstanceNotificationVO;

class InteractionCommand : public EngineCommand {
protected:
    // Call this after CMD_CANCEL_CURRENT_INTERACTION, because cancelling a ghost runs dropRules().
    // A request without a snapper replaces the former one with null, and snapObjectPosition() then
    // leaves the object where it was moved.
    void takeRules(const Request& request) const
    {
        engine()->setPositionValidator(request.positionValidator, request.godMode);
        action()->setPositionSnapper(request.positionSnapper);
    }
};

/// A new object begins to follow the finger, in the middle of the grid.
class IsoEngineInitObjectPlacingCommand : public InteractionCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<Request>();
        if (!request)
            return;
        const auto object = request->object;
        // setActionObject() throws while there is still a ghost, so the old one has to go first.
        send(CMD_CANCEL_CURRENT_INTERACTION);
        takeRules(*request);
        object->position = {};
        makeSprite(object);
        // The mode is set before the ghost, so that whoever hears of the new ghost already finds
        // the right mode. Release and cancel read it later to keep the object off the grid.
        action()->setActionMode(PLACE_OBJECT_ACTION);
        // The object isn't on the grid yet, so there is nothing to lift.
        action()->setActionObject(object, request, false);
        send(INFO_OBJECTS_SELECTED);
        send(INFO_OBJECT_PLACE_STARTED, object);
    }
};

/// An object that stands on the grid begins to follow the finger.
class IsoEngineInitMoveItemCommand : public InteractionCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<Request>();
        // If this very object is already being moved, the cancel puts it back on the grid, from
        // where it can be lifted again.
        send(CMD_CANCEL_CURRENT_INTERACTION);
        // Lifting comes before the rules, the mode and the ghost, so a group that can't be lifted
        // leaves nothing to undo.
        if (!lift(request->object))
            return;
        takeRules(*request);
        action()->setActionMode(MOVE_MODE_ACTION);
        action()->setActionObject(request->object, request, false);
        send(INFO_OBJECT_MOVE_STARTED, request);
    }

private:
    /// What stands on a single object makes that an error. A group was made to be moved with all that stands
    /// on it, but one of its members may carry something beyond: then the move ends at once, and so does the
    /// group.
    bool lift(const Ref<IsoEngineObjectVO>& object)
    try {
        // Not forced, so that an object with something on it raises an error instead of leaving
        // that behind.
        engine()->removeObjectFromGrid(object, false);
        return true;
    } catch (const Error& error) {
        if (!object.as<IsoEngineItemInstanceGroupVO>())
            throw;
        IsoEngineLogger::logInfo(toString() + " " + error.message());
        send(INFO_OBJECT_MOVE_FAILED, object);
        return false;
    }
};

// Makes an object the ghost without cancelling, so there must be none yet. The object is lifted
// off the grid, the mode stays as it is, and with empty params a later cancel doesn't take it for
// an upgrade.
class IsoEngineAddActionGhostCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        action()->setActionObject(notification.bodyAs<IsoEngineObjectVO>(), {});
    }
};

/// The finger has reached another cell.
class IsoEngineMoveObjectCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto step = notification.bodyAs<Request>();
        // A step may arrive after the ghost was let go, which clears isDragged; it must not shift
        // an object that already stands on the grid.
        if (!step->object->isDragged)
            return;
        // The snapper judges the position under the finger, so the object moves there first. With
        // a snapper, INFO_OBJECT_MOVING goes out twice for one step.
        action()->moveObjectTo(step->object, step->position);
        action()->snapObjectPosition(step->object);
    }
};

/// The finger has let go. What was moved stands on the grid again, what is placed waits to be added.
class IsoEngineRemoveItemInstanceActionGhostCommand : public EngineCommand {
public:
    void execute(const Notification&) override
    {
        action()->clearActionObject(action()->actionMode() == PLACE_OBJECT_ACTION);
    }
};

/// A move has ended well.
class IsoEngineSetItemInstancePositionCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        placeSprite(notification.bodyAs<Request>()->object);
        view()->contentScene()->render();
        // The rules go before the message, so that a listener which starts the next move doesn't
        // lose its new ones.
        dropRules();
        send(INFO_OBJECT_MOVE_FINISHED, notification.body);
    }
};

// Puts an object on the grid for good, be it the ghost, one already released or one that was never
// dragged. The position is checked while the object is off its cells, and a refusal ends in a
// cancel instead of an error.
class IsoEngineAddObjectCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<Request>();
        if (!request || !request->object)
            throw Error("Invalid Options recieved");
        const auto object = request->object;
        if (const auto ghost = action()->actionObject(); ghost && ghost != object)
            send(CMD_CANCEL_CURRENT_INTERACTION); // it would lose its rules
        engine()->setPositionValidator(request->positionValidator, request->force || request->godMode);
        if (!engine()->isPositionValid(object)) {
            // The cancel drops the rules only if there is a ghost, so they are dropped here as
            // well. Without a ghost the cancel does nothing, and no failure message is sent.
            dropRules();
            send(CMD_CANCEL_CURRENT_INTERACTION);
            return;
        }
        // Kept off the grid, because addObject() below puts it on its cells.
        action()->clearActionObject(true);
        dropRules();
        show(object);
        engine()->addObject(object);
        view()->raiseWhatLiesOn(object);
        // With placedBefore set, the sender renders by itself once its other changes are done, as
        // replace() and restore() do.
        if (!request->placedBefore)
            view()->contentScene()->render();
        send(INFO_OBJECT_PLACE_FINISHED, request, notification.type);
    }

private:
    void show(const Ref<IsoEngineObjectVO>& object)
    {
        makeSprite(object);
        if (!object->sprite)
            return;
        view()->contentScene()->addChild(object->sprite);
        placeSprite(object);
    }
};

/// A building grows: its successor takes its place, or looks for one if it is too big.
class IsoEngineUpgradeItemInstanceCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto upgrade = notification.bodyAs<Upgrade>();
        if (!upgrade || !upgrade->oldItemInstance || !upgrade->newItemInstance)
            return;
        const auto successor = upgrade->newItemInstance;
        send(CMD_CANCEL_CURRENT_INTERACTION);
        successor->position = upgrade->oldItemInstance->position;

        const auto removal = make<Request>();
        removal->object = upgrade->oldItemInstance;
        removal->ignoreSound = removal->force = true;
        // The old building must leave its cells before the successor is checked, or it would stand
        // in the way. Forced, it goes without the removal check and without a fade.
        send(CMD_REMOVE_OBJECT, removal);

        engine()->setPositionValidator(upgrade->positionValidator);
        if (engine()->isPositionValid(successor))
            replace(upgrade);
        else
            letPlayerPlace(upgrade);
    }

private:
    void replace(const Ref<Upgrade>& upgrade)
    {
        const auto placing = make<Request>();
        placing->object = upgrade->newItemInstance;
        // CMD_ADD_OBJECT sets the validator anew from its request; left out here, the upgrade's
        // own rule would be replaced by null.
        placing->positionValidator = upgrade->positionValidator;
        placing->placedBefore = true;
        send(CMD_ADD_OBJECT, placing);
        send(INFO_ITEM_INSTANCE_UPGRADED, upgrade);
        view()->contentScene()->render();
    }

    void letPlayerPlace(const Ref<Upgrade>& upgrade)
    {
        makeSprite(upgrade->newItemInstance);
        action()->setActionMode(LEVELUP_MODE_ACTION);
        // The upgrade itself becomes the params. That is how a cancel knows that it has to bring
        // the old building back.
        action()->setActionObject(upgrade->newItemInstance, upgrade, false);
        send(INFO_ITEM_PREPARED_FOR_LEVELUP, upgrade);
    }
};

/// All goes back to how it was before the object began to follow the finger.
class IsoEngineCancelCurrentActionCommand : public EngineCommand {
public:
    void execute(const Notification&) override
    {
        const auto object = action()->actionObject();
        // Without a ghost nothing happens, so other commands can send the cancel without asking
        // first.
        if (!object)
            return;
        // Read before the ghost is cleared, since clearActionObject() empties the params.
        const auto upgrade = action()->actionParams().as<Upgrade>();
        const bool wasPlaced = action()->actionMode() == PLACE_OBJECT_ACTION;
        // A moved object returns to its cells. So does a successor in LEVELUP_MODE_ACTION, which
        // restore() then takes off again.
        action()->clearActionObject(wasPlaced, true);
        dropRules();
        if (upgrade) {
            restore(*upgrade);
        } else if (wasPlaced) {
            if (object->sprite)
                releaseSprite(std::exchange(object->sprite, {}));
            send(INFO_OBJECT_PLACE_FAILED, object);
        } else {
            if (object->sprite)
                object->sprite->update();
            send(INFO_OBJECT_MOVE_FAILED, object);
        }
    }

private:
    void restore(const Upgrade& upgrade)
    {
        const auto removal = make<Request>();
        removal->object = upgrade.newItemInstance;
        removal->ignoreSound = removal->force = true;
        // The ghost is already cleared here, so the removal doesn't send another cancel.
        send(CMD_REMOVE_OBJECT, removal);

        const auto placing = make<Request>();
        placing->object = upgrade.oldItemInstance;
        placing->placedBefore = placing->force = true; // it stood there
        // Adding also sends INFO_OBJECT_PLACE_FINISHED, so listeners hear that before the failed
        // upgrade.
        send(CMD_ADD_OBJECT, placing);
        view()->contentScene()->render();
        send(INFO_ITEM_INSTANCE_UPGRADE_FAILED, upgrade.oldItemInstance);
    }
};

class IsoEngineSetActionModeCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        action()->setActionMode(notification.body.to<QString>());
    }
};

} // namespace

// Ties each command name to its class. The upgrade and its undoing also send CMD_REMOVE_OBJECT,
// which sceneCommands() supplies, so the two tables are needed together.
EngineCommands interactionCommands()
{
    using namespace IsoEngineInternalDefines;
    return {
        { CMD_INIT_NEW_OBJECT_PLACING, command<IsoEngineInitObjectPlacingCommand> },
        { CMD_INIT_MOVE_OBJECT, command<IsoEngineInitMoveItemCommand> },
        { CMD_UPGRADE_ITEM_INSTANCE, command<IsoEngineUpgradeItemInstanceCommand> },
        { CMD_ADD_OBJECT, command<IsoEngineAddObjectCommand> },
        { CMD_CANCEL_CURRENT_INTERACTION, command<IsoEngineCancelCurrentActionCommand> },
        { CMD_SET_ACTION_MODE, command<IsoEngineSetActionModeCommand> },
        { CMD_ADD_ITEM_INSTANCE_ACTION_GHOST, command<IsoEngineAddActionGhostCommand> },
        { CMD_REMOVE_ACTION_GHOST, command<IsoEngineRemoveItemInstanceActionGhostCommand> },
        { CMD_SET_OBJECT_POSITION, command<IsoEngineSetItemInstancePositionCommand> },
        { CMD_MOVE_OBJECT, command<IsoEngineMoveObjectCommand> },
    };
}
