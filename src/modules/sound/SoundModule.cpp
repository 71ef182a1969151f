/*
 * Starts the sound catalogue and turns outside events into volume and muting for all players. Two
 * separate switches are at work: the volumes follow the settings and whether the application is
 * active, and muting follows the change from one club to another. Lifting one leaves the other in
 * force, so a club that arrives while the application is inactive stays silent.
 */
#include "modules/sound/SoundModule.h"

#include "common/griddata/GridDataDefines.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/sound/SoundUi.h"
#include "runtime/app/Application.h"

namespace {

class SoundStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto sounds = make<SoundProxy>();
        core()->registerProxy(sounds);
        core()->registerMediator(make<SoundMediator>());
        // Requested last, so that the answer finds both the proxy and the mediator registered.
        sounds->loadAllSounds();
    }
};

} // namespace

const Class* SoundModule::getStartupCommand() const { return &Class::of<SoundStartupCommand>(); }

SoundMediator::SoundMediator()
    : Mediator(NAME)
{
    hear(UserSettingsProxy::INFO_SETTINGS_UPDATE, { this, &SoundMediator::applySettings });
    // Quiet while another club is on its way.
    hear(UserDataDefines::INFO_CHANGING_CURRENT_USER, [] { SoundUi::setMuted(true); });
    hear(GridDataDefines::INFO_GRID_CONTENT_CHANGED, [] { SoundUi::setMuted(false); });
}

void SoundMediator::onRegister()
{
    Application::get().on(Application::ACTIVATE, this, &SoundMediator::wake);
    Application::get().on(Application::DEACTIVATE, this, &SoundMediator::sleep);
}

void SoundMediator::onRemove() { Application::get().off(this); }

void SoundMediator::sleep()
{
    // Set along with the zero volumes, because a settings update would otherwise turn the sound on
    // again in the background.
    m_isAsleep = true;
    SoundUi::setGlobalVolume(0, SoundDefines::TYPE_FX);
    SoundUi::setGlobalVolume(0, SoundDefines::TYPE_MUSIC);
}

void SoundMediator::wake()
{
    // Has to be cleared first, or applySettings() would return at once and leave both volumes at
    // 0.
    m_isAsleep = false;
    const auto settings = find<UserSettingsProxy>();
    applySettings(settings ? settings->data() : Value());
}

/// They come with each news of the player, also while nobody looks.
void SoundMediator::applySettings(const Value& settings) const
{
    if (m_isAsleep)
        return;
    // The settings' numbers serve directly as volumes: 0 silences a kind and 1 plays it in full.
    const auto volume = [&](const char* key) { return plainNumber(readMember(settings, key)); };
    SoundUi::setGlobalVolume(volume(UserSettingsDefines::KEY_ENABLE_SOUNDEFFECTS), SoundDefines::TYPE_FX);
    SoundUi::setGlobalVolume(volume(UserSettingsDefines::KEY_ENABLE_MUSIC), SoundDefines::TYPE_MUSIC);
}
