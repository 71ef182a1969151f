/*
 * Tests the loading of files in two layers. The first tests watch the queue of AssetLoader: a load
 * takes a place or waits for one, a loader chosen by the file's type fetches it, and its answer is
 * passed on to the listeners and makes room for the next. There the test itself gives the answers.
 * The later tests put CachingLoader in its place, with a server on this machine and a temporary
 * storage folder, and restart() plays a new start of the program. AssetLoader is one shared
 * object, so both fixtures reset it and restore its defaults at the end.
 */
#include "localbackend/LocalBackend.h"
#include "modules/main/MainDefines.h"
#include "runtime/core/List.h"
#include "runtime/data/Json.h"
#include "runtime/files/Files.h"
#include "runtime/time/Background.h"
#include "runtime/time/Clock.h"
#include "support/MovedFolder.h"
#include "support/Waiting.h"
#include "ui/assets/CachingLoader.h"
#include "ui/assets/TypeLoaders.h"
#include "ui/images/ImageRenderer.h"

#include <QTemporaryDir>

#include <fstream>

#include <gtest/gtest.h>

namespace {

/// Answers when the test says so.
struct ByHand : Object, IResourceLoader {
    // AssetLoader creates its loaders itself and passes two strings, which are of no use here.
    ByHand(const QString&, const QString&) { }
    double progress() const override { return 0.5; }
    void load(const QString& url, const std::vector<Value>&, const Answer& answer) override
    {
        downloads.emplace_back(url, answer);
    }
    // Answers the oldest open download of this address. An empty result stands for a failure. The
    // entry is copied and erased before the answer is given, because the answer may start the next
    // waiting file, which adds to the same list and would leave the iterator invalid.
    static void finish(const QString& url, const Value& result)
    {
        const auto found
            = std::ranges::find_if(downloads, [&](const auto& download) { return download.first == url; });
        // Ends this function alone; the test that called it goes on.
        ASSERT_NE(found, downloads.end());
        const Answer answer = found->second;
        downloads.erase(found);
        answer(url, result);
    }
    // Static, as the tests never get hold of the loaders. It outlives a test, so the fixture has
    // to empty it.
    static inline std::vector<std::pair<QString, Answer>> downloads;
};

// Keeps what it is told in order, under the address that it is given.
struct Listener : Object, IAssetListener {
    void assetLoaded(const QString& url, const Value& resource) override
    {
        heard << url + "=" + resource.toString();
    }
    void assetError(const QString& url) override { heard << url + " failed"; }
    QStringList heard;
};

struct AssetLoaderTest : testing::Test {
    AssetLoaderTest()
    {
        AssetLoader::reset();
        loader.init("http://host/");
        loader.setLoaderByType<ByHand>("txt");
    }
    ~AssetLoaderTest() override
    {
        AssetLoader::reset();
        loader.restoreDefaults();
        ByHand::downloads.clear();
    }
    // Taken before the constructor's body calls reset(), so reset() has to empty this object and
    // not replace it.
    AssetLoader& loader = AssetLoader::instance();
    Ref<Listener> a = make<Listener>(), b = make<Listener>();
};

} // namespace

TEST_F(AssetLoaderTest, aFewLoadAtATimeAndEachFileOnce)
{
    for (int i = 0; i < 6; ++i)
        loader.load(QString("%1.txt").arg(i), a);
    loader.load("0.txt", b);
    loader.load("http://host/0.txt", b);
    EXPECT_EQ(ByHand::downloads.size(), 5u);
    EXPECT_THROW(loader.load("", a), Error);

    ByHand::finish("http://host/0.txt", "zero");
    // Four are still running, and the sixth file has moved up into the free place.
    EXPECT_EQ(ByHand::downloads.size(), 5u);
    EXPECT_EQ(a->heard, QStringList({ "0.txt=zero" }));
    EXPECT_EQ(b->heard, QStringList({ "0.txt=zero" }));
    loader.load("0.txt", b); // kept: told at once
    EXPECT_EQ(b->heard.size(), 2);
}

