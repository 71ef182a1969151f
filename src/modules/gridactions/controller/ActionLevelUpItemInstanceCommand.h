#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "runtime/mvc/Command.h"

class UpgradePopupVo;

/// Asks whether an item is to be upgraded, or tells what stands in the way. Body: GridActionNotificationVo or
/// the item.
class ActionLevelUpItemInstanceCommand : public Command {
public:
    void execute(const Notification& notification) override;

private:
    void tellBusySite();
    void askForUpgrade();
    void askForPremiumMoney(const RequirementVo& missing);

    void ask(const Ref<UpgradePopupVo>& question) const;

    Ref<GameItemInstanceVO> m_instance;
    Ref<GameItemVO> m_item;
    Ref<GameItemVO> m_next;
};
