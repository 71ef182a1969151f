/*
 * Turns the backend's nested record of a match into value objects, level by level: each mapper
 * fills one kind of object and hands the lists in it to the mapper below through read. Teams,
 * players, cards and loot items are only told by id and are looked up in their proxies. Source
 * wraps each record, converts its values and throws if it is no object, which ends the whole
 * mapping. Nothing here sets the links upwards or the derived times; linkMatchElements does that
 * and has to run afterwards.
 */
#include "modules/match/model/mapper/MatchDataMapper.h"

#include "common/crafting/model/ActionCardProxy.h"
#include "common/crafting/model/LootItemProxy.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/mapper/LineupValuesMapper.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/vo/TrainingVo.h"

using namespace Qt::StringLiterals;

namespace {

/// One of the backend's objects. Matches have thousands, so their keys are compared as they are.
class Source {
public:
    // The cast gives null for anything but a Dict. Checking it once here lets the readers below
    // use m_dict without a check.
    explicit Source(const Value& value)
        : m_dict(value.as<Dict>())
    {
        if (!m_dict)
            throw Error("no object where the record of a match has one: " + value.toString());
    }

    Value operator[](const QString& key) const { return m_dict->get(key); }
    QString text(const QString& key) const { return m_dict->get<QString>(key); }
    int whole(const QString& key) const { return readInteger(m_dict->get(key)); }
    bool flag(const QString& key) const { return statusTruth(m_dict->get(key)); }
    // The backend tells seconds, the value objects hold milliseconds: 1.5 becomes 1500. Fractions
    // survive, as the product is a double.
    double milliseconds(const QString& key) const { return 1000 * plainNumber(m_dict->get(key)); }

private:
    const Ref<Dict> m_dict;
};

/// A list, which may be told as an object with the elements as its values.
Value listOf(const Value& told)
{
    // A value that is no Dict goes back untouched, so a real list isn't copied. For an object the
    // keys are dropped and only the values are kept.
    const auto byKey = told.as<Dict>();
    if (!byKey)
        return told;
    const auto values = make<List<>>();
    for (const auto& [key, value] : *byKey)
        values->add(value);
    return values;
}

/// New records for all that a list tells.
template <class T> Ref<List<Ref<T>>> read(const Value& list, IDataMapper& mapper)
{
    const auto records = make<List<Ref<T>>>();
    for (const Value& source : elements(list)) {
        const auto record = make<T>();
        // The record is filled before it is added. If the mapper throws, the unfinished list is
        // lost with the exception and the caller's field keeps its old value.
        mapper.mapData(record, source);
        records->add(record);
    }
    return records;
}

} // namespace

MatchEventMapper::MatchEventMapper(const Ref<TeamProxy>& teams, const Ref<PlayerProxy>& players)
    : m_teams(teams)
    , m_players(players)
{
}

void MatchEventMapper::mapData(const Value& target, const Value& object)
{
    const auto event = target.as<MatchEventVo>();
    const Source source(object);
    event->duration = source.milliseconds(u"duration"_s);
    event->type = source.whole(u"type"_s);
    event->headline = source.text(u"headline"_s);
    event->intro = source.text(u"intro"_s);
    event->message = source.text(u"message"_s);
    event->team = m_teams->getTeamById(source.text(u"team_id"_s));
    // Without this object both players stay as they were. With it, a role that isn't told gives
    // none, so an event with only an active player gets a null passivePlayer.
    if (const auto players = source[u"players"_s].as<Dict>()) {
        const auto player = [&](const QString& role) {
            const auto told = players->get(role).as<Dict>();
            return told ? m_players->getPlayerById(told->get<QString>(u"player_id"_s)) : Ref<PlayerVo>();
        };
        event->activePlayer = player(u"active"_s);
        event->passivePlayer = player(u"passiv"_s);
    }
}

MatchMoveMapper::MatchMoveMapper(const Ref<MatchEventMapper>& events, const Ref<TeamProxy>& teams)
    : m_events(events)
    , m_teams(teams)
{
}

