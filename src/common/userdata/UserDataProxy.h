#pragma once

#include "common/communicator2/Requests.h"
#include "common/userdata/UserDataVO.h"
#include "data/mapper/Records.h"
#include "runtime/data/Date.h"
#include "runtime/mvc/Proxy.h"

/// All known players by id: the own one, the one whose club is shown, and others.
///
/// Records are filled in place, so views may keep them; after the shown player changed they read theirs anew.
class UserDataProxy : public Proxy {
public:
    static constexpr auto NAME = "UserDataProxy";
    static constexpr auto INFO_USER_UPDATE = "UserDataProxy::INFO_USER_UPDATE"; // body: the changed record
    static constexpr auto INFO_CURRENT_USER_CHANGED
        = "UserDataProxy::INFO_CURRENT_USER_CHANGED"; // body: the new one

    UserDataProxy()
        : Proxy(NAME)
    {
    }

    /// None before the first club is shown.
    Ref<UserDataVO> myUser() const;
    /// What the own player can spend: money and level, without what is being paid and isn't off the account
    /// yet.
    Ref<UserDataVO> purse() const;
    Ref<UserDataVO> currentUser() const { return getUserById(m_currentUserId); }
    /// How often the player has left for another club, or back to the own one.
    int journeys() const { return m_journeys; }
    /// Whose club is shown, or will be when the backend has answered.
    const QString& chosenUserId() const;
    /// None if there is none yet; loads nothing.
    Ref<UserDataVO> getUserById(const QString& id) const { return m_users.find(id); }

    /// Sends the notification once for each player that came.
    void loadUsersByIds(const Ref<AnyList>& userIds, const QString& responseNotification = {});
    /// Loads a player and shows the club; none for the own one.
    void changeCurrentUser(const QString& userId = {}, const QString& responseNotification = {});
    /// Applies a record of the backend.
    void updateUser(const Value& told);
    /// The record that the login brought: the own player, whose club is then shown.
    void setMyUserData(const Value& user);
    /// Fills and answers the record of that id, and nothing else.
    Ref<UserDataVO> mapUserData(const Value& user);

    void loadDailyLoginSteps();
    /// None without a registration.
    Ref<Date> getRegisteredDate() const;

protected:
    void onRegister() override;

private:
    void handleUsers(const Ref<ResponseVo>& response, const QString& responseNotification);
    void handleMyUser(const Ref<ResponseVo>& response, const QString& responseNotification);
    void handleOtherUser(
        const Ref<ResponseVo>& response, const QString& userId, const QString& responseNotification);
    void handleDailyLoginSteps(const Ref<ResponseVo>& response);

    void setCurrentUserData(const Value& told, const QString& responseNotification = {});
    Ref<UserDataVO> apply(const Value& user);
    void rebind(const QString& userId);
    void updateSettings(const Value& user);

    Records<UserDataVO> m_users;
    QString m_myUserId;
    QString m_currentUserId;
    int m_journeys = 0;
    QString m_nextUserId; // of the latest journey, which may have ended
    Ref<RequestVo> m_journey;
    const Ref<List<>> m_dailyLoginSteps = make<List<>>();
};
