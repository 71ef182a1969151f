/*
 * Keeps the players' records and fills them from the login, from backend answers and from server
 * events. Updates go through updateUser and visits through setCurrentUserData; both use apply,
 * which maps the data, fills gaps and reports a new level. The own and the shown player are mere
 * ids that are looked up among the records, so an id has to be set before myUser() or
 * currentUser() finds anybody. changeCurrentUser keeps its latest request, from which chosenUserId
 * tells whether the player is still on the way.
 */
#include "common/userdata/UserDataProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/errors/InvalidArgumentError.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserMapper.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/asyncupdate/AsyncUpdateProxy.h"
#include "modules/main/FlashVarsProxy.h"
#include "runtime/core/Sort.h"
#include "stdlib/utils/DateUtils.h"

namespace {

QString idOf(const Value& user) { return readMember(user, "id").to<QString>(); }

/// The user objects of an answer: one, or a list. Without an id it is nobody.
std::vector<Value> usersIn(const Value& data)
{
    // A single object is treated as a list of one. Of two entries, one with the id "7" and one
    // without an id, only the first stays; an answer with no data ends up as an empty list.
    auto users = data.is<AnyList>() ? elements(data) : std::vector { data };
    std::erase_if(users, [](const Value& user) { return idOf(user).isEmpty(); });
    return users;
}

} // namespace

void UserDataProxy::onRegister()
{
    // AsyncUpdateProxy has to be registered before this proxy, or the mapper for players isn't
    // added.
    if (const auto updates = find<AsyncUpdateProxy>())
        updates->addMapper(&Class::of<UserDataVO>(), make<UserMapper>());
}

Ref<UserDataVO> UserDataProxy::myUser() const
{
    const auto user = getUserById(m_myUserId);
    // mapUserData fills a record without naming it, so a missing name is made up on reading too.
    if (user)
        nameNamelessUser(*user);
    return user;
}

Ref<UserDataVO> UserDataProxy::purse() const
{
    // Needs a known own player, as the record is read without a check.
    const auto user = myUser();
    // A separate object that isn't among the records: the subtractions below must not touch the
    // real account, and it carries only level and money.
    const auto purse = make<UserDataVO>();
    purse->experienceLevel = user->experienceLevel;
    purse->standardMoney = user->standardMoney;
    purse->premiumMoney = user->premiumMoney;
    // With 1000 on the account and orders of 300 and 200 under way, 500 are left to spend.
    for (const auto& order : find<CommunicatorRequestProxy>()->underWay()) {
        purse->standardMoney -= order->standardMoney;
        purse->premiumMoney -= readMember(order->parameters, "withPremiumMoney").to<int>();
    }
    // The order of the arguments matters: std::max(0.0, NAN) gives 0, so an amount that isn't
    // known yet counts as nothing; the other way round it would stay NAN.
    for (double* money : { &purse->standardMoney, &purse->premiumMoney })
        *money = std::max(0.0, *money); // balls have paid the rest
    return purse;
}

Ref<UserDataVO> UserDataProxy::mapUserData(const Value& user)
{
    // An unknown id gets a record here too; apply relies on that and uses the result unchecked.
    const auto record = m_users.get(idOf(user));
    UserMapper().mapData(record, user);
    return record;
}

/// Fills the record, with what every player has: a name and pictures. Tells of a new level of the own one.
Ref<UserDataVO> UserDataProxy::apply(const Value& user)
{
    // Read before the mapping: the record is filled in place, so afterwards the old level would be
    // gone. A level of 0 stands for a player without an earlier one.
    const auto before = getUserById(idOf(user));
    const int oldLevel = before ? toInt(before->experienceLevel) : 0;
    const auto record = mapUserData(user);
    const QString baseUrl = find<FlashVarsProxy>()->getValue("baseUrl").to<QString>();
    // The mapping resets what the source lacks, so the default pictures have to be put in again
    // after each one.
    if (record->avatarImageSmallUrl.isEmpty())
        record->avatarImageSmallUrl = baseUrl + UserDataDefines::DEFAULT_AVATAR_SMALL;
    if (record->avatarImageUrl.isEmpty())
        record->avatarImageUrl = baseUrl + UserDataDefines::DEFAULT_AVATAR_BIG;
    nameNamelessUser(*record);
    // Going from level 4 to 5 is told, but neither the first filling of a record nor the rise of
    // another player.
    if (oldLevel != 0 && record->experienceLevel > oldLevel && record->id == m_myUserId)
        send(UserDataDefines::INFO_USER_LEVEL_UP, record);
    return record;
}

