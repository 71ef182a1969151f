#pragma once

#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/app/Errors.h"
#include "runtime/mvc/Core.h"

/// Tells the player of failures that concern the whole game: refused requests, a lost connection, an outdated
/// program, and errors that nobody caught, which the backend hears of too.
class FailureMediator : public Mediator {
public:
    static constexpr auto NAME = "FailureMediator";

    FailureMediator()
        : Mediator(NAME)
    {
    }

    QStringList interests() const override;
    void handle(const Notification&) override;

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void requestFailed(const Notification&);
    void connectionLost();
    void socialLoginFailed(const Notification&);
    void onUncoughtError(UncaughtError& error);

    void show(const Ref<InfoPopupVo>& popup);
    /// Nothing follows it: all requests stop, and the message stays.
    void showLastWord(const QString& message);
    void logError(const QString& report);
    QString crashReport(const UncaughtError& error) const;

    bool m_errorLogged = false; // one report a run is enough
};
