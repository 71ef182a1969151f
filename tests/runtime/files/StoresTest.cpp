/*
 * Checks the two stores that outlast the program. SecretStore keeps bytes by name in one private
 * file; ObjectStore keeps the fields of a named object as an entry of the shared SecretStore. The
 * tests write with one store and read with a newly made one, which has to get its content from
 * what was kept.
 */
#include "runtime/files/Stores.h"
#include "runtime/core/Mistakes.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"

#include <QDir>
#include <QFileInfo>

#include <gtest/gtest.h>

namespace {

QString secretsFile() { return pathInside(Folder::User, "Velmora/secrets"); }

} // namespace

TEST(SecretStore, keepsBytesForTheNextStart)
{
    // The length is given because the bytes begin with a zero, where a plain C string would end.
    const QByteArray bytes("\0\xFF secret", 9);
    const auto store = make<SecretStore>();
    bool isReady = false;
    store->open([&] { isReady = true; });
    // open calls back before it returns, with no need to advance a clock.
    EXPECT_TRUE(isReady);
    store->set("token", bytes);
    store->set("empty", "");
    store->set("old", "x");
    store->remove("old");

    const auto next = make<SecretStore>();
    EXPECT_EQ(next->get("token"), bytes);
    // Null means that there is no such entry, so an entry kept empty must come back as empty but
    // not null.
    EXPECT_TRUE(next->get("empty").isEmpty() && !next->get("empty").isNull());
    EXPECT_TRUE(next->get("old").isNull() && next->get("never").isNull());
    EXPECT_EQ(int(QFileInfo(secretsFile()).permissions()) & 0x077, 0);
    // The bytes end in this word, so finding it would mean that they were written in plain form.
    EXPECT_FALSE(readFile(secretsFile()).contains("secret"));
}

TEST(SecretStore, aBrokenFileIsAnEmptyStoreAndIsKeptBesideTheNewOne)
{
    const QDir folder = QFileInfo(secretsFile()).dir();
    // One text is cut off; the other is valid JSON but no object. Both have to be treated as
    // damage.
    for (const char* broken : { "{\"a\":", "[]" }) {
        writeFile(secretsFile(), broken, Access::Private);
        // Collects the report of the damage, so it must exist before the store reads the file.
        const ExpectedMistakes mistakes;
        const auto store = make<SecretStore>();
        EXPECT_TRUE(store->get("a").isNull());
        EXPECT_EQ(mistakes.told.size(), 1);
        // This writes a new file, and the broken one has to survive beside it with its content
        // unchanged.
        store->set("a", "1");
        EXPECT_EQ(make<SecretStore>()->get("a"), "1");
        const QStringList kept = folder.entryList({ "secrets.damaged*" });
        ASSERT_EQ(kept.size(), 1);
        EXPECT_EQ(readFile(folder.filePath(kept[0])), broken);
        // Without this the second round would find two kept files.
        removeFile(folder.filePath(kept[0]));
    }
}

TEST(ObjectStore, keepsFieldsOnceFlushed)
{
    const auto store = make<ObjectStore>("login");
    EXPECT_TRUE(store->get("accessToken").isNone());
    store->set("accessToken", "abc");
    // Another store of the same name sees nothing until the first is flushed.
    EXPECT_TRUE(make<ObjectStore>("login")->get("accessToken").isNone());
    store->flush();
    EXPECT_EQ(make<ObjectStore>("login")->get("accessToken"), Value("abc"));
    EXPECT_TRUE(make<ObjectStore>("other")->get("accessToken").isNone());
    // Setting a field to nothing removes it, and that too takes a flush to last.
    store->set("accessToken", {});
    store->flush();
    EXPECT_TRUE(make<ObjectStore>("login")->get("accessToken").isNone());

    // Puts a cut-off text where the object is kept. The store starts empty from it, and a flush
    // replaces the damage.
    SecretStore::shared().set("store/login", "{\"accessTok");
    const auto damaged = make<ObjectStore>("login");
    damaged->set("accessToken", "new");
    damaged->flush();
    EXPECT_EQ(make<ObjectStore>("login")->get("accessToken"), Value("new"));
}
