/*
 * Ties the console's "message" field to a scroll text and a scroll bar, with the mouse wheel over
 * the text passed on to the bar. The text is emptied through the scroll widget but read straight
 * from the field.
 */
#pragma once

#include "common/ui/components/TextScrollUi.h"
#include "runtime/clip/Clip.h"
#include "ui/components/VScrollBarUi.h"
#include "ui/components/Widgets.h"

/// Where a message to a player is written.
class UserMessageUi : public Object {
public:
    explicit UserMessageUi(const Ref<Clip>& console)
        : m_text(console->need<TextField>("message"))
        , m_scroll(m_widgets.add<TextScrollUi>(m_text))
    {
        m_text->setMultiline(true);
        const auto bar = m_widgets.add<VScrollBarUi>(console->need("userMessageListScrollbar"), 150, true);
        bar->scroll(m_scroll);
        m_scroll->mouseWheelSignal.add(&*bar, &VScrollBarUi::onMouseWheel);
        reset();
    }

    QString message() const { return m_text->text(); }
    void reset() { m_scroll->setData(""); }

    void dispose() { m_widgets.end(); }

private:
    const Ref<TextField> m_text;
    // Must stay declared before m_scroll, whose initializer already adds to it.
    Widgets m_widgets;
    const Ref<TextScrollUi> m_scroll;
};
