#pragma once

#include <QStringList>

/// Whether an address leads into the web: http or https, with a host.
bool isWebAddress(const QString& address);

/// Opens an address in the system's browser: http and https only, an error for all others. Without a display
/// it is only written down.
void openInBrowser(const QString& address);

/// What was opened so far, in this order.
const QStringList& openedInBrowser();
