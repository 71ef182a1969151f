#pragma once

#include "../Call.h"

namespace localbackend {

/// A feature's share of the backend.
struct Feature {
    /// By "controller/Action". A path that begins with "/" stands beside the game's API.
    std::map<std::string, Endpoint> endpoints;
    /// Gives a new player something to begin with.
    std::function<void(World&, Player&, std::int64_t second)> equip = nullptr;
    /// Lets happen what is due by now: before a request, at most once a second.
    std::function<void(Call&)> pass = nullptr;
    /// Hears of every request that has succeeded.
    std::function<void(Call&, const std::string& path)> follow = nullptr;
};

Feature users();
Feature login();
Feature bonus();
Feature sounds();
Feature items();
Feature grid();
Feature teams();
Feature players();
Feature trainings();
Feature actionCards();
Feature matchDays();
Feature leagues();
Feature betting();
Feature shop();
Feature payment();
Feature help();
Feature news();
Feature quests();
Feature console();

/// The table of all features. Players are equipped in its order.
std::vector<Feature> features();

/// Adds a player with all that the features give; returns the user id.
std::string addPlayer(World&, const std::string& name, std::int64_t second);

/// An endpoint that refuses all but users who may cheat.
Endpoint forEditors(Endpoint);

/// Takes money from the signed-in player, who is told. Missing standard money is paid in premium money if
/// that is offered. Refuses the call when that isn't enough.
void pay(Call&, std::int64_t standard, std::int64_t premium, std::int64_t offeredPremium = 0);
/// Gives the signed-in player "standard_money", "premium_money", "contracts" and "experience_points", with
/// the levels that they bring, and tells the player.
void earn(Call&, const Json& amounts);
void earn(Call&, Player&, const Json& amounts); ///< the same for any player
/// Puts so many items into the signed-in player's stock, or takes them out, and tells the player.
void changeInventory(Call&, const std::string& itemId, int by);

} // namespace localbackend
