#pragma once

#include "runtime/core/Value.h"

#include <QAnyStringView>
#include <QByteArray>

/// Reads a JSON text: any value may stand at the top. Objects become `Dict`s that keep the order of their
/// keys, arrays `List<>`s, whole numbers of 32 bits integers. Throws `FormatError`, which names line and
/// column.
Value readJson(QAnyStringView text);

/// Whether it is a JSON text: much faster than reading it.
bool isJson(const QByteArray& utf8);

/// Writes a value as JSON without blanks: whole numbers without a fraction; nothing, NaN and infinity as
/// null; a typed record as an object of the members that can be read.
QString writeJson(const Value& value);
