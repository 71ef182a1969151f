#include "runtime/text/Fonts.h"

#include "runtime/core/Error.h"
#include "runtime/files/Folders.h"

#include <QFile>
#include <QFontDatabase>
#include <QRawFont>
#include <QtEndian>

#include <cstring>
#include <deque>

namespace {

struct FaceFile {
    const char* name;
    QFont::Weight weight;
    bool italic;
};

/// By family, bold and italic.
const FaceFile FILES[2][2][2] = {
    {
        { { "Lato-Regular", QFont::Normal, false }, { "Lato-Italic", QFont::Normal, true } },
        { { "Lato-Bold", QFont::Bold, false }, { "Lato-BoldItalic", QFont::Bold, true } },
    },
    {
        { { "Lato-Black", QFont::Black, false }, { "Lato-BlackItalic", QFont::Black, true } },
        { { "Lato-Black", QFont::Black, false }, { "Lato-BlackItalic", QFont::Black, true } },
    },
};

/// The names under which the game's data ask for the black face.
bool isBlack(const QString& name) { return name == "Lato Black" || name == "TitilliumText22L XBold"; }

/// Gives the font a family name of its own: another version of it that is installed on the machine would be
/// mixed with it.
void rename(char* font)
{
    const auto number = [&](int place) { return int(qFromBigEndian<quint32>(font + place)); };
    const int tables = qFromBigEndian<quint16>(font + 4);
    for (int entry = 12; entry < 12 + 16 * tables; entry += 16) {
        if (std::strncmp(font + entry, "name", 4) != 0)
            continue;
        char* place = font + number(entry + 8);
        QByteArray names(place, number(entry + 12));
        names.replace(QByteArray("\0L\0a\0t\0o", 8), QByteArray("\0V\0e\0l\0m", 8));
        names.replace("Lato", "Velm");
        std::ranges::copy(names, place);
    }
}

/// Of each font the program needs a few pages, so the file stays where it is. None if it can't be read.
QByteArray mapped(const QString& path)
{
    static auto& files = *new std::deque<QFile>;
    QFile& file = files.emplace_back(path);
    auto* font = file.open(QFile::ReadOnly)
        ? reinterpret_cast<char*>(file.map(0, file.size(), QFile::MapPrivateOption))
        : nullptr;
    file.close(); // what is mapped stays
    if (!font || file.size() <= 12)
        return {};
    rename(font);
    return QByteArray::fromRawData(font, file.size());
}

FontFace load(const FaceFile& face)
{
    const QString path = pathInside(Folder::Application, QString("fonts/%1.ttf").arg(face.name));
    const int id = QFontDatabase::addApplicationFontFromData(mapped(path));
    if (id < 0)
        throw Error(QString("font \"%1\" can't be loaded; the build copies it from the package fonts-lato")
                        .arg(path));

    QFont font(QFontDatabase::applicationFontFamilies(id).constFirst());
    font.setWeight(face.weight);
    font.setItalic(face.italic);
    font.setHintingPreference(QFont::PreferNoHinting); // else widths would jump with the size
    font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferAntialias | QFont::NoSubpixelAntialias));
    // The least spacing there is switches ligatures off: a caret or an icon may stand between any two
    // letters.
    font.setLetterSpacing(QFont::AbsoluteSpacing, 1.0 / 64);
    font.setPixelSize(100);
    // The measures that the platform reports leave no room for accents.
    const QRawFont raw = QRawFont::fromFont(font);
    const QByteArray header = raw.fontTable("hhea");
    const auto measure = [&](int place) {
        return std::abs(qFromBigEndian<qint16>(header.constData() + place)) / raw.unitsPerEm();
    };
    return { font, measure(4), measure(6) };
}

} // namespace

const FontFace& fontFace(const TextFormat& format)
{
    static std::map<const FaceFile*, FontFace> faces;
    const FaceFile& file = FILES[isBlack(*format.font)][*format.bold][*format.italic];
    auto found = faces.find(&file);
    if (found == faces.end())
        found = faces.emplace(&file, load(file)).first;
    return found->second;
}
