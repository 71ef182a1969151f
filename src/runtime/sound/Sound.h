#pragma once

#include "runtime/net/Download.h"

#include <limits>

class Mixer;

/// One playing of a sound. It goes on, and stays alive, also if nobody keeps it.
class SoundChannel : public EventDispatcher {
public:
    static constexpr auto COMPLETE = "soundComplete"; // at its own end, not when it is stopped

    SoundChannel(double position, int times, double volume)
        : m_position(position)
        , m_times(times)
        , m_volume(volume)
    {
    }
    void stop();

private:
    friend class Mixer;
    friend class Sound;

    const double m_position;
    const int m_times;
    const double m_volume;
    bool m_isStopped = false;
    std::shared_ptr<const void> m_samples; // also when it is stopped: what plays anew is heard at once
};

/// A sound file, such as an mp3.
///
/// Events: those of a `UrlLoader`; `LoadEvent::COMPLETE` once it can be played, an `ErrorEvent` also for what
/// can't be read. Without a sound device all goes on as usual, in silence.
class Sound : public EventDispatcher {
public:
    static constexpr int ENDLESS = std::numeric_limits<int>::max();

    Sound() = default;
    explicit Sound(const QByteArray& file) { read(file); }

    /// A bad address fails like one that can't be reached.
    void load(const UrlRequest& request);
    double bytesLoaded() const { return m_download.bytesLoaded(); }
    double bytesTotal() const { return m_download.bytesTotal(); } // 0 as long as it isn't known

    /// Starts it at a position (ms), where it also begins anew, so many times. None if there is no device or
    /// no free channel.
    Ref<SoundChannel> play(double position = 0, int times = 1, double volume = 1);

    /// Stops all that plays.
    static void endRun();

private:
    friend class Mixer;
    struct Samples;

    void read(const QByteArray& file);
    void decode();
    void finishDecoding(const std::shared_ptr<Samples>& samples);

    Download m_download;
    QByteArray m_file; // empty if it can't be played
    std::weak_ptr<Samples> m_samples; // a channel that plays them holds them
    std::shared_ptr<Samples> m_shortSamples; // clicks are heard at once
    bool m_isLoading = false;
    bool m_isDecoding = false;
    std::vector<Ref<SoundChannel>> m_waiting; // for the samples
};
