#pragma once

#include "modules/team/model/vo/LineupValuesVo.h"

/// What counts for the strength of a line-up, besides the skills of its players.
struct StrengthOptions {
    bool freshness = true;
    bool morale = true;
    bool hardness = true;
    bool alignment = true;
    bool fanBonus = false;
};

/// Turns the sums of a line-up into the strengths that players see.
class LineupValuesConverter {
public:
    explicit LineupValuesConverter(const StrengthOptions& included = {})
        : m_included(included)
    {
    }

    int calculateOffense(const LineupValuesVo& values) const;
    int calculateDefense(const LineupValuesVo& values) const;
    int calculateMidfield(const LineupValuesVo& values) const;
    /// The mean of the three.
    int calculateTeamValue(const LineupValuesVo& values) const;
    /// 1.1 for a bonus of ten percent.
    double getFanBonusFactor(const LineupValuesVo& values) const;

private:
    double commonFactor(const LineupValuesVo& values) const;
    double alignmentFactor(const LineupValuesVo& values) const;

    StrengthOptions m_included;
};