void UserDataProxy::updateUser(const Value& told)
{
    if (idOf(told).isEmpty())
        return;
    // From here on this object is used and not `told`, so that record, delayed updates and
    // settings come from the same data.
    const Value user = find<CommunicatorRequestProxy>()->newest<UserDataVO>(told);
    const auto record = apply(user);
    send(INFO_USER_UPDATE, record);
    if (const auto updates = find<AsyncUpdateProxy>())
        updates->replaceUpdates(record, readMember(user, "delayed_value_updates"), INFO_USER_UPDATE);
    updateSettings(user);
}

void UserDataProxy::updateSettings(const Value& user)
{
    // Other players' settings are ignored; UserSettingsProxy holds those of the own player only.
    if (idOf(user) == m_myUserId)
        find<UserSettingsProxy>()->updateSettings(readMember(user, "settings").as<Dict>());
}

void UserDataProxy::setMyUserData(const Value& user)
{
    // Has to come first: apply and updateSettings compare with this id, and without it the
    // settings that came with the login would be dropped.
    m_myUserId = idOf(user);
    setCurrentUserData(user);
}

void UserDataProxy::setCurrentUserData(const Value& told, const QString& responseNotification)
{
    const Value user = find<CommunicatorRequestProxy>()->newest<UserDataVO>(told);
    // For the player who is shown already the record isn't filled and neither notification is
    // sent; only the settings are taken over.
    if (idOf(user) != m_currentUserId) {
        const auto record = apply(user);
        if (const auto updates = find<AsyncUpdateProxy>())
            updates->replaceUpdates(record, readMember(user, "delayed_value_updates"), INFO_USER_UPDATE);
        // Set after the record is filled and before the news, so that a listener who asks for
        // currentUser() gets the new, complete record.
        m_currentUserId = record->id;
        send(INFO_CURRENT_USER_CHANGED, record);
        if (!responseNotification.isEmpty())
            send(responseNotification, record);
    }
    updateSettings(user);
}

/// A friend's record is the one in the friend list; any other visited player gets a fresh one with the
/// answer. The player who is shown keeps the record that all views have.
void UserDataProxy::rebind(const QString& userId)
{
    if (userId == m_currentUserId)
        return;
    // Adding the friend's own object makes friend list and club view share one record. The own
    // record is never removed, as myUser() looks it up.
    if (const auto user = find<FriendsProxy>()->findFriend(userId))
        m_users.add(user);
    else if (userId != m_myUserId)
        m_users.remove(userId);
}

void UserDataProxy::changeCurrentUser(const QString& userId, const QString& responseNotification)
{
    // Counted on departure, so a journey whose request fails counts as well.
    ++m_journeys;
    const auto channel = find<CommunicatorRequestProxy>();
    const bool isWayHome = userId.isEmpty() || userId == m_myUserId;
    // An empty id becomes the own one here, because chosenUserId is compared with real ids.
    m_nextUserId = isWayHome ? m_myUserId : userId;
    if (isWayHome) {
        m_journey = make<RequestVo>(CommunicatorApiDefines::GET_USER);
        channel->sendRequest(
            m_journey, Handler(this, &UserDataProxy::handleMyUser), {}, { responseNotification });
    } else {
        // The backend takes a list of ids here, even for a single player. The asked id travels
        // along, as handleOtherUser needs it for rebind.
        m_journey = make<RequestVo>(CommunicatorApiDefines::GET_USERS,
            make<GetUserDataParameters>(make<List<QString>>(List<QString> { userId })));
        channel->sendRequest(
            m_journey, Handler(this, &UserDataProxy::handleOtherUser), {}, { userId, responseNotification });
    }
}

