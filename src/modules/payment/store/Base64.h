#pragma once

#include "runtime/data/Digest.h"

namespace Base64 {

/// Takes the low byte of each character, and ends each full line of 76 signs with a line feed.
inline QString Encode(const QString& text)
{
    constexpr int LINE = 76;
    QByteArray bytes;
    for (const QChar character : text)
        bytes.append(char(character.unicode()));
    QString code = "" + base64(bytes); // not null, which would go out as a word
    for (int end = LINE; end <= code.size(); end += LINE + 1)
        code.insert(end, '\n');
    return code;
}

} // namespace Base64
