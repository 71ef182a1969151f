#pragma once

#include "common/ui/behaviors/Selection.h"
#include "modules/admin/view/ui/CheatItemRenderer.h"
#include "ui/components/ListUi.h"
#include "ui/components/VScrollBarUi.h"
#include "ui/components/Widgets.h"

/// The entries of one kind. What was chosen last stays chosen, also when the list no longer has it.
class CheatObjectSelectionUi : public Object {
public:
    CheatObjectSelectionUi(
        const Ref<Clip>& console, const QString& kind, const CheatItemRenderer::Label& label);

    /// None when the list has become empty.
    Signal<Ref<Dict>> selectSignal;

    void setEntries(const Value& entries);
    Ref<Dict> selectedEntry() const;

    void dispose() { m_widgets.end(); }

private:
    void select(const Value& entry);

    Widgets m_widgets;
    const Ref<ListUi> m_list;
    const Ref<SelectionBehavior> m_selection = make<SelectionBehavior>();
    const Ref<HighlightBehavior> m_highlight = make<HighlightBehavior>();
};
