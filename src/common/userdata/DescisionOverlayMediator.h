#pragma once

#include "common/userdata/DescisionUI.h"
#include "runtime/mvc/Mediator.h"

/// Lets the player choose between the clubs of two accounts that are to be joined.
class DescisionOverlayMediator : public Mediator {
public:
    static constexpr auto NAME = "DescisionOverlayMediator";

    DescisionOverlayMediator();

private:
    void open(const Value& users);
    void showTeams();
    void choose(const Ref<UserDataVO>& user);
    void cancel();

    Ref<DescisionUI> m_overlay;
};
