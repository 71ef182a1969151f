/*
 * Pins down how loosely typed values are read, compared and printed, how described classes are
 * reached by member name, and how references, handlers and signals act at their edges. Prize and
 * Winner list their members in describe, which is what the path functions go by. Owner counts
 * calls for the handler and signal tests.
 */
#include "runtime/core/Handler.h"
#include "runtime/core/List.h"
#include "runtime/core/Mistakes.h"
#include "runtime/core/Signal.h"

#include <gtest/gtest.h>

namespace {

class Prize : public Object {
public:
    double standardMoney = NAN;
    double expires = 0;
    static void describe(Description& d)
    {
        d.name<Prize>("rewards::Prize");
        d.field("standardMoney", &Prize::standardMoney);
        d.field("expires", &Prize::expires).multiplied(1000);
    }
};

class Winner : public Object {
public:
    int id = 0;
    QString name;
    Ref<Prize> reward;
    Ref<List<Ref<Prize>>> history;
    static void describe(Description& d)
    {
        d.name<Winner>("rewards::Winner");
        d.field("id", &Winner::id);
        d.field("name", &Winner::name);
        d.field("reward", &Winner::reward);
        d.field("history", &Winner::history);
    }
};

struct Owner : Object {
    int calls = 0;
    Value last;
    void take(const Value& value, int count)
    {
        calls += count;
        last = value;
    }
    void once() { ++calls; }
};

} // namespace

TEST(Reading, eachRuleReadsInItsOwnWay)
{
    // Each row gives one value and what the five readers make of it. Trailing text is dropped, so
    // "12px" is 12, but only readInteger understands "0x1F". 2147483648.0 is one more than an int
    // holds and wraps to the lowest int, written as a subtraction because its digits alone don't
    // fit an int. The three truths differ on "1.0", which statusTruth refuses, and on "TRUE",
    // which is true only as a non-empty text.
    const struct {
        Value value;
        int integer;
        double number;
        bool mapped, status, plain;
    } cases[] = {
        { "12.9", 12, 12.9, false, false, true },
        { "12px", 12, 12, false, false, true },
        { " -3.7", -3, -3.7, false, false, true },
        { "0x1F", 31, 0, false, false, true },
        { "abc", 0, 0, false, false, true },
        { "", 0, 0, false, false, false },
        { Value(), 0, 0, false, false, false },
        { true, 0, 0, true, true, true },
        { "true", 0, 0, true, true, true },
        { "TRUE", 0, 0, false, false, true },
        { "1.0", 1, 1, true, false, true },
        { 2, 2, 2, false, false, true },
        { 2147483648.0, -2147483647 - 1, 2147483648.0, false, false, true },
        { NAN, 0, 0, false, false, false },
        { make<List<>>(), 0, 0, false, false, true },
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.value.toString().toStdString());
        EXPECT_EQ(readInteger(c.value), c.integer);
        EXPECT_EQ(readNumber(c.value), c.number);
        EXPECT_EQ(mappedTruth(c.value), c.mapped);
        EXPECT_EQ(statusTruth(c.value), c.status);
        EXPECT_EQ(truth(c.value), c.plain);
    }
    // Halves go towards positive infinity, so -2.5 becomes -2 and not -3.
    EXPECT_EQ(roundHalfUp(-2.5), -2);
    // Negative numbers wrap modulo 2 to the power of 32.
    EXPECT_EQ(toUint(-1), 4294967295u);
}

TEST(Value, textsOfNumbersAreShortAndWithoutExponent)
{
    for (const auto& [number, text] : { std::pair { 0.1, "0.1" }, { 5.0, "5" }, { -0.0, "0" },
             { 1e21, "1000000000000000000000" }, { 1e-7, "0.0000001" }, { NAN, "NaN" } })
        EXPECT_EQ(Value(number).toString(), text);
    // An empty value leaves nothing between its commas.
    EXPECT_EQ(Value(make<List<>>(List<> { 1, Value(), "a" })).toString(), "1,,a");
}

TEST(Value, objectsAreTheSameByIdentityAndTextsByValue)
{
    const auto list = make<List<>>();
    EXPECT_EQ(Value(list), Value(list));
    EXPECT_NE(Value(list), Value(make<List<>>()));
    // Whole and real numbers compare by amount, but a number equals its text only under
    // looselyEqual.
    EXPECT_EQ(Value(5), Value(5.0));
    EXPECT_NE(Value(5), Value("5"));
    EXPECT_TRUE(looselyEqual(5, "5"));
    EXPECT_TRUE(looselyEqual("1", true));
    EXPECT_NE(Value(), Value(""));
}

