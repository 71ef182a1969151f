#pragma once

#include "modules/login/LoginUi.h"
#include "runtime/mvc/Mediator.h"

/// Shows the welcome overlay whenever a login is needed, until one has succeeded.
class LoginMediator : public Mediator {
public:
    static constexpr auto NAME = "LoginMediator";

    explicit LoginMediator(const Ref<Container>& module);

private:
    void showOverlay();
    void closeOverlay();
    void signIn();
    void playNow();

    Ref<LoginUi> m_overlay;
};
