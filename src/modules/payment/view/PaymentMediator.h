#pragma once

#include "common/gamedata/model/vo/BuyablePackageVO.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/mvc/Mediator.h"

/// Tells the player how purchases went, and why there is nothing to buy.
class PaymentMediator : public Mediator {
public:
    static constexpr auto NAME = "PaymentMediator";

    PaymentMediator();

private:
    void thank(const Ref<BuyablePackageVO>& package) const;
    void offerSync(InfoPopupVo& popup) const;
};
