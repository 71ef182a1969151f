#pragma once

#include "common/crafting/model/vo/LootItemVo.h"
#include "common/gamedata/model/vo/RewardVo.h"

class MatchVO;
class TrainingResultVo;

/// What a match has brought the own club.
class MatchRewardVo : public RewardVo {
public:
    FIELDS_OF(MatchRewardVo)
    Weak<MatchVO> match;
    FIELD(int, fansDifference) = 0;
    FIELD(int, visitors) = 0; // of a home match
    FIELD(int, ticketPrice) = 0; // that each of them paid
    FIELD(int, moraleDifference) = 0;
    FIELD(bool, collected) = false; // the gift
    FIELD(double, expireTime, .multiplied(1000)) = 0; // of the gift, server ms
    FIELD(Ref<LootItems>, lootItems); // the first one is the gift
    FIELD(Ref<List<Ref<TrainingResultVo>>>, playerEffects);
    FIELD(bool, showRewardCounter) = true; // how long the gift can still be collected

    static void describe(Description& d);
};

/// What helped a team in a match.
class MatchBonusVo : public Object {
public:
    bool fanBonus = false;
    bool liveBonus = false; // its owner watched
    bool cardBonus = false; // it played an action card
};
