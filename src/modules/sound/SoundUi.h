#pragma once

#include "modules/sound/SoundVO.h"
#include "runtime/sound/Sound.h"
#include "ui/assets/AssetLoader.h"
#include "ui/components/SoundPlayer.h"

#include <cmath>

/// Plays one sound at a time, as an effect or as music. Each of the two kinds has a volume for all its
/// players.
class SoundUi : public SoundPlayer, public IAssetListener {
public:
    /// The player follows the volume of its kind until it is disposed.
    static Ref<SoundUi> create(const QString& type);

    /// New sounds stay silent. Music that was meant to play begins anew afterwards; effects don't.
    static void setMuted(bool muted);
    static void setGlobalVolume(double volume, const QString& type);
    /// 1 if none was set.
    static double getGlobalVolume(const QString& type);

    /// Registered nowhere: it hears of no volume.
    explicit SoundUi(const QString& type)
        : m_type(type)
    {
    }

    void setSound(const Ref<SoundVO>& sound) { m_soundData = sound; }
    void play() override { play({}); }
    void play(const Ref<SoundVO>& sound, double volume = 1);
    /// From now on the player's sounds play without end. One that was set before stays.
    void loop(const Ref<SoundVO>& sound, double volume = 1);
    void stopSound();
    bool isPlaying() const { return m_isPlaying; }
    /// An effect that plays is heard to its end first.
    void dispose();

    void assetLoaded(const QString& url, const Value& resource) override;
    void assetError(const QString&) override { }

private:
    void applyVolume(double volume);
    void load(double volume);
    void start();
    void complete();
    void disposeFinally();

    const QString m_type;
    Ref<SoundVO> m_soundData;
    Ref<Sound> m_sound;
    Ref<SoundChannel> m_channel;
    bool m_loop = false;
    double m_volume = NAN;
    double m_globalVolume = 1;
    bool m_isPlaying = false; // also while it should be heard but the game is muted
    bool m_isEnding = false; // disposed, but still heard
};
