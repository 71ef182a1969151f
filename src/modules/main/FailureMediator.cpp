/*
 * Turns failures of the whole game into popups. The handlers for failed requests, a lost
 * connection, an outdated version and backend errors fill an InfoPopupVo and pass it to show(),
 * which first makes sure that the popup module runs. Uncaught errors arrive through the handler
 * set in onRegister() and, unless a file couldn't be written, lead to a message and a report to
 * the backend. Two fields keep this from repeating: m_errorLogged for the report, m_unwrittenFile
 * for the file named last.
 */
#include "modules/main/FailureMediator.h"

#include "LoggingFacade.h"
#include "VelmoraApp.h"
#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/facebook/FbDefines.h"
#include "common/logging/Log.h"
#include "common/logging/Logger.h"
#include "modules/main/MainApplicationMediator.h"
#include "modules/main/MainDefines.h"
#include "modules/main/util/StringUtils.h"
#include "modules/main/util/formatObject.h"
#include "modules/popups/PopupDefines.h"
#include "runtime/device/Device.h"
#include "runtime/files/Files.h"
#include "runtime/locale/Texts.h"

#include <QDir>
#include <QRegularExpression>

namespace {

struct Words {
    QString headline;
    QString message;
    // Handed on to the popup; of the codes below, an outdated version is the one that sets it.
    bool isSticky = false;
};

/// What the player is told of an error that the backend answered with.
Words wordsFor(int errorCode)
{
    switch (errorCode) {
    case CommunicatorDefines::ERRORCODE_SESSION_EXPIRED:
        return { _("Error"), _("Your login is expired! Please reload.") };
    case CommunicatorDefines::ERRORCODE_NO_USER_LOGGED_IN:
        return { _("Bei Fortuna! Beim Laden des Spiels ist leider ein Problem aufgetreten!"),
            _("Überprüfe bitte in deinen Browsereinstellungen, ob dieser Drittanbieter Cookies zulässt. "
              "Sollte das "
              "Problem weiterhin bestehen, versuche bitte einen anderen Browser.") };
    case CommunicatorDefines::ERRORCODE_SESSION_MAINTENANCE:
        return { _("Maintenance"), _("We are updating our Server! Please try again in a couple of minutes") };
    case CommunicatorDefines::ERRORCODE_USER_NOT_FOUND:
    case CommunicatorDefines::ERRORCODE_SYNC_NEEDS_SELECTION:
        return { _("Error"), {} };
    case CommunicatorDefines::ERRORCODE_VERSION_TO_OLD:
        return { {}, _("Version veraltet! Hole dir das neueste Update."), true };
    default:
        return { _("Error"), _("unknwon error! Please Reload") };
    }
}

/// Whoever reads a report needn't be able to play as its player.
QString withoutSecrets(QString text)
{
    // Group 1 keeps the name, the separator and an opening quote; the value after them, up to a
    // space, comma, "&" or the like, is replaced. So "access_token=abc&x=1" becomes
    // "access_token=***&x=1".
    static const QRegularExpression secrets(
        R"(((?:signed_?request|access_?token|token|authorization|device_?id|password|secret)[\\"']*\s*[=:]\s*[\\"']*)[^\s&,;}\\"']+)",
        QRegularExpression::CaseInsensitiveOption);
    return text.replace(secrets, "\\1***");
}

/// Null if something else went wrong.
QString unwrittenFile(const UncaughtError& error)
{
    // The error's type shows only when it is thrown again. Callers test the result with isNull(),
    // which tells another type of error from a path.
    try {
        std::rethrow_exception(error.error);
    } catch (const WriteError& failure) {
        return failure.path;
    } catch (...) {
        return {};
    }
}

} // namespace

FailureMediator::FailureMediator()
    : Mediator(NAME)
{
    hear(CommunicatorDefines::INFO_REQUEST_FAILED, { this, &FailureMediator::requestFailed });
    hear(MainDefines::INFO_CONNECTION_LOST, { this, &FailureMediator::connectionLost });
    hear(MainDefines::INFO_VERSION_OUTDATED, { this, &FailureMediator::versionOutdated });
    hear(MainDefines::INFO_GENERIC_BACKEND_ERROR, { this, &FailureMediator::backendFailed });
    hear(FbDefines::INFO_FACEBOOK_LOGIN_FAILED, { this, &FailureMediator::socialLoginFailed });
}

void FailureMediator::onRegister() { onUncaughtError({ this, &FailureMediator::onUncoughtError }); }
// An empty handler takes the place of this one, so that errors no longer come to a removed
// mediator.
void FailureMediator::onRemove() { onUncaughtError({}); }

void FailureMediator::show(const Ref<InfoPopupVo>& popup)
{
    // A failure can come before the popup module has been started, and then nobody would show the
    // message. The call does nothing if the module is there already.
    find<MainApplicationMediator>()->initPopupModule();
    send(PopupDefines::INFO_MESSAGE_OCCURED, popup);
}

void FailureMediator::showLastWord(const QString& message)
{
    // Unlike requestFailed(), this sets no confirmNotification, so confirming the popup doesn't
    // ask for a reload.
    const auto popup = make<InfoPopupVo>();
    popup->message = message;
    popup->useStage = true;
    popup->isSticky = true;
    send(CommunicatorDefines::CMD_STOP_REQUESTS);
    show(popup);
}

