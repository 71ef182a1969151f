/*
 * Two ways to the social network are carried out here: pages in a web view, and the device's
 * native extension. Both end a sign-in in `reportLogin`, which keeps the token and tells the
 * caller, and both collect the ids of invited friends with `invitedIds`. The check of a stored
 * token is shared: one request, of which either `verified` or `refused` takes the answer. `init`
 * has to come first, since the later calls read the setup that it stores.
 */
#include "common/facebook/FbServices.h"

#include "common/facebook/FbDefines.h"
#include "common/logging/Log.h"
#include "runtime/data/Json.h"
#include "runtime/data/Uri.h"
#include "runtime/device/Device.h"
#include "runtime/net/Browser.h"

namespace {

/// The ids of the chosen friends stand under "to[0]", "to[1]" and so on.
QString invitedIds(const Ref<Dict>& result)
{
    // The number of ids found so far is also the next index, so reading ends at the first gap:
    // "to[0]", "to[1]" and "to[3]" give two ids. A null result gives an empty string.
    QStringList ids;
    while (result) {
        const auto id = result->get<QString>(QString("to[%1]").arg(ids.size()));
        if (id.isEmpty())
            break;
        ids << id;
    }
    return ids.join(',');
}

} // namespace

// What both ways have in common

void FbService::verifyLogin(const Report& report, const QString& token)
{
    // The older check must end before the two members change. Its answer would otherwise be
    // reported to the new caller, as if it were about the new token.
    endVerification();
    m_onVerified = report;
    m_verifiedToken = token;
    m_verification = make<UrlLoader>();
    m_verification->on(LoadEvent::COMPLETE, this, &FbService::verified);
    m_verification->on(ErrorEvent::IO_ERROR, this, &FbService::refused);
    m_verification->on(ErrorEvent::SECURITY_ERROR, this, &FbService::refused);
    m_verification->load(UrlRequest {
        .address = m_setup.graphUrl + "/me", .query = "access_token=" + encodeUriComponent(token) });
}

/// Gives what the network has answered so far.
QString FbService::endVerification()
{
    // Emptying the member first makes a second call harmless: it finds no loader and returns an
    // empty string. The local reference keeps the loader alive until its text is read.
    const auto loader = std::exchange(m_verification, {});
    if (!loader)
        return {};
    loader->removeAllListeners();
    loader->close();
    return loader->text();
}

void FbService::verified(Event&)
{
    m_accessToken = m_verifiedToken;
    bool isReadable = true;
    // Parsed only to learn whether the answer is JSON at all; the value itself is dropped. An
    // unreadable answer is reported as a failure without a reason.
    try {
        readJson(endVerification());
    } catch (const Error&) {
        isReadable = false;
    }
    m_onVerified(isReadable, QString());
}

// The argument is worked out first, so the loader is already gone when the report runs.
void FbService::refused(Event&) { m_onVerified(false, refusal(endVerification())); }

void FbService::reportLogin(const QString& token, const QString& reason)
{
    // An empty token means failure, and it leaves the token of an earlier sign-in in place.
    if (!token.isEmpty())
        m_accessToken = token;
    m_onLogin(!token.isEmpty(), reason);
}

// Dropping the callbacks lets go of whoever waits for a report, and a running check ends without
// one.
void FbService::dispose()
{
    m_onLogin = {};
    m_onVerified = {};
    m_onInvite = {};
    endVerification();
}

// On the network's pages

void FbWebService::init(const FbSetup& setup)
{
    FbService::init(setup);
    Extensions::get().webLogin->initialise(setup.applicationId);
}

void FbWebService::login(const Report& report, const QStringList& permissions)
{
    keep(report);
    openView();
    Extensions::get().webLogin->signIn(
        Handler(this, &FbWebService::signedIn), setup().stage, permissions, m_view, setup().redirectUrl);
}

void FbWebService::signedIn(const Value& result, const Value& failure)
{
    // The view goes before the report, so the caller never runs with the dialog still open.
    closeView();
    const QString redirect = readMember(failure, "redirect").to<QString>();
    // A failure may name a page to go on with. The locale is joined to it by "&" if it has a query
    // already: "page?a=1" becomes "page?a=1&locale=de". An error in opening it is only logged, so
    // the report below still goes out.
    if (result.isNone() && !redirect.isEmpty())
        try {
            openInBrowser(redirect + (redirect.contains('?') ? "&" : "?")
                + "locale=" + encodeUriComponent(setup().locale));
        } catch (const Error& error) {
            Log::error("cannot open the social network's page: " + error.message());
        }
    reportLogin(readMember(result, "accessToken").to<QString>());
}

void FbWebService::logout(const Callback<>& report)
{
    Extensions::get().webLogin->signOut(Handler([report] { report(); }), setup().redirectUrl);
}