const QString& UserDataProxy::chosenUserId() const
{
    // Looks for this very request among those under way. On the way from club "1" to "2" the
    // answer is "2"; if the request ends without a change, it is "1" again, and the same journey
    // can be started anew.
    const bool isOnTheWay = m_journey
        && std::ranges::count(find<CommunicatorRequestProxy>()->underWay(m_journey->url), m_journey) > 0;
    return isOnTheWay ? m_nextUserId : m_currentUserId;
}

void UserDataProxy::handleMyUser(const Ref<ResponseVo>& response, const QString& responseNotification)
{
    const auto users = usersIn(response->data);
    if (users.empty())
        throw InvalidResponseError(" " + response->request->url);
    // Set before the record is applied, for the same reason as in setMyUserData.
    m_myUserId = idOf(users[0]);
    setCurrentUserData(users[0], responseNotification);
}

void UserDataProxy::handleOtherUser(
    const Ref<ResponseVo>& response, const QString& userId, const QString& responseNotification)
{
    const auto users = usersIn(response->data);
    if (users.empty()) // the old club has left the screen already: without this one nothing would be there
        throw InvalidResponseError(" " + response->request->url);
    // Must come before the record is filled: it decides which object apply finds under this id,
    // the friend's, the one kept so far or a new one.
    rebind(userId);
    setCurrentUserData(users[0], responseNotification);
}

void UserDataProxy::loadUsersByIds(const Ref<AnyList>& userIds, const QString& responseNotification)
{
    // A missing list is an error of the caller and is reported before anything is sent.
    if (!userIds)
        throw InvalidArgumentError("userIds", Value());
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_USERS, make<GetUserDataParameters>(userIds)),
        Handler(this, &UserDataProxy::handleUsers), {}, { responseNotification });
}

void UserDataProxy::handleUsers(const Ref<ResponseVo>& response, const QString& responseNotification)
{
    const auto users = usersIn(response->data);
    if (!users.empty())
        rebind(idOf(users[0]));
    // Each player is told of separately: three in the answer make three notifications, and an
    // empty answer makes none. The record is looked up after updateUser, so it is filled by then.
    for (const Value& user : users) {
        updateUser(user);
        if (!responseNotification.isEmpty())
            send(responseNotification, getUserById(idOf(user)));
    }
}

void UserDataProxy::loadDailyLoginSteps()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::BONUS_GET_DAILY_LOGIN_STEPS),
        Handler(this, &UserDataProxy::handleDailyLoginSteps));
}

void UserDataProxy::handleDailyLoginSteps(const Ref<ResponseVo>& response)
{
    // The list object stays the same and only its items are replaced, so whoever kept it from an
    // earlier notification sees the new steps.
    m_dailyLoginSteps->items = elements(response->data);
    // A negative difference puts `a` first: days 3, 1, 2 become 1, 2, 3. Steps with equal days
    // keep the backend's order.
    sortStable(m_dailyLoginSteps->items, [](const Value& a, const Value& b) {
        return readNumber(readMember(a, "days")) - readNumber(readMember(b, "days"));
    });
    send(UserDataDefines::INFO_DAILY_LOGIN_STEPS_LOADED, m_dailyLoginSteps);
}

Ref<Date> UserDataProxy::getRegisteredDate() const
{
    const auto user = myUser();
    // The date is missing both before the own player is known and when the record carries no
    // registration.
    if (!user || user->registered.isEmpty())
        return {};
    return Date::fromUtc(DateUtils::getDateByDatetime(user->registered)->local()); // wherever the device is
}
