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
    const Ref<IsoEngineProxy>& engine() const { return known(m_engine); }
    const Ref<IsoEngineActionProxy>& action() const { return known(m_action); }
    const Ref<IsoEngineMediator>& view() const { return known(m_view); }

    /// Gives an object its sprite, unless it has one or isn't to be seen.
    void makeSprite(const Ref<IsoEngineObjectVO>& object) const;
    /// Brings the sprite to the object's cell.
    void placeSprite(const Ref<IsoEngineObjectVO>& object) const;
    /// Takes a sprite out of wherever it is, and ends it.
    static void releaseSprite(const Ref<IIsoEngineObjectUi>& sprite);
    /// Forgets the rules of an interaction that is over.
    void dropRules() const;

private:
    /// Thousands of objects come with a grid: each command looks up a part of the engine once.
    template <class T> const Ref<T>& known(Ref<T>& part) const
    {
        if (!part)
            part = find<T>();
        return part;
    }

    mutable Ref<IsoEngineProxy> m_engine;
    mutable Ref<IsoEngineActionProxy> m_action;
    mutable Ref<IsoEngineMediator> m_view;
};
