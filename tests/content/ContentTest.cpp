/*
 * Makes content with the tools and reads it back with the runtime classes, so that both ends must
 * agree. SVG drawings become pictures, then a full and a half atlas, then textures; a bitmap font
 * is painted beside the font it came from; translations go through msgfmt into a Catalogue; a
 * score is judged by the length of its sound. The font case reads the built content in BUILD_DIR,
 * and the catalogue case runs the msgfmt program.
 */
#include "tools/content/Atlas.h"
#include "tools/content/BitmapFont.h"
#include "tools/content/Sound.h"

#include "runtime/data/Json.h"
#include "runtime/gpu/BitmapFont.h"
#include "runtime/gpu/TextureAtlas.h"
#include "runtime/locale/Catalogue.h"
#include "runtime/text/Fonts.h"

#include <QFile>
#include <QPainter>
#include <QProcess>
#include <QTemporaryDir>

#include <random>

namespace {

/// As the game reads it.
Ref<gpu::TextureAtlas> open(const Atlas& atlas, double scale)
{
    // The scale is the number of page pixels to one unit, so a 50-unit picture that lies on 25
    // pixels of the half page still gives its size as 50.
    return make<gpu::TextureAtlas>(
        make<gpu::Texture>(atlas.page, scale), readJson(QString(atlas.description)), "atlas.json");
}

// picturesOf() takes a path, so the drawing passes through a file. Its name matters: a drawing
// without named parts becomes one picture called after it, pitch.svg giving pitch.png.
std::vector<Picture> draw(const QByteArray& svg)
{
    const QTemporaryDir folder;
    QFile file(folder.filePath("pitch.svg"));
    EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(svg));
    file.close();
    return picturesOf(file.fileName());
}

} // namespace

