/*
 * Loads atlases, plain files and fonts of the engine from files held in memory. Files::files says
 * what exists; a request waits until Files::answer() is called, so the tests decide what happens
 * between asking and hearing, such as a cancel or a cleared cache. Results reach a Listener or the
 * callbacks of a queue, and Files::asked shows which requests were really made. Atlases are cached
 * for the whole class, so a second loader can get one without a new request.
 */
#include "isoengine/util/assets/IsoEngineBitmapFontLoader.h"
#include "isoengine/util/assets/QueueLoaders.h"
#include "runtime/gpu/BitmapFont.h"
#include "runtime/gpu/Image.h"
#include "support/Files.h"
#include "support/Texts.h"

using testing::ElementsAre;

namespace {

// Both calls write to heard in the order they come; a test can take the list out with
// std::exchange() so that its next step starts from an empty one.
struct Listener : Object, IAssetListener {
    void assetLoaded(const QString& url, const Value& asset) override
    {
        heard << url;
        last = asset;
    }
    void assetError(const QString& url) override { heard << url + " failed"; }
    QStringList heard;
    Value last;
};

struct EngineAssetsTest : testing::Test {
    EngineAssetsTest()
    {
        const char* const full = R"({"subtextures": [{"n": "red", "x": 0, "y": 0, "w": 2, "h": 2}]})";
        const char* const half = R"({"subtextures": [{"n": "red", "x": 0, "y": 0, "w": 1, "h": 1}]})";
        // Each letter is a pixel and a slash ends a row: a.png is 4 by 2, its half 2 by 1. There
        // is b in half size only, and broken.json is cut short.
        Files::files = { { "a.json", full }, { "a.png", "rrbb/rrbb" }, { "a_half.json", half },
            { "a_half.png", "rb" }, { "b_half.json", half }, { "b_half.png", "rb" }, { "broken.json", "[" },
            { "broken.png", "r" } };
    }
    // Paints the red part onto 3 by 2 pixels, where a dot is a pixel left empty. Both resolutions
    // must fill 2 by 2 of them.
    static std::string seen(const Ref<gpu::TextureAtlas>& atlas)
    {
        return pictures::letters(pictures::painted(make<gpu::Image>(atlas->texture("red")), { 3, 2 }));
    }

    FilesAtHand served;
    Ref<IsoEngineTextureAtlasLoader> loader = make<IsoEngineTextureAtlasLoader>();
    Ref<Listener> listener = make<Listener>();
};

} // namespace

TEST_F(EngineAssetsTest, atlasesLoadOnceInEitherResolution)
{
    for (const bool full : { true, false }) {
        loader->loadTextureAtlas("a.json", "a.png", listener, {}, full);
        EXPECT_TRUE(listener->heard.isEmpty());
        Files::answer();
        EXPECT_THAT(std::exchange(listener->heard, {}), ElementsAre("a.json"));
        EXPECT_EQ(seen(listener->last.as<gpu::TextureAtlas>()), "rr./rr.");
        make<IsoEngineTextureAtlasLoader>()->loadTextureAtlas("a.json", "a.png", listener);
        EXPECT_THAT(std::exchange(listener->heard, {}), ElementsAre("a.json")); // at once
        EXPECT_THAT(std::exchange(Files::asked, {}),
            full ? ElementsAre("a.json", "a.png") : ElementsAre("a_half.json", "a_half.png"));
        // Without this the second round would find the full atlas and ask for no half files.
        IsoEngineTextureAtlasLoader::clearCache();
    }
}

TEST_F(EngineAssetsTest, atlasesArePaintedAgainAndComeBack)
{
    QRgb color = 0xFF00FF00;
    // Captures color by reference, so a later run paints with the value of that moment.
    const IsoEngineTextureAtlasLoader::Preprocessor paint
        = [&](QImage& pixels, const Value&, const QString&) { pixels.fill(color); };
    const auto second = make<IsoEngineTextureAtlasLoader>();
    for (const auto& each : { loader, second })
        each->loadTextureAtlas("a.json", "a.png", listener, paint);
    Files::answer();
    EXPECT_THAT(listener->heard, ElementsAre("a.json", "a.json"));
    const auto atlas = listener->last.as<gpu::TextureAtlas>();
    EXPECT_EQ(seen(atlas), "gg./gg.");

    color = 0xFF0000FF;
    IsoEngineTextureAtlasLoader::reprocessAssets();
    Files::answer();
    // The atlas held since before has the new color: reprocessing changes its page and does not
    // replace the object.
    EXPECT_EQ(seen(atlas), "bb./bb.");

    // The empty upload wipes the page; restore() has to load it and run paint again, or red would
    // come back.
    atlas->texture()->root().upload(QImage());
    atlas->texture()->root().restore();
    Files::answer();
    EXPECT_EQ(seen(atlas), "bb./bb.");

    IsoEngineTextureAtlasLoader::reprocessAssets();
    IsoEngineTextureAtlasLoader::clearCache(); // another club comes meanwhile
    loader->loadTextureAtlas("a.json", "a.png", listener, paint);
    Files::answer();
    EXPECT_EQ(seen(listener->last.as<gpu::TextureAtlas>()), "bb./bb.");
    // The cleared cache makes this a new atlas, though the old one was still being painted again.
    EXPECT_NE(listener->last, Value(atlas));
}

