/*
 * Decodes sound files into raw samples and plays them on the channels of one SDL_mixer device,
 * which is opened when it is first asked for. A file is decoded as soon as it is read, which shows
 * whether it can be played. `play` starts samples that are still in memory, or lets the channel
 * wait until a decoding has brought them. Each start gets a serial number, so that the main thread
 * can tell a playing's own end from one that was stopped meanwhile.
 */
#include "runtime/sound/Sound.h"

#include "runtime/app/Errors.h"
#include "runtime/time/Background.h"

#include <QCoreApplication>

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include <atomic>
#include <mutex>

namespace {

constexpr int CHANNELS = 32;
constexpr int RATE = 44'100;
constexpr int SIDES = 2;
constexpr int FRAME_SIZE = SIDES * sizeof(int16_t);
constexpr int BUFFER = 1024; // frames: 23 ms until a click is heard
constexpr uint32_t SHORT = RATE * FRAME_SIZE; // bytes of a second

} // namespace

/// A sound as the device plays it.
struct Sound::Samples {
    explicit Samples(Mix_Chunk* chunk)
        : chunk(chunk)
    {
    }
    // The device plays a `part` that points into this chunk, not the chunk itself, so
    // Mix_FreeChunk wouldn't halt it. Whoever plays has to hold the samples.
    ~Samples() { Mix_FreeChunk(chunk); }

    Mix_Chunk* const chunk;
};

/// The one sound device. Its own thread tells the end of a playing, which is then handled on the main one.
class Mixer {
public:
    static Mixer& get()
    {
        if (!s_mixer)
            s_mixer = new Mixer;
        return *s_mixer;
    }
    /// None before the first sound.
    static Mixer* ifAny() { return s_mixer; }

    bool isOpen() const { return m_isOpen; }
    bool hasFreeChannel() { return freeChannel() != m_playing.end(); }

    /// False if it isn't to be heard.
    bool start(const Ref<SoundChannel>& channel, const std::shared_ptr<Sound::Samples>& samples)
    {
        const auto playing = m_isOpen ? freeChannel() : m_playing.end();
        if (playing == m_playing.end() || channel->m_isStopped)
            return false;
        const Mix_Chunk& whole = *samples->chunk;
        // Whole frames keep left and right in step: 500 ms are 22,050 frames, so 88,200 bytes are
        // skipped. A position beyond the end is cut to the length and leaves an empty part.
        const double frames = std::floor(channel->m_position / 1000 * RATE);
        const uint32_t skipped = toUint(std::clamp(frames * FRAME_SIZE, 0.0, double(whole.alen)));
        const int number = int(playing - m_playing.begin());
        playing->channel = channel;
        channel->m_samples = samples;
        // The 0 says that the part doesn't own its bytes. Repeats begin where the part begins,
        // which is the position asked for.
        playing->part = { 0, whole.abuf + skipped, whole.alen - skipped, MIX_MAX_VOLUME };
        // Set before the start, since the device's thread may read it as soon as the channel
        // plays.
        m_serials[size_t(number)] = ++m_lastSerial;
        Mix_Volume(number, toInt(std::clamp(channel->m_volume, 0.0, 1.0) * MIX_MAX_VOLUME));
        // The library counts repeats, not playings: 3 times are 2 repeats, and -1 repeats without
        // end.
        if (Mix_PlayChannel(
                number, &playing->part, channel->m_times == Sound::ENDLESS ? -1 : channel->m_times - 1)
            < 0)
            playing->channel = nullptr;
        return bool(playing->channel);
    }

    void stop(const SoundChannel* channel)
    {
        for (int number = 0; number < CHANNELS; ++number)
            if (m_playing[size_t(number)].channel == channel)
                stop(number);
    }
    void stopAll()
    {
        for (int number = 0; number < CHANNELS; ++number)
            stop(number);
    }

private:
    struct Playing {
        Ref<SoundChannel> channel; // none if it is free
        // The device keeps a pointer to it, so it has to stay in place while the channel plays.
        Mix_Chunk part {};
    };

    Mixer()
    {
        qputenv("SDL_NO_SIGNAL_HANDLERS", "1"); // Ctrl+C ends the program as ever
        m_isOpen
            = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(RATE, AUDIO_S16SYS, SIDES, BUFFER) == 0;
        if (!m_isOpen)
            return;
        Mix_AllocateChannels(CHANNELS);
        // Runs on the device's thread, or inside Mix_HaltChannel. It just reads an atomic number
        // and leaves the rest to the main thread's queue.
        Mix_ChannelFinished([](int number) {
            const uint64_t serial = s_mixer->m_serials[size_t(number)];
            if (qApp)
                QMetaObject::invokeMethod(
                    qApp, [number, serial] { s_mixer->finish(number, serial); }, Qt::QueuedConnection);
        });
        qAddPostRoutine([] {
            s_mixer->stopAll();
            s_mixer->m_isOpen = false;
            Mix_CloseAudio();
            SDL_Quit();
        });
    }

