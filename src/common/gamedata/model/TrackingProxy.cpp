/*
 * Sends the backend three texts for each use of a feature and ignores the outcome, be it an answer
 * or a failure. Once registered, it reports the start of the game by itself if the variables say
 * that this is the first run.
 */
#include "common/gamedata/model/TrackingProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "modules/main/FlashVarsProxy.h"

TrackingProxy::TrackingProxy()
    : Proxy(NAME)
{
}

void TrackingProxy::onRegister()
{
    // Only the value 1 counts as a first run.
    if (readInteger(find<FlashVarsProxy>()->getValue("firstRun")) == 1)
        trackFeatureUsage(make<TrackingVo>("Game", "Load", "Started"));
}

void TrackingProxy::trackFeatureUsage(const Ref<TrackingVo>& usage)
{
    const auto parameters = make<Dict>(Dict {
        { "feature_type", usage->type },
        { "feature_sub_type", usage->subType },
        { "feature_sub_sub_type", usage->subSubType },
    });
    const Handler ignore([] {}); // players shouldn't notice when it fails
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::TRACK_FEATURE_USAGE, parameters), ignore, ignore);
}
