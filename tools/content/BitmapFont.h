#pragma once

#include <QByteArray>
#include <QImage>
#include <QString>

/// White letters on one page, and the XML description that tells where each lies and how they stand together.
struct BitmapFont {
    QImage page;
    QByteArray description;
};

/// Draws the letters of a font file. `face` is the name under which the game will know the font, `pageFile`
/// that of the page's file.
BitmapFont makeBitmapFont(
    const QString& fontFile, int pixelSize, const QString& face, const QString& pageFile);
