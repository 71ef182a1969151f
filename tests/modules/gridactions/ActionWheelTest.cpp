/*
 * Tests the wheel of buttons that opens around a tapped building. One test runs the whole game to
 * see that no button is covered by other parts of the screen; the others use a smaller fixture
 * that sends the selection itself, puts buildings into a wanted state and reads the buttons that
 * can be pressed. Tapping these leads on to state changes, a question about premium money or the
 * shop, which show in the notifications and the backend's requests.
 */
#include "Actions.h"

#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "modules/RunningGame.h"
#include "modules/shop/ShopDefines.h"
#include "runtime/text/TextField.h"

using namespace GridActionsDefines;

namespace {

/// A player who taps on buildings.
struct ActionWheelTest : ActionsTest {
    ActionWheelTest() { start(); }

    void tap(const Ref<GameItemInstanceVO>& instance)
    {
        // Stands for the engine's message about a tapped object. The wheel gets 50 milliseconds to
        // appear or, for goods that are ready, to collect them.
        core->send(IsoEngineDefines::INFO_OBJECTS_SELECTED,
            make<List<Ref<IsoEngineObjectVO>>>(std::vector<Ref<IsoEngineObjectVO>> { instance }));
        Clock::get().advance(50);
    }
    /// Puts it into the state of that name, which lasts for an hour or has no end.
    static void put(const Ref<GameItemInstanceVO>& instance, const QString& name)
    {
        // Takes the state from the building's own list, so its next states are the real ones. The
        // new instance replaces the old one whole, and no end time is set here.
        for (const auto& state : instance->gameItem()->stateList)
            if (state->name == name) {
                instance->stateInstance = make<StateInstanceVo>();
                instance->stateInstance->state = state;
                return;
            }
        throw Error("there is no state " + name);
    }
    bool isOpen() { return player.has("OverlaysModule/btnClose"); }
    QString text(const QString& field) { return player.find<TextField>("OverlaysModule/" + field)->text(); }
    /// The numbers and captions of the buttons that can be pressed.
    QString buttons()
    {
        QStringList shown;
        for (int i = 1; i <= 7; ++i) {
            const QString name = QString("actionButton%1").arg(i);
            // Places without an action may be on the screen as well; those that can't be pressed
            // are left out, which is why the numbers can start at 3.
            if (player.has("OverlaysModule/" + name) && player.find("OverlaysModule/" + name)->buttonMode())
                shown << QString("%1 %2").arg(i).arg(text(name + "/label"));
        }
        return shown.join(", ");
    }
};

// Needs the real engine and everything that lies around the wheel, which the smaller fixture
// doesn't offer.
struct WheelBelowHudTest : RunningGame { };

} // namespace

TEST_F(WheelBelowHudTest, allButtonsCanBeTapped)
{
    enter();
    const auto ground
        = core()->proxy<GridItemInstanceProxy>()->getItemInstancesByCategories({ "training_center" }).at(0);
    const auto engine = core()->mediator<IsoEngineMediator>();
    // Three screen sizes with four corners each: a building at the very edge is the hardest case
    // for a wheel around it.
    for (const QSizeF size : { QSizeF(1366, 768), QSizeF(960, 640), QSizeF(1024, 768) })
        for (const QPointF corner : { QPointF(0, 0), QPointF(1, 0), QPointF(0, 1), QPointF(1, 1) }) {
            player.follow(QString("resize %1 %2").arg(size.width()).arg(size.height()));
            const QPointF seen
                = engine->getIScreenCoordinates(ground, IsoEngineCoordinatesDefines::TOP_CENTER);
            // Moves the view by the distance between the building and the corner. For the lower
            // right corner of 1366 by 768 and a building seen at 700, 400 that is -666, -368.
            engine->ui()->pan(seen.x() - corner.x() * size.width(), seen.y() - corner.y() * size.height());
            core()->send(IsoEngineDefines::INFO_OBJECTS_SELECTED, ground);
            // The view may still be moving to make room for the wheel, so both are measured after
            // that.
            player.wait(700);
            const auto overlays = player.find("OverlaysModule");
            const auto wheel = player.find<Clip>("ActionWheel");
            const QPointF way = QPointF(wheel->x(), wheel->y())
                - engine->getIScreenCoordinates(ground, IsoEngineCoordinatesDefines::TOP_CENTER);
            EXPECT_LT(way.manhattanLength(), 150) << "the ground has come along";
            for (int i = 1; i <= 6; ++i) {
                const QString button = "actionButton" + QString::number(i);
                const QRectF area = wheel->need(button)->bounds();
                for (const QPointF edge : { area.topLeft(), area.bottomRight() }) {
                    // Two opposite corners are tried, a tenth of the way towards the middle: on a
                    // button 100 wide from 0, that is 5 and 95. The outermost pixels needn't
                    // react.
                    auto hit = application.stage().hitTest(
                        wheel->need(button)->toGlobal(edge * 0.9 + area.center() * 0.1));
                    // Walks up from what was hit. Reaching the overlays is fine; running out of
                    // parents means that something else lies on top.
                    while (hit && hit != overlays) // a place without an action lets the finger through
                        hit = hit->parent();
                    EXPECT_TRUE(hit) << button << " on " << size.width() << " pixels";
                }
            }
            // An empty selection closes the wheel, so the next round starts afresh.
            core()->send(IsoEngineDefines::INFO_OBJECTS_SELECTED);
        }

    core()->send(IsoEngineDefines::INFO_OBJECTS_SELECTED, ground);
    player.follow("back");
    EXPECT_FALSE(player.has("ActionWheel"));
    EXPECT_FALSE(player.has("GenericPopup")) << "asks to leave the game only where nothing is open";
}

