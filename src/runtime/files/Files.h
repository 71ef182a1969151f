#pragma once

#include "runtime/time/Clock.h"

#include <QByteArray>
#include <QString>

/// A file can't be read or written. The message names it.
class FileError : public Error {
public:
    using Error::Error;
    QString name() const override { return "FileError"; }
};

/// On a full disk, or in a folder that isn't the player's.
class WriteError : public FileError {
public:
    WriteError(const QString& message, const QString& path)
        : FileError(message)
        , path(path)
    {
    }
    QString name() const override { return "WriteError"; }

    const QString path;
};

/// Who may read what is written: private files are their user's alone, like the folders that are made for
/// them.
enum class Access { Shared, Private };

bool fileExists(const QString& path);
QByteArray readFile(const QString& path);
/// Reads on a worker thread. Exactly one of the two is called, never before this returns.
void readFileLater(const QString& path, const Callback<const QByteArray&>& onRead,
    const Callback<const FileError&>& onError, Lifetime lifetime = Lifetime::Run);
/// Replaces the file as a whole, so that nobody ever finds half of it, and makes missing folders. A
/// `WriteError` if that isn't possible.
void writeFile(const QString& path, const QByteArray& bytes, Access access = Access::Shared);
/// No error if there is none.
void removeFile(const QString& path);

/// A text after the number of its bytes, which has 16 bits. An error if it is too long for that.
QByteArray withLength(const QString& text);
/// The text that the bytes begin with. An error if they end before it does.
QString readWithLength(const QByteArray& bytes);
