#pragma once

#include <QString>

#include <ostream>

// Lets GoogleTest show texts as texts.

inline std::ostream& operator<<(std::ostream& out, const QString& text) { return out << qPrintable(text); }
inline void PrintTo(const QString& text, std::ostream* out) { *out << '"' << text << '"'; }
