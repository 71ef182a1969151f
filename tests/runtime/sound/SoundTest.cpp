/*
 * Plays a short embedded beep, generated silence and files from storage, and checks when a channel
 * tells its end and when play gives no channel at all. Decoding goes on in the background after a
 * Sound is made or played, so tests wait for an event or until no background work is awaited.
 * Channels are limited and shared by all sounds, so the tests stop endless ones or call endRun.
 */
#include "runtime/sound/Sound.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "runtime/time/Background.h"
#include "support/Waiting.h"

#include <gtest/gtest.h>

namespace {

/// A fifth of a second.
const QByteArray beep
    = QByteArray::fromBase64("/+MYxAANOJa0eUgAAA9tvwHd3d3/hERE/d3d/lJFwVgDgAwA4Lz6ggcxOH+CDruX85y/"
                             "nOnlwQdKAMP5MEOA393SJoiwyxM//+MYxAYOiPKkAZRQ"
                             "AOOaK1HKFbf4WeFIgdwwBjwUnAO6SEaSHgc6GJ/CSAyBRFYRQiv/yEej044iBX/"
                             "CQNCUJA1V5Xt8lMtm/+MYxAYOMQawAZlAAKU///T29xuWx59Y"
                             "r//8+/5v9MEZkIAzIHLW6//YODISgEhODotZP/8JUJ9NZJ4Jf8rOrUxBTUUzLjEw/"
                             "+MYxAgAAANIAcAAADBVVVVVVVVVVVVVVVVVVVVVVVVVVVVV"
                             "VVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVVV");

/// Counts the ends that a channel tells.
std::shared_ptr<int> ends(const Ref<SoundChannel>& channel)
{
    // The count is shared with the listener, which stays on the channel after this function
    // returns.
    const auto count = std::make_shared<int>(0);
    channel->on(SoundChannel::COMPLETE, [count] { ++*count; });
    return count;
}

QString outcome(const QString& address)
{
    const auto sound = make<Sound>();
    QString end;
    sound->on(LoadEvent::COMPLETE, [&] { end = "complete"; });
    sound->on(ErrorEvent::IO_ERROR, [&](ErrorEvent& event) { end = "error: " + event.text; });
    sound->load({ address });
    EXPECT_TRUE(waitUntil([&] { return !end.isEmpty(); }));
    return end;
}

} // namespace

TEST(Sound, tellsItsNaturalEndAndNoOther)
{
    const auto sound = make<Sound>(beep);
    const auto first = sound->play(); // before it is decoded
    const auto stopped = sound->play();
    ASSERT_TRUE(first && stopped);
    const auto firstEnds = ends(first), stoppedEnds = ends(stopped);
    stopped->stop();
    EXPECT_TRUE(waitUntil([&] { return *firstEnds == 1; }));

    const auto endless = sound->play(0, Sound::ENDLESS, 0.5);
    // The first channel has played to its end, so the sound is decoded by now and a start beyond
    // its length can be refused.
    EXPECT_FALSE(sound->play(1'000'000)); // past its end
    const auto again = sound->play(100, 2);
    const auto endlessEnds = ends(endless), againEnds = ends(again);
    EXPECT_TRUE(waitUntil([&] { return *againEnds == 1; }));
    endless->stop();
    // Stopping twice is allowed, and neither stop counts as a natural end.
    endless->stop();
    EXPECT_EQ(*endlessEnds + *stoppedEnds, 0);
}

TEST(Sound, musicThatBeginsAnewIsntDecodedAgain)
{
    // Two seconds of silence: 8 bits, mono, 8000 in a second.
    const auto music = make<Sound>(QByteArray::fromHex("52494646a43e000057415645666d74201000000001000100"
                                                       "401f0000401f00000100080064617461803e0000")
        + QByteArray(16'000, '\x80'));
    const auto quiet = music->play(0, Sound::ENDLESS, 0.1);
    ASSERT_TRUE(quiet && waitUntil([] { return background::Awaited::count() == 0; }));
    quiet->stop();
    const auto loud = music->play(0, Sound::ENDLESS, 1);
    EXPECT_TRUE(loud);
    // Checked right after play, without waiting: decoding again for the new volume would show up
    // as awaited work.
    EXPECT_EQ(background::Awaited::count(), 0);
    loud->stop();
}

TEST(Sound, withoutAFreeChannelThereIsNone)
{
    const auto sound = make<Sound>(beep);
    EXPECT_TRUE(waitUntil([&] { return background::Awaited::count() == 0; }));
    int started = 0;
    // Endless sounds don't give their channels back, so play must fail at some point; the bound of
    // 1000 ends the loop if it doesn't.
    while (started < 1000 && sound->play(0, Sound::ENDLESS))
        ++started;
    EXPECT_GE(started, 8);
    EXPECT_LT(started, 1000);
    Sound::endRun();
    // endRun has freed the channels, so one can be had again. The call after it frees this one
    // too, for the tests that follow.
    EXPECT_TRUE(sound->play());
    Sound::endRun();
}

TEST(Sound, loadsFilesAndRefusesWhatIsNone)
{
    writeFile(pathInside(Folder::Storage, "sounds/beep.mp3"), beep);
    writeFile(pathInside(Folder::Storage, "sounds/page.mp3"), "<html>not found</html>");
    EXPECT_EQ(outcome("app-storage:/sounds/beep.mp3"), "complete");
    // The content decides, not the name: a web page saved as mp3 is refused.
    EXPECT_TRUE(outcome("app-storage:/sounds/page.mp3").startsWith("error"));
    EXPECT_TRUE(outcome("app-storage:/sounds/missing.mp3").startsWith("error"));

    const auto broken = make<Sound>(QByteArray("no sound"));
    // Until decoding has failed, play can't know that the sound is broken and gives a channel.
    // That channel still tells an end, so whoever waits for it goes on; afterwards play gives
    // none.
    const auto told = ends(broken->play());
    EXPECT_TRUE(waitUntil([&] { return *told == 1; }));
    EXPECT_FALSE(broken->play());
}
