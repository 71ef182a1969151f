/*
 * Runs the quest module against a local backend and checks the quest column, the popups, the
 * messages sent and the requests made. The fixture's backend answers come from two JSON members,
 * instances and quests, which the tests change as they go. Such a change reaches the module when a
 * Quest::UNLOCKED event makes it load the list again; Quest::FINISHED and Quest::TASK_UPDATED act
 * on single quests and tasks. Much of this happens later than the call that causes it, so the
 * tests wait or settle before they look.
 */
#include "modules/quests/QuestModule.h"
#include "common/FeatureTest.h"
#include "common/crafting/model/LootItemProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/userdata/UserSettingsProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/main/BackKeyMediator.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/quests/QuestDefines.h"
#include "modules/quests/model/NpcProxy.h"
#include "modules/quests/model/QuestTaskProxy.h"
#include "modules/shop/ShopDefines.h"
#include "modules/shop/model/ShopProxy.h"
#include "modules/team/TeamDefines.h"

using localbackend::Call;
using localbackend::Json;

namespace {

/// Three quests, of which the last follows on the first.
struct QuestTest : FeatureTest {
    QuestTest()
    {
        core->registerMediator(make<BackKeyMediator>());
        core->registerProxy(make<ItemProxy>());
        core->registerProxy(make<LootItemProxy>());
        core->registerProxy(make<RewardProxy>());
        // Both answers are made when a request comes and read the members at that moment, so a
        // test can change them without registering anything again.
        backend.answer("user/GetQuestTaskInstances", [this](Call&) { return instances; });
        backend.answer("game/GetQuests", [this](Call& call) {
            Json found = Json::array();
            // Quests come back in the order asked for, and an id without a quest is left out of
            // the answer.
            for (const std::string& id : call.list("quests"))
                if (quests.contains(id))
                    found.push_back(quests[id]);
            return found;
        });
        start(make<QuestModule>(core->key()));
        listen({ QuestDefines::INFO_QUEST_FINISHED, QuestDefines::INFO_QUEST_TASK_INSTANCE_FINISHED,
            GuiDefines::INFO_REWARD_COLLECTED, TeamDefines::INFO_TEAM_CREATION_REQUIRED,
            ShopDefines::INFO_SHOP_REQUIRED });
        model = core->proxy<QuestTaskProxy>();
        // The test bodies thus begin with the quests loaded. This load has already made one
        // GetQuests request, which is why a later test waits for the second.
        waitUntil([&] { return !model->getActiveQuests()->isEmpty(); });
    }

    // The id joins quest and task, "7" and "1" to "71", so that it differs from the task's own id.
    static Json instance(const char* quest, const char* task, int amount = 0)
    {
        return { { "id", std::string(quest) + task }, { "quest_id", quest }, { "task_id", task },
            { "current_amount", amount }, { "is_task_finished", false }, { "is_quest_viewed", false } };
    }
    // What `more` holds replaces the default of the same key: quest 7 brings two tasks of its own
    // instead of the single one made here.
    static Json quest(const char* id, const char* action, Json more = Json::object())
    {
        Json quest { { "id", id }, { "name", std::string("Quest ") + id }, { "description", "Please." },
            { "success_text", "Thank you!" }, { "npc_id", "trainer" }, { "premium_to_skip", 0 },
            { "rewards", { { { "type_option", "standard_money" }, { "amount", 500 } } } },
            { "tasks", { { { "id", "1" }, { "name", "Do it" }, { "amount", 3 }, { "action", action } } } } };
        quest.update(more);
        return quest;
    }

    QString active() const
    {
        QStringList ids;
        for (const auto& quest : elements<QuestVo>(model->getActiveQuests()))
            ids << quest->id;
        return ids.join(" ");
    }

