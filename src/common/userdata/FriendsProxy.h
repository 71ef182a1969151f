#pragma once

#include "common/communicator2/Requests.h"
#include "common/userdata/UserDataVO.h"
#include "runtime/mvc/Proxy.h"

/// The own player's friends, in the backend's order.
class FriendsProxy : public Proxy {
public:
    static constexpr auto NAME = "FriendsProxy";

    FriendsProxy()
        : Proxy(NAME)
    {
    }

    /// Tells the new list, then answers with it: a function, or the name of a notification.
    void loadFriends(const Value& callbackOrNotification = {});
    /// None before the first load.
    const Ref<List<Ref<UserDataVO>>>& getAllFriends() const { return m_friends; }
    /// An error for anybody else, and while the friends aren't known yet.
    Ref<UserDataVO> getFriendById(const QString& id) const;
    /// None for anybody else.
    Ref<UserDataVO> findFriend(const QString& id) const;

private:
    void setFriends(const Ref<ResponseVo>& response, const Value& callbackOrNotification);

    Ref<List<Ref<UserDataVO>>> m_friends;
};
