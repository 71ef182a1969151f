#pragma once

#include <QSize>

class Application;

/// Shows the stage in a window, feeds its input and ties the clock to the display, until the program ends.
/// Answers the program's exit code.
int runInWindow(Application& application, const QString& title, QSize size);
