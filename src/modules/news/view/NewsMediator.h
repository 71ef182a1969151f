#pragma once

#include "common/userdata/UserDataVO.h"
#include "modules/team/model/vo/TeamVO.h"
#include "runtime/mvc/Mediator.h"

/// Asks for news and messages once the own player and the own team are known, and hears which were read.
class NewsMediator : public Mediator {
public:
    static constexpr auto NAME = "NewsMediator";

    NewsMediator();

private:
    void changeUser(const Ref<UserDataVO>& user);
    void changeTeam(const Ref<TeamVO>& team);
    void load();
    void readSettings();

    bool m_knowsUser = false;
    bool m_knowsTeam = false;
    bool m_hasAsked = false;
};
