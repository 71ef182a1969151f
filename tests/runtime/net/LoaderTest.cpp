/*
 * Loads pictures and a clip file through Loader and checks which events end a load and what
 * content is left. The work goes on after the call that starts it, so every test waits, either for
 * an event or until no background work is awaited. outcome() does this for plain bytes: it adds
 * its listeners, starts the load, checks that nothing has been told yet and returns the text of
 * the end.
 */
#include "runtime/net/Loader.h"
#include "runtime/display/Bitmap.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "runtime/time/Background.h"
#include "support/Waiting.h"

#include <QBuffer>

#include <gtest/gtest.h>

namespace {

QByteArray picture(const char* format)
{
    // Width and height differ, so a mix-up of the two would show in the sizes compared later.
    QImage image(7, 5, QImage::Format_RGB32);
    image.fill(0xFF2040E0);
    QBuffer buffer;
    image.save(&buffer, format);
    return buffer.data();
}

const QByteArray gif = QByteArray::fromBase64("R0lGODlhAQABAIAAAP8AAP///yH5BAAAAAAALAAAAAABAAEAAAICRAEAOw==");

/// How a load of bytes ends.
QString outcome(const Ref<Loader>& loader, const QByteArray& bytes, const QString& name = "a.file")
{
    // The listeners stay on the loader after this function returns, so they share ownership of the
    // text instead of referring to a local.
    const auto end = std::make_shared<QString>();
    loader->on(LoadEvent::COMPLETE, [end] { *end += "complete"; });
    loader->on(ErrorEvent::IO_ERROR, [end](ErrorEvent& event) { *end += "error: " + event.text; });
    loader->loadBytes(bytes, name);
    EXPECT_TRUE(end->isEmpty());
    EXPECT_TRUE(waitUntil([&] { return !end->isEmpty(); }));
    return *end;
}

} // namespace

TEST(Loader, showsPicturesOfEveryKind)
{
    for (const auto& [bytes, size] : { std::pair { picture("png"), QSize(7, 5) },
             { picture("jpg"), QSize(7, 5) }, { gif, QSize(1, 1) } }) {
        const auto loader = make<Loader>();
        EXPECT_EQ(outcome(loader, bytes), "complete");
        const auto bitmap = loader->content().as<Bitmap>();
        EXPECT_EQ(bitmap->data()->image().size(), size);
        EXPECT_EQ(loader->width(), size.width());
        loader->unload();
        EXPECT_FALSE(loader->content());
        EXPECT_EQ(loader->size(), 0);
        EXPECT_EQ(bitmap->data()->width(), size.width()); // others may still show it
    }
}

TEST(Loader, whatCantBeReadEndsInAnErrorThatNamesIt)
{
    // Nothing at all, plain text, a PNG cut off after 40 bytes, a whole picture in a format that
    // isn't accepted, and an SVG whose group isn't closed.
    for (const QByteArray& bytes : { QByteArray(), QByteArray("no picture"), picture("png").left(40),
             picture("bmp"), QByteArray("<svg><g></svg>") }) {
        const auto loader = make<Loader>();
        EXPECT_TRUE(outcome(loader, bytes, "cup.png").contains("cup.png"));
        EXPECT_FALSE(loader->content());
    }
}

TEST(Loader, theSymbolsOfAClipFileJoinTheLibrary)
{
    const QByteArray svg = R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10">
        <symbol id="LoadedCup"><rect width="4" height="3"/></symbol>
        <rect width="9" height="2"/><use href="#LoadedCup" data-name="cup" y="2"/></svg>)";
    const auto own = make<ClipLibrary>(Ref<ClipLibrary>(&ClipLibrary::shared()));
    const auto loader = make<Loader>();
    writeFile(pathInside(Folder::Storage, "skins/cup.svg"), svg);
    bool complete = false;
    loader->on(LoadEvent::COMPLETE, [&] { complete = true; });
    loader->load({ "app-storage:/skins/cup.svg" }, own);
    EXPECT_TRUE(waitUntil([&] { return complete; }));
    // The sizes come from what is drawn: the widest shape is 9, though the file says 10, and the
    // cup is 4 by 3.
    EXPECT_EQ(loader->content()->width(), 9);
    EXPECT_EQ(loader->content().as<Clip>()->need("cup")->height(), 3);
    EXPECT_EQ(own->make("LoadedCup")->width(), 4);
    // The symbol goes into the library passed to load and not into the shared one that it was made
    // with.
    EXPECT_FALSE(ClipLibrary::shared().has("LoadedCup"));
}

TEST(Loader, nothingIsToldOnceClosedOrAfterTheRun)
{
    const auto closed = make<Loader>();
    const auto old = make<Loader>();
    const auto kept = make<Loader>(Lifetime::Process);
    QStringList complete;
    for (const auto& [name, loader] : { std::pair { "closed", closed }, { "old", old }, { "kept", kept } })
        loader->on(LoadEvent::COMPLETE, [&complete, name = QString(name)] { complete << name; });
    closed->loadBytes(picture("png"), "a");
    closed->close();
    old->loadBytes(picture("png"), "b");
    background::endRun();
    kept->loadBytes(picture("png"), "c");
    // This load replaces the one just before it, so "kept" is told once and the width is 1, from
    // the GIF, and not 7.
    kept->loadBytes(gif, "d");
    // Silence can't be waited for as an event, so the test waits until no work is left that could
    // still tell something.
    EXPECT_TRUE(waitUntil([&] { return background::Awaited::count() == 0; }));
    EXPECT_EQ(complete, QStringList("kept"));
    EXPECT_EQ(kept->width(), 1);
}
