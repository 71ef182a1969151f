/*
 * Wraps one clip and its two buttons, and hands out the clip and the click signals to whoever
 * places the overlay.
 */
#pragma once

#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

/// The welcome overlay: sign in with the social network, or play at once.
class LoginUi : public Object {
public:
    LoginUi();

    Signal<Ref<Button>, PointerEvent&>& loginSignal() { return m_connect->clickSignal; }
    Signal<Ref<Button>, PointerEvent&>& playnowSignal() { return m_playNow->clickSignal; }
    const Ref<Clip>& viewComponent() const { return m_clip; }

    void show() { m_clip->setVisible(true); }
    void hide() { m_clip->setVisible(false); }

private:
    Ref<Button> makeButton(const QString& name, const QString& label);

    // Declared before the buttons, as members are built in this order: makeButton() reads m_clip
    // and adds to m_widgets.
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<Button> m_connect;
    const Ref<Button> m_playNow;
};
