/*
 * Plays purchases in the running game through taps, drags and the back key, and checks what
 * becomes of the money, the stock and the placed objects. The fixture finds texts on the GPU tree,
 * taps them, and carries the object in hand to a free spot that it works out from the engine's own
 * rules. A test opens the shop with a notification, picks a category and a card by their texts,
 * then puts the object down. Tests read some results at once and wait for others, as parts of the
 * work end only with the backend's answer or an animation.
 */
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "common/userdata/UserDataProxy.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "modules/RunningGame.h"
#include "modules/payment/PaymentDefines.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/shop/ShopDefines.h"
#include "modules/shop/model/InventoryProxy.h"
#include "modules/shop/model/ShopProxy.h"
#include "modules/tutorial/FAQDefines.h"
#include "runtime/gpu/Layer.h"
#include "runtime/gpu/TextField.h"
#include "runtime/input/KeyEvent.h"
#include "support/MovedFolder.h"

namespace {

/// A player who buys in the running game and puts things down by hand.
struct BuyingTest : RunningGame {
    BuyingTest()
    {
        enter();
        engine = core()->proxy<IsoEngineProxy>();
        placed = core()->proxy<IsoEngineItemInstanceProxy>();
        player.pinch({ 683, 384 }, 600, 260); // sees all grounds
        player.wait(1000);
    }

    /// A text that can be seen on the GPU tree.
    static Ref<Node> textNode(const Ref<Node>& node, const QString& text)
    {
        // An invisible node ends the search for its whole branch, so a text on a hidden page isn't
        // found even if its own field is visible. The search goes depth first and the first exact
        // match in child order wins; a part of a longer text doesn't count.
        if (!node->visible())
            return {};
        if (const auto field = node.as<gpu::TextField>())
            return field->text() == text ? node : nullptr;
        if (const auto container = node.as<Container>())
            for (const auto& child : container->children())
                if (const auto found = textNode(child, text))
                    return found;
        return {};
    }
    void tapText(const QString& text)
    {
        Ref<Node> node;
        // The node is assigned inside the condition, so the one that is tapped is the one the last
        // poll found. This lets a test name a text that is still on its way to the screen.
        if (!player.waitUntil([&] { return bool(node = textNode(gpu::Layer::current()->root(), text)); }))
            throw Error("nobody can see \"" + text + "\"");
        player.tap(node->toGlobal(node->bounds().center()));
        player.wait(100);
    }

    /// Where the finger holds an object that stands at that position: in the middle of its middle cell.
    QPointF seenAt(const Ref<IsoEngineObjectVO>& object, QPointF position)
    {
        // The middle cell is asked for as an object of one cell. Halves are cut off: an object 3
        // cells wide at x = 10 is held at 10 + int(1.5) = 11, one of 1 cell at 10 itself.
        const auto there = make<GameItemInstanceVO>();
        there->bounds = { 1, 1, 0 };
        there->position
            = { position.x() + int(object->bounds.x / 2), position.y() + int(object->bounds.y / 2) };
        return core()->mediator<IsoEngineMediator>()->getIScreenCoordinates(
            there, IsoEngineCoordinatesDefines::BOTTOM_CENTER);
    }
    /// Carries the object in the player's hand to the nearest free place on the screen, and lets it go.
    void putDown()
    {
        const auto ghost = core()->proxy<IsoEngineActionProxy>()->actionObject();
        const QPointF start = ghost->position.flat();
        const auto move = [&](QPointF place) { ghost->position = { place.x(), place.y() }; };
        const QRectF screen(140, 190, 1100, 390); // which the HUD leaves free
        // Searches in square rings around the start, so the first hit is among the nearest. In
        // ring 1, side runs over -1, 0 and 1 for each of the four edges, which makes 12 tries for
        // 8 places, since the corners come up twice.
        for (double distance = 1; distance < 60; ++distance)
            for (double side = -distance; side <= distance; ++side)
                for (const QPointF way : { QPointF(side, distance), QPointF(side, -distance),
                         QPointF(distance, side), QPointF(-distance, side) }) {
                    const QPointF target = seenAt(ghost, start + way);
                    // The engine judges the object where it stands, so it is put on the candidate
                    // for the question and back again before anything else. The real move is left
                    // to the drag, which needs the object at its start.
                    move(start + way);
                    const bool isFree = screen.contains(target) && engine->isPositionValid(ghost);
                    move(start);
                    if (isFree)
                        return player.drag(seenAt(ghost, start), target);
                }
        throw Error("there is no room");
    }
    /// Of the wheel around an item.
    void chooseAction(const QString& name)
    {
        // The position of an action in the wheel isn't fixed here, so each button is asked for its
        // label and the first match is tapped.
        for (int i = 1; i <= 6; ++i) {
            const QString button = "actionButton" + QString::number(i);
            if (text(button + "/label") == name)
                return player.tap(button);
        }
        throw Error("there is no action \"" + name + "\"");
    }
    // Looks once and doesn't wait, unlike tapText(). A test has to let page turns and openings
    // finish before it asks, above all when it expects false.
    bool canSee(const QString& text) { return bool(textNode(gpu::Layer::current()->root(), text)); }
    Ref<UserDataVO> user() { return core()->proxy<UserDataProxy>()->myUser(); }

