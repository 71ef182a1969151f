#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"

/// How far a kind of item is built up, from 1 on.
using ItemLevel = std::function<int(const Ref<GameItemVO>&)>;

/// Whether it stands at once, without a time of construction.
bool isInstantBuild(const GameItemVO& item);
/// Whether it is seen as a building site now.
bool isBuildingSite(const GameItemInstanceVO& instance);

/// The folder that has the pictures which the item shows now; none if it shows none.
QString selectSpritesheet(const Ref<GameItemInstanceVO>& instance, const ItemLevel& getItemLevel);