    // Quest 7 has two instances that don't stand side by side, and the first is at 1 of 3, so this
    // quest has begun while the others haven't.
    Json instances { instance("7", "1", 1), instance("3", "1"), instance("7", "2"), instance("9", "1") };
    Json quests { { "7",
                      quest("7", "ZoomIn",
                          { { "premium_to_skip", 30 },
                              { "tasks",
                                  { { { "id", "1" }, { "name", "Come closer" }, { "amount", 3 },
                                        { "action", "ZoomIn" } },
                                      { { "id", "2" }, { "name", "" }, { "amount", 1 },
                                          { "action", "Hidden" } } } } }) },
        { "3", quest("3", "CreatedTeam") },
        { "9", quest("9", "Sing", { { "required_previous_quest_id", "7" } }) } };
    Ref<QuestTaskProxy> model;
};

} // namespace

TEST_F(FeatureTest, popupsShowTheirCharacters)
{
    start(make<QuestModule>(core->key()));
    // The character has to be known before the message comes, as its picture is expected with the
    // popup.
    ASSERT_TRUE(waitUntil([&] { return bool(core->proxy<NpcProxy>()->getNpcById("reporter")); }));
    const auto message = make<InfoPopupVo>();
    message->message = "The grass is green.";
    core->send(PopupDefines::INFO_MESSAGE_OCCURED, message);
    EXPECT_EQ(text("GenericPopup/message"), message->message);
    EXPECT_TRUE(waitUntil([&] { return !backend.requests("*reporter_sidebar.png").empty(); }));
    player.tap("btnOk");
    EXPECT_FALSE(player.has("btnOk"));
}

TEST_F(QuestTest, isHiddenUntilTheEndOfTheOneBeforeIsConfirmed)
{
    // Four instances, but three quests: 7 is asked for once, at the place where it first appears.
    EXPECT_EQ(backend.requests("game/GetQuests").back().parameter("quests"), "7,3,9");
    EXPECT_EQ(active(), "7 3 9");
    for (int i = 0; i < 2; ++i) // the second one is told late
        tell("Quest::FINISHED", { { "id", "7" } });
    // Quest 9 follows on 7, whose reward popup hasn't been closed yet, so it is held back although
    // the backend lists it.
    EXPECT_EQ(active(), "3");
    EXPECT_EQ(heard.count("INFO_QUEST_FINISHED"), 1);
    const auto rewards = core->proxy<RewardProxy>();
    // 500 and not 1000, although the end was told twice.
    EXPECT_EQ(rewards->getPendingRewardAmount("standardMoney"), 500);

    instances = { instance("9", "1") };
    tell("Quest::UNLOCKED", { { "id", "9" } });
    waitUntil([&] { return backend.requests("game/GetQuests").size() == 2; });
    // Quest 3 is no longer in the list and 9 still waits for the popup of 7, so no quest is active
    // for the moment.
    EXPECT_TRUE(waitUntil([&] { return active().isEmpty(); }));
    EXPECT_EQ(text("QuestRewardPopup/message"), "Thank you!");
    // Closing the popup does two things at once: it collects the 500 that were pending and lets
    // quest 9 appear.
    player.tap("QuestRewardPopup/btnClose");
    EXPECT_EQ(active(), "9");
    EXPECT_EQ(rewards->getPendingRewardAmount("standardMoney"), 0);
    EXPECT_FALSE(player.has("QuestRewardPopup"));
}

TEST_F(QuestTest, countsWhatTheBackendTells)
{
    core->proxy<UserSettingsProxy>()->updateSettings(
        make<Dict>(Dict { { UserSettingsDefines::KEY_FINISHED_INITIAL_TUTORIAL, "false" } }));
    const auto task = model->getActiveQuests()->at(0)->taskInstances->at(0);
    tell("Quest::TASK_UPDATED", { { "quest_id", "7" }, { "task_id", "5" }, { "current_amount", 2 } });
    EXPECT_EQ(task->currentAmount, 1) << "of no known task";
    // The second event still changes the amount, from 3 to 4, but the end of the task is not told
    // again.
    for (const int amount : { 3, 4 }) { // what is done is done once
        tell("Quest::TASK_UPDATED",
            { { "quest_id", "7" }, { "id", "1" }, { "current_amount", amount },
                { "is_task_finished", true } });
        EXPECT_EQ(task->currentAmount, amount);
    }
    EXPECT_EQ(task->id, "71") << "the task's id isn't that of the instance";
    EXPECT_EQ(heard.count("INFO_QUEST_TASK_INSTANCE_FINISHED"), 1);
    EXPECT_TRUE(waitUntil([&] { return backend.requests("user/UpdateUserSetting").size() == 1; }));
}

