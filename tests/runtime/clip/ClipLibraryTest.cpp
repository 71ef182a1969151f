/*
 * Tests how clips are made from the symbols in SVG files: finding a symbol across a folder,
 * rereading changed files, looking up names in a library and its parent, and refusing documents
 * that are malformed or too large. Files go into a temporary folder or documents are added
 * directly, then make() builds the clip. Refusals are compared by their message, which names the
 * file and often the line.
 */
#include "runtime/clip/ClipFixture.h"
#include "runtime/text/TextField.h"
#include "runtime/time/Clock.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

void write(const QTemporaryDir& folder, const QString& name, const QByteArray& content)
{
    QFile file(folder.filePath(name));
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write("<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink'>" + content
        + "</svg>");
}

} // namespace

TEST(ClipLibrary, findsSymbolsInAllFilesAndReadsOnlyThoseItNeeds)
{
    const QTemporaryDir folder;
    write(folder, "kit.svg",
        "<defs><symbol id='Panel' data-stop='true'><rect width='9' height='9'/></symbol></defs>");
    write(folder, "status.svg",
        "<symbol id='Status'><use data-name='bg' xlink:href='kit.svg#Panel'/></symbol>");
    // The unclosed group makes this file unreadable, yet the other symbols must still be
    // available. Its own symbol is known to has(), and the error appears only when make() needs
    // it.
    write(folder, "broken.svg", "\n<symbol id='Broken'><g></symbol>");
    write(
        folder, "again.svg", "<symbol id='Twice'/><symbol id='Lost'>\n<use href='kit.svg#Panels'/></symbol>");
    write(folder, "twice.svg", "<symbol id='Twice'/>");
    const auto library = make<ClipLibrary>();
    library->addFolder(folder.path());

    const auto status = library->make("Status");
    EXPECT_TRUE(status->need("bg")->isInstanceOf("Panel"));
    // Each call makes a clip of its own, so two users never share one.
    EXPECT_NE(library->make("Status"), status);
    EXPECT_TRUE(library->has("Broken"));
    EXPECT_FALSE(library->has("Nothing"));
    EXPECT_TRUE(messageOf([&] { library->make("Broken"); }).startsWith("broken.svg, line 2: "));
    EXPECT_EQ(
        messageOf([&] { library->make("Nothing"); }), "there is no symbol \"Nothing\" in any clip file");
    EXPECT_EQ(
        messageOf([&] { library->make("Twice"); }), "symbol \"Twice\" is in again.svg and in twice.svg");
    EXPECT_EQ(messageOf([&] { library->make("Lost"); }),
        "again.svg, line 2: there is nothing called \"kit.svg#Panels\"");
}

