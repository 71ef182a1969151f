/*
 * Builds the console's screen when it is registered and passes messages both ways. What the user
 * does there arrives as a signal and leaves as a command, with several values packed into one
 * list; content announced by the proxies is unpacked and handed to the panel of its kind. The
 * screen lives in `m_ui` from `onRegister` to `onRemove`.
 */
#include "modules/admin/view/CheatMediator.h"

#include "modules/admin/CheatDefines.h"
#include "modules/admin/model/CheatProxy.h"
#include "modules/admin/view/CheatObjectFormatter.h"
#include "modules/popups/Messages.h"
#include "runtime/locale/Texts.h"

#include <QDateTime>

using namespace CheatDefines;

namespace {

constexpr int LOG_DAYS = 28;
// In milliseconds, like the clock it is subtracted from.
constexpr double DAY = 86'400'000;

template <class... Parts> Ref<List<>> body(const Parts&... parts)
{
    // The receiver knows the values only by their position, so the order at each call is part of
    // the command.
    return make<List<>>(std::vector<Value> { parts... });
}

} // namespace

CheatMediator::CheatMediator(const Ref<Clip>& console, const CheatItemRenderer::Mark& editMark)
    : Mediator(NAME, console)
    , m_editMark(editMark)
{
    hear(INFO_MODULE_CONTENT_UPDATE, { this, &CheatMediator::showContent });
    hear(INFO_USER_MESSAGE_SEND, { this, &CheatMediator::confirmMessage });
}

void CheatMediator::onRegister()
{
    // The screen keeps this function, so it holds the core weakly; a strong reference would keep
    // the core alive for as long as the screen. A kind without a proxy has no editable keys.
    const auto isEditable = [core = Weak<Core>(core())](const QString& key, const QString& kind) {
        const auto proxy = core ? core->proxy<CheatProxy>(CheatProxy::nameOf(kind)) : Ref<CheatProxy>();
        return proxy && proxy->isEditAble(key);
    };
    m_ui = make<CheatUi>(viewAs<Clip>(), make<CheatObjectFormatter>(core()), isEditable, m_editMark);

    using User = Ref<Dict>;
    using Day = Ref<Date>;
    m_ui->closeSignal.add({ this, [this] { send(PopupDefines::INFO_CLOSE_POPUP, view()); } });
    m_ui->entrySelectSignal.add({ this,
        [this](const User& entry, const QString& kind) { send(CMD_LOAD_DEPENDENCIES, body(kind, entry)); } });
    m_ui->userSearchSignal.add({ this, [this](const QString& text) { send(CMD_SEARCH_USER, text); } });
    m_ui->loginSignal.add({ this, [this](const User& user) { send(CMD_LOGIN_USER, user); } });
    m_ui->logoutSignal.add({ this, [this] { send(CMD_LOGOUT_USER); } });
    m_ui->sendMessageSignal.add({ this,
        [this](const User& user, const QString& text) { send(CMD_SEND_USER_MESSAGE, body(user, text)); } });
    m_ui->fetchLogSignal.add(
        { this, [this](const User& user, const Day& day) { send(CMD_FETCH_USER_LOG, body(user, day)); } });
    m_ui->fetchTeamLogSignal.add({ this,
        [this](const User& user, const Day& day) { send(CMD_FETCH_TEAM_USER_LOG, body(user, day)); } });
    m_ui->syncPaymentsSignal.add({ this, [this](const User& user) { send(CMD_SYNC_PAYMENTS, user); } });
    m_ui->entryChangedSignal.add({ this,
        [this](const QString& value, const QString& key, const Ref<Dict>& entry, const QString& kind) {
            // The signal brings value, key, entry, kind; the command carries kind, entry, key,
            // value.
            send(CMD_CHANE_VALUE, body(kind, entry, key, value));
        } });

    const auto dates = make<List<>>();
    const double now = double(QDateTime::currentMSecsSinceEpoch());
    // Day 0 is now and the last is 27 days back, so today is the first in the list. Steps of 24
    // hours never skip or repeat a date, because the dates are read in UTC, which has no summer
    // time.
    for (int day = 0; day < LOG_DAYS; ++day)
        dates->add(make<Date>(now - day * DAY));
    m_ui->setLogDates(dates);
    // Comes after the screen is built, because content that is announced lands in `showContent`,
    // which writes to `m_ui`.
    send(CMD_LOAD_TOURNAMENT_INFOS);
}

void CheatMediator::onRemove() { m_ui->dispose(); }

void CheatMediator::showContent(const Ref<List<>>& content)
{
    // In the order of `CheatProxy::setEntries`: kind, entries, properties. The last is null for a
    // proxy that was given none.
    m_ui->setModuleContent(
        content->at(0).to<QString>(), content->at(1), content->at(2).as<CheatProperties>());
}

void CheatMediator::confirmMessage() { tellPlayer(*this, _("Die meldung wurde Verschickt")); }
