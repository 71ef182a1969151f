/*
 * Hands web addresses to the system's browser and keeps a list of those it took. openInBrowser()
 * checks the address, calls the replaceable systemBrowser and writes the address down if that
 * answers true.
 */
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

bool (*systemBrowser)(const QString& address) = [](const QString& address) {
    // Offscreen this is true without opening a page, so the address still gets into the list.
    return QGuiApplication::platformName() == "offscreen" || QDesktopServices::openUrl(QUrl(address));
};

bool isWebAddress(const QString& address)
{
    const QUrl url(address);
    return url.isValid() && (url.scheme() == "http" || url.scheme() == "https") && !url.host().isEmpty();
}

bool openInBrowser(const QString& address)
{
    if (!isWebAddress(address))
        throw ArgumentError("\"" + address.section('?', 0, 0) + "\" can't be opened in the browser");
    if (!systemBrowser(address))
        return false;
    opened() << address;
    return true;
}

const QStringList& openedInBrowser() { return opened(); }
