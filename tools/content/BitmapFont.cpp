/*
 * Turns a font file into a page of white letters and the XML that describes it. The letters'
 * shapes and measures are gathered first, then painted, and their places go into the description
 * last. This order matters: painting writes each letter's place back into the shared list and
 * settles the page's size, and the description needs both. A failure is thrown as an exception
 * that names the cause.
 */
#include "BitmapFont.h"

#include "Atlas.h"

#include <QPainter>
#include <QPainterPath>
#include <QRawFont>
#include <QXmlStreamWriter>
#include <QtEndian>

#include <cmath>
#include <stdexcept>

namespace {

// The most pixels the page may have each way; the packing gives up beyond it.
constexpr int PAGE_LIMIT = 2048;
// Added to a box's width and height for the packing alone, so neighbours stay two pixels apart and
// smooth scaling doesn't pick up the edge of the next letter. The description gives the sizes
// without it.
constexpr int SPACING = 2;

struct Letter {
    QChar character;
    quint32 glyph;
    QPainterPath shape;
    QRect box; // around the shape; (0, 0) is the letter's place on the base line
    double advance;
    QPoint place; // of the box on the page
};

/// What German, English, Spanish and French need, and the names of players from all over Europe.
QString characters()
{
    QString all;
    // The range runs through Latin Extended-A. isPrint drops the control characters in it, such as
    // 0x7F to 0x9F, but keeps the space.
    for (char16_t character = 0x20; character < 0x180; ++character)
        if (QChar(character).isPrint())
            all += QChar(character);
    return all + QStringLiteral(u"–—‘’‚“”„•…‹›€™−");
}

std::vector<Letter> lettersOf(const QRawFont& font)
{
    std::vector<Letter> letters;
    for (const QChar character : characters()) {
        // Glyph 0 stands for a character that the font lacks. Such a character is left out, so it
        // gets no entry in the description either.
        const quint32 glyph = font.glyphIndexesForString(character).value(0);
        if (!glyph)
            continue;
        const QPainterPath shape = font.pathForGlyph(glyph);
        // Rounds outwards, so that the soft edges of the shape stay inside: from 0.6 to 5.2
        // becomes 0 to 6. A space has no outline and gets an empty box, but it stays in the list
        // for its advance.
        const QRect box = shape.isEmpty() ? QRect(0, 0, 0, 0) : shape.boundingRect().toAlignedRect();
        letters.push_back(
            { character, glyph, shape, box, font.advancesForGlyphIndexes({ glyph }).value(0).x(), {} });
    }
    return letters;
}

QImage paintPage(std::vector<Letter>& letters)
{
    std::vector<QSize> boxes;
    for (const Letter& letter : letters)
        boxes.push_back(letter.box.size() + QSize(SPACING, SPACING));
    // The places come in the order of the boxes, so one index serves both lists.
    const std::vector<QPoint> places = pack(boxes, PAGE_LIMIT);
    if (places.empty())
        throw std::runtime_error("the letters don't fit on one page: choose a smaller size");

    // The area grows around the boxes without their spacing, so no room is kept for it at the
    // right and lower edges.
    QRect area;
    for (size_t i = 0; i < letters.size(); ++i) {
        if (letters[i].box.isEmpty())
            continue; // a blank
        letters[i].place = places[i];
        area |= QRect(places[i], letters[i].box.size());
    }
    QImage page(area.size(), QImage::Format_ARGB32_Premultiplied);
    page.fill(Qt::transparent);
    QPainter painter(&page);
    painter.setRenderHint(QPainter::Antialiasing);
    // Moves the box's corner, not the base line, to the place: a box that begins at (1, -20) and
    // belongs at (50, 30) shifts its shape by (49, 50).
    for (const Letter& letter : letters)
        painter.fillPath(letter.shape.translated(letter.place - letter.box.topLeft()), Qt::white);
    return page;
}

/// One XML element with whole numbers as its attributes.
void write(
    QXmlStreamWriter& xml, const char* element, std::initializer_list<std::pair<const char*, int>> numbers)
{
    // The element stays open for more attributes until the next one is written. Callers use this
    // to add a text attribute such as "face" right after the numbers.
    xml.writeEmptyElement(element);
    for (const auto& [name, number] : numbers)
        xml.writeAttribute(name, QString::number(number));
}

void writeKernings(QXmlStreamWriter& xml, const QRawFont& font, const std::vector<Letter>& letters)
{
    for (const Letter& first : letters) {
        // All pairs with this letter in one go: it stands before each of the others.
        QList<quint32> row;
        for (const Letter& second : letters)
            row << first.glyph << second.glyph;
        // Each pair takes two entries, so entry 2 * i is the advance of the first letter when
        // letter i follows. What differs from its plain advance is the kerning: 8.4 instead of 10
        // is -1.6, rounded to -2 and written; -1.4 becomes -1 and is dropped.
        const QList<QPointF> advances = font.advancesForGlyphIndexes(row, QRawFont::KernedAdvances);
        for (size_t i = 0; i < letters.size(); ++i) {
            const int amount = qRound(advances[qsizetype(2 * i)].x() - first.advance);
            if (std::abs(amount) > 1) // a hundredth of the size isn't seen, but there are thousands of them
                write(xml, "kerning",
                    { { "first", first.character.unicode() }, { "second", letters[i].character.unicode() },
                        { "amount", amount } });
        }
    }
}

} // namespace

