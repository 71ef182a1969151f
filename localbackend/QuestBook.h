#pragma once

#include "Catalogue.h"

/// The quests that lead a new player through a first evening, and what they count.
namespace localbackend {

/// Something that players do, told by a request that has succeeded.
struct Deed {
    const char* action; ///< as tasks name it
    const char* path; ///< "controller/Action"
    const char* parameter = nullptr; ///< that must have one of the values
    std::vector<const char*> values = {};
    const char* event = nullptr; ///< that the player must have been told of
};
const std::vector<Deed>& deeds();

struct Task {
    const char* action; ///< a deed, or one that the game reports itself
    Texts names;
    int amount = 1;
};

struct Quest {
    std::string id;
    const char* after; ///< the quest before it; null for the first
    const char* npc;
    Texts names, descriptions, successTexts;
    std::vector<Task> tasks;
    Json rewards; ///< amounts by kind; "items" and "loot_items" are lists of ids
    int premiumToSkip = 0;
    bool opensByItself = false;
    const char* uuid = nullptr; ///< null: the id
};
const std::vector<Quest>& questBook();

} // namespace localbackend
