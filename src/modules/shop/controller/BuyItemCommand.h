#pragma once

#include "common/gamedata/model/vo/BuyablePackageVO.h"
#include "common/gamedata/model/vo/GameItemVO.h"
#include "runtime/mvc/Command.h"

/// The player has chosen something in the shop: it is placed or bought, or the player hears what is missing.
class BuyItemCommand : public Command {
public:
    void execute(const Notification& notification) override;

private:
    void place(const Ref<GameItemVO>& item, bool isInventory) const;
    void offerPremiumMoney(const Ref<GameItemVO>& item, const RequirementVo& missing) const;
    void tellBusySite(const GameItemVO& item) const;
    void buyContracts(const Ref<BuyablePackageVO>& package) const;
    void buyPremiumMoney(const BuyablePackageVO& package) const;
};
