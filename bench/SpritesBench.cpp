/*
 * Paints 1,500 small moving images through the display tree and pairs that with the same drawImage
 * calls made by hand. Both sides take their pictures from one atlas, and their positions from
 * place(), which depends only on the sprite and the frame number. Each side has its own Canvas and
 * thus its own frame count, so both go through the same positions.
 */
#include "bench/Figure.h"
#include "runtime/display/Stage.h"
#include "runtime/gpu/Image.h"

#include <QPainter>
#include <QRadialGradient>

namespace {

constexpr int COUNT = 1'500;
constexpr int TILE = 64;
constexpr double SCALE = 0.75;

/// 16 x 8 soft balls, as an atlas holds them.
const QImage& atlas()
{
    static const QImage pictures = [] {
        QImage image(16 * TILE, 8 * TILE, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        QPainter painter(&image);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        for (int i = 0; i < 128; ++i) {
            // 16 tiles to a row: number 17 lies in column 1 of row 1, at (64, 64).
            const QRect tile(i % 16 * TILE, i / 16 * TILE, TILE, TILE);
            QRadialGradient ball(tile.center(), TILE / 2.0);
            ball.setColorAt(0, QColor::fromHsv(i * 2, 120, 255));
            ball.setColorAt(1, QColor::fromHsv(i * 2, 255, 160));
            painter.setBrush(ball);
            // Leaves a transparent rim of two pixels, so that smooth scaling doesn't mix in a
            // neighbouring ball.
            painter.drawEllipse(tile.adjusted(2, 2, -2, -2));
        }
        return image;
    }();
    return pictures;
}

// The tiles repeat after 128 sprites: number 130 takes column 2 of row 0 again.
QRectF region(int sprite) { return QRectF(sprite % 16 * TILE, sprite / 16 % 8 * TILE, TILE, TILE); }

QPointF place(int sprite, int frame)
{
    // Sprite 40 at frame 0 has x = 1492, which wraps to 192, and y = 476. As an image is 64 * 0.75
    // = 48 pixels wide and high, the limits of 1300 and 700 keep it within the canvas.
    return { std::fmod(sprite * 37.3 + frame * 1.7, 1'300), std::fmod(sprite * 11.9 + frame * 0.9, 700) };
}

/// Where a frame is painted, with the hints of the program's window.
class Canvas {
public:
    template <class F> void frame(F draw)
    {
        m_image.fill(Qt::black);
        QPainter painter(&m_image);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        draw(painter, ++m_frame);
    }

private:
    QImage m_image { 1366, 768, QImage::Format_ARGB32_Premultiplied };
    int m_frame = 0;
};

struct Sprites {
    Ref<Stage> stage = make<Stage>();
    std::vector<Ref<gpu::Image>> images;

    Sprites()
    {
        const auto box = make<Container>();
        stage->add(box);
        const auto whole = make<gpu::Texture>(atlas());
        for (int i = 0; i < COUNT; ++i) {
            // Each image has a texture of its own, cut as a part from the one whole atlas.
            images.push_back(
                make<gpu::Image>(make<gpu::Texture>(*whole, gpu::Texture::Part { region(i), {} })));
            images.back()->setScale(SCALE);
            box->add(images.back());
        }
    }
};

const Figure movingImages(
    "a frame of 1,500 moving images", 1.25,
    [] {
        static Canvas canvas;
        static const Sprites sprites;
        canvas.frame([](QPainter& painter, int frame) {
            for (int i = 0; i < COUNT; ++i)
                sprites.images[i]->setPosition(place(i, frame).x(), place(i, frame).y());
            sprites.stage->paint(painter, {}, 1);
        });
    },
    [] {
        static Canvas canvas;
        canvas.frame([](QPainter& painter, int frame) {
            for (int i = 0; i < COUNT; ++i)
                painter.drawImage(QRectF(place(i, frame), QSizeF(TILE, TILE) * SCALE), atlas(), region(i));
        });
    });

} // namespace
