/*
 * Tests the driver that plays the program from outside: how it finds nodes by path, which texts it
 * complains about, and how it follows written steps. The tests put nodes on the application's one
 * stage and let the driver look at them.
 */
#include "runtime/app/Driver.h"

#include "runtime/core/Mistakes.h"
#include "runtime/text/TextField.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

struct DriverTest : testing::Test {
    // The stage outlives the test, so whatever is left on it would be found by the next one.
    ~DriverTest() override { stage.removeAll(); }

    Stage& stage = Application::get().stage();
    Driver player { Application::get() };
};

} // namespace

TEST_F(DriverTest, countsRowsAsTheyAreRead)
{
    // Added in an order that differs from the expected one. Rows are numbered from top to bottom
    // and then from left to right: (0, 100), (300, 100), (0, 200).
    for (const auto& [x, y] : { std::pair { 0, 200 }, { 300, 100 }, { 0, 100 } }) {
        const auto row = make<Container>();
        row->setName("Row");
        row->setPosition(x, y);
        const auto label = make<TextField>();
        label->setName("label");
        label->setText(QString("%1, %2").arg(x).arg(y));
        row->add(label);
        stage.add(row);
    }
    QStringList texts;
    for (const auto path : { "Row[0]/label", "Row[1]/label", "Row[2]/label" })
        texts << player.find<TextField>(path)->text();
    EXPECT_EQ(texts.join(" | "), "0, 100 | 300, 100 | 0, 200");
    EXPECT_FALSE(player.has("Row[3]"));
    EXPECT_THAT(player.tree().toStdString(), testing::HasSubstr("label : TextField \"0, 200\""));
}

TEST_F(DriverTest, namesEachTextThatDoesntFitOnce)
{
    struct Case {
        const char* text;
        double width, height;
        bool wraps;
        const char* complaint;
    };
    // "Meisterschaft" doesn't fit into 40 and breaks inside the word, which is a fault. The soft
    // hyphen in the last case allows a break there, so nothing is said.
    for (const Case& expected : {
             Case { "Transfers", 100, 20, false, "" },
             Case { "Transfers", 30, 20, false, "wider" },
             Case { "to the club", 40, 60, true, "" },
             Case { "to the club", 40, 20, true, "too low" },
             Case { "Meisterschaft", 40, 60, true, "inside a word" },
             Case { "Meister\u00ADschaft", 50, 60, true, "" },
         }) {
        const auto field = make<TextField>(expected.width, expected.height);
        field->setName("headline");
        field->setWordWrap(expected.wraps);
        field->setText(expected.text);
        stage.removeAll();
        stage.add(field);
        // Has to exist before the driver looks, as it collects what is told from then on.
        const ExpectedMistakes mistakes;
        player.look();
        // The second look finds the same text again and must not repeat the complaint.
        player.look();
        EXPECT_EQ(mistakes.told.size(), *expected.complaint ? 1 : 0) << expected.text;
        EXPECT_THAT(mistakes.told.join('\n').toStdString(), testing::HasSubstr(expected.complaint));
    }
}

TEST_F(DriverTest, aTextThatScrollsMayBeLong)
{
    const auto field = make<TextField>(100, 400);
    field->setText(QString("line\n").repeated(20));
    // Only 40 of the field's height are visible, so twenty lines can be reached by scrolling.
    field->setScrollRect(QRectF(0, 0, 100, 40));
    stage.add(field);
    player.look();
}

TEST_F(DriverTest, followsStepsOfTheProgramsOwn)
{
    QStringList told;
    player.addStep("send", [&](const QString& step) { told << step; });
    // Steps end at a semicolon or a line break, but the semicolon inside the quotes belongs to the
    // text. The line with # is skipped, and an unknown step throws.
    player.follow("send NEWS {\"text\": \"won; lost\"}; wait 10\n # a note\nsend MORE");
    EXPECT_EQ(told, QStringList({ "NEWS {\"text\": \"won; lost\"}", "MORE" }));
    EXPECT_THROW(player.follow("jump"), ArgumentError);
}
