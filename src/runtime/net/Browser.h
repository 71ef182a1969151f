#pragma once

#include <QStringList>

/// Whether an address leads into the web: http or https, with a host.
bool isWebAddress(const QString& address);

/// Opens an address in the system's browser: http and https only, an error for all others. Answers whether
/// that worked; a device may have no browser.
bool openInBrowser(const QString& address);

/// What was opened so far, in this order.
const QStringList& openedInBrowser();

/// Hands pages to the system's browser. Without a display they are only written down. Tests put their own
/// here.
extern bool (*systemBrowser)(const QString& address);
