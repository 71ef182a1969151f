#include "bench/Figure.h"
#include "common/communicator2/CommunicatorModule.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/asyncupdate/AsyncUpdateModule.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/resources/ResourceModule.h"
#include "modules/team/model/CatalogueProxies.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/data/Json.h"

namespace {

constexpr int PLAYERS = 2'000;

const QByteArray& playersAsJson()
{
    static const QByteArray text = [] {
        QByteArrayList players;
        for (int i = 0; i < PLAYERS; ++i)
            players << QByteArray(R"({"id":"p#","team_id":"t","firstname":"Jo\u00e3o","lastname":"Müller #",
                "player_type":"midfielder","age":24,"stars":3,"style":9#45,"defense":41,"midfield":52,
                "offense":38,"base_defense":46,"base_midfield":58,"base_offense":42,"freshness":90,
                "defense_maximum_value":70,"midfield_maximum_value":80,"offense_maximum_value":65,
                "price":12500,"premium_price":25,"needed_contracts":2,"is_premium_player":false,
                "domain_type":"Player","country_id":"de","cards_data":[],"suspended_match_ids":[],
                "injuries_data":{"time":0},"active_activities_data":[]})")
                           .replace('#', QByteArray::number(i));
        return "[" + players.join(',') + "]";
    }();
    return text;
}

/// The model of teams without a backend.
Ref<Core> model()
{
    static const Ref<Core> core = [] {
        const auto made = Core::get("squad");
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

const Figure squadFromJson(
    "2,000 players from JSON into the store", 3,
    [] {
        const auto team = model()->proxy<TeamProxy>()->getTeamById("t");
        model()->proxy<PlayerProxy>()->fillSquad(team, readJson(playersAsJson()));
        if (team->members->size() != PLAYERS)
            throw Error("the players weren't read");
    },
    [] {
        if (readJson(playersAsJson()).as<AnyList>()->size() != PLAYERS)
            throw Error("the text wasn't read");
    });

} // namespace