TEST(ClipLibrary, readsAFileAgainOnceNoClipShowsIt)
{
    const QTemporaryDir folder;
    const auto draw = [&](const QByteArray& width) {
        write(folder, "kit.svg", "<symbol id='Panel'><rect height='9' width='" + width + "'/></symbol>");
    };
    const auto library = make<ClipLibrary>();
    // Lets ten minutes pass before asking again, long enough for an unused file to be forgotten.
    const auto widthLater = [&] {
        Clock::get().spend(10 * 60'000);
        return library->make("Panel")->width();
    };
    // Time moves only when the test spends it, so the file can't be forgotten between two checks.
    Clock::get().stepByHand();
    draw("1");
    library->addFolder(folder.path());
    EXPECT_EQ(library->make("Panel")->width(), 1);
    draw("2");
    // The clip made above is gone already, but the file as first read is still remembered, so the
    // new width isn't seen yet.
    EXPECT_EQ(library->make("Panel")->width(), 1);
    EXPECT_EQ(widthLater(), 2);
    // Held until the end of the test. As long as this clip exists its file isn't read again, and
    // the width stays 2 although the file now says 3.
    const auto shown = library->make("Panel");
    draw("3");
    EXPECT_EQ(widthLater(), 2);
}

TEST(ClipLibrary, givesLoadedFilesANameSpaceOfTheirOwn)
{
    const auto shared = make<ClipLibrary>();
    shared->addDocument(
        "<svg><symbol id='Card'><rect width='1' height='1'/></symbol><symbol id='Star'/></svg>", "a.svg");
    // Names are looked up here first and then in the shared library. "Card" therefore hides the
    // shared one without changing it, and "Star" comes from the parent.
    const auto own = make<ClipLibrary>(shared);
    own->addDocument("<svg><symbol id='Card'><rect width='2' height='2'/></symbol></svg>", "b.svg");
    EXPECT_EQ(own->make("Card")->width(), 2);
    EXPECT_EQ(shared->make("Card")->width(), 1);
    EXPECT_TRUE(own->make("Star"));
}

TEST(ClipLibrary, readsNothingOutsideItsFolder)
{
    const QTemporaryDir folder;
    QImage red(1, 1, QImage::Format_RGB32);
    red.fill(Qt::red);
    ASSERT_TRUE(QDir(folder.path()).mkdir("clips"));
    // The same picture lies outside and inside the clip folder, so a missing file can't be the
    // reason why the first one isn't drawn.
    ASSERT_TRUE(red.save(folder.filePath("red.png")) && red.save(folder.filePath("clips/red.png")));
    QFile file(folder.filePath("clips/a.svg"));
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write(
        "<!DOCTYPE svg [<!ENTITY x SYSTEM 'file:///etc/hostname'>]><svg xmlns='http://www.w3.org/2000/svg'>"
        "<symbol id='It'><text data-name='txt' data-box='0 0 9 9'>&x;</text>"
        "<image href='../red.png' width='9' height='9'/><image href='red.png' y='9' width='9' "
        "height='9'/></symbol></svg>");
    file.close();
    const auto library = make<ClipLibrary>();
    library->addFolder(folder.filePath("clips"));
    const auto clip = library->make("It");
    // The external entity is left out instead of being replaced by the content of the file it
    // names.
    EXPECT_EQ(clip->need<TextField>("txt")->text(), "");
    const QImage picture = paint(*clip);
    // The first image would cover y 0 to 9 and stays transparent. The second begins at y 9, so row
    // 13 lies inside it and is red.
    EXPECT_EQ(picture.pixel(4, 4), 0u);
    EXPECT_EQ(picture.pixel(4, 13), qRgb(255, 0, 0));
}

TEST(ClipLibrary, refusesWhatCantBeDrawnSafely)
{
    const auto nested = [](const QByteArray& open, const QByteArray& close, int depth) {
        return open.repeated(depth) + close.repeated(depth);
    };
    // Each of the groups a0 to a11 uses the next one ten times, so a document of a few lines would
    // draw 10 to the power of 12 copies of a12. The limit has to stop this before the elements are
    // built.
    QByteArray chain = "<symbol id='It'><use href='#a0'/></symbol>";
    for (int i = 0; i < 12; ++i) {
        const QByteArray next = "<use href='#a" + QByteArray::number(i + 1) + "'/>";
        chain += "<g id='a" + QByteArray::number(i) + "'>" + next.repeated(10) + "</g>";
    }
    // The same chain made of symbols instead of groups, which runs into the limit for clips rather
    // than the one for elements.
    QByteArray clips = chain;
    clips.replace("<g id", "<symbol id").replace("</g>", "</symbol>");
    // Each case pairs a part of the expected message with the document that must cause it.
    const struct {
        const char* problem;
        QByteArray document;
    } cases[] = {
        { "line 1: this is no SVG document", "<html/>" },
        { "line 1", "" },
        { "symbol \"It\" contains itself", "<svg><symbol id='It'><use href='#It'/></symbol></svg>" },
        { "contains itself", "<svg><symbol id='It'><g id='a'><use href='#a'/></g></symbol></svg>" },
        { "too many elements are drawn here", "<svg>" + chain + "<g id='a12'/></svg>" },
        { "is made of too many clips", "<svg>" + clips + "<symbol id='a12'/></svg>" },
        { "too deep", "<svg><symbol id='It'>" + nested("<g>", "</g>", 200) + "</symbol></svg>" },
        { "there is no clip file for \"../secret.svg#a\"",
            "<svg><symbol id='It'><use href='../secret.svg#a'/></symbol></svg>" },
        { "no frame or span of frames", "<svg><symbol id='It'><g data-frame='3-1'/></symbol></svg>" },
        { "transform \"rotate(x)\" can't be read",
            "<svg><symbol id='It'><g data-name='a' transform='rotate(x)'/></symbol></svg>" },
        { "data-box needs 4 numbers", "<svg><symbol id='It'><text data-name='a'/></symbol></svg>" },
        { "there is no frame labelled \"cup\" to start at",
            "<svg><symbol id='It'><use data-name='a' href='#Icon' data-at='cup'/></symbol><symbol "
            "id='Icon'/></svg>" },
        { "data-shadow needs a colour and a distance",
            "<svg><symbol id='It'><text data-name='a' data-box='0 0 9 9' data-shadow='2'/></symbol></svg>" },
        { "two children of a frame are named \"a\"",
            "<svg><symbol id='It'><g data-name='a'/><g data-name='a'/></symbol></svg>" },
    };
    for (const auto& [problem, document] : cases) {
        const auto library = make<ClipLibrary>();
        // Both calls stand inside, because a document may be refused when it is added or only when
        // the clip is made.
        const QString message = messageOf([&] {
            library->addDocument(document, "bad.svg");
            library->make("It");
        });
        EXPECT_TRUE(message.startsWith("bad.svg") && message.contains(problem))
            << problem << " / " << message.toStdString();
    }
}
