#pragma once

#include "World.h"

#include <array>

/// The static side of the game: kinds of items, their categories, levels and rates. The game reads it at its
/// start, and the endpoints keep to it.
namespace localbackend {

/// In English, German, Spanish and French, in which no-break spaces keep "!" and the like with their words.
using Texts = std::array<const char*, 4>;
size_t languageIndex(const std::string& language); ///< of "en", "de", "es" or "fr" in these

/// All kinds of items in the language "en", "de", "es" or "fr", as
/// "static/generated/AllItems_<language>.json" lists them.
Json itemCatalogue(const std::string& language);

/// The same in English, by id.
const std::map<std::string, Json>& itemKinds();
/// A kind by its id. Refuses an unknown one.
const Json& itemKind(const std::string& id);
bool hasTag(const Json& itemKind, const std::string& tag);
/// Whether things of the one kind can lie under those of the other, at once or with more between them.
bool liesUnder(const Json& lower, const Json& upper);

/// The state in which a new item of this kind begins.
const Json& firstState(const Json& itemKind);
const Json& stateOf(const Json& itemKind, const Json& profile, const Json& name);
/// What can follow on a state. More than one: the player chooses a profile.
std::vector<const Json*> nextStates(const Json& itemKind, const Json& state);
inline bool runsOn(const Json& state) { return state["is_autostart"]; }

/// With their limits: "max_amount_of_this_category", "max_amount_of_this_item"; 0 is none.
Json itemCategories(const std::string& language);
Json shopCategories(const std::string& language);
Json portalConfiguration(const std::string& baseUrl);
Json levelTables();

std::int64_t pointsForLevel(int level);

constexpr int CLOCKS_DIFFER = 3; ///< seconds that the game may be ahead when it names a price
constexpr int SECONDS_PER_PREMIUM = 300;
constexpr int STANDARD_PER_PREMIUM = 150;
constexpr int CONTRACTS_PER_PREMIUM = 25;
constexpr int FRESHNESS_PER_PREMIUM = 20;
constexpr int MORALE_PER_PREMIUM = 10;
constexpr double HEALING_PER_PREMIUM = 0.5; ///< match days
constexpr int MATCH_DAY = 300; ///< seconds
constexpr int PREMIUM_PER_LEVEL = 20;

} // namespace localbackend
