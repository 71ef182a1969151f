/*
 * Puts the console together from one panel per kind, the log date, the search, the message form
 * and the buttons. It decides nothing itself: signals of the panels are passed on as its own, and
 * each button sends a signal, where needed with the user chosen at that moment. Content takes the
 * opposite way, through `setModuleContent` to the panel of its kind.
 */
#include "modules/admin/view/ui/CheatUi.h"

#include "modules/admin/CheatDefines.h"

namespace {

QString dayText(const Value& date)
{
    const auto day = date.as<Date>()->utc();
    // The month counts from 0, so 5 March 2024 is held as 5, 2, 2024 and shown as "5.3.2024",
    // without leading zeros.
    return QString("%1.%2.%3").arg(day.day).arg(day.month + 1).arg(day.year);
}

} // namespace

CheatUi::CheatUi(const Ref<Clip>& console, const Ref<CheatObjectFormatter>& formatter,
    const IsEditable& isEditable, const CheatItemRenderer::Mark& editMark)
    : m_console(console)
    , m_logDate(m_widgets.add<ComboBoxUi>(
          console->need("logDate"), [] { return make<CheatItemRenderer>(dayText); }))
    , m_search(m_widgets.add<UserSearchUi>(console))
    , m_message(m_widgets.add<UserMessageUi>(console))
{
    console->goToAndStop(1);
    // The functions below capture `kind` by value, so each panel keeps its own after the loop has
    // moved on.
    for (const QString kind : CheatDefines::MODULES) {
        const auto panel = m_panels[kind] = m_widgets.add<CheatObjectUi>(
            console, kind,
            [=](const Value& entry) {
                const auto record = entry.as<Dict>();
                // Only records go to the formatter; anything else is shown as text.
                return record ? formatter->format(kind, *record) : entry.to<QString>();
            },
            [=](const QString& key) { return isEditable(key, kind); }, editMark);
        panel->selectEntrySignal.add({ this,
            [this](const Ref<Dict>& entry, const QString& of) { entrySelectSignal.dispatch(entry, of); } });
        panel->changeValueSignal.add({ this,
            [this](const QString& value, const QString& key, const Ref<Dict>& entry, const QString& of) {
                entryChangedSignal.dispatch(value, key, entry, of);
            } });
    }
    m_search->seachSignal.add({ this, [this](const QString& text) { userSearchSignal.dispatch(text); } });

    addButton("btnMenuClose", "close", [this] { closeSignal.dispatch(); });
    addButton("btnLogin", "Login", [this] { loginSignal.dispatch(user()); });
    addButton("btnGetLog", "Get Log", [this] { fetchLogSignal.dispatch(user(), logDate()); });
    addButton("btnGetTeamLog", "Get Team Log", [this] { fetchTeamLogSignal.dispatch(user(), logDate()); });
    addButton("btnShowLogs", "Send Message", [this] { sendMessage(); });
    addButton("btnLogout", "Logout", [this] { logoutSignal.dispatch(); });
    addButton("btnPaymentSync", "Sync Payments", [this] { syncPaymentsSignal.dispatch(user()); });
}

void CheatUi::addButton(const QString& name, const QString& label, const std::function<void()>& click)
{
    // The user and the date are asked for inside `click`, so they are those of the moment of the
    // click, not of the time the button was made.
    m_widgets.add<Button>(m_console->need(name), label)->clickSignal.add({ this, [click] { click(); } });
}

void CheatUi::setModuleContent(
    const QString& kind, const Value& entries, const Ref<CheatProperties>& properties)
{
    const auto panel = m_panels.find(kind);
    // Content of a kind that has no panel is dropped.
    if (panel == m_panels.end())
        return;
    // The properties must come first: an empty list makes the panel refresh its keys at once,
    // inside `setEntries`, and it would still filter them by the former properties.
    panel->second->setAccessibleProperties(properties);
    panel->second->setEntries(entries);
}

// The entry highlighted last, or null if none was chosen yet. `UserCheatProxy` and
// `PaymentCheatProxy::syncPayments` send nothing for a null user.
Ref<Dict> CheatUi::user() const { return m_panels.at(CheatDefines::MODULE_USER)->selectedEntry(); }

void CheatUi::sendMessage()
{
    // Read before the form is reset, because the signal goes out only afterwards.
    const QString text = m_message->message();
    m_message->reset();
    sendMessageSignal.dispatch(user(), text);
}
