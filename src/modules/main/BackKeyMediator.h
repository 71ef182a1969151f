#pragma once

#include "runtime/input/KeyEvent.h"
#include "runtime/mvc/Core.h"

class ConfirmationPopupVo;

/// Lets the back key close what was opened last. When nothing is open, it asks whether to quit; so does
/// whoever closes the window, whatever is open. Without that question the program doesn't end, and after it
/// what the player has changed is saved first, unless that takes too long.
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
    void onClosing(Event& event);
    void onExiting(Event& event);
    void onSuspending();
    Ref<ConfirmationPopupVo> questionToQuit();
    void exitWhenSaved(double latest);
    bool isSaving() const;
    void exitApp();

    bool m_isLeaving = false; // the player has said so, and the last changes are being saved
};