void MatchMoveMapper::mapData(const Value& target, const Value& object)
{
    const auto move = target.as<MoveVo>();
    const Source source(object);
    if (const auto position = source[u"position"_s].as<Dict>()) {
        const QPointF point(plainNumber(position->get(u"x"_s)), plainNumber(position->get(u"y"_s)));
        // Both coordinates must be there: (0, 35) is dropped just like (0, 0), and the position
        // stays unset.
        if (truth(point.x()) && truth(point.y())) // 0 stands for none
            move->position = point;
    }
    move->moveType = source.text(u"move_type"_s);
    // A move without told events keeps its null list, so whoever goes over the events has to check
    // for it, as link does in MatchTimeline.cpp.
    if (const Value events = source[u"events"_s])
        move->events = read<MatchEventVo>(events, *m_events);
    // Counts from the start of the segment. The time since the kick-off needs the segments before
    // it, which this mapper doesn't know.
    move->ingameSegmentTime = source.milliseconds(u"ingame_segment_time"_s);
    move->offenderTeam = m_teams->getTeamById(source.text(u"attacker_team_id"_s));
    move->defenderTeam = m_teams->getTeamById(source.text(u"defender_team_id"_s));
    move->hasCountdown = source.flag(u"has_countdown"_s);
    // isTerminating starts as true, unlike the other flags. Reading it without this check would
    // lose that default whenever the backend leaves the key out.
    if (source[u"is_terminating"_s])
        move->isTerminating = source.flag(u"is_terminating"_s);
}

SegmentMapper::SegmentMapper(const Ref<MatchMoveMapper>& moves, const Ref<ActionCardProxy>& cards)
    : m_moves(moves)
    , m_cards(cards)
{
}

void SegmentMapper::mapData(const Value& target, const Value& object)
{
    const auto segment = target.as<SegmentVo>();
    const Source source(object);
    segment->startTimestamp = source.milliseconds(u"start_timestamp"_s);
    segment->duration = source.milliseconds(u"duration"_s);
    segment->ingameDuration = source.milliseconds(u"ingame_duration"_s);
    segment->id = source.text(u"id"_s);
    segment->isFinished = source.flag(u"is_finished"_s);
    segment->type = source.text(u"type"_s);
    // The list is replaced, not extended, so mapping a record again doesn't double the moves. The
    // old moves are not updated; whoever still holds one keeps the former state.
    segment->moves = read<MoveVo>(source[u"moves"_s], *m_moves);
    segment->teamAActionCard = m_cards->getActionCardById(source.text(u"home_team_action_card"_s));
    segment->teamBActionCard = m_cards->getActionCardById(source.text(u"guest_team_action_card"_s));
}

HalfTimeMapper::HalfTimeMapper(const Ref<SegmentMapper>& segments)
    : m_segments(segments)
{
}

void HalfTimeMapper::mapData(const Value& target, const Value& object)
{
    const auto half = target.as<HalfTimeVo>();
    const Source source(object);
    half->id = source.text(u"id"_s);
    half->number = source.whole(u"number"_s);
    half->teamPointsA = source.whole(u"home_result"_s);
    half->teamPointsB = source.whole(u"guest_result"_s);
    half->startTimestamp = source.milliseconds(u"start_timestamp"_s);
    half->isFinished = source.flag(u"is_finished"_s);
    // As with the moves of a segment, the new list takes the place of the old one, and its
    // segments have no halftime until the match is linked.
    half->segments = read<SegmentVo>(source[u"halftime_segments_data"_s], *m_segments);
}

// The proxy of the matches is held weakly, because it owns this mapper by way of MatchDataMapper.
// A strong reference back would close a circle and keep them all alive.
MatchRewardMapper::MatchRewardMapper(
    MatchProxy& matches, const Ref<PlayerProxy>& players, const Ref<LootItemProxy>& lootItems)
    : m_matches(&matches)
    , m_players(players)
    , m_lootItems(lootItems)
{
}

void MatchRewardMapper::mapData(const Value& target, const Value& object)
{
    const auto reward = target.as<MatchRewardVo>();
    const Source source(object);
    reward->fansDifference = source.whole(u"fans_difference"_s);
    reward->visitors = source.whole(u"visitors"_s);
    reward->ticketPrice = source.whole(u"ticket_price"_s);
    reward->moraleDifference = source.whole(u"morale_difference"_s);
    // The factor is a double on purpose: server seconds such as 1700000000 times 1000 are far
    // beyond the range of int.
    reward->expireTime = 1000. * source.whole(u"expire_time"_s);
    reward->showRewardCounter = source.flag(u"show_reward_counter"_s);
    reward->lootItems = m_lootItems->getLootItemsByIds(source[u"loot_items"_s]);
    reward->match = m_matches->getMatchById(source.text(u"match_id"_s));
    reward->collected = truth(source[u"collected"_s]);
    // A fresh list for each mapping, so the effects of an earlier record don't pile up.
    reward->playerEffects = make<List<Ref<TrainingResultVo>>>();
    for (const Value& effect : elements(source[u"player_effects"_s])) {
        // read can't do this, since it calls mapData, which in this class fills a reward and not a
        // training result. The result is therefore added first and then filled in place.
        reward->playerEffects->add(make<TrainingResultVo>());
        mapTrainingResultData(reward->playerEffects->items.back(), effect);
    }
}

