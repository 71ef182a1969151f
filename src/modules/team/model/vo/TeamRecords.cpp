/*
 * Holds the describe methods of the team module's records, most of which hand the fields declared
 * in the class to the description. A member declared without FIELD, such as a player's team, isn't
 * among them and has to be set by other code.
 */
#include "modules/team/model/vo/LineUpVo.h"
#include "modules/team/model/vo/LineupValuesVo.h"
#include "modules/team/model/vo/TrainingVo.h"
#include "modules/team/model/vo/TransferMarketPageVo.h"

void ClubVo::describe(Description& d) { d.fields<ClubVo>(); }
void CountryVo::describe(Description& d) { d.fields<CountryVo>(); }

void CardVo::describe(Description& d) { d.fields<CardVo>(); }
void InjuryVo::describe(Description& d) { d.fields<InjuryVo>(); }
void PlayerVo::describe(Description& d) { d.fields<PlayerVo>(); }

void LeagueProgressVo::describe(Description& d) { d.fields<LeagueProgressVo>(); }
void TeamVO::describe(Description& d) { d.fields<TeamVO>(); }

void ZoneVo::describe(Description& d) { d.fields<ZoneVo>(); }
void ZoneInstanceVo::describe(Description& d) { d.fields<ZoneInstanceVo>(); }
void LineUpVo::describe(Description& d) { d.fields<LineUpVo>(); }
// The fields of the line-up go in first, then the tactics that this class adds.
void TempLineUpVo::describe(Description& d)
{
    LineUpVo::describe(d);
    d.fields<TempLineUpVo>();
}

void LineupValuesVo::describe(Description& d) { d.fields<LineupValuesVo>(); }
QString LineupValuesVo::toString() const
{
    // Offense comes before defense and midfield, in both groups; the first three are the final
    // values, the last three the base values.
    return QString("%1 %2 %3 %4 %5 %6")
        .arg(offense)
        .arg(defense)
        .arg(midfield)
        .arg(baseOffense)
        .arg(baseDefense)
        .arg(baseMidfield);
}

void TransferMarketPageVo::describe(Description& d) { d.fields<TransferMarketPageVo>(); }

void TrainingVo::describe(Description& d) { d.fields<TrainingVo>(); }
void TrainingResultVo::describe(Description& d) { d.fields<TrainingResultVo>(); }
