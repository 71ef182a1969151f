/*
 * Asks the backend about players, tournaments, purchases and invitations, and turns the answers
 * into entries for the console. A call leaves through `request`, its answer returns to a handler
 * of the same proxy, and where it brings entries these end in `setEntries`, which keeps and
 * announces them. Purchases are first flattened into rows that hold the network's view beside the
 * backend's own; invitations are taken out of the record that wraps them. The log pages go another
 * way: they open in the browser, and nothing comes back to the console.
 */
#include "modules/admin/model/CheatProxies.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "modules/admin/CheatDefines.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/MainDefines.h"
#include "runtime/net/Browser.h"

#include <QUrl>

namespace {

// Counted on the text as typed, so blanks count too.
constexpr int SHORTEST_SEARCH = 3;

/// Whether both say the same, be it as a number or as a text.
bool isSame(const Value& a, const Value& b) { return a == b || (a && b && a.toString() == b.toString()); }

/// What the console shows of a purchase; none if it can't be read.
Ref<Dict> paymentRow(const Ref<Dict>& payment)
{
    // Stands until both records have been compared, so a row that is returned early counts as not
    // valid.
    const auto row = make<Dict>(Dict { { "valid", false } });
    const auto network = payment->get<Ref<Dict>>("facebook");
    const auto own = payment->get<Ref<Dict>>("database");
    if (!network)
        return row;
    const auto actions = network->get<Ref<AnyList>>("actions");
    // Without a list of actions there is no row at all, and `setPayments` then gives up the whole
    // answer.
    if (!actions)
        return {};
    row->set("id", network->get("request_id"));
    row->set("facebook_user_country", network->get("country"));
    // Only the last action in the list decides status and type.
    const auto last = actions->get(actions->size() - 1).as<Dict>();
    if (last) {
        row->set("facebook_status", last->get("status"));
        row->set("facebook_type", last->get("type"));
    }
    if (!own)
        return row;
    row->set("premium_amount", own->get("amount"));
    for (const auto key :
        { "currency", "price", "payment_profile_id", "timestamp", "user_got_premium_money" })
        row->set(key, own->get(key));
    // Valid takes three things: the same status, the same type, and the money handed out. `isSame`
    // also compares as text, so a number 5 on one side matches a "5" on the other.
    row->set("valid",
        last && isSame(last->get("status"), own->get("status"))
            && isSame(last->get("type"), own->get("status_type"))
            && own->get<bool>("user_got_premium_money"));
    return row;
}

} // namespace

void UserCheatProxy::searchUser(const QString& text)
{
    if (text.size() >= SHORTEST_SEARCH)
        request(CommunicatorApiDefines::CHEAT_SEARCH_USER, { { "search_string", text } },
            { this, &UserCheatProxy::setAnswer });
}

void UserCheatProxy::login(const Ref<Dict>& user)
{
    if (user)
        request(CommunicatorApiDefines::CHEAT_LOGIN, { { "id", user->get("id") } },
            { this, &UserCheatProxy::reload });
}

void UserCheatProxy::logout()
{
    request(CommunicatorApiDefines::LOGOUT, {}, { this, &UserCheatProxy::reload });
}

void UserCheatProxy::reload() { send(MainDefines::CMD_HANDLE_APPLICATION_RELOAD); }

void UserCheatProxy::fetchUserLog(const Ref<Dict>& user, const Ref<Date>& date)
{
    openLog("cheat/user/getlog", user, date);
}

void UserCheatProxy::fetchTeamLog(const Ref<Dict>& user, const Ref<Date>& date)
{
    openLog("cheat/user/getteamlog", user, date);
}

void UserCheatProxy::openLog(const QString& page, const Ref<Dict>& user, const Ref<Date>& date) const
{
    if (!user || !date)
        return;
    // The month counts from 0, hence the 1 added below: 5 March 2024 gives 20240000 + 300 + 5 =
    // 20240305. The date is read in UTC, as `dayText` does for the list it is chosen from.
    const auto [year, month, day, _1, _2, _3, _4] = date->utc();
    openInBrowser(find<FlashVarsProxy>()->getValue("apiBaseURL").to<QString>() + page
        + "?id=" + QUrl::toPercentEncoding(user->get<QString>("id"))
        + "&date=" + QString::number(year * 10000 + (month + 1) * 100 + day));
}

void UserCheatProxy::sendUserMessage(const Ref<Dict>& user, const QString& body, const QString& title)
{
    if (user)
        request(CommunicatorApiDefines::CHEAT_USER_MESSAGE,
            { { "id", user->get("id") }, { "title", title }, { "body", body } },
            { this, [this] { send(CheatDefines::INFO_USER_MESSAGE_SEND); } });
}

void TournamentCheatProxy::getTournament()
{
    request(
        CommunicatorApiDefines::CHEAT_GET_TOURNAMENT_STATUS, {}, { this, &TournamentCheatProxy::setAnswer });
}

void TournamentInstanceCheatProxy::loadChildren(const Ref<Dict>& tournament)
{
    // Instances that came with the tournament are shown without a request, even if their list is
    // empty.
    const Value instances = tournament->get("instances");
    if (instances.is<AnyList>())
        setEntries(instances);
    else
        CheatProxy::loadChildren(tournament);
}

void PaymentCheatProxy::syncPayments(const Ref<Dict>& user)
{
    if (user)
        request(CommunicatorApiDefines::CHEAT_SYNC_PAYMENTS, { { "id", user->get("id") } },
            { this, &PaymentCheatProxy::setPayments });
}

void PaymentCheatProxy::loadChildren(const Ref<Dict>& user)
{
    request("cheat/user/payments", { { "id", user->get(m_parent.field) } },
        { this, &PaymentCheatProxy::setPayments });
}

void PaymentCheatProxy::setPayments(const Ref<ResponseVo>& response)
{
    if (!response->data)
        return;
    // Filled apart from the entries on show and handed over only when complete, because one
    // unreadable purchase ends the loop.
    const auto rows = make<List<>>();
    for (const auto& payment : elements<Dict>(response->data)) {
        const auto row = paymentRow(payment);
        if (!row)
            return; // what is shown stays
        rows->add(row);
    }
    setEntries(rows);
}

void InvitationCheatProxy::loadChildren(const Ref<Dict>& user)
{
    request("cheat/user/invitations", { { "id", user->get(m_parent.field) } },
        { this, &InvitationCheatProxy::setInvitations });
}

void InvitationCheatProxy::setInvitations(const Ref<ResponseVo>& response)
{
    // An answer that is no record leaves the entries as they are.
    if (const auto data = response->data.as<Dict>())
        setEntries(data->get("invitations"));
}
