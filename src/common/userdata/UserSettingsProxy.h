#pragma once

#include "runtime/mvc/Proxy.h"

/// Keys of the settings that the backend keeps for each player.
namespace UserSettingsDefines {

constexpr auto KEY_ENABLE_SOUNDEFFECTS = "enable_soundeffects"; // 1 or 0
constexpr auto KEY_ENABLE_MUSIC = "enable_music";
constexpr auto KEY_LAST_RECEIVED_REWARD = "last_received_reward"; // the text "null" for none
constexpr auto KEY_FINISHED_INITIAL_TUTORIAL = "finished_fnitial_tutorial";
constexpr auto KEY_VIEWED_NEWS = "viewed_news"; // ids, joined by commas
constexpr auto KEY_MUSIC_VOLUME = "music_volume";
constexpr auto KEY_SOUNDEFFECT_VOLUME = "soundeffect_volume";
constexpr auto KEY_GROUP_JOIN_CALLED = "vip_button_pressed";
constexpr auto KEY_GROUP_JOIN_CALLED_FALLBACK = "vip_button_pressed_fallback";

} // namespace UserSettingsDefines

/// One setting to be saved.
class SaveSettingVO : public Object {
public:
    SaveSettingVO(const QString& key, const Value& value)
        : key(key)
        , value(value)
    {
    }
    const QString key;
    const Value value;
};

/// The own player's settings by key. They come with the user record and are saved one by one.
class UserSettingsProxy : public Proxy {
public:
    static constexpr auto NAME = "UserSettingsProxy";
    static constexpr auto INFO_SETTINGS_UPDATE
        = "UserSettingsProxy::INFO_SETTINGS_UPDATE"; // body: all settings

    UserSettingsProxy()
        : Proxy(NAME, make<Dict>())
    {
    }

    /// Takes over the given settings; others stay. Tells it, also when nothing was given.
    void updateSettings(const Ref<Dict>& settings);
    /// Counts at once; views follow when the own record arrives next.
    void setValue(const QString& key, const Value& value);
    Value getValue(const QString& key) const { return settings()->get(key); }

private:
    Ref<Dict> settings() const { return data().as<Dict>(); }
};
