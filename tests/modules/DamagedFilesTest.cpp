/*
 * Damages what the program has stored on the device and checks that it then works as if the file
 * were missing. Each row of the test pairs a stored path with a function that uses that file and
 * has it written again. For each kind of damage the function runs once on good data and once on
 * spoilt data, with `settle` in between so that writing has ended. The fixture serves three small
 * files from a local backend and keeps user data, storage and drawings below one temporary folder.
 */
#include "localbackend/LocalBackend.h"
#include "runtime/clip/DrawingStore.h"
#include "runtime/core/Mistakes.h"
#include "runtime/data/Json.h"
#include "runtime/data/Uri.h"
#include "runtime/device/Purchases.h"
#include "runtime/files/Stores.h"
#include "runtime/time/Background.h"
#include "support/Damages.h"
#include "support/MovedFolder.h"
#include "support/Waiting.h"
#include "ui/assets/CachingLoader.h"

#include <QTemporaryDir>
#include <QThreadPool>

#include <gtest/gtest.h>

namespace {

/// All that the program keeps on a device, in folders of this test's own.
struct DamagedFiles : testing::Test {
    DamagedFiles()
    {
        writeFile(content.filePath("static/text.json"), "[1,2,3,4,5]");
        QImage red(8, 4, QImage::Format_ARGB32);
        red.fill(Qt::red);
        // QImage::save makes no folders, so this relies on `static` being there from the write
        // above.
        red.save(content.filePath("static/red.png"));
        writeFile(content.filePath("static/drawing.svg"),
            "<svg xmlns='http://www.w3.org/2000/svg'><rect width='8' height='8'/></svg>");
        backend.start();
    }
    ~DamagedFiles() override
    {
        // These are shared by the whole process and would carry this test's state into the next.
        // The body runs before the members are destroyed, so the temporary folders still exist
        // here.
        AssetLoader::reset();
        AssetLoader::instance().restoreDefaults();
        CachingLoader::forgetIndexes();
        DrawingStore::setFolder({});
    }

    /// After all is written.
    void settle() const
    {
        // The second round waits for what the first step of the clock has set going.
        for (int i = 0; i < 2; ++i) { // the index of files follows them
            waitUntil([] { return background::Awaited::count() == 0; });
            Clock::get().advance(2000);
        }
        QThreadPool::globalInstance()->waitForDone();
    }

    bool loads(const QString& file) const
    {
        // Index and loader are dropped first, so that a later call can't be answered by what an
        // earlier one left in memory.
        CachingLoader::forgetIndexes();
        AssetLoader::reset();
        AssetLoader& loader = AssetLoader::instance();
        loader.init(QString::fromStdString(backend.baseUrl()));
        for (const char* type : { VECTOR_CLIP, "png", "json" })
            loader.setLoaderByType<CachingLoader>(type);
        loader.load(file, {});
        return waitUntil([&] { return !loader.getAsset(file).isNone(); });
    }
    bool sells() const
    {
        const auto products = readJson(R"([{"productId": "purse"}])").as<List<>>();
        const auto billing
            = make<SimulatedBilling>(products, device.filePath("user/Velmora/simulated-store.json"));
        // Stays -1 until the product information arrives. An answer that lists no purchases gives
        // 0, which doesn't end the wait either.
        int purchases = -1;
        billing->on(BillingExtension::PRODUCT_INFO_RECEIVED, [&](StoreEvent& event) {
            purchases = int(
                elements<Dict>(readMember(readJson(unescape(event.data.toString())), "purchases")).size());
        });
        // Has to come before the request, whose answer is expected to list this purchase.
        billing->payLater("purse");
        billing->requestProductInfo({ "purse" }, {});
        return waitUntil([&] { return purchases > 0; });
    }
    bool draws() const
    {
        DrawingStore::setFolder(device.filePath("drawings"));
        QImage picture(3, 2, QImage::Format_ARGB32_Premultiplied);
        picture.fill(Qt::red);
        // The same entry is handed out for drawing and compared at the end, so only a stored copy
        // that has changed can fail.
        const DrawingStore::Entry entry { { 1, 2, 3, 4 }, picture };
        const auto drawn = DrawingStore::get("a ball", [&] { return entry; });
        return drawn.box == entry.box && drawn.picture == picture;
    }

    // The order counts: the folders and the backend below take their paths from these two, and are
    // destroyed before them.
    const QTemporaryDir device, content;
    const MovedFolder user { Folder::User, device.filePath("user") };
    const MovedFolder storage { Folder::Storage, device.filePath("storage") };
    LocalBackend backend { { .content = { content.path().toStdString() }, .secret = "s" } };
};

} // namespace

TEST_F(DamagedFiles, countAsMissing)
{
    const struct {
        const char* file;
        std::function<bool()> isFine; // uses and writes it
    } rows[] {
        { "user/Velmora/secrets",
            [] {
                const auto store = make<SecretStore>();
                store->get("token");
                store->set("token", "abc");
                return make<SecretStore>()->get("token") == "abc";
            } },
        { "user/Velmora/simulated-store.json", [&] { return sells(); } },
        { "storage/static/revisions.json", [&] { return loads("static/red.png"); } },
        { "storage/static/red.png", [&] { return loads("static/red.png"); } },
        { "storage/static/text.json", [&] { return loads("static/text.json"); } },
        { "storage/static/drawing.svg", [&] { return loads("static/drawing.svg"); } },
        { "drawings", [&] { return draws(); } },
    };
    const ExpectedMistakes mistakes; // the developers hear of damaged secrets
    for (const auto& [file, isFine] : rows)
        for (const Damage& damage : DAMAGES) {
            EXPECT_TRUE(isFine()) << file;
            settle();
            // Anything but 1 fails, so damage that hit nothing isn't taken for damage survived.
            EXPECT_EQ(damage.inflictOn(device.filePath(file)), 1) << file;
            EXPECT_TRUE(isFine()) << file << ", " << damage.name;
            settle();
        }
}
