/*
 * Decides what follows when the player has chosen something in the shop. An item must first find a
 * free resource and then be affordable; a failed check leads to a message or a question instead of
 * the placing. Packages are told apart by what they cost: those for premium money are contracts
 * and need a confirmation, the others go on to the payment. The outcome travels as a notification,
 * sent directly or stored as the "Yes" of a question.
 */
#include "modules/shop/controller/BuyItemCommand.h"

#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/griddata/model/BusySite.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/contracts/ContractsDefines.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gridactions/notifications/GridActionNotificationVo.h"
#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/StringUtils.h"
#include "modules/payment/PaymentDefines.h"
#include "modules/popups/Messages.h"
#include "modules/resources/model/ResourceProxy.h"
#include "modules/shop/PaymentModels.h"
#include "modules/shop/PremiumOffer.h"
#include "modules/shop/model/vo/BuyItemVo.h"
#include "modules/shop/model/vo/PlacingOptionsVo.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/locale/Texts.h"

using StringUtils::replace;

namespace {

// The two sums are what the player is to pay: nothing for a piece from the stock, the item's
// price, or all standard money plus a premium top-up.
Ref<PlacingOptionsVo> placingFor(const Ref<GameItemVO>& item, double standardMoney, double premiumMoney)
{
    const auto options = make<PlacingOptionsVo>();
    options->item = item;
    options->standardMoney = standardMoney;
    options->premiumMoney = premiumMoney;
    return options;
}

/// The answer would reach nobody once the shop has closed.
Ref<ConfirmationPopupVo> questionInShop()
{
    const auto question = make<ConfirmationPopupVo>();
    question->abortNotification = PopupDefines::INFO_GPU_POPUP_CLOSED;
    return question;
}

} // namespace

void BuyItemCommand::execute(const Notification& notification)
{
    const auto choice = notification.bodyAs<BuyItemVo>();
    // A choice that is neither an item nor a package has no effect. The body itself must be a
    // BuyItemVo.
    if (const auto item = choice->itemToBuy.as<GameItemVO>())
        place(item, choice->isInventoryItem);
    else if (const auto package = choice->itemToBuy.as<BuyablePackageVO>()) {
        if (package->isForPremiumMoney())
            buyContracts(package);
        else
            buyPremiumMoney(*package);
    }
}

void BuyItemCommand::place(const Ref<GameItemVO>& item, bool isInventory) const
{
    // Room is checked before money and also for pieces from the stock, since they need a free
    // resource just the same. The item must have an initial state.
    if (!find<ResourceProxy>()->isResourceAvailable(item->initialState->resourceRequirements))
        return tellBusySite(*item);
    const auto missing = find<ItemProxy>()->getMissingItemPurchaseRequirements(
        item, find<UserDataProxy>()->purse(), find<TeamProxy>()->myTeam());
    // A piece from the stock goes ahead even if purchase requirements are missing, as it is placed
    // for nothing.
    if (missing && !isInventory)
        return offerPremiumMoney(item, *missing);
    const RequirementVo& price = *item->staticPurchaseRequirements;
    const auto options
        = isInventory ? placingFor(item, 0, 0) : placingFor(item, price.standardMoney, price.premiumMoney);
    options->isInventory = isInventory;
    send(ShopDefines::INFO_SHOP_ITEM_BUY_CONFIRMED, options);
}

/// It buys what is missing, so that the player spends all standard money. If there isn't enough of it either,
/// the shop has some.
void BuyItemCommand::offerPremiumMoney(const Ref<GameItemVO>& item, const RequirementVo& missing) const
{
    const auto purse = find<UserDataProxy>()->purse();
    const auto question = questionInShop();
    // Missing premium money can't be filled in with premium money, so here "Yes" leads straight to
    // the payment tab.
    if (missing.premiumMoney > 0) {
        question->message
            = replace(_("You are %1$s {premium_money} short. Do you want to get more {premium_money}?"),
                { NumberFormatter().format(missing.premiumMoney) });
        question->confirmNotification = ShopDefines::INFO_SHOP_REQUIRED;
        question->confirmData = ShopDefines::TAB_PAYMENT;
    } else {
        // Only the gap is converted. For a price of 1000 and a purse of 700 standard money, the
        // top-up covers the missing 300, and the placing carries 700 plus that top-up.
        const int topUp = find<PortalConfigurationProxy>()->calculatePremiumMoneyForRequirements(missing);
        question->message
            = replace(_("You are %1$s short. Do you want to fill in with %2$s {premium_money}?"),
                { formatRequirements(missing, false, true), NumberFormatter().format(topUp) });
        question->npc = "security_female";
        offerForPremium(*question, topUp, purse->premiumMoney, ShopDefines::INFO_SHOP_ITEM_BUY_CONFIRMED,
            placingFor(item, purse->standardMoney, topUp));
    }
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

void BuyItemCommand::tellBusySite(const GameItemVO& item) const
{
    const BusySite site(*this, item);
    // Without an upgrade to offer there is nothing to ask, so the player just gets the message.
    if (!site.upgrade())
        return tellPlayer(*this, site.message(), _("Attention"));
    // This question doesn't come from questionInShop(), because the shop is closed right after it
    // is sent.
    const auto question = make<ConfirmationPopupVo>();
    question->headline = _("Attention");
    question->message = site.upgradeQuestion();
    question->confirmNotification = GridActionsDefines::CMD_LEVELUP_ITEM_INSTANCE;
    // The notification carries the busy provider, not the chosen item: "Yes" levels up the
    // provider for the upgrade's premium price, and the item has to be chosen again.
    question->confirmData = make<GridActionNotificationVo>(
        site.provider(), Ref<GridActionVO>(), site.upgrade()->staticPurchaseRequirements->premiumMoney);
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
    send(ShopDefines::INFO_SHOP_RELEASED);
}

void BuyItemCommand::buyContracts(const Ref<BuyablePackageVO>& package) const
{
    // A purse that holds exactly the price is enough: 50 of 50 leads to the question, 49 to the
    // message.
    if (package->price > find<UserDataProxy>()->purse()->premiumMoney)
        return tellPlayer(*this, _("you've not enough premium money to buy this item"), _("Attention"));
    const auto question = questionInShop();
    question->message = _("Do you really want to buy this contracts package?");
    question->confirmNotification = ContractsDefines::CMD_BOOST_CONTRACTS;
    question->confirmData = package;
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

// The package only serves to find its payment profile by uuid, and that profile is what gets
// purchased. If the payment proxy is missing or knows no such profile, nothing is sent.
void BuyItemCommand::buyPremiumMoney(const BuyablePackageVO& package) const
{
    const auto payments = find<IPaymentProfiles>();
    if (const auto profile = payments ? payments->getPaymentProfileByUUID(package.uuid) : nullptr)
        send(PaymentDefines::CMD_PURCHASE_PAYMENT_PROFILE, profile);
}
