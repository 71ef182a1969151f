#include "runtime/net/Browser.h"

#include "runtime/core/Error.h"

#include <QDesktopServices>
#include <QGuiApplication>
#include <QUrl>

namespace {

QStringList& opened()
{
    static auto& opened = *new QStringList;
    return opened;
}

} // namespace

void openInBrowser(const QString& address)
{
    const QUrl url(address);
    if (!url.isValid() || (url.scheme() != "http" && url.scheme() != "https") || url.host().isEmpty())
        throw ArgumentError("\"" + address.section('?', 0, 0) + "\" can't be opened in the browser");
    opened() << address;
    if (QGuiApplication::platformName() != "offscreen")
        QDesktopServices::openUrl(url);
}

const QStringList& openedInBrowser() { return opened(); }
