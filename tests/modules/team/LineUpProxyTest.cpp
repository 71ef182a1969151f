/*
 * Tests the model behind the line-up: which formations are valid, what they cost in contracts, how
 * edits and saves overlap, and how the strength of a team is worked out. Two line-ups exist side
 * by side, the one in the team model and a working copy from getTempLineupByTeam() that takes the
 * player's edits. Commands carry an edit to the backend, and the model changes when the answer
 * comes. The working copy must survive whatever happens in between, so several tests compare both
 * at each stage. The strength values look at the working copy too, once there is one.
 */
#include "modules/team/model/LineUpProxy.h"
#include "modules/match/model/mapper/LineupValuesMapper.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/team/TeamTest.h"
#include "modules/team/model/LineupValuesProxy.h"
#include "modules/team/utils/LineupValuesConverter.h"

using namespace TeamDefines;

namespace {

// Without a zone the body serves for commands that concern the whole team or a removal; adding
// somebody needs the zone he goes to.
Ref<LineupNotificationVo> change(
    const Ref<TeamVO>& team, const Ref<PlayerVo>& player, const Ref<ZoneInstanceVo>& zone = {})
{
    const auto body = make<LineupNotificationVo>();
    body->team = team;
    body->player = player;
    body->zoneInstance = zone;
    return body;
}

} // namespace

TEST_F(TeamTest, lineUpsFollowTheRules)
{
    // An empty line-up is valid, and so is one that isn't full. The invalid ones have twelve
    // players (1 + 5 + 5 + 1), no keeper, two keepers, six in the second zone, or nobody in the
    // offence.
    const struct {
        std::vector<int> sizes; // from the keeper to the offence
        bool isValid;
    } cases[] {
        { {}, true },
        { { 1, 1, 1, 1 }, true },
        { { 1, 4, 4, 2 }, true },
        { { 1, 5, 5, 1 }, false },
        { { 0, 4, 4, 2 }, false },
        { { 2, 4, 4, 1 }, false },
        { { 1, 6, 3, 1 }, false },
        { { 1, 4, 4, 0 }, false },
    };
    for (const auto& [sizes, isValid] : cases) {
        const auto lineup = make<LineUpVo>();
        lineup->team = teams->myTeam();
        for (size_t zone = 0; zone < sizes.size(); ++zone) {
            // The index of a size is also the index of its zone, so the sizes have to follow the
            // order of getAllZones().
            const auto part = make<ZoneInstanceVo>(lineups->getAllZones()->at(int(zone)));
            for (int i = 0; i < sizes[zone]; ++i) {
                const auto player = make<PlayerVo>();
                player->neededContracts = 2;
                // A player has to stand both in his zone and in the list of the whole line-up, as
                // the rules and the contracts may look at either.
                part->players->add(player);
                lineup->players->add(player);
            }
            lineup->zoneInstances->add(part);
        }
        EXPECT_EQ(lineups->isLineupValid(lineup), isValid) << ::testing::PrintToString(sizes);
        // No match is given, so each player counts with his 2 contracts: eleven players need 22.
        EXPECT_EQ(lineups->getNeededContractsByLineup(lineup), 2 * lineup->players->size());
        if (isValid && !sizes.empty()) {
            // The time lies ahead, so the injury still lasts. One such player spoils a line-up
            // that was valid a moment ago.
            lineup->players->at(0)->injuriesData = make<InjuryVo>();
            lineup->players->at(0)->injuriesData->time = now() + 1000;
            EXPECT_FALSE(lineups->isLineupValid(lineup)) << "somebody is injured";
        }
    }
    EXPECT_ANY_THROW(lineups->getZoneById("bench"));
}

