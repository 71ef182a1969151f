#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"

/// What a card tells of an item for sale.
struct ItemOffer {
    /// `missing` is none if the player can buy it.
    ItemOffer(const RequirementVo& required, const Ref<RequirementVo>& missing);

    /// What comes first, such as "available in level 5". None: it can be chosen, also when money is missing.
    QString condition;
    QString price;
    QString icon; // "premium_money" or "standard_money"
};

/// What an item brings most of, such as "contracts" and "120/4 h". Both are empty if it brings nothing.
struct ItemGain {
    explicit ItemGain(const GameItemVO& item);

    QString icon;
    QString text;
};

/// How long it is built, such as "2 h."; none if it stands at once.
QString buildingTimeOf(const GameItemVO& item);
