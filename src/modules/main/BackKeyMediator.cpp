#include "modules/main/BackKeyMediator.h"

#include "common/logging/OnScreenLogger.h"
#include "modules/main/MainProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/view/MessageMediator.h"
#include "runtime/app/Application.h"
#include "runtime/locale/Texts.h"

namespace {

/// Asks above everything that is open. Other questions stay where they are.
class ClosingMediator : public MessageMediator {
public:
    static constexpr auto NAME = "ClosingMediator";

    explicit ClosingMediator(const Ref<ConfirmationPopupVo>& question)
        : MessageMediator(NAME)
        , m_question(question)
    {
        popup().setContent(question->headline, question->message);
        popup().setButtons({ _("No"), _("Yes") });
        popup().selectSignal.add(this, &ClosingMediator::answer);
        hear(PopupDefines::INFO_OPEN_POPUP, { this, &ClosingMediator::stayOnTop });
    }
    void goBack() override { close(); }

protected:
    void onRegister() override
    {
        MessageMediator::onRegister();
        popup().setNpc(npc(m_question->npc));
        show(true);
    }

private:
    /// Without a connection, its message comes again while this one is open.
    void stayOnTop(const Value& opened)
    {
        if (opened == Value(popup().displayObject()))
            return;
        takeOff();
        show(true);
    }
    void answer(const QString& label)
    {
        close();
        if (label == _("Yes"))
            m_question->confirmCallback(Value());
    }

    const Ref<ConfirmationPopupVo> m_question;
};

} // namespace

void BackKeyMediator::onRegister()
{
    Application& application = Application::get();
    application.on(KeyEvent::KEY_DOWN, this, &BackKeyMediator::onKeyDown);
    application.on(Application::CLOSING, this, &BackKeyMediator::onClosing);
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
        if (const auto closing = find<ClosingMediator>())
            closing->goBack(); // what opened below it later is newer on the stack
        else if (main && main->returnSignalsLength() > 0)
            main->callNextSignal();
        else
            send(PopupDefines::INFO_CONFIRMATION_REQUIRED, questionToQuit());
    } catch (const std::exception& error) {
        OnScreenLogger::warn(error.what());
    }
}

/// Whoever closes the window again while it asks has answered.
void BackKeyMediator::onClosing(Event& event)
{
    if (core()->hasMediator(ClosingMediator::NAME))
        return;
    event.preventDefault();
    core()->registerMediator(make<ClosingMediator>(questionToQuit()));
}

Ref<ConfirmationPopupVo> BackKeyMediator::questionToQuit()
{
    const auto question = make<ConfirmationPopupVo>();
    question->headline = _("Exiting Velmora");
    question->message = _("You are about to exit the Game. Do You really want to quit?");
    question->npc = "trainer";
    question->confirmCallback = { this, &BackKeyMediator::exitApp };
    return question;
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