    Ref<IsoEngineProxy> engine;
    Ref<IsoEngineItemInstanceProxy> placed;
};

} // namespace

TEST_F(BuyingTest, aBuildingIsBoughtPutDownAndBuildsItself)
{
    const auto bars = [this] { return placed->getInstancesOfItemId("snack_bar"); };
    // Count and money are taken before the shop opens, as the game may already hold bars and only
    // the differences are checked.
    const size_t before = bars().size();
    const double money = user()->standardMoney;
    core()->send(ShopDefines::INFO_SHOP_REQUIRED);
    tapText("Shops");
    tapText("Snack Bar");
    // With the answer held back for a minute, the time between putting down and being charged can
    // be looked at: the purse has already lost the 900, while the user's own money is untouched.
    backend.misbehave({ .path = "grid/PlaceItem", .answerDelay = 60'000 });
    putDown();
    EXPECT_EQ(core()->proxy<UserDataProxy>()->purse()->standardMoney, money - 900) << "it is being paid";
    EXPECT_EQ(user()->standardMoney, money);
    backend.behave();
    ASSERT_EQ(bars().size(), before + 1);
    // Takes the last instance of the list for the new one, which the count above has just shown to
    // be there.
    const auto bar = bars().back().as<GameItemInstanceVO>();
    EXPECT_TRUE(player.waitUntil([&] { return user()->standardMoney == money - 900; }));
    EXPECT_EQ(bar->stateInstance->state->name, "Building");
    // The bar has to be seen in "Building" before this wait, or the change to "Producing" would
    // prove nothing. The 5 seconds after it leave room for a late change.
    player.wait(61'000);
    EXPECT_TRUE(player.waitUntil([&] { return bar->stateInstance->state->name == "Producing"; }, 5000));

    player.tap(seenAt(bar, bar->position.flat()));
    player.wait(1000);
    chooseAction("Move");
    player.wait(1000);
    // Noted before the object is carried, because putDown() changes the position of the object in
    // hand and the comparison below needs the old one.
    const QPointF place = bar->position.flat();
    putDown();
    EXPECT_NE(bar->position.flat(), place);
    EXPECT_TRUE(player.waitUntil([&] { return !backend.requests("grid/MoveItem").empty(); }));
}

TEST_F(BuyingTest, aTreeComesOutOfTheStock)
{
    // The stock is changed in the backend's world for each player there, and the push then tells
    // the running client. Both sides have to know of the two trees, since the client shows them
    // and the backend has to hand them out.
    backend.edit([](localbackend::World& world) {
        for (auto& [id, player] : world.players)
            player["inventory"]["tree"] = 2;
    });
    backend.push("Inventory::ITEM_ADDED", { { "item_id", "tree" }, { "count", 2 } });
    player.wait(12'000);
    core()->send(ShopDefines::INFO_SHOP_REQUIRED, ShopDefines::TAB_INVENTORY);
    player.wait(1000);
    const double money = user()->standardMoney;
    tapText("2 in stock");
    const size_t before = placed->getInstancesOfItemId("tree").size();
    putDown();
    EXPECT_EQ(placed->getInstancesOfItemId("tree").size(), before + 1);
    const auto stock = core()->proxy<InventoryProxy>();
    EXPECT_TRUE(player.waitUntil([&] { return stock->getInventory()->at(0)->count == 1; }));
    EXPECT_EQ(user()->standardMoney, money);

    // One tree is left, so its entry still counts among the kinds. Taking that last tree has to
    // remove the entry, not leave it with a count of 0, which is why the size is expected to fall
    // by one.
    const int kinds = stock->getInventory()->size();
    core()->send(ShopDefines::INFO_SHOP_REQUIRED);
    tapText("Decor & Events");
    tapText("1 in stock"); // it goes before new ones are sold
    putDown();
    EXPECT_TRUE(player.waitUntil([&] { return stock->getInventory()->size() == kinds - 1; }));
    EXPECT_EQ(user()->standardMoney, money);
}

TEST_F(BuyingTest, groundIsSoldOnePieceAfterTheOther)
{
    core()->send(ShopDefines::INFO_SHOP_REQUIRED);
    player.wait(1000);
    tapText("Roads & Ground");
    player.wait(500);
    const QPointF back(206, 520), next(1160, 520); // the arrows
    player.drag(next, next + QPointF(22, 0)); // which is no tap any more
    player.wait(1000);
    EXPECT_FALSE(canSee("9.000"));
    for (const QPointF arrow : { next, back, next }) {
        for (int tap = 0; tap < 3; ++tap) // once too often, and nothing is bought
            player.tap(arrow);
        player.wait(1000);
        // Going to the end, back to the start and to the end again shows the price, hides it and
        // shows it again. The surplus third tap of each round must neither turn further nor reach
        // a card.
        EXPECT_EQ(canSee("9.000"), arrow == next);
    }
    EXPECT_FALSE(canSee("20.000"));
    // Changes the catalogue's shared item in place. Leaving the category and entering it again
    // must then show 4.000 and no longer 9.000, although nothing was bought.
    ++core()->proxy<ItemProxy>()->getItemById("ground_1")->maxAmountOfThisItem; // as if one was missing
    player.pressKey(KeyEvent::BACK);
    tapText("Roads & Ground");
    EXPECT_TRUE(canSee("4.000"));
    EXPECT_FALSE(canSee("9.000"));

    // Leaves the ground category on a later page, where it has an arrow back. In "Shops" the same
    // spot must belong to a card, whose choice closes the shop; a shop that is still open means
    // that the tap got lost.
    player.tap(next);
    player.wait(1000);
    player.pressKey(KeyEvent::BACK);
    tapText("Shops");
    player.tap(back);
    player.wait(1000);
    EXPECT_FALSE(core()->hasMediator("ShopMediator")) << "an arrow of the other category took the tap";
}

TEST_F(BuyingTest, theBackKeyLeavesTheCategoryAndThenTheShop)
{
    // Without a tab the shop opens on its categories. The second of waiting covers the opening, as
    // canSee() doesn't wait.
    const auto open = [this](const Value& tab = {}) {
        core()->send(ShopDefines::INFO_SHOP_REQUIRED, tab);
        player.wait(1000);
    };
    const auto goBack = [this] {
        player.pressKey(KeyEvent::BACK);
        player.wait(100);
    };
    const auto isOpen = [this] { return core()->hasMediator("ShopMediator"); };

    core()->send(PopupDefines::INFO_MESSAGE_OCCURED, make<InfoPopupVo>()); // its fonts lie there, too
    player.tap("GenericPopup/btnOk");
    // Held in an optional so that reset() can end the move in the middle of the test. If the test
    // leaves early, the destructor does the same.
    std::optional<MovedFolder> moved(
        std::in_place, Folder::Application, folderPath(Folder::Application) + "/nowhere");
    open();
    EXPECT_TRUE(player.waitUntil([this] { return player.has("GenericPopup"); })) << "without its pictures";
    // A shop that can't load must not stay registered behind the message, or the next opening
    // would meet a half-open one.
    EXPECT_FALSE(isOpen());
    moved.reset();
    player.tap("GenericPopup/btnOk");

    open();
    tapText("Shops");
    EXPECT_TRUE(canSee("Snack Bar"));
    goBack();
    EXPECT_FALSE(canSee("Snack Bar"));
    EXPECT_TRUE(canSee("Shops"));

    // A category with as many cards as the last one begins with its first page, too.
    const auto categories = core()->proxy<ShopProxy>()->getShopByDatasetName("shop")->categories;
    // The name has to be one of the categories, because the result of the search is used directly.
    const auto named = [&](const QString& name) {
        return *std::ranges::find(*categories, name, [](const auto& category) { return category->name; });
    };
    // Both categories now share one list, so a page position kept from the first would also fit
    // the second. "Rose Arch" lies on a later page and must be out of sight when "Shops" opens.
    named("Shops")->items = named("Decor & Events")->items;
    tapText("Decor & Events");
    player.drag(QPointF(1100, 400), QPointF(400, 400));
    player.wait(1100);
    EXPECT_TRUE(canSee("Rose Arch"));
    goBack();
    tapText("Shops");
    EXPECT_FALSE(canSee("Rose Arch"));
    goBack();

    // The help lies over the shop while that turns to its packages.
    core()->send(FAQDefines::INFO_FAQ_POPUP_REQUESTED);
    player.wait(500);
    EXPECT_TRUE(player.has("HelpFAQPopup"));
    core()->send(PaymentDefines::INFO_PRODUCT_ITEM_IS_PENDING_CHANGED);
    // The first back key closes just the help, and the shop beneath it has turned to the packages
    // meanwhile. The second one leads from there to the categories.
    goBack();
    EXPECT_FALSE(player.has("HelpFAQPopup"));
    EXPECT_TRUE(canSee("2500"));
    goBack();
    EXPECT_TRUE(canSee("Shops"));

    // Opened this way, the packages have the categories behind them and it takes two back keys to
    // leave. With TAB_PAYMENT further down, one is enough.
    open(true); // as a question about missing money does
    EXPECT_TRUE(canSee("2500"));
    goBack();
    EXPECT_TRUE(canSee("Shops"));
    goBack();
    EXPECT_FALSE(isOpen());

    open(ShopDefines::TAB_PAYMENT);
    EXPECT_TRUE(canSee("2500"));
    goBack();
    EXPECT_FALSE(isOpen()) << "there was no category page before it";
}
