#pragma once

#include "runtime/text/TextFormat.h"

#include <QFont>

/// One font file, with its measures for size 1.
struct FontFace {
    QFont font;
    double ascent = 0; // accents of capitals included
    double descent = 0;
};

/// The face for a format's font name, bold and italic. The program brings its own fonts along, so that texts
/// look and measure the same on every machine; an unknown name gives the plain one. An error if the file is
/// missing.
const FontFace& fontFace(const TextFormat& format);