TEST_F(AssetLoaderTest, aSharedDownloadMakesRoomForSeveralOnceAllAreTold)
{
    struct Counting : Listener {
        void assetLoaded(const QString& url, const Value&) override
        {
            heard << QString("%1, %2 left").arg(url).arg(AssetLoader::instance().numFilesLeft());
        }
    };
    const auto counting = make<Counting>();
    loader.addAssetListener(counting);
    // Five loads of one file use up all five places with a single download, so the six files below
    // have to wait.
    for (int i = 0; i < 5; ++i)
        loader.load("shared.txt", a);
    for (int i = 0; i < 6; ++i)
        loader.load(QString("%1.txt").arg(i), a);
    EXPECT_EQ(ByHand::downloads.size(), 1u);
    ByHand::finish("http://host/shared.txt", "text");
    // The last telling sees none left although six files are waiting: places are filled after
    // everybody has been told, and then five files start together.
    EXPECT_EQ(counting->heard.last(), "shared.txt, 0 left");
    EXPECT_EQ(ByHand::downloads.size(), 5u);
}

TEST_F(AssetLoaderTest, aLoadWithoutCachingServesNobodyElse)
{
    for (int i = 0; i < 5; ++i)
        loader.load(QString("%1.txt").arg(i), {});
    // Both loads of this file have to queue behind the five above. 0.txt and 1.txt must finish
    // first, or there would be no download of it to answer.
    loader.load("same.txt", a, false);
    loader.load("same.txt", b);
    for (const char* url : { "0", "1", "same" })
        ByHand::finish(QString("http://host/%1.txt").arg(url), "text");
    EXPECT_EQ(a->heard + b->heard, QStringList({ "same.txt=text", "same.txt=text" }));
}

TEST_F(AssetLoaderTest, aFailureIsToldAndTheListenersHearOfALaterLoad)
{
    loader.addAssetListener(b);
    loader.load("a.txt", a);
    ByHand::finish("http://host/a.txt", {});
    // Nobody is named for the second try, yet a hears of it: a failure doesn't strike a listener
    // off the list of its file. b was added without an address and hears of all files.
    loader.load("a.txt", {});
    ByHand::finish("http://host/a.txt", "text");
    EXPECT_EQ(a->heard, QStringList({ "a.txt failed", "a.txt=text" }));
    EXPECT_EQ(b->heard, a->heard);
}

TEST_F(AssetLoaderTest, unloadingLeavesTheLoadThatSomebodyWaitsFor)
{
    for (int i = 0; i < 6; ++i)
        loader.load(QString("%1.txt").arg(i), a);
    // 5.txt is the sixth file and still waits for a place. With a waiting for it, unloading
    // changes nothing; after cancel() it leaves the queue.
    loader.unload("5.txt");
    EXPECT_EQ(loader.getNumPendingAssets(), 6);
    loader.cancel("5.txt");
    loader.unload("5.txt");
    EXPECT_EQ(loader.getNumPendingAssets(), 5);
}

TEST_F(AssetLoaderTest, aPictureThatIsNoLongerWantedGivesUpItsTurn)
{
    for (int i = 0; i < 5; ++i)
        loader.load(QString("%1.txt").arg(i), a);
    // Each new address replaces the one before, so of the three just past.txt is left in the
    // queue: 5 + 1 = 6. Disposing of the renderer takes that one away too.
    const auto renderer = make<ImageRenderer>("");
    for (const char* url : { "seen.txt", "scrolled.txt", "past.txt" })
        renderer->setData(url);
    EXPECT_EQ(loader.getNumPendingAssets(), 6);
    renderer->dispose();
    EXPECT_EQ(loader.getNumPendingAssets(), 5);
}

TEST_F(AssetLoaderTest, theLossOfAnEarlierPictureIsNoLossOfTheNext)
{
    loader.setLoaderByType<ByHand>("png");
    const auto portrait = make<ImageRenderer>("");
    int lost = 0;
    portrait->imageUpdateSignal.add([&](const Ref<ImageRendererBase>&, const Ref<Node>&) { ++lost; });
    for (const char* speaker : { "trainer.png", "reporter.png" })
        portrait->setData(speaker);
    // The picture of trainer.png fails when the renderer has already moved on, so this must not be
    // told as the loss of reporter.png.
    ByHand::finish("http://host/trainer.png", {});
    EXPECT_EQ(lost, 0);
    ByHand::finish("http://host/reporter.png", {});
    EXPECT_EQ(lost, 1);
    portrait->dispose();
}

