/*
 * Checks when a building shows an icon for collecting and what makes the icon go away. enter()
 * puts a building into a state that began some minutes ago and lets the overlays catch up, and
 * look() then reads the icon from what is drawn. Collecting, a change of user and storing the
 * building each have to remove it, so it is brought back before each of these steps. The last test
 * asks canBeCollected() directly, without a game around it.
 */
#include "common/griddata/Grounds.h"
#include "common/griddata/model/EarlyCollection.h"
#include "modules/gridactions/notifications/GridActionNotificationVo.h"
#include "modules/overlays/view/ItemInstanceOverlayMediator.h"
#include "modules/overlays/view/ui/MetaIconOverlayUi.h"

namespace {

constexpr double MINUTE = 60'000; // ms

struct MetaIconTest : GroundsTest {
    Ref<AbstractItemInstanceOverlay> icon(const Ref<GameItemInstanceVO>& instance) const
    {
        return core->mediator<ItemInstanceOverlayMediator>(OverlaysDefines::META_ICON_MEDIATOR_NAME)
            ->getOverlay(instance);
    }
    /// "full", "running", or nothing without an icon.
    std::string look(const Ref<GameItemInstanceVO>& instance) const
    {
        const auto overlay = icon(instance);
        if (!overlay)
            return "";
        // The icon is wrapped several times: the display object holds a view, and the first child
        // of that is the clip. Its first frame means running, any other counts as full.
        const auto frame = overlay->displayObject().as<FlashToGpuDisplayObject>()->viewComponent();
        return frame.as<Container>()->childAt(0).as<Clip>()->currentFrame() == 1 ? "running" : "full";
    }
    void enter(const Ref<GameItemInstanceVO>& instance, const QString& name, double minutesAgo)
    {
        const auto& states = instance->gameItem()->stateList;
        // The name has to be one of the item's states, because the result of the search is used
        // straight away.
        const auto state = *std::ranges::find(states, name, &StateVo::name);
        const auto running = instance->stateInstance = state->createInstance(instance);
        const auto timers = core->proxy<SuperTimerProxy>();
        // The start is put into the past. For a production of 15 minutes, 9 minutes ago leaves 6
        // to go, so it is still pending.
        running->startTime = timers->serverTime() - minutesAgo * MINUTE;
        running->endTime = running->startTime + state->duration;
        running->pending = running->endTime > timers->serverTime();
        // A state that is already over needs no timer. The handler is empty, so the timer shows
        // the progress but its end changes nothing by itself.
        if (running->pending)
            timers->addTimeout(running->endTime, running, Handler([] {}), running->startTime);
        // Icons follow this notification, but not at once. The clock is moved on by 50 ms so that
        // look() finds the new picture.
        core->send(GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED, instance);
        Clock::get().advance(50);
    }
};

} // namespace

TEST_F(MetaIconTest, whatCanBeCollectedHasAnIcon)
{
    start();
    const auto bar = first("snack_bar"); // makes 90 in 15 minutes
    // After 11 of 15 minutes 90 * 11 / 15 = 66 has been earned, so there is an icon. After 9
    // minutes it would be 54, but ten minutes are needed. The last case leads from full back to
    // running.
    const std::tuple<const char*, double, const char*> cases[] { { "Building", 0, "" },
        { "Producing", 9, "" }, { "Producing", 11, "running" }, { "Produced", 0, "full" },
        { "Producing", 11, "running" } };
    for (const auto& [state, minutesAgo, expected] : cases) {
        enter(bar, state, minutesAgo);
        EXPECT_EQ(look(bar), expected) << state;
    }
    EXPECT_EQ(look(first("tree")), "");

    listen({ IsoEngineDefines::INFO_OBJECTS_SELECTED });
    const auto picture = icon(bar)->displayObject();
    // The touch ends on the icon itself, yet it is the building that has to be selected.
    gpu::TouchEvent tap({ { 0, gpu::Touch::Phase::Ended, {}, {}, picture } }, false);
    picture->dispatch(tap);
    EXPECT_EQ(bodies["INFO_ITEM_INSTANCE_SELECTED"], Value(bar));

    // The backend reports a production that begins now. It counts in seconds and now() in
    // milliseconds, hence the division.
    tell("ItemInstance::UPDATED",
        { { "flash_id", bar->id.toStdString() },
            { "states", { { { "name", "Producing" }, { "time", int(now() / 1000) } } } } });
    Clock::get().advance(50);
    EXPECT_EQ(look(bar), "") << "it was collected, and has begun anew";

    // Brings the icon back, as the report above has removed it. Otherwise the next check would
    // pass without showing anything.
    enter(bar, "Producing", 11);
    core->send(UserDataDefines::INFO_CHANGING_CURRENT_USER);
    Clock::get().advance(50);
    EXPECT_EQ(look(bar), "");

    enter(bar, "Producing", 11);
    EXPECT_EQ(look(bar), "running");
    items->storeItemInstance(bar);
    Clock::get().advance(50);
    EXPECT_EQ(look(bar), "") << "it has gone with the building";
}

TEST_F(MetaIconTest, whatHasJustBegunHasNone)
{
    start();
    const auto bar = first("snack_bar");
    core->send(GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_LEVELUP, bar);
    // The upgrade puts another instance under the same id, so the old reference can't be used for
    // the checks.
    const auto larger = onEngine->getItemInstanceById(bar->id).as<GameItemInstanceVO>();
    ASSERT_EQ(larger->item->id, "snack_bar_2");
    EXPECT_EQ(look(larger), "") << "it is being built";
    core->send(
        GridDataDefines::CMD_FINISH_ITEM_INSTANCE_STATE, make<GridActionNotificationVo>(larger, nullptr, 4));
    // Ending the building state leads straight into production, which has only just begun and so
    // has nothing to collect.
    EXPECT_EQ(larger->stateInstance->state->name, "Producing");
    EXPECT_EQ(look(larger), "") << "nothing is sold yet";
}

TEST(EarlyCollection, productionsNeedTenMinutesAndAWholeUnit)
{
    struct Case {
        const char* state;
        double duration, elapsed; // minutes
        int money;
        bool expected;
    };
    // With 5 for 60 minutes, 11 minutes give 0.92 and 12 give exactly 1, the first whole unit. The
    // third case has earned plenty but is short of ten minutes, and a building site never counts.
    for (const auto& [name, duration, elapsed, money, expected] :
        { Case { "Producing", 60, 11, 5, false }, Case { "Producing", 60, 12, 5, true },
            Case { "Producing", 8, 7.9, 500, false }, Case { "Building", 60, 59, 5, false } }) {
        const auto state = make<StateVo>(), next = make<StateVo>();
        state->name = name;
        state->reward->standardMoney = money;
        state->nextStates = { next };
        const auto running = make<StateInstanceVo>();
        running->state = state;
        // Time starts at zero here, so the end equals the duration and the second argument of
        // canBeCollected() is the time passed.
        running->endTime = duration * MINUTE;
        running->pending = true;
        EXPECT_EQ(canBeCollected(running, elapsed * MINUTE), expected) << name << " " << elapsed;
        // A state that is over and leads nowhere has nothing to collect, even at its very end.
        running->pending = false;
        state->nextStates.clear();
        EXPECT_FALSE(canBeCollected(running, duration * MINUTE));
    }
}
