#pragma once

#include "runtime/core/Callback.h"

#include <QRectF>
#include <QSize>

class Application;

/// Where the stage lies in a window of a size. Screens are drawn for 4:3 and wider: a narrower window, such
/// as half a desktop, has bands above and below.
QRectF stagePlace(QSizeF window);

/// Shows the stage in a window, feeds its input and ties the clock to the display, until the program ends.
/// `start` is called once the stage has its size. Answers the program's exit code.
int runInWindow(Application& application, const QString& title, QSize size, const Callback<>& start);
