#pragma once

#include "data/mapper/IDataMapper.h"
#include "modules/match/model/vo/MatchVO.h"

class ActionCardProxy;
class LineupValuesMapper;
class LootItemProxy;
class MatchProxy;
class PlayerProxy;
class TeamProxy;

// Readers of a match as the backend tells it, each with that of the level below.

class MatchEventMapper : public Object, public IDataMapper {
public:
    MatchEventMapper(const Ref<TeamProxy>& teams, const Ref<PlayerProxy>& players);
    void mapData(const Value& event, const Value& source) override;

private:
    const Ref<TeamProxy> m_teams;
    const Ref<PlayerProxy> m_players;
};

class MatchMoveMapper : public Object, public IDataMapper {
public:
    MatchMoveMapper(const Ref<MatchEventMapper>& events, const Ref<TeamProxy>& teams);
    void mapData(const Value& move, const Value& source) override;

private:
    const Ref<MatchEventMapper> m_events;
    const Ref<TeamProxy> m_teams;
};

class SegmentMapper : public Object, public IDataMapper {
public:
    SegmentMapper(const Ref<MatchMoveMapper>& moves, const Ref<ActionCardProxy>& cards);
    void mapData(const Value& segment, const Value& source) override;

private:
    const Ref<MatchMoveMapper> m_moves;
    const Ref<ActionCardProxy> m_cards;
};

class HalfTimeMapper : public Object, public IDataMapper {
public:
    explicit HalfTimeMapper(const Ref<SegmentMapper>& segments);
    void mapData(const Value& half, const Value& source) override;

private:
    const Ref<SegmentMapper> m_segments;
};

/// Reads the result that a match's own record tells; the amounts of `RewardVo` aren't in it.
class MatchRewardMapper : public Object, public IDataMapper {
public:
    MatchRewardMapper(
        MatchProxy& matches, const Ref<PlayerProxy>& players, const Ref<LootItemProxy>& lootItems);
    void mapData(const Value& reward, const Value& source) override;
    void mapTrainingResultData(const Value& result, const Value& source);

private:
    const Weak<MatchProxy> m_matches; // which owns the mapper
    const Ref<PlayerProxy> m_players;
    const Ref<LootItemProxy> m_lootItems;
};

/// Fills a MatchVO. Halves, results and strengths that the backend doesn't tell stay as they were.
class MatchDataMapper : public Object, public IDataMapper {
public:
    MatchDataMapper(const Ref<TeamProxy>& teams, const Ref<PlayerProxy>& players, MatchProxy& matches,
        const Ref<LootItemProxy>& lootItems, const Ref<ActionCardProxy>& cards);
    void mapData(const Value& match, const Value& source) override;

private:
    Ref<Players> bookedPlayers(const Value& lists) const;

    const Ref<TeamProxy> m_teams;
    const Ref<PlayerProxy> m_players;
    const Ref<ActionCardProxy> m_cards;
    const Ref<LineupValuesMapper> m_values;
    const Ref<MatchRewardMapper> m_rewards;
    const Ref<HalfTimeMapper> m_halves;
};
