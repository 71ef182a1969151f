#pragma once

#include "common/gamedata/GameDataDefines.h"
#include "runtime/mvc/Proxy.h"

/// Tells the backend's statistics what players use.
class TrackingProxy : public Proxy {
public:
    static constexpr auto NAME = "TrackingProxy";

    TrackingProxy();

    void trackFeatureUsage(const Ref<TrackingVo>& usage);

protected:
    void onRegister() override;
};
