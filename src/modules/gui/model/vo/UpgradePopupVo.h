#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"
#include "modules/popups/model/vo/PopupVos.h"

/// Asks whether an item is to be upgraded. The callbacks and what would withdraw the question don't count
/// here. Without a headline it is "Upgrade", without a character the manager asks.
class UpgradePopupVo : public ConfirmationPopupVo {
public:
    // Each is shown beside the question, if there is one.
    Ref<GameItemVO> item; // the present level
    Ref<GameItemVO> nextItem;
};
