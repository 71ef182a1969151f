/*
 * Loads the assets of a popup frame, builds the frame on a scaled canvas and checks where its
 * parts end up. Loading goes through the shared popup helper, which reports progress and hands
 * over the atlases; the frame needs these for init, after layout has told it the size of the
 * screen. The remaining steps use the finished frame: back button, close signal, headline and
 * disposal.
 */
#include "common/ui/components/GpuPopupBackgroundUi.h"
#include "modules/popups/GpuPopupHelper.h"
#include "support/OnStage.h"
#include "support/Texts.h"
#include "support/Waiting.h"
#include "ui/assets/CachingLoader.h"
#include "ui/gpu/GpuTextField.h"

#include <gtest/gtest.h>

namespace {

struct GpuPopupTest : testing::Test, OnStage {
    GpuPopupTest()
    {
        stage.resize({ 1024, 768 });
        AssetLoader::instance().setLoaderByType<CachingLoader>("json");
    }
    // The asset loader is shared, so the caching loader set for this test must not stay behind.
    ~GpuPopupTest() override { AssetLoader::instance().restoreDefaults(); }

    /// The buttons, from left to right.
    static std::vector<Ref<gpu::Button>> buttons(const Container& canvas)
    {
        std::vector<Ref<gpu::Button>> found;
        for (const auto& child : canvas.children())
            if (const auto button = child.as<gpu::Button>())
                found.push_back(button);
        // The order of the children says nothing about their place, so the buttons are sorted by
        // x; the back button is then at the front and the close button at the end.
        std::ranges::sort(found, {}, [](const auto& button) { return button->x(); });
        return found;
    }
    static Ref<GpuTextField> headline(const Container& canvas)
    {
        return canvas.children().back().as<GpuTextField>();
    }

    GpuPopupHelper& helper = GpuPopupHelper::getInstance();
    Ref<Container> canvas = make<Container>();
    Ref<GpuPopupBackgroundUi> frame = make<GpuPopupBackgroundUi>(canvas);
};

} // namespace

TEST_F(GpuPopupTest, aFrameIsBuiltFromItsAtlasAndKeepsToTheScreen)
{
    std::vector<double> progress;
    GpuPopupBackgroundUi::Atlases loaded;
    // This batch is replaced by the next before it is done, so its callback must not run.
    helper.loadAssets(
        { "app:/nothing" }, {}, [](const auto&) { FAIL() << "another batch has taken its place"; });
    // The added asset cannot be loaded but still counts as progress: two assets give 0.5 and 1,
    // while only one atlas arrives.
    helper.loadAssets(
        frame->getRequiredAssets() << "app:/nothing", [&](double part) { progress.push_back(part); },
        [&](const auto& atlases) { loaded = atlases; });
    // The font becomes ready separately from the atlases, so both are awaited.
    ASSERT_TRUE(waitUntil(
        [&] { return !loaded.empty() && GpuPopupHelper::fontName != GpuPopupHelper::FONT_NOT_LOADED; }));
    EXPECT_EQ(progress, std::vector<double>({ 0.5, 1 }));
    EXPECT_EQ(loaded.size(), 1u);

    // A canvas of 2730 x 1536 in the middle of a 4 : 3 screen.
    canvas->setScale(0.5);
    canvas->setX(-170.5);
    stage.add(canvas);
    frame->layout(1024, 768);
    frame->init(loaded, "Shop", true);
    ASSERT_EQ(buttons(*canvas).size(), 2u);
    const auto close = buttons(*canvas).back();
    // At scale 0.5 the offset of -170.5 hides 341 units on the left, and the 1024 of the screen
    // are 2048 units wide. The close button therefore ends 20 before 2389, and the back button
    // starts 20 after 341.
    EXPECT_DOUBLE_EQ(close->x() + close->width(), 341 + 2048 - 20);
    EXPECT_EQ(close->y(), 17);
    frame->showBackButton();
    EXPECT_DOUBLE_EQ(buttons(*canvas).front()->x(), 341 + 20);
    frame->hideBackButton();
    // A hidden back button remains a child of the canvas, so it is still the first one found.
    EXPECT_FALSE(buttons(*canvas).front()->visible());

    int closed = 0;
    frame->closeSignal.add([&] { ++closed; });
    close->dispatch(gpu::Button::TRIGGERED);
    EXPECT_EQ(closed, 1);

    // The new headline takes the place of "Shop", so there is still a single text field.
    frame->setHeadline("Packages");
    const auto words = canvas->children();
    EXPECT_EQ(
        std::ranges::count_if(words, [](const auto& node) { return bool(node.template as<GpuTextField>()); }),
        1);
    // A headline of blanks counts as none.
    frame->setHeadline("  ");
    EXPECT_EQ(canvas->size(), 4);
    frame->dispose();
    EXPECT_EQ(canvas->size(), 0);
}
