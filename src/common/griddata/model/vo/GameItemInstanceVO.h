#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"
#include "modules/resources/model/vo/ResourceVO.h"

/// An item on a grid. Its id is made by the client.
class GameItemInstanceVO : public IsoEngineItemInstanceVO {
public:
    explicit GameItemInstanceVO(const QString& id = {}) { this->id = id; }

    /// None for one that only its id is known of.
    Ref<GameItemVO> gameItem() const { return item.as<GameItemVO>(); }

    Ref<StateInstanceVo> stateInstance; // which may have the next ones with it
    QString orientation; // "N", "E", "S", "W"; none counts as "N"
    bool inQueue = false; // an action for it waits; others are refused meanwhile
    Ref<ResourceVO> resource;
    bool initialPlacing = false; // loaded and not drawn yet: the state that it comes with isn't heard
    bool playPlacingSound = true;
};
