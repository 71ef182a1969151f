#pragma once

#include "runtime/display/Container.h"

#include <vector>

/// Writes over the screen, to read a device's log without a debugger. Silent until it is given a container.
namespace OnScreenLogger {

void init(const Ref<Container>& container);
void start();
void stop();

void log(const QString& text);
void warn(const QString& text);
void info(const std::vector<Value>& parts);

} // namespace OnScreenLogger
