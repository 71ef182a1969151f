/*
 * Pins down the results of the helpers for texts, lists and object dumps, edge cases included.
 * Most cases compare a call with its exact result; the dumps use an object that refers to itself,
 * which a naive walk would follow forever.
 */
#include "modules/main/util/formatObject.h"
#include "stdlib/errors/Errors.h"
#include "stdlib/utils/ArrayUtils.h"
#include "stdlib/utils/ObjectUtils.h"
#include "stdlib/utils/StringUtils.h"

#include <gtest/gtest.h>

using namespace stdlib;

namespace {

struct Score : Object {
    QString name = "E";
    int code = -1;
    Ref<Score> rival;
    static void describe(Description& d)
    {
        // The dumps show this name where they refer to an object.
        d.name<Score>("test::Score");
        d.field("name", &Score::name);
        d.field("code", &Score::code);
        d.field("rival", &Score::rival);
    }
};

} // namespace

TEST(StdlibStringUtils, worksOnTexts)
{
    // Cuts at the last blank that fits, or inside a word if there is none. The dots may exceed the
    // limit: "extra..." has 8 characters for a limit of 5.
    EXPECT_EQ(StringUtils::truncateToFit("hello brave world", 8, "..."), "hello...");
    EXPECT_EQ(StringUtils::truncateToFit("extraordinary", 5, "..."), "extra...");
    // Each step is 31 times the sum so far plus the next character: 97, 3105, 96354.
    EXPECT_EQ(StringUtils::hashCode("abc"), 96354);
    // The ampersand is decoded first, and the "&lt;" that results is decoded as well.
    EXPECT_EQ(StringUtils::decodeHTMLEntities("&amp;lt;"), "<");
    EXPECT_EQ(StringUtils::trim(" \ta b\n"), "a b");
    EXPECT_EQ(StringUtils::duration2hourminsec(65, false), "01:05");
    EXPECT_EQ(StringUtils::duration2hourminsec(NAN), "00:00:00");
    EXPECT_TRUE(StringUtils::checkEMail("Anna.b@club.example.de"));
    EXPECT_FALSE(StringUtils::checkEMail("1a@club.de"));
    EXPECT_EQ(StringUtils::parseUrl("app?a=%C3%96A&b=x=y")->get("a"), Value("ÖA"));
    EXPECT_FALSE(StringUtils::parseUrl("app"));
    const auto pair = make<List<>>(List<> { "a", "b" });
    // The pairs apply one after the other to the whole text: "ab", "bb", "cc". Both lists must be
    // equally long.
    EXPECT_EQ(StringUtils::replace("ab", pair, make<List<>>(List<> { "b", "c" })), "cc");
    EXPECT_EQ(StringUtils::replace("abc", "", "-"), "a-b-c");
    EXPECT_THROW(StringUtils::replace("ab", pair, make<List<>>()), IllegalArgumentError);
}

TEST(ArrayUtils, worksOnLists)
{
    const auto list = make<List<>>(List<> { 0, "", Value(), "x", false });
    ArrayUtils::removeEmptyElements(*list);
    EXPECT_EQ(Value(list).toString(), "x");
    ArrayUtils::addAt(*list, 0, "w");
    EXPECT_EQ(Value(list).toString(), "w,x");
    // The index must be that of an element, so this can't append to the two that are there.
    EXPECT_THROW(ArrayUtils::addAt(*list, 2, "y"), IndexOutOfBoundsError);
    // After the last element, the flag leads back to the first.
    EXPECT_EQ(ArrayUtils::getNext(*list, 1, true), Value("w"));
}

TEST(Dumps, writeEachObjectOnce)
{
    const auto score = make<Score>();
    score->rival = score;
    EXPECT_EQ(ObjectUtils::toString(score),
        "[ Object #1,  Class 'Score' ] { \n    name: (String) \"E\";\n    code: (int) \"-1\";\n"
        "    rival: [ object, #1 class 'test::Score' ]\n}");
    EXPECT_EQ(formatObject(make<Dict>(Dict { { "a", score }, { "b", Value() } })),
        "Object\na:test::Score\n name:E\n code:-1\n rival:INTERNAL_ID 1\nb:null\n");
    const auto copy = ObjectUtils::cloneDeep(score).as<Score>();
    EXPECT_NE(copy, score);
    // The copy refers to itself and not to the original.
    EXPECT_EQ(copy->rival, copy);
    // Objects that hold a reference to themselves would never be freed.
    score->rival = nullptr;
    copy->rival = nullptr;
}
