/*
 * Shows lineup strengths in a small host clip and follows the numbers as they count towards new
 * values, jump, or shrink to fit. The host is built from an inline drawing, so the tests control
 * the size of each text box. Names in it begin with "my", the prefix given to the view, which
 * finds its fields that way. Time is moved on by hand through the Clock.
 */
#include "modules/team/view/ui/SimpleLineupValuesUi.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Clock.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

struct SimpleLineupValuesUiTest : testing::Test {
    static Ref<Clip> makeHost()
    {
        // The library lives only until this method returns, so the clip has to work without it.
        ClipLibrary library;
        library.addDocument(R"(<svg xmlns="http://www.w3.org/2000/svg">
            <symbol id="Host">
              <text data-name="myOffense" data-box="0 0 40 30" font-size="20">0</text>
              <text data-name="myDefense" data-box="0 0 80 30" font-size="20">0</text>
              <text data-name="myMidfield" data-box="0 0 80 30" font-size="20">0</text>
              <text data-name="myStrength" data-box="0 0 80 30" font-size="20">0</text>
              <text data-name="myFans" data-box="0 0 80 30" font-size="20">0</text>
              <g data-name="myFanBonus">
                <text data-name="labelFanBonus" data-box="0 0 80 30" font-size="12">?</text>
                <text data-name="fanBonus" data-box="0 0 80 30" font-size="12">?</text>
              </g>
            </symbol></svg>)",
            "host.svg");
        return library.make("Host");
    }
    static Ref<LineupValuesVo> valuesOf(int offense, int defense, int midfield)
    {
        const auto values = make<LineupValuesVo>();
        values->morale = 100;
        values->offense = offense;
        values->defense = defense;
        values->midfield = midfield;
        values->fans = 12;
        return values;
    }
    QString shown() const
    {
        QStringList texts;
        for (const char* name : { "myOffense", "myDefense", "myMidfield", "myStrength", "myFans" })
            texts << host->need<TextField>(name)->text();
        return texts.join(' ');
    }

    const Ref<Clip> host = makeHost();
    const Ref<SimpleLineupValuesUi> strengths
        = make<SimpleLineupValuesUi>(host, LineupValuesConverter(), "my");
};

} // namespace

TEST_F(SimpleLineupValuesUiTest, countsFromTheFirstValuesToTheNext)
{
    strengths->setLineupValues(valuesOf(100, 100, 102));
    // The first values appear at once, with no time passing. The fourth number is the mean, cut to
    // a whole one: 302 / 3 gives 100.
    EXPECT_EQ(shown(), "100 100 102 100 12");
    strengths->setLineupValues(valuesOf(200, 100, 102));
    // After 900 the count must be under way, and after 1900 in total it must be over, with 402 / 3
    // = 134 as the new mean.
    Clock::get().advance(900);
    const int between = host->need<TextField>("myOffense")->text().toInt();
    EXPECT_TRUE(between > 100 && between < 200) << between;
    Clock::get().advance(1000);
    EXPECT_EQ(shown(), "200 100 102 134 12");
    // With false the numbers jump without counting. Empty values also take effect at once, but
    // leave the fans at 12.
    strengths->setLineupValues(valuesOf(90, 80, 70), false);
    EXPECT_EQ(shown(), "90 80 70 80 12");
    strengths->setLineupValues({});
    EXPECT_EQ(shown(), "0 0 0 0 12");
}

TEST_F(SimpleLineupValuesUiTest, showsABadgeForTheBonusOfFans)
{
    const auto badge = host->need("myFanBonus");
    const auto values = valuesOf(1, 1, 1);
    values->fanBonus = 5;
    strengths->setLineupValues(values);
    EXPECT_TRUE(badge->visible());
    EXPECT_EQ(badge->need<TextField>("labelFanBonus")->text(), "Fan Bonus");
    // The placeholder must go although no number replaces it.
    EXPECT_EQ(badge->need<TextField>("fanBonus")->text(), "");
    values->fanBonus = 0;
    strengths->setLineupValues(values);
    EXPECT_FALSE(badge->visible());
}

TEST_F(SimpleLineupValuesUiTest, longNumbersAreSmaller)
{
    strengths->setLineupValues(valuesOf(1234567, 1, 1));
    const auto field = host->need<TextField>("myOffense");
    // The box is 40 wide, so 36 leaves a little room. The text must keep its seven digits: it is
    // made smaller, not cut.
    EXPECT_LE(field->textWidth(), 36);
    EXPECT_EQ(field->text(), "1234567");
}