TEST(Atlas, showsEveryPictureAsItWasDrawn)
{
    std::vector<Picture> pictures = draw(R"(<svg xmlns="http://www.w3.org/2000/svg" width="60" height="40">
        <rect x="7" y="11" width="20" height="9" fill="lime"/></svg>)");
    EXPECT_EQ(pictures.at(0).name, "pitch.png");
    // A sheet: each picture is what lies in its part, and nothing of its neighbours.
    for (const Picture& picture : draw(R"(<svg xmlns="http://www.w3.org/2000/svg" width="100" height="50">
        <svg id="a.png" x="0" y="0" width="50" height="50"><circle cx="25" cy="25" r="25" fill="red"/></svg>
        <svg id="a_color.png" x="50" width="50" height="50"><circle cx="25" cy="25" r="25" fill="red"/></svg>
        <svg id="b.png" x="40" y="20" width="20" height="20"/></svg>)"))
        pictures.push_back(picture);
    ASSERT_EQ(pictures.size(), 4u);
    EXPECT_EQ(pictures[1].image.pixelColor(25, 25), QColor(Qt::red));
    // Both circles are alike, but the second lies 50 units to the right: they are equal only if
    // each part is drawn from its own corner.
    EXPECT_EQ(pictures[2].image, pictures[1].image);

    const AtlasPair atlas = makeAtlas(pictures);
    const auto full = open(atlas.full, 1);
    const auto half = open(atlas.half, 0.5);
    for (const Picture& picture : pictures) {
        EXPECT_EQ(full->texture(picture.name)->picture(), picture.image) << picture.name.toStdString();
        EXPECT_EQ(half->texture(picture.name)->size(), picture.image.size());
    }
    EXPECT_EQ(half->texture("a.png")->picture().pixelColor(12, 12), QColor(Qt::red));
    // b.png covers x from 40 to 60, over both circles, yet draws nothing itself; (5, 5) is the
    // middle of its 10 by 10 half.
    EXPECT_EQ(half->texture("b.png")->picture().pixelColor(5, 5).alpha(), 0);
}

TEST(Atlas, packsCloselyAndKeepsPicturesApart)
{
    std::mt19937 random(7);
    std::vector<QSize> boxes;
    double area = 0;
    for (int i = 0; i < 300; ++i) {
        // Even sides from 2 to 120, since makeAtlas() refuses an odd one.
        boxes.emplace_back(2 * (1 + random() % 60), 2 * (1 + random() % 60));
        area += boxes.back().width() * boxes.back().height();
    }
    const std::vector<QPoint> places = pack(boxes, 2048);
    ASSERT_EQ(places.size(), boxes.size());
    QRect page;
    for (size_t i = 0; i < boxes.size(); ++i) {
        page |= QRect(places[i], boxes[i]);
        for (size_t j = 0; j < i; ++j)
            ASSERT_FALSE(QRect(places[i], boxes[i]).intersects({ places[j], boxes[j] })) << i << " on " << j;
    }
    EXPECT_EQ(page.topLeft(), QPoint());
    EXPECT_GT(area / (page.width() * page.height()), 0.85);
    // 512 by 512 is 262,144 pixels, while 300 boxes of about 61 by 61 need over a million. An
    // empty list means that they do not fit.
    EXPECT_TRUE(pack(boxes, 512).empty());
}

TEST(Atlas, saysWhatIsWrongWithAPicture)
{
    const auto problem = [](std::vector<Picture> pictures) -> std::string {
        try {
            makeAtlas(std::move(pictures));
        } catch (const std::exception& error) {
            return error.what();
        }
        return {};
    };
    const QImage small(2, 2, QImage::Format_ARGB32_Premultiplied);
    EXPECT_THAT(problem({ { "odd.png", small.copy(0, 0, 3, 2) } }), testing::HasSubstr("odd.png"));
    EXPECT_THAT(problem({ { "a.png", small }, { "a.png", small } }), testing::HasSubstr("a.png"));
    EXPECT_THROW(draw("<svg xmlns='http://www.w3.org/2000/svg'>"), std::runtime_error);
}

TEST(BitmapFont, looksLikeTheFontThatItWasMadeFrom)
{
    const BitmapFont made
        = makeBitmapFont(BUILD_DIR "/content/app/fonts/Lato-Black.ttf", 100, "Headline", "page.png");
    const auto font = make<gpu::BitmapFont>(make<gpu::Texture>(made.page), made.description, "headline.fnt");
    EXPECT_EQ(font->name(), "Headline");

    const FontFace& face = fontFace({ .font = "Lato Black", .size = 100, .bold = false, .italic = false });
    QFont original = face.font;
    original.setPixelSize(100);
    for (const QString text : { "AVÄßg", "Ñandú ¿?", "Œuf à 5 €", "„Łódź“" }) {
        QImage pictures[2];
        for (QImage& picture : pictures) {
            picture = QImage(600, 130, QImage::Format_Grayscale8);
            picture.fill(Qt::black);
            QPainter painter(&picture);
            painter.setPen(Qt::white);
            painter.setFont(original);
            // Qt draws from the baseline and font->draw() from the top of the line, so only the
            // first needs the ascent.
            if (&picture == pictures)
                painter.drawText(QPointF(0, 100 * face.ascent), text);
            else
                font->draw(painter, text, 0xFFFFFF);
        }
        // The difference is measured against the ink of the wanted picture: an empty page would
        // give 1 and an exact copy 0.
        double ink = 0;
        double difference = 0;
        for (int y = 0; y < 130; ++y)
            for (int x = 0; x < 600; ++x) {
                const int wanted = qRed(pictures[0].pixel(x, y));
                ink += wanted;
                difference += std::abs(wanted - qRed(pictures[1].pixel(x, y)));
            }
        EXPECT_LT(difference / ink, 0.15) << text.toStdString();
    }
}

TEST(Catalogue, readsWhatTheTranslationToolsWrite)
{
    constexpr auto TEXTS = R"(
msgid ""
msgstr "Content-Type: text/plain; charset=UTF-8\n"

msgid "%1$s training"
msgstr "Übung %1$s"

msgid "Lost\n"
"connection"
msgstr "Verbindung\nverloren"

msgid "ball"
msgid_plural "balls"
msgstr[0] "Ball"
msgstr[1] "Bälle"

#, fuzzy
msgid "unsure"
msgstr "unsicher"

msgid "untranslated"
msgstr ""
)";
    for (const QString order : { "little", "big" }) {
        QProcess tool;
        tool.start("msgfmt", { "--endianness=" + order, "--output-file=-", "-" });
        tool.write(TEXTS);
        // msgfmt reads to the end of its input and would go on waiting without this.
        tool.closeWriteChannel();
        ASSERT_TRUE(tool.waitForFinished()) << tool.errorString().toStdString();
        const auto catalogue = make<Catalogue>(tool.readAllStandardOutput(), "de_DE");
        // The header, the fuzzy entry and the untranslated one do not count.
        EXPECT_EQ(catalogue->size(), 3);
        EXPECT_EQ(catalogue->find("%1$s training"), "Übung %1$s");
        EXPECT_EQ(catalogue->find("Lost\nconnection"), "Verbindung\nverloren");
        EXPECT_EQ(catalogue->find("ball"), "Ball");
    }
}

TEST(Score, lastsAsLongAsItSays)
{
    // Takes off 44 bytes and counts two bytes a sample: 52,964 bytes make 26,460 samples, or 0.6
    // seconds.
    const auto seconds = [](const char* score) { return (playScore(score).size() - 44) / 2 / 44'100.0; };
    // Four steps of bell, then after the blank line two of drum: 6 times 0.1. Played together they
    // would last 0.4.
    EXPECT_NEAR(seconds("step 0.1\nloop\nbell C5 . E5+G5 -\n\ndrum C3 C3"), 0.6, 0.001)
        << "a loop has no pause";
    EXPECT_GT(seconds("step 0.1\nbell C5 . E5+G5 -"), 1) << "the last note rings on";
    for (const char* broken : { "", "bell H5", "banjo C5", "step 0\nloop\nbell C5" })
        EXPECT_THROW(playScore(broken), std::runtime_error) << broken;
}
