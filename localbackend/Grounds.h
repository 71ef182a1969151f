#pragma once

#include "World.h"

namespace localbackend {

/// What stands on a player's grounds, at one moment. A player keeps "grid" (the grid record), "items" (item
/// instance records by their flash id) and "inventory" (counts by item id).
///
/// A placed item's "states" are those that follow on by themselves, each with the second in which it begins,
/// so that time needs nobody to pass. "site" names the building site that builds it.
class Grounds {
public:
    Grounds(Player& player, std::int64_t second)
        : m_player(player)
        , m_items(player["items"])
        , m_second(second)
    {
    }

    /// Refuses an unknown one.
    Json& item(const std::string& flashId) const;
    /// Lets an item of this kind begin its life, on a building site if it needs one.
    void begin(Json& item, const Json& kind) const;
    void enter(Json& item, const Json& state) const;
    /// The building site that such a construction takes; none if it needs none. Refuses when all are busy.
    std::string siteFor(const Json& kind) const;

    /// The running state: its entry in "states", and what the catalogue says of it.
    const Json& entry(const Json& item) const;
    const Json& state(const Json& item) const;
    bool isUnderConstruction(const Json& item) const { return entry(item)["name"] == "Building"; }
    bool isGone(const Json& item) const; ///< it came for a while only

    /// All that stands on an item, wholly or in part.
    std::vector<Json> stackOn(const Json& item) const;
    /// Refuses an item that stands where its kind can't.
    void checkPlace(const Json& item) const;
    /// Refuses one more of this kind than a club may have.
    void checkLimits(const Json& kind) const;

    /// Records as they go out.
    Json record(const Json& item) const;
    Json records() const;
    Json grid() const;

private:
    Json constructions(const std::string& site) const;

    Player& m_player;
    Json& m_items;
    const std::int64_t m_second;
};

} // namespace localbackend
