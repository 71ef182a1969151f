#pragma once

#include "common/userdata/view/FriendListUi.h"
#include "modules/gui/view/HudElement.h"
#include "runtime/mvc/Mediator.h"

#include <QSet>

/// The bar of opponents and friends. It stays while a friend is visited.
class FriendListMediator : public Mediator {
public:
    static constexpr auto NAME = "FriendListMediator";

    explicit FriendListMediator(const Ref<Container>& container);

protected:
    void onRegister() override { refresh(); }

private:
    /// Once for all news that come together, such as those of each friend.
    void refreshSoon();
    void refresh();
    void showOpponents();
    void showFriends();
    void sortFriends();
    void show(int count, const FriendRow::FriendAt& friendAt);
    Ref<TeamVO> teamOf(const QString& teamId) const;
    Ref<FriendVo> entryOf(const Ref<UserDataVO>& user, const QString& teamId) const;
    void loadMissing(const Ref<List<QString>>& userIds, const Ref<List<QString>>& teamIds);

    void visit(const Ref<FriendVo>& entry);

    const Ref<FriendListUi> m_ui = make<FriendListUi>();
    const Ref<HudElement> m_place;
    bool m_showsLeague = true;
    bool m_refreshesSoon = false;
    std::vector<std::pair<int, Ref<UserDataVO>>> m_friends; // by their fans, the most first
    bool m_areFriendsSorted = false;
    QSet<QString> m_requestedUsers; // each who is missing is loaded once
};
