/*
 * Feeds the achievement module canned lists and pushes success events at it, then reads the popup
 * and the list behind it. The first event arrives before the lists are loaded, the second when
 * they are there, so both orders are covered.
 */
#include "common/FeatureTest.h"
#include "modules/achievements/AchievementModule.h"
#include "modules/main/MainDefines.h"
#include "modules/quests/QuestModule.h"

TEST_F(FeatureTest, aNewAchievementIsToldAndShown)
{
    answer("game/GetAllAchievements", R"([
        {"id": "1", "name": "Meister", "description": "Gewinne die Liga.", "success_text": "Gut gemacht!"},
        {"id": "2", "name": "Sparfuchs", "description": "Spare."}])");
    // Success comes as the string "0" and as the number 1 here and as true in the events. Instance
    // 8 names achievement 99, which the list above lacks, so no third item may appear.
    answer("user/GetAchievementInstances", R"([{"id": "7", "achievement_id": "2", "is_succeeded": "0"},
        {"id": "8", "achievement_id": "99", "is_succeeded": 1}])");
    start(make<QuestModule>(core->key()));
    start(make<AchievementModule>(core->key()));
    // Before the lists are there.
    tell("Achievement::SUCCEEDED", R"({"id": "9", "achievement_id": "1", "is_succeeded": true})");
    ASSERT_TRUE(waitUntil([&] { return text("GenericPopup/message") == "Gut gemacht!"; }));
    player.tap("GenericPopup/btnOk");
    EXPECT_EQ(text("AchievementItem[0]/headline"), "Meister");
    EXPECT_EQ(player.find<Clip>("AchievementItem[0]")->currentLabel(), "_over");
    EXPECT_EQ(player.find<Clip>("AchievementItem[1]")->currentLabel(), "_up");
    EXPECT_FALSE(player.has("AchievementItem[2]"));

    int takenBackKeys = 0; // of whichever dialog had it last
    core->observe(MainDefines::CMD_SPLICE_RETURN_BTN_SIGNAL,
        [&](const Notification& told) { takenBackKeys += told.body.isNone(); });
    tell("Achievement::SUCCEEDED", R"({"id": "10", "achievement_id": "2", "is_succeeded": true})");
    player.tap("GenericPopup/btnOk");
    EXPECT_EQ(player.find<Clip>("AchievementItem[1]")->currentLabel(), "_over");
    // An empty body would mean that the back key was given up. Closing the popup mustn't do that
    // while the list below is still open.
    EXPECT_EQ(takenBackKeys, 0);
    player.tap("Achievements/btnOk");
    EXPECT_FALSE(player.has("Achievements"));
}
