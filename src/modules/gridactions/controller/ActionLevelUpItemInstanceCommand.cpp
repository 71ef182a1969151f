/*
 * Finds out what stands between an item and its next level, and answers with one popup or message.
 * The checks run in a fixed order: whether there is a next level, whether a builder is free, and
 * whether the purchase requirements are met. execute fills m_instance, m_item and m_next first,
 * and the other methods rely on them. Nothing is upgraded here: the popup carries a command and
 * its body, which are meant for the moment the player agrees.
 */
#include "modules/gridactions/controller/ActionLevelUpItemInstanceCommand.h"

#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/BusySite.h"
#include "common/userdata/UserDataProxy.h"
#include "common/utils/date/Formatters.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gridactions/notifications/GridActionNotificationVo.h"
#include "modules/gui/NumberFormatter.h"
#include "modules/gui/model/vo/UpgradePopupVo.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/Messages.h"
#include "modules/resources/model/ResourceProxy.h"
#include "modules/shop/ShopDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/locale/Texts.h"

using StringUtils::replace;

namespace {

QString priceOf(const GameItemVO& item)
{
    return formatRequirements(*item.staticPurchaseRequirements, true, true);
}

/// Lets the confirmation run a command for an item.
void confirmWith(
    UpgradePopupVo& question, const char* command, const Ref<GameItemInstanceVO>& instance, int premiumMoney)
{
    question.confirmNotification = command;
    question.confirmData = make<GridActionNotificationVo>(instance, Ref<GridActionVO>(), premiumMoney);
}

} // namespace

void ActionLevelUpItemInstanceCommand::execute(const Notification& notification)
{
    const auto action = notification.bodyAs<GridActionNotificationVo>();
    // The wheel wraps the item, others send it bare. The body has to be one of the two, since the
    // item is used unchecked from here on.
    m_instance = action ? action->itemInstance : notification.bodyAs<GameItemInstanceVO>();
    m_item = m_instance->gameItem();
    // The last level has no upgrade, and the command ends without a word. An id that leads to no
    // item is broken data instead, and raises an error below.
    if (m_item->upgradeItemId.isEmpty())
        return;
    const auto items = find<ItemProxy>();
    m_next = items->getItemById(m_item->upgradeItemId);
    if (!m_next)
        throw Error("item " + m_item->id + " has an unknown upgrade: " + m_item->upgradeItemId);

    // Builders come before money, so nobody is asked to pay for work that can't start. What counts
    // are the resources of the next level's first state.
    if (!find<ResourceProxy>()->isResourceAvailable(m_next->initialState->resourceRequirements))
        return tellBusySite();
    // None if nothing is missing. A league step can't be bought, so it is told before any offer of
    // premium money, even if money is short as well.
    const auto missing = items->getMissingItemPurchaseRequirements(
        m_next, find<UserDataProxy>()->purse(), find<TeamProxy>()->myTeam());
    if (!missing)
        askForUpgrade();
    else if (missing->leagueStep > 0)
        tellPlayer(*this,
            replace(_("get promoted to leaguestep %1$s before building this item"),
                { m_next->staticPurchaseRequirements->leagueStep }));
    else
        askForPremiumMoney(*missing);
}

/// All builders are at work. Whoever employs them may grow.
void ActionLevelUpItemInstanceCommand::tellBusySite()
{
    const BusySite site(*this, *m_next);
    if (!site.upgrade())
        return tellPlayer(*this, site.message(), _("Attention"));
    const auto question = make<UpgradePopupVo>();
    question->headline = _("Attention");
    question->message = site.upgradeQuestion();
    // The item to upgrade is now the provider, not the one that was tapped. Agreeing runs this
    // same command again for the provider, with all its checks.
    confirmWith(*question, GridActionsDefines::CMD_LEVELUP_ITEM_INSTANCE, site.provider(),
        site.upgrade()->staticPurchaseRequirements->premiumMoney);
    ask(question);
}

void ActionLevelUpItemInstanceCommand::askForUpgrade()
{
    const double duration = m_next->initialState->duration;
    const auto question = make<UpgradePopupVo>();
    // The values are numbered: name, price, duration. A duration of 0 takes the second text, which
    // leaves the third value out.
    question->message
        = replace(duration > 0 ? _("Upgrade %1$s with build duration %3$s and construction cost of %2$s")
                               : _("Upgreade %1$s for %2$s?"),
            { m_item->name, priceOf(*m_next), formatDuration(duration) });
    confirmWith(*question, GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_LEVELUP, m_instance,
        m_next->staticPurchaseRequirements->premiumMoney);
    ask(question);
}

/// Which buys the missing levels and money. If there isn't enough of it either, the shop has some.
void ActionLevelUpItemInstanceCommand::askForPremiumMoney(const RequirementVo& missing)
{
    const int price = m_next->staticPurchaseRequirements->premiumMoney;
    const double owned = find<UserDataProxy>()->purse()->premiumMoney;
    const int topUp = find<PortalConfigurationProxy>()->calculatePremiumMoneyForRequirements(missing);
    // The greater of price and top-up counts. With 20 owned, a price of 50 and a top-up of 30, the
    // player lacks 50 - 20 = 30. With a price of 10 and a top-up of 25, the price is no obstacle,
    // but 25 - 20 = 5 are lacking. With 60 owned, a price of 50 and a top-up of 30, the question
    // is whether to spend 30.
    const bool isPriceTooHigh = price > owned && price > topUp;

    const auto question = make<UpgradePopupVo>();
    question->npc = "security_female";
    if (isPriceTooHigh || topUp > owned) {
        question->message
            = replace(_("You require %1$s Premium Money. Do you want to fill up your Premium Money?"),
                { NumberFormatter().format((isPriceTooHigh ? price : topUp) - owned) });
        // Agreeing leads to the shop and carries no upgrade along, so the upgrade has to be chosen
        // again afterwards.
        question->confirmNotification = ShopDefines::INFO_SHOP_REQUIRED;
        question->confirmData = true;
    } else {
        question->message
            = replace(_("You are %1$s short. Do you want to fill in with %2$s {premium_money}?"),
                { formatRequirements(missing, false, true), NumberFormatter().format(topUp) });
        // The sum handed on is the top-up the player has just read, not the item's full premium
        // price.
        confirmWith(*question, GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_LEVELUP, m_instance, topUp);
    }
    ask(question);
}

void ActionLevelUpItemInstanceCommand::ask(const Ref<UpgradePopupVo>& question) const
{
    // These are the tapped item and its next level even when the question is about upgrading the
    // provider.
    question->item = m_item;
    question->nextItem = m_next;
    send(GridDataDefines::INFO_UPGRADE_POPUP_REQUIRED, question);
}