void FailureMediator::requestFailed(const Ref<ResponseVo>& response)
{
    // Sent without a response, as onUncoughtError() does it, the notification is treated as code
    // -1.
    const Words words = wordsFor(response && response->error ? response->error->code : -1);
    const auto popup = make<InfoPopupVo>();
    popup->headline = words.headline;
    popup->message = words.message;
    popup->isSticky = words.isSticky;
    popup->useStage = true;
    popup->confirmNotification = MainDefines::CMD_HANDLE_APPLICATION_RELOAD;
    send(CommunicatorDefines::CMD_STOP_REQUESTS);
    show(popup);
}

/// The channel holds its traffic by itself until a retry gets through.
void FailureMediator::connectionLost()
{
    Log::info(toString() + " handle INFO_CONNECTION_LOST");
    const auto popup = make<InfoPopupVo>();
    popup->message = _("Du hast keine Internetverbindung! Bitte prüfe deinen Netzwerkstatus.");
    popup->useStage = true;
    popup->confirmNotification = MainDefines::CMD_HANDLE_CONNECTION_CHECK;
    show(popup);
}

void FailureMediator::versionOutdated() { showLastWord(_("Version veraltet! Hole dir das neueste Update.")); }

void FailureMediator::backendFailed(const Value& message)
{
    showLastWord(message.isText() ? message.toString() : _("Generischer Backendfehler"));
}

void FailureMediator::socialLoginFailed(const Ref<ErrorEvent>& error)
{
    const int id = error ? error->id : 0;
    // Comes back to connectionLost() in this class, so the player sees the same popup as for any
    // other lost connection.
    if (id == FbDefines::ERROR_ID_NO_CONNECTION)
        send(MainDefines::INFO_CONNECTION_LOST);
    else if (id == FbDefines::ERROR_ID_BACKEND_VERSION_OUTDATED)
        showLastWord(_("Deine Velmora App scheint Veraltet zu sein. Schau doch mal ob es ein update gibt."));
    else if (id == FbDefines::ERROR_ID_BACKEND_GENERIC_ERROR)
        showLastWord(error->text);
    // Reached for an unknown id too: then no message is shown, but the preloader image still goes.
    find<MainApplicationMediator>()->module()->application()->hidePreloaderImage();
}

void FailureMediator::onUncoughtError(UncaughtError& error)
{
    const QString file = unwrittenFile(error);
    // A file that can't be written is told to the player with its path and isn't reported to the
    // backend. Under a debugger it is handled like the other errors.
    if (!file.isNull() && !Device::get().isDebugger)
        return fileNotWritten(file);
    // Once a report has gone out, no further one is put together; logError() stops on the same
    // flag.
    const QString report = m_errorLogged
        ? QString()
        : crashReport(error); // before the popup's own notifications push out what led here
    // A developer sees the error's text and stack trace; a player gets the general message,
    // through requestFailed().
    if (Device::get().isDebugger) {
        error.preventDefault();
        Logger::error(*this, { "Uncought Error Occured", error.message, error.stackTrace });
        const auto popup = make<InfoPopupVo>();
        popup->message = "Uncought Error Occured\n"
            + (error.stackTrace.isEmpty() ? error.message : error.message + "\n" + error.stackTrace);
        show(popup);
    } else
        send(CommunicatorDefines::INFO_REQUEST_FAILED);
    logError(report);
}

/// The game can go on, and only its player can do something about it.
void FailureMediator::fileNotWritten(const QString& path)
{
    // Only the last path is remembered: failures for a, a, b and a show a popup for a, for b, and
    // for a again.
    if (std::exchange(m_unwrittenFile, path) == path)
        return; // said already; it is written often
    const auto popup = make<InfoPopupVo>();
    popup->headline = _("Error");
    popup->message = StringUtils::replace(
        _("This file can't be written:\n%1$s\nIs the disk full, or the folder read-only? What belongs in the "
          "file is lost when the game ends."),
        { QDir::toNativeSeparators(path) });
    show(popup);
}

QString FailureMediator::crashReport(const UncaughtError& error) const
{
    QStringList lines;
    // Without a LoggingFacade as core, or with an empty log, the report holds just the error
    // itself.
    const auto core = this->core().as<LoggingFacade>();
    if (core && !core->getLog().empty()) {
        for (const auto& notification : core->getLog())
            lines << notification->name + " (" + Value(notification->type).toString() + ")";
        // The log's notifications are all listed by name and type, but only the newest one adds
        // its body, which may be long.
        lines << formatObject(core->getLog().back()->body);
    }
    // Name and message are filled in by one call, so that a "%3" within the name isn't taken for
    // the message's place.
    lines << "ERROR:" << QString("errorID:%1 name:%2 message:%3").arg(error.id).arg(error.name, error.message)
          << "STACKTRACE:" + error.stackTrace;
    return withoutSecrets(lines.join('\n'));
}

void FailureMediator::logError(const QString& report)
{
    const auto channel = find<CommunicatorRequestProxy>();
    // The order matters: without a channel the flag stays unset, so a later error can still be
    // reported.
    if (!channel || std::exchange(m_errorLogged, true))
        return;
    const auto parameters = make<Dict>(Dict { { "string", report } });
    // Neither outcome matters here: a report that fails isn't sent again, as m_errorLogged is
    // already set.
    const Handler nothing([] {});
    channel->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::LOG_ERROR, parameters,
            RequestOptions { .method = "POST", .hasPriority = true, .reloadOnError = false }),
        nothing, nothing);
}
