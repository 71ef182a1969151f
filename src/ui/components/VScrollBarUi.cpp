/*
 * Drives a vertical scroll bar from a skin whose arrows, background and track pieces may be
 * absent. Thumb, wheel and calls meet in setScrollPosition(), which clamps the position, moves the
 * thumb and tells listeners. The scrolled list reports back through setScrollArea(), which decides
 * whether there is anything to show. While the thumb is held, the input moves it and the position
 * follows.
 */
#include "ui/components/VScrollBarUi.h"

#include "runtime/app/Application.h"

#include <QScopedValueRollback>

VScrollBarUi::VScrollBarUi(const Ref<Clip>& skin, double height, bool autohide, bool showTrack,
    double backgroundMargin, const Ref<SoundPlayer>& sound)
    : m_skin(skin)
    , m_height(height)
    , m_backgroundMargin(backgroundMargin)
    , m_autohide(autohide)
{
    skin->goToAndStop(1);
    m_thumb = make<Button>(skin->child<Clip>("btnDrag"));
    m_thumb->displayObject()->on(PointerEvent::MOUSE_DOWN, this, &VScrollBarUi::press);
    const auto arrow = [&](const QString& name, void (VScrollBarUi::*step)()) {
        const auto clip = skin->child<Clip>(name);
        if (!clip)
            return Ref<Button>();
        const auto button = make<Button>(clip, QString(), sound);
        button->clickSignal.add(this, step);
        button->setVisible(false);
        return button;
    };
    m_up = arrow("btnUp", &VScrollBarUi::stepUp);
    m_down = arrow("btnDown", &VScrollBarUi::stepDown);
    fit();
    fitTrack(showTrack);
    // Starts as if nothing could scroll, until a list tells its overflow.
    setScrollArea(0, 0, 0, 0);
}

void VScrollBarUi::fit()
{
    if (const auto background = m_skin->child("background"))
        background->setHeight(m_height + m_backgroundMargin);
    if (m_down)
        m_down->displayObject()->setY(m_height - m_down->displayObject()->height());
}

void VScrollBarUi::fitTrack(bool isShown)
{
    const auto begin = m_skin->child("sliderBgBegin");
    const auto middle = m_skin->child("sliderBgKachel");
    const auto end = m_skin->child("sliderBgEnd");
    for (const auto& piece : { begin, middle, end })
        if (piece)
            piece->setVisible(isShown);
    if (!isShown)
        return;
    const double above = begin ? begin->height() : 0;
    const double below = end ? end->height() : 0;
    if (begin)
        begin->setY(0);
    if (end)
        end->setY(m_height - below);
    if (middle) {
        middle->setY(above);
        // The middle fills what the ends leave: with a height of 200 and ends of 10 and 15, it
        // starts at 10 and is 175 high. A missing end counts as 0.
        middle->setHeight(m_height - above - below);
    }
}

void VScrollBarUi::setSize(double height)
{
    m_height = height;
    fit();
    const auto& thumb = m_thumb->displayObject();
    // A bar too short for its thumb has a negative range, which makes y negative and so hides the
    // thumb in the next line.
    thumb->setY(std::min(thumb->y(), thumbRange()));
    thumb->setVisible(thumb->y() >= 0);
}

// A delta of 5 takes the position back by 0.1.
void VScrollBarUi::onMouseWheel(double delta) { move(-delta / 50); }

void VScrollBarUi::move(double way)
{
    // The position is NaN until it is first set, and adding to that would stay NaN, so it counts
    // as 0.
    setScrollPosition(NAN, (std::isnan(m_scrollPosition) ? 0 : m_scrollPosition) + way);
}

void VScrollBarUi::setScrollPosition(double, double y)
{
    // The list answers the signal below with its own position; the lock stops that echo from
    // coming round again.
    if (m_locked || std::isnan(y))
        return;
    m_scrollPosition = std::clamp(y, 0.0, 1.0);
    // A held thumb is where the position came from, so it is left alone.
    if (!m_hold)
        m_thumb->displayObject()->setY(thumbRange() * m_scrollPosition);
    const Ref<VScrollBarUi> alive(this);
    const QScopedValueRollback lock(m_locked, true);
    // NaN tells the list to keep its horizontal position.
    scrollSignal.dispatch(NAN, m_scrollPosition);
}

void VScrollBarUi::setScrollArea(double, double overflowY, double, double stepY)
{
    m_scrollStep = stepY;
    const bool canScroll = overflowY > 0;
    // With autohide the whole skin comes and goes, and the thumb's own visibility isn't touched.
    if (m_autohide)
        return m_skin->setVisible(canScroll);
    // A bar 100 high with arrows of 15 each leaves 70, so a thumb 70 high is hidden: it would have
    // no way to go.
    double room = m_height;
    for (const auto& arrow : { m_up, m_down })
        if (arrow)
            room -= arrow->displayObject()->height();
    const auto& thumb = m_thumb->displayObject();
    thumb->setVisible(canScroll && thumb->height() < room);
}

void VScrollBarUi::press(PointerEvent& event)
{
    release();
    const auto& thumb = m_thumb->displayObject();
    m_hold = make<Hold>(m_skin, event,
        Hold::Told { .move = { this, &VScrollBarUi::drag }, .end = { this, &VScrollBarUi::release } });
    // The area has no width, which keeps the thumb on its vertical line.
    Application::get().input().startDrag(thumb, false, QRectF(thumb->x(), 0, 0, thumbRange()));
}

// With a range of 160, a thumb at 40 gives 0.25. A range of 0 with the thumb at 0 gives NaN, which
// setScrollPosition() ignores.
void VScrollBarUi::drag() { setScrollPosition(NAN, m_thumb->displayObject()->y() / thumbRange()); }

void VScrollBarUi::release()
{
    if (!m_hold)
        return;
    m_hold = nullptr;
    m_thumb->enable();
    Application::get().input().stopDrag();
}

void VScrollBarUi::dispose()
{
    if (!m_skin)
        return;
    // Has to come while m_thumb is still set, since ending a hold enables that button again.
    release();
    m_thumb->displayObject()->off(PointerEvent::MOUSE_DOWN, this, &VScrollBarUi::press);
    for (const auto& arrow : { m_up, m_down })
        if (arrow)
            arrow->destruct();
    scrollSignal.removeAll();
    m_thumb = m_up = m_down = nullptr;
    m_skin = nullptr;
}
