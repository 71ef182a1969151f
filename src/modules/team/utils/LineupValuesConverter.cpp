/*
 * Scales the attack, midfield and defence sums of a line-up and rounds each to a whole number.
 * Morale and hardness add up in one factor that the three share; alignment is added to it for
 * attack and taken off for defence, and midfield goes without. The fan bonus multiplies the
 * result. An option that is off leaves its factor neutral, but freshness chooses between two sums.
 */
#include "modules/team/utils/LineupValuesConverter.h"

namespace {

int rounded(double strength) { return toInt(roundHalfUp(strength)); }

} // namespace

/// Bad morale takes up to half of the strength, a hard game gives up to a fifth.
double LineupValuesConverter::commonFactor(const LineupValuesVo& values) const
{
    // Morale 80 takes 0.1 and hardness 50 gives 0.1, so together they leave the factor at 1.
    const double morale = m_included.morale ? -(1 - values.morale / 100.0) * 0.5 : 0;
    const double hardness = m_included.hardness ? values.hardness / 100.0 * 0.2 : 0;
    return 1 + morale + hardness;
}

/// Moves up to a tenth between attack and defence.
double LineupValuesConverter::alignmentFactor(const LineupValuesVo& values) const
{
    return m_included.alignment ? values.alignment / 100.0 / 10 : 0;
}

double LineupValuesConverter::getFanBonusFactor(const LineupValuesVo& values) const
{
    // Counted in tenths of a percent: 100 gives 1.1.
    return m_included.fanBonus ? 1 + values.fanBonus / 10.0 / 100 : 1;
}

int LineupValuesConverter::calculateOffense(const LineupValuesVo& values) const
{
    return rounded((m_included.freshness ? values.offense : values.baseOffense)
        * (commonFactor(values) + alignmentFactor(values)) * getFanBonusFactor(values));
}

int LineupValuesConverter::calculateDefense(const LineupValuesVo& values) const
{
    return rounded((m_included.freshness ? values.defense : values.baseDefense)
        * (commonFactor(values) - alignmentFactor(values)) * getFanBonusFactor(values));
}

int LineupValuesConverter::calculateMidfield(const LineupValuesVo& values) const
{
    return rounded((m_included.freshness ? values.midfield : values.baseMidfield) * commonFactor(values)
        * getFanBonusFactor(values));
}

int LineupValuesConverter::calculateTeamValue(const LineupValuesVo& values) const
{
    // Divides the rounded values as integers, so 50, 50 and 51 give 50.
    return (calculateOffense(values) + calculateMidfield(values) + calculateDefense(values)) / 3;
}
