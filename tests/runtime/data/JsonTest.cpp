/*
 * Checks reading JSON into values and writing it back, often by comparing the result with the
 * original text. Objects become a Dict that keeps the order of its keys, arrays become a List, and
 * a described class is written by its members in the order of describe. Malformed text throws a
 * FormatError, but half a surrogate pair is merely replaced.
 */
#include "runtime/data/Json.h"
#include "runtime/core/List.h"

#include <gtest/gtest.h>

namespace {

class Emblem : public Object {
public:
    int shapeColor = 0xFF0000;
    double weight = NAN;
    Ref<List<QString>> icons = make<List<QString>>(List<QString> { "ball", "\"star\"\n" });
    static void describe(Description& d)
    {
        d.field("shapeColor", &Emblem::shapeColor);
        d.field("weight", &Emblem::weight);
        d.field("icons", &Emblem::icons);
    }
};

} // namespace

TEST(Json, whatIsReadIsWrittenBackInItsOrder)
{
    // 4294967296 is beyond an int and must come back without exponent or fraction. The invisible
    // character in the second key makes it differ from plain "a".
    for (const char* json :
        { R"({"zebra":1,"ant":[true,false,null,"",[],{}],"mouse":{"a":0.25,"b":-3}})", "7", "\"text\"",
            "null", "4294967296", "{\"a\":1,\"\uFEFFa\":2}", R"("ä€😀 \u0001\"\\\n")", "[[1],[2,[3]]]" })
        EXPECT_EQ(writeJson(readJson(json)), json);
}

TEST(Json, halfAnEmojiSpoilsOneCharacterAlone)
{
    // A lone half becomes one U+FFFD, while a complete pair right after it survives. In the last
    // case the first backslash is itself escaped, so the ud83d after it is ordinary text.
    for (const auto& [json, text] : {
             std::pair { R"("Jo \ud83d")", "Jo \uFFFD" },
             { R"("\udc00\ud83d\ud83d\ude00!")", "\uFFFD\uFFFD😀!" },
             { R"("\\ud83d\ud83d")", "\\ud83d\uFFFD" },
         })
        EXPECT_EQ(readJson(json).toString(), QString(text)) << json;
    // Replacing the half must not hide that the array is never closed.
    EXPECT_THROW(readJson(R"(["\ud83d", )"), FormatError);
}

TEST(Json, tellsKindsOfValuesApart)
{
    const auto dict = readJson(
        u"{ \"a\": 2147483647, \"b\": 2147483648, \"c\": 5.0, \"d\": null, \"e\": \"\", \"a\": 3 }")
                          .as<Dict>();
    // The repeated "a" keeps its first place but takes the last value.
    EXPECT_EQ(dict->keys(), QStringList({ "a", "b", "c", "d", "e" }));
    EXPECT_EQ(dict->get("a"), Value(3)); // the last one holds
    // 2147483647 is the largest int; one more is read as real, and so is 5.0 because of its
    // fraction.
    EXPECT_TRUE(dict->get("a").isInt() && dict->get("b").isReal() && dict->get("c").isReal());
    EXPECT_TRUE(dict->get("d").isNone() && dict->has("d") && dict->get("e").isText());
    EXPECT_TRUE(readJson("[]").is<List<>>());
}

TEST(Json, aKeyMayComeAgainBelowAndAfterARecordWithTheSameKey)
{
    // The inner id belongs to another record and must not count as a repetition, nor may it affect
    // the members that follow.
    const char* json = R"([{"id":1,"next":{"id":2,"next":null},"name":"x"},{"name":"y","id":3}])";
    EXPECT_EQ(writeJson(readJson(json)), json);
    EXPECT_EQ(writeJson(readJson(R"({"id":1,"next":{"id":2},"id":3})")), R"({"id":3,"next":{"id":2}})");
}

TEST(Json, longRecordsAreFoundByKeyAfterEveryChange)
{
    QStringList members;
    for (int i = 0; i < 40; ++i)
        members << QString("\"k%1\":%1").arg(i);
    const auto dict = readJson("{" + members.join(',') + "}").as<Dict>();
    EXPECT_EQ(dict->get("k39"), Value(39));
    dict->set("new", 40);
    // Removing the first of 40 keys changes the place of all the others, which must still be
    // found.
    dict->remove("k0");
    EXPECT_EQ(dict->get("new"), Value(40));
    EXPECT_EQ(dict->get("k1"), Value(1));
    EXPECT_FALSE(dict->has("k0"));
}

TEST(Json, badTextNamesLineAndColumn)
{
    // Columns count characters, not bytes: the two-byte ü takes one column, which puts the 2 in
    // column 7. The endless brackets must end in an error, not in an exhausted stack.
    const std::pair<QString, QString> cases[] = {
        { "", "line 1, column 0: unexpected end of input" },
        { "{\n  \"a\": 1,\n  \"ü\" 2 }", "line 3, column 7: unexpected number literal" },
        { "[1, 2", "line 1, column 5: unexpected end of input" },
        { "<html>", "line 1, column 1: invalid literal" },
        { "[1] x", "line 1, column 5: invalid literal" },
        { "1e999", "line 1, column 5: number overflow" },
        { QString(100'000, '['), "nested too deeply" },
    };
    for (const auto& [json, message] : cases)
        try {
            readJson(json);
            ADD_FAILURE() << json.left(20).toStdString() << " was read";
        } catch (const FormatError& error) {
            EXPECT_TRUE(error.message().contains(message)) << error.what();
        }
    // The byte FF can't occur in UTF-8.
    EXPECT_THROW(readJson(QByteArray("\"\xff\"")), FormatError);
}

TEST(Json, typedRecordsAreWrittenByTheirMembers)
{
    EXPECT_EQ(
        writeJson(make<Emblem>()), R"({"shapeColor":16711680,"weight":null,"icons":["ball","\"star\"\n"]})");
    EXPECT_EQ(writeJson(Value()), "null");
    const auto list = make<List<>>();
    // A list that contains itself has no end when written, so it is refused.
    list->add(list);
    EXPECT_THROW(writeJson(list), ArgumentError);
    // Breaks the cycle, without which the list would keep itself alive.
    list->items.clear();
}
