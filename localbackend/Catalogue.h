#pragma once

#include "World.h"

#include <array>

/// The static side of the game: kinds of items, their categories, levels and rates. The game reads it at its
/// start, and the endpoints keep to it.
namespace localbackend {

using Texts = std::array<const char*, 4>; ///< in English, German, Spanish and French
size_t languageIndex(const std::string& language); ///< of "en", "de", "es" or "fr" in these

/// All kinds of items in the language "en", "de", "es" or "fr", as
/// "static/generated/AllItems_<language>.json" lists them.
Json itemCatalogue(const std::string& language);

/// A kind by its id. Refuses an unknown one.
const Json& itemKind(const std::string& id);
bool hasTag(const Json& itemKind, const std::string& tag);
/// The state of that name in a kind's life.
const Json& stateOf(const Json& itemKind, const std::string& name);
inline bool runsOn(const Json& state) { return state["is_autostart"]; }

Json itemCategories(const std::string& language);
Json shop(const std::string& language);
Json portalConfiguration();
Json levelTables();

std::int64_t pointsForLevel(int level);

constexpr int SECONDS_PER_PREMIUM = 300;
constexpr int STANDARD_PER_PREMIUM = 150;

} // namespace localbackend
