/*
 * Checks the order in which GameDataModule loads its data at the start, and what the proxies make
 * of the answers: level progress, prices in premium money, durations and the text of requirements.
 * The fixture registers the sound proxy and starts the engine module first; start() then brings up
 * the game data module, whose requests the test backend records. The tests of BalancingProxy and
 * formatRequirements need neither backend nor modules and work on values given directly.
 */
#include "common/BackendTest.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/GameDataModule.h"
#include "common/gamedata/model/BalancingProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "isoengine/IsoEngineModule.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/sound/SoundProxy.h"
#include "runtime/data/Json.h"

using localbackend::Json;

namespace {

struct GameDataTest : BackendTest {
    GameDataTest()
    {
        core->registerProxy(make<SoundProxy>());
        engine->startup();
        listen({ PopupDefines::INFO_MESSAGE_OCCURED, GameDataDefines::INFO_PORTAL_CONFIG_SET });
    }
    void start() { make<GameDataModule>("test")->startup(); }
    int asked(const std::string& path) const { return int(backend.requests(path).size()); }

    Ref<IsoEngineModule> engine = make<IsoEngineModule>(IsoEngineModule::NAME, "test", make<gpu::Sprite>());
};

} // namespace

TEST_F(GameDataTest, theStartLoadsAllCataloguesAndThenAsksForMessages)
{
    // With firstRun set, the start begins with a TrackFeatureUsage request.
    // onlyTheFirstMessageOfTheBackendIsShown leaves it out and expects none.
    core->proxy<FlashVarsProxy>()->data().as<Dict>()->set("firstRun", "1");
    start();
    ASSERT_TRUE(waitUntil([&] { return asked("communication/GetSystemMessages") == 1; }));
    QStringList paths;
    for (const auto& request : backend.requests())
        if (request.path != "game/GetLevelBalances") // beside the others
            paths << QString::fromStdString(request.path).section('/', -1);
    EXPECT_EQ(paths.join(' '),
        "TrackFeatureUsage GetPortalConfiguration GetAllCategories AllItems_de.json GetSystemMessages");
    const auto levels = core->proxy<BalancingProxy>(GameDataDefines::EXPERIENC_BALANCING_PROXY_NAME);
    // The balances may still be on their way when the messages are asked for, so they are waited
    // for separately.
    ASSERT_TRUE(waitUntil([&] { return !levels->getAllLevels().empty(); }));
    EXPECT_EQ(levels->getLevelVoByLevel(3)->reward->standardMoney, 750);
    EXPECT_EQ(core->proxy<PortalConfigurationProxy>()->config()->tournamentOffset, 60'000);

    core->send(GameDataDefines::CMD_TRACK_FEATURE_USAGE, make<TrackingVo>("Tournament", "MatchViewed"));
    // The first tracking request came from the start, so this one is the second, at index 1. The
    // third part of the feature wasn't given and goes out as the text "null".
    ASSERT_TRUE(waitUntil([&] { return asked("user/TrackFeatureUsage") == 2; }));
    EXPECT_EQ(backend.requests("user/TrackFeatureUsage")[1].parameter("feature_sub_type"), "MatchViewed");
    EXPECT_EQ(backend.requests("user/TrackFeatureUsage")[1].parameter("feature_sub_sub_type"), "null");
}

TEST_F(GameDataTest, onlyTheFirstMessageOfTheBackendIsShown)
{
    backend.answer("communication/GetSystemMessages", [](localbackend::Call&) {
        // The headline is split at the bars: the first part is the headline, the second the line
        // below it.
        return Json::parse(R"([{"headline": "News|from the club|today", "message": "Free hot dogs"},
            {"headline": "Old", "message": "Nothing"}])");
    });
    start();
    ASSERT_TRUE(hears("INFO_MESSAGE_OCCURED"));
    const auto popup = bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>();
    EXPECT_EQ(popup->headline, "News");
    EXPECT_EQ(popup->subHeadline, "from the club");
    EXPECT_EQ(popup->message, "Free hot dogs");
    EXPECT_EQ(heard.count("INFO_MESSAGE_OCCURED"), 1);
    EXPECT_EQ(asked("user/TrackFeatureUsage"), 0);
}

