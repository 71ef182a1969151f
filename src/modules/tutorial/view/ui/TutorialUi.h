#pragma once

#include "modules/tutorial/model/vo/TutorialVo.h"
#include "runtime/display/Sprite.h"
#include "runtime/time/Timer.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

/// Plays a tutorial step by step, each with a pause for reading.
class TutorialUi : public Object {
public:
    /// The function is called after the last step.
    TutorialUi(const Ref<TutorialVo>& tutorial, const Callback<>& finished);
    ~TutorialUi() override;

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    void advance();
    void light() const;
    void showTexts() const;
    void rest();
    void skip();
    int frameOf(int step) const;

    const Ref<TutorialVo> m_tutorial;
    const Callback<> m_finished;
    const Ref<Clip> m_clip;
    const Ref<Shape> m_darkness = make<Shape>();
    Widgets m_widgets;
    const Ref<Timer> m_pause;
    int m_step = 0; // from 1
};
