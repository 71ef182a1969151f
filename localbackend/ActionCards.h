#pragma once

#include "Call.h"
#include "Catalogue.h"

/// Action cards, the loot that they are made of, and how many of each a player owns.
namespace localbackend {

struct Card {
    const char* id;
    Texts names, descriptions;
    int success; ///< percent; up to 50 bronze, from 90 gold
    bool attacks; ///< else it defends
    std::vector<const char*> moves; ///< the kinds of attack that it fits; none: all
    std::vector<const char*> loot;
};
/// Refuses an unknown one.
const Card& cardOf(const std::string& id);

/// One of a player's collections: the records are counts by id.
struct Collection {
    const char *records, *idKey, *events;
};
constexpr Collection LOOT { "loot", "loot_item_id", "LootItemInventory" };
constexpr Collection CARDS { "action_cards", "action_card_id", "ActionCardInventory" };

int countOf(const Player&, const Collection&, const std::string& id);
void change(Player&, const Collection&, const std::string& id, int by);
/// Adds or removes one and tells the owner.
void give(Call&, Player&, const Collection&, const std::string& id);
void take(Call&, Player&, const Collection&, const std::string& id);

/// The loot of a match, different for each name.
std::string someLoot(const std::string& name);

} // namespace localbackend
