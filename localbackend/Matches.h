#pragma once

#include "Call.h"

/// The matches of all clubs, by id. One is kept as it goes out, and with: "state" (coming, running, over),
/// "cards" chosen, "contracted" footballers and the "contracts" that they took by team id, "incidents", and
/// "results" by team id.
namespace localbackend {

constexpr int WIN_BONUS = 500;

Json& matches(World&);
bool plays(const Json& match, const std::string& teamId);
/// Whether it plays now.
bool isPlaying(World&, const std::string& teamId);
/// Whether a bet on it is open or not collected. The game asks for the match then, however old it is.
bool isBetOn(const World&, const Json& match);

/// Adds one that is to be played; a friendly belongs to no group of a season.
Json& addMatch(World&, const std::string& home, const std::string& guest, std::int64_t start,
    const Json& group = nullptr, int matchday = 0);
/// Tells the owners of both clubs of a match that is to come, or comes at another time.
void announce(Call&, const Json& match);
/// Lets a player see what a match meant that was over before the story of the club began. It changes nothing.
void recall(Call&, Json& match, Player& club);
/// A match as the signed-in player gets it.
Json matchRecord(Call&, const Json& match);

} // namespace localbackend
