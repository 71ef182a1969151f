/*
 * Maps records from JSON and XML onto typed objects and checks the members afterwards. A class
 * names its members in describe(), where converted(), multiplied() and source() change what
 * arrives; the mapper turns wire names such as reward_type into member names and looks them up
 * there. Renamed keys, custom mappers and data providers, registered before mapData() is called,
 * take the keys that this convention does not cover. Cup, Club and Article are the targets.
 */
#include "data/mapper/ConventionMapper.h"
#include "data/mapper/MappingUtil.h"
#include "data/mapper/XMLConventionMapper.h"
#include "runtime/core/List.h"
#include "runtime/core/Mistakes.h"
#include "runtime/data/Json.h"
#include "runtime/data/Xml.h"

#include <gtest/gtest.h>

namespace {

struct Cup : Object {
    int id = 0;
    double standardMoney = NAN;
    static void describe(Description& d)
    {
        d.field("id", &Cup::id);
        d.field("standardMoney", &Cup::standardMoney);
    }
};

// The id and name start with values of their own, so that a null from the wire can be seen to
// clear them.
struct Club : Object {
    int id = 7;
    QString name = "old";
    QString rewardType;
    double startTimestamp = NAN;
    int seconds = 0;
    bool isOpen = false;
    Ref<Cup> reward;
    Ref<List<Ref<Cup>>> cups;
    Ref<List<int>> numbers;
    Ref<Dict> extra;
    Ref<List<>> raw;
    static void describe(Description& d)
    {
        d.field("id", &Club::id);
        d.field("name", &Club::name);
        d.field("rewardType", &Club::rewardType).converted();
        d.field("startTimestamp", &Club::startTimestamp).multiplied(1000);
        d.field("seconds", &Club::seconds).multiplied(1000);
        d.field("isOpen", &Club::isOpen);
        d.field("reward", &Club::reward);
        d.field("cups", &Club::cups);
        d.field("numbers", &Club::numbers);
        d.field("extra", &Club::extra);
        d.field("raw", &Club::raw);
    }
};

// Is handed the whole record as its source, not the value of the key it is registered for, and so
// can read "other" beside "special".
struct WholeRecord : Object, IDataMapper {
    void mapData(const Value& target, const Value& source) override
    {
        target.as<Club>()->name = source.as<Dict>()->get("other").toString();
    }
};

} // namespace

TEST(ConventionMapper, fillsTypedMembersFromTheWire)
{
    const auto club = make<Club>();
    const auto mapper = make<ConventionMapper>();
    mapper->mapData(club,
        readJson(
            R"({ "id": null, "name": null, "reward_type": "standard_money", "start_timestamp": "1400000000",
        "seconds": 3000000, "is_open": "1", "numbers": "[1, 2, 3]", "extra": { "some_key": { "deep_key": 1 } }, "raw": [1, "a"],
        "unknown": 5 })"));
    EXPECT_EQ(club->id, 0);
    EXPECT_TRUE(club->name.isNull());
    EXPECT_EQ(club->rewardType, "standardMoney");
    EXPECT_EQ(club->startTimestamp, 1400000000000.0);
    // 3,000,000 times 1000 is more than an int holds (2,147,483,647), so the expected value is
    // what toInt() makes of it.
    EXPECT_EQ(club->seconds, toInt(3000000000.0));
    EXPECT_TRUE(club->isOpen);
    // The list came as a string and is parsed as JSON.
    EXPECT_EQ(club->numbers->items, std::vector<int>({ 1, 2, 3 }));
    // Only the outer key of an untyped record is converted: some_key becomes someKey, deep_key
    // stays.
    EXPECT_EQ(readMember(club, "extra.someKey.deep_key"), Value(1));
    EXPECT_EQ(Value(club->raw).toString(), "1,a");
}

TEST(ConventionMapper, recordsInListsKeepTheirIdentity)
{
    const auto club = make<Club>();
    const auto mapper = make<ConventionMapper>();
    mapper->mapData(club, readJson(R"({ "cups": [{ "id": 1 }, { "id": 2 }, { "id": 3 }] })"));
    const auto first = club->cups->at(0);
    mapper->mapData(club, readJson(R"({ "cups": [{ "id": 4 }, { "id": 5 }] })"));
    EXPECT_EQ(club->cups->size(), 2);
    // Records are filled again by position: the object that had id 1 now has 4, and the third is
    // dropped.
    EXPECT_EQ(club->cups->at(0), first);
    EXPECT_EQ(first->id, 4);
}

