#include "runtime/gpu/BitmapFont.h"

#include <QPainter>
#include <QXmlStreamReader>

namespace gpu {

namespace {

    constexpr int MOST_LEVELS = 4;

    std::map<QString, Ref<BitmapFont>>& knownFonts()
    {
        static auto& fonts = *new std::map<QString, Ref<BitmapFont>>;
        return fonts;
    }

    /// The attributes of the element that the reader stands on, with errors that say where it is.
    class Attributes {
    public:
        Attributes(const QXmlStreamReader& xml, const QString& file)
            : m_xml(xml)
            , m_file(file)
            , m_attributes(xml.attributes())
        {
        }

        QStringView text(const char* name) const
        {
            const QStringView text = m_attributes.value(QLatin1String(name));
            if (text.isNull())
                fail(QString("has no \"%1\"").arg(name));
            return text;
        }
        double number(const char* name, double least, double most) const
        {
            bool isNumber = false;
            const double number = text(name).toDouble(&isNumber);
            if (!isNumber || !(number >= least && number <= most))
                fail(QString("has no usable \"%1\"").arg(name));
            return number;
        }
        [[noreturn]] void fail(const QString& what) const
        {
            throw FormatError(QString("bitmap font %1, line %2: <%3> %4")
                                  .arg(m_file)
                                  .arg(m_xml.lineNumber())
                                  .arg(m_xml.name(), what));
        }

    private:
        const QXmlStreamReader& m_xml;
        const QString& m_file;
        const QXmlStreamAttributes m_attributes;
    };

    QSize shrunk(QSize size, int level)
    {
        const int divisor = 1 << level;
        return { (size.width() + divisor - 1) / divisor, (size.height() + divisor - 1) / divisor };
    }

