#pragma once

#include "runtime/input/KeyEvent.h"
#include "runtime/mvc/Core.h"

/// Lets the back key close what was opened last. When nothing is open, it asks whether to quit: without that
/// question the program doesn't end.
class BackKeyMediator : public Mediator {
public:
    static constexpr auto NAME = "BackKeyMediator";

    BackKeyMediator()
        : Mediator(NAME)
    {
    }

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void onKeyDown(KeyEvent& event);
    void onExiting(Event& event);
    void onSuspending();
    void askToQuit();
    void exitApp();
};
