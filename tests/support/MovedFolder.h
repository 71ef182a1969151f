#pragma once

#include "runtime/files/Folders.h"

/// While it lives, the program finds one of its folders elsewhere.
class MovedFolder {
public:
    MovedFolder(Folder folder, const QString& path)
        : m_folder(folder)
        , m_before(folderPath(folder))
    {
        setFolder(folder, path);
    }
    ~MovedFolder() { setFolder(m_folder, m_before); }
    MovedFolder(const MovedFolder&) = delete;

private:
    const Folder m_folder;
    const QString m_before;
};
