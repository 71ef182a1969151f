#include "runtime/data/Digest.h"

#include <QCryptographicHash>
#include <QMessageAuthenticationCode>
#include <QUuid>

namespace {

QString digits(const QByteArray& digest) { return QString::fromLatin1(digest.toHex()); }

} // namespace

QString md5(const QByteArray& bytes)
{
    return digits(QCryptographicHash::hash(bytes, QCryptographicHash::Md5));
}

QString sha1(const QByteArray& bytes)
{
    return digits(QCryptographicHash::hash(bytes, QCryptographicHash::Sha1));
}

QString hmacSha256(const QByteArray& bytes, const QByteArray& key)
{
    return digits(QMessageAuthenticationCode::hash(bytes, key, QCryptographicHash::Sha256));
}

QString base64(const QByteArray& bytes) { return QString::fromLatin1(bytes.toBase64()); }

QString randomUuid() { return QUuid::createUuid().toString(QUuid::WithoutBraces); }
