#pragma once

#include "runtime/text/StyledText.h"

#include <QHash>

/// Reads a text with markup: `<b> <i> <u> <font color size face> <span class> <a href> <p align> <li> <br>`
/// and entities. Other tags are passed over, and nothing is ever loaded. Line breaks and runs of blanks stay.
/// The text may end anywhere, also inside a tag.
///
/// Foreign texts, such as names that players chose, go in through `QString::toHtmlEscaped`.
StyledText readHtml(
    const QString& html, const TextFormat& format, const QHash<QString, TextFormat>& classes = {});
