#include "modules/main/BackKeyMediator.h"

#include "common/logging/OnScreenLogger.h"
#include "modules/main/MainProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/app/Application.h"
#include "runtime/locale/Texts.h"

void BackKeyMediator::onRegister()
{
    Application& application = Application::get();
    application.on(KeyEvent::KEY_DOWN, this, &BackKeyMediator::onKeyDown);
    application.on(Application::EXITING, this, &BackKeyMediator::onExiting);
    application.on(Application::SUSPEND, this, &BackKeyMediator::onSuspending);
}

void BackKeyMediator::onRemove() { Application::get().off(this); }

void BackKeyMediator::onKeyDown(KeyEvent& event)
{
    constexpr int SECOND_BACK_KEY = 94;
    if (event.keyCode != KeyEvent::BACK && event.keyCode != SECOND_BACK_KEY)
        return;
    event.preventDefault();
    event.stopImmediatePropagation();
    try {
        const auto main = find<MainProxy>();
        if (main && main->returnSignalsLength() > 0)
            main->callNextSignal();
        else
            askToQuit();
    } catch (const std::exception& error) {
        OnScreenLogger::warn(error.what());
    }
}

void BackKeyMediator::askToQuit()
{
    const auto question = make<ConfirmationPopupVo>();
    question->headline = _("Exiting Velmora");
    question->message = _("You are about to exit the Game. Do You really want to quit?");
    question->npc = "trainer";
    const auto main = find<MainProxy>();
    question->useStage = !main || !main->gameStarted(); // popups of the game itself are still hidden
    question->confirmCallback = { this, &BackKeyMediator::exitApp };
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

void BackKeyMediator::exitApp()
{
    OnScreenLogger::log("exitApp");
    find<MainProxy>()->bypassExit = true;
    Application::get().requestExit();
}

void BackKeyMediator::onExiting(Event& event)
{
    OnScreenLogger::log("onExiting");
    if (!std::exchange(find<MainProxy>()->bypassExit, false))
        event.preventDefault();
}

void BackKeyMediator::onSuspending() { OnScreenLogger::log("onSuspending"); }
