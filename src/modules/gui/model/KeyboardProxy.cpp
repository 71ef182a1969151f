/*
 * Keeps the codes and characters of held keys in two sets, from key down to key up.
 */
#include "modules/gui/model/KeyboardProxy.h"

#include "runtime/input/KeyEvent.h"

namespace {

// Upper case, so that a key pressed as "a" and released as "A" with Shift is still removed.
QString characterOf(const KeyEvent& key) { return QString(QChar(key.characterCode)).toUpper(); }

} // namespace

void KeyboardProxy::onRegister()
{
    if (const auto source = data().as<EventDispatcher>()) {
        source->on(KeyEvent::KEY_DOWN, this, &KeyboardProxy::press);
        source->on(KeyEvent::KEY_UP, this, &KeyboardProxy::release);
    }
}

void KeyboardProxy::onRemove()
{
    if (const auto source = data().as<EventDispatcher>())
        source->off(this);
    // No key up will be heard any more.
    m_codes.clear();
    m_characters.clear();
}

void KeyboardProxy::press(KeyEvent& key)
{
    m_codes.insert(key.keyCode);
    m_characters.insert(characterOf(key));
}

void KeyboardProxy::release(KeyEvent& key)
{
    m_codes.remove(key.keyCode);
    m_characters.remove(characterOf(key));
}