TEST_F(ActionWheelTest, aTapOpensTheWheelOrCollects)
{
    const auto house = first("club_house");
    tap(house);
    // The numbers are the buttons' places. 1 and 2 are missing, as there is no state to choose and
    // nothing to finish.
    EXPECT_EQ(buttons(), "3 Upgrade, 4 Move, 5 Sell for 1.250");
    EXPECT_EQ(text("label"), house->item->name);
    EXPECT_EQ(text("label2"), "item level 1");
    EXPECT_EQ(text("label4"), "completed");
    player.tap("OverlaysModule/label");
    EXPECT_FALSE(isOpen()) << "a click beside the buttons";

    tap(house);
    player.tap(QPointF(5, 5));
    EXPECT_FALSE(isOpen());
    // The wheel closes on an empty selection, on a fade-out and on a change of user; it is opened
    // anew for each.
    for (const auto name : { IsoEngineDefines::INFO_OBJECTS_SELECTED, GuiDefines::INFO_FADE_OUT,
             UserDataDefines::INFO_CHANGING_CURRENT_USER }) {
        tap(house);
        EXPECT_TRUE(isOpen());
        core->send(name);
        EXPECT_FALSE(isOpen()) << name;
    }

    const auto bar = first("snack_bar");
    // Finished goods are collected by the tap itself: no wheel opens, and the bar begins to
    // produce again. The next tap does open it.
    put(bar, "Produced");
    tap(bar);
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(bar->stateInstance->state->name, "Producing") << "collected";
    tap(bar);
    EXPECT_EQ(text("label3"), "storage full in");
    EXPECT_EQ(text("label4"), " 15 minutes");
}

TEST_F(ActionWheelTest, severalNextStatesAreAChoice)
{
    const auto office = first("office");
    put(office, "Pending");
    tap(office);
    // One comma stands between two entries, so there are exactly two buttons, one for each next
    // state.
    EXPECT_EQ(buttons().count(','), 1) << buttons();
    EXPECT_TRUE(buttons().startsWith("1 ")) << buttons();
    backend.forgetRequests();
    // The late answer leaves time to tap the office again while the choice is still on its way to
    // the backend.
    backend.misbehave({ .path = "grid/ChangeState", .delay = 300 });
    player.tap("OverlaysModule/actionButton2");
    EXPECT_FALSE(isOpen());
    tap(office);
    EXPECT_FALSE(buttons().startsWith("1 ")) << "the player has chosen: " << buttons();
    // Buttons count from 1 and next states from 0, so button 2 must send the profile of
    // nextStates[1].
    EXPECT_EQ(asked("grid/ChangeState").parameter("profile_id"),
        office->stateInstance->state->nextStates[1].lock()->profileId.toStdString());
}

TEST_F(ActionWheelTest, aBuildingIsFinishedForPremiumMoney)
{
    listen({ GridDataDefines::CMD_FINISH_ITEM_INSTANCE_STATE, ShopDefines::INFO_SHOP_REQUIRED });
    const auto bar = first("snack_bar");
    // Brings the bar into the middle of an hour's building work and taps the button to finish it,
    // which leads to the question whether to pay.
    const auto build = [&] {
        put(bar, "Building");
        bar->stateInstance->pending = true;
        bar->stateInstance->endTime = core->proxy<SuperTimerProxy>()->serverTime() + 3'600'000;
        tap(bar);
        EXPECT_TRUE(buttons().startsWith("2 Finish instantly")) << buttons();
        player.tap("OverlaysModule/actionButton2");
    };
    build();
    // The question is still open when the state changes, and must go away: there is nothing left
    // to pay for.
    core->send(GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED, bar);
    EXPECT_FALSE(player.has("PopupModule/btnCancel")) << "it has ended by itself";

    // One coin is too little for the hour that is left, so "Yes" leads to the shop's page for
    // payments.
    users->myUser()->premiumMoney = 1;
    build();
    player.tap("PopupModule/btnCancel"); // which says "Yes"
    EXPECT_TRUE(heard.contains("INFO_SHOP_REQUIRED"));
    EXPECT_EQ(bodies["INFO_SHOP_REQUIRED"], ShopDefines::TAB_PAYMENT);
    // Drops what the poor player's try has left behind, before the same question is answered with
    // enough money.
    heard.clear();

    users->myUser()->premiumMoney = 1000;
    build();
    player.tap("PopupModule/btnCancel");
    EXPECT_TRUE(heard.contains("CMD_CANCEL_ITEM_INSTANCE_STATE"));
    EXPECT_NE(bar->stateInstance->state->name, "Building");
    // The exact price isn't fixed here, just that the backend is told of one.
    EXPECT_GT(std::stoi(asked("grid/ChangeState").parameter("with_premium_money")), 0);
}

TEST_F(ActionWheelTest, theWheelFollowsItsItem)
{
    const auto bar = first("snack_bar");
    put(bar, "Building");
    bar->stateInstance->pending = true;
    tap(bar);
    // The work ends while the wheel is open. It has to offer the next step in place, without
    // another tap.
    bar->stateInstance->pending = false;
    core->send(GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED, bar);
    EXPECT_TRUE(buttons().startsWith("1 ")) << buttons();
    // Once its building is gone the wheel closes, and it must still open for another one
    // afterwards.
    items->removeItemInstance(bar->id);
    Clock::get().advance(50);
    EXPECT_FALSE(isOpen());
    tap(first("club_house"));
    EXPECT_TRUE(isOpen());
}
