#pragma once

#include "runtime/core/Callback.h"
#include "runtime/device/Extensions.h"
#include "runtime/net/UrlLoader.h"

/// What signing in with the social network needs to know.
struct FbSetup {
    QString applicationId;
    QString graphUrl; // of the network's own API
    Ref<Stage> stage; // for web views
    QString locale;
    QString redirectUrl; // of the game's page on the social network
};

/// The social network. A newer call of the same kind takes the place of an older one, whose report may never
/// come.
class IFbService {
public:
    /// Whether it succeeded; else a reason, where there is one.
    using Report = Callback<bool, QString>;

    virtual ~IFbService() = default;
    virtual void init(const FbSetup& setup) = 0;
    virtual void login(const Report& report, const QStringList& permissions) = 0;
    /// Asks whether a token is still good.
    virtual void verifyLogin(const Report& report, const QString& token) = 0;
    virtual void logout(const Callback<>& report) = 0;
    /// Lets the player choose friends; reports their ids, joined by commas.
    virtual void invite(const Callback<QString>& report, const QString& message) = 0;
    virtual void dispose() = 0;
    /// Of the last sign-in, or the last that was verified.
    virtual QString accessToken() const = 0;
};

/// What both ways to the social network have in common.
class FbService : public Object, public IFbService {
public:
    void init(const FbSetup& setup) override { m_setup = setup; }
    void verifyLogin(const Report& report, const QString& token) override;
    void dispose() override;
    QString accessToken() const override { return m_accessToken; }

protected:
    const FbSetup& setup() const { return m_setup; }
    void keep(const Report& report) { m_onLogin = report; }
    void reportLogin(const QString& token, const QString& reason = {});
    /// Why the network refused a token, out of its answer.
    virtual QString refusal(const QString& /*answer*/) const { return {}; }

    Callback<QString> m_onInvite;

private:
    void verified(Event& event);
    void refused(Event& event);
    QString endVerification();

    FbSetup m_setup;
    QString m_accessToken;
    QString m_verifiedToken;
    Ref<UrlLoader> m_verification;
    Report m_onLogin;
    Report m_onVerified;
};

/// Signs in on the network's pages, in a web view over the game.
class FbWebService : public FbService {
public:
    void init(const FbSetup& setup) override;
    void login(const Report& report, const QStringList& permissions) override;
    void logout(const Callback<>& report) override;
    void invite(const Callback<QString>& report, const QString& message) override;
    void dispose() override;

private:
    void signedIn(const Value& result, const Value& failure);
    void invited(const Value& result);
    void openView();
    void closeView();
    void showView();
    void fitView();

    Ref<WebView> m_view; // while a dialog is open
};

/// Signs in with the network's own program on the device. Making one is an error where there is none.
class FbNativeService : public FbService {
public:
    FbNativeService();

    void init(const FbSetup& setup) override;
    void login(const Report& report, const QStringList& permissions) override;
    void verifyLogin(const Report& report, const QString& token) override;
    void logout(const Callback<>& report) override;
    void invite(const Callback<QString>& report, const QString& message) override;
    void dispose() override;

private:
    QString refusal(const QString& answer) const override;
    void signedIn(bool succeeded, bool cancelled, const QString& error);
    void invited(const Value& result);

    Ref<NativeLoginExtension> m_extension;
};
