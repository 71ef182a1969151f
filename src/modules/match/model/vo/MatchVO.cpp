/*
 * Answers small questions about a match from its fields and describes the fields of the match, its
 * parts and its rewards.
 */
#include "modules/match/model/vo/MatchVO.h"

#include "common/crafting/model/vo/ActionCardVo.h"
#include "modules/team/model/vo/TrainingVo.h"

std::optional<Standing> MatchVO::halftimeStanding() const
{
    // None differs from 0:0, which a half that has begun without goals gives.
    if (!halftimes || halftimes->isEmpty())
        return {};
    const HalfTimeVo& first = *halftimes->items.front();
    return Standing { first.teamPointsA, first.teamPointsB };
}

Ref<List<QString>> MatchVO::owners() const
{
    const auto ids = make<List<QString>>();
    for (const auto& team : { teamA, teamB })
        if (team && !team->userId.isEmpty()) // the computer's have none
            ids->add(team->userId);
    return ids;
}

void MatchVO::describe(Description& d) { d.fields<MatchVO>(); }
void HalfTimeVo::describe(Description& d) { d.fields<HalfTimeVo>(); }
void SegmentVo::describe(Description& d) { d.fields<SegmentVo>(); }
void MoveVo::describe(Description& d) { d.fields<MoveVo>(); }
void MatchEventVo::describe(Description& d) { d.fields<MatchEventVo>(); }

void MatchRewardVo::describe(Description& d)
{
    // d.fields names just the class's own fields; those of RewardVo come from this call.
    RewardVo::describe(d);
    d.fields<MatchRewardVo>();
}