TEST_F(QuestTest, areAsTheNewestAnswerTellsThem)
{
    // The first request's answer is held back, so that the answer to a later request overtakes it.
    backend.misbehave({ .path = "user/GetQuestTaskInstances", .answerDelay = 60'000 });
    tell("Quest::UNLOCKED", { { "id", "3" } });
    ASSERT_TRUE(waitUntil([&] { return backend.delayed() == 1; }));

    // Meanwhile another list comes, whose quests the player sees and goes on with.
    instances = { instance("7", "1", 1), instance("3", "1") };
    tell("Quest::UNLOCKED", { { "id", "3" } });
    waitUntil([&] { return active() == "7 3"; });
    const auto quest = model->getActiveQuests()->at(0);
    model->setQuestViewed(quest->taskInstances);
    backend.push("Quest::TASK_UPDATED", { { "quest_id", "7" }, { "id", "1" }, { "current_amount", 2 } });
    channel->enableEvents();
    waitUntil([&] { return quest->taskInstances->at(0)->currentAmount == 2; });
    backend.behave();
    settle();
    // The late answer must change nothing. Its instance of task 1 has the amount 1 and isn't
    // viewed, so taking it would undo both the progress to 2 and the viewed mark.
    EXPECT_EQ(active(), "7 3");
    const auto task = model->getActiveQuests()->at(0)->taskInstances->at(0);
    EXPECT_EQ(task->currentAmount, 2);
    EXPECT_TRUE(task->isQuestViewed);
}

TEST_F(QuestTest, knowWhenThePlayerComesCloser)
{
    // Zooming out comes first and zooming in second, yet the first action tracked has to be
    // "ZoomIn", the one that a task of quest 7 asks for.
    for (const bool isCloser : { false, true })
        core->send(IsoEngineDefines::INFO_VIEW_ZOOMED, isCloser);
    ASSERT_TRUE(waitUntil([&] { return !backend.requests("user/TrackFrontendAction").empty(); }));
    EXPECT_EQ(backend.requests("user/TrackFrontendAction")[0].parameter("action"), "ZoomIn");
}

TEST_F(QuestTest, opensFromTheColumn)
{
    // Counts finished tasks, not amounts: quest 7 has two tasks and neither is done, though the
    // first stands at 1 of 3.
    EXPECT_EQ(text("NpcButton[0]/progress"), "0 / 2");
    player.tap("NpcButton[0]");
    EXPECT_EQ(text("QuestTaskOverview/headlineTxt"), "QUEST 7");
    EXPECT_EQ(text("QuestLogItem/label2"), "1/3");
    EXPECT_TRUE(waitUntil([&] { return backend.requests("user/SetQuestViewed").size() == 1; }));

    // It goes on when all quests are loaded anew.
    instances = { instance("7", "1", 2) };
    quests["7"]["tasks"][0]["amount"] = 2'500'000;
    // Quest 8 is in neither list. The event still loads everything anew, and the open overview has
    // to show the new numbers, large ones without separators.
    tell("Quest::UNLOCKED", { { "id", "8" } });
    EXPECT_TRUE(waitUntil([&] { return text("QuestLogItem/label2") == "2/2500000"; }));

    // One less than the 30 that skipping costs, so agreeing leads to the shop's payment tab.
    user->premiumMoney = 29;
    player.tap("QuestTaskOverview/btnSkip");
    player.tap("GenericPopup/btnCancel"); // yes
    EXPECT_EQ(told(), QString("INFO_SHOP_REQUIRED ") + ShopDefines::TAB_PAYMENT);
    // Sent by hand, as no shop is started in this test.
    core->send(PopupDefines::INFO_GPU_POPUP_OPENED);
    EXPECT_FALSE(player.has("QuestTaskOverview")) << "the shop takes its place";
    player.tap("NpcButton[0]");
    user->premiumMoney = 30;
    // The request stays under way while the button is tapped a second time. That tap must neither
    // ask again nor pay again, hence the single request below.
    backend.misbehave({ .path = "user/SkipQuest", .delay = 60'000 });
    player.tap("QuestTaskOverview/btnSkip");
    player.tap("GenericPopup/btnCancel");
    player.tap("QuestTaskOverview/btnSkip");
    EXPECT_FALSE(player.has("GenericPopup")) << "it is paid already";
    backend.behave();
    settle();
    ASSERT_EQ(backend.requests("user/SkipQuest").size(), 1);
    EXPECT_EQ(backend.requests("user/SkipQuest")[0].parameter("with_premium_money"), "30");
    // With the request over, the question may be asked again. It has to survive a reload that
    // replaces the quest objects, and go when the quest itself ends.
    player.tap("QuestTaskOverview/btnSkip");
    tell("Quest::UNLOCKED", { { "id", "8" } }); // all quests are new objects
    settle();
    EXPECT_TRUE(player.has("GenericPopup"));
    tell("Quest::FINISHED", { { "id", "7" } });
    EXPECT_FALSE(player.has("QuestTaskOverview"));
    EXPECT_FALSE(player.has("GenericPopup")) << "it can't be skipped any more";
}

TEST_F(QuestTest, areNewUntilSomebodyLooksWhereverTheyStand)
{
    // Gives one character for each button from the top, "!" for a quest marked as new and "." for
    // another, and stops at the first missing index. So the length is also the number of quests
    // shown.
    const auto news = [&] {
        QString all;
        for (int i = 0; player.has(QString("NpcButton[%1]").arg(i)); ++i)
            all += player.has(QString("NpcButton[%1]/labelAni").arg(i)) ? "!" : ".";
        return all;
    };
    EXPECT_EQ(news(), ".!!") << "the first one has begun";
    quests["5"] = quest("5", "Run");
    instances = { instance("3", "1"), instance("5", "1"), instance("9", "1") };
    // The backend says that quest 5 was looked at, while 3 and 9 are untouched. Loading twice
    // shows that the marks come out the same with new objects.
    instances[1]["is_quest_viewed"] = true;
    for (int i = 0; i < 2; ++i) {
        tell("Quest::UNLOCKED", { { "id", "5" } }); // all quests are new objects
        settle();
        EXPECT_EQ(news(), "!.!");
    }
    tell("Quest::FINISHED", { { "id", "3" } });
    // Without quest 3 the others move up by one, and each keeps its own mark: 5 stays seen at
    // index 0 and 9 stays new at index 1.
    EXPECT_EQ(news(), ".!");
}

TEST_F(QuestTest, leadsToTheFoundingOfTheClub)
{
    // Index 1 is quest 3, the second in "7 3 9", whose action is "CreatedTeam".
    player.tap("NpcButton[1]");
    player.tap("QuestTaskOverview/btnContinue");
    EXPECT_EQ(told(), "INFO_TEAM_CREATION_REQUIRED");
    player.tap("NpcButton[1]");
    // The end comes while the overview is open again; the request to found a club must not be
    // repeated.
    tell("Quest::FINISHED", { { "id", "3" } });
    EXPECT_FALSE(told().contains("INFO_TEAM_CREATION_REQUIRED")) << "it is founded already";
}

TEST_F(QuestTest, areCelebratedOneAfterTheOther)
{
    // Quest 5 has neither thanks nor rewards, so its end is told but gets no popup. Of three
    // finished quests two are celebrated, 7 and then 3, and two rewards are collected.
    quests["5"] = quest("5", "Run", { { "success_text", "" }, { "rewards", Json::array() } });
    for (const char* id : { "7", "5", "3" })
        tell("Quest::FINISHED", { { "id", id } });
    waitUntil([&] { return heard.count("INFO_QUEST_FINISHED") == 3; });
    EXPECT_EQ(text("QuestRewardPopup/headlineTxt"), "QUEST 7");
    player.tap("QuestRewardPopup/btnClose");
    EXPECT_EQ(text("QuestRewardPopup/headlineTxt"), "QUEST 3");
    // The back key has to close the popup just as its button does.
    player.pressKey(KeyEvent::BACK);
    EXPECT_FALSE(player.has("QuestRewardPopup"));
    EXPECT_EQ(heard.count("INFO_REWARD_COLLECTED"), 2);
}

TEST_F(QuestTest, areCelebratedOnceHoweverOftenTheirEndIsTold)
{
    // Quest 5 isn't among the instances, so the module has to load it when its end is told.
    quests["5"] = quest("5", "Run");
    const auto finish = [&] {
        tell("Quest::FINISHED", { { "id", "5" } });
        settle();
        return heard.count("INFO_QUEST_FINISHED");
    };
    backend.misbehave({ .kind = Fault::REFUSE, .path = "game/GetQuests" });
    // finish() returns the count since the test began. The refused load leaves it at 0, the next
    // event brings it to 1, and a third, after a full reload, must not raise it.
    EXPECT_EQ(finish(), 0);
    EXPECT_EQ(finish(), 1) << "the one that couldn't be loaded";
    tell("Quest::UNLOCKED", { { "id", "8" } });
    settle();
    EXPECT_EQ(finish(), 1);
    EXPECT_EQ(core->proxy<RewardProxy>()->getPendingRewardAmount("standardMoney"), 500);
}

TEST_F(QuestTest, openByThemselvesOnceButAlwaysWithoutAClub)
{
    // A quest with this flag opens its overview without a tap.
    quests["9"]["is_overlay"] = true;
    instances = { instance("9", "1") };
    const auto opens = [&] {
        tell("Quest::UNLOCKED", { { "id", "9" } }); // loads all, as a start does
        settle();
        const bool isOpen = player.has("QuestTaskOverview");
        if (isOpen)
            player.tap("QuestTaskOverview/btnClose");
        return isOpen;
    };
    EXPECT_TRUE(opens());
    // Once viewed, it stays closed for a player with a club; with the team id cleared it opens
    // again in spite of that.
    instances[0]["is_quest_viewed"] = true;
    EXPECT_FALSE(opens()) << "the club isn't loaded, but there is one";
    user->teamId.clear();
    EXPECT_TRUE(opens());
}

TEST_F(QuestTest, endWithTheStartersOffer)
{
    const auto shop = make<ShopProxy>();
    core->registerProxy(shop);
    const auto clock = core->proxy<SuperTimerProxy>();
    const double registered = core->proxy<UserDataProxy>()->getRegisteredDate()->time();
    // Sets the server's clock so that the given time is left of 200 hours after registration. With
    // 3605.5 seconds left, that is registration plus 716394.5 seconds, times 1000 as the clock
    // counts milliseconds.
    const auto offer = [&](double secondsLeft) {
        shop->longestExpirationTime = 200 * 3600;
        shop->highestBonusPercentage = 25;
        clock->adjustTime(registered + (200 * 3600 - secondsLeft) * 1000);
        core->send(QuestDefines::INFO_QUEST_TASKS_UPDATED);
        player.wait(50); // a frame, whatever the rate
        return text("SpecialOfferSymbol/time");
    };
    // 100.5 hours are shown as whole days, 100.5 / 24 = 4.19 giving 4, while half a second over 96
    // hours already shows as a clock. Fractions are dropped, and the half seconds leave room for
    // the 50 ms waited.
    for (const auto& [left, shown] :
        { std::pair { 100.5 * 3600, "4 days" }, { 96 * 3600 + .5, "96:00:00" }, { 3605.5, "01:00:05" } })
        EXPECT_EQ(offer(left), shown);
    EXPECT_EQ(text("SpecialOfferSymbol/percent"), "25%");
    player.tap("SpecialOfferSymbol");
    EXPECT_TRUE(told().contains("INFO_SHOP_REQUIRED true"));
    // Less than one whole second is left, so the symbol goes instead of showing zero.
    EXPECT_TRUE(offer(.9).isNull()) << "gone with its last second";
    EXPECT_FALSE(player.has("SpecialOfferSymbol"));
}
