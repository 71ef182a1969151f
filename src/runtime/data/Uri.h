#pragma once

#include "runtime/core/List.h"

#include <QMap>

/// Each character other than letters, digits and ; , / ? : @ & = + $ - _ . ! ~ * ' ( ) # becomes "%" and two
/// upper-case digits for every byte of its UTF-8 form.
QString encodeUri(const QString& text);
/// The same, but only letters, digits and - _ . ! ~ * ' ( ) stay.
QString encodeUriComponent(const QString& text);
/// "name=value&...", as web forms are sent.
QString encodeForm(const QMap<QString, QString>& form);

/// Reads %XX as bytes of UTF-8; what is no such byte stays.
QString decodeUri(const QString& text);
/// Writes each character other than letters, digits and @ * _ + - . / as %XX or %uXXXX.
QString escape(const QString& text);
/// Reads each %XX and %uXXXX as one character.
QString unescape(const QString& text);
/// The values of a query text, by name; "?" at its start is skipped.
Ref<Dict> readQuery(const QString& query);