TEST_F(AssetLoaderTest, aListenerThatFailsHoldsUpNobody)
{
    struct Failing : Listener {
        void assetLoaded(const QString&, const Value&) override { throw Error("on purpose"); }
    };
    const ExpectedMistakes mistakes;
    loader.load("0.txt", make<Failing>());
    // Limited to this one file, so b hears nothing of the others.
    loader.addAssetListener(b, "0.txt");
    for (int i = 1; i < 6; ++i)
        loader.load(QString("%1.txt").arg(i), a);
    // The error thrown by the first listener must not get out through this call. It is noted as
    // one mistake, b is told all the same, and 5.txt takes the free place.
    ByHand::finish("http://host/0.txt", "zero");
    EXPECT_EQ(b->heard, QStringList({ "0.txt=zero" }));
    EXPECT_EQ(ByHand::downloads.size(), 5u);
    EXPECT_EQ(mistakes.told.size(), 1);
}

namespace {

// Serves a small folder of files and keeps what is loaded in a storage folder of its own for each
// test. The picture is 8 by 4, which later checks rely on.
struct CachingLoaderTest : testing::Test {
    CachingLoaderTest()
    {
        std::filesystem::create_directories(content / "static/pictures");
        QImage picture(8, 4, QImage::Format_ARGB32);
        picture.fill(Qt::red);
        picture.save(QString::fromStdString(content / "static/pictures/red.png"));
        write("static/pictures/broken.png", "no picture");
        write("static/text.json", "[1]");
        // The same picture under a name without an extension.
        std::filesystem::copy(content / "static/pictures/red.png", content / "static/avatar");
        backend.start();
        MainDefines::REVISION = 1;
        restart();
    }
    ~CachingLoaderTest() override
    {
        restart();
        loader.restoreDefaults();
        MainDefines::REVISION = 1;
    }
    // Plays a new start of the program with the storage kept. The order matters: first the files
    // must be on disk, then the clock moves on so that the index, which is written later, gets its
    // turn, and after that everything held in memory is dropped. The requests are forgotten last,
    // so counts in the tests begin here.
    void restart()
    {
        const auto isIdle = [] { return background::Awaited::count() == 0; };
        EXPECT_TRUE(waitUntil(isIdle)); // the files are written
        Clock::get().advance(2000);
        EXPECT_TRUE(waitUntil(isIdle)); // and the index
        AssetLoader::reset();
        CachingLoader::forgetIndexes();
        loader.init(QString::fromStdString(backend.baseUrl()));
        for (const char* type : { VECTOR_CLIP, "png", "json" })
            loader.setLoaderByType<CachingLoader>(type);
        backend.forgetRequests();
    }
    void write(const char* path, const char* text) { std::ofstream(content / path) << text; }
    bool load(const QString& url)
    {
        const auto listener = make<Listener>();
        loader.load(url, listener);
        waitUntil([&] { return !listener->heard.isEmpty(); });
        return !listener->heard.value(0).endsWith("failed");
    }
    size_t downloads(const char* path) { return backend.requests(path).size(); }

    // The order of these members matters: the storage is moved to a folder that must exist, and
    // the server needs the content path. They go in reverse, so the server ends before its files
    // are deleted.
    const QTemporaryDir folder, storage;
    const MovedFolder moved { Folder::Storage, storage.path() };
    const std::filesystem::path content = folder.path().toStdString();
    LocalBackend backend { { .content = { content }, .secret = "s" } };
    AssetLoader& loader = AssetLoader::instance();
};

} // namespace

TEST_F(CachingLoaderTest, aWarmStartFetchesTheIndexAlone)
{
    EXPECT_TRUE(load("static/pictures/red.png"));
    EXPECT_TRUE(load("static/text.json"));
    restart();
    EXPECT_TRUE(load("static/pictures/red.png"));
    EXPECT_TRUE(load("static/text.json"));
    EXPECT_EQ(downloads("static/generated/revisions.json"), 1u);
    EXPECT_EQ(backend.requests().size(), 1u);
    // A file of this name is the usual sign by which backup programs know a folder they can leave
    // out.
    EXPECT_TRUE(fileExists(storage.path() + "/static/CACHEDIR.TAG")) << "for backups";
}

