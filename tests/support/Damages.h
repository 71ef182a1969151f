#pragma once

#include "runtime/files/Files.h"

#include <QDirIterator>

/// What another program, a full disk or a broken one makes of a file.
struct Damage {
    const char* name;
    QByteArray (*make)(QByteArray good);

    /// Damages a file, or all in a folder. Answers how many there were.
    int inflictOn(const QString& path) const
    {
        int files = 0;
        QDirIterator each(QFileInfo(path).path(), QDir::Files, QDirIterator::Subdirectories);
        while (each.hasNext())
            if (const QString file = each.next(); file == path || file.startsWith(path + '/')) {
                writeFile(file, make(readFile(file)));
                ++files;
            }
        return files;
    }
};

constexpr Damage DAMAGES[] {
    { "empty", [](QByteArray) { return QByteArray(); } },
    { "cut", [](QByteArray good) { return good.left(good.size() / 2); } },
    { "noisy",
        [](QByteArray good) {
            for (qsizetype at = 3; at < good.size(); at += 11)
                good[at] = char(good[at] ^ 0x95);
            return good;
        } },
    { "wrong in one byte",
        [](QByteArray good) {
            if (good.size() > 6) // others in the folder may be damaged already
                good[6] = char(good[6] ^ 0x70);
            return good;
        } },
    { "of another kind", [](QByteArray) { return QByteArray("[null]"); } },
};
