/*
 * Checks the match views by themselves, without a club or a backend: header, event box, countdown,
 * team comparison and the panel for the next match. A test builds a view, hands it value objects
 * and reads the texts, frames and positions of its clips. Animations move on when wait() advances
 * the shared clock. The expected numbers belong to the artwork and timing of the views and have to
 * change with them.
 */
#include "modules/match/MatchDefines.h"
#include "modules/match/view/MatchEventUi.h"
#include "modules/match/view/MatchHeaderUi.h"
#include "modules/match/view/MatchStatisticsAnimation.h"
#include "modules/match/view/MatchTimerUi.h"
#include "runtime/app/Application.h"
#include "runtime/data/Date.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

using namespace MatchDefines;

namespace {

struct MatchViewsTest : testing::Test {
    MatchViewsTest()
    {
        // 44:59.9, a moment before the 45th minute, so that a label which rounds up instead of
        // cutting off is noticed.
        move->ingameTime = 44 * 60'000 + 59'900;
        guest->name = "Guests";
    }
    ~MatchViewsTest() override { Application::get().endRun(); }

    // The events of a test share one move, so changing its time or countdown also changes events
    // made earlier.
    Ref<MatchEventVo> eventOf(int type, const Ref<TeamVO>& team = {}) const
    {
        const auto event = make<MatchEventVo>();
        event->type = type;
        event->team = team;
        event->move = move;
        event->headline = "News";
        event->intro = "Off the post";
        return event;
    }
    static QString textOf(const Ref<Clip>& clip, const char* path)
    {
        return clip->need<TextField>(path)->text();
    }
    static void wait(double ms) { Clock::get().advance(ms); }

    const Ref<MoveVo> move = make<MoveVo>();
    const Ref<TeamVO> home = make<TeamVO>("home"), guest = make<TeamVO>("guest");
};

// The current values lie 10 below the base values: a strength of 300 gives 290 in each part of the
// team. The comparison shows this difference as -10.
Ref<LineupValuesVo> valuesOf(int strength, int fanBonus = 0)
{
    const auto values = make<LineupValuesVo>();
    values->offense = values->midfield = values->defense = strength - 10;
    values->baseOffense = values->baseMidfield = values->baseDefense = strength;
    values->morale = 100;
    values->fanBonus = fanBonus;
    return values;
}

} // namespace

