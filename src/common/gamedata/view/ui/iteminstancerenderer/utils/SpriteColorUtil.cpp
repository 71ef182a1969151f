/*
 * Paints the marked pictures of an atlas in the clubs' colours, straight in its pixels. The
 * setters only store a matrix, and loadSprites passes processColor to the loader, so the colours
 * that count are those known when an atlas is processed. Without a club colour the pixels stay
 * untouched, even if the opponent's is known.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/utils/SpriteColorUtil.h"

#include "modules/main/MainDefines.h"
#include "ui/utils/Colors.h"

#include <QStringBuilder>

#include <set>

namespace {

std::optional<ColorMatrix> club, opponent; // none before the first colour is known

/// Pictures that look the same share a place in the atlas, which is painted once.
void paint(QImage& pixels, const std::vector<Ref<Dict>>& pictures, const ColorMatrix& color)
{
    std::set<std::pair<int, int>> done;
    for (const auto& picture : pictures) {
        const QRect part = QRect(picture->get<int>("x"), picture->get<int>("y"), picture->get<int>("w"),
                               picture->get<int>("h"))
            & pixels.rect();
        // Skips what lies outside the image and places already painted, because a second pass
        // would tint the tinted result.
        if (part.isEmpty() || !done.emplace(part.x(), part.y()).second)
            continue;
        // A view into the same memory, not a copy, so the filter writes into the atlas itself. The
        // offset needs 4 bytes a pixel, and the whole image's line length leads from row to row.
        QImage window(pixels.scanLine(part.y()) + part.x() * 4, part.width(), part.height(),
            pixels.bytesPerLine(), pixels.format());
        ColorMatrixFilter(color).apply(window, 1);
    }
}

std::vector<Ref<Dict>> picturesWith(const Value& atlas, const QString& mark)
{
    auto pictures = elements<Dict>(readMember(atlas, "subtextures"));
    // The mark has to follow at least one character: "p_color90_7.png" stays, while a name that
    // begins with "_color" is dropped.
    std::erase_if(
        pictures, [&](const auto& picture) { return picture->template get<QString>("n").indexOf(mark) < 1; });
    return pictures;
}

} // namespace

void SpriteColorUtil::setColor(uint32_t color) { club = tintMatrix(color); }
void SpriteColorUtil::setOpponentColor(uint32_t color) { opponent = tintMatrix(color); }

void SpriteColorUtil::processColor(QImage& pixels, const Value& atlas)
{
    if (!club)
        return;
    const auto inClubColor = picturesWith(atlas, "_color");
    if (inClubColor.empty())
        return;
    paint(pixels, inClubColor, *club);
    if (opponent)
        paint(pixels, picturesWith(atlas, "_opponent"), *opponent);
}

void SpriteColorUtil::loadSprites(const Ref<IsoEngineTextureAtlasLoader>& loader, const QString& folder,
    const Ref<IAssetListener>& listener)
{
    const QString atlas = "static/images/items/" % folder % "/sprites";
    loader->loadTextureAtlas(
        atlas % ".json", atlas % ".png", listener,
        [](QImage& pixels, const Value& atlas) { processColor(pixels, atlas); },
        !MainDefines::LOW_MEMORY_FAMILY_ACTIVE);
}
