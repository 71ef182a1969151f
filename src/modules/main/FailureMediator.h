#pragma once

#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/app/Errors.h"
#include "runtime/mvc/Core.h"

class ErrorEvent;
class ResponseVo;

/// Tells the player of failures that concern the whole game: refused requests, a lost connection, an outdated
/// program, and errors that nobody caught, which the backend hears of too.
class FailureMediator : public Mediator {
public:
    static constexpr auto NAME = "FailureMediator";

    FailureMediator();

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void requestFailed(const Ref<ResponseVo>& response);
    void connectionLost();
    void versionOutdated();
    void backendFailed(const Value& message);
    void socialLoginFailed(const Ref<ErrorEvent>& error);
    void onUncoughtError(UncaughtError& error);
    void fileNotWritten(const QString& path);

    void show(const Ref<InfoPopupVo>& popup);
    /// Nothing follows it: all requests stop, and the message stays.
    void showLastWord(const QString& message);
    void logError(const QString& report);
    QString crashReport(const UncaughtError& error) const;

    bool m_errorLogged = false; // one report a run is enough
    QString m_unwrittenFile; // that the player was told of
};
