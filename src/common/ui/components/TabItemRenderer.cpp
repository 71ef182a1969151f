#include "common/ui/components/TabItemRenderer.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Reading.h"
#include "runtime/input/PointerEvent.h"

namespace {

constexpr double HEIGHT = 24;
constexpr double LABEL_X = 20;
constexpr double LABEL_MARGIN = 25; // right of the label

struct Look {
    uint32_t fill;
    uint32_t text;
};
constexpr Look SELECTED { 0xD60A0A, 0xFFFFFF }, STANDARD { 0xE7E7E7, 0x4E4E4E },
    HOVERED { 0xF8F8F8, 0x4E4E4E };
constexpr uint32_t OUTLINE = 0xB9B9B9;

} // namespace

TabItemRenderer::TabItemRenderer(const Ref<Clip>& skin, bool autoSize, const SizeCallback& maximumWidth)
    : AbstractRenderer(skin ? skin : ClipLibrary::shared().make("ShopTabButton"))
    , m_skin(displayObject().as<Clip>())
    , m_label(m_skin->need<TextField>("label"))
    , m_maximumWidth(maximumWidth)
{
    m_skin->insert(m_shape, 0);
    m_skin->setButtonMode(true);
    m_skin->setPointerChildren(false);
    m_skin->setCached(true);
    if (autoSize)
        m_label->setAutoSize(TextField::AutoSize::Left);
    if (const auto icon = m_skin->child<Clip>("icon")) {
        icon->goToAndStop(1);
        icon->setVisible(false);
    }
    m_label->setX(LABEL_X);
    m_skin->on(PointerEvent::ROLL_OVER, this, &TabItemRenderer::enter);
    m_skin->on(PointerEvent::ROLL_OUT, this, &TabItemRenderer::leave);
    setSelected(false);
}

void TabItemRenderer::render(const Value& name)
{
    m_label->setText(name.to<QString>().toUpper());
    trim();
    draw();
}

void TabItemRenderer::setSelected(bool selected)
{
    m_selected = selected;
    if (selected) {
        m_pressed = m_hovered = false;
        m_skin->off(PointerEvent::MOUSE_DOWN, this, &TabItemRenderer::press);
        m_skin->off(PointerEvent::MOUSE_UP, this, &TabItemRenderer::release);
        if (const auto parent = m_skin->parent())
            parent->add(m_skin);
    } else {
        m_skin->on(PointerEvent::MOUSE_DOWN, this, &TabItemRenderer::press);
        m_skin->on(PointerEvent::MOUSE_UP, this, &TabItemRenderer::release);
    }
    draw();
}

void TabItemRenderer::enter()
{
    if (m_selected)
        return;
    m_hovered = true;
    const auto parent = m_skin->parent();
    if (parent && parent->size() > 1)
        parent->setIndex(m_skin, parent->size() - 2); // only the selected one lies above it
    draw();
}

void TabItemRenderer::leave()
{
    m_hovered = m_pressed = false;
    draw();
}

void TabItemRenderer::press()
{
    m_pressed = true;
    draw();
}

void TabItemRenderer::release()
{
    m_pressed = false;
    draw();
}

double TabItemRenderer::neededWidth() const { return m_label->textWidth() + LABEL_MARGIN + m_label->x(); }

void TabItemRenderer::trim()
{
    const double limit = m_maximumWidth ? m_maximumWidth(m_label->text()) : -1;
    if (limit <= -1 || limit >= neededWidth())
        return;
    QString text = m_label->text();
    do {
        text = text.chopped(1);
        m_label->setText(text + "...");
    } while (neededWidth() > limit && !text.isEmpty());
}

void TabItemRenderer::draw()
{
    const bool isRaised = m_selected || (m_pressed && m_hovered);
    const double slant = isRaised ? 24 : 20;
    const double top = HEIGHT - slant;
    const double width = neededWidth();
    const Look& look = isRaised ? SELECTED : m_hovered ? HOVERED : STANDARD;

    m_label->setY(roundHalfUp(top / 2));
    m_label->setTextColor(look.text);
    if (!m_maximumWidth)
        m_label->setWidth(width - slant);
    m_shape->canvas()
        .clear()
        .fill(0, 0)
        .rectangle({ 5, -10, width - 10, 44 }) // for fingers
        .fill(look.fill)
        .line(1, OUTLINE)
        .polygon({ { { slant, top }, { width - slant, top }, { width, HEIGHT }, { 0, HEIGHT } } });
}
