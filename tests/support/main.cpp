#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Mistakes.h"
#include "runtime/files/Folders.h"
#include "runtime/time/Clock.h"

#include <QDir>
#include <QGuiApplication>
#include <QTemporaryDir>

#include <gtest/gtest.h>

/// All cases run without a display, write into a folder of their own, and time passes only when a test lets
/// it pass.
int main(int argc, char** argv)
{
    const QTemporaryDir folder;
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("XDG_CACHE_HOME", folder.filePath("cache").toUtf8());
    if (!qEnvironmentVariableIsSet("SDL_AUDIODRIVER"))
        qputenv("SDL_AUDIODRIVER", "dummy");
    setFolder(Folder::Application, folder.filePath("app"));
    QDir().mkpath(folder.filePath("app"));
    for (const QString name : { "fonts", "assets" })
        QFile::link(BUILD_DIR "/content/app/" + name, folder.filePath("app/" + name));
    setFolder(Folder::Storage, folder.filePath("storage"));
    setFolder(Folder::User, folder.filePath("user"));

    QGuiApplication application(argc, argv);
    testing::InitGoogleTest(&argc, argv);
    Clock::get().stepByHand();
    ClipLibrary::shared().addFolder(SOURCE_DIR "/content/clips");
    onMistake([](const QString& what) { ADD_FAILURE() << what.toStdString(); });
    return RUN_ALL_TESTS();
}
