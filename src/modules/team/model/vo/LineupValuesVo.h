#pragma once

#include "runtime/core/Class.h"

#include <cmath>

/// What the players of a line-up add up to, with all else that makes its strength; see
/// `LineupValuesConverter`.
class LineupValuesVo : public Object {
public:
    FIELDS_OF(LineupValuesVo)
    FIELD(int, morale) = 0; // 0 to 100
    FIELD(int, hardness) = 0; // 0 to 100
    FIELD(int, alignment) = 0; // -100 (defensive) to 100 (offensive)
    FIELD(int, fanBonus) = 0; // tenths of a percent
    FIELD(int, fans) = 0;
    FIELD(int, numPlayers) = 11;
    FIELD(int, freshness) = 0;
    FIELD(int, baseOffense) = 0;
    FIELD(int, baseDefense) = 0;
    FIELD(int, baseMidfield) = 0;
    FIELD(int, offense) = 0;
    FIELD(int, defense) = 0;
    FIELD(int, midfield) = 0;
    FIELD(double, timeStamp) = NAN; // server ms when it was made or received

    QString toString() const override;
    static void describe(Description& d);
};
