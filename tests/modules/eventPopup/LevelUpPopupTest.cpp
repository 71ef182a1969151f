/*
 * Checks the popup that tells of a new level, a promotion or a relegation. The fixture registers
 * the proxies for items, rewards, teams and sound, fills the level table and waits for the items
 * before a test begins. A notification with the user or the team then opens the popup or gives the
 * open one new content, and words() reads several of its texts at once.
 */
#include "common/FeatureTest.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/BalancingProxy.h"
#include "common/gamedata/model/ItemCategoryProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "modules/eventPopup/EventPopupModule.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/main/BackKeyMediator.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/model/CatalogueProxies.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/TournamentDefines.h"
#include "runtime/data/Json.h"

#include "localbackend/Catalogue.h"

namespace {

struct LevelUpPopupTest : FeatureTest {
    LevelUpPopupTest()
    {
        core->registerMediator(make<BackKeyMediator>());
        core->registerProxy(make<SoundProxy>());
        core->registerProxy(make<ItemCategoryProxy>());
        const auto items = make<ItemProxy>();
        core->registerProxy(items);
        core->registerProxy(make<RewardProxy>());
        core->registerProxy(make<GridDataProxy>());
        core->registerProxy(make<ClubProxy>());
        core->registerProxy(make<TeamProxy>());
        const auto levels
            = make<BalancingProxy>(GameDataDefines::EXPERIENC_BALANCING_PROXY_NAME, "user_experience");
        // The table comes from the local backend's own catalogue, passed as JSON text because the
        // two sides use different JSON types.
        levels->setBalancing(readJson(QString::fromStdString(localbackend::levelTables().dump())));
        core->registerProxy(levels);
        start(make<EventPopupModule>(core->key()));
        items->loadAssetsList();
        // The popup lists items by what they ask for, so they have to be there before the first
        // event.
        waitUntil([&] { return items->isLoaded(); });
    }
    QString words(std::initializer_list<const char*> fields)
    {
        QStringList texts;
        // Fields that have the same parent are joined in the order given, so one comparison covers
        // the headline, both levels and the label.
        for (const char* field : fields)
            texts << text(QString("LevelUpPopup/") + field);
        return texts.join(", ");
    }
};

} // namespace

TEST_F(LevelUpPopupTest, tellsWhatALevelBrings)
{
    // The user already has the new level when the event comes; the level before is worked out as
    // one less, here 1.
    user->experienceLevel = 2;
    core->send(UserDataDefines::INFO_USER_LEVEL_UP, user);
    EXPECT_EQ(
        words({ "headlineTxt", "levelBefore", "levelAfter", "label" }), "LEVEL UP!, 1, 2, UNLOCKED ITEMS");
    player.wait(100); // for the carousel
    EXPECT_EQ(text("BuildingRewardItem/itemState"), "AVAILABLE NOW");
    // Indices start at 0, so a reward at 2 means there are at least three.
    EXPECT_TRUE(player.has("LevelUpPopup/MatchReward[2]")) << "money, premium money and contracts";

    // While it is open, another event takes its place.
    const auto team = make<TeamVO>();
    // Leagues are counted downwards: a relegated team that is now in 12 came from 11, and a
    // promoted one that is now in 12 came from 13.
    team->leagueStep = 12;
    user->experienceLevel = 12;
    core->send(TournamentDefines::INFO_TEAM_RELEGATED, team);
    EXPECT_EQ(
        words({ "headlineTxt", "levelBefore", "levelAfter", "label" }), "RELEGATION!, 11, 12, LOCKED ITEMS");
    EXPECT_EQ(text("BuildingRewardItem/itemState"), "UNAVAILABLE AGAIN") << "what asks for league 11";
    // The rewards of the level-up before must be gone, too, since the same popup is used again.
    EXPECT_FALSE(player.has("LevelUpPopup/MatchReward"));
    core->send(TournamentDefines::INFO_TEAM_PROMOTED, team);
    EXPECT_EQ(
        words({ "headlineTxt", "levelBefore", "levelAfter", "label" }), "PROMOTION!, 13, 12, UNLOCKED ITEMS");
    EXPECT_FALSE(player.has("noBuildings"));
    // No building asks for a league that far down, so a text takes the place of the carousel.
    team->leagueStep = 99;
    core->send(TournamentDefines::INFO_TEAM_PROMOTED, team);
    EXPECT_EQ(text("noBuildings/label"), "nothing this time");
    player.pressKey(KeyEvent::BACK);
    EXPECT_FALSE(player.has("LevelUpPopup"));
}
