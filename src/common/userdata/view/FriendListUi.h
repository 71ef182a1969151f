#pragma once

#include "common/userdata/UserDataVO.h"
#include "modules/bet/model/vo/BetVo.h"
#include "modules/team/view/LogoRenderer.h"
#include "ui/components/Button.h"
#include "ui/components/ListUi.h"
#include "ui/components/Widgets.h"
#include "ui/images/ImageRenderer.h"

/// Somebody in the friend bar. Team and bet may be missing.
class FriendVo : public Object {
public:
    FriendVo(const Ref<UserDataVO>& user, const Ref<TeamVO>& team, const Ref<BetVo>& bet)
        : user(user)
        , team(team)
        , bet(bet)
    {
    }

    Ref<UserDataVO> user;
    Ref<TeamVO> team;
    Ref<BetVo> bet; // on a match of the team
};

/// A tile of the friend bar. Its tap visits the player, or collects a bet that was won.
class UserRenderer : public AbstractRenderer {
public:
    using IsOwn = std::function<bool(const Ref<UserDataVO>&)>;
    explicit UserRenderer(const IsOwn& isOwn);

    Signal<Value> visitSignal;
    Signal<Value> fetchBetSignal;

    void dispose() override;

protected:
    void render(const Value& entry) override;

private:
    void showBet(const Ref<BetVo>& bet);
    void tap();

    const Ref<Clip> m_clip;
    const IsOwn m_isOwn;
    Widgets m_widgets;
    const Ref<ImageRenderer> m_avatar;
    const Ref<LogoRenderer> m_logo;
};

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
    void setFriends(const Ref<List<Ref<FriendVo>>>& entries, const Ref<UserDataVO>& ownUser);
    /// Offers to join the social network in place of friends.
    void setFacebookConnectInfo();

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    Ref<Button> makePager(const char* name, const std::function<double(double position, double step)>& next);
    void chooseTab(bool isLeague);
    void updatePagers();

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<ListUi> m_list;
    const Ref<Button> m_first, m_previous, m_next, m_last;
    const Ref<Button> m_league, m_friends;
    const Ref<Button> m_connect;
    const Ref<Button> m_invite;
    Ref<UserDataVO> m_ownUser;
};
