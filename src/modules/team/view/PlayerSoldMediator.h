#pragma once

#include "modules/team/model/vo/PlayerVo.h"
#include "runtime/mvc/Mediator.h"

/// Tells of each player that was sold.
class PlayerSoldMediator : public Mediator {
public:
    static constexpr auto NAME = "PlayerSoldMediator";

    PlayerSoldMediator();

private:
    void tell(const Ref<PlayerVo>& player);
};
