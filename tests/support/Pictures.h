#pragma once

#include "runtime/display/Node.h"
#include "runtime/display/Painting.h"

/// Small pictures as texts, one letter a pixel: r, g, b, w (white), . (black), ? (anything else), with "/"
/// between the rows.
namespace pictures {

struct Letter {
    char letter;
    QRgb color;
};
inline constexpr Letter LETTERS[] = { { 'r', 0xFFFF0000 }, { 'g', 0xFF00FF00 }, { 'b', 0xFF0000FF },
    { 'w', 0xFFFFFFFF }, { '.', 0xFF000000 } };

inline std::string letters(const QImage& image)
{
    const auto isNear = [](QRgb a, QRgb b) {
        return std::abs(qRed(a) - qRed(b)) + std::abs(qGreen(a) - qGreen(b)) + std::abs(qBlue(a) - qBlue(b))
            < 12;
    };
    std::string text;
    for (int y = 0; y < image.height(); ++y) {
        text += y > 0 ? "/" : "";
        for (int x = 0; x < image.width(); ++x) {
            const auto known = std::ranges::find_if(
                LETTERS, [&](const Letter& l) { return isNear(l.color, image.pixel(x, y)); });
            text += known == std::end(LETTERS) ? '?' : known->letter;
        }
    }
    return text;
}

/// Letters that aren't known, such as a blank, are transparent.
inline QImage fromLetters(const QString& text)
{
    const QStringList rows = text.split('/');
    QImage image(int(rows.first().size()), int(rows.size()), QImage::Format_ARGB32);
    image.fill(Qt::transparent);
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            for (const Letter& l : LETTERS)
                if (rows[y][x] == QChar(l.letter))
                    image.setPixel(x, y, l.color);
    return image;
}

/// A node as it is seen on black.
inline QImage painted(const Ref<Node>& node, QSize size) { return paintToImage(*node, size, Qt::black); }

} // namespace pictures
