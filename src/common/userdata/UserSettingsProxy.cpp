/*
 * Keeps the own player's settings in one Dict, which updateSettings merges with what the backend
 * tells and setValue changes and saves key by key. While a save is under way, settings from
 * outside are ignored.
 */
#include "common/userdata/UserSettingsProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/userdata/UserDataProxy.h"

using CommunicatorApiDefines::UPDATE_SETTINGS;

void UserSettingsProxy::updateSettings(const Ref<Dict>& given)
{
    if (!find<CommunicatorRequestProxy>()->underWay(UPDATE_SETTINGS).empty())
        return; // this may be older than what is being saved, whose answer brings all anew
    if (given)
        for (const auto& [key, value] : *given)
            settings()->set(key, value);
    send(INFO_SETTINGS_UPDATE, settings());
}

void UserSettingsProxy::setValue(const QString& key, const Value& value)
{
    settings()->set(key, value);
    const auto parameters = make<Dict>(Dict { { "key", key }, { "value", value } });
    const auto channel = find<CommunicatorRequestProxy>();
    // Runs once the backend has answered, and needs a known own player by then. The settings are
    // handed over as a copy, so a later setValue doesn't change what was reported as accepted.
    channel->sendRequest(make<RequestVo>(UPDATE_SETTINGS, parameters), Handler(this, [this, channel] {
        const auto user = find<UserDataProxy>()->myUser();
        channel->accepted<UserDataVO>(user->id, { { "settings", make<Dict>(*settings()) } });
    }));
}
