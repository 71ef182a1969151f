#pragma once

#include "runtime/core/Callback.h"

#include <QSize>

class Application;

/// Shows the stage in a window, feeds its input and ties the clock to the display, until the program ends.
/// `start` is called once the stage has its size. Answers the program's exit code.
int runInWindow(Application& application, const QString& title, QSize size, const Callback<>& start);