    void multiply(QImage& picture, uint32_t color)
    {
        if ((color & 0xFFFFFF) == 0xFFFFFF)
            return;
        for (int y = 0; y < picture.height(); ++y) {
            auto* line = reinterpret_cast<QRgb*>(picture.scanLine(y));
            for (QRgb& pixel : std::span(line, picture.width()))
                pixel = qRgba(qRed(pixel) * qRed(color) / 255, qGreen(pixel) * qGreen(color) / 255,
                    qBlue(pixel) * qBlue(color) / 255, qAlpha(pixel));
        }
    }

} // namespace

BitmapFont::BitmapFont(const Ref<Texture>& page, const QByteArray& description, const QString& file)
    : m_page(page)
{
    read(description, file);
}

QString BitmapFont::registerFont(const Ref<BitmapFont>& font, const QString& name)
{
    const QString known = name.isEmpty() ? font->name() : name;
    knownFonts()[known] = font;
    return known;
}

Ref<BitmapFont> BitmapFont::named(const QString& name)
{
    const auto found = knownFonts().find(name);
    return found == knownFonts().end() ? Ref<BitmapFont>() : found->second;
}

void BitmapFont::read(const QByteArray& description, const QString& file)
{
    constexpr double LARGEST = 1 << 16;
    const QRect page = m_page->root().pixels().rect();
    QXmlStreamReader xml(description);
    while (!xml.atEnd()) {
        const auto token = xml.readNext();
        if (token == QXmlStreamReader::DTD)
            xml.raiseError("document types aren't taken");
        if (token != QXmlStreamReader::StartElement)
            continue;
        const Attributes attributes(xml, file);
        if (xml.name() == u"info") {
            m_name = attributes.text("face").toString();
            m_size = std::abs(attributes.number("size", -LARGEST, LARGEST)); // some tools write it negative
        } else if (xml.name() == u"common")
            m_lineHeight = attributes.number("lineHeight", 1, LARGEST);
        else if (xml.name() == u"char") {
            const auto pixels = [&](const char* name) { return int(attributes.number(name, 0, LARGEST)); };
            const QRect place(pixels("x"), pixels("y"), pixels("width"), pixels("height"));
            if (!place.isEmpty() && !page.contains(place))
                attributes.fail("lies outside the page");
            const auto distance
                = [&](const char* name) { return attributes.number(name, -LARGEST, LARGEST); };
            const int id = int(attributes.number("id", -1, 0x10FFFF)); // -1 stands for unknown letters
            if (id >= 0 && id <= 0xFFFF)
                m_letters[char16_t(id)]
                    = { place, { distance("xoffset"), distance("yoffset") }, distance("xadvance") };
        } else if (xml.name() == u"kerning") {
            const auto letter
                = [&](const char* name) { return char16_t(attributes.number(name, 0, LARGEST)); };
            m_kernings[{ letter("first"), letter("second") }]
                = attributes.number("amount", -LARGEST, LARGEST);
        }
    }
    if (xml.hasError())
        throw FormatError(
            QString("bitmap font %1, line %2: %3").arg(file).arg(xml.lineNumber()).arg(xml.errorString()));
    if (m_size < 1 || m_lineHeight < 1)
        throw FormatError(QString("bitmap font %1 tells no size").arg(file));
}

double BitmapFont::advance(QChar letter, QChar next) const
{
    const auto known = m_letters.find(letter.unicode());
    return known == m_letters.end() ? 0
                                    : known->advance + m_kernings.value({ letter.unicode(), next.unicode() });
}

std::vector<BitmapFont::Line> BitmapFont::lines(const QString& text, double width) const
{
    std::vector<Line> lines;
    for (const QString& paragraph : QString(text).replace("\r\n", "\n").replace('\r', '\n').split('\n')) {
        qsizetype start = 0;
        double reached = 0;
        double reachedAtBlank = 0;
        qsizetype blank = -1;
        for (qsizetype i = 0; i < paragraph.size(); ++i) {
            const QChar next = i + 1 < paragraph.size() ? paragraph[i + 1] : QChar();
            const double end = reached + advance(paragraph[i], next);
            if (paragraph[i] == ' ') {
                blank = i;
                reachedAtBlank = reached;
            } else if (end > width && i > start) {
                const bool atBlank = blank > start;
                lines.push_back({ paragraph.mid(start, (atBlank ? blank : i) - start),
                    atBlank ? reachedAtBlank : reached });
                start = atBlank ? blank + 1 : i;
                i = start - 1; // measured anew
                reached = 0;
                blank = -1;
                continue;
            }
            reached = end;
        }
        lines.push_back({ paragraph.mid(start), reached });
    }
    return lines;
}

void BitmapFont::draw(QPainter& painter, const QString& line, uint32_t color) const
{
    const double scale = std::sqrt(std::abs(painter.worldTransform().determinant()));
    const int level = scale > 0 ? std::clamp(int(std::floor(-std::log2(scale))), 0, MOST_LEVELS) : 0;
    const double shrink = 1 << level;
    const QImage letters = sheet(level, color);
    const Places& places = this->places(level);
    double x = 0;
    for (qsizetype i = 0; i < line.size(); ++i) {
        if (const auto letter = m_letters.find(line[i].unicode()); letter != m_letters.end()) {
            const QSizeF size = letter->place.size();
            painter.drawImage(QRectF(QPointF(x, 0) + letter->offset, size), letters,
                QRectF(places[line[i].unicode()], size / shrink));
        }
        x += advance(line[i], i + 1 < line.size() ? line[i + 1] : QChar());
    }
}

QImage BitmapFont::sheet(int level, uint32_t color) const
{
    SparePicture& known = m_sheets[{ level, color }];
    if (known.isKept())
        return known.image();
    QImage sheet = level == 0 ? m_page->root().pixels() : shrunkSheet(level);
    multiply(sheet, color);
    known = SparePicture(sheet);
    return sheet;
}

QImage BitmapFont::shrunkSheet(int level) const
{
    const QImage& page = m_page->root().pixels();
    const Places& places = this->places(level);
    QRect all;
    for (auto letter = m_letters.begin(); letter != m_letters.end(); ++letter)
        all |= QRect(places[letter.key()], shrunk(letter->place.size(), level));

    QImage sheet(all.size() + QSize(1, 1), QImage::Format_ARGB32_Premultiplied);
    sheet.fill(Qt::transparent);
    QPainter painter(&sheet);
    for (auto letter = m_letters.begin(); letter != m_letters.end(); ++letter) {
        // Each by itself, so that no neighbour blurs into it.
        const QSize size = shrunk(letter->place.size(), level);
        if (size.isEmpty())
            continue;
        QImage alone(size * (1 << level), QImage::Format_ARGB32_Premultiplied);
        alone.fill(Qt::transparent);
        QPainter(&alone).drawImage(QPoint(), page, letter->place);
        painter.drawImage(
            places[letter.key()], alone.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    }
    return sheet;
}

const BitmapFont::Places& BitmapFont::places(int level) const
{
    constexpr int GAP = 2;
    Places& places = m_places[level];
    if (!places.isEmpty())
        return places;
    const int width = shrunk(m_page->root().pixels().size(), level).width();
    QPoint next;
    int rowHeight = 0;
    for (auto letter = m_letters.begin(); letter != m_letters.end(); ++letter) {
        if (level == 0) {
            places[letter.key()] = letter->place.topLeft();
            continue;
        }
        const QSize size = shrunk(letter->place.size(), level);
        if (next.x() > 0 && next.x() + size.width() > width) {
            next = { 0, next.y() + rowHeight };
            rowHeight = 0;
        }
        places[letter.key()] = next;
        next.rx() += size.width() + GAP;
        rowHeight = std::max(rowHeight, size.height() + GAP);
    }
    return places;
}

} // namespace gpu
