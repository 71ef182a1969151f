#pragma once

/// What the player is doing on the grid. The engine itself knows placing, moving and levelling up; any other
/// name may be set as well.
namespace IsoEngineModes {

constexpr auto DEFAULT_MODE_ACTION = "defaultAction";
constexpr auto MOVE_MODE_ACTION = "moveAction";
constexpr auto WRECK_MODE_ACTION = "wreckAction";
constexpr auto BASIC_WAY_MODE_ACTION = "basicWayAction";
constexpr auto FIELD_MODE_ACTION = "fieldAction";
constexpr auto LEVELUP_MODE_ACTION = "levelUpAction";
constexpr auto INVENTORY_MODE_ACTION = "inventoryAction";
constexpr auto UPGRADE_ITEM_ACTION = "upgradeItemAction";
constexpr auto PLACE_OBJECT_ACTION = "placeItemAction";

constexpr const char* MODES[]
    = { DEFAULT_MODE_ACTION, MOVE_MODE_ACTION, WRECK_MODE_ACTION, BASIC_WAY_MODE_ACTION, FIELD_MODE_ACTION,
          LEVELUP_MODE_ACTION, INVENTORY_MODE_ACTION, UPGRADE_ITEM_ACTION, PLACE_OBJECT_ACTION };

} // namespace IsoEngineModes

/// The points of an object that can be asked for on the screen.
namespace IsoEngineCoordinatesDefines {

constexpr auto ORIGIN_POINT = "originPoint"; // the corner at the object's position, on the ground
constexpr auto BOTTOM_CENTER = "bottomCenter"; // the footprint's centre, on the ground
constexpr auto TOP_LEFT = "topLeft"; // above that corner, at the object's height
constexpr auto TOP_CENTER = "topCenter"; // above the centre, at the object's height

} // namespace IsoEngineCoordinatesDefines