TEST_F(MatchViewsTest, theClockStopsAtHalfTime)
{
    const auto header = make<MatchHeaderUi>();
    const auto first = make<HalfTimeVo>(), second = make<HalfTimeVo>();
    first->number = 1;
    second->number = 2;
    // Minutes are cut off, so 44.998 shows 44. In the first half, and when no half is given, 50
    // minutes stay at 45; the second half lets them run on.
    for (const auto& [minutes, half, shown] : { std::tuple { 44.998, first, "44 '" }, { 50., first, "45 '" },
             { 50., Ref<HalfTimeVo>(), "45 '" }, { 50., second, "50 '" } }) {
        header->setCurrentIngameTime(minutes * 60'000, half);
        EXPECT_EQ(textOf(header->displayObject(), "matchDetails.time"), shown);
    }
    // Without a half-time result the header shows dashes instead of 0:0.
    header->setResult({ 2, 1 }, {});
    EXPECT_EQ(textOf(header->displayObject(), "matchDetails.scores"), "2:1");
    EXPECT_EQ(textOf(header->displayObject(), "matchDetails.scoresHalftime"), "(-:-)");
}

TEST_F(MatchViewsTest, whatHappenedStandsOnItsTeamsLine)
{
    const auto header = make<MatchHeaderUi>();
    header->setTeams(home, guest, guest);
    move->ingameTime = 45 * 60'000;
    const auto icons = [&](const char* line) {
        QString shown;
        const auto place = header->displayObject()->need<Container>(line);
        // Walks down the line's clips and writes label and x of each icon, or a dash for a hidden
        // one. An icon is not searched any further.
        const std::function<void(const Ref<Node>&)> collect = [&](const Ref<Node>& node) {
            const auto icon = node.as<Clip>();
            if (icon && icon->isInstanceOf("Icons"))
                shown += icon->visible() ? icon->currentLabel() + QString(" %1 ").arg(icon->x()) : "- ";
            else if (const auto container = node.as<Container>())
                for (const auto& child : container->children())
                    collect(child);
        };
        collect(place);
        return shown.trimmed();
    };
    // The foul gives a hidden icon, hence the dash before the red card. The event of type 0 and
    // the goal without a team leave no trace on either line. At 45 minutes an icon stands at x
    // 271.
    const auto events = make<MatchEvents>();
    events->items = { eventOf(MATCH_EVENT_TYPE_GOAL, home), eventOf(MATCH_EVENT_TYPE_FOUL, guest),
        eventOf(MATCH_EVENT_TYPE_CARD_RED, guest), eventOf(0, home), eventOf(MATCH_EVENT_TYPE_GOAL) };
    header->setEvents(events);
    EXPECT_EQ(icons("matchDetails.myEvents"), "goal 271");
    EXPECT_EQ(icons("matchDetails.opponentEvents"), "- redcard 271");
    header->setEvents({});
    EXPECT_EQ(icons("matchDetails.myEvents"), "");
}

TEST_F(MatchViewsTest, aTextIsTypedAndMayOnlyFormatItself)
{
    const auto field = make<TextField>(300, 100);
    const auto writer = make<TypeWriter>(field, true);
    // The bold tag works as formatting and vanishes from the text, while the image and the link
    // stay as plain characters.
    writer->setData("<b>Go</b>al <img src='x'> & <a href='y'>z</a>");
    EXPECT_EQ(field->text(), "");
    // After 120 ms at least one letter has to be there, but no more than the two of the first
    // word.
    wait(20 * 6);
    EXPECT_TRUE(QString("Go").startsWith(field->text()) && !field->text().isEmpty()) << field->text();
    wait(3000);
    EXPECT_EQ(field->text(), "Goal <img src='x'> & <a href='y'>z</a>");
    EXPECT_TRUE(field->links().empty());
    writer->setData({});
    EXPECT_EQ(field->text(), "");

    // 280 characters in a field 100 high: the writer must not cut them, yet has to keep their
    // height within 96.
    const QString story = QString("A long story. ").repeated(20);
    writer->setData(story);
    wait(20'000);
    EXPECT_EQ(field->text(), story);
    EXPECT_LE(field->textHeight(), 96) << "all of it is seen";
    writer->dispose();
}

TEST_F(MatchViewsTest, aHighlightTakesTheRoomOfWhatItLacks)
{
    const auto box = make<MatchEventUi>();
    const auto text = box->displayObject()->need<TextField>("label2");
    const auto place = [&] { return std::pair(text->x(), text->width()); };
    const auto player = make<PlayerVo>("1");
    const auto event = eventOf(MATCH_EVENT_TYPE_GOAL, home);
    box->showEvent(event, {});
    EXPECT_EQ(textOf(box->displayObject(), "label"), "44 ' News");
    // These pairs are x and width. A second player moves the text 90 to the right and takes 80 of
    // its width; a countdown gives the 80 back, while x stays.
    EXPECT_EQ(place(), std::pair(-261., 442.));
    event->passivePlayer = player;
    box->showEvent(event, {});
    EXPECT_EQ(place(), std::pair(-171., 362.));
    move->hasCountdown = true; // then nothing is decided yet
    box->showEvent(event, {});
    EXPECT_EQ(place(), std::pair(-171., 442.));
    event->message = "!";
    box->showEvent(event, {});
    // Time to type it all: the intro, a line of 60 spaces and the message.
    wait(5000);
    EXPECT_EQ(text->text(), "Off the post\n" + QString(60, ' ') + "\n!");
    bool isHidden = false;
    // The callback has to come at once, as the clock isn't moved before the check.
    box->hide({ box.get(), [&] { isHidden = true; } });
    EXPECT_TRUE(isHidden);
    EXPECT_EQ(textOf(box->displayObject(), "label"), "");
    box->showEvent(event, event); // the picture comes back
}

TEST_F(MatchViewsTest, aPlayedCardFliesIntoTheBoxOnce)
{
    const auto box = make<MatchEventUi>();
    const auto clip = box->displayObject();
    const auto card = make<ActionCardVo>("1");
    card->color = 0;
    card->successFactor = 15;
    card->isDefendingCard = true;
    card->isMyCard = false;
    box->playActionCards(card, {});
    wait(2000);
    EXPECT_EQ(textOf(clip, "labelCard"), "Your opponent's ActionCard was played!");
    // The bonus is added last and so lies on top of the box; the index depends on that.
    const auto bonus = clip->children().back().as<Clip>();
    ASSERT_TRUE(bonus->isInstanceOf("RewardText"));
    EXPECT_EQ(textOf(bonus, "labelAmount"), "+15%");
    EXPECT_EQ(textOf(bonus, "labelType"), "defend bonus");
    wait(2000);
    EXPECT_FALSE(bonus->parent()) << "it has gone";
    // The same card again must not bring the bonus back. A null card then resets the card clip to
    // its first frame.
    box->playActionCards(card, {});
    EXPECT_FALSE(bonus->parent());
    box->playActionCards({}, {});
    EXPECT_EQ(clip->need("teamAactionCard")->currentFrame(), 1);
}

TEST_F(MatchViewsTest, theLastSecondsForACardAreCounted)
{
    const auto timer = make<MatchEventTimerUi>();
    const auto clip = timer->displayObject();
    const auto event = eventOf(0);
    // Gives an empty string while the clip is hidden, otherwise its frame and the digit, or a dash
    // while the digits are hidden.
    const auto shown = [&](double remaining) {
        timer->setRemainingTime(event, remaining);
        const auto digits = clip->need("timer");
        return !clip->visible() ? QString()
                                : QString("%1 %2")
                                      .arg(clip->currentFrame())
                                      .arg(digits->visible() ? textOf(digits, "timerAnimation.label") : "-");
    };
    EXPECT_EQ(shown(3500), QString()) << "no card can be played";
    move->hasCountdown = true;
    EXPECT_EQ(shown(6000), QString());
    // The clip appears before its digits do. Seconds are rounded up, so 3500 ms shows 4. From
    // there it runs 20 frames a second: 46 at 3500 ms, 56 at 3000, 116 at 0. Zero is still shown,
    // anything below is not.
    EXPECT_EQ(shown(5100), "10 -");
    EXPECT_EQ(shown(3500), "46 4");
    EXPECT_EQ(shown(3000), "56 3");
    EXPECT_EQ(shown(0), "116 0");
    EXPECT_EQ(shown(-1), QString());
}

TEST_F(MatchViewsTest, theComparisonEndsInTime)
{
    // The time is counted from init(), so a late start leaves less of it and the steps get
    // shorter.
    for (const double late : { 0., 6500., 18'600. }) {
        const auto animation = make<MatchStatisticsAnimation>();
        bool isFinished = false;
        animation->init(valuesOf(300, 25), valuesOf(100), { animation.get(), [&] { isFinished = true; } });
        wait(late);
        animation->start();
        EXPECT_TRUE(animation->isRunning());
        const auto clip = animation->childAt(0).as<Clip>();
        EXPECT_EQ(textOf(clip, "teamValues.tfLeft1"), "300");
        // The base strength is shown as one figure for the three parts: 300, not their sum of 900.
        EXPECT_EQ(textOf(clip, "properties.tfLeft1.label"), "300");
        EXPECT_EQ(textOf(clip, "properties.tfLeft2.label"), "-10");
        EXPECT_EQ(textOf(clip, "properties.tfLeft3.label"), "0");
        // The fan bonus is given in tenths of a percent: 25 reads as +2.5 %.
        EXPECT_EQ(textOf(clip, "properties.tfLeft6.label"), "+2.5 %");
        EXPECT_EQ(textOf(clip, "properties.tfRight6.label"), "0");
        // Eight steps of a ninth of what is left, at least 100 ms each. Started at once they take
        // about 17,333 ms; started 18,600 ms late, 900 / 9 = 100 gives 800 ms. The end must fall
        // between 90 ms before and 110 ms after that.
        const double rest = std::max((19'500 - late) / 9, 100.) * 8;
        wait(rest - 90);
        EXPECT_FALSE(isFinished) << late;
        EXPECT_EQ(clip->need("comparisonBar")->y(), 350);
        EXPECT_EQ(textOf(clip, "comparisonBar.txtTeamB.label"), "90");
        wait(200);
        EXPECT_TRUE(isFinished) << late;
        animation->dispose();
    }
}

TEST_F(MatchViewsTest, theNextMatchTellsWhenItBegins)
{
    constexpr double MINUTE = 60'000, HOUR = 60 * MINUTE;
    const auto panel = make<MatchTimerUi>();
    const auto clip = panel->displayObject();
    panel->setLabel("Match");
    home->userId = "7";
    panel->setTeams(home, guest, guest);
    // Months count from zero, so 6 is July and the date below reads 05.07.
    const auto start = Date::fromLocal({ .year = 2014, .month = 6, .day = 5, .hours = 20, .minutes = 30 });
    const auto shown = [&](double remaining) {
        panel->setRemainingTime(remaining, start->time(), guest);
        return textOf(clip, "label") + ' ' + textOf(clip, "time");
    };
    // The remaining time decides the wording: below an hour a countdown, from an hour on the time
    // of day, a day later the date. Seconds are rounded up, so half a second less than an hour
    // still shows 01:00:00.
    EXPECT_EQ(shown(HOUR - 500), "Match in 01:00:00");
    EXPECT_EQ(shown(HOUR), "Match at 20:30");
    EXPECT_EQ(shown(25 * HOUR), "Match on 05.07");
    const auto button = [&](const char* name) { return textOf(clip->need("detail")->need(name), "label"); };
    EXPECT_EQ(button("btnChangeLineupA"), "VIEW TEAM LINEUP");
    EXPECT_EQ(button("btnChangeLineupB"), "CHANGE TEAM LINEUP");
    // Called for its effect on the buttons: just under two minutes before the start, the hosts'
    // button leads to the match.
    shown(2 * MINUTE - 1);
    EXPECT_EQ(button("btnChangeLineupA"), "GO TO THE MATCH");
    panel->setRemainingTime(MINUTE, 0, home);
    EXPECT_EQ(button("btnChangeLineupA"), "VIEW TEAM LINEUP") << "it is played here";
    // An empty user id marks a club without a human owner.
    home->userId = "";
    panel->setRemainingTime(MINUTE, 0, guest);
    EXPECT_EQ(button("btnChangeLineupA"), "VIEW TEAM LINEUP") << "the computer's clubs have no grounds";
}
