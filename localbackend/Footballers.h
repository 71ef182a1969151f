#pragma once

#include "World.h"

/// Who plays for the clubs, what they can do and how that changes with time. All of them are invented.
namespace localbackend {

/// A footballer as the backend keeps one. `strength`: about 10 to 90, the mean of the three values.
Json newFootballer(World&, const std::string& position, int strength, std::int64_t second, int oldest = 33);

/// As the game gets it, with the values of this second and those that rest will bring.
Json footballerRecord(const Json& footballer, const std::string& teamId, std::int64_t second);

int strengthOf(const Json& footballer);
int priceOf(const Json& footballer);
int salePriceOf(const Json& footballer); ///< what the own club gets
int freshnessOf(const Json& footballer, std::int64_t second);
/// What somebody can do who is so fresh: {"freshness", "offense", "midfield", "defense"}.
Json valuesAt(const Json& footballer, int freshness);
void setFreshness(Json& footballer, int freshness, std::int64_t second);
inline bool trains(const Json& footballer, std::int64_t second)
{
    return !footballer["training"].is_null() && second < footballer["training"]["finished"];
}
bool isInjured(const Json& footballer, std::int64_t second);
void injure(Json& footballer, std::int64_t second); ///< from then on, for two to six match days

/// A birthday comes every four days. It makes veterans weaker.
bool hasBirthday(Json& footballer, std::int64_t second);
inline bool retiresNext(const Json& footballer) { return footballer["age"] >= footballer["last_age"]; }
inline bool hasRetired(const Json& footballer) { return footballer["age"] > footballer["last_age"]; }

Json countries(const std::string& language);

} // namespace localbackend