void MatchRewardMapper::mapTrainingResultData(const Value& target, const Value& object)
{
    const auto result = target.as<TrainingResultVo>();
    const Source source(object);
    result->player = m_players->getPlayerById(source.text(u"player_id"_s));
    result->offense = source.whole(u"offense"_s);
    result->defense = source.whole(u"defense"_s);
    result->midfield = source.whole(u"midfield"_s);
    result->freshness = source.whole(u"freshness"_s);
}

// The chain is built from the inside out, as each mapper takes the one for the level below:
// events, moves, segments, halves. One chain serves all matches, for the mappers keep nothing of a
// record between calls.
MatchDataMapper::MatchDataMapper(const Ref<TeamProxy>& teams, const Ref<PlayerProxy>& players,
    MatchProxy& matches, const Ref<LootItemProxy>& lootItems, const Ref<ActionCardProxy>& cards)
    : m_teams(teams)
    , m_players(players)
    , m_cards(cards)
    , m_values(make<LineupValuesMapper>())
    , m_rewards(make<MatchRewardMapper>(matches, players, lootItems))
    , m_halves(make<HalfTimeMapper>(
          make<SegmentMapper>(make<MatchMoveMapper>(make<MatchEventMapper>(teams, players), teams), cards)))
{
}

void MatchDataMapper::mapData(const Value& target, const Value& object)
{
    const auto match = target.as<MatchVO>();
    const Source source(object);
    // The values are made anew instead of being filled again, so nothing of an earlier record
    // lingers in them. If the key isn't told, the reference of the match is left alone.
    const auto readValues = [&](Ref<LineupValuesVo>& values, const QString& key) {
        if (const Value told = source[key]) {
            values = make<LineupValuesVo>();
            m_values->mapData(values, told);
        }
    };

    // If a half, segment, move or event is no object, the exception leaves before the first
    // assignment, and the match is still as it was. Moving this down would leave it with fields of
    // two records.
    if (const Value halves = source[u"halftimes_data"_s]) // the part that can fail goes first
        match->halftimes = read<HalfTimeVo>(halves, *m_halves);
    // A match made with an id keeps it when the record has none.
    if (source[u"id"_s])
        match->id = source.text(u"id"_s);
    match->isCanceled = source.flag(u"is_canceled"_s);
    match->isFinished = source.flag(u"is_finished"_s);
    match->teamA = m_teams->getTeamById(source.text(u"home_team_id"_s));
    match->teamB = m_teams->getTeamById(source.text(u"guest_team_id"_s));
    match->teamPointsA = source.whole(u"home_result"_s);
    match->teamPointsB = source.whole(u"guest_result"_s);
    match->cardTeamAPlayer = bookedPlayers(source[u"home_cards_data"_s]);
    match->cardTeamBPlayer = bookedPlayers(source[u"guest_cards_data"_s]);
    readValues(match->teamLineupAValues, u"home_team_strength"_s);
    readValues(match->teamLineupBValues, u"guest_team_strength"_s);
    // Calculated in int, which suffices for pauses up to 2147483 seconds: 900 become 900000.
    match->pauseDuration = 1000 * source.whole(u"pause_duration"_s);
    match->tournamentInstanceId = source.text(u"tournament_instance_id"_s);
    match->isFirstLeg = source.flag(u"is_first_leg"_s);
    match->matchday = source.whole(u"matchday"_s);
    match->startTimestamp = source.milliseconds(u"start_timestamp"_s);
    match->actioncards = m_cards->getActionCardsByIds(listOf(source[u"action_cards"_s]));
    match->guestTeamActionCardPlayed = source.flag(u"guest_team_action_card_played"_s);
    match->homeTeamActionCardPlayed = source.flag(u"home_team_action_card_played"_s);
    match->guestTeamViewed = source.flag(u"guest_team_viewed"_s);
    match->homeTeamViewed = source.flag(u"home_team_viewed"_s);
    // An empty list is no Dict, so the cast gives null and the match keeps its rewards, or none.
    if (const auto rewards = source[u"rewards"_s].as<Dict>()) { // an empty list before there are any
        match->rewards = make<MatchRewardVo>();
        m_rewards->mapData(match->rewards, rewards);
    }
}

/// The players of all lists in one.
Ref<Players> MatchDataMapper::bookedPlayers(const Value& lists) const
{
    const auto byCard = lists.as<Dict>();
    // Null rather than an empty list tells that nobody got a card, as the fields of MatchVO have
    // it.
    if (!byCard || byCard->size() == 0)
        return {};
    const auto players = make<Players>();
    for (const auto& [card, ids] : *byCard) {
        const auto booked = m_players->getPlayersByIds(ids);
        // The lists are joined without a look for duplicates: one with players 7 and 9 and another
        // with 9 give 7, 9, 9. Which list a player came from is lost.
        players->items.insert(players->end(), booked->begin(), booked->end());
    }
    return players;
}
