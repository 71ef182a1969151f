/*
 * Describes the bet's fields and prints its guess, as in "BetVo: 17 2:1", with an empty id if it
 * has no match.
 */
#include "modules/bet/model/vo/BetVo.h"

void BetVo::describe(Description& d) { d.fields<BetVo>(); }

QString BetVo::toString() const
{
    return QString("BetVo: %1 %2:%3")
        .arg(match ? match->id : QString())
        .arg(bettedTeamPointsA)
        .arg(bettedTeamPointsB);
}
