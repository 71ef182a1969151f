#pragma once

#include "modules/admin/view/CheatObjectFormatter.h"
#include "modules/admin/view/ui/CheatObjectUi.h"
#include "modules/admin/view/ui/UserMessageUi.h"
#include "modules/admin/view/ui/UserSearchUi.h"
#include "runtime/data/Date.h"

/// The console's screen. What it does to a user, it does to the one who was chosen last; none at first.
class CheatUi : public Object {
public:
    using IsEditable = std::function<bool(const QString& key, const QString& kind)>;

    CheatUi(const Ref<Clip>& console, const Ref<CheatObjectFormatter>& formatter,
        const IsEditable& isEditable, const CheatItemRenderer::Mark& editMark);

    Signal<> closeSignal;
    Signal<Ref<Dict>, QString> entrySelectSignal; // an entry or none, and its kind
    Signal<QString> userSearchSignal;
    Signal<Ref<Dict>> loginSignal;
    Signal<> logoutSignal;
    Signal<Ref<Dict>, QString> sendMessageSignal;
    Signal<Ref<Dict>, Ref<Date>> fetchLogSignal;
    Signal<Ref<Dict>, Ref<Date>> fetchTeamLogSignal;
    Signal<Ref<Dict>> syncPaymentsSignal;
    Signal<QString, QString, Ref<Dict>, QString> entryChangedSignal; // new text, key, entry, kind

    void setModuleContent(const QString& kind, const Value& entries, const Ref<CheatProperties>& properties);
    void setLogDates(const Ref<List<>>& dates) { m_logDate->setData(dates); }
    const Ref<Clip>& displayObject() const { return m_console; }

    void dispose() { m_widgets.end(); }

private:
    void addButton(const QString& name, const QString& label, const std::function<void()>& click);
    Ref<Dict> user() const;
    Ref<Date> logDate() const { return m_logDate->selection().as<Date>(); }
    void sendMessage();

    const Ref<Clip> m_console;
    Widgets m_widgets;
    const Ref<ComboBoxUi> m_logDate;
    const Ref<UserSearchUi> m_search;
    const Ref<UserMessageUi> m_message;
    std::map<QString, Ref<CheatObjectUi>> m_panels; // by kind
};
