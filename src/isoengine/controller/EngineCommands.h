#pragma once

#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "runtime/mvc/Core.h"

/// What the engine obeys: the class that handles each notification.
using EngineCommands = std::vector<CommandRow>;
EngineCommands interactionCommands(); // placing, moving and upgrading
EngineCommands sceneCommands(); // the grid as a whole, the camera, and single objects
EngineCommands groupCommands();
EngineCommands unitCommands();

/// What many of them do.
class EngineCommand : public Command {
protected:
    Ref<IsoEngineProxy> engine() const { return find<IsoEngineProxy>(); }
    Ref<IsoEngineActionProxy> action() const { return find<IsoEngineActionProxy>(); }
    Ref<IsoEngineMediator> view() const { return find<IsoEngineMediator>(); }

    /// Gives an object its sprite, unless it has one or isn't to be seen.
    void makeSprite(const Ref<IsoEngineObjectVO>& object) const;
    /// Brings the sprite to the object's cell.
    void placeSprite(const Ref<IsoEngineObjectVO>& object) const;
    /// Takes a sprite out of wherever it is, and ends it.
    static void releaseSprite(const Ref<IIsoEngineObjectUi>& sprite);
    /// Forgets the rules of an interaction that is over.
    void dropRules() const;
};