BitmapFont makeBitmapFont(
    const QString& fontFile, int pixelSize, const QString& face, const QString& pageFile)
{
    const QRawFont font(fontFile, pixelSize, QFont::PreferNoHinting);
    if (!font.isValid())
        throw std::runtime_error((fontFile + " isn't a font that can be read").toStdString());
    std::vector<Letter> letters = lettersOf(font);
    const QImage page = paintPage(letters);

    // The measures that leave room for the accents of capitals.
    const QByteArray header = font.fontTable("hhea");
    // Reads a signed big-endian number of font units and turns it into pixels, rounded up. With
    // 1000 units to the em and size 40, 950 gives 38 and -230 gives 10; the sign goes because
    // depths below the base line are stored as negative. Place 4 holds the ascent, place 6 the
    // descent.
    const auto measure = [&](int place) {
        return int(std::ceil(
            std::abs(qFromBigEndian<qint16>(header.constData() + place)) * pixelSize / font.unitsPerEm()));
    };
    const int ascent = measure(4);

    QByteArray description;
    QXmlStreamWriter xml(&description);
    xml.setAutoFormatting(true);
    xml.writeStartDocument();
    xml.writeStartElement("font");
    write(xml, "info", { { "size", pixelSize }, { "unicode", 1 }, { "smooth", 1 } });
    xml.writeAttribute("face", face);
    write(xml, "common",
        { { "lineHeight", ascent + measure(6) }, { "base", ascent }, { "scaleW", page.width() },
            { "scaleH", page.height() }, { "pages", 1 } });
    xml.writeStartElement("pages");
    write(xml, "page", { { "id", 0 } });
    xml.writeAttribute("file", pageFile);
    xml.writeEndElement();
    xml.writeStartElement("chars");
    xml.writeAttribute("count", QString::number(letters.size()));
    // Box positions count from the base line, with negative values above it, while yoffset counts
    // from the top of the line. With an ascent of 38, a box that begins at -30 gets yoffset 8.
    for (const Letter& letter : letters)
        write(xml, "char",
            { { "id", letter.character.unicode() }, { "x", letter.place.x() }, { "y", letter.place.y() },
                { "width", letter.box.width() }, { "height", letter.box.height() },
                { "xoffset", letter.box.x() }, { "yoffset", ascent + letter.box.y() },
                { "xadvance", qRound(letter.advance) }, { "page", 0 } });
    xml.writeEndElement();
    xml.writeStartElement("kernings");
    writeKernings(xml, font, letters);
    // Also closes "kernings" and "font", which are still open here.
    xml.writeEndDocument();
    return { page, description };
}
