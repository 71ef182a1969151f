/*
 * Turns 10,000 JSON records into typed objects by way of their described members, and pairs this
 * with nlohmann's parser, which only builds its own tree. The text is made once and shared by
 * both. For each record fill() maps wire names to member names, looks these up in the type's
 * description and writes the values, calling itself for the nested skill.
 */
#include "bench/Figure.h"
#include "runtime/core/List.h"
#include "runtime/data/Json.h"

#include <nlohmann/json.hpp>

namespace {

class Skill : public Object {
public:
    int value = 0;
    double trainedUntil = NAN;
    static void describe(Description& d)
    {
        d.name<Skill>("bench::Skill");
        d.field("value", &Skill::value);
        d.field("trainedUntil", &Skill::trainedUntil);
    }
};

class Player : public Object {
public:
    int id = 0, age = 0, shirtNumber = 0, marketValue = 0, yellowCards = 0, redCards = 0;
    double contractUntil = NAN, injuredUntil = NAN, form = NAN, moral = NAN, strength = NAN;
    QString firstName, lastName, mainPosition, countryCode, faceStyle;
    bool isInjured = false, isForSale = false, isCaptain = false;
    Ref<Skill> skill;

    // fill() finds members by these strings, so each has to equal the camel-case form of its wire
    // name; a field that is missing here is skipped without an error.
    static void describe(Description& d)
    {
        d.name<Player>("bench::Player");
        d.field("id", &Player::id);
        d.field("age", &Player::age);
        d.field("shirtNumber", &Player::shirtNumber);
        d.field("marketValue", &Player::marketValue);
        d.field("yellowCards", &Player::yellowCards);
        d.field("redCards", &Player::redCards);
        d.field("contractUntil", &Player::contractUntil);
        d.field("injuredUntil", &Player::injuredUntil);
        d.field("form", &Player::form);
        d.field("moral", &Player::moral);
        d.field("strength", &Player::strength);
        d.field("firstName", &Player::firstName);
        d.field("lastName", &Player::lastName);
        d.field("mainPosition", &Player::mainPosition);
        d.field("countryCode", &Player::countryCode);
        d.field("faceStyle", &Player::faceStyle);
        d.field("isInjured", &Player::isInjured);
        d.field("isForSale", &Player::isForSale);
        d.field("isCaptain", &Player::isCaptain);
        d.field("skill", &Player::skill);
    }
};

const QByteArray& playersAsJson()
{
    // Each # becomes the record's number: for 7 the age is 27, the market value 1700, the form 0.7
    // and the strength 7.5. The flags come as false, "1" and 0, and one date as null, so writing
    // has to cope with mixed types.
    static const QByteArray text = [] {
        QByteArrayList players;
        for (int i = 0; i < 10'000; ++i)
            players << QByteArray(R"({"id":#,"first_name":"Jo\u00e3o #","last_name":"Müller #","age":2#,
                "shirt_number":#,"market_value":1#00,"yellow_cards":1,"red_cards":0,"contract_until":1400000000,
                "injured_until":null,"form":0.#,"moral":7.25,"strength":#.5,"main_position":"left_wing",
                "country_code":"de","face_style":"3:#:1","is_injured":false,"is_for_sale":"1","is_captain":0,
                "skill":{"value":#,"trained_until":1400000#}})")
                           .replace('#', QByteArray::number(i));
        return "[" + players.join(',') + "]";
    }();
    return text;
}

/// As the game reads its records: by the names of their members, which have underscores on the wire.
void fill(Object& record, const Dict& source)
{
    // Kept across calls, so each distinct key is split only once, not once for each of the 10,000
    // records.
    static QHash<QString, QString> names;
    const Class& type = record.type();
    for (const auto& [key, value] : source) {
        QString& name = names[key];
        // A key that is new to the hash has a null string. "contract_until" is split into
        // "contract" and "until" and becomes "contractUntil".
        if (name.isNull()) {
            const QStringList words = key.split('_');
            name = words.first();
            for (const QString& word : words.mid(1))
                name += word.left(1).toUpper() + word.mid(1);
        }
        // The last use of name, which refers into the hash: the nested call below may insert keys
        // and move the entries.
        const Member* member = type.member(name);
        if (!member)
            continue;
        if (const auto nested = value.as<Dict>()) {
            const Ref<Object> part = member->type->makeEmpty();
            fill(*part, *nested);
            member->write(record, part);
        } else
            member->write(record, value);
    }
}

const Figure recordsFromJson(
    "10,000 records of 20 members from JSON", 3,
    [] {
        const auto source = readJson(playersAsJson()).as<List<>>();
        List<Ref<Player>> players;
        for (const Value& entry : *source) {
            const auto player = make<Player>();
            fill(*player, *entry.as<Dict>());
            players.add(player);
        }
        // The last record's nested value shows that both the list and the inner objects were read
        // to the end.
        if (players.at(9'999)->skill->value != 9'999)
            throw Error("the records weren't read");
    },
    [] {
        if (nlohmann::ordered_json::parse(playersAsJson()).size() != 10'000)
            throw Error("the text wasn't parsed");
    });

} // namespace