TEST(ConventionMapper, exceptionsAreRegisteredByKey)
{
    const auto club = make<Club>();
    // The reward is null at first, so the mapper has to make a Cup on the way to standardMoney.
    const auto mapper
        = make<ConventionMapper>(QHash<QString, QString> { { "money", "reward.standardMoney" } });
    mapper->addCustomDataMapper("special", make<WholeRecord>());
    // The extra arguments follow the wire's value: 5 + 100 gives 105.
    mapper->addDataProvider("item_id", "id", Handler([](int id, int more) { return id + more; }), { 100 });
    mapper->addDataProvider("bad_id", "seconds", Handler([](int) -> int { throw Error("unknown id"); }));
    mapper->mapData(club,
        readJson(
            R"({ "money": "250", "special": 1, "other": "whole", "item_id": 5, "bad_id": 1, "is_open": true })"));
    EXPECT_EQ(club->reward->standardMoney, 250);
    EXPECT_EQ(club->name, "whole");
    EXPECT_EQ(club->id, 105);
    EXPECT_EQ(club->seconds, 0);
    EXPECT_TRUE(club->isOpen);

    const ExpectedMistakes mistakes;
    mapper->addDataProvider("stand_id", "standd", Handler([](int id) { return id; }));
    mapper->mapData(club, readJson(R"({ "stand_id": 1 })"));
    EXPECT_EQ(mistakes.told.size(), 1) << "nobody gets what is provided";
}

TEST(MappingUtil, namesAreConvertedLetterByLetter)
{
    // An underscore goes and the letter after it is raised; two in a row raise one letter, and one
    // at the end just goes.
    for (const auto& [wire, name] : { std::pair { "sound_ids", "soundIds" }, { "user_ID", "userID" },
             { "_id", "Id" }, { "a__b", "aB" }, { "abc_", "abc" }, { "Type", "Type" } })
        EXPECT_EQ(under_scoreToCamelCase(wire), name);
    // Each capital becomes an underscore and a small letter, so user_ID does not survive the way
    // there and back: userID gives user_i_d.
    for (const auto& [name, wire] :
        { std::pair { "userId", "user_id" }, { "item2Id", "item2_id" }, { "ID", "_i_d" } })
        EXPECT_EQ(camelCaseTo_under_score(name), wire);
}

namespace {

struct Photo : Object {
    explicit Photo(const QString&) { }
    static void describe(Description&) { }
};

struct Article : Object {
    Ref<List<Ref<Photo>>> photos; // only their own mapper can make some
    QString title;
    QString thumbnail;
    int comments = 0;
    Ref<List<QString>> category;
    Ref<Club> club;
    static void describe(Description& d)
    {
        d.field("photos", &Article::photos);
        d.field("title", &Article::title);
        // Takes the url attribute of the child instead of its text.
        d.field("thumbnail", &Article::thumbnail).source("@url");
        d.field("comments", &Article::comments);
        d.field("category", &Article::category);
        d.field("club", &Article::club);
    }
};

} // namespace

TEST(XMLConventionMapper, fillsRecordsFromTheChildrenOfAnElement)
{
    const auto article = make<Article>();
    const auto mapper = make<XMLConventionMapper>(QHash<QString, QString> { { "headline", "title" } });
    mapper->addDataProvider(
        "comments", "comments", Handler([](const QString& text) { return text.toInt() * 2; }));
    mapper->mapData(article, readXml(R"(<item xmlns:media="urn:media"><photos>1</photos>
        <headline>Old</headline><headline>Derby</headline><media:thumbnail url="a.png">no</media:thumbnail>
        <comments>12 or more</comments><category>Cup</category><category>League</category>
        <club><id>5</id><start_timestamp>14</start_timestamp></club><unknown>1</unknown></item>)"));
    // The last of two headlines wins, whereas a list such as category takes both.
    EXPECT_EQ(article->title, "Derby");
    EXPECT_EQ(article->thumbnail, "a.png");
    // QString::toInt() gives 0 for text with words after the number, so the provider must be
    // handed 12 alone.
    EXPECT_EQ(article->comments, 24);
    EXPECT_EQ(article->category->items, std::vector<QString>({ "Cup", "League" }));
    EXPECT_EQ(article->club->id, 5);
    EXPECT_EQ(article->club->startTimestamp, 14000);
}
