/*
 * Loads a sound, plays it on a channel and keeps all players of a kind at a common volume. play()
 * and loop() lead through load() to assetLoaded(), which calls start(). Volume changes and
 * unmuting call start() again for what m_isPlaying marks as meant to be heard, and each start
 * begins at the sound's beginning.
 */
#include "modules/sound/SoundUi.h"

#include "modules/sound/SoundDefines.h"

namespace {

/// Of all players, for the life of the process.
struct Players {
    std::map<QString, std::vector<Ref<SoundUi>>> byType;
    std::map<QString, double> volumes;
    bool muted = false;
};

Players& players()
{
    // Never freed, so no player is destroyed during the exit of the process, when things it uses
    // may already be gone.
    static auto& players = *new Players;
    return players;
}

} // namespace

Ref<SoundUi> SoundUi::create(const QString& type)
{
    const auto player = make<SoundUi>(type);
    player->applyVolume(getGlobalVolume(type));
    players().byType[type].push_back(player);
    return player;
}

double SoundUi::getGlobalVolume(const QString& type)
{
    const auto found = players().volumes.find(type);
    // NaN counts as not set and gives 1, which also keeps it out of the comparisons and products
    // below.
    return found == players().volumes.end() || std::isnan(found->second) ? 1 : found->second;
}

void SoundUi::setGlobalVolume(double volume, const QString& type)
{
    const double before = getGlobalVolume(type);
    players().volumes[type] = volume;
    const double heard = getGlobalVolume(type);
    if (heard == before)
        return;
    // A copy, because disposeFinally() erases the player from the list that would otherwise be
    // walked here.
    const auto affected = players().byType[type];
    for (const auto& player : affected) {
        player->applyVolume(heard);
        if (heard > 0 || type != SoundDefines::TYPE_FX)
            continue;
        player->m_isPlaying = false; // effects aren't resumed
        // Its channel has just been stopped, so this doesn't wait for the end of the sound to let
        // the player go.
        if (player->m_isEnding)
            player->disposeFinally();
    }
}

void SoundUi::setMuted(bool muted)
{
    players().muted = muted;
    if (muted)
        return;
    const auto music = players().byType[SoundDefines::TYPE_MUSIC];
    for (const auto& player : music)
        if (player->m_isPlaying && player->m_sound)
            player->start();
}

void SoundUi::applyVolume(double volume)
{
    m_globalVolume = volume;
    if (volume <= 0) {
        if (m_channel)
            m_channel->stop();
        // An effect that is still loading is given up, or it would sound late, after the volume
        // has risen again.
        if (!m_loop) // music that is still on its way begins in silence, to be heard later
            AssetLoader::instance().removeAssetListener(this);
    } else if (m_channel && m_isPlaying)
        start();
}

void SoundUi::play(const Ref<SoundVO>& sound, double volume)
{
    if (sound)
        m_soundData = sound;
    if (m_soundData && m_globalVolume > 0 && !players().muted)
        load(volume);
}

void SoundUi::loop(const Ref<SoundVO>& sound, double volume)
{
    // Unlike play(), this keeps a sound that is already set. After a failed load() there is none,
    // so the next call can bring another.
    if (!m_soundData)
        m_soundData = sound;
    if (!m_soundData)
        return;
    m_loop = true;
    load(volume);
}

void SoundUi::load(double volume)
{
    m_volume = volume;
    try {
        AssetLoader::instance().load(m_soundData->url, this);
    } catch (const Error&) {
        m_soundData = nullptr; // a sound that the catalogue hasn't brought yet
    }
}

void SoundUi::assetLoaded(const QString&, const Value& resource)
{
    // The volume may have dropped while the sound was loading. Loops pass even at 0, so that they
    // have a channel to restart later.
    if (!m_loop && (m_volume <= 0 || m_globalVolume <= 0))
        return;
    m_sound = resource.as<Sound>();
    if (m_sound && (m_loop || m_volume * m_globalVolume > 0))
        start();
}

void SoundUi::start()
{
    // Also takes the listener off the old channel, so that its end can't be mistaken for that of
    // the new one.
    if (m_channel)
        stopSound();
    // The two volumes multiply: 0.5 for the sound and 0.5 for its kind play at 0.25.
    m_channel = players().muted ? nullptr
                                : m_sound->play(0, m_loop ? Sound::ENDLESS : 1, m_volume * m_globalVolume);
    m_isPlaying = m_channel || m_type == SoundDefines::TYPE_MUSIC; // an effect without a channel never ends
    if (m_channel)
        m_channel->on(SoundChannel::COMPLETE, this, &SoundUi::complete);
}

void SoundUi::complete()
{
    // disposeFinally() drops the list's reference, which may be the last; this one keeps the
    // object alive until the method returns.
    const Ref<SoundUi> alive(this);
    m_isPlaying = m_loop;
    if (m_isEnding)
        disposeFinally();
}

void SoundUi::stopSound()
{
    if (m_channel) {
        m_channel->removeAllListeners();
        m_channel->stop();
    }
    m_isPlaying = false;
    AssetLoader::instance().removeAssetListener(this);
}

void SoundUi::dispose()
{
    if (m_isPlaying)
        m_isEnding = true;
    else
        disposeFinally();
}

void SoundUi::disposeFinally()
{
    const Ref<SoundUi> alive(this);
    stopSound();
    m_isPlaying = false;
    m_soundData = nullptr;
    m_sound = nullptr;
    m_channel = nullptr;
    // Done last, through the local reference, since from here on the list no longer holds the
    // player.
    std::erase(players().byType[m_type], alive);
}
