#pragma once

#include "common/userdata/UserDataVO.h"
#include "modules/bet/model/vo/BetVo.h"
#include "modules/team/view/LogoRenderer.h"
#include "ui/components/WidgetRenderer.h"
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
class UserRenderer : public WidgetRenderer {
public:
    using IsOwn = std::function<bool(const Ref<UserDataVO>&)>;
    explicit UserRenderer(const IsOwn& isOwn);

    Signal<Ref<FriendVo>> visitSignal;
    Signal<Ref<FriendVo>> fetchBetSignal;

protected:
    void render(const Value& entry) override;

private:
    void showBet(const Ref<BetVo>& bet);
    void tap();

    const Ref<Clip> m_clip;
    const IsOwn m_isOwn;
    const Ref<ImageRenderer> m_avatar;
    const Ref<LogoRenderer> m_logo;
};
