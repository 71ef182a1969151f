/*
 * Measures a frame of the panning stadium against the bare drawing of its images. The bare part
 * pans as well, then skips those images whose shifted place misses the screen.
 */
#include "bench/Figure.h"
#include "bench/Stadium.h"

namespace {

const Figure panning(
    "a frame of a full stadium while panning", 1.3,
    [] {
        Stadium& stadium = Stadium::get();
        stadium.pan();
        stadium.paint();
    },
    [] {
        Stadium& stadium = Stadium::get();
        const QPointF way = stadium.pan();
        stadium.draw([&](QPainter& painter) {
            for (const auto& [place, image, source] : stadium.draws.list)
                if (const QRectF seen = place.translated(-way); seen.intersects(QRectF({}, Stadium::SCREEN)))
                    painter.drawImage(seen, image, source);
        });
    });

} // namespace
