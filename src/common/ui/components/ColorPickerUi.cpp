/*
 * Builds a palette of colours and lets one be picked from a panel that opens on a click. The
 * stored stage tells whether the panel is open: toggle sets it and close clears it. A pick goes
 * through setColor, which repaints the button, closes the panel and then sends the signal. Since
 * clicks travel up from the list through the skin to the stage, the handlers stop some of them on
 * the way.
 */
#include "common/ui/components/ColorPickerUi.h"

#include "common/ui/behaviors/Selection.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/List.h"
#include "runtime/display/Stage.h"
#include "ui/components/layout/Grids.h"

namespace {

constexpr int COLUMNS = 8;

Weak<ColorPickerUi> openPicker; // so that two palettes never cover each other

} // namespace

std::vector<uint32_t> createColorPalette()
{
    std::vector<uint32_t> colors;
    for (const uint32_t channels : { 0xFF0000, 0x00FF00, 0x0000FF, 0xFFFF00 })
        for (int column = 0; column < COLUMNS; ++column) {
            // The row's own channels grow over columns 0 to 3 (63, 127, 191, 255) and then stay
            // full; the others begin to grow at column 5 (63, 127, 191).
            const auto main = uint32_t(std::min((column + 1) / 4.0, 1.0) * 255);
            const auto other = uint32_t(std::max(0.0, (column - 4) / 4.0) * 255);
            // The factor 0x010101 copies a value into all three channels, and the masks choose
            // between the two. Red in column 5 gives 0xFF3F3F.
            colors.push_back((channels & main * 0x010101) | (~channels & 0xFFFFFF & other * 0x010101));
        }
    // Greys from black to white: column 1 gives 36, which is 0x242424, and column 7 gives 255.
    for (uint32_t column = 0; column < COLUMNS; ++column)
        colors.push_back(column * 255 / (COLUMNS - 1) * 0x010101);
    return colors;
}

ColorRenderer::ColorRenderer()
    : AbstractRenderer(ClipLibrary::shared().make("ColorItem"))
{
    displayObject().as<Clip>()->add(m_square);
}

void ColorRenderer::setSelected(bool selected)
{
    displayObject().as<Clip>()->goToAndStop(selected ? 2 : 1);
    const double side = selected ? 37 : 22;
    m_square->canvas().clear().fill(data().to<uint32_t>()).rectangle({ 1, 1, side, side });
}

ColorPickerUi::ColorPickerUi(
    const Ref<Clip>& skin, const Ref<SoundPlayer>& clickSound, const Ref<SoundPlayer>& selectSound)
    : m_skin(skin)
    , m_panel(skin->need("colorList"))
    , m_clickSound(clickSound)
    , m_selectSound(selectSound)
{
    const auto list = m_widgets.add<ListUi>(m_panel->need<Container>("list"), make<ColorRenderer>,
        make<HGridLayout>(COLUMNS, std::nullopt, QPointF(2, 2)));
    const auto selection = make<SelectionBehavior>();
    selection->selectSignal.add(this, &ColorPickerUi::pick);
    list->setBehaviors({ selection });
    list->setData(make<List<uint32_t>>(m_colors));
    m_panel->setVisible(false);

    m_button = m_widgets.add<ColorRenderer>();
    m_button->setData(m_colors.front());
    // Has to follow setData, because render falls back to the small, unselected square.
    m_button->setSelected(true);
    skin->add(m_button->displayObject());
    skin->on(PointerEvent::CLICK, this, &ColorPickerUi::toggle);
}

void ColorPickerUi::toggle(Event& event)
{
    const auto siblings = m_skin->parent();
    siblings->swap(m_skin, siblings->children().back()); // the palette covers the neighbours
    if (m_clickSound)
        m_clickSound->play();
    if (m_stage)
        return close();
    // Otherwise this same click would go on to the stage and close the palette through the
    // listener added below.
    event.stopPropagation();
    if (const auto other = openPicker.lock())
        other->close();
    openPicker = this;
    m_panel->setVisible(true);
    m_stage = m_skin->stage();
    m_stage->on(PointerEvent::CLICK, this, &ColorPickerUi::close);
    m_skin->on(Node::REMOVED_FROM_STAGE, this, &ColorPickerUi::close);
}

void ColorPickerUi::close()
{
    // The stored stage is used because close also runs when the skin is leaving the stage. Closing
    // twice does no harm.
    if (const auto stage = std::exchange(m_stage, nullptr))
        stage->off(PointerEvent::CLICK, this, &ColorPickerUi::close);
    m_skin->off(Node::REMOVED_FROM_STAGE, this, &ColorPickerUi::close);
    m_panel->setVisible(false);
}

void ColorPickerUi::pick(const Value& color, const Value& event)
{
    // If the click reached the skin, toggle would open the palette again right after setColor
    // closed it.
    event.as<Event>()->stopPropagation();
    setColor(color.to<uint32_t>());
}

void ColorPickerUi::setColor(uint32_t color)
{
    if (m_selectSound)
        m_selectSound->play();
    m_button->setData(color);
    m_button->setSelected(true);
    close();
    selectSignal.dispatch(color);
}

void ColorPickerUi::dispose()
{
    close();
    m_skin->off(this);
    selectSignal.removeAll();
    m_widgets.end();
}
