#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"
#include "runtime/core/List.h"

/// Something that can be achieved.
class AchievementVo : public Object {
public:
    FIELDS_OF(AchievementVo)
    FIELD(QString, id);
    FIELD(QString, name);
    FIELD(QString, description);
    FIELD(QString, successText);
    FIELD(int, amount) = 0;
    FIELD(Ref<GameItemVO>, item);
    FIELD(QString, overlayImageUrl);

    static void describe(Description& d);
};

/// How far the player has come with it.
class AchievementInstanceVo : public Object {
public:
    FIELDS_OF(AchievementInstanceVo)
    FIELD(QString, id);
    FIELD(Ref<AchievementVo>, achievement); // none if the catalogue lacks it
    FIELD(bool, isSucceeded) = false;
    FIELD(int, currentAmount) = 0;

    static void describe(Description& d);
};

using Achievements = List<Ref<AchievementVo>>;
using AchievementInstances = List<Ref<AchievementInstanceVo>>;