void FbWebService::invite(const Callback<QString>& report, const QString& message)
{
    m_onInvite = report;
    openView();
    const auto parameters = make<Dict>(Dict {
        { "filters", make<List<QString>>(List<QString> { "app_non_users" }) }, { "message", message } });
    Extensions::get().webLogin->openDialog(
        "/apprequests", Handler(this, &FbWebService::invited), setup().stage, m_view, parameters);
}

void FbWebService::invited(const Value& result)
{
    closeView();
    m_onInvite(invitedIds(result.as<Dict>()));
}

/// Nothing shows until its first page is there.
void FbWebService::openView()
{
    // At most one dialog is open at a time. The empty view port set below is what hides the new
    // one until `showView`.
    closeView();
    m_view = WebView::create();
    m_view->setStage(setup().stage);
    m_view->setViewPort({});
    m_view->on(LoadEvent::COMPLETE, this, &FbWebService::showView);
    m_view->on(LocationEvent::CHANGE, this, &FbWebService::showView);
}

void FbWebService::showView()
{
    // Whichever of the two events comes first shows the view. Both listeners go then, or each
    // further page would add the resize listener again.
    m_view->off(this);
    setup().stage->on(Stage::RESIZE, this, &FbWebService::fitView);
    fitView();
}

void FbWebService::fitView()
{
    // Nine tenths of the stage, in the middle of the screen. A stage 1000 wide gives 1000 - 100 =
    // 900; on a screen 1200 wide the left edge is 600 - 450 = 150.
    const QSizeF screen = Device::get().screenSize();
    const auto mostOf = [](double length) { return int(length - length / 10); };
    const int width = mostOf(setup().stage->stageWidth());
    const int height = mostOf(setup().stage->stageHeight());
    m_view->setViewPort(
        QRectF(int(screen.width() / 2 - width / 2.), int(screen.height() / 2 - height / 2.), width, height));
}

void FbWebService::closeView()
{
    const auto view = std::exchange(m_view, {});
    if (!view)
        return;
    // `fitView` uses `m_view`, which is null by now, so a resize must not reach it any more.
    if (setup().stage)
        setup().stage->off(Stage::RESIZE, this, &FbWebService::fitView);
    view->removeAllListeners();
    view->dispose();
}

void FbWebService::dispose()
{
    FbService::dispose();
    closeView();
}

// With the network's own program

FbNativeService::FbNativeService()
    : m_extension(Extensions::get().nativeLogin)
{
    if (!m_extension->isSupported())
        throw Error("FbNativeService: no native support svailable!");
}

void FbNativeService::init(const FbSetup& setup)
{
    FbService::init(setup);
    m_extension->initialise(setup.applicationId);
}

void FbNativeService::login(const Report& report, const QStringList& permissions)
{
    keep(report);
    m_extension->signIn(permissions, Handler(this, &FbNativeService::signedIn));
}

void FbNativeService::signedIn(bool succeeded, bool, const QString& error)
{
    reportLogin(succeeded ? m_extension->accessToken() : QString(), error);
}

void FbNativeService::verifyLogin(const Report& report, const QString& token)
{
    // Without a token in the extension the stored one is refused at once: no request is sent, and
    // the report runs before this method returns.
    if (m_extension->accessToken().isEmpty())
        report(false, QString());
    else
        FbService::verifyLogin(report, token);
}

/// The network's error code, followed by its sub-code.
QString FbNativeService::refusal(const QString& answer) const
{
    Value error;
    try {
        error = readMember(readJson(answer), "error");
    } catch (const Error&) {
        // Counts as an answer without an error.
    }
    // A code 12 with sub-code 34 gives "1234"; a sub-code that is missing or zero adds nothing,
    // which leaves "12".
    if (error.isNone())
        return FbDefines::ERROR_FACEBOOK_SHUT_DOWN;
    const Value subcode = readMember(error, "error_subcode");
    return readMember(error, "code").to<QString>() + (truth(subcode) ? subcode.toString() : "");
}

void FbNativeService::logout(const Callback<>& report)
{
    // The extension takes no callback here, so the report follows immediately.
    m_extension->signOut();
    report();
}

void FbNativeService::invite(const Callback<QString>& report, const QString& message)
{
    m_onInvite = report;
    m_extension->openDialog("apprequests",
        make<Dict>(Dict { { "filters", "app_non_users" }, { "message", message } }),
        Handler(this, &FbNativeService::invited));
}

void FbNativeService::invited(const Value& result)
{
    // Here the answer is a query string, not a dictionary as on the web. `readQuery` turns it into
    // the form that `invitedIds` reads.
    const auto parameters = readMember(result, "params").to<QString>();
    m_onInvite(invitedIds(readQuery(parameters)));
}

void FbNativeService::dispose()
{
    // The other methods use the extension without a test, so none of them may be called after
    // this.
    FbService::dispose();
    m_extension = nullptr;
}
