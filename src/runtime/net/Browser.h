#pragma once

#include <QStringList>

/// Opens an address in the system's browser: http and https only, an error for all others. Without a display
/// it is only written down.
void openInBrowser(const QString& address);

/// What was opened so far, in this order.
const QStringList& openedInBrowser();
