#include "runtime/device/Extensions.h"

#include "runtime/time/Clock.h"

namespace {

constexpr auto NOT_SUPPORTED = "not supported on this device";

/// Reports come as later events, as those of a real service do.
template <class... A> void reportLater(const Handler& report, const A&... arguments)
{
    Clock::get().after(0, [=] { report(arguments...); });
}

} // namespace

Extensions& Extensions::get()
{
    static auto& extensions = *new Extensions;
    return extensions;
}

void AttributionExtension::launch(const QString&, const QString&, const QString&, bool)
{
    throw Error(NOT_SUPPORTED);
}

void NativeLoginExtension::signIn(const QStringList&, const Handler& report)
{
    reportLater(report, false, false, QString(NOT_SUPPORTED));
}

void NativeLoginExtension::openDialog(const QString&, const Ref<Dict>&, const Handler& report)
{
    reportLater(report, make<Dict>());
}

void WebLoginExtension::signIn(
    const Handler& report, const Ref<Stage>&, const QStringList&, const Ref<WebView>&, const QString&)
{
    reportLater(report, Value(), make<Dict>());
}

void WebLoginExtension::signOut(const Handler& report, const QString&) { reportLater(report); }

void WebLoginExtension::openDialog(
    const QString&, const Handler& report, const Ref<Stage>&, const Ref<WebView>&, const Ref<Dict>&)
{
    reportLater(report, Value());
}
