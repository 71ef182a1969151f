/*
 * Checks how resources with limited room for activities become busy and free again as the server's
 * clock runs. JSON activities go through the mapper into the club house's resource, which is then
 * added to the ResourceProxy; from there the timers end activities and call the handler. The
 * backend's times are in seconds, those of the activities and the clock in milliseconds. The
 * requirement `site` asks for one construction, and the club house has room for two.
 */
#include "modules/resources/model/ResourceProxy.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/resources/ResourceModule.h"
#include "modules/resources/model/mapper/ResourceMapper.h"
#include "runtime/data/Json.h"
#include "runtime/time/Clock.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

/// A club house that runs two constructions at once, at second 1000 of the server's clock.
struct ResourceTest : testing::Test {
    ResourceTest()
    {
        // The timer is registered and set to second 1000 before the module starts, so the module
        // finds it ready.
        core->registerProxy(clock);
        clock->init();
        clock->adjustTime(1'000'000);
        make<ResourceModule>(ResourceModule::NAME, "test")->startup();
        resources = core->proxy<ResourceProxy>();
        const auto kind = make<GameItemVO>();
        kind->additionalProperties = make<AdditionalItemProperties>();
        kind->additionalProperties->maxActivities = 2;
        kind->additionalProperties->activityType = ResourceDefines::REQUIREMENT_CONSTRUCTING;
        clubHouse->item = kind;
    }
    ~ResourceTest() override { Core::remove("test"); }

    void readActivities(const char* activities)
    {
        mapper->mapData(clubHouse, make<Dict>(Dict { { "active_activities_data", readJson(activities) } }));
    }

    const Ref<Core> core = Core::get("test");
    const Ref<SuperTimerProxy> clock = make<SuperTimerProxy>();
    Ref<ResourceProxy> resources;
    const Ref<GameItemInstanceVO> clubHouse = make<GameItemInstanceVO>("club house");
    const Ref<GameItemInstanceVO> shop = make<GameItemInstanceVO>("shop");
    // Only "shop" can be found by its id; any other gives a null reference and so an activity
    // without a location.
    const Ref<ResourceMapper> mapper = make<ResourceMapper>(
        [this](const QString& id) { return id == "shop" ? shop : Ref<GameItemInstanceVO>(); });
    const ResourceProxy::Requirements site
        = { make<ResourceRequirement>(ResourceDefines::REQUIREMENT_CONSTRUCTING) };
};

} // namespace

TEST_F(ResourceTest, aSiteIsFreeAgainWhenItsConstructionEnds)
{
    EXPECT_TRUE(resources->isResourceAvailable({}));
    EXPECT_FALSE(resources->isResourceAvailable(site)) << "there is no site";
    // One end time is text and one a number, and both are read. The null entry is skipped, which
    // leaves two activities, enough to fill the club house.
    readActivities(
        R"([{"started_timestamp": 900, "finished_timestamp": "1010", "type": "constructing", "data": {"flash_id": "shop"}},
        null, {"started_timestamp": 900, "finished_timestamp": 1020, "data": []}])");
    const auto houses = clubHouse->resource;
    ASSERT_EQ(houses->activities.size(), 2u);
    EXPECT_EQ(houses->activities[0]->location.lock(), shop);
    EXPECT_EQ(houses->activities[0]->startTime, 900'000);
    EXPECT_FALSE(houses->activities[1]->location);

    QStringList ended;
    resources->addResource(houses,
        Handler([&](const Ref<ResourceVO>&, const Ref<ActivityVO>& activity) { ended << activity->type; }),
        clubHouse->id);
    resources->addResource(make<ResourceVO>()); // a footballer's
    EXPECT_FALSE(resources->isResourceAvailable(site));
    EXPECT_EQ(resources->getMissingResources(site), ResourceProxy::Resources { houses });
    EXPECT_EQ(resources->getResourceWithEndTime(1'010'000, { "constructing" }), houses);

    // From second 1000 to 1010.1: the first construction, due at 1010, has ended and the second,
    // due at 1020, has not, so one of two places is free.
    Clock::get().advance(10'100);
    EXPECT_EQ(ended, QStringList("constructing"));
    EXPECT_TRUE(resources->isResourceAvailable(site));
    EXPECT_TRUE(resources->getMissingResources(site).empty());
}

TEST_F(ResourceTest, whatEndedLongAgoLeavesWhileTheResourceIsAdded)
{
    // At second 1000 the end at 500 has passed, and the entry without a time counts as ended too.
    // Both reach the handler before addResource returns, and the one due at 2000 stays and gets a
    // timer.
    readActivities(R"([{"finished_timestamp": 500}, {}, {"finished_timestamp": 2000}])");
    int ended = 0;
    resources->addResource(clubHouse->resource, Handler([&] { ++ended; }), clubHouse->id);
    EXPECT_EQ(ended, 2);
    ASSERT_EQ(clubHouse->resource->activities.size(), 1u);
    const auto last = clubHouse->resource->activities[0];
    EXPECT_TRUE(clock->getProgressByContent(last));

    resources->removeResource(clubHouse->resource);
    EXPECT_FALSE(clock->getProgressByContent(last));
    EXPECT_FALSE(resources->isResourceAvailable(site));
    // Removal stops the timers and the resource no longer meets requirements, but it can still be
    // found by the id it was added with.
    EXPECT_EQ(resources->getResourceByRedObject(clubHouse->id), clubHouse->resource);

    readActivities(R"([{"finished_timestamp": 2000}, {"finished_timestamp": 2000}])");
    resources->addResource(clubHouse->resource);
    resources->addResource(clubHouse->resource);
    EXPECT_EQ(resources->getMissingResources(site).size(), 1u) << "added twice, it is there once";
    // Drops the timers but not the activities, so that activateMissingActivities has something to
    // restore.
    clock->flushTimers<ActivityVO>();
    resources->activateMissingActivities(clubHouse->resource);
    EXPECT_TRUE(clock->getProgressByContent(clubHouse->resource->activities[0]));
}
