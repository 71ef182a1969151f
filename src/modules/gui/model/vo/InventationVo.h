#pragma once

#include "runtime/core/List.h"

/// An invitation that the player sent to a friend.
class InventationVo : public Object {
public:
    explicit InventationVo(const QString& id = {})
        : id(id)
    {
    }
    FIELDS_OF(InventationVo)
    FIELD(QString, id); // of the friend
    FIELD(bool, isJoined) = false; // the friend plays now
    FIELD(bool, isBonusReceived) = false;

    static void describe(Description& d);
};

/// What it brings when so many friends have joined.
class InventationRewardVo : public Object {
public:
    explicit InventationRewardVo(int invitations = 0)
        : invitations(invitations)
    {
    }
    FIELDS_OF(InventationRewardVo)
    FIELD(int, invitations) = 0;
    FIELD(Value, rewardsData); // a list of plain records

    /// Its "id", and "premium_money" or "item_id"; nothing if there is no reward.
    Value firstReward() const;

    static void describe(Description& d);
};
