/*
 * Empties the console's "value" field, then dispatches its text whenever Enter goes down in it,
 * until dispose removes the listener.
 */
#pragma once

#include "runtime/clip/Clip.h"
#include "runtime/core/Signal.h"
#include "runtime/input/KeyEvent.h"
#include "runtime/text/TextField.h"

/// Searches when Enter is pressed.
class UserSearchUi : public Object {
public:
    explicit UserSearchUi(const Ref<Clip>& console)
        : m_text(console->need<TextField>("value"))
    {
        m_text->setText({});
        m_text->on(KeyEvent::KEY_DOWN, this, &UserSearchUi::press);
    }

    Signal<QString> seachSignal;

    void dispose() { m_text->off(this); }

private:
    void press(KeyEvent& event)
    {
        // The text goes out as typed, even when it is empty.
        if (event.keyCode == KeyEvent::ENTER)
            seachSignal.dispatch(m_text->text());
    }

    const Ref<TextField> m_text;
};
