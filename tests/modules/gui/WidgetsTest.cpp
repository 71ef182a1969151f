/*
 * Checks three widgets against small clips and textures built in memory: a progress bar that picks
 * a frame, a button that animates by itself, and an icon that takes its picture from an atlas.
 * Time passes only as the button test advances the shared clock, so its steps build on each other
 * and their order matters.
 */
#include "modules/gui/view/ui/AnimatedButton.h"
#include "modules/gui/view/ui/GpuIcon.h"
#include "modules/gui/view/ui/ProgressBar.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/data/Json.h"

#include <gtest/gtest.h>

namespace {

Ref<Clip> clip(const QByteArray& content)
{
    ClipLibrary library;
    // The content begins inside the opening symbol tag, so callers pass attributes first and must
    // close the tag with > themselves.
    library.addDocument(
        "<svg xmlns=\"http://www.w3.org/2000/svg\"><symbol id=\"Thing\" " + content + "</symbol></svg>",
        "test.svg");
    return library.make("Thing");
}

} // namespace

TEST(ProgressBar, showsTheNearestFrame)
{
    // With 11 frames the frame is 1 plus the progress times 10, rounded: 0.94 gives 9.4, then 9,
    // so frame 10. Progress outside 0 to 1 is clamped, and NAN counts as 0.
    ProgressBar bar(clip("data-frames=\"11\" data-stop=\"true\">"));
    for (const auto& [progress, frame] :
        { std::pair { 0., 1 }, { 0.5, 6 }, { 0.94, 10 }, { 1., 11 }, { 7., 11 }, { -3., 1 }, { NAN, 1 } }) {
        bar.setProgress(progress);
        EXPECT_EQ(bar.displayObject()->currentFrame(), frame) << progress;
    }
}

TEST(AnimatedButton, movesFromTimeToTimeWhileNobodyUsesIt)
{
    const auto skin = clip("data-frames=\"12\"><g data-frame=\"1\" data-label=\"_up\"/>"
                           "<g data-frame=\"9\" data-label=\"_inactive\"/>");
    const auto button = make<AnimatedButton>(skin, "Invite");
    const auto movesWithin = [&](double milliseconds) {
        bool hasMoved = false;
        // Frames are compared at every step of 20 ms, since an animation that ends on the frame
        // where it began would not show in a comparison of start and end. The loop runs on after a
        // movement, so the clock always advances by the whole span.
        for (double time = 0; time < milliseconds; time += 20) {
            const int frame = skin->currentFrame();
            Clock::get().advance(20);
            hasMoved |= skin->currentFrame() != frame;
        }
        return hasMoved;
    };
    EXPECT_FALSE(movesWithin(1900));
    EXPECT_TRUE(movesWithin(3000));
    EXPECT_TRUE(movesWithin(5000)); // and again
    button->disable();
    EXPECT_FALSE(movesWithin(9000));
    // A disabled button rests on its inactive frame, even over a span longer than those in which
    // it moved before.
    EXPECT_EQ(skin->currentLabel(), "_inactive");
    button->enable();
    EXPECT_TRUE(movesWithin(5000));
    button->destruct();
    // An animation already under way may still finish, so its result is ignored here and only the
    // time after it must be still.
    movesWithin(1000); // to the end of what it has begun
    EXPECT_FALSE(movesWithin(5000));

    const auto plain = clip("data-frames=\"12\" data-stop=\"true\"><g data-frame=\"1\" data-label=\"_up\"/>");
    const auto still = make<AnimatedButton>(plain);
    Clock::get().advance(5000);
    EXPECT_EQ(plain->currentFrame(), 1);
}

TEST(GpuIcon, keepsItsPictureWhenThereIsNoneOfThatName)
{
    const auto atlas = make<gpu::TextureAtlas>(make<gpu::Texture>(QImage(8, 8, QImage::Format_ARGB32)),
        readJson(
            R"({"subtextures":[{"n":"money.png","x":0,"y":0,"w":4,"h":4},{"n":"fans.png","x":4,"y":0,"w":4,"h":4}]})"));
    const auto slot = make<Container>();
    GpuIcon icon(slot);
    // Without an atlas the call adds no image to the slot and must not fail.
    icon.setIcon("money"); // no atlas yet
    EXPECT_EQ(slot->size(), 0);
    // The ending is appended to each name, so "money" finds "money.png".
    icon.init(atlas, ".png");
    icon.setIcon("money");
    const auto image = slot->childAt(0).as<gpu::Image>();
    EXPECT_EQ(image->texture(), atlas->texture("money.png"));
    // An empty or unknown name only hides the image. The same object is shown again as soon as a
    // name is found.
    icon.setIcon("");
    icon.setIcon("nothing");
    EXPECT_FALSE(image->visible());
    icon.setIcon("fans");
    EXPECT_TRUE(image->visible());
    EXPECT_EQ(image->texture(), atlas->texture("fans.png"));
    EXPECT_EQ(GpuIcon(slot, atlas).displayObject()->size(), 1); // it takes the image that is there
}
