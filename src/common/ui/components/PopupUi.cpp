#include "common/ui/components/PopupUi.h"

#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "ui/utils/TextFitting.h"

namespace {

constexpr int MIN_LINES = 4;
constexpr int FRAMES_A_LINE = 10;
constexpr double GAP_X = 10;
constexpr double SCROLLER_HEIGHT = 490;
constexpr double SCROLL_SECONDS = 0.5;
constexpr double TEXT_MARGINS = 5; // above and below the lines

} // namespace

PopupUi::PopupUi(const Ref<Clip>& skin)
    : m_skin(skin ? skin : ClipLibrary::shared().make("GenericPopup"))
    , m_message(m_skin->need<TextField>("message"))
    , m_header(m_widgets.add<PopupHeaderUi>(
          m_skin->need("header"), "", "", PopupHeaderOptions { .hasClose = false }))
    , m_scroller(m_widgets.add<VScrollBarUi>(m_skin->need("scroller"), SCROLLER_HEIGHT))
    , m_sound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
{
    m_skin->goToAndStop(1);
    m_skin->setCached(true);
    m_skin->on(PointerEvent::WHEEL, this, &PopupUi::turnWheel);
    m_skin->on(PointerEvent::TOUCH_BEGIN, this, &PopupUi::beginDrag);
    m_skin->on(PointerEvent::TOUCH_MOVE, this, &PopupUi::drag);
    m_skin->add(m_icons);
    m_scroller->displayObject()->setVisible(false);
    m_scroller->scrollSignal.add(this, [this](double, double position) { scrollTo(position); });
    for (const char* name : { "btnOk", "btnCancel", "btnIgnore" }) {
        const auto button = m_widgets.add<Button>(m_skin->need(name), QString(), m_sound);
        button->clickSignal.add(this, &PopupUi::select);
        m_buttons.push_back(button);
    }
}

void PopupUi::select(const Ref<Button>& button)
{
    selectSignal.dispatch(button->displayObject()->need<TextField>("label")->text());
}

void PopupUi::setContent(const QString& headline, const QString& message, const QString& subheadline)
{
    m_header->setHeadline(headline);
    m_header->setSubheadline(subheadline);
    setMessage(message);
}

void PopupUi::setMessage(const QString& message)
{
    m_message->setScrollRect({});
    write(message, TextAlign::Left);
    const int lines = m_message->lineCount();
    const int shown = std::clamp(lines, MIN_LINES, MAX_LINES);
    const double lineHeight = m_message->line(0).height;
    m_message->setY(m_message->y() - std::exchange(m_lowered, 0));
    m_skin->goToAndStop((shown - MIN_LINES) * FRAMES_A_LINE + 1);
    if (lines < MIN_LINES) {
        write(message, TextAlign::Center);
        m_lowered = (shown - lines) * lineHeight / 2;
        m_message->setY(m_message->y() + m_lowered);
    }
    m_message->setHeight(lines * lineHeight + TEXT_MARGINS);
    m_icons->setPosition(m_message->x(), m_message->y());

    const bool scrolls = lines > shown;
    m_scrolling->offset = 0;
    m_scrolling->window = { m_message->width(), shown * lineHeight };
    m_scrolling->range = scrolls ? m_message->height() - m_scrolling->window.height() : 0;
    m_scrolling->step = scrolls ? lineHeight / m_scrolling->range : 0;
    applyScrolling();

    m_message->setSelectable(!scrolls); // a finger on it scrolls
    m_message->setPointerEnabled(!scrolls);
    m_scroller->displayObject()->setVisible(scrolls);
    m_scroller->setScrollArea(0, m_scrolling->range, 0, m_scrolling->step);
    m_scroller->setScrollPosition(NAN, 0);
}

void PopupUi::write(const QString& message, TextAlign align)
{
    m_message->setDefaultFormat({ .align = align });
    m_message->setText(message);
    m_icons->removeAll();
    for (const auto& icon : replaceTextByIcon(*m_message)) {
        icon->setPosition(icon->x() - m_message->x(), icon->y() - m_message->y());
        m_icons->add(icon);
    }
}

void PopupUi::scrollTo(double position)
{
    if (m_scrollTween)
        m_scrollTween->stop();
    m_scrollTween = Tween::to(m_scrolling, SCROLL_SECONDS, { { "offset", position * m_scrolling->range } },
        { .onStep = { this, &PopupUi::applyScrolling } });
}

void PopupUi::applyScrolling()
{
    std::optional<QRectF> window;
    if (m_scrolling->range > 0)
        window = QRectF({ 0, m_scrolling->offset }, m_scrolling->window);
    m_message->setScrollRect(window);
    m_icons->setScrollRect(window);
}

void PopupUi::turnWheel(PointerEvent& event)
{
    if (m_scrolling->range > 0)
        m_scroller->setScrollPosition(NAN, m_scroller->scrollPosition() - event.wheel * m_scrolling->step);
}

void PopupUi::beginDrag()
{
    m_dragStart = m_scrolling->offset;
    m_dragOrigin = {};
}

void PopupUi::drag(PointerEvent& event)
{
    const double y = event.positionIn(*m_skin).y();
    if (!m_dragOrigin)
        m_dragOrigin = y;
    else if (m_scrolling->range > 0)
        m_scroller->setScrollPosition(NAN, (m_dragStart + *m_dragOrigin - y) / m_scrolling->range);
}

void PopupUi::setButtons(const QStringList& labels)
{
    for (int i = 0; i < int(m_buttons.size()); ++i) {
        m_buttons[i]->setVisible(!labels.value(i).isEmpty());
        fitTextsize(*m_buttons[i]->displayObject()->need<TextField>("label"), labels.value(i));
    }
    arrangeButtons();
}

/// Side by side in the middle.
void PopupUi::arrangeButtons()
{
    double width = -GAP_X;
    for (const auto& button : m_buttons)
        width += button->visible() ? button->displayObject()->width() + GAP_X : 0;
    double x = -width / 2;
    for (const auto& button : m_buttons)
        if (button->visible()) {
            button->displayObject()->setX(x);
            x += button->displayObject()->width() + GAP_X;
        }
}

void PopupUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_sound->setSound(click);
    m_header->setSound(close);
}

/// To the left of the buttons, which make room so that all stand in the middle.
void PopupUi::addPopupItem(const Ref<Node>& item)
{
    const double room = (item->width() + GAP_X) / 2;
    double right = room + GAP_X / 2; // if there is no button
    double middle = INFINITY;
    for (const auto& button : m_buttons) {
        Node& skin = *button->displayObject();
        if (button->visible()) {
            skin.setX(skin.x() + room);
            right = std::min(right, skin.x());
        }
        middle = std::min(middle, skin.y() + skin.height() / 2);
    }
    item->setPosition(right - item->width() - GAP_X, middle - item->height() / 2);
    m_skin->add(item);
}

void PopupUi::removePopupItem(const Ref<Node>& item)
{
    if (item->parent() == m_skin)
        m_skin->remove(item);
}

void PopupUi::dispose()
{
    if (!m_skin)
        return;
    if (m_scrollTween)
        m_scrollTween->stop();
    selectSignal.removeAll();
    m_skin->off(this);
    m_widgets.end();
    m_skin = nullptr;
}
