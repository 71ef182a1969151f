#include "runtime/files/Folders.h"

#include "runtime/core/Error.h"

#include <QCoreApplication>
#include <QDir>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QUrl>

#include <array>

namespace {

std::array<QString, 3>& chosenPaths()
{
    static auto& paths = *new std::array<QString, 3>;
    return paths;
}

QString defaultPath(Folder folder)
{
    const QString user = QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation);
    switch (folder) {
    case Folder::Application:
        return QDir::cleanPath(QCoreApplication::applicationDirPath() + "/../content/app"); // as it is built
    case Folder::Storage:
        return user + "/Velmora/storage";
    case Folder::User:
        return user;
    }
    return {};
}

} // namespace

QString folderPath(Folder folder)
{
    const QString& chosen = chosenPaths()[size_t(folder)];
    return QDir::toNativeSeparators(chosen.isNull() ? defaultPath(folder) : chosen);
}

void setFolder(Folder folder, const QString& path)
{
    chosenPaths()[size_t(folder)] = QDir::cleanPath(QDir(path).absolutePath());
}

QString pathInside(const QString& folder, const QString& relative)
{
    const auto refuse = [&](const char* reason) {
        throw ArgumentError(QString("the path \"%1\" %2").arg(relative, reason));
    };
    QStringList parts;
    for (const QString& part : relative.split('/')) {
        if (part == ".")
            continue;
        if (part.isEmpty())
            refuse("has an empty part");
        if (part == ".." || part.contains('\\') || part.contains(QChar::Null))
            refuse("may leave its folder");
#ifdef Q_OS_WIN
        if (part.contains(':'))
            refuse("may leave its folder");
#endif
        parts << part;
    }
    if (parts.isEmpty())
        refuse("names nothing");
    return QDir::toNativeSeparators(folder + '/' + parts.join('/'));
}

QString pathOfAddress(const QString& address)
{
    if (!address.contains(':'))
        return pathInside(Folder::Application, address.section('?', 0, 0));
    const qsizetype colon = address.indexOf(":/");
    const QString scheme = address.left(colon).toLower();
    if (colon < 0 || (scheme != "app" && scheme != "app-storage" && scheme != "file"))
        return {};

    // Any number of slashes may follow the colon.
    const QUrl rest("file:///" + address.mid(colon + 2).remove(QRegularExpression("^/*")));
    const QString file = rest.toLocalFile();
    if (scheme != "file")
        return pathInside(scheme == "app" ? Folder::Application : Folder::Storage, file.mid(1));
    for (const Folder folder : { Folder::Application, Folder::Storage, Folder::User }) {
        const QString inside = QDir::fromNativeSeparators(folderPath(folder)) + '/';
        if (file.startsWith(inside))
            return pathInside(folder, file.mid(inside.size()));
    }
    throw ArgumentError(QString("the address \"%1\" lies outside the program's folders").arg(address));
}