TEST_F(TeamTest, changesCostContractsOnlyDuringTheMatch)
{
    const auto before = make<LineUpVo>(), after = make<LineUpVo>();
    // Players with 1 and 2 contracts stand in both line-ups; the one with 4 is new in the second.
    for (const int contracts : { 1, 2, 4 }) {
        const auto player = make<PlayerVo>();
        player->neededContracts = contracts;
        after->players->add(player);
        if (contracts < 4)
            before->players->add(player);
    }
    const auto match = make<MatchVO>("m");
    // Before the start a change is free. Once the match runs, the newcomer costs his 4 contracts,
    // while those who were in it already cost nothing more.
    for (const auto& [start, price] : { std::pair { 5000, 0 }, { -5000, 4 } }) {
        match->startTimestamp = now() + start;
        EXPECT_EQ(lineups->getNeededContractsByLineup(after, match, before), price);
    }
    // Without a match there is nothing to compare with, and the whole line-up counts: 1 + 2 + 4 =
    // 7.
    EXPECT_EQ(lineups->getNeededContractsByLineup(after), 7);
    EXPECT_EQ(lineups->getNeededContractsByLineup({}), 0);
}

TEST_F(TeamTest, whatIsEditedWhileSavingStaysAnEdit)
{
    const auto own = teams->myTeam();
    const auto copy = lineups->getTempLineupByTeam(own);
    const auto offence = copy->zoneInstances->at(3);
    const auto first = offence->players->at(0), second = offence->players->at(1);
    const auto hurt = copy->zoneInstances->at(1)->players->at(0);
    const auto saved = [&] { return lineups->getLineupByTeam(own)->players; };
    listen({ INFO_LINEUP_CHANGED, INFO_LINEUP_UPDATE });

    // The order matters: the first removal is sent, the second is made while the save is under
    // way, and then the model itself loses an injured player.
    core->send(CMD_REMOVE_PLAYER_FROM_LINEUP, change(own, first));
    core->send(CMD_APPLY_LINEUP, change(own, {}));
    core->send(CMD_REMOVE_PLAYER_FROM_LINEUP, change(own, second));
    lineups->removePlayer(own, hurt);
    ASSERT_TRUE(hears("INFO_LINEUP_UPDATE"));
    // The line-up that was sent still had the injured player in it. The answer must not bring him
    // back into the model.
    EXPECT_FALSE(saved()->contains(hurt)) << "it was sent before";
    EXPECT_TRUE(copy->players->contains(hurt)) << "the player sees who has to be replaced";
    EXPECT_FALSE(saved()->contains(first));
    EXPECT_TRUE(saved()->contains(second)) << "the backend still has this one";
    // An edit was made after sending, so the working copy stays the same object instead of being
    // replaced by what was saved.
    EXPECT_EQ(lineups->getTempLineupByTeam(own), copy);
    EXPECT_FALSE(copy->players->contains(second));

    // Forgets the first update, or the wait below would be over at once.
    heard.clear();
    core->send(CMD_ADD_PLAYER_TO_LINEUP, change(own, first, offence));
    core->send(CMD_APPLY_LINEUP, change(own, {}));
    ASSERT_TRUE(hears("INFO_LINEUP_UPDATE"));
    EXPECT_TRUE(saved()->contains(first));
    // This time nothing was edited during the save, so the copy has done its work and a new one is
    // made from the model.
    EXPECT_NE(lineups->getTempLineupByTeam(own), copy) << "a fresh one";

    core->send(CMD_REMOVE_PLAYER_FROM_LINEUP, change(own, first));
    core->send(CMD_REVERT_LINEUP, change(own, {}));
    EXPECT_TRUE(lineups->getTempLineupByTeam(own)->players->contains(first));
}