TEST(Class, membersAreReadAndWrittenByPath)
{
    const auto winner = make<Winner>();
    // Reading through the empty reward gives no value instead of throwing. Writing by the same
    // path creates the missing Prize first and turns the text "250" into a number.
    EXPECT_TRUE(readMember(winner, "reward.standardMoney").isNone());
    EXPECT_TRUE(writeMember(winner, "reward.standardMoney", "250"));
    EXPECT_EQ(winner->reward->standardMoney, 250);
    EXPECT_FALSE(writeMember(winner, "surname", "x"));
    EXPECT_EQ(winner->type().name(), "rewards::Winner");
    EXPECT_EQ(winner->type().member("history")->type->element().kind, DeclaredType::Kind::Object);
    EXPECT_EQ(Class::named("rewards::Prize")->make().as<Prize>()->expires, 0);
}

TEST(Class, isOneObjectWhoeverAsksForItFirst)
{
    struct Late : Object {
        int id = 7;
        static void describe(Description& d) { d.field("id", &Late::id); }
    };
    const Late late; // not made by `make`, which would describe its class
    const Class& seen = late.type();
    EXPECT_EQ(&seen, &Class::of<Late>());
    EXPECT_EQ(seen.member("id")->read(late), Value(7));
}

TEST(Ref, anEmptyOneThrowsAndAPartKeepsTheWholeAlive)
{
    EXPECT_THROW(Ref<Winner>()->id = 1, MissingObject);
    auto winner = make<Winner>();
    const Weak<Winner> weak = winner;
    // This reference points to the id but shares ownership of the whole winner, which therefore
    // outlives the reset of the first reference and ends with this one.
    Ref<int> part(winner.get(), &winner->id);
    winner = nullptr;
    EXPECT_TRUE(weak);
    part = nullptr;
    EXPECT_FALSE(weak);
    EXPECT_THROW(weak->id = 1, MissingObject);
}

TEST(Handler, dropsSurplusArgumentsAndFillsMissingOnes)
{
    const auto owner = make<Owner>();
    const Handler take(owner.get(), &Owner::take);
    EXPECT_EQ(take.arity(), 2);
    take("a", 2, "surplus");
    // The missing count arrives as 0, so calls stays at the 2 of the first call although the value
    // was taken.
    take("b");
    EXPECT_EQ(owner->calls, 2);
    EXPECT_EQ(owner->last, Value("b"));
    // Two handlers are equal when both the object and the method are the same.
    EXPECT_EQ(take, Handler(owner.get(), &Owner::take));
    EXPECT_NE(take, Handler(owner.get(), &Owner::once));
    EXPECT_EQ(Handler([](int a, int b) { return a + b; })(2, 3), Value(5));
}

TEST(Handler, anObjectOfAnotherClassIsAMistakeOfTheCaller)
{
    const ExpectedMistakes mistakes;
    bool isEmpty = false;
    const Handler take([&](const Ref<Winner>& winner) { isEmpty = !winner; });
    take(make<Winner>());
    take(Value());
    EXPECT_TRUE(mistakes.told.isEmpty());
    // An object of the wrong class reaches the function as an empty reference and is told as one
    // mistake. An empty value also arrives empty, but without a mistake.
    take(make<Owner>());
    EXPECT_TRUE(isEmpty);
    ASSERT_EQ(mistakes.told.size(), 1);
    EXPECT_TRUE(mistakes.told[0].contains("Winner"));
}

TEST(Signal, servesWhoListenedWhenItBegan)
{
    Signal<int> signal;
    const auto early = make<Owner>();
    auto late = make<Owner>();
    // The raw pointer is copied, while late itself is seen by reference. The check below thus
    // notices when late has been emptied, and the pointer to a dead object isn't used.
    signal.add([&, added = late.get()](int) {
        signal.remove(early.get(), &Owner::once);
        if (late)
            signal.add(added, &Owner::once);
    });
    signal.add(early.get(), &Owner::once);
    // Added twice on purpose: a single remove has to be enough.
    signal.add(early.get(), &Owner::once);
    signal.dispatch(1);
    // Early was removed before its turn and late was added after the dispatch began, so neither is
    // called. The next dispatch reaches late once.
    EXPECT_EQ(early->calls + late->calls, 0);
    signal.dispatch(1);
    EXPECT_EQ(late->calls, 1);
    late = nullptr; // forgotten together with its listeners
    signal.dispatch(1);
}
