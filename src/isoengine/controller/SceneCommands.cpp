/*
 * Sets up, clears, redraws and looks around the scene, and removes or marks single objects in it.
 * Objects live in the engine's proxies and hold their picture in `sprite`, which may be empty:
 * disposing the UI empties it while the objects stay, and restoring makes the pictures again from
 * those objects. Commands that touch a sprite therefore check for one first. Clearing the grid and
 * removing a ghost rely on the cancel command, which has to finish before the object is taken
 * away.
 */
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/common/IsoEngineLogger.h"
#include "isoengine/controller/EngineCommands.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineGroupProxy.h"
#include "isoengine/ui/IsoEngineItemInstanceUi.h"
#include "isoengine/util/assets/IsoEngineTextureAtlasLoader.h"
#include "runtime/time/Tween.h"
#include "tessaly/geom/IsoMath.h"

using namespace IsoEngineDefines;

namespace {

// The engine as a whole.

class IsoEngineSetOptions : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        // A body of another type is ignored, and the former options stay.
        if (const auto options = notification.bodyAs<IsoEngineConfigurationVO>())
            engine()->setOptions(options);
    }
};

class IsoEngineSetSpaceCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto space = notification.bodyAs<IsoEngineSpaceVO>();
        const int width = space->gridWidth, height = space->gridHeight;
        // Without an origin of its own the space gets its middle, halves included: 25 by 10 cells
        // give (12.5, 5). Dividing by 2. keeps the half that an integer division would cut off.
        find<IsoEngineGridProxy>()->setGridSize(
            width, height, space->gridOrigin.value_or(QPointF(width / 2., height / 2.)));
        send(IsoEngineInternalDefines::INFO_ISO_SPACE_CHANGED);
    }
};

/// Another club's grounds are about to be shown.
class IsoEngineClearUserGridCommand : public EngineCommand {
public:
    void execute(const Notification&) override
    {
        send(CMD_CANCEL_CURRENT_INTERACTION); // or the object would land there
        // The UI goes before the objects, because disposing finds the sprites through the engine's
        // objects. After engine()->clear() it would find none of them.
        send(CMD_DISPOSE_UI);
        send(INFO_DISPOSED_UI);
        engine()->clear();
        send(INFO_GRID_CLEARED);
    }
};

// Destroys the pictures but keeps the objects, so that CMD_RESTORE_UI can draw them again.
class IsoEngineDisposeUiCommand : public EngineCommand {
public:
    void execute(const Notification&) override
    {
        for (const auto& object : engine()->getAllObjects())
            if (const auto sprite = std::exchange(object->sprite, {}))
                sprite->dispose();
        for (const auto& scene : { view()->contentScene(), view()->ghostScene() }) {
            // Objects no longer lead to their sprites at this point, so the scenes are emptied as
            // a whole, the ghost's scene included.
            scene->removeAllChildren();
            scene->render();
        }
        // Cleared last, when the objects and both scenes have let go of the pictures.
        IsoEngineTextureAtlasLoader::clearCache();
        send(INFO_UI_DISPOSED);
    }
};

// Makes a sprite for every object the engine still holds. It expects the scene to be empty, as
// CMD_DISPOSE_UI leaves it.
class IsoEngineRestoreUiCommand : public EngineCommand {
public:
    void execute(const Notification&) override
    {
        for (const auto& object : engine()->getAllObjects()) {
            makeSprite(object);
            // Some objects may get no picture; they stay on the grid without one.
            if (!object->sprite)
                continue;
            placeSprite(object);
            object->sprite->update();
            view()->contentScene()->addChild(object->sprite);
            view()->raiseWhatLiesOn(object);
        }
        // One render after the loop serves all sprites, instead of one for each.
        view()->contentScene()->render();
        send(INFO_UI_RESTORED);
    }
};