TEST_F(TeamTest, anEditBeginsWithWhatWasSentLast)
{
    const auto own = teams->myTeam();
    const auto player = lineups->getLineupByTeam(own)->players->at(3);
    const auto isLinedUp = [&] { return lineups->getTempLineupByTeam(own)->players->contains(player); };
    const auto isSaved = [&] { return !lineups->getLineupByTeam(own)->players->contains(player); };
    // Changes line-up and tactics together. NAN leaves the alignment as it is, and only the
    // hardness becomes 60.
    const auto save = [&] {
        lineups->removePlayerFromZoneInstance(own, player);
        lineups->setTacticalAlignment(own, NAN, 60);
        core->send(CMD_APPLY_TACTICS);
        core->send(CMD_APPLY_LINEUP);
    };
    // The line-up will be refused, but until the answer comes it counts as sent.
    backend.misbehave({ .kind = Fault::REFUSE, .path = "team/SetLineUp", .code = 5 });
    save();
    // While a save is under way, reverting goes back to what was sent, not to the older state of
    // the model. So the removed player stays out and the hardness stays 60.
    core->send(CMD_REVERT_LINEUP);
    EXPECT_FALSE(isLinedUp());
    EXPECT_EQ(lineups->getTempLineupByTeam(own)->hardness, 60);
    EXPECT_NE(own->hardness, 60) << "the model waits for the backend";
    // A team record arrives that still has the player in the offence. It may change the model, but
    // not the edit.
    teams->updateTeam(
        readJson(QString(R"({"id": "%1", "line_up": {"offender": ["%2"]}})").arg(own->id, player->id)));
    EXPECT_FALSE(isLinedUp()) << "this record is older than what was sent";
    settle();
    EXPECT_FALSE(isSaved());
    EXPECT_FALSE(isLinedUp()) << "refused, but the edit stays";
    // After the refusal nothing is under way any more, so the same command now leads back to the
    // model, where the player still is.
    core->send(CMD_REVERT_LINEUP);
    EXPECT_TRUE(isLinedUp());

    save();
    ASSERT_TRUE(waitUntil(isSaved));
    EXPECT_FALSE(isLinedUp());
}

TEST_F(TeamTest, tacticsGoOutInWholeNumbers)
{
    const auto own = teams->myTeam();
    const auto body = change(own, {});
    // The alignment is left out of this body, and a command must not take a missing number for a
    // zero.
    body->hardness = 37.5;
    core->send(CMD_SET_TACTICAL_HARDNESS, body);
    EXPECT_EQ(lineups->getTempLineupByTeam(own)->alignment, own->alignment) << "it wasn't given";
    body->hardness = NAN;
    body->alignment = -12.5;
    core->send(CMD_SET_TACTICAL_ALIGNMENT, body);
    core->send(CMD_APPLY_TACTICS);
    // The model keeps the exact halves; only the request is rounded. Halves go upwards, so 37.5 is
    // sent as 38 and -12.5 as -12, and the two strings together read "38-12".
    ASSERT_TRUE(waitUntil([&] { return own->hardness == 37.5; }));
    EXPECT_EQ(own->alignment, -12.5);
    const auto request = backend.requests("team/SetTactics").at(0);
    EXPECT_EQ(request.parameter("hardness") + request.parameter("tactical_alignment"), "38-12");

    // The strength goes by them, not by those that the line-up was once saved with.
    core->send(CMD_APPLY_LINEUP);
    settle();
    core->send(CMD_REVERT_LINEUP);
    own->hardness = 80;
    EXPECT_EQ(core->proxy<LineupValuesProxy>()->getValuesByTeam(own)->hardness, 80);
}

TEST(LineupValuesConverter, weighsMoraleTacticsAndFans)
{
    // The plain values already have morale and tactics in them, the base values are those without.
    // The alignment of 20 moves 2% from defence to offence: 520 becomes 530 and 480 becomes 470.
    // Fans add a tenth, which makes 583 out of 530.
    LineupValuesVo values;
    values.offense = 520, values.defense = 480, values.midfield = 500;
    values.baseOffense = 600, values.baseDefense = values.baseMidfield = 500;
    values.morale = 80, values.hardness = 50, values.alignment = 20, values.fanBonus = 100;
    // The team value is the mean of the three parts, as in (600 + 500 + 500) / 3 = 533. With
    // nothing included the base values come out unchanged. Without hardness and alignment a tenth
    // is missing: 520 becomes 468. An empty set of options leaves out the fans.
    const struct {
        StrengthOptions included;
        int offense, defense, midfield, team;
    } cases[] {
        { { .fanBonus = true }, 583, 517, 550, 550 },
        { {}, 530, 470, 500, 500 },
        { { false, false, false, false }, 600, 500, 500, 533 },
        { { .morale = false, .hardness = false }, 530, 470, 500, 500 },
        { { .hardness = false, .alignment = false }, 468, 432, 450, 450 },
    };
    for (const auto& [included, offense, defense, midfield, team] : cases) {
        const LineupValuesConverter converter(included);
        EXPECT_EQ(converter.calculateOffense(values), offense);
        EXPECT_EQ(converter.calculateDefense(values), defense);
        EXPECT_EQ(converter.calculateMidfield(values), midfield);
        EXPECT_EQ(converter.calculateTeamValue(values), team);
    }
}

