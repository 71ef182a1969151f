#pragma once

#include "runtime/event/Event.h"

/// A key went down or up. Repeats of a held key aren't told.
class KeyEvent : public Event {
public:
    static constexpr auto KEY_DOWN = "keyDown";
    static constexpr auto KEY_UP = "keyUp";

    /// The layer's own codes. Letters and digits have the code of their upper-case character. No key has code
    /// 94, which the game takes for a second back key.
    enum Code {
        UNKNOWN = 0,
        BACKSPACE = 8,
        TAB = 9,
        ENTER = 13,
        BACK = 27, // Escape on a keyboard, the back button on a phone
        SPACE = 32,
        PAGE_UP = 33,
        PAGE_DOWN = 34,
        END = 35,
        HOME = 36,
        LEFT = 37,
        UP = 38,
        RIGHT = 39,
        DOWN = 40,
        DELETE_KEY = 46,
        F1 = 112, // up to F12 = 123
        PUNCTUATION = 256 // all other printable keys, told apart by their character
    };

    KeyEvent(const QString& type, int keyCode, int characterCode)
        : Event(type, true, true)
        , keyCode(keyCode)
        , characterCode(characterCode)
    {
    }

    const int keyCode;
    const int characterCode; // 13 for Enter, 0 for keys without a character
    bool shift = false;
    bool control = false;
};
