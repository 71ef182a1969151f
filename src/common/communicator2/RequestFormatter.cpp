/*
 * Flattens sets of parameters into pairs of name and text, then writes them as a query or a form.
 * Plain Dicts give their entries, typed records their readable members; other values add nothing.
 */
#include "common/communicator2/RequestFormatter.h"

#include "data/mapper/MappingUtil.h"
#include "runtime/data/Uri.h"

#include <QStringList>

using Kind = DeclaredType::Kind;

void RequestFormatter::addMembers(const Object& record, std::vector<Pair>& pairs)
{
    for (const Member& member : record.type().members()) {
        if (!member.read)
            continue;
        const Value value = member.read(record);
        // A number that is NaN counts as missing, like no value at all. A missing member without
        // the Optional tag is still sent, as whatever text its value gives.
        const bool isMissing
            = value.isNone() || (member.type->kind == Kind::Number && std::isnan(plainNumber(value)));
        if (isMissing && member.tags.contains("Optional"))
            continue;
        const QString text = value.isFlag() ? (truth(value) ? "1" : "0") : value.toString();
        // In a form, a record's member is encoded only if it is a text tagged Converted; entries
        // of a plain Dict always are.
        pairs.push_back({ camelCaseTo_under_score(member.name), text,
            member.type->kind == Kind::Text && member.tags.contains("Converted") });
    }
}

std::vector<RequestFormatter::Pair> RequestFormatter::pairs(const std::vector<Value>& sets)
{
    std::vector<Pair> pairs;
    for (const Value& set : sets) {
        if (const auto plain = set.as<Dict>()) {
            for (const auto& [key, value] : *plain)
                pairs.push_back({ camelCaseTo_under_score(key), value.toString(), true });
        } else if (const auto record = set.as<>())
            addMembers(*record, pairs);
    }
    return pairs;
}

QString RequestFormatter::query(const std::vector<Value>& sets)
{
    QStringList texts;
    for (const Pair& pair : pairs(sets))
        texts << pair.key + "=" + encodeUriComponent(pair.value);
    return texts.join('&');
}

QMap<QString, QString> RequestFormatter::form(const std::vector<Value>& sets)
{
    QMap<QString, QString> form;
    // Assigning by key keeps only the last value of a name, whereas query() writes each one.
    for (const Pair& pair : pairs(sets))
        form[pair.key] = pair.encoded ? encodeUri(pair.value) : pair.value;
    return form;
}
