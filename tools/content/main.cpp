/*
 * The command-line tool that turns drawings, fonts and scores into finished files. The first
 * argument picks the task, and the number of arguments must fit it; each task reads its source,
 * has the result made and saves it. Errors travel as exceptions to main, which prints them and
 * returns a failure, so that a build stops. On the way, the atlas and sound tasks put the name of
 * their source in front.
 */
#include "Atlas.h"
#include "BitmapFont.h"
#include "Sound.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QGuiApplication>

#include <iostream>
#include <stdexcept>

namespace {

void save(const QString& file, const QByteArray& text)
{
    QFile target(file);
    // Replaces an existing file. Writing fewer bytes than given counts as a failure too.
    if (!target.open(QIODevice::WriteOnly) || target.write(text) != text.size())
        throw std::runtime_error((file + ": " + target.errorString()).toStdString());
}

void save(const QString& file, const QImage& image)
{
    // The file's ending chooses the format. JPEG files named ".jpg" get quality 90, others the
    // format's default.
    if (!image.save(file, nullptr, file.endsWith(".jpg") ? 90 : -1))
        throw std::runtime_error((file + " can't be written").toStdString());
}

void save(const QString& base, const Atlas& atlas)
{
    save(base + ".png", atlas.page);
    save(base + ".json", atlas.description);
}

void makeAtlas(const QString& folder, const QString& base)
{
    std::vector<Picture> pictures;
    // Sorted by name, so that the pictures reach the packing in the same order on each run. A file
    // with a further dot in its name, such as "walk.draft.svg", is passed over.
    for (const QFileInfo& file : QDir(folder).entryInfoList({ "*.svg" }, QDir::Files, QDir::Name))
        if (!file.completeBaseName().contains('.'))
            for (Picture& picture : picturesOf(file.filePath()))
                pictures.push_back(std::move(picture));
    // Errors from packing don't know the folder, so it is added here. Those from painting name
    // their file already and stay outside.
    try {
        // Finds the function of Atlas.h through the type of its argument; the one in this
        // namespace would otherwise hide it.
        const AtlasPair atlas = makeAtlas(std::move(pictures));
        save(base, atlas.full);
        save(base + "_half", atlas.half);
    } catch (const std::exception& error) {
        throw std::runtime_error(folder.toStdString() + ": " + error.what());
    }
}

void makeFont(const QString& file, int size, const QString& face, const QString& base)
{
    // No display is needed this way. It must be set before the application is made, which reads
    // it.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    int count = 0;
    const QGuiApplication application(count, nullptr); // keeps the fonts
    // The description names the page without its folder: for the base "out/title" it says
    // "title.png", so the two files must stay side by side.
    const BitmapFont font = makeBitmapFont(file, size, face, QFileInfo(base).fileName() + ".png");
    save(base + ".png", font.page);
    save(base + ".fnt", font.description);
}

void makeSound(const QString& score, const QString& file)
{
    QFile source(score);
    if (!source.open(QIODevice::ReadOnly))
        throw std::runtime_error((score + ": " + source.errorString()).toStdString());
    // Errors in the score's text say only which word is wrong, so the score's name is put in
    // front.
    try {
        save(file, playScore(source.readAll()));
    } catch (const std::exception& error) {
        throw std::runtime_error(score.toStdString() + ": " + error.what());
    }
}

// Also serves as the error message when the arguments fit no task, so a call without arguments
// prints it and fails.
constexpr auto HELP
    = R"(Makes the game's pictures, fonts and sounds. The build calls it; see content/CMakeLists.txt.
  velmora-content atlas FOLDER BASE              the folder's SVG drawings: BASE.json, BASE.png and the _half pair
  velmora-content picture DRAWING FILE           one SVG drawing as a PNG or JPEG file
  velmora-content font FONT SIZE NAME BASE       a bitmap font: BASE.fnt and BASE.png
  velmora-content sound SCORE FILE               a score as a WAV file
)";

} // namespace

/// For builds that look for leaks: what the system libraries keep for texts is none.
extern "C" const char* __lsan_default_options();
// LeakSanitizer looks these functions up by name, hence the C linkage. This option keeps it from
// listing the leaks it has passed over.
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions()
{
    // One pattern to a line; a leak is passed over if a library with such a name is in its call
    // stack.
    return "leak:libfontconfig\nleak:libpango\nleak:libglib\n";
}

int main(int argc, char** argv)
try {
    QStringList arguments;
    for (int i = 1; i < argc; ++i)
        arguments << QFile::decodeName(argv[i]);
    // Without arguments this is an empty string, which leads to the help below.
    const QString task = arguments.value(0);
    if (task == "atlas" && arguments.size() == 3)
        makeAtlas(arguments[1], arguments[2]);
    else if (task == "picture" && arguments.size() == 3)
        save(arguments[2], paint(arguments[1]));
    else if (task == "font" && arguments.size() == 5)
        makeFont(arguments[1], arguments[2].toInt(), arguments[3], arguments[4]);
    else if (task == "sound" && arguments.size() == 3)
        makeSound(arguments[1], arguments[2]);
    else
        throw std::runtime_error(HELP);
    return EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return EXIT_FAILURE;
}
