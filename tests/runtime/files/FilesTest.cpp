/*
 * Checks writing, reading and removing files, texts with a length in front, and the way from
 * addresses to paths inside the program's folders. The tests work on real files, and those on
 * failures make the system itself refuse. Folders decide where a path may lead: pathInside takes a
 * relative path, pathOfAddress a whole address, and both throw when the result would leave its
 * folder.
 */
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "support/Waiting.h"

#include <QFileInfo>
#include <QTemporaryDir>
#include <QUrl>

#include <csignal>
#include <sys/resource.h>

#include <gtest/gtest.h>

namespace {

// The hex digits of Qt's permissions stand for owner, user, group and others. 0x077 keeps the last
// two, so "0" means that nobody but the owner has access.
QString permissions(const QString& path)
{
    return QString::number(int(QFileInfo(path).permissions()) & 0x077, 16);
}

QString addressOf(Folder folder) { return QUrl::fromLocalFile(folderPath(folder)).toString(); }

} // namespace

TEST(Files, writingReplacesTheWholeFileAndMakesFolders)
{
    const QString path = pathInside(Folder::Storage, "static/deep/down.json");
    EXPECT_FALSE(fileExists(path));
    writeFile(path, "a long first text");
    writeFile(path, "second");
    EXPECT_EQ(readFile(path), "second");
    // Nothing else may be left in the folder, such as a half-written file beside the real one.
    EXPECT_EQ(QFileInfo(path).dir().entryList(QDir::Files), QStringList("down.json"));
    removeFile(path);
    // Removing a file that is already gone is no error.
    removeFile(path);
    EXPECT_FALSE(fileExists(path));
}

TEST(Files, aFullDiskLeavesTheOldFile)
{
    const QString path = pathInside(Folder::Storage, "account");
    writeFile(path, "old");
    // Growing a file past the limit raises this signal, which ends the process by default.
    // Ignored, it lets the write fail with an error instead.
    const auto handler = signal(SIGXFSZ, SIG_IGN);
    rlimit before {};
    getrlimit(RLIMIT_FSIZE, &before);
    // The hard limit stays as it was, since an ordinary process couldn't raise it again
    // afterwards.
    const rlimit full { 0, before.rlim_max }; // no file may grow
    setrlimit(RLIMIT_FSIZE, &full);
    // A few bytes may wait in a buffer and fail as late as the flush, while many fail during the
    // write. Both must be noticed before the old file is replaced.
    for (const int size : { 3, 100'000 })
        EXPECT_THROW(writeFile(path, QByteArray(size, 'n')), FileError) << size;
    // Limit and signal belong to the whole process, so later tests couldn't write without this.
    setrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, handler);
    EXPECT_EQ(readFile(path), "old");
    EXPECT_EQ(QFileInfo(path).dir().entryList({ "account*" }, QDir::Files), QStringList("account"));
}

TEST(Files, privateFilesAreTheirUsersAlone)
{
    const QString path = pathInside(Folder::User, "Velmora/new/deviceId");
    writeFile(path, "secret", Access::Private);
    EXPECT_EQ(permissions(path), "0");
    // The folder made on the way is as closed as the file in it.
    EXPECT_EQ(permissions(QFileInfo(path).path()), "0");
}

TEST(Files, failuresNameTheFile)
{
    const QTemporaryDir folder;
    // A plain file can't have anything below it, so both attempts fail whatever rights the user
    // has.
    writeFile(folder.filePath("file"), "");
    for (const auto& attempt : std::initializer_list<std::function<void()>> {
             [&] { readFile(folder.filePath("file/missing")); },
             [&] { writeFile(folder.filePath("file/missing"), "x"); },
         })
        try {
            attempt();
            ADD_FAILURE() << "no error";
        } catch (const FileError& error) {
            EXPECT_TRUE(error.message().contains(folder.filePath("file/missing"))) << error.what();
        }
}

TEST(Files, readingLaterAnswersOnceAndNeverAtOnce)
{
    const QString path = pathInside(Folder::Storage, "later");
    writeFile(path, "content");
    QStringList answers;
    const auto read = [&](const QString& from) {
        readFileLater(
            from, [&](const QByteArray& bytes) { answers << bytes; },
            [&](const FileError&) { answers << "error"; });
    };
    read(path);
    // The answer must not come before the call has returned, even for a small file that is there.
    EXPECT_TRUE(answers.isEmpty());
    EXPECT_TRUE(waitUntil([&] { return answers == QStringList("content"); }));
    read(path + "/no");
    // The whole list is compared, so a second answer to the first reading would show up here.
    EXPECT_TRUE(waitUntil([&] { return answers == QStringList({ "content", "error" }); }));
}

TEST(Files, textsWithLengthAreReadBackOrRefused)
{
    const QString text = "Müller";
    // The length takes two bytes, high byte first, and counts UTF-8 bytes: 7 for six letters,
    // because ü takes two.
    EXPECT_EQ(withLength(text).toHex(), "00074dc3bc6c6c6572");
    EXPECT_EQ(readWithLength(withLength(text) + "more"), text);
    EXPECT_EQ(readWithLength(withLength("")), "");
    // 65,535 is the most that two bytes can tell; one more has to be refused and not cut.
    EXPECT_EQ(withLength(QString(65'535, 'a')).size(), 65'537);
    EXPECT_THROW(withLength(QString(65'536, 'a')), ArgumentError);
    // Nothing at all, half a length, a length without text, and a text one byte short.
    for (const char* cut : { "", "00", "0007", "00074dc3bc6c6c65" })
        EXPECT_THROW(readWithLength(QByteArray::fromHex(cut)), FormatError) << cut;
}

TEST(Folders, addressesLeadIntoTheProgramsFolders)
{
    const QString storage = folderPath(Folder::Storage);
    // Escapes are decoded, the scheme's case and extra slashes don't matter, and a query is
    // dropped. An address without a scheme belongs to the application folder, and a web address
    // gives an empty path.
    const std::pair<QString, QString> cases[] = {
        { "app:/assets/font/Bold%20All.fnt", folderPath(Folder::Application) + "/assets/font/Bold All.fnt" },
        { "APP-STORAGE:///static/./a.json?rev=3", storage + "/static/a.json" },
        { addressOf(Folder::Storage) + "/a.json", storage + "/a.json" },
        { addressOf(Folder::User) + "/Velmora/id", folderPath(Folder::User) + "/Velmora/id" },
        { "https://example.org/a", {} },
        { "assets/a.xml?v=2", folderPath(Folder::Application) + "/assets/a.xml" },
    };
    for (const auto& [address, path] : cases)
        EXPECT_EQ(pathOfAddress(address), path) << address.toStdString();
}

TEST(Folders, nothingLeavesItsFolder)
{
    // Empty parts, as in "a//b" and "a/", are refused like steps upwards, and a backslash counts
    // as a separator too.
    for (const char* path : { "", ".", "..", "/etc/passwd", "a//b", "a/../../b", "a\\..\\b", "a/" })
        EXPECT_THROW(pathInside(Folder::Storage, path), ArgumentError) << path;
    // The escaped dots show that the check has to come after decoding. The last address begins in
    // an allowed folder and still leaves it.
    for (const QString& address :
        { QString("app:/../secret"), QString("app:/%2e%2e/secret"), QString("app-storage:/a/%2E%2E/%2E%2E/b"),
            QString("file:///etc/passwd"), addressOf(Folder::User) + "/../x" })
        EXPECT_THROW(pathOfAddress(address), ArgumentError) << address.toStdString();
}
