#pragma once

#include "common/gamedata/model/vo/ItemCategoryVo.h"
#include "common/gamedata/model/vo/StateVo.h"
#include "isoengine/model/vo/IsoEngineObjectVO.h"
#include "modules/sound/SoundVO.h"

/// What only some kinds of items have.
class AdditionalItemProperties : public Object {
public:
    int maxActivities = 0; // that its resource can run at once
    QString activityType;
    int shopIndex = 0; // the place among the extensions of the ground, which are sold one after the other
};

/// A kind of item, from the catalogue: its looks, prices, levels and states. Never changes once it is loaded.
class GameItemVO : public IsoEngineItemVO {
public:
    QString upgradeItemId; // what it grows into; none on the last level
    QString parentItemId; // what it has grown from; none on the first
    Ref<StateVo> initialState; // of an item that is placed
    std::vector<Ref<StateVo>> stateList;
    Ref<ItemCategoryVo> category; // none if it isn't known
    Ref<RequirementVo> staticPurchaseRequirements = make<RequirementVo>();
    int sellStandardPrice = 0; // 0: it brings nothing
    int stadiumCapacity = 0; // seats
    int fans = 0;
    std::map<QString, Ref<SoundVO>> stateSounds; // by the state's name
    Ref<AdditionalItemProperties> additionalProperties; // of some
    double maxAmountOfThisItem = -1; // on one grid; not above 0: any number
    QString shopImageUrl;
};
