#include "bench/Figure.h"
#include "bench/TeamModel.h"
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

const Figure squadFromJson(
    "2,000 players from JSON into the store", 3,
    [] {
        const auto team = teamModel()->proxy<TeamProxy>()->getTeamById("t");
        teamModel()->proxy<PlayerProxy>()->fillSquad(team, readJson(playersAsJson()));
        if (team->members->size() != PLAYERS)
            throw Error("the players weren't read");
    },
    [] {
        if (readJson(playersAsJson()).as<AnyList>()->size() != PLAYERS)
            throw Error("the text wasn't read");
    });

} // namespace
