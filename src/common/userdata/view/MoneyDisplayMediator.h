#pragma once

#include "common/userdata/UserDataVO.h"
#include "common/userdata/view/MoneyDisplayUi.h"
#include "modules/gui/view/OwnGroundsMediator.h"

/// Shows what the player owns, without the rewards that are still on their way.
class MoneyDisplayMediator : public OwnGroundsMediator {
public:
    static constexpr auto NAME = "MoneyMediator";

    explicit MoneyDisplayMediator(const Ref<Container>& container);

private:
    explicit MoneyDisplayMediator(const Ref<MoneyDisplayUi>& ui);

    /// Before the own record is known, the one that is told of.
    void showUser(const Value& user) { show(user.as<UserDataVO>()); }
    void refresh() { show({}); }
    void show(const Ref<UserDataVO>& substitute);
    void showCoins(double amount) { m_ui->setStandardMoney(amount); }
    void openPayment();

    const Ref<MoneyDisplayUi> m_ui;
};
