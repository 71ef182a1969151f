/*
 * Measures the shop in the running game: how long it takes to open with a full inventory, and how
 * long a frame takes while its pages are dragged. game() prepares the stock and heldPages() builds
 * on it by opening the shop and pressing a finger down; each does so once. Opening is paired with
 * a message popup, dragging with drawing the recorded pictures of the same screen.
 */
#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/shop/ShopDefines.h"
#include "modules/shop/model/InventoryProxy.h"
#include "runtime/input/Input.h"

namespace {

constexpr int ITEMS = 200;

/// The running game, with so many kinds of items in stock and the shop's pictures loaded.
Stadium& game()
{
    static Stadium& stadium = [&]() -> Stadium& {
        Stadium& stadium = Stadium::get();
        const auto records = make<List<>>();
        // 200 entries with counts from 1 to 200, whose ids alternate between two items.
        for (int i = 0; i < ITEMS; ++i)
            records->add(make<Dict>(std::initializer_list<Dict::Entry> {
                { "item_id", i % 2 ? "tree" : "snack_bar" }, { "count", i + 1 } }));
        stadium.core()->proxy<InventoryProxy>()->setInventory(records);
        // Opened once and left for three seconds, so that loading doesn't fall into the measured
        // runs.
        stadium.core()->send(ShopDefines::INFO_SHOP_REQUIRED, ShopDefines::TAB_INVENTORY);
        stadium.player.wait(3000);
        stadium.core()->send(ShopDefines::INFO_SHOP_RELEASED);
        return stadium;
    }();
    return stadium;
}

void paint(Stadium& stadium)
{
    Clock::get().advance(Stadium::FRAME);
    stadium.draw([](QPainter& painter) { Application::get().stage().paint(painter, {}, 1); });
}

void openAndClose(const char* open, const Value& body, const char* close)
{
    Stadium& stadium = game();
    stadium.core()->send(open, body);
    paint(stadium);
    // Closes again after the one frame, so that the next run opens from the same state.
    stadium.core()->send(close);
}

const Figure opening(
    "the shop with 200 items opens, against a message", 4,
    [] {
        openAndClose(
            ShopDefines::INFO_SHOP_REQUIRED, ShopDefines::TAB_INVENTORY, ShopDefines::INFO_SHOP_RELEASED);
    },
    [] {
        const auto message = make<InfoPopupVo>();
        message->message = "Hello";
        openAndClose(PopupDefines::INFO_MESSAGE_OCCURED, message, PopupDefines::INFO_MESSAGE_CONCLUDED);
    });

/// The shop is open, and a finger holds its first page.
Stadium& heldPages()
{
    static Stadium& stadium = []() -> Stadium& {
        Stadium& stadium = game();
        stadium.core()->send(ShopDefines::INFO_SHOP_REQUIRED, ShopDefines::TAB_INVENTORY);
        stadium.player.wait(1000);
        Application::get().input().press({ 1000, 300 });
        return stadium;
    }();
    return stadium;
}

void dragPages()
{
    static int frame = 0;
    ++frame;
    Stadium& stadium = heldPages();
    // The finger swings between x = 600 and 1000 by 5 pixels a frame: frame 80 is at 1000, frame
    // 160 at 600.
    Application::get().input().move(QPointF(1000 - 5 * std::abs(frame % 160 - 80), 300));
    paint(stadium);
}

void drawPictures()
{
    // Recorded once, so later runs draw the same list without asking the stage.
    static const auto pictures = heldPages().pictures();
    heldPages().drawPictures(pictures);
}

const Figure dragging("a frame of the shop's moving pages", 1.3, &dragPages, &drawPictures);

} // namespace