/// Renders all, and first the container or object in the body.
class IsoEngineForceRenderCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto container = notification.bodyAs<IsoContainer>();
        const auto object = notification.bodyAs<IsoEngineObjectVO>();
        // An empty body means all, but a body of an unknown type is more likely a mistake than a
        // wish to render everything.
        if (notification.body && !container && !object)
            return;
        try {
            // An object without a sprite gives a null container, just as an empty body does.
            view()->forceRender(object ? Ref<IsoContainer>(object->sprite) : container);
        } catch (const std::exception& error) {
            IsoEngineLogger::logError(
                toString() + " " + error.what()); // one bad picture mustn't end a loading
        }
    }
};

// What lies around the grid, below all that stands on it.

class IsoEngineAddFixedEnvironment : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        // Index 0 puts it below whatever is already in the background, so of several environments
        // the latest lies lowest.
        view()->ui()->backgroundContainer()->insert(notification.bodyAs<Node>(), 0);
    }
};

class IsoEngineRemoveFixedEnvironment : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto environment = notification.bodyAs<Node>();
        // Only a node that lies in the background is disposed. One that lies elsewhere is left
        // alone, and so is one that was already removed.
        if (!environment || environment->parent() != view()->ui()->backgroundContainer())
            return;
        environment->removeFromParent();
        environment->dispose();
    }
};

/// The camera looks at a position of the grid, at once or after a glide.
class IsoEngineMoveViewToPositionCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<IsoEngineMoveViewToPositionNotificationVO>();
        const auto grid = find<IsoEngineGridProxy>()->grid();
        if (!request || !grid) // the player may just be on the way to another club
            return;
        const QPointF origin = grid->origin;
        const int cellSize = engine()->options()->gridCellSize;
        // Positions count from the origin, so that is added before scaling. Each product is cut
        // towards zero to a whole number: column 1.3 with origin 2.5 and cells of 24 gives 3.8 *
        // 24 = 91.2, so 91.
        const Pt target = IsoMath::isoToScreen({ std::trunc((request->column + origin.x()) * cellSize),
            std::trunc((request->row + origin.y()) * cellSize) });

        m_camera = view()->ui();
        m_camera->zoomAround(m_camera->zoomCoords());
        // Zero or a negative duration jumps at once. INFO_VIEW_MOVED follows in both cases, after
        // a glide only at its end.
        if (request->duration > 0) {
            Tween::to(m_camera, request->duration, { { "middleX", target.x }, { "middleY", target.y } },
                { .easing = easing::cubicInOut,
                    .onStep = { this, &IsoEngineMoveViewToPositionCommand::glide },
                    .onEnd = { this, &IsoEngineMoveViewToPositionCommand::arrive } });
        } else {
            m_camera->moveTo(target.x, target.y);
            arrive();
        }
    }

private:
    // Runs on each step of the glide. Listeners hear of the panning before the view is drawn, so
    // what they change is in the same picture.
    void glide()
    {
        send(INFO_PANNING_VIEW);
        m_camera->render();
    }
    void arrive() { send(INFO_VIEW_MOVED); }

    // Kept as a member because glide() needs it after execute() has returned.
    Ref<IsoView> m_camera;
};

// Single objects.

/// An object leaves the grid. Its picture fades, unless that is forced too.
class IsoEngineRemoveObjectCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<IsoEngineObjectNotificationVO>();
        const auto object = request->object;
        const auto ghost = action()->actionObject();
        // A member counts too while its group is the ghost, since the whole group is off the grid
        // then.
        if (ghost && (ghost == object || ghost == object->group.lock()))
            send(CMD_CANCEL_CURRENT_INTERACTION); // it has to stand on the grid to leave it
        // Throwing later would leave an object that has already lost its group and its sprite. A
        // forced removal skips the check.
        if (const auto item = object.as<IsoEngineItemInstanceVO>(); item && !request->force)
            find<IsoEngineGridProxy>()->checkRemoval({ item }); // before anything changes

        find<IsoEngineGroupProxy>()->removeObjectFromGroup(object, false);
        // The object gives up its sprite at once, even if that still fades; the fading sprite is
        // released when it is done. Sprites of other kinds don't fade and are released right away.
        if (const auto sprite = std::exchange(object->sprite, {})) {
            const auto item = sprite.as<IsoEngineItemInstanceUi>();
            if (item && !request->force)
                item->fadeOut([](const Ref<IsoEngineItemInstanceUi>& faded) { releaseSprite(faded); });
            else
                releaseSprite(sprite);
        }
        engine()->removeObject(object, request->force);
    }
};