TEST_F(TeamTest, theValuesOfALineUpFollowIt)
{
    const auto values = core->proxy<LineupValuesProxy>();
    const auto own = teams->myTeam();
    const int before = values->getValuesByTeam(own)->numPlayers;
    const auto hurt = lineups->getLineupByTeam(own)->players->at(5);
    // There is no working copy yet, so the removal shows up everywhere. With an open copy the
    // injured player would have stayed in that, as in the test of edits during a save.
    lineups->removePlayer(own, hurt);
    EXPECT_EQ(values->getValuesByTeam(own)->numPlayers, before - 1);
    EXPECT_FALSE(lineups->getTempLineupByTeam(own)->players->contains(hurt))
        << "who only looks begins no edit";
    // Asking for the working copy begins an edit, and from then on the values count its players.
    lineups->removePlayerFromZoneInstance(own, lineups->getTempLineupByTeam(own)->players->at(0));
    EXPECT_EQ(values->getValuesByTeam(own)->numPlayers, before - 2) << "also before it is saved";

    const auto other = teams->getTeamById("other");
    EXPECT_FALSE(values->getValuesByTeam(other));
    // A number is read from the start of a text, so "77 points" gives 77. The low time stamp makes
    // these values old compared with the line-up that is loaded further down.
    values->updateLineupValues(readJson(R"({"id": "other", "offense": "77 points", "time_stamp": 5})"));
    EXPECT_EQ(values->getValuesByTeam(other)->offense, 77);

    // More fans help in a match in which the backend gives no bonus.
    const auto match = make<MatchVO>("m");
    match->teamA = own;
    match->teamB = other;
    own->fanBonus = 0;
    own->fans = 3000;
    other->fans = 5000;
    // The bonus goes to the team with more fans, 5000 against 3000, and needs a match to compare
    // them in. As soon as one side has a bonus from the backend, the comparison is dropped for the
    // other side too.
    EXPECT_EQ(values->getValuesByTeam(other, match)->fanBonus, 100);
    EXPECT_EQ(values->getValuesByTeam(own, match)->fanBonus, 0);
    EXPECT_EQ(values->getValuesByTeam(other)->fanBonus, 0);
    own->fanBonus = 10;
    EXPECT_EQ(values->getValuesByTeam(other, match)->fanBonus, 0);

    // The team is now newer than its stored values (time stamp 5), so the 77 gives way to the sum
    // over the line-up, here the 12 of its one player.
    other->timeStamp = now() + 1; // loaded again, with a line-up
    lineups->setLineup(other, readJson(R"({"line_up": {"keeper": ["k"]}})"));
    players->getPlayerById("k")->offense = 12;
    EXPECT_EQ(values->getValuesByTeam(other)->offense, 12);
}

TEST(LineupValuesMapper, whatIsNotToldIsNothing)
{
    const auto values = make<LineupValuesVo>();
    // The alignment comes from "tactical_alignment", even as a text; the plain "alignment" beside
    // it must not get in its way. A missing count is 0, but a missing time is NAN, which can't be
    // mistaken for a real one.
    LineupValuesMapper().mapData(values, readJson(R"({"tactical_alignment": "-20", "alignment": 5})"));
    EXPECT_EQ(values->alignment, -20);
    EXPECT_EQ(values->numPlayers, 0);
    EXPECT_TRUE(std::isnan(values->timeStamp));
}

TEST_F(TeamTest, aTeamWithoutALineUpCanGetOne)
{
    const auto own = teams->myTeam();
    // Empties the model first and then drops the working copy, so that the next copy starts from
    // nothing.
    lineups->setLineup(own, {});
    lineups->revertTempLineup();
    const auto player = own->members->at(0);
    // The zone has to be there although no line-up is, or there would be nowhere to put the first
    // player.
    const auto part = lineups->getZoneInstanceByZone(player->zone, own);
    ASSERT_TRUE(part);
    core->send(CMD_ADD_PLAYER_TO_LINEUP, change(own, player, part));
    EXPECT_EQ(lineups->getTempLineupByTeam(own)->players->size(), 1);
}
