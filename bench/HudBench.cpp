/*
 * Holds a panning stadium with the HUD against one without, and a HUD with 200 flying coins
 * against one with none. Both figures go through drawPanning, which pans, moves the clock on by a
 * frame and paints. They take 15 measurements each instead of the usual five.
 */
#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/gui/view/ui/RewardUis.h"

namespace {

/// A frame while panning, with the HUD or without it.
void drawPanning(bool withHud)
{
    Stadium& stadium = Stadium::get();
    stadium.pan();
    Clock::get().advance(Stadium::FRAME);
    // The clock runs for the whole game on both sides, so the figure tells what painting the HUD
    // adds.
    const Stage& tree = withHud ? Application::get().stage() : stadium.scene();
    stadium.draw([&](QPainter& painter) { tree.paint(painter, {}, 1); });
}

const Figure hud(
    "the HUD over a panning stadium", 1.3, [] { drawPanning(true); }, [] { drawPanning(false); }, 15);

/// Two hundred coins that drop all over the screen, again and again.
struct Coins {
    Coins()
    {
        Stadium::get(); // with its layer
        gpu::Layer::current()->root()->add(container);
        for (int i = 0; i < 200; ++i) {
            views.push_back(make<RewardUi>(make<RewardIconRenderer>()));
            container->add(views.back()->displayObject());
        }
    }
    void drop()
    {
        // Drops the coins on calls 0, 30, 60 and so on.
        if (frames++ % 30 > 0)
            return;
        const auto coin = make<SingleRewardVo>();
        coin->type = RewardProxy::TYPE_STANDARDMONEY;
        // Twenty in a row and ten rows: the first at (40, 40), the last at (1275, 535).
        for (int i = 0; i < int(views.size()); ++i)
            views[i]->spawn({ .anchor = QPointF(40 + i % 20 * 65, 40 + i / 20 * 55), .reward = coin });
    }

    const Ref<gpu::Sprite> container = make<gpu::Sprite>();
    std::vector<Ref<RewardUi>> views;
    int frames = 0;
};

void drawCoins(bool areThere)
{
    static auto& coins = *new Coins;
    coins.container->setVisible(areThere);
    if (areThere)
        coins.drop();
    drawPanning(true);
}

const Figure rewards(
    "200 rewards that fly at once", 1.7, [] { drawCoins(true); }, [] { drawCoins(false); }, 15);

} // namespace
