#pragma once

#include "common/ui/components/ComboBoxUi.h"
#include "modules/admin/model/CheatProperties.h"
#include "modules/admin/view/ui/CheatObjectSelectionUi.h"

/// One kind of object: its entries, and the values of the chosen one. The value on show is always that of the
/// key on show.
class CheatObjectUi : public Object {
public:
    CheatObjectUi(const Ref<Clip>& console, const QString& kind, const CheatItemRenderer::Label& label,
        const CheatItemRenderer::Condition& isEditable, const CheatItemRenderer::Mark& editMark);

    /// An entry or none, and the kind.
    Signal<Ref<Dict>, QString> selectEntrySignal;
    /// The new text, its key, the entry and the kind.
    Signal<QString, QString, Ref<Dict>, QString> changeValueSignal;

    void setAccessibleProperties(const Ref<CheatProperties>& properties)
    {
        m_accessibleProperties = properties;
    }
    void setEntries(const Value& entries) { m_entries->setEntries(entries); }
    Ref<Dict> selectedEntry() const { return m_entries->selectedEntry(); }

    void dispose() { m_widgets.end(); }

private:
    void showEntry(const Ref<Dict>& entry);
    void showValue();
    void changeValue();

    const QString m_kind;
    const Ref<Clip> m_editor;
    const Ref<TextField> m_value;
    const CheatItemRenderer::Condition m_isEditable;
    Ref<CheatProperties> m_accessibleProperties;
    Ref<Dict> m_entry;

    Widgets m_widgets;
    const Ref<CheatObjectSelectionUi> m_entries;
    const Ref<ComboBoxUi> m_properties;
    const Ref<Button> m_set;
};
