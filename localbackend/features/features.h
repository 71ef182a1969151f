#pragma once

#include "../Call.h"

namespace localbackend {

/// A feature's share of the backend.
struct Feature {
    /// By "controller/Action". A path that begins with "/" stands beside the game's API.
    std::map<std::string, Endpoint> endpoints;
    /// Gives a new player what he begins with.
    std::function<void(World&, Player&)> equip = nullptr;
};

Feature login();
Feature users();
Feature sounds();

/// The table of all features. Players are equipped in its order.
std::vector<Feature> features();

/// Adds a player with all that the features give him; returns his user id.
std::string addPlayer(World&, const std::string& name);

} // namespace localbackend
