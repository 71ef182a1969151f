#pragma once

#include "runtime/core/List.h"

#include <QMap>

#include <vector>

/// Turns parameters into what goes on the wire: names with underscores, flags of typed records as 1 or 0,
/// lists joined by commas. `Optional` members that hold nothing are left out.
class RequestFormatter {
public:
    /// "name=value&..." of all sets, in their order.
    static QString query(const std::vector<Value>& sets);
    /// The same as a form; a later set's value replaces an earlier one.
    static QMap<QString, QString> form(const std::vector<Value>& sets);

private:
    struct Pair {
        QString key;
        QString value;
        bool encoded; // in a form; a query encodes all values anyway
    };
    static std::vector<Pair> pairs(const std::vector<Value>& sets);
    static void addMembers(const Object& record, std::vector<Pair>& pairs);
};