    std::array<Playing, CHANNELS>::iterator freeChannel()
    {
        return std::ranges::find_if(m_playing, [](const Playing& playing) { return !playing.channel; });
    }

    void stop(int number)
    {
        Playing& playing = m_playing[size_t(number)];
        if (!playing.channel)
            return;
        // Halted first: emptying the slot may let go of the very samples that the device is
        // reading.
        Mix_HaltChannel(number);
        m_serials[size_t(number)] = 0; // what the device has told of its end meanwhile is void
        playing = {};
    }

    void finish(int number, uint64_t serial)
    {
        // The slot counts as taken until this runs or it is stopped. If playing 7 ends but is
        // stopped before its call arrives, the slot may already belong to playing 8; 7 doesn't
        // match, and 8 goes on.
        if (m_serials[size_t(number)] != serial)
            return;
        // Emptied before the event, so that a listener can start the next sound in this slot.
        const Playing ended = std::exchange(m_playing[size_t(number)], {});
        ended.channel->m_samples = nullptr;
        m_serials[size_t(number)] = 0;
        guarded("ending a sound", [&] { ended.channel->dispatch(SoundChannel::COMPLETE); });
    }

    static inline Mixer* s_mixer = nullptr;
    bool m_isOpen = false;
    std::array<Playing, CHANNELS> m_playing;
    std::array<std::atomic<uint64_t>, CHANNELS> m_serials {}; // of the playings; 0 where there is none
    uint64_t m_lastSerial = 0;
};

void SoundChannel::stop()
{
    // A channel that still waits for samples has no slot to halt; `start` refuses it later because
    // of this flag.
    m_isStopped = true;
    Mixer::get().stop(this);
}

void Sound::load(const UrlRequest& request)
{
    m_download.start(
        Ref<Sound>(this), request, Lifetime::Run, [this](const QByteArray& file) { read(file); });
}

void Sound::read(const QByteArray& file)
{
    m_file = file;
    // Makes `finishDecoding` report the outcome; `play` decodes without setting it, so a repeated
    // decoding stays silent.
    m_isLoading = true;
    decode();
}

/// A long piece takes a while, so it is done beside the main thread.
void Sound::decode()
{
    m_isDecoding = true;
    const auto samples = std::make_shared<std::shared_ptr<Samples>>();
    const bool hasDevice = Mixer::get().isOpen();
    // The copied QByteArray shares the bytes and keeps them alive while the library reads them,
    // even if `m_file` changes.
    const auto decode = [file = m_file, samples, hasDevice] {
        static std::mutex oneAtATime; // the library isn't made for more
        const std::scoped_lock lock(oneAtATime);
        if (!hasDevice || file.isEmpty())
            return;
        if (Mix_Chunk* chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(file.constData(), int(file.size())), 1))
            *samples = std::make_shared<Samples>(chunk);
    };
    background::run(decode, [self = Ref<Sound>(this), samples] { self->finishDecoding(*samples); });
}

void Sound::finishDecoding(const std::shared_ptr<Samples>& samples)
{
    m_isDecoding = false;
    m_samples = samples;
    // Up to 176,400 bytes are kept for good. Longer samples go with the last channel that holds
    // them, and the next `play` decodes anew.
    m_shortSamples = samples && samples->chunk->alen <= SHORT ? samples : nullptr;
    // With an empty file `play` gives none from now on, instead of decoding in vain each time.
    if (!samples)
        m_file.clear();
    // Taken out of the member first, since a listener may call `play`, which can add to it.
    for (const auto& channel : std::exchange(m_waiting, {})) {
        const bool isHeard = samples && Mixer::get().start(channel, samples);
        if (!isHeard && !channel->m_isStopped)
            channel->dispatch(SoundChannel::COMPLETE); // nobody shall wait for its end in vain
    }
    if (!std::exchange(m_isLoading, false))
        return;
    // Without a device nothing was decoded, which counts as loaded; with one, missing samples are
    // an error.
    if (samples || !Mixer::get().isOpen())
        dispatch(*make<LoadEvent>(LoadEvent::COMPLETE, bytesLoaded(), bytesTotal()));
    else
        dispatch(*make<ErrorEvent>(ErrorEvent::IO_ERROR, "a sound can't be read"));
}

Ref<SoundChannel> Sound::play(double position, int times, double volume)
{
    Mixer& mixer = Mixer::get();
    if (!mixer.isOpen() || !mixer.hasFreeChannel() || m_file.isEmpty() || times < 1)
        return {};
    const auto channel = make<SoundChannel>(position, times, volume);
    if (const auto samples = m_samples.lock())
        return mixer.start(channel, samples) ? channel : nullptr;
    m_waiting.push_back(channel);
    if (!m_isDecoding)
        decode();
    return channel;
}

void Sound::endRun()
{
    if (Mixer* mixer = Mixer::ifAny())
        mixer->stopAll();
}
