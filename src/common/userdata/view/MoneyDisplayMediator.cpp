/*
 * Shows the player's money and contracts and opens the payment tab of the shop from both plus
 * buttons. News about users or rewards ends in show(), which works out all three amounts again
 * from the user record and the pending rewards. Only INFO_SET_COINS writes an amount directly, and
 * it lasts until the next show().
 */
#include "common/userdata/view/MoneyDisplayMediator.h"

#include "common/userdata/UserDataProxy.h"
#include "modules/admin/CheatDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/shop/ShopDefines.h"

MoneyDisplayMediator::MoneyDisplayMediator(const Ref<Container>& container)
    : MoneyDisplayMediator(make<MoneyDisplayUi>())
{
    container->add(m_ui->displayObject());
}

MoneyDisplayMediator::MoneyDisplayMediator(const Ref<MoneyDisplayUi>& ui)
    : OwnGroundsMediator(NAME, ui->displayObject(),
        make<HudElement>(make<InterfaceLayout>(ui->displayObject(), std::nullopt, InterfaceLayout::ALIGN_LEFT,
                             InterfaceLayout::ALIGN_TOP, 20, 20),
            QPointF(-210, 0)))
    , m_ui(ui)
{
    m_ui->addPremiumMoneySignal().add(this, &MoneyDisplayMediator::openPayment);
    m_ui->addContractsSignal().add(this, &MoneyDisplayMediator::openPayment);
    hear(UserDataProxy::INFO_USER_UPDATE, { this, &MoneyDisplayMediator::showUser });
    hear(UserDataProxy::INFO_CURRENT_USER_CHANGED, { this, &MoneyDisplayMediator::showUser });
    hear(GuiDefines::INFO_SINGLE_REWARD_RECIEVED, { this, &MoneyDisplayMediator::refresh });
    hear(GuiDefines::INFO_REWARD_COLLECTED, { this, &MoneyDisplayMediator::refresh });
    hear(CheatDefines::INFO_SET_COINS, { this, &MoneyDisplayMediator::showCoins });
}

void MoneyDisplayMediator::show(const Ref<UserDataVO>& substitute)
{
    // The own record wins even when the news is about somebody else, such as a player who is
    // visited. Without either, the display keeps what it shows.
    const auto own = find<UserDataProxy>()->myUser();
    const auto user = own ? own : substitute;
    if (!user)
        return;
    const auto rewards = find<RewardProxy>(); // starts later
    const auto pending
        = [&](const char* type) { return rewards ? rewards->getPendingRewardAmount(type) : 0; };
    // With 500 owned and 20 pending it shows 480, and a later call shows 500 once the 20 are no
    // longer pending. Without RewardProxy nothing is taken off.
    m_ui->setPremiumMoney(user->premiumMoney - pending(RewardProxy::TYPE_PREMIUMMONEY));
    m_ui->setStandardMoney(user->standardMoney - pending(RewardProxy::TYPE_STANDARDMONEY));
    m_ui->setContracts(user->contracts - pending(RewardProxy::TYPE_CONTRACTS));
}

void MoneyDisplayMediator::openPayment() { send(ShopDefines::INFO_SHOP_REQUIRED, ShopDefines::TAB_PAYMENT); }
