/*
 * Shows the entries of one kind in a scrolling list and reports which is chosen. `m_selection`
 * notices the choice, and `select` passes it to `m_highlight`, which remembers it for
 * `selectedEntry`.
 */
#include "modules/admin/view/ui/CheatObjectSelectionUi.h"

#include "ui/components/layout/Columns.h"

namespace {

constexpr double WIDTH = 220, HEIGHT = 170;

} // namespace

CheatObjectSelectionUi::CheatObjectSelectionUi(
    const Ref<Clip>& console, const QString& kind, const CheatItemRenderer::Label& label)
    : m_list(m_widgets.add<ListUi>(
        console->need<Container>(kind + "ListContainer"), [label] { return make<CheatItemRenderer>(label); },
        make<VLayout>(CheatItemRenderer::HEIGHT), WIDTH, HEIGHT))
{
    m_list->setBehaviors({ m_selection, m_highlight });
    m_selection->selectSignal.add(this, &CheatObjectSelectionUi::select);
    m_widgets.add<VScrollBarUi>(console->need(kind + "ListScrollbar"), HEIGHT, true)->scroll(m_list);
}

void CheatObjectSelectionUi::setEntries(const Value& entries)
{
    m_list->setData(entries);
    // An empty list reports "none" by itself, so that listeners clear what hangs on the entry. The
    // highlight isn't touched here.
    if (elements(entries).empty())
        selectSignal.dispatch({});
}

Ref<Dict> CheatObjectSelectionUi::selectedEntry() const
{
    const auto& selection = m_highlight->selection();
    return selection.empty() ? Ref<Dict>() : selection.front().as<Dict>();
}

void CheatObjectSelectionUi::select(const Value& entry)
{
    // Set before the signal, so a listener that calls `selectedEntry` already gets the new entry.
    m_highlight->setSelection({ entry });
    selectSignal.dispatch(entry.as<Dict>());
}
