#pragma once

#include <QString>

// Digests are written as lower-case hexadecimal digits.

QString md5(const QByteArray& bytes);
QString sha1(const QByteArray& bytes);
QString hmacSha256(const QByteArray& bytes, const QByteArray& key);

/// With the standard alphabet and padding, without line breaks.
QString base64(const QByteArray& bytes);

/// A random UUID such as "f81d4fae-7dec-4d0a-a765-00a0c91e6bf6", from the system's secure source.
QString randomUuid();
