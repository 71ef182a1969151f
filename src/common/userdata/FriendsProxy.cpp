/*
 * Requests the friends, maps their records to users and keeps these for lookup by id. A later
 * answer replaces the whole list.
 */
#include "common/userdata/FriendsProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserMapper.h"

void FriendsProxy::loadFriends(const Value& callbackOrNotification)
{
    // The caller's callback or notification travels with the request and comes back as the second
    // argument of setFriends.
    find<CommunicatorRequestProxy>()->sendRequest(make<RequestVo>(CommunicatorApiDefines::GET_FRIENDS),
        Handler(this, &FriendsProxy::setFriends), {}, { callbackOrNotification });
}

void FriendsProxy::setFriends(const Ref<ResponseVo>& response, const Value& callbackOrNotification)
{
    const auto friends = make<List<Ref<UserDataVO>>>();
    for (const auto& record : elements<Dict>(response->data)) {
        const auto user = make<UserDataVO>();
        UserMapper().mapData(user, record);
        nameNamelessUser(*user);
        friends->add(user);
    }
    // Stored before anyone is told, so that a listener who looks up a friend finds the new list.
    m_friends = friends;
    send(UserDataDefines::INFO_FRIENDS_UPDATED, friends);
    answer(callbackOrNotification, friends);
}

Ref<UserDataVO> FriendsProxy::findFriend(const QString& id) const
{
    if (m_friends)
        for (const auto& user : *m_friends)
            if (user->id == id)
                return user;
    return {};
}

// For ids that must be known: findFriend returns null for an unknown id and before the first
// answer, and here that throws.
Ref<UserDataVO> FriendsProxy::getFriendById(const QString& id) const
{
    const auto found = findFriend(id);
    if (!found)
        throw Error("invalid friend id");
    return found;
}
