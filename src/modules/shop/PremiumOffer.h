#pragma once

#include "modules/popups/model/vo/PopupVos.h"
#include "modules/shop/ShopDefines.h"

/// Lets "Yes" send the notification if the player has the premium money that it costs, and else open the shop
/// where premium money is sold.
inline void offerForPremium(
    ConfirmationPopupVo& question, double price, double owned, const QString& notification, const Value& body)
{
    const bool canPay = price <= owned;
    question.confirmNotification = canPay ? notification : QString(ShopDefines::INFO_SHOP_REQUIRED);
    question.confirmData = canPay ? body : Value(ShopDefines::TAB_PAYMENT);
}
