#pragma once

#include <QString>

/// The program's places on the device.
enum class Folder {
    Application, // what ships inside the program; read only
    Storage, // the program's own, such as downloaded files
    User, // the user's data folder, which programs share
};

/// The native path, without a separator at its end.
QString folderPath(Folder folder);
/// Puts a folder elsewhere: for tests, and for programs that are started from their build folder.
void setFolder(Folder folder, const QString& path);

/// The path of something inside a folder. Relative paths come from outside: an error if one is empty or could
/// leave the folder.
QString pathInside(const QString& folder, const QString& relative);
inline QString pathInside(Folder folder, const QString& relative)
{
    return pathInside(folderPath(folder), relative);
}

/// The native path behind an address that begins with "app:/", "app-storage:/" or "file:/", or that counts
/// from the application folder; null for all others. An error if it lies outside the program's folders.
QString pathOfAddress(const QString& address);
