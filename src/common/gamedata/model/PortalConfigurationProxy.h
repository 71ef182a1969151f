#pragma once

#include "common/communicator2/Requests.h"
#include "common/gamedata/model/vo/RequirementVo.h"
#include "runtime/core/List.h"
#include "runtime/mvc/Proxy.h"

#include <cmath>

/// What the backend tells of itself: rates of premium money, durations and addresses.
class ConfigurationVo : public Object {
public:
    FIELDS_OF(ConfigurationVo)
    // How much of each one unit of premium money buys.
    FIELD(double, contractsToPremium) = NAN;
    FIELD(double, experienceLevelToPremium) = NAN;
    FIELD(double, freshnessToPremium) = NAN;
    FIELD(double, leagueStepToPremium) = NAN;
    FIELD(double, moraleToPremium) = NAN;
    FIELD(double, standardToPremium) = NAN;
    FIELD(double, timeToPremium) = NAN; // seconds
    FIELD(double, healingToPremiumPerDay) = NAN; // match days
    FIELD(QString, globalRssFeed);
    FIELD(QString, revision);
    FIELD(QString, environment);
    FIELD(double, zendeskDropboxId) = NAN; // the form of the support desk
    FIELD(Ref<List<int>>, matchDayDuration, .multiplied(1000)); // ms
    FIELD(int, tournamentOffset) = 0; // ms by which a tournament counts as begun before its start

    static void describe(Description& d);
};

/// Prices in premium money, always rounded up.
class PortalConfigurationProxy : public Proxy {
public:
    static constexpr auto NAME = "PortalConfigurationProxy";

    PortalConfigurationProxy();

    void loadPortalConfiguration();
    /// None before it has come.
    Ref<ConfigurationVo> config() const { return data().as<ConfigurationVo>(); }

    int calculatePremiumMoneyForTime(double milliseconds) const
    {
        return price(&ConfigurationVo::timeToPremium, milliseconds, 1000);
    }
    int calculatePremiumMoneyForLevel(double levels) const
    {
        return price(&ConfigurationVo::experienceLevelToPremium, levels);
    }
    int calculatePremiumMoneyForContracts(double contracts) const
    {
        return price(&ConfigurationVo::contractsToPremium, contracts);
    }
    int calculatePremiumMoneyForHealing(double days) const
    {
        return price(&ConfigurationVo::healingToPremiumPerDay, days);
    }
    int calculatePremiumMoneyForStandard(double amount) const
    {
        return price(&ConfigurationVo::standardToPremium, amount);
    }
    int calculatePremiumMoneyForFreshness(double points) const
    {
        return price(&ConfigurationVo::freshnessToPremium, points);
    }
    int calculatePremiumMoneyForMorale(double points) const
    {
        return price(&ConfigurationVo::moraleToPremium, points);
    }
    int calculatePremiumMoneyForLeagueStep(double steps) const
    {
        return price(&ConfigurationVo::leagueStepToPremium, steps);
    }
    /// The average length of a match day in whole ms; 0 if none is known.
    int matchDay() const;
    /// Of the levels and the money alone.
    int calculatePremiumMoneyForRequirements(const RequirementVo& requirements) const
    {
        return calculatePremiumMoneyForLevel(requirements.level)
            + calculatePremiumMoneyForStandard(requirements.standardMoney);
    }

private:
    void setConfiguration(const Ref<ResponseVo>& response);
    /// Rates are per unit of so many of the amount.
    int price(double ConfigurationVo::*rate, double amount, double unit = 1) const;
};
