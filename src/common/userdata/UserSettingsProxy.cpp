#include "common/userdata/UserSettingsProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"

void UserSettingsProxy::updateSettings(const Ref<Dict>& given)
{
    if (given)
        for (const auto& [key, value] : *given)
            settings()->set(key, value);
    send(INFO_SETTINGS_UPDATE, settings());
}

void UserSettingsProxy::setValue(const QString& key, const Value& value)
{
    settings()->set(key, value);
    const auto parameters = make<Dict>(Dict { { "key", key }, { "value", value } });
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::UPDATE_SETTINGS, parameters));
}
