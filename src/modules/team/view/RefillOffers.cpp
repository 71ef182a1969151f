/*
 * Turns lost freshness or morale into a confirmation question with a premium price. Both public
 * functions work out what is missing to 100, have the configuration proxy price it, fill in the
 * text and pass it to offer(), together with the command and a body that carries the quoted price.
 * Nothing is restored here: the functions only send a request for a confirmation popup.
 */
#include "modules/team/view/RefillOffers.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/PopupDefines.h"
#include "modules/shop/PremiumOffer.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "modules/team/view/ui/utils/PlayerState.h"
#include "runtime/locale/Texts.h"

using StringUtils::replace;

namespace {

void offer(
    const Notifier& asker, const QString& message, int price, const QString& notification, const Value& body)
{
    const auto question = make<ConfirmationPopupVo>();
    question->npc = "trainer";
    question->message = message;
    offerForPremium(*question, price, asker.find<UserDataProxy>()->purse()->premiumMoney, notification, body);
    asker.send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

} // namespace

void offerFreshness(const Notifier& asker, const Ref<Players>& players)
{
    const int count = players->size();
    // An empty list asks nothing, and must stop here because the average below divides by count.
    if (count == 0)
        return;
    int missing = 0;
    for (const auto& player : *players)
        missing += 100 - player->freshness;
    const int price = asker.find<PortalConfigurationProxy>()->calculatePremiumMoneyForFreshness(missing);
    // The average is rounded up: two players at 70 and 85 freshness miss 30 + 15 = 45, and (45 +
    // 1) / 2 gives 23. The price above rests on the sum, 45, not on this average.
    const QString average = QString::number((missing + count - 1) / count) + "% ";
    const QString message = count == 1
        ? replace(_("Do you want to refresh %1$s for %3$s {premium_money} with %2$s {freshness_blue}?"),
            { formatPlayerNames(players->items), average, price })
        : replace(_("Do you want to fill in for the missing %2$s {freshness_blue} of these %1$s "
                    "players with %3$s {premium_money}?"),
            { count, average, price });
    offer(asker, message, price, TeamDefines::CMD_RESTORE_PLAYERS_FRESHNESS,
        make<PlayersNotificationVo>(players, price));
}

void offerMorale(const Notifier& asker, const Ref<TeamVO>& team, int players)
{
    if (asker.find<CommunicatorRequestProxy>()->isSentFor(CommunicatorApiDefines::BOOST_MORALE, team))
        return; // paid a moment ago
    const int missing = 100 - team->morale;
    const int price = asker.find<PortalConfigurationProxy>()->calculatePremiumMoneyForMorale(missing);
    const QString message = replace(_("Do you want to renew the missing %2$s {morale} of the performing %1$s "
                                      "players for %3$s {premium_money}?"),
        { players, missing, price });
    offer(asker, message, price, TeamDefines::CMD_RESTORE_TEAM_MORALE,
        make<TeamNotificationVo>(team, QString(), nullptr, nullptr, price));
}
