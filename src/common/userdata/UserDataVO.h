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
    FIELD(double, reputationPoints) = NAN;
    FIELD(int, reputationLevel) = 0;
    FIELD(double, sabotagePoints) = NAN;
    FIELD(int, sabotageLevel) = 0;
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
    FIELD(int, moneySpent) = 0; // never filled; the support form sends it
    FIELD(bool, firstRun) = false;

    static void describe(Description& d);
};
