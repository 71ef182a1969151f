#pragma once

#include "runtime/clip/Clip.h"
#include "runtime/core/Signal.h"
#include "runtime/input/PointerEvent.h"
#include "ui/components/SoundPlayer.h"
#include "ui/components/TextFieldAutoResize.h"

/// A push button on a drawn clip, its skin. All parts of a skin are optional:
///
/// | part | use |
/// |---|---|
/// | frames "_up", "..._inactive", "_highlight", "_active" | the looks; else frame 1, pale or glowing |
/// | child `label` | the caption: a text, or a clip with `txt` and, for long captions, `txt2` |
/// | child `icon` | a clip that has a frame with the caption's name |
class Button : public Object, public ITextFieldAutoResize {
public:
    explicit Button(const Ref<Clip>& skin, const QString& label = {}, const Ref<SoundPlayer>& sound = {});

    /// The button and the event that clicked it.
    Signal<Ref<Button>, PointerEvent&> clickSignal;

    const QString& label() const { return m_label; }
    /// Shown in upper case; an icon is chosen by the text as it is.
    void setLabel(const QString& label);
    void setAutoResize(bool on) override;
    void setMinResizeNum(double size) override;

    bool enabled() const { return m_viewComponent->buttonMode(); }
    void setEnabled(bool enabled) { enabled ? enable() : disable(); }
    virtual void enable();
    /// The alpha is for skins that have no look of their own for it.
    virtual void disable(double alpha = 0.5);
    /// Draws attention to the button until it is enabled anew.
    virtual void highlight();
    /// Shows that what the button opens is open. With a look for it, it can't be clicked meanwhile.
    virtual void activate(bool on);
    bool active() const { return m_active; }

    const Ref<Clip>& displayObject() const { return m_viewComponent; }
    bool visible() const { return m_viewComponent->visible(); }
    void setVisible(bool visible) { m_viewComponent->setVisible(visible); }

    /// Ends it for good and empties the skin.
    virtual void destruct();

protected:
    virtual void renderLabel();

private:
    void click(PointerEvent& event);
    void swallow(Event& event);
    void leaveStage();
    void showHighlight();
    void renderIcon();
    void renderText(TextField& field, const QString& text);

    Ref<Clip> m_viewComponent;
    Ref<SoundPlayer> m_sound;
    QString m_label;
    TextFieldAutoResize m_autoResize;
    bool m_active = false;
};
