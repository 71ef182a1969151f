#pragma once

#include "runtime/core/Class.h"

#include <cmath>

/// A player of the game: the own one, a visited one, an opponent.
class UserDataVO : public Object {
public:
    QString name;
    QString id;
    double experiencePoints = NAN;
    double experienceLevel = NAN;
    double premiumMoney = NAN;
    double standardMoney = NAN;
    double contracts = NAN;
    QString gridId;
    double reputationPoints = NAN;
    int reputationLevel = 0;
    double sabotagePoints = NAN;
    int sabotageLevel = 0;
    bool isEditor = false;
    QString avatarImageUrl;
    QString avatarImageSmallUrl;
    QString userServerId; // what requests about his club name him by
    int rank = 0;
    int dailyLoginCount = 0;
    QString teamId;
    bool canCheat = false;
    bool isAdmin = false;
    QString registered; // "YYYY-MM-DD HH:MM:SS"
    int moneySpent = 0; // never filled; the support form sends it
    bool firstRun = false;

    static void describe(Description& d);
};
