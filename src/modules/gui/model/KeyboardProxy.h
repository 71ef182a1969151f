#pragma once

#include "runtime/event/EventDispatcher.h"
#include "runtime/mvc/Proxy.h"

#include <QSet>

class KeyEvent;

/// The keys that are held down. Its data is what key events come from: the stage, or nothing.
class KeyboardProxy : public Proxy {
public:
    static constexpr auto NAME = "KeyboardProxy";

    explicit KeyboardProxy(const Ref<EventDispatcher>& source)
        : Proxy(NAME, source)
    {
    }

    bool isDown(int keyCode) const { return m_codes.contains(keyCode); }
    /// In either case.
    bool isCharDown(const QString& character) const { return m_characters.contains(character.toUpper()); }

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void press(KeyEvent& key);
    void release(KeyEvent& key);

    QSet<int> m_codes;
    QSet<QString> m_characters;
};