TEST_F(CachingLoaderTest, theIndexMayHaveAnySize)
{
    const QString picture = "static/pictures/red.png";
    EXPECT_TRUE(load(picture));
    restart();
    // In front of the second one stands its length, which looks like the beginning of a JSON text.
    for (const int size : { 200, 0x7B22, 70'000 }) {
        const auto index = make<Dict>(Dict { { picture, 4e9 }, { "", 1 } });
        // The entry with the empty name is already counted, so replacing its name by this many
        // letters makes the text exactly as long as wanted. The 4e9 is more than a signed 32-bit
        // number holds.
        const auto spare = size - writeJson(index).size();
        index->remove("");
        index->set(QString(spare, 'x'), 1);
        const QString json = writeJson(index);
        writeFile(
            storage.path() + "/static/revisions.json", size > 0xFFFF ? json.toUtf8() : withLength(json));
        // Makes the loader forget its index and read the one just written. If it couldn't, the
        // picture would be downloaded again.
        restart();
        EXPECT_TRUE(load(picture));
        EXPECT_EQ(downloads("static/pictures/red.png"), 0u) << size;
    }
}

TEST_F(CachingLoaderTest, aBrokenFileCostsItselfAlone)
{
    EXPECT_FALSE(load("static/pictures/broken.png"));
    EXPECT_FALSE(fileExists(storage.path() + "/static/pictures/broken.png"));
    EXPECT_TRUE(load("static/pictures/red.png"));
    restart();
    EXPECT_TRUE(load("static/text.json"));
    restart();
    // Both files are damaged behind the loader's back. Each has to be noticed when it is read and
    // fetched once more.
    writeFile(storage.path() + "/static/pictures/red.png", "half a pic");
    writeFile(storage.path() + "/static/text.json", "[");
    EXPECT_TRUE(load("static/pictures/red.png"));
    EXPECT_TRUE(load("static/text.json"));
    EXPECT_EQ(loader.getAsset("static/text.json"), "[1]");
    EXPECT_EQ(downloads("static/pictures/red.png"), 1u);
}

TEST_F(CachingLoaderTest, aFileThatCouldNotBeSentIsAskedForAgain)
{
    for (const auto kind : { Fault::STATUS_500, Fault::CUT_SHORT })
        backend.misbehave({ .kind = kind, .path = "static/pictures/red.png" });
    // Nine lost connections come on top of the two faults above, and the load still has to
    // succeed.
    backend.misbehave({ .kind = Fault::DROP, .path = "static/pictures/red.png", .times = 9 });
    EXPECT_TRUE(load("static/pictures/red.png")) << "the connection was lost for a minute";
    // An error from the server that doesn't end makes the load give up at last, whereas a file
    // that doesn't exist is asked for just once.
    backend.misbehave({ .kind = Fault::STATUS_500, .path = "static/text.json", .times = -1 });
    EXPECT_FALSE(load("static/text.json"));
    EXPECT_FALSE(load("static/pictures/none.png"));
    EXPECT_EQ(downloads("static/pictures/none.png"), 1u) << "there is none";
}

TEST_F(CachingLoaderTest, nobodyWaitsForAFileThatHasFailedOnce)
{
    backend.misbehave({ .kind = Fault::DROP, .path = "static/pictures/red.png", .times = -1 });
    loader.load("static/pictures/red.png", {});
    EXPECT_EQ(loader.numFilesLeft(), 1);
    // After its first failure the file no longer counts as left, so nobody is held up, but it
    // stays pending and is tried again until the server behaves.
    EXPECT_TRUE(waitUntil([&] { return loader.numFilesLeft() == 0; }));
    EXPECT_EQ(loader.getNumPendingAssets(), 1);
    backend.behave();
    EXPECT_TRUE(waitUntil([&] { return !loader.getAsset("static/pictures/red.png").isNone(); }));
}

TEST_F(CachingLoaderTest, aNewerRevisionBringsANewIndex)
{
    EXPECT_TRUE(load("static/text.json"));
    // There is no restart in between, so the loader must notice by itself that its index belongs
    // to another revision.
    MainDefines::REVISION = 2; // after a reload
    EXPECT_TRUE(load("static/pictures/red.png"));
    EXPECT_EQ(downloads("static/generated/revisions.json"), 2u);
}

TEST_F(CachingLoaderTest, withoutARevisionIndexOrRoomOnDiskFilesStillCome)
{
    backend.misbehave({ .kind = Fault::NOT_JSON, .path = "static/generated/revisions.json" });
    // A plain file where the folder should be keeps anything from being stored. It has to be there
    // before the first load creates the folder.
    writeFile(storage.path() + "/static", "in the way of all folders");
    EXPECT_TRUE(load("static/pictures/red.png"));
    restart();
    EXPECT_TRUE(load("static/pictures/red.png"));
    // Nothing could be kept, so the picture is fetched again after the restart.
    EXPECT_EQ(downloads("static/pictures/red.png"), 1u);
}

TEST_F(CachingLoaderTest, aPictureNeedsNoExtension)
{
    EXPECT_TRUE(load("static/avatar?type=large"));
    // The width of 8 shows that the content was read as a picture, although the name doesn't say
    // so.
    EXPECT_EQ(loader.getAsset("static/avatar?type=large").as<Loader>()->width(), 8);
}

TEST_F(CachingLoaderTest, strangersSendPicturesButNoDrawings)
{
    write("static/drawing.svg",
        "<svg xmlns='http://www.w3.org/2000/svg'><symbol id='FromElsewhere'/><rect width='8' height='8'/>"
        "</svg>");
    // The same server under another host name counts as a stranger.
    const QString stranger = QString::fromStdString(backend.baseUrl()).replace("127.0.0.1", "localhost");
    EXPECT_TRUE(load(stranger + "static/pictures/red.png"));
    EXPECT_FALSE(load(stranger + "static/drawing.svg"));

    const auto renderer = make<ImageRenderer>("");
    bool isShown = false;
    renderer->imageUpdateSignal.add(
        [&](const Ref<ImageRendererBase>&, const Ref<Node>& image) { isShown = bool(image); });
    // The program's own drawing is shown, but its symbol must stay out of the shared library.
    renderer->setData("static/drawing.svg");
    EXPECT_TRUE(waitUntil([&] { return isShown; }));
    EXPECT_FALSE(ClipLibrary::shared().has("FromElsewhere")) << "among the program's own";
    renderer->dispose();
}

TEST_F(CachingLoaderTest, pathsNeverLeaveTheirFolder)
{
    write("outside.json", "[1]");
    // Both addresses lead out of the storage folder. The second writes its dots as %2e and goes up
    // three times from static/pictures: to static, to the storage folder and to the folder around
    // it.
    for (const char* url : { "../outside.json", "static/pictures/%2e%2e/%2e%2e/%2e%2e/outside.json" })
        EXPECT_TRUE(load(url)) << url;
    // Waits until everything is written; before that a missing file would prove nothing.
    restart();
    EXPECT_FALSE(fileExists(QFileInfo(storage.path()).path() + "/outside.json"));
}

TEST_F(CachingLoaderTest, picturesKeepTheirProportionsInABox)
{
    // The width of -1 is left open and follows from the height: 8 by 4 at a height of 40 is 80
    // wide. The last -1 puts the picture to the left of its origin, at -80.
    const auto renderer = make<ImageRenderer>("person.photo", Ref<Container>(), QPointF(-1, 40), -1);
    int shown = 0;
    // A missing picture adds 100, so a sum of 1 means one picture and no loss.
    renderer->imageUpdateSignal.add(
        [&](const Ref<ImageRendererBase>&, const Ref<Node>& image) { shown += image ? 1 : 100; });
    const auto person = make<Dict>(Dict { { "photo", "static/pictures/red.png" } });
    renderer->setData(make<Dict>(Dict { { "person", person } }));
    ASSERT_TRUE(waitUntil([&] { return shown == 1; }));
    const Ref<Node> image = renderer->displayObject().as<Container>()->childAt(0);
    EXPECT_EQ(image->width(), 80);
    EXPECT_EQ(image->x(), -80);
    renderer->dispose();
}

TEST_F(CachingLoaderTest, allViewsOfAPictureShowIt)
{
    std::vector<Ref<GpuImageRenderer>> renderers;
    for (int i = 0; i < 2; ++i) {
        renderers.push_back(make<GpuImageRenderer>("", Ref<Container>(), QPointF(), 1, true));
        renderers.back()->setData("static/pictures/red.png");
    }
    const auto isShown = [](const auto& renderer) {
        // The word template is needed because the type of renderer isn't known until the lambda is
        // used.
        return renderer->displayObject().template as<Container>()->size() == 1;
    };
    EXPECT_TRUE(waitUntil([&] { return std::ranges::all_of(renderers, isShown); }));
    // Checked once both views have their picture.
    EXPECT_TRUE(loader.getAsset("static/pictures/red.png").isNone()) << "the textures have its pixels";
    for (const auto& renderer : renderers)
        renderer->dispose();
}
