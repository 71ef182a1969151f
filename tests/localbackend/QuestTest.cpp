/*
 * Plays quests through requests to the local backend and compares the open quests, the events told
 * and the money. The helper above the tests reduces the task instances to quest ids, so a test can
 * state which quests a step closes and opens. The last test goes through the quest book itself and
 * checks that its characters, predecessors, actions and reward items exist.
 */
#include "Guest.h"

#include "localbackend/QuestBook.h"

#include <gmock/gmock.h>

using namespace testing;
using localbackend::Json;

namespace {

const std::string FOUND
    = "team/CreateTeam?club=heide&logo_data=%7B%22shape%22%3A3%2C%22icons%22%3A%5B%5D%7D&name=Rovers";

/// The open quests, in order.
std::vector<std::string> quests(Guest& guest)
{
    std::vector<std::string> ids;
    // Only the last id is compared, so the tasks of a quest must come one after another: a, a, b
    // gives a, b.
    for (const Json& instance : guest.ask("user/GetQuestTaskInstances"))
        if (ids.empty() || ids.back() != instance["quest_id"])
            ids.push_back(instance["quest_id"]);
    return ids;
}

} // namespace

TEST(Quests, followWhatThePlayerDoes)
{
    Guest guest("new player");
    EXPECT_THAT(quests(guest), ElementsAre("name"));
    const int money = guest.money();
    EXPECT_NE(guest.ask(FOUND), nullptr);
    EXPECT_EQ(guest.told("Quest::TASK_UPDATED")["is_task_finished"], true);
    EXPECT_EQ(guest.told("Quest::FINISHED"), Json({ { "id", "name" } }));
    EXPECT_EQ(guest.money(), money + 1000);
    EXPECT_THAT(quests(guest), ElementsAre("sausage", "eleven"));

    // The backend believes the game only what it can't see itself.
    EXPECT_EQ(guest.ask("user/TrackFrontendAction?action=SavedLineUp"), nullptr);
    guest.ask("user/TrackFrontendAction?action=ViewSquad");
    // Still the event from before: viewing the squad doesn't finish "eleven", which the line-up
    // below does.
    EXPECT_EQ(guest.told("Quest::FINISHED")["id"], "name");
    guest.ask("team/SetLineUp?team=" + guest.teamId());
    EXPECT_EQ(guest.told("Quest::FINISHED")["id"], "eleven");
    EXPECT_EQ(
        guest.told("Inventory::ITEM_ADDED"), Json({ { "item_id", "training_ground" }, { "count", 1 } }));
}

TEST(Quests, countWhatWasDoneBeforeTheyOpened)
{
    Guest guest("new player");
    // The deeds are stored before the club is founded, so they precede the quests that count them.
    guest.backend.edit([](localbackend::World& world) {
        for (auto& [id, player] : world.players)
            player["quests"]["deeds"] = { { "CollectedMoney", 1 }, { "BuiltSnackBar", 1 }, { "Planted", 5 } };
    });
    guest.ask(FOUND);
    // Unlike in the test above, "sausage" isn't open: the stored deeds have already finished it,
    // and "green" and "print" are open instead.
    EXPECT_THAT(quests(guest), ElementsAre("eleven", "green", "print"));
    guest.ask("user/TrackFrontendAction?action=ZoomIn");
    EXPECT_EQ(guest.told("Quest::FINISHED")["id"], "green");
}

TEST(Quests, canBeSkippedForTheirPrice)
{
    Guest guest("running club");
    EXPECT_THAT(quests(guest), ElementsAre("green", "rules"));
    const int premium = guest.premium();
    EXPECT_EQ(guest.ask("user/SkipQuest?quest=green&with_premium_money=4"), nullptr);
    for (int i = 0; i < 2; ++i) // the second time after a lost answer
        EXPECT_EQ(guest.ask("user/SkipQuest?quest=green&with_premium_money=5"), true);
    EXPECT_EQ(guest.premium(), premium - 5);
    EXPECT_THAT(quests(guest), ElementsAre("rules"));
    // Only "rules" is left, so the first instance belongs to it.
    EXPECT_FALSE(guest.ask("user/GetQuestTaskInstances")[0]["is_quest_viewed"]);
    guest.ask("user/SetQuestViewed?quest_task_instances=rules_1");
    EXPECT_TRUE(guest.ask("user/GetQuestTaskInstances")[0]["is_quest_viewed"]);
}

/// What the book refers to is there.
TEST(Quests, areComplete)
{
    Guest guest("new player");
    // The empty id stands for having no predecessor. Ids are added in the book's order, so a quest
    // must stand behind the one it follows.
    std::set<std::string> characters, opened { "" };
    for (const Json& npc : guest.ask("game/GetAllNpcs"))
        characters.insert(npc["id"]);
    // Actions that need no deed in the backend; ZoomIn and ViewSquad, for instance, are reported
    // by the game through TrackFrontendAction.
    std::set<std::string> actions { "ZoomIn", "ZoomOut", "ViewMatchdaysOverview", "ViewLeagueTable",
        "InviteFriend", "ViewSquad" };
    for (const auto& deed : localbackend::deeds())
        actions.insert(deed.action);
    for (const auto& quest : localbackend::questBook()) {
        EXPECT_TRUE(characters.count(quest.npc)) << quest.id;
        EXPECT_TRUE(opened.count(quest.after ? quest.after : "")) << quest.id << " opens too late";
        opened.insert(quest.id);
        for (const auto& task : quest.tasks)
            EXPECT_TRUE(actions.count(task.action)) << quest.id << ": " << task.action;
        for (const std::string id : quest.rewards.value("items", Json::array()))
            EXPECT_NO_THROW(localbackend::itemKind(id));
    }
}
