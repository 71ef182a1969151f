#include "modules/match/model/mapper/LineupValuesMapper.h"

#include "modules/team/model/vo/LineupValuesVo.h"

void LineupValuesMapper::mapData(const Value& target, const Value& source)
{
    static constexpr std::pair<const char*, int LineupValuesVo::*> NUMBERS[] {
        { "morale", &LineupValuesVo::morale },
        { "hardness", &LineupValuesVo::hardness },
        { "tactical_alignment", &LineupValuesVo::alignment },
        { "fan_bonus", &LineupValuesVo::fanBonus },
        { "fans", &LineupValuesVo::fans },
        { "num_players", &LineupValuesVo::numPlayers },
        { "freshness", &LineupValuesVo::freshness },
        { "base_offense", &LineupValuesVo::baseOffense },
        { "base_defense", &LineupValuesVo::baseDefense },
        { "base_midfield", &LineupValuesVo::baseMidfield },
        { "offense", &LineupValuesVo::offense },
        { "defense", &LineupValuesVo::defense },
        { "midfield", &LineupValuesVo::midfield },
    };
    const auto values = target.as<LineupValuesVo>();
    for (const auto& [key, member] : NUMBERS)
        (*values).*member = readInteger(readMember(source, key));
    values->timeStamp = plainNumber(readMember(source, "time_stamp"));
}
