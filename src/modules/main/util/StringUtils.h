#pragma once

#include "runtime/core/Value.h"

#include <vector>

/// Texts of the game's screens.
namespace StringUtils {

/// Fills the placeholders of a translated text: "%1$s" with the first argument, and so on up to the ninth.
/// Arguments are put in literally; a placeholder without an argument stays.
QString replace(const QString& text, const std::vector<Value>& arguments);

/// "05:07" for 307 seconds; from an hour on the number of whole hours alone.
QString duration2hourminsec(double seconds, const QString& separator = ":");

/// Puts zeros in front of a text that is shorter than the width.
QString leadingZeros(const QString& text, int width);

} // namespace StringUtils
