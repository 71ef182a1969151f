/*
 * Passes keys, activation and wishes to quit to listeners, and ends the program if they don't
 * object. Each way out leads to `exit`, which marks the program as exiting at once but leaves the
 * event loop only at the end of the turn.
 */
#include "runtime/app/Application.h"

#include "runtime/app/Errors.h"
#include "runtime/net/UrlLoader.h"
#include "runtime/sound/Sound.h"
#include "runtime/time/Background.h"
#include "runtime/time/Clock.h"
#include "runtime/time/Tween.h"

#include <QCoreApplication>

namespace {

Ref<KeyEvent> keyEvent(const QString& type, int keyCode, int characterCode, bool shift, bool control)
{
    const auto event = make<KeyEvent>(type, keyCode, characterCode);
    event->shift = shift;
    event->control = control;
    return event;
}

} // namespace

Application::Application() = default;

Application& Application::get()
{
    // Never deleted, so its destructor can't run among those of other statics at shutdown.
    static auto& application = *new Ref<Application>(make<Application>());
    return *application;
}

void Application::pressKey(int keyCode, int characterCode, bool shift, bool control)
{
    // Makes a new event for each receiver, so the input doesn't get one that has already been
    // dispatched.
    const auto press = [&] { return keyEvent(KeyEvent::KEY_DOWN, keyCode, characterCode, shift, control); };
    guarded("handling a key", [&] {
        if (!dispatch(*press()))
            return;
        if (keyCode == KeyEvent::BACK)
            exit();
        else
            m_input->key(*press());
    });
}

void Application::releaseKey(int keyCode, int characterCode, bool shift, bool control)
{
    // The application's own listeners aren't asked about a release, even if they kept the press.
    guarded("handling a key",
        [&] { m_input->key(*keyEvent(KeyEvent::KEY_UP, keyCode, characterCode, shift, control)); });
}

void Application::activate(bool active)
{
    guarded("changing the activation", [&] { dispatch(active ? ACTIVATE : DEACTIVATE); });
}

void Application::close()
{
    const auto event = make<Event>(CLOSING, false, true);
    guarded("closing the window", [&] { dispatch(*event); });
    // Reached even if a listener throws, so an error alone doesn't keep the window open.
    if (!event->isDefaultPrevented())
        exit();
}

void Application::requestExit()
{
    const auto event = make<Event>(EXITING, false, true);
    if (dispatch(*event))
        exit();
}

void Application::exit()
{
    m_exiting = true;
    // `quit` would ask the window first, which asks the player.
    Clock::get().atEndOfTurn([] { QCoreApplication::exit(); });
}

void Application::endRun()
{
    UrlLoader::endRun();
    background::endRun();
    Sound::endRun();
    Tween::endRun();
    Clock::get().endRun();
    m_stage->removeAll();
}
