#include "tools/content/Atlas.h"
#include "tools/content/BitmapFont.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QXmlStreamReader>

#include <random>

namespace {

/// The pictures of an atlas as the game shows them, by name.
std::map<QString, QImage> shown(const Atlas& atlas)
{
    std::map<QString, QImage> pictures;
    const QJsonDocument description = QJsonDocument::fromJson(atlas.description);
    for (const auto item : description["subtextures"].toArray()) {
        const QJsonObject entry = item.toObject();
        const auto number = [&](const char* key) { return entry[key].toInt(); };
        // A copy beyond an image's edges is transparent there.
        pictures[entry["n"].toString()] = atlas.page.copy(number("x"), number("y"), number("w"), number("h"))
                                              .copy(number("fX"), number("fY"), number("fW"), number("fH"));
    }
    return pictures;
}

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
    EXPECT_EQ(pictures[2].image, pictures[1].image);

    const AtlasPair atlas = makeAtlas(pictures);
    const auto full = shown(atlas.full);
    const auto half = shown(atlas.half);
    for (const Picture& picture : pictures) {
        EXPECT_EQ(full.at(picture.name), picture.image) << picture.name.toStdString();
        EXPECT_EQ(half.at(picture.name).size() * 2, picture.image.size());
    }
    EXPECT_EQ(half.at("a.png").pixelColor(12, 12), QColor(Qt::red));
    EXPECT_EQ(half.at("b.png").pixelColor(5, 5).alpha(), 0);
}

TEST(Atlas, packsCloselyAndKeepsPicturesApart)
{
    std::mt19937 random(7);
    std::vector<QSize> boxes;
    double area = 0;
    for (int i = 0; i < 300; ++i) {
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

TEST(BitmapFont, placesLettersOnTheirBaseLine)
{
    const BitmapFont font
        = makeBitmapFont(BUILD_DIR "/content/app/fonts/Lato-Black.ttf", 100, "Headline", "page.png");
    std::map<QChar, QMap<QString, int>> letters;
    std::map<QString, int> kernings;
    int base = 0;
    QXmlStreamReader xml(font.description);
    while (!xml.atEnd()) {
        if (xml.readNext() != QXmlStreamReader::StartElement)
            continue;
        const auto number = [&](const char* name) { return xml.attributes().value(name).toInt(); };
        if (xml.name() == QLatin1String("common"))
            base = number("base");
        if (xml.name() == QLatin1String("char"))
            for (const auto& attribute : xml.attributes())
                letters[QChar(number("id"))][attribute.name().toString()] = attribute.value().toInt();
        if (xml.name() == QLatin1String("kerning"))
            kernings[QString(QChar(number("first"))) + QChar(number("second"))] = number("amount");
    }
    ASSERT_FALSE(xml.hasError()) << xml.errorString().toStdString();

    for (const QChar letter : QString("AZaz09ÄÖÜäöüßÑñ¿¡ÁéÍóÚÇçŒœÊàûŸ€„“’ "))
        EXPECT_TRUE(letters.contains(letter)) << int(letter.unicode());
    auto& h = letters['H'];
    EXPECT_EQ(h["yoffset"] + h["height"], base) << "it stands on the line";
    EXPECT_NEAR(h["height"], 72, 2);
    const int middle = h["y"] + h["height"] / 2;
    EXPECT_EQ(font.page.pixelColor(h["x"] + h["width"] / 2, middle), QColor(Qt::white)) << "its bar";
    EXPECT_EQ(font.page.pixelColor(h["x"] + h["width"] / 2, h["y"] + 5).alpha(), 0) << "above its bar";
    EXPECT_GT(letters[' ']["xadvance"], 10);
    EXPECT_LT(kernings["AV"], -3);
}
