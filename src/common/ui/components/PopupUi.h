#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "runtime/time/Tween.h"
#include "ui/components/VScrollBarUi.h"
#include "ui/components/Widgets.h"

/// The popup that shows messages and questions: a header, a text and up to three buttons. It grows with the
/// text, which scrolls when it has too many lines.
class PopupUi : public Object {
public:
    static constexpr int MAX_LINES = 19;

    /// Its skin has a frame for each number of lines; see `GenericPopup`.
    explicit PopupUi(const Ref<Clip>& skin = {});

    /// The caption of the button that was pressed.
    Signal<QString> selectSignal;

    /// Markers such as "{premium_money}" in the message become icons.
    void setContent(const QString& headline, const QString& message, const QString& subheadline = {});
    /// For `btnOk`, `btnCancel` and `btnIgnore`, shown as given. One without a caption is hidden.
    void setButtons(const QStringList& labels);
    /// The second answer is the one that says yes, and has the green button, unless it is to be the first.
    void confirmWithFirst() { std::swap(m_buttons[0], m_buttons[1]); }
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);
    /// Something that stands left of the buttons.
    void addPopupItem(const Ref<Node>& item);
    void removePopupItem(const Ref<Node>& item);

    const Ref<Clip>& displayObject() const { return m_skin; }
    void dispose();

private:
    /// How far a text that doesn't fit is scrolled.
    struct Scrolling : Object {
        QSizeF window;
        double offset = 0;
        double range = 0; // 0 for a text that fits
        double step = 0; // one line, as a part of the range

        static void describe(Description& d) { d.field("offset", &Scrolling::offset); }
    };

    void select(const Ref<Button>& button);
    void arrangeButtons();
    void setMessage(const QString& message);
    /// With its icons.
    void write(const QString& message, TextAlign align);
    void scrollTo(double position);
    void applyScrolling();
    void turnWheel(PointerEvent& event);
    void beginDrag();
    void drag(PointerEvent& event);

    Ref<Clip> m_skin;
    Ref<TextField> m_message;
    const Ref<Container> m_icons = make<Container>(); // over the message, and scrolled with it
    double m_lowered = 0; // by which the message stands below its drawn place
    Widgets m_widgets;
    const Ref<PopupHeaderUi> m_header;
    const Ref<VScrollBarUi> m_scroller;
    std::vector<Ref<Button>> m_buttons;
    const Ref<SoundUi> m_sound;
    Ref<Scrolling> m_scrolling = make<Scrolling>();
    Ref<Tween> m_scrollTween;
    double m_dragStart = 0; // the offset when the finger came down
    std::optional<double> m_dragOrigin; // where it first moved
};
