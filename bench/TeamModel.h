/*
 * Builds a core in which the proxies of teams, clubs, line-ups and players can be used: settings
 * from an empty dictionary, a clock, three modules started on the core's key, then the proxies
 * themselves.
 */
#pragma once

#include "common/communicator2/CommunicatorModule.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/asyncupdate/AsyncUpdateModule.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/resources/ResourceModule.h"
#include "modules/team/model/CatalogueProxies.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"

/// The model of teams without a backend.
inline Ref<Core> teamModel()
{
    // Made at the first call and kept until the program ends. Callers share it, so what one
    // changes in a proxy the next one finds.
    static const Ref<Core> core = [] {
        const auto made = Core::get("teams");
        made->registerProxy(make<FlashVarsProxy>(FlashVarsProxy::NAME, make<Dict>()));
        const auto clock = make<SuperTimerProxy>();
        made->registerProxy(clock);
        clock->init();
        make<CommunicatorModule>(CommunicatorModule::NAME, made->key())->startup();
        make<AsyncUpdateModule>(AsyncUpdateModule::NAME, made->key())->startup();
        make<ResourceModule>(ResourceModule::NAME, made->key())->startup();
        made->registerProxy(make<LineUpProxy>());
        made->registerProxy(make<ClubProxy>());
        made->registerProxy(make<TeamProxy>());
        made->registerProxy(make<PlayerProxy>());
        return made;
    }();
    return core;
}
