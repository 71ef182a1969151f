#include "common/userdata/UserDataVO.h"

void UserDataVO::describe(Description& d)
{
    d.field("name", &UserDataVO::name);
    d.field("id", &UserDataVO::id);
    d.field("experiencePoints", &UserDataVO::experiencePoints);
    d.field("experienceLevel", &UserDataVO::experienceLevel);
    d.field("premiumMoney", &UserDataVO::premiumMoney);
    d.field("standardMoney", &UserDataVO::standardMoney);
    d.field("contracts", &UserDataVO::contracts);
    d.field("gridId", &UserDataVO::gridId);
    d.field("reputationPoints", &UserDataVO::reputationPoints);
    d.field("reputationLevel", &UserDataVO::reputationLevel);
    d.field("sabotagePoints", &UserDataVO::sabotagePoints);
    d.field("sabotageLevel", &UserDataVO::sabotageLevel);
    d.field("isEditor", &UserDataVO::isEditor);
    d.field("avatarImageUrl", &UserDataVO::avatarImageUrl);
    d.field("avatarImageSmallUrl", &UserDataVO::avatarImageSmallUrl);
    d.field("userServerId", &UserDataVO::userServerId);
    d.field("rank", &UserDataVO::rank);
    d.field("dailyLoginCount", &UserDataVO::dailyLoginCount);
    d.field("teamId", &UserDataVO::teamId);
    d.field("canCheat", &UserDataVO::canCheat);
    d.field("isAdmin", &UserDataVO::isAdmin);
    d.field("registered", &UserDataVO::registered);
    d.field("moneySpent", &UserDataVO::moneySpent);
    d.field("firstRun", &UserDataVO::firstRun);
}
