#include "bench/Figure.h"
#include "runtime/display/Bitmap.h"
#include "runtime/display/Painting.h"
#include "runtime/display/Sprite.h"
#include "runtime/display/Stage.h"
#include "runtime/text/TextField.h"

namespace {

constexpr QSize WINDOW(1366, 768);

/// A screen full of rows as a list has them: 250 boxes, each with a picture, a panel and a text.
Ref<Stage> screen()
{
    const auto stage = make<Stage>();
    stage->resize(WINDOW);
    const auto icon = make<BitmapData>(28, 28);
    const auto ball = make<Sprite>();
    ball->canvas().fill(0xFFFFFF).line(1, 0x333333).ellipse({ 1, 1, 26, 26 });
    icon->draw(*ball);
    for (int i = 0; i < 250; ++i) {
        const auto row = make<Container>();
        row->setPosition(i % 10 * 136, i / 10 * 30);
        const auto panel = make<Sprite>();
        panel->canvas().fill(0x24476B).roundedRectangle({ 0, 0, 130, 28 }, 6, 6);
        const auto text = make<TextField>();
        text->setText(QString("Player %1").arg(i));
        text->setX(34);
        row->add(panel);
        row->add(make<Bitmap>(icon));
        row->add(text);
        stage->add(row);
    }
    return stage;
}

void paintFrame(const Stage& stage)
{
    static QImage window(WINDOW, QImage::Format_RGB32);
    QPainter painter(&window);
    painter.setRenderHints(SMOOTH);
    stage.paint(painter, {}, 1);
}

// Painted all the same: the tree below it may have changed.
const Figure unchangedTree(
    "frame with 1,000 unchanged nodes", 0.1,
    [] {
        static const auto stage = screen();
        paintFrame(*stage);
    },
    [] { paintFrame(*screen()); });

} // namespace
