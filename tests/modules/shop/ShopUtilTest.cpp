/*
 * Checks the order and the limits of what the shop offers, and a list of cards that is turned by
 * finger. The first part needs no stage: ShopUtil gets its knowledge through the functions in
 * rules(), which answer for one made-up player. The second part lays a list on a GPU layer at half
 * size and drives it with touches. What the list says about its pages arrives through a signal and
 * is kept as a text of arrows.
 */
#include "modules/shop/view/ShopUtil.h"
#include "modules/shop/view/GpuShopListUi.h"
#include "runtime/app/Driver.h"
#include "runtime/gpu/Layer.h"
#include "runtime/gpu/Quad.h"
#include "runtime/time/Clock.h"
#include "ui/components/layout/Grids.h"
#include "ui/gpu/TabGesture.h"

#include <gtest/gtest.h>

namespace {

Ref<GameItemVO> item(
    const QString& name, int price, int fans = 0, int level = 0, const QStringList& tags = {})
{
    const auto item = make<GameItemVO>();
    item->name = name;
    item->fans = fans;
    item->tags = tags;
    item->staticPurchaseRequirements->standardMoney = price;
    item->staticPurchaseRequirements->level = level;
    return item;
}

/// For a player of level 3 without money, with two of everything: one on the grounds, one in stock.
ShopRules rules(int most = 0)
{
    return {
        .getMissingItemRequirements =
            [](const Ref<GameItemVO>& item) {
                const auto missing = make<RequirementVo>();
                missing->level = std::max(0, item->staticPurchaseRequirements->level - 3);
                missing->standardMoney = item->staticPurchaseRequirements->standardMoney;
                return missing;
            },
        .getItemCategoryLimitations =
            [most](const Ref<GameItemVO>&) {
                const auto status = make<ItemCategoryLimitStatusVo>();
                status->category = make<ItemCategoryVo>();
                status->category->maxAmountOfThisItem = most;
                status->currentAmountOfThisItem = 1;
                return status;
            },
        .getItemInventoryInformations =
            [](const Ref<GameItemVO>&) {
                const auto stock = make<ItemInventoryInfoVo>();
                stock->currentCount = 1;
                return stock;
            },
        .isGroundPurchaseable = [](const Ref<GameItemVO>& item) { return item->name == "next"; },
    };
}

/// A list of so many cards, one of which tells that it was tapped.
struct PagesTest : testing::Test {
    struct Card : AbstractRenderer {
        explicit Card(int* taps)
            : AbstractRenderer(make<gpu::Quad>(480, 666))
            , gesture(make<TabGesture>(displayObject()))
        {
            gesture->tabSignal.add([taps](const Ref<Node>&) { ++*taps; });
        }
        // Kept by the card, so that the gesture lives as long as the node it listens to.
        Ref<TabGesture> gesture;
    };

    PagesTest()
    {
        Clock::get().advance(1);
        // Added before the list exists, so that nothing it says about its pages is missed.
        paging.add(
            [this](bool next, bool previous) { pages = QString(previous ? "<" : "") + (next ? ">" : ""); });
        // The window fits 4 by 2 cards exactly: 4 * 480 + 3 * 15 = 1965 and 2 * 666 + 15 = 1347. A
        // page is therefore 8 cards.
        list = make<GpuShopListUi>(
            view, [this] { return make<Card>(&taps); },
            make<VGridLayout>(2, QPointF(480, 666), QPointF(15, 15)),
            GpuShopListUi::Window { .size = { 1965, 1347 }, .pageGap = 15 }, paging);
        // At half size one pixel of the finger is two units of the list, which the drags below
        // depend on.
        view->setScale(0.5);
        layer->root()->add(view);
    }
    ~PagesTest() override { layer->dispose(); }
    void show(int cards)
    {
        const auto items = make<List<>>();
        for (int i = 0; i < cards; ++i)
            items->add(i);
        list->setData(items);
    }
    // Counts the visible cards only, as the container may hold more than the page needs.
    int filled() const
    {
        int count = 0;
        for (const auto& child : view->childAt(1).as<Container>()->children())
            count += child->visible();
        return count;
    }

    Driver player { Application::get() };
    Ref<gpu::Layer> layer = make<gpu::Layer>(Application::get(), Class::of<gpu::Sprite>());
    Ref<gpu::Sprite> view = make<gpu::Sprite>();
    PagingSignal paging;
    Ref<GpuShopListUi> list;
    QString pages;
    int taps = 0;
};

} // namespace

TEST(ShopUtil, putsWhatBringsFansFirstAndLockedItemsLast)
{
    const auto shop = make<ShopUtil>(rules());
    QStringList names;
    for (const auto& sorted : shop->sortItems({ item("academy", 10, 80, 6), item("villa", 900),
             item("gate", 20, 0, 4), item("path", 20, 0, 0, { "road" }), item("palace", 5000),
             item("statue", 90, 75), item("alley", 30, 0, 0, { "road" }), item("tree", 900, 2) }))
        names << sorted->name;
    // Four groups follow each other: items with fans, roads, the rest, and locked ones. Inside a
    // group the dearer goes first, so tree (900, 2 fans) precedes statue (90, 75 fans). The 80
    // fans of the locked academy don't help it.
    EXPECT_EQ(names.join(" "), "tree statue alley path palace villa gate academy");
}

TEST(ShopUtil, hidesWhatThePlayerCanHaveNoMoreOf)
{
    // The player has two in all, one placed and one stored. A limit of 3 leaves room and a limit
    // of 2 doesn't.
    EXPECT_TRUE(make<ShopUtil>(rules(3))->checkLimitationsByItem(item("tree", 1)));
    EXPECT_FALSE(make<ShopUtil>(rules(2))->checkLimitationsByItem(item("tree", 1)));
    // For ground the rule about the next piece decides: "next" is offered although its limit of 2
    // is reached.
    EXPECT_TRUE(make<ShopUtil>(rules(2))->checkLimitationsByItem(item("next", 1, 0, 0, { "ground" })));
    EXPECT_FALSE(make<ShopUtil>(rules(0))->checkLimitationsByItem(item("later", 1, 0, 0, { "ground" })));
}

TEST_F(PagesTest, aFingerTurnsOnePageAndTapsNothing)
{
    // 17 cards make pages of 8, 8 and 1. The middle page is at 0.5 of the way, with arrows to both
    // sides.
    show(17);
    EXPECT_EQ(pages, ">");
    EXPECT_EQ(filled(), 8);
    player.drag(QPointF(800, 200), QPointF(300, 200));
    player.wait(1100);
    EXPECT_EQ(pages, "<>");
    EXPECT_EQ(list->scrollPosition().x(), 0.5);
    player.drag(QPointF(800, 200), QPointF(300, 200));
    player.wait(1100);
    EXPECT_EQ(pages, "<");
    EXPECT_EQ(filled(), 1);
    EXPECT_EQ(taps, 0);

    player.tap(QPointF(100, 100));
    EXPECT_EQ(taps, 1);
    // 22 pixels are 44 units at half size, so the list already takes the finger and the card must
    // not count a tap.
    player.drag(
        QPointF(100, 100), QPointF(122, 100)); // more than the list's 40 units, less than a tap's 25 pixels
    EXPECT_EQ(taps, 1);
    // Exactly one full page, which needs no arrow. The list stood on its third page before and has
    // to give that up.
    show(8);
    EXPECT_EQ(pages, "");
}
