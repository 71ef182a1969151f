#pragma once

#include "runtime/core/Class.h"

/// What something costs or asks for; as an answer to "what is missing", the amounts that are lacking.
class RequirementVo : public Object {
public:
    FIELDS_OF(RequirementVo)
    FIELD(int, standardMoney) = 0;
    FIELD(int, premiumMoney) = 0;
    FIELD(int, level) = 0;
    FIELD(int, contracts) = 0;
    FIELD(int, leagueStep) = 0;
    // Of a player's transfer:
    FIELD(bool, isInLinueup) = false;
    FIELD(int, requiredPlayers) = 0; // that the team must keep

    static void describe(Description& d);
};

/// A capacity that a state needs, such as a free construction site.
class ResourceRequirement : public Object {
public:
    explicit ResourceRequirement(const QString& type)
        : type(type)
    {
    }

    const QString type; // one of `ResourceDefines`

    QString toString() const override { return "requirements of " + type; }
};

/// Such as "1.500 {standard_money} and 20 {premium_money}".
QString formatRequirements(
    const RequirementVo& requirement, bool withoutLevelAndLeague, bool withIcons = false);
