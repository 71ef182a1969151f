#pragma once

#include <QString>

#include <functional>

/// Hands every line of `Log` and `Logger` to a function, from now on.
void readLogs(const std::function<void(const QString& line)>& read);
