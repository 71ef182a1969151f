#pragma once

#include "ui/components/Button.h"
#include "ui/components/Hold.h"

/// Shows and sets a position from 0 to 1 from top to bottom. Its skin has the thumb `btnDrag` and may have
/// the arrows `btnUp` and `btnDown`, a `background`, and a track of `sliderBgBegin`, `sliderBgKachel` and
/// `sliderBgEnd`.
class VScrollBarUi : public Object {
public:
    explicit VScrollBarUi(const Ref<Clip>& skin, double height, bool autohide = false, bool showTrack = false,
        double backgroundMargin = 0, const Ref<SoundPlayer>& sound = {});

    /// A NaN, which keeps the x of a list, and the position.
    Signal<double, double> scrollSignal;

    const Ref<Clip>& displayObject() const { return m_skin; }
    double scrollPosition() const { return m_scrollPosition; }

    /// The bar's length.
    void setSize(double height);
    void onMouseWheel(double delta);

    /// Keeps the bar and a `ListUi` or `TextScrollUi` in step.
    template <class Content> void scroll(const Ref<Content>& content)
    {
        content->contentOverflowChangeSignal.add(this, &VScrollBarUi::setScrollArea);
        content->scrollSignal.add(this, &VScrollBarUi::setScrollPosition);
        scrollSignal.add(&*content, &Content::scrollTo);
    }
    // What it hears of it.
    void setScrollPosition(double x, double y);
    void setScrollArea(double overflowX, double overflowY, double stepX, double stepY);

    void dispose();

private:
    double thumbRange() const { return m_height - m_thumb->displayObject()->height(); }
    void fit();
    void fitTrack(bool isShown);
    void move(double way);
    void stepUp() { move(-m_scrollStep); }
    void stepDown() { move(m_scrollStep); }
    void press(PointerEvent& event);
    void drag();
    void release();

    Ref<Clip> m_skin;
    Ref<Button> m_thumb, m_up, m_down;
    double m_height;
    double m_backgroundMargin;
    bool m_autohide;
    double m_scrollStep = 0;
    double m_scrollPosition = NAN; // until the first one comes
    bool m_locked = false; // while it tells of its position, so that a list's echo has no effect
    Ref<Hold> m_hold; // of the thumb
};
