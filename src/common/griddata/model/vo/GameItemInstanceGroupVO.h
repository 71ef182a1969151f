#pragma once

#include "isoengine/model/vo/IsoEngineObjectVO.h"

/// An item that is being moved, with all that stands on it.
class GameItemInstanceGroupVO : public IsoEngineItemInstanceGroupVO {
public:
    Ref<IsoEngineObjectVO> baseObject; // the one that the player has taken

    /// What the player has taken: an item, or the one below a group.
    static Ref<IsoEngineObjectVO> baseOf(const Ref<IsoEngineObjectVO>& object)
    {
        const auto group = object.as<GameItemInstanceGroupVO>();
        return group ? group->baseObject : object;
    }
    /// Whether the player has taken this very object, alone or with all that stands on it.
    static bool isTaken(const Ref<IsoEngineObjectVO>& object)
    {
        const auto group = object->group.lock();
        return object->isDragged || (group && group->isDragged && baseOf(group) == object);
    }
};
