/*
 * Handles back keys, the closing of the window and the exit itself. A back key goes first to an
 * open closing message, then to the return signals in MainProxy, and otherwise leads to the
 * question. A "Yes" calls exitWhenSaved(), which looks again and again until no change is under
 * way or the time is up; exitApp() then sets bypassExit and requests the exit. onExiting() cancels
 * an exit that comes without this flag.
 */
#include "modules/main/BackKeyMediator.h"

#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/logging/OnScreenLogger.h"
#include "modules/main/MainProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/view/MessageMediator.h"
#include "runtime/app/Application.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

namespace {

constexpr double LONGEST_SAVING = 5000; // ms

/// Speaks above everything, also what opens later: without a connection, its message comes again.
class ClosingMediator : public MessageMediator {
public:
    static constexpr auto NAME = "ClosingMediator";

    /// Without a question it says that the program is about to end, which nothing takes back.
    explicit ClosingMediator(const Ref<ConfirmationPopupVo>& question = {})
        : MessageMediator(NAME)
        , m_question(question)
    {
        if (question) {
            popup().setContent(question->headline, question->message);
            popup().setButtons({ _("No"), _("Yes") });
        } else {
            popup().setContent(_("Exiting Velmora"), _("Wait while your changes are saved ..."));
            popup().setButtons({});
            popup().addPopupItem(ClipLibrary::shared().make("WaitingBall"));
        }
        popup().selectSignal.add(this, &ClosingMediator::answer);
        hear(PopupDefines::INFO_OPEN_POPUP, { this, &ClosingMediator::stayOnTop });
    }
    // Tells the two forms apart: with a question the message waits for an answer, without one it
    // shows that saving goes on and ignores the back key.
    bool isAsking() const { return bool(m_question); }
    void confirm()
    {
        // Closes first, since the callback runs exitWhenSaved(), which registers the waiting
        // message only when no ClosingMediator is there.
        close();
        m_question->confirmCallback(Value());
    }
    void goBack() override
    {
        if (isAsking())
            close();
    }

protected:
    void onRegister() override
    {
        MessageMediator::onRegister();
        popup().setNpc(npc("trainer"));
        show(true);
    }

private:
    void stayOnTop(const Value& opened)
    {
        // The message's own opening is skipped; otherwise showing it again could call this method
        // without end.
        if (opened == Value(popup().displayObject()))
            return;
        takeOff();
        show(true);
    }
    void answer(const QString& label) { label == _("Yes") ? confirm() : close(); }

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

/// A sign-out that was under way begins the game anew; whoever wanted to leave it leaves.
void BackKeyMediator::onRemove()
{
    // Goes first: with the listeners gone, onExiting() can't cancel the exit requested below.
    Application::get().off(this);
    if (m_isLeaving)
        Application::get().requestExit();
}

void BackKeyMediator::onKeyDown(KeyEvent& event)
{
    constexpr int SECOND_BACK_KEY = 94;
    if (event.keyCode != KeyEvent::BACK && event.keyCode != SECOND_BACK_KEY)
        return;
    // Done before the search for a receiver, so that the key counts as handled even when the code
    // below throws.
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

/// Whoever closes the window again while it asks has answered, and doesn't want to wait while it saves.
void BackKeyMediator::onClosing(Event& event)
{
    const auto closing = find<ClosingMediator>();
    if (closing && !closing->isAsking())
        return;
    event.preventDefault();
    if (closing)
        closing->confirm();
    else
        core()->registerMediator(make<ClosingMediator>(questionToQuit()));
}

Ref<ConfirmationPopupVo> BackKeyMediator::questionToQuit()
{
    const auto question = make<ConfirmationPopupVo>();
    question->headline = _("Exiting Velmora");
    question->message = _("You are about to exit the Game. Do You really want to quit?");
    question->npc = "trainer";
    // An absolute time, taken when the player confirms: at 12000 the limit is 17000, however often
    // exitWhenSaved() repeats.
    question->confirmCallback = { this, [this] { exitWhenSaved(Clock::get().now() + LONGEST_SAVING); } };
    return question;
}

/// At the given time at the latest.
void BackKeyMediator::exitWhenSaved(double latest)
{
    constexpr double STEP = 50; // ms
    // Checked before the message is made, so with nothing to save the program exits at once.
    if (!isSaving() || Clock::get().now() >= latest)
        return exitApp();
    // If this mediator is removed while it waits, onRemove() reads this flag and requests the exit
    // itself.
    m_isLeaving = true;
    // With steps of 50 ms this runs up to about 100 times in 5000 ms, so a message that is already
    // there is kept.
    if (!core()->hasMediator(ClosingMediator::NAME))
        core()->registerMediator(make<ClosingMediator>());
    Clock::get().after(STEP, { this, [this, latest] { exitWhenSaved(latest); } });
}

/// Before the game has started there is nothing to save.
bool BackKeyMediator::isSaving() const
{
    // Requests that merely read don't delay the exit; one that RequestQueue::isChange() accepts
    // does.
    return find<MainProxy>()->gameStarted()
        && std::ranges::any_of(find<CommunicatorRequestProxy>()->underWay(),
            [](const auto& request) { return RequestQueue::isChange(*request); });
}

void BackKeyMediator::exitApp()
{
    OnScreenLogger::log("exitApp");
    // Cleared so that onRemove() doesn't request the exit a second time.
    m_isLeaving = false;
    find<MainProxy>()->bypassExit = true;
    Application::get().requestExit();
}

void BackKeyMediator::onExiting(Event& event)
{
    OnScreenLogger::log("onExiting");
    // One exit uses the flag up: a later one needs a new confirmation, or it is cancelled again.
    if (!std::exchange(find<MainProxy>()->bypassExit, false))
        event.preventDefault();
}

void BackKeyMediator::onSuspending() { OnScreenLogger::log("onSuspending"); }
