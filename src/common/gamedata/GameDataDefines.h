#pragma once

#include "runtime/core/Object.h"

#include <QString>

/// The notifications of the static game data, and the words of the item catalogue.
namespace GameDataDefines {

constexpr auto INFO_ITEM_LIST_LOADED = "GameDataDefines::INFO_ITEM_LIST_LOADED"; // body: all items, a list
constexpr auto INFO_PORTAL_CONFIG_SET = "GameDataDefines::INFO_PORTAL_CONFIG_SET"; // body: ConfigurationVo
constexpr auto INFO_LEVELS_LOADED = "GameDataDefines::INFO_LEVELS_LOADED"; // the tables of levels are there
constexpr auto CMD_TRACK_FEATURE_USAGE = "GameDataDefines::CMD_TRACK_FEATURE_USAGE"; // body: TrackingVo
constexpr auto INFO_ITEM_UNLOCKED = "GameDataDefines::INFO_ITEM_UNLOCKED"; // body: GameItemVO

// The tables of levels, by the names of their proxies.
constexpr auto EXPERIENC_BALANCING_PROXY_NAME = "GameDataDefines::ExperienceBalancingProxy";
constexpr auto SABOTAGE_BALANCING_PROXY_NAME = "GameDataDefines::SabotageBalancingProxy";
constexpr auto REPUTATION_BALANCING_PROXY_NAME = "GameDataDefines::ReputationBalancingProxy";

// Tags: what an item is and what can be done with it.
constexpr auto ITEM_TAG_PLACEABLE = "placeable";
constexpr auto ITEM_TAG_MOVEABLE = "moveable";
constexpr auto ITEM_TAG_DESTROYABLE = "destroyable"; // after a question
constexpr auto ITEM_TAG_INSTANT_DESTROYABLE = "instant_destroyable"; // without one
constexpr auto ITEM_TAG_STROREABLE = "storeable";
constexpr auto ITEM_TAG_ROAD = "road";
constexpr auto ITEM_TAG_FENCE = "fence";
constexpr auto ITEM_TAG_LABLED = "labeled";
constexpr auto ITEM_TAG_ICONED = "iconed"; // icons over it tell its state
constexpr auto ITEM_TAG_GROUND = "ground";
constexpr auto ITEM_TAG_STADIUM_GROUND = "stadium_and_ground_area";
constexpr auto ITEM_TAG_STADION_AND_GROUND_ELEMENT = "stadium_and_ground_area";
constexpr auto ITEM_TAG_STADIUM_AREA = "stadium_area";
constexpr auto ITEM_TAG_STADION_BASE = "stadium_area"; // stands turn towards it
constexpr auto ITEM_TAG_BETTING_OFFICE = "betting_office";
constexpr auto ITEM_TAG_WALKER_SPWANING = "walker_spawn_point";
constexpr auto ITEM_TAG_REQUIRES_CONSTRUCTING = "requires_constructing"; // a free construction site
constexpr auto ITEM_TAG_STADION_ELEMENT = "stadium_element"; // such as a stand
constexpr auto ITEM_TAG_STADION_PITCH = "stadium_pitch";
constexpr auto ITEM_TAG_TRAINING_CENTER = "training_center";
constexpr auto ITEM_TAG_STATE_FLOW_CANCELABLE = "statetransition_cancelable";
constexpr auto ITEM_TAG_BONUS_RECIEVEING = "affected_by_event_horizon_bonus";
constexpr auto ITEM_TAG_CONNECTION_REQUIRED = "reqiresConnection";
constexpr auto ITEM_TAG_CONTINOUS_PLACEABLE = "ContinousPlaceable";

// States that have sounds or a meaning of their own.
constexpr auto ITEM_STATE_DIRTY = "Dirty";
constexpr auto ITEM_STATE_PENDING = "Pending";
constexpr auto ITEM_STATE_PRODUCING = "Producing";
constexpr auto ITEM_STATE_PRODUCED = "Produced";
constexpr auto ITEM_STATE_BUILDING = "Building";

} // namespace GameDataDefines

/// Something that a player has used, for the backend's statistics.
class TrackingVo : public Object {
public:
    explicit TrackingVo(const QString& type = {}, const QString& subType = {}, const QString& subSubType = {})
        : type(type)
        , subType(subType)
        , subSubType(subSubType)
    {
    }

    QString type;
    QString subType;
    QString subSubType;
};
