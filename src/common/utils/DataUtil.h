#pragma once

#include <QByteArray>
#include <QString>

/// The few texts that outlive the program on a device: who plays on it, and what happened on it once. They
/// are kept as secrets, since whoever has them can play as this player.
namespace DataUtil {

/// Null if there is none.
QByteArray getItem(const QString& key);
void setItem(const QString& key, const QByteArray& bytes);
/// For what the player can do without: on a full disk it counts until the program ends.
void setItemIfPossible(const QString& key, const QByteArray& bytes);
void removeItem(const QString& key);

} // namespace DataUtil
