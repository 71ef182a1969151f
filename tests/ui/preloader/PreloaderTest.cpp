/*
 * Fills a loading bar from the download's percentage and from finished steps, and fits the skin to
 * the stage. Frames 1 to 101 of the bar stand for 0 to 100 percent. The bar moves over time, so
 * frame() first lets the shared Clock run on by 5000 ms.
 */
#include "ui/preloader/Preloader.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/time/Clock.h"
#include "support/OnStage.h"

#include <gtest/gtest.h>

namespace {

// sizePanel, 600 x 400, is what gets fitted to the stage, not the larger rectangle of 800 x 800.
constexpr auto SKIN = R"(<svg xmlns="http://www.w3.org/2000/svg"><symbol id="Skin">
    <rect x="-400" y="-400" width="800" height="800"/>
    <g data-name="progress">
      <g data-name="sizePanel"><rect x="-300" y="-200" width="600" height="400"/></g>
      <g data-name="loaderProgressBar" data-frames="101" data-stop="true"><rect width="10" height="10"/></g>
    </g>
</symbol></svg>)";

struct PreloaderTest : testing::Test, OnStage {
    PreloaderTest()
    {
        library->addDocument(SKIN, "skin.svg");
        skin = library->make("Skin");
        preloader = make<Preloader>(skin);
        stage.resize({ 1000, 600 });
        stage.add(preloader->displayObject());
    }
    /// Where the bar comes to rest.
    int frame() const
    {
        Clock::get().advance(5000);
        return skin->need("progress.loaderProgressBar")->currentFrame();
    }

    Ref<ClipLibrary> library = make<ClipLibrary>();
    Ref<Clip> skin;
    Ref<Preloader> preloader;
};

} // namespace

TEST_F(PreloaderTest, theBarFillsWithEveryStep)
{
    QStringList steps;
    for (int i = 0; i < 13; ++i)
        steps << QString::number(i);
    preloader->setListNoteInterests(steps);
    EXPECT_EQ(frame(), 1);
    // The download is worth 10 percent, frame 11. The other 90 are shared by twelve of the
    // thirteen steps, 7.5 each: six give 11 + 45 = 56, and twelve fill the bar.
    preloader->setPercent(100);
    EXPECT_EQ(frame(), 11);
    // A lower percentage doesn't move the bar back, and an unknown name doesn't move it on.
    preloader->setPercent(10);
    preloader->requestFinished("stranger");
    EXPECT_EQ(frame(), 11);
    preloader->setPercent(100);
    for (int i = 0; i < 6; ++i)
        preloader->requestFinished(steps[i]);
    EXPECT_EQ(frame(), 56);
    for (int i = 6; i < 12; ++i)
        preloader->requestFinished(steps[i]);
    EXPECT_EQ(frame(), 101);
}

TEST_F(PreloaderTest, oneStepAloneFillsTheBar)
{
    preloader->setListNoteInterests({ "only" });
    EXPECT_EQ(frame(), 1);
    preloader->requestFinished("only");
    EXPECT_EQ(frame(), 101);
}

TEST_F(PreloaderTest, thePictureIsAsHighAsTheStage)
{
    EXPECT_EQ(skin->scaleX(), 1.5);
    // The scale becomes 1200 / 400 = 3, and x is half the width of 2000.
    stage.resize({ 2000, 1200 });
    EXPECT_EQ(skin->scaleY(), 3);
    EXPECT_EQ(skin->x(), 1000);
    preloader->hideImage();
    EXPECT_FALSE(skin->child("progress")->visible());
    preloader->dispose();
    // A disposed preloader no longer follows the stage.
    stage.resize({ 1000, 600 });
    EXPECT_EQ(skin->scaleY(), 3);
}
