/*
 * Checks that drawings kept as files are used again instead of being made anew, both by direct
 * requests and when a clip is painted from a freshly loaded library. The fixture gives each test a
 * temporary folder, and entries() waits for the thread pool before it lists the files.
 */
#include "runtime/clip/DrawingStore.h"

#include "runtime/clip/ClipFixture.h"

#include <QDir>
#include <QTemporaryDir>
#include <QThreadPool>

#include <gtest/gtest.h>

namespace {

struct DrawingStoreTest : testing::Test {
    DrawingStoreTest() { DrawingStore::setFolder(folder.path()); }
    ~DrawingStoreTest() override
    {
        // Waits for pending writes, since the folder is removed with the members right after this
        // body.
        entries();
        DrawingStore::setFolder({});
    }

    /// After all are written.
    QStringList entries() const
    {
        QThreadPool::globalInstance()->waitForDone();
        return QDir(folder.path()).entryList(QDir::Files);
    }

    const QTemporaryDir folder;
};

TEST_F(DrawingStoreTest, makesEachEntryOnceUnlessItIsDamaged)
{
    QImage picture(3, 2, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::red);
    int made = 0;
    // Gives back how often a picture has been made so far, so an unchanged number means that the
    // entry was found.
    const auto get = [&](const QString& source) {
        const auto entry = DrawingStore::get(source, [&] {
            ++made;
            return DrawingStore::Entry { { 1, -2.5, 3, 4 }, picture };
        });
        EXPECT_EQ(entry.box, QRectF(1, -2.5, 3, 4));
        EXPECT_EQ(entry.picture, picture);
        entries();
        return made;
    };
    EXPECT_EQ(get("a ball"), 1);
    EXPECT_EQ(get("a ball"), 1);
    EXPECT_EQ(get("a goal"), 2);
    // Files of the wrong length must count as absent: the count goes from 2 to 3, and the repaired
    // entry is then found again.
    for (const QString& entry : entries())
        QFile::resize(folder.filePath(entry), 70);
    EXPECT_EQ(get("a ball"), 3);
    EXPECT_EQ(get("a ball"), 3);
}

TEST_F(DrawingStoreTest, findsTheShapesOfAClipInALaterRun)
{
    const auto draw = [] {
        const auto library = make<ClipLibrary>();
        library->addDocument(
            "<svg xmlns='http://www.w3.org/2000/svg'><defs>"
            "<linearGradient id='sky'><stop stop-color='red'/><stop offset='1'/></linearGradient>"
            "<filter id='soft'><feGaussianBlur stdDeviation='2'/></filter></defs>"
            "<symbol id='Ball'><circle cx='40' cy='30' r='20' fill='url(#sky)'"
            " filter='url(#soft)'/></symbol></svg>",
            "ball.svg");
        return paint(*library->make("Ball"));
    };
    const QImage first = draw();
    const QStringList kept = entries();
    EXPECT_EQ(kept.size(), 2); // the picture and its measures
    // Each call of draw loads a new library, so nothing but the files can link the two runs.
    EXPECT_EQ(draw(), first);
    EXPECT_EQ(entries(), kept);
}

} // namespace
