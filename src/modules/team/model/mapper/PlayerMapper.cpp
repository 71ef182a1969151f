/*
 * Turns the backend's records into a player and into the list of the player's coming value
 * changes. For a player, the plain members are copied first, then come the links to zone and team
 * and the values that need converting, and last the resource with its activities. Cards, injury
 * and suspensions are touched only if the record has them.
 */
#include "modules/team/model/mapper/PlayerMapper.h"

#include "data/mapper/ConventionMapper.h"
#include "modules/resources/model/ResourceProxy.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/TeamProxy.h"

namespace {

/// Entries that are there are filled anew and stay the same objects.
void readCards(PlayerVo& player, const std::vector<Value>& records)
{
    if (!player.cardsData)
        player.cardsData = make<List<Ref<CardVo>>>();
    auto& cards = player.cardsData->items;
    // Surplus cards are dropped and new places are empty until the loop makes a card for them.
    cards.resize(records.size());
    for (size_t i = 0; i < cards.size(); ++i) {
        if (!cards[i])
            cards[i] = make<CardVo>();
        cards[i]->matchId = readMember(records[i], "match_id").to<QString>();
        cards[i]->type = readMember(records[i], "type").to<QString>();
    }
}

} // namespace

PlayerMapper::PlayerMapper(const Ref<TeamProxy>& teams, const Ref<LineUpProxy>& lineups,
    const Ref<ResourceProxy>& resources, const ResourceMapper& resourceMapper)
    : m_teams(teams)
    , m_lineups(lineups)
    , m_resources(resources)
    , m_resourceMapper(resourceMapper)
{
}

void PlayerMapper::mapData(const Value& target, const Value& source)
{
    const auto record = source.as<Dict>();
    const Ref<PlayerVo> player = target.as<PlayerVo>();
    // Looked up before anything is written, so a failure here leaves the player untouched.
    const auto zone = m_lineups->getZoneById(record->get<QString>("player_type")); // may be unknown

    // Runs before the assignments below, so that theirs are the values that stay.
    ConventionMapper().mapPlainMembers(*player, source);
    player->zone = zone;
    player->team = m_teams->getTeamById(record->get<QString>("team_id"));
    player->neededContracts = toInt(readNumber(record->get("needed_contracts"))); // "1e1" are ten
    player->requiredLeague = 0; // only the market asks for one
    player->isDummy = record->get<QString>("domain_type") == "DummyPlayer";
    if (record->has("cards_data"))
        readCards(*player, elements(record->get("cards_data")));
    if (record->has("injuries_data")) {
        player->injuriesData = make<InjuryVo>();
        // Seconds become milliseconds: 1500 is stored as 1500000.
        player->injuriesData->time = readNumber(readMember(record->get("injuries_data"), "time")) * 1000;
    }
    if (record->has("suspended_match_ids")) {
        player->suspendedMatchIds = make<List<QString>>();
        for (const Value& id : elements(record->get("suspended_match_ids")))
            player->suspendedMatchIds->add(id.to<QString>());
    }
    m_resources->removeResource(player->resource); // before its activities change
    m_resourceMapper.mapData(player, source);
}

void PlayerUpdateMapper::mapData(const Value& target, const Value& source)
{
    const auto updates = target.as<List<Ref<PlayerUpdateVo>>>();
    // The list is refilled in place, so those who hold it see the new changes; it must exist
    // already.
    updates->items.clear();
    for (const QString value : { "defense", "midfield", "offense", "freshness" }) {
        // Joins the value's name and the ending, as in "defense_next_decrease".
        const auto told = [&](const char* what) { return readMember(source, value + what); };
        const double decrease = readNumber(told("_next_decrease")),
                     increase = readNumber(told("_next_increase"));
        // Written with negations so that NaN is skipped like 0; a plain test for <= 0 would let it
        // through.
        if (!(decrease > 0) && !(increase > 0))
            continue;
        const auto update = make<PlayerUpdateVo>();
        update->value = value;
        // If both times are told, the decrease wins, here and for the timestamp.
        update->difference = decrease > 0 ? -1 : 1;
        update->nextUpdateTimestamp = (decrease > 0 ? decrease : increase) * 1000;
        // A limit that isn't a number is left at the widest int, which means no limit.
        if (const Value max = told("_maximum_value"); !std::isnan(plainNumber(max)))
            update->max = readInteger(max);
        if (const Value min = told("_minimum_value"); !std::isnan(plainNumber(min)))
            update->min = readInteger(min);
        updates->add(update);
    }
}
