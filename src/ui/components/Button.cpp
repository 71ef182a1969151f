/*
 * Turns clicks on a skin into `clickSignal` and shows the button's state through the skin's
 * frames, alpha and filters. Whether it is enabled is not stored here: the skin's button mode says
 * so, and `click`, `disable` and `leaveStage` go by it. `m_active` is separate and keeps `enable`
 * and `disable` from changing the frame while it is set.
 */
#include "ui/components/Button.h"

#include "runtime/app/Application.h"
#include "runtime/display/Filters.h"

Button::Button(const Ref<Clip>& skin, const QString& label, const Ref<SoundPlayer>& sound)
    : m_viewComponent(skin)
    , m_sound(sound)
    , m_label(label)
{
    if (!skin)
        throw ArgumentError("Button: viewComponent not set!");
    skin->goToAndStop(1);
    // During construction a subclass's override would not be reached; this version is what runs.
    Button::renderLabel();
    skin->setPointerChildren(false);
    skin->setButtonMode(true);
    skin->on(Node::REMOVED_FROM_STAGE, this, &Button::leaveStage);
    // For touch, the finger's end is the click. The skin's own click event is then stopped, so
    // that listeners further on don't hear of it too.
    if (Application::get().input().mode() == Input::Mode::Touch) {
        skin->on(PointerEvent::TOUCH_END, this, &Button::click);
        skin->on(PointerEvent::CLICK, this, &Button::swallow);
    } else
        skin->on(PointerEvent::CLICK, this, &Button::click);
}

void Button::setLabel(const QString& label)
{
    m_label = label;
    renderLabel();
}

void Button::setAutoResize(bool on)
{
    m_autoResize.autoResize = on;
    renderLabel();
}

void Button::setMinResizeNum(double size)
{
    m_autoResize.minResizeNum = size;
    renderLabel();
}

void Button::renderLabel()
{
    renderIcon();
    const QString text = m_label.toUpper();
    const auto caption = m_viewComponent->child("label");
    if (const auto field = caption.as<TextField>())
        return renderText(*field, text);
    const auto holder = caption.as<Container>();
    if (!holder)
        return;
    const auto line = holder->child<TextField>("txt");
    const auto lines = holder->child<TextField>("txt2");
    renderText(*line, text);
    // The text must be set before it is measured. With a margin of 2, a field 100 wide has room
    // for 96; a text 97 wide goes to `txt2`, if there is one.
    const bool isTooLong = lines && line->textWidth() > line->width() - 2 * TextField::MARGIN;
    line->setVisible(!isTooLong);
    if (lines) {
        lines->setVisible(isTooLong);
        renderText(*lines, isTooLong ? text : "");
    }
}

void Button::renderIcon()
{
    const auto icon = m_viewComponent->child<Clip>("icon");
    if (!icon)
        return;
    icon->setVisible(icon->hasLabel(m_label));
    if (icon->visible())
        icon->goToAndStop(m_label);
    else
        icon->goToAndStop(1);
}

void Button::renderText(TextField& field, const QString& text)
{
    field.setText(text);
    m_autoResize.checkLabelSizes(field);
}

void Button::click(PointerEvent& event)
{
    if (!enabled())
        return;
    if (m_sound)
        m_sound->play();
    clickSignal.dispatch(this, event);
}

void Button::swallow(Event& event) { event.stopImmediatePropagation(); }

void Button::enable()
{
    m_viewComponent->off(PointerEvent::MOUSE_OUT, this, &Button::showHighlight);
    m_viewComponent->setFilters({});
    m_viewComponent->setAlpha(1);
    m_viewComponent->setButtonMode(true);
    m_viewComponent->setPointerEnabled(true);
    // An active button keeps its frame. `activate(false)` clears the flag first, so that it gets
    // past this.
    if (m_active)
        return;
    if (m_viewComponent->hasLabel("_up"))
        m_viewComponent->goToAndStop("_up");
    else
        m_viewComponent->goToAndStop(1);
}

void Button::disable(double alpha)
{
    // A second call changes nothing, not even the alpha.
    if (!enabled())
        return;
    m_viewComponent->setButtonMode(false);
    if (m_active)
        return;
    const auto& labels = m_viewComponent->labels();
    // Searched from the back, so of several such labels the last one listed counts. When one is
    // found, the alpha isn't used.
    const auto inactive = std::find_if(
        labels.rbegin(), labels.rend(), [](const auto& label) { return label.name.contains("_inactive"); });
    if (inactive != labels.rend())
        return m_viewComponent->goToAndStop(inactive->frame);
    m_viewComponent->goToAndStop(1);
    m_viewComponent->setAlpha(alpha);
}

void Button::highlight()
{
    showHighlight();
    // Shown again whenever the mouse leaves, until `enable`, or `activate` with a look for it,
    // takes the listener off.
    m_viewComponent->on(PointerEvent::MOUSE_OUT, this, &Button::showHighlight);
}

void Button::showHighlight()
{
    // Made at first use, shared by all buttons and never freed.
    static const auto& glow = *new Ref<Filter>(make<GlowFilter>(GlowFilter::Style {
        .color = 0xFF0000, .alpha = 0.95, .blurX = 10, .blurY = 10, .strength = 10, .quality = 2 }));
    if (m_viewComponent->hasLabel("_highlight"))
        m_viewComponent->goToAndStop("_highlight");
    else
        m_viewComponent->setFilters({ glow });
}

void Button::activate(bool on)
{
    m_active = on;
    if (!on)
        return enable();
    // Without that frame only the flag changes, and the button can still be clicked.
    if (!m_viewComponent->hasLabel("_active"))
        return;
    m_viewComponent->goToAndStop("_active");
    m_viewComponent->setButtonMode(false);
    m_viewComponent->setPointerEnabled(false);
    m_viewComponent->off(PointerEvent::MOUSE_OUT, this, &Button::showHighlight);
}

void Button::leaveStage()
{
    // A disabled or active look without button mode stays as it is.
    if (enabled())
        m_viewComponent->goToAndStop(1);
}

void Button::destruct()
{
    // A second call ends here. Methods that go through the skin, such as `enabled`, must not be
    // called after the first.
    if (!m_viewComponent)
        return;
    clickSignal.removeAll();
    m_viewComponent->off(this);
    m_viewComponent->removeAll();
    m_viewComponent = nullptr;
}
