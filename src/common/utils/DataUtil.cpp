/*
 * Keeps small entries in the secret store and moves those from the older open files into it when
 * they are first read.
 */
#include "common/utils/DataUtil.h"

#include "common/logging/Log.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "runtime/files/Stores.h"

namespace {

/// Where earlier versions kept an entry, for all to read.
QString openFile(const QString& key) { return pathInside(Folder::User, "Velmora/" + key); }

} // namespace

QByteArray DataUtil::getItem(const QString& key)
{
    const QByteArray bytes = SecretStore::shared().get(key);
    if (!bytes.isNull() || !fileExists(openFile(key)))
        return bytes;
    setItemIfPossible(key, readFile(openFile(key)));
    return SecretStore::shared().get(key);
}

void DataUtil::setItem(const QString& key, const QByteArray& bytes)
{
    // Stored first: if this throws, the open file is still there and the entry isn't lost.
    SecretStore::shared().set(key, bytes);
    removeFile(openFile(key));
}

void DataUtil::setItemIfPossible(const QString& key, const QByteArray& bytes)
{
    try {
        setItem(key, bytes);
    } catch (const Error& error) {
        Log::error("cannot keep \"" + key + "\": " + error.message());
    }
}

// Goes through setItem() so that the open file goes too; otherwise getItem() would bring the entry
// back from it.
void DataUtil::removeItem(const QString& key) { setItemIfPossible(key, QByteArray()); }