TEST_F(GameDataTest, pricesAreRoundedUpAndWhatHasNoRateIsFree)
{
    backend.answer("game/GetPortalConfiguration", [](localbackend::Call&) {
        // Mixes good and odd rates: a number as text, a zero, an object, a rate so small that the
        // price exceeds an int, and an unknown key. The zero, the object and the missing healing
        // rate all make their purchase free.
        return Json::parse(
            R"({"time_to_premium": 300, "standard_to_premium": "150", "contracts_to_premium": 0,
            "experience_level_to_premium": 1, "freshness_to_premium": 1e-300, "morale_to_premium": {"a": 1},
            "tournament_offset": "2 Hours", "match_day_duration": [86400, "43200"], "unknown": []})");
    });
    const auto portal = make<PortalConfigurationProxy>();
    core->registerProxy(portal);
    EXPECT_EQ(portal->calculatePremiumMoneyForTime(1000), 0) << "before it is known";
    portal->loadPortalConfiguration();
    ASSERT_TRUE(hears("INFO_PORTAL_CONFIG_SET"));
    EXPECT_EQ(portal->calculatePremiumMoneyForTime(0), 0);
    EXPECT_EQ(portal->calculatePremiumMoneyForTime(1), 1);
    // The rate is one per 300 seconds and the time is in milliseconds, so this is exactly one unit
    // and still costs 2: a full unit already begins the next. Likewise 1050 at 150 are 7 units and
    // cost 8.
    EXPECT_EQ(portal->calculatePremiumMoneyForTime(300'000), 2) << "as the backend reckons";
    EXPECT_EQ(portal->calculatePremiumMoneyForStandard(1050), 8);
    EXPECT_EQ(portal->calculatePremiumMoneyForContracts(10), 0);
    EXPECT_EQ(portal->calculatePremiumMoneyForMorale(10), 0);
    EXPECT_EQ(portal->calculatePremiumMoneyForHealing(10), 0);
    // Ten divided by 1e-300 fits no int, and the price must not turn negative or free because of
    // it.
    EXPECT_GT(portal->calculatePremiumMoneyForFreshness(10), 0);
    RequirementVo missing;
    missing.level = missing.standardMoney = 1;
    EXPECT_EQ(portal->calculatePremiumMoneyForRequirements(missing), 2);
    // Durations arrive as words or as seconds and are kept in milliseconds: 2 hours are 7,200,000
    // and 86400 seconds are 86,400,000.
    EXPECT_EQ(portal->config()->tournamentOffset, 7'200'000);
    EXPECT_EQ(portal->config()->matchDayDuration->items, std::vector({ 86'400'000, 43'200'000 }));
}

TEST(BalancingProxy, tellsHowFarTheNextLevelIs)
{
    BalancingProxy levels("levels", "rows");
    levels.setBalancing({}); // before the answer
    EXPECT_EQ(levels.getPointsToNextLevel(5), 0);
    // The rows come unsorted, with a null between them and numbers as text. They are read from the
    // key named in the constructor, so "others" doesn't matter.
    levels.setBalancing(readJson(R"({"others": 5, "rows": [{"reached_level": 3, "required_points": 250}, null,
        {"reached_level": 1, "required_points": 10}, {"reached_level": "2", "required_points": "100"}]})"));
    // Progress runs from the reached level's points to the next level's: 55 lies halfway between
    // 10 and 100, with 45 missing. Below the first level's 10 points the level is 0. From the last
    // level's 250 points on there is no next level, and all three values are 0.
    const std::tuple<int, double, int, int> cases[] = { { 5, 0, 5, 0 }, { 10, 0, 90, 1 }, { 55, 0.5, 45, 1 },
        { 100, 0, 150, 2 }, { 249, 149. / 150, 1, 2 }, { 250, 0, 0, 0 }, { 999, 0, 0, 0 } };
    for (const auto& [points, progress, missing, level] : cases) {
        EXPECT_DOUBLE_EQ(levels.getLevelProgress(points), progress) << points;
        EXPECT_EQ(levels.getPointsToNextLevel(points), missing) << points;
        EXPECT_EQ(levels.getLevel(points), level) << points;
    }
    EXPECT_EQ(levels.getLevelVoByLevel(2)->requiredPoints, 100);
    EXPECT_FALSE(levels.getLevelVoByLevel(4));
}

TEST(FormatRequirements, joinsWhatIsAskedFor)
{
    RequirementVo all;
    // Without any demand the text still names a price of zero. The second argument limits the text
    // to money, leaving out level and league step; the third puts placeholders in braces instead
    // of words.
    EXPECT_EQ(formatRequirements(all, false, true), "0 {standard_money}");
    all.standardMoney = 1500;
    all.premiumMoney = 20;
    EXPECT_EQ(formatRequirements(all, false), "1.500 standard money and 20 premium money");
    all.level = 3;
    all.leagueStep = 1;
    EXPECT_EQ(formatRequirements(all, true, true), "1.500 {standard_money} and 20 {premium_money}");
    EXPECT_EQ(formatRequirements(all, false, true),
        "1.500 {standard_money}, 20 {premium_money}, 3 level and 1 league step");
}
