/*
 * Shows the chosen option and drops out a panel with a list of all options. New data arrives in
 * render, which keeps the selection if it can; a click in the list arrives in pick. Both use
 * setSelection to bring the stored option, the element on show and the list's choice into line,
 * but only pick sends selectSignal. The stage is stored only while the panel is open.
 */
#include "common/ui/components/ComboBoxUi.h"

#include "runtime/core/List.h"
#include "runtime/display/Stage.h"
#include "ui/components/layout/Columns.h"

namespace {

constexpr double PANEL_HEIGHT = 300;

} // namespace

ComboBoxUi::ComboBoxUi(const Ref<Clip>& skin, const ListUi::Factory& renderer)
    : WidgetRenderer(skin)
    , m_skin(skin)
    , m_panel(skin->need("dropOut"))
    , m_openButton(m_widgets.add<Button>(skin->need("btnFadeIn")))
    , m_closeButton(m_widgets.add<Button>(skin->need("btnFadeOut")))
    , m_activeElement(m_widgets.keep(renderer()))
{
    const auto holder = skin->need<Container>("activeOption");
    // What the skin already holds here is hidden before the real element is added, which so stays
    // visible.
    for (const auto& drawn : holder->children())
        drawn->setVisible(false);
    holder->add(m_activeElement->displayObject());
    holder->setTouchable(false); // the button lies behind it

    const auto place = m_panel->need<Container>("listContainer");
    // The left margin is kept on the right too: a panel 200 wide with the list at 10 leaves 180.
    m_list = m_widgets.add<ListUi>(
        place, renderer, make<VLayout>(), m_panel->width() - 2 * place->x(), PANEL_HEIGHT);
    m_list->setBehaviors({ m_choice });
    m_scrollBar = m_widgets.add<VScrollBarUi>(m_panel->need("contentScrollbar"), PANEL_HEIGHT, true);
    m_list->contentOverflowChangeSignal.add(this, &ComboBoxUi::fitPanel);
    m_scrollBar->scroll(m_list);

    m_choice->selectSignal.add(this, &ComboBoxUi::pick);
    m_openButton->clickSignal.add(this, &ComboBoxUi::open);
    m_closeButton->clickSignal.add(this, &ComboBoxUi::close);
    skin->on(Node::REMOVED_FROM_STAGE, this, &ComboBoxUi::close);
    // Brings the buttons and the panel into the closed state; there is no stage to leave yet.
    close();
}

void ComboBoxUi::fitPanel()
{
    // Content 120 high gives a background of 120, content 500 high stops at 300 and scrolls.
    m_panel->need<Node>("background")->setHeight(std::min(m_list->contentSize().y(), PANEL_HEIGHT));
}

void ComboBoxUi::open()
{
    m_stage = m_skin->stage();
    m_choice->setSelection({ m_selection }); // which the last preview may have hidden
    m_openButton->setVisible(false);
    m_closeButton->setVisible(true);
    m_panel->setVisible(true);
    m_skin->on(PointerEvent::MOUSE_DOWN, this, &ComboBoxUi::keepPress);
    // A press that gets as far as the stage closes the panel.
    m_stage->on(PointerEvent::MOUSE_DOWN, this, &ComboBoxUi::close);
}

void ComboBoxUi::close()
{
    m_skin->off(PointerEvent::MOUSE_DOWN, this, &ComboBoxUi::keepPress);
    if (const auto stage = std::exchange(m_stage, nullptr))
        stage->off(PointerEvent::MOUSE_DOWN, this, &ComboBoxUi::close);
    m_openButton->setVisible(true);
    m_closeButton->setVisible(false);
    m_panel->setVisible(false);
}

void ComboBoxUi::render(const Value& data)
{
    m_list->setData(data);
    const auto options = data.as<AnyList>();
    const int count = options ? options->size() : 0;
    // An option that is also among the new ones stays selected. Otherwise the first is taken, or
    // none if the list is empty.
    for (int i = 0; i < count; ++i)
        if (!m_selection.isNone() && options->get(i) == m_selection)
            return;
    setSelection(count > 0 ? options->get(0) : Value());
}

void ComboBoxUi::setSelection(const Value& option)
{
    m_selection = option;
    m_activeElement->setData(option);
    m_choice->setSelection({ option });
}

void ComboBoxUi::pick(const Value& option)
{
    // The reference may point into something that setSelection replaces, so the signal needs a
    // copy.
    const Value picked = option;
    setSelection(picked);
    close();
    selectSignal.dispatch(picked);
}

void ComboBoxUi::dispose()
{
    // An empty skin marks a combo box that is already disposed. close still needs the skin, so it
    // is cleared only after that.
    if (!m_skin)
        return;
    close();
    m_skin->off(Node::REMOVED_FROM_STAGE, this, &ComboBoxUi::close);
    selectSignal.removeAll();
    m_skin = nullptr;
    WidgetRenderer::dispose();
}
