/*
 * Leaves the plain members to ConventionMapper and then reads alignment and time stamp itself, so
 * these two reads have the last word on their fields.
 */
#include "modules/match/model/mapper/LineupValuesMapper.h"

#include "data/mapper/ConventionMapper.h"
#include "modules/team/model/vo/LineupValuesVo.h"

void LineupValuesMapper::mapData(const Value& target, const Value& source)
{
    const auto values = target.as<LineupValuesVo>();
    ConventionMapper().mapPlainMembers(*values, source);
    values->alignment = readInteger(readMember(source, "tactical_alignment"));
    values->timeStamp = plainNumber(readMember(source, "time_stamp")); // none if it isn't told
}
