/*
 * Tests the tutorials that explain a screen, using the one for crafting. A notification opens it,
 * btnSkip or time leads through its five steps, and a user setting remembers that it has been
 * seen. A tutorial shown by itself appears once, while one asked for by the player appears each
 * time; the two are remembered under separate settings.
 */
#include "common/FeatureTest.h"
#include "common/crafting/CraftingDefines.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/main/BackKeyMediator.h"
#include "modules/tutorial/TutorialDefines.h"
#include "modules/tutorial/TutorialModule.h"

namespace {

struct TutorialTest : FeatureTest {
    TutorialTest()
    {
        core->registerMediator(make<BackKeyMediator>());
        start(make<TutorialModule>(core->key()));
        // "false" means not explained yet, so the tutorial may appear by itself.
        settings->setValue("LootItemCraftingRequired", "false");
        settle();
    }
    bool isShown() { return player.has("CraftingTutorial"); }

    const Ref<UserSettingsProxy> settings = core->proxy<UserSettingsProxy>();
};

} // namespace

TEST_F(TutorialTest, explainsAScreenOnceStepByStep)
{
    core->send(CraftingDefines::INFO_LOOT_ITEM_CRAFTING_REQUIRED);
    core->send(TutorialDefines::INFO_LINE_UP_REPEAT_TUTORIAL); // while another one is shown
    EXPECT_FALSE(player.has("LineupTutorial"));
    EXPECT_EQ(text("CraftingTutorial/textMc1/tfHeader"), "COLLECTED ITEMS");
    player.wait(5000); // the picture moves, then there is time to read
    EXPECT_EQ(text("CraftingTutorial/textMc2/tfHeader"), "CREATE CARD");
    for (const char* headline : { "textMc3/tfHeader", "textMc4/tfHeader", "textMc5/tfHeader" }) {
        player.tap("btnSkip");
        EXPECT_FALSE(text(QString("CraftingTutorial/") + headline).isEmpty()) << headline;
    }
    // Reaching the fifth step isn't enough: the tutorial counts as seen only when that step is
    // closed too.
    EXPECT_EQ(settings->getValue("LootItemCraftingRequired"), Value("false"));
    player.tap("btnSkip");
    EXPECT_FALSE(isShown());
    EXPECT_TRUE(settings->getValue("LootItemCraftingRequired").to<bool>());
    core->send(CraftingDefines::INFO_LOOT_ITEM_CRAFTING_REQUIRED);
    EXPECT_FALSE(isShown());
}

TEST_F(TutorialTest, explainsAgainOnRequest)
{
    for (int i = 0; i < 2; ++i) {
        core->send(TutorialDefines::INFO_CRAFTING_REPEAT_TUTORIAL);
        EXPECT_TRUE(isShown());
        player.pressKey(KeyEvent::BACK);
        EXPECT_FALSE(isShown());
    }
    EXPECT_TRUE(settings->getValue("CraftingRepeatTutorial").to<bool>());
    // Looking at it on request doesn't use up the explanation that comes by itself.
    EXPECT_EQ(settings->getValue("LootItemCraftingRequired"), Value("false"));
}
