/*
 * Converts between the backend's key style and member names, and reads lists as texts.
 */
#include "data/mapper/MappingUtil.h"

#include "runtime/core/List.h"

QStringList MappingUtil::parseTexts(const Value& list)
{
    QStringList texts;
    for (const Value& text : elements(list))
        texts << text.toString();
    return texts;
}

QString under_scoreToCamelCase(const QString& key)
{
    QString name;
    name.reserve(key.size());
    bool upper = false;
    for (const QChar character : key) {
        // The underscore is dropped and raises the next character, so "a__b" gives "aB" and "_id"
        // gives "Id".
        if (character == u'_') {
            upper = true;
            continue;
        }
        name += upper ? character.toUpper() : character;
        upper = false;
    }
    return name;
}

QString camelCaseTo_under_score(const QString& name)
{
    QString key;
    key.reserve(name.size() + 4);
    for (const QChar character : name) {
        // Only A to Z count, each on its own: "userID" becomes "user_i_d". Digits get no
        // underscore, so "level_2" doesn't survive the way there and back.
        const bool capital = character >= u'A' && character <= u'Z';
        if (capital)
            key += u'_';
        key += capital ? character.toLower() : character;
    }
    return key;
}
