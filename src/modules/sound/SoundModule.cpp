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
        sounds->loadAllSounds();
    }
};

} // namespace

const Class* SoundModule::getStartupCommand() const { return &Class::of<SoundStartupCommand>(); }

QStringList SoundMediator::interests() const
{
    return { GridDataDefines::INFO_GRID_CONTENT_CHANGED, UserDataDefines::INFO_CHANGING_CURRENT_USER,
        UserSettingsProxy::INFO_SETTINGS_UPDATE };
}

void SoundMediator::handle(const Notification& notification)
{
    if (notification.name == UserSettingsProxy::INFO_SETTINGS_UPDATE)
        applySettings(notification.body);
    else // quiet while another club is on its way
        SoundUi::setMuted(notification.name == UserDataDefines::INFO_CHANGING_CURRENT_USER);
}

void SoundMediator::onRegister()
{
    Application::get().on(Application::ACTIVATE, this, &SoundMediator::wake);
    Application::get().on(Application::DEACTIVATE, this, &SoundMediator::sleep);
}

void SoundMediator::onRemove()
{
    Application::get().off(Application::ACTIVATE, this, &SoundMediator::wake);
    Application::get().off(Application::DEACTIVATE, this, &SoundMediator::sleep);
}

void SoundMediator::sleep()
{
    SoundUi::setGlobalVolume(0, SoundDefines::TYPE_FX);
    SoundUi::setGlobalVolume(0, SoundDefines::TYPE_MUSIC);
}

void SoundMediator::wake()
{
    const auto settings = find<UserSettingsProxy>();
    applySettings(settings ? settings->data() : Value());
}

void SoundMediator::applySettings(const Value& settings)
{
    const auto volume = [&](const char* key) { return plainNumber(readMember(settings, key)); };
    SoundUi::setGlobalVolume(volume(UserSettingsDefines::KEY_ENABLE_SOUNDEFFECTS), SoundDefines::TYPE_FX);
    SoundUi::setGlobalVolume(volume(UserSettingsDefines::KEY_ENABLE_MUSIC), SoundDefines::TYPE_MUSIC);
}
