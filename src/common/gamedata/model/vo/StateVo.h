#pragma once

#include "common/gamedata/model/vo/RequirementVo.h"
#include "common/gamedata/model/vo/RewardVo.h"
#include "common/routing/model/vo/ConnectionRequirement.h"
#include "runtime/core/List.h"

class StateInstanceVo;

/// One state that an item can be in: being built, producing, ready to be collected.
class StateVo : public Object {
public:
    QString name; // one of `GameDataDefines::ITEM_STATE_...`, or another
    QString displayName; // for the wheel of actions
    QString label; // of the action that the state offers; none: its name
    QString labelNext; // of its next step while that waits
    double duration = 0; // ms; 0 for a state without time
    bool autoComplete = false; // it ends by itself: after its duration, or at once
    /// Several let the player choose; none ends the item's story. The item keeps all its states alive.
    std::vector<Weak<StateVo>> nextStates;
    Ref<RewardVo> reward = make<RewardVo>();
    bool remove = false; // the item goes when the state completes
    std::vector<Ref<ResourceRequirement>> resourceRequirements;
    std::vector<Ref<ConnectionRequirement>> connectionRequirements;
    QStringList additionalTags; // that an item has besides its own in this state
    QStringList deductionalTags; // that it loses
    // The group of states that it belongs to.
    QString profileId;
    QString profileName;
    QString profileUuid;

    /// A run of this state for an item on the grid, without times.
    Ref<StateInstanceVo> createInstance(const Ref<GameItemInstanceVO>& target);

    QString toString() const override { return "StateVo " + name; }
};

/// One state that an item on the grid runs through. Times are server milliseconds.
class StateInstanceVo : public Object {
public:
    Ref<StateVo> state;
    Weak<GameItemInstanceVO> target;
    double startTime = 0;
    double endTime = 0;
    Ref<RewardVo> reward; // bound to the item
    bool pending = false; // its timer runs
    Ref<StateInstanceVo> nextStateInstance; // that the backend has planned already
    Weak<StateInstanceVo> prevStateInstance;
};