// Without a target, or for one without a sprite, nothing happens.
class IsoEngineSetHighlightCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<IsoEngineHighlightNotificationVO>();
        if (request->highlightTarget && request->highlightTarget->sprite)
            request->highlightTarget->sprite->setHighlight(request->highlight);
    }
};

class IsoEngineRemoveAllHighlightsCommand : public EngineCommand {
public:
    void execute(const Notification&) override
    {
        for (const auto& object : engine()->getAllObjects())
            if (object->sprite)
                object->sprite->setHighlight(false);
        // Groups can have sprites of their own, which are reached through the group proxy.
        for (const auto& group : find<IsoEngineGroupProxy>()->getAllGroups())
            if (group->sprite)
                group->sprite->setHighlight(false);
    }
};

/// Something is shown on an item's sprite. Nothing happens to an item without one.
class IsoEngineAddContentToCellCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<IsoEngineCellContentNotificationVO>();
        if (!request || !request->content || !request->itemInstance)
            return;
        // The cast gives null for a missing sprite and for one of another kind. The content goes
        // to the sprite, not to the object.
        if (const auto sprite = request->itemInstance->sprite.as<IsoEngineItemInstanceUi>())
            sprite->addContent(request->content);
    }
};

// Takes content off an item's sprite again. Bad params are logged and not thrown; an item that is
// missing or has no sprite is passed over silently.
class IsoEngineRemoveContentFromCellCommand : public EngineCommand {
public:
    void execute(const Notification& notification) override
    {
        const auto request = notification.bodyAs<IsoEngineCellContentNotificationVO>();
        if (!request)
            IsoEngineLogger::logError(toString() + " no params or params of wrong type given");
        else if (!request->content)
            IsoEngineLogger::logWarn(toString() + " missing content in params");
        else if (const auto item = request->itemInstance)
            if (const auto sprite = item->sprite.as<IsoEngineItemInstanceUi>())
                sprite->removeContent(request->content);
    }
};

} // namespace

// Ties each command name to its class. CMD_CANCEL_CURRENT_INTERACTION, sent by clearing and
// removing, comes from interactionCommands().
EngineCommands sceneCommands()
{
    return {
        { CMD_SET_OPTIONS, command<IsoEngineSetOptions> },
        { CMD_SET_ISO_SPACE, command<IsoEngineSetSpaceCommand> },
        { CMD_CLEAR_GRID, command<IsoEngineClearUserGridCommand> },
        { CMD_DISPOSE_UI, command<IsoEngineDisposeUiCommand> },
        { CMD_RESTORE_UI, command<IsoEngineRestoreUiCommand> },
        { CMD_FORCE_RENDER, command<IsoEngineForceRenderCommand> },
        { CMD_SET_FIXED_ENVIRONMENT, command<IsoEngineAddFixedEnvironment> },
        { CMD_REMOVE_FIXED_ENVIRONMENT, command<IsoEngineRemoveFixedEnvironment> },
        { CMD_MOVE_VIEW_TO_POSITION, command<IsoEngineMoveViewToPositionCommand> },
        { CMD_REMOVE_OBJECT, command<IsoEngineRemoveObjectCommand> },
        { CMD_SET_HIGHLIGHT, command<IsoEngineSetHighlightCommand> },
        { CMD_REMOVE_ALL_HIGHLIGHS, command<IsoEngineRemoveAllHighlightsCommand> },
        { CMD_ADD_DISPLAYOBJECT_TO_SPRITE, command<IsoEngineAddContentToCellCommand> },
        { CMD_REMOVE_DISPLAYOBJECT_FROM_SPRITE, command<IsoEngineRemoveContentFromCellCommand> },
    };
}
