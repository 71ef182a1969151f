#pragma once

#include "runtime/core/Class.h"

class GameItemInstanceVO;

/// What completing something pays. Prices and losses are told as negative rewards.
class RewardVo : public Object {
public:
    RewardVo() = default;
    explicit RewardVo(const Ref<GameItemInstanceVO>& itemInstance, int experiencePoints = 0,
        int standardMoney = 0, int premiumMoney = 0, int population = 0, int contracts = 0);

    FIELDS_OF(RewardVo)
    FIELD(int, experiencePoints) = 0;
    FIELD(int, standardMoney) = 0;
    FIELD(int, population) = 0;
    FIELD(int, premiumMoney) = 0;
    FIELD(int, contracts) = 0;
    FIELD(int, stadiumCapacity) = 0;
    Weak<GameItemInstanceVO> itemInstance; // out of which the pieces of the reward fly

    /// For another item; premium money and seats are never paid twice.
    Ref<RewardVo> clone() const;

    static void describe(Description& d);
};
