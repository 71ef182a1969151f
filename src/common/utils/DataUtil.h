#pragma once

#include "runtime/files/Stores.h"

/// The few texts that outlive the program on a device: who plays on it, and what happened on it once. They
/// are kept as secrets, since whoever has them can play as this player.
namespace DataUtil {

/// Null if there is none.
inline QByteArray getItem(const QString& key) { return SecretStore::shared().get(key); }
inline void setItem(const QString& key, const QByteArray& bytes) { SecretStore::shared().set(key, bytes); }
inline void removeItem(const QString& key) { SecretStore::shared().remove(key); }

} // namespace DataUtil