TEST_F(EngineAssetsTest, failuresAreToldOnceAndCancelledLoadsNever)
{
    const std::pair<QString, QString> cases[]
        = { { "missing", "missing.json failed" }, { "broken", "broken.json failed" } };
    for (const auto& [name, heard] : cases) {
        // For "missing", neither file exists, yet one failure is told, under the description's
        // name.
        loader->loadTextureAtlas(name + ".json", name + ".png", listener);
        Files::answer();
        EXPECT_THAT(std::exchange(listener->heard, {}), ElementsAre(heard));
    }
    loader->loadTextureAtlas("a.json", "a.png", listener);
    loader->cancel();
    Files::answer();
    EXPECT_TRUE(listener->heard.isEmpty());
}

TEST_F(EngineAssetsTest, listsOfAtlasesLeaveOutWhatFails)
{
    const auto queue = make<IsoEngineTextureAtlasQueueLoader>();
    std::vector<double> progress;
    QStringList names;
    const auto load = [&](const QStringList& list) {
        queue->load(
            list, false, [&](double part) { progress.push_back(part); },
            [&](const IsoEngineTextureAtlasQueueLoader::Atlases& atlases) {
                names << "done";
                for (const auto& [name, atlas] : atlases)
                    names << name;
            });
    };
    load({ "a", "missing", "b" });
    Files::answer();
    // A name that fails counts as done too, so three names give thirds.
    EXPECT_THAT(progress, ElementsAre(1.0 / 3, 2.0 / 3, 1));
    EXPECT_THAT(std::exchange(names, {}), ElementsAre("done", "a", "b"));
    load({});
    // An empty list is done at once, without Files::answer().
    EXPECT_THAT(std::exchange(names, {}), ElementsAre("done"));
    load({ "broken" });
    queue->cancel();
    Files::answer();
    EXPECT_TRUE(names.isEmpty());
}

TEST_F(EngineAssetsTest, listsOfFilesLoadOneByOneAndLeaveOthersTheirListeners)
{
    const auto queue = make<IsoEngineQueueLoader>();
    std::vector<double> progress;
    int finished = 0;
    const auto load = [&] {
        for (const auto* file : { "a.png", "missing.png" })
            queue->enqueue(file);
        queue->loadQueue([&](double part) { progress.push_back(part); }, [&] { ++finished; });
    };
    load();
    EXPECT_EQ(queue->getProgress(), 0.25); // half of the first
    Files::answer();
    EXPECT_THAT(progress, ElementsAre(0.5, 1));
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(queue->getProgress(), 1);
    EXPECT_TRUE(queue->getAsset("a.png"));
    EXPECT_FALSE(queue->getAsset("missing.png"));

    // Lets a.png be requested anew, so that it is still on its way when the queue is cancelled.
    AssetLoader::instance().unload("a.png");
    queue->cancel();
    load();
    AssetLoader::instance().load("a.png", listener);
    // Takes away only the queue's own interest in a.png: the listener asked for the same file and
    // still hears of it.
    queue->cancel();
    Files::answer();
    EXPECT_EQ(finished, 1);
    EXPECT_THAT(listener->heard, ElementsAre("a.png"));
}

TEST_F(EngineAssetsTest, fontsAreMadeOfTheirDescriptionAndPage)
{
    Files::files["a.fnt"] = R"(<font><info face="Blocks" size="4"/><common lineHeight="4" base="3" pages="1"/>
        <pages><page id="0" file="a.png"/></pages>
        <chars><char id="73" x="0" y="0" width="1" height="2" xoffset="0" yoffset="1" xadvance="2"/></chars></font>)";
    const auto fonts = make<IsoEngineBitmapFontLoader>();
    fonts->loadFont("a.fnt", "a.png", listener);
    Files::answer();
    EXPECT_EQ(listener->last.as<gpu::BitmapFont>()->name(), "Blocks");
    fonts->loadFont("missing.fnt", "a.png", listener);
    Files::answer();
    EXPECT_THAT(listener->heard, ElementsAre("a.fnt", "missing.fnt failed"));
}
