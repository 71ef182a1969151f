#pragma once

#include "runtime/core/Class.h"

#include <cmath>

/// A player of the game: the own one, a visited one, an opponent.
class UserDataVO : public Object {
public:
    FIELDS_OF(UserDataVO)
    FIELD(QString, name);
    FIELD(QString, id);
    FIELD(double, experiencePoints) = NAN;
    FIELD(double, experienceLevel) = NAN;
    FIELD(double, premiumMoney) = NAN;
    FIELD(double, standardMoney) = NAN;
    FIELD(double, contracts) = NAN;
    FIELD(QString, gridId);
    FIELD(double, reputationPoints, .tag("Untold")) = NAN;
    FIELD(int, reputationLevel, .tag("Untold")) = 0;
    FIELD(double, sabotagePoints, .tag("Untold")) = NAN;
    FIELD(int, sabotageLevel, .tag("Untold")) = 0;
    FIELD(bool, isEditor) = false;
    FIELD(QString, avatarImageUrl);
    FIELD(QString, avatarImageSmallUrl);
    FIELD(QString, userServerId); // by which requests about the club name the player
    FIELD(int, rank) = 0;
    FIELD(int, dailyLoginCount) = 0;
    FIELD(QString, teamId);
    FIELD(bool, canCheat) = false;
    FIELD(bool, isAdmin) = false;
    FIELD(QString, registered); // "YYYY-MM-DD HH:MM:SS"
    FIELD(int, moneySpent, .tag("Untold")) = 0; // the support form sends it
    FIELD(bool, firstRun, .tag("Untold")) = false;

    static void describe(Description& d);
};
