/*
 * Plays ranges of a clip's frames on the shared Clock and tells a handler when a range ends. A
 * clip has one playback at a time: starting another ends the running one and calls its handler,
 * while stopPlayback ends it silently.
 */
#include "ui/utils/ClipUtils.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/time/Clock.h"

#include <gtest/gtest.h>

TEST(ClipUtils, playsFromFrameToFrame)
{
    const auto library = make<ClipLibrary>();
    library->addDocument(R"(<svg xmlns="http://www.w3.org/2000/svg"><symbol id="Star" data-frames="9">
        <g data-frame="2" data-label="in"/><g data-frame="5" data-label="out"/></symbol></svg>)",
        "star.svg");
    const auto clip = library->make("Star");
    // 40 ms make one frame; the extra 20 keep the checks away from the border between two frames.
    const auto frames = [](int count) { Clock::get().advance(count * 40 + 20); };
    QStringList told;
    const auto tell = [&](const char* text) { return Handler([&told, text] { told << text; }); };

    ClipUtils::playFrameLabels(clip, "in", "out", tell("in"), 5);
    frames(1);
    EXPECT_EQ(clip->currentFrame(), 2) << "waits";
    ClipUtils::playFrames(clip, 3, 7, [&](const Ref<Clip>& played) {
        told << "at " + QString::number(played->currentFrame());
        // Started from within the handler, this range gives way to the one from 4 to 8, whose
        // start made the handler run, and its own handler stays silent.
        ClipUtils::playFrames(played, 1, 2, tell("never"));
    });
    EXPECT_EQ(told, QStringList("in")) << "counts as ended";
    EXPECT_THROW(ClipUtils::playFrameLabels(clip, "in", "nowhere"), Error);
    ClipUtils::playFrames(clip, 4, 8, tell("last"));
    EXPECT_EQ(told.size(), 2);
    frames(20);
    EXPECT_EQ(told.mid(2), QStringList("last"));
    EXPECT_EQ(clip->currentFrame(), 8);
    ClipUtils::playFrames(clip, 1, 8, tell("stopped"));
    ClipUtils::stopPlayback(clip);
    frames(20);
    EXPECT_EQ(told.size(), 3);

    for (const int frame : { 4, 9 }) {
        ClipUtils::playFrames(clip, frame, frame, tell("shown"));
        frames(3);
        EXPECT_EQ(clip->currentFrame(), frame) << "a range of one frame";
    }
    EXPECT_EQ(told.mid(3), QStringList({ "shown", "shown" }));

    auto left = library->make("Star");
    const Weak<Clip> gone(left);
    ClipUtils::playFrames(left, 1, 8, tell("never"));
    // After this nothing but left holds the clip, so dropping left frees it.
    Clock::get().endRun();
    left = nullptr;
    EXPECT_FALSE(gone) << "a reload ends it";
}
