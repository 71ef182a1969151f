#pragma once

#include "Call.h"

/// The matches of all clubs, by id. One is kept as it goes out, and with: "state" (coming, running, over),
/// "cards" chosen, "contracted" footballers and the "contracts" that they took by team id, "incidents", and
/// "results" by team id.
namespace localbackend {

constexpr int WIN_BONUS = 500;

Json& matches(World&);
bool plays(const Json& match, const std::string& teamId);

/// Drops the records that the function names.
template <class Test> void eraseIf(Json& records, Test isMeant)
{
    for (auto record = records.begin(); record != records.end();)
        if (isMeant(*record))
            record = records.erase(record);
        else
            ++record;
}

/// Adds one that is to be played; a friendly belongs to no group of a season.
Json& addMatch(World&, const std::string& home, const std::string& guest, std::int64_t start,
    const Json& group = nullptr, int matchday = 0);
/// Tells the owners of both clubs of a match that is to come, or comes at another time.
void announce(Call&, const Json& match);
/// A match as the signed-in player gets it.
Json matchRecord(Call&, const Json& match);

} // namespace localbackend
