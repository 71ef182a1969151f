#pragma once

#include "common/userdata/view/FriendRow.h"
#include "ui/components/Button.h"

/// The bar with the opponents of the season in one tab and friends in the other, a page at a time.
class FriendListUi : public Object {
public:
    FriendListUi();

    Signal<Ref<FriendVo>> selectSignal;
    Signal<Ref<FriendVo>> fetchBetResultSignal;
    Signal<> showFriendsSignal;
    Signal<> showLeagueMembersSignal;
    auto& inviteSignal() const { return m_invite->clickSignal; }
    auto& connectFBSignal() const { return m_connect->clickSignal; }

    /// What the bar says while it is empty.
    void setInfoText(const QString& text) { m_clip->write("infotext", text.toUpper()); }
    void setFriends(int count, const FriendRow::FriendAt& friendAt, const Ref<UserDataVO>& ownUser);
    /// Offers to join the social network in place of friends.
    void setFacebookConnectInfo();

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    Ref<UserRenderer> makeTile();
    /// A button that turns the bar by so many tiles.
    Ref<Button> makePager(const char* name, int tiles);
    void chooseTab(bool isLeague);
    void updatePagers();

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<FriendRow> m_row;
    const Ref<Button> m_first, m_previous, m_next, m_last;
    const Ref<Button> m_league, m_friends;
    const Ref<Button> m_connect;
    const Ref<Button> m_invite;
    Ref<UserDataVO> m_ownUser;
};
