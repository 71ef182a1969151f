#include "runtime/files/Files.h"

#include "runtime/time/Background.h"

#include <QDir>
#include <QFileInfo>
#include <QSaveFile>
#include <QtEndian>

namespace {

using Length = uint16_t;

QString failure(const char* deed, const QFileDevice& file)
{
    return QString("%1 %2 failed: %3")
        .arg(deed, QDir::toNativeSeparators(file.fileName()), file.errorString());
}

void makeFolder(const QString& path, Access access)
{
    if (QFileInfo::exists(path))
        return;
    makeFolder(QFileInfo(path).path(), access);
    QDir().mkdir(path); // another program may have been faster; a real failure shows when the file is written
    if (access == Access::Private)
        QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
}

} // namespace

bool fileExists(const QString& path) { return QFileInfo(path).isFile(); }

QByteArray readFile(const QString& path)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly))
        throw FileError(failure("reading", file));
    const QByteArray bytes = file.readAll();
    if (file.error() != QFile::NoError)
        throw FileError(failure("reading", file));
    return bytes;
}

void readFileLater(const QString& path, const Callback<const QByteArray&>& onRead,
    const Callback<const FileError&>& onError, Lifetime lifetime)
{
    struct Result {
        QByteArray bytes;
        std::optional<FileError> error;
    };
    const auto result = std::make_shared<Result>();
    background::run(
        [path, result] {
            try {
                result->bytes = readFile(path);
            } catch (const FileError& error) {
                result->error = error;
            }
        },
        [result, onRead, onError] {
            if (result->error)
                onError(*result->error);
            else
                onRead(result->bytes);
        },
        lifetime);
}

void writeFile(const QString& path, const QByteArray& bytes, Access access)
{
    makeFolder(QFileInfo(path).path(), access);
    QSaveFile file(path);
    if (!file.open(QFile::WriteOnly))
        throw WriteError(failure("writing", file), path);
    if (access == Access::Private)
        file.setPermissions(QFile::ReadOwner | QFile::WriteOwner); // before anything is in it
    // A short text is written in `flush`. `commit` would overlook that this failed, and leave an empty file.
    if (file.write(bytes) != bytes.size() || !file.flush() || !file.commit())
        throw WriteError(failure("writing", file), path);
}

void removeFile(const QString& path)
{
    QFile file(path);
    if (file.exists() && !file.remove())
        throw FileError(failure("removing", file));
}

QByteArray withLength(const QString& text)
{
    const QByteArray utf8 = text.toUtf8();
    if (!std::in_range<Length>(utf8.size()))
        throw ArgumentError(QString("a text of %1 bytes is too long for its length field").arg(utf8.size()));
    QByteArray bytes(sizeof(Length), '\0');
    qToBigEndian(Length(utf8.size()), bytes.data());
    return bytes + utf8;
}

QString readWithLength(const QByteArray& bytes)
{
    const qsizetype given = bytes.size() - qsizetype(sizeof(Length));
    const qsizetype length = given < 0 ? 0 : qFromBigEndian<Length>(bytes.constData());
    if (given < length)
        throw FormatError(
            QString("a text of %1 bytes ends after %2").arg(length).arg(std::max<qsizetype>(given, 0)));
    return QString::fromUtf8(bytes.constData() + sizeof(Length), length);
}
