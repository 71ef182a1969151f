/*
 * Plays a stretch of a clip's frames by starting the clip and checking once per frame whether it
 * has arrived. The list keeps only weak references, through which a later call for the same clip
 * finds the playback under way. Arrival, replacement and an explicit stop all go through `take`,
 * which removes the list entry and the clock's handler before the callback runs, so a callback may
 * start the same clip again. The two functions at the end act on clips directly, without a
 * playback.
 */
#include "ui/utils/ClipUtils.h"

#include "runtime/time/Clock.h"

namespace ClipUtils {

namespace {

    /// One clip on its way; it holds the clip until it has arrived. The clock holds it in turn, and drops it
    /// at a reload.
    class Playback : public Object {
    public:
        // Both ends are kept between 1 and the last frame. Asked for 5 to 99 in a clip of 10
        // frames, it plays 5 to 10; frame 99 would never be reached, and the callback would never
        // come.
        Playback(const Ref<Clip>& clip, int startFrame, int endFrame, const Handler& callback, int delay)
            : clip(clip)
            , callback(callback)
            , m_startFrame(std::clamp(startFrame, 1, clip->totalFrames()))
            , m_endFrame(std::clamp(endFrame, 1, clip->totalFrames()))
            , m_delay(delay)
        {
        }
        bool livesInItsFunctions() const override { return true; }

        void start()
        {
            clip->goToAndStop(m_startFrame);
            if (m_delay <= 0)
                play();
            Clock::get().onFrame(this, &Playback::watch);
        }
        void end() { Clock::get().offFrame(this, &Playback::watch); }

        const Ref<Clip> clip;
        const Handler callback;

    private:
        void play()
        {
            if (m_startFrame < m_endFrame) // else it would run on from there
                clip->goToAndPlay(m_startFrame);
        }
        // A delay of 3 is counted down in three calls, the third of which starts the clip; the end
        // is looked for from the fourth on. If the start isn't before the end, the first look ends
        // the playback.
        void watch()
        {
            if (m_delay > 0) {
                if (--m_delay == 0)
                    play();
            } else if (clip->currentFrame() >= m_endFrame)
                stopPlayback(clip, true);
        }

        const int m_startFrame;
        const int m_endFrame;
        int m_delay;
    };

    std::vector<Weak<Playback>>& playbacks()
    {
        static auto& playbacks = *new std::vector<Weak<Playback>>;
        return playbacks;
    }

    /// None if the clip isn't being played.
    Ref<Playback> take(const Ref<Clip>& clip)
    {
        // Entries whose playback is gone must leave first, as the search below dereferences each
        // one.
        std::erase_if(playbacks(), [](const auto& playback) { return !playback; });
        const auto found
            = std::ranges::find_if(playbacks(), [&](const auto& playback) { return playback->clip == clip; });
        if (found == playbacks().end())
            return {};
        const Ref<Playback> taken = found->lock();
        playbacks().erase(found);
        taken->end();
        return taken;
    }

} // namespace

void playFrames(const Ref<Clip>& clip, int startFrame, int endFrame, const Handler& callback, int delay)
{
    // The earlier callback runs before the new playback exists. If it starts this clip again, that
    // playback ends without its own callback, so two callbacks that restart each other can't go
    // round forever.
    if (const auto earlier = take(clip)) {
        earlier->callback(clip);
        take(clip); // what the callback has begun is replaced too
    }
    const auto playback = make<Playback>(clip, startFrame, endFrame, callback, delay);
    playbacks().push_back(playback);
    playback->start();
}

void playFrameLabels(const Ref<Clip>& clip, const QString& fromLabel, const QString& toLabel,
    const Handler& callback, int delay)
{
    // Zero means not found yet, as frames count from 1. If a name occurs twice, the first label
    // wins.
    int frames[2] = { 0, 0 };
    for (const auto& label : clip->labels())
        for (int i = 0; i < 2; ++i)
            if (frames[i] == 0 && label.name == (i == 0 ? fromLabel : toLabel))
                frames[i] = label.frame;
    if (frames[0] == 0 || frames[1] == 0)
        throw Error("ClipUtils::playFrameLabels - one of the given labels is not defined in Clip");
    playFrames(clip, frames[0], frames[1], callback, delay);
}

void stopPlayback(const Ref<Clip>& clip, bool callCallback)
{
    // Held until the callback has returned: when `watch` calls, `clip` refers to a member of this
    // playback.
    const auto playback = take(clip);
    clip->stop();
    if (playback && callCallback)
        playback->callback(clip);
}

} // namespace ClipUtils

void stopClipsRecursive(const Ref<Node>& node)
{
    if (const auto clip = node.as<Clip>())
        clip->stop();
    if (const auto container = node.as<Container>())
        for (int i = container->size() - 1; i >= 0; --i)
            stopClipsRecursive(container->childAt(i));
}

void showIcon(const Ref<Clip>& icon, const QString& label)
{
    const bool isShown = !label.isEmpty() && icon->hasLabel(label);
    icon->setVisible(isShown);
    if (isShown)
        icon->goToAndStop(label);
    else
        icon->goToAndStop(1);
}
