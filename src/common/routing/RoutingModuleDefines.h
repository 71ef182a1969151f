#pragma once

namespace RoutingModuleDefines {

// Bodies: PathCellVO
constexpr auto INFO_ROUTING_CELL_ADDED = "RoutingModuleDefines::INFO_ROUTING_CELL_ADDED";
constexpr auto INFO_ROUTING_CELL_REMOVED = "RoutingModuleDefines::INFO_ROUTING_CELL_REMOVED";
// Bodies: WalkerVO
constexpr auto INFO_WALKER_MOVED = "RoutingModuleDefines::INFO_WALKER_MOVED"; // onto another cell
constexpr auto INFO_WALKER_ADDED = "RoutingModuleDefines::INFO_WALKER_ADDED";
constexpr auto INFO_WALKER_REMOVED = "RoutingModuleDefines::INFO_WALKER_REMOVED";
constexpr auto CMD_MOVE_WALKER = "RoutingModuleDefines::CMD_MOVE_WALKER";
/// Brings the number of walkers one step nearer to what the own team's fans ask for.
constexpr auto CMD_UPDATE_WALKER_POPULATION = "RoutingModuleDefines::CMD_UPDATE_WALKER_POPULATION";

/// The sides of a cell, in the order in which they are told everywhere.
constexpr struct Side {
    const char* key;
    int x, y; // the step to the cell beyond it
} SIDES[] { { "N", 0, -1 }, { "E", 1, 0 }, { "S", 0, 1 }, { "W", -1, 0 } };

constexpr auto KEY_SEPARATOR = "_"; // between the sides on which a tile is joined, as in "E_S"
constexpr auto PATH_CELL_KIND_STRAIGHT_N_S = "N_S"; // also of a tile that stands alone

/// How many walkers there are for fewer fans than that; the last row holds for more, too.
constexpr struct WalkerBorder {
    int fans, walkers;
} WALKER_BORDERS[] { { 850, 2 }, { 1500, 3 }, { 2600, 4 }, { 4500, 5 }, { 7600, 7 }, { 13200, 9 },
    { 23500, 11 }, { 45000, 13 }, { 75000, 17 }, { 125000, 20 } };

} // namespace RoutingModuleDefines
