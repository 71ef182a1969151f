/*
 * Links the list of entries, the box of keys and the value field of one kind. Choosing an entry
 * refills the keys, choosing a key refreshes the value, and the button sends the edited text out
 * as a signal. `m_entry` is the record that all of this reads from.
 */
#include "modules/admin/view/ui/CheatObjectUi.h"

CheatObjectUi::CheatObjectUi(const Ref<Clip>& console, const QString& kind,
    const CheatItemRenderer::Label& label, const CheatItemRenderer::Condition& isEditable,
    const CheatItemRenderer::Mark& editMark)
    : m_kind(kind)
    , m_editor(console->need(kind + "Properties"))
    , m_value(m_editor->need<TextField>("value"))
    , m_isEditable(isEditable)
    , m_entries(m_widgets.add<CheatObjectSelectionUi>(console, kind, label))
    , m_properties(m_widgets.add<ComboBoxUi>(
          m_editor->need("properties"), [=] { return make<CheatItemRenderer>(label, isEditable, editMark); }))
    , m_set(m_widgets.add<Button>(m_editor->need("btnOk"), "set"))
{
    m_entries->selectSignal.add(this, &CheatObjectUi::showEntry);
    m_properties->selectSignal.add(this, &CheatObjectUi::showValue);
    m_set->clickSignal.add(this, &CheatObjectUi::changeValue);
    // With no entry yet, this empties the field and locks it and the button.
    showValue();
}

void CheatObjectUi::showEntry(const Ref<Dict>& entry)
{
    m_entry = entry;
    QStringList keys = entry ? entry->keys() : QStringList();
    // Without properties, all keys of the entry are listed.
    if (m_accessibleProperties)
        keys.removeIf([this](const QString& key) { return !m_accessibleProperties->has(key); });
    keys.sort();
    m_properties->setData(make<List<>>(std::vector<Value>(keys.begin(), keys.end())));
    // Needed even if the key on show is the same as before, because its value now comes from
    // another entry.
    showValue();
    selectEntrySignal.dispatch(entry, m_kind);
}

void CheatObjectUi::showValue()
{
    const auto key = m_properties->selection().to<QString>();
    const bool isEditable = m_entry && m_isEditable(key);
    // Null lifts the limit left by the key shown before.
    m_value->setAllowedCharacters(
        isEditable && m_accessibleProperties ? m_accessibleProperties->restriction(key) : QString());
    m_value->setInput(isEditable);
    m_value->setFocusable(isEditable);
    m_set->setEnabled(isEditable);
    m_value->setText(m_entry ? m_entry->get<QString>(key) : QString());
}

void CheatObjectUi::changeValue()
{
    // The button is enabled only for an editable key of an entry, so there is an entry to send.
    changeValueSignal.dispatch(m_value->text(), m_properties->selection().to<QString>(), m_entry, m_kind);
}
