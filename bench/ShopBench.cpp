#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/shop/ShopDefines.h"
#include "modules/shop/model/InventoryProxy.h"
#include "runtime/gpu/Image.h"
#include "runtime/input/Input.h"

namespace {

constexpr int ITEMS = 200;

/// The running game, with so many kinds of items in stock and the shop's pictures loaded.
Stadium& game()
{
    static Stadium& stadium = [&]() -> Stadium& {
        Stadium& stadium = Stadium::get();
        const auto records = make<List<>>();
        for (int i = 0; i < ITEMS; ++i)
            records->add(make<Dict>(std::initializer_list<Dict::Entry> {
                { "item_id", i % 2 ? "tree" : "snack_bar" }, { "count", i + 1 } }));
        stadium.core()->proxy<InventoryProxy>()->setInventory(records);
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

/// A finger moves the shop's pages to and fro.
void dragPages()
{
    static int frame = 0;
    Stadium& stadium = game();
    Input& input = Application::get().input();
    if (frame == 0) {
        stadium.core()->send(ShopDefines::INFO_SHOP_REQUIRED, ShopDefines::TAB_INVENTORY);
        stadium.player.wait(1000);
        input.press({ 1000, 300 });
    }
    ++frame;
    input.move(QPointF(1000 - 5 * std::abs(frame % 160 - 80), 300));
    paint(stadium);
}

/// As many pictures as the shop has cards, each as large as a card.
void dragImages()
{
    static const auto images = [] {
        const auto view = make<gpu::Sprite>();
        QImage card(240, 333, QImage::Format_ARGB32_Premultiplied);
        card.fill(0xFF3A8FD9);
        const auto texture = make<gpu::Texture>(card);
        for (int i = 0; i < ITEMS; ++i) {
            const auto image = make<gpu::Image>(texture);
            image->setPosition(i / 2 * 247.5, 75 + i % 2 * 340.5);
            view->add(image);
        }
        return view;
    }();
    static int frame = 0;
    ++frame;
    images->setX(191 - 5 * std::abs(frame % 160 - 80));
    for (const auto& image : images->children()) {
        const double x = image->x() + images->x();
        image->setVisible(x > -50 && x < 1174);
    }
    game().draw([](QPainter& painter) { images->paint(painter, {}, 1); });
}

const Figure dragging(
    "a frame of the shop's moving pages, against bare pictures", 1.3, &dragPages, &dragImages);

} // namespace
