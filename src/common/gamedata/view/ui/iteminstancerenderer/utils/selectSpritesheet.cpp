/*
 * Chooses the picture folder for an item from its tags, its first state's profile, its size and
 * its name. The checks run from special to general and the first that fits wins, so their order
 * matters. An empty result means that there is no sheet.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/utils/selectSpritesheet.h"

#include "common/gamedata/GameDataDefines.h"

#include <algorithm>

using namespace GameDataDefines;

bool isInstantBuild(const GameItemVO& item)
{
    const auto building = std::ranges::find(item.stateList, ITEM_STATE_BUILDING, &StateVo::name);
    // An item that has no building state at all doesn't count as instant.
    return building != item.stateList.end() && (*building)->duration <= 0;
}

bool isBuildingSite(const GameItemInstanceVO& instance)
{
    const auto& running = instance.stateInstance;
    return running && running->state->name == ITEM_STATE_BUILDING && !instance.isDragged
        && !isInstantBuild(*instance.gameItem());
}

QString selectSpritesheet(const Ref<GameItemInstanceVO>& instance, const ItemLevel& getItemLevel)
{
    const auto item = instance->gameItem();
    const auto has = [&](const char* tag) { return item->tags.contains(tag); };
    const double width = item->bounds.x, depth = item->bounds.y;
    const QString profile = item->stateList.empty() ? QString() : item->stateList.front()->profileName;

    if (has(ITEM_TAG_STADIUM_AREA) || has(ITEM_TAG_GROUND))
        return {};
    // A stand of 6 by 2 gets "stadiumSmall", and one of 6 by 4 at level 3 gets "stadium3".
    if (profile == "stadium_state_transition_profiles")
        return std::min(width, depth) == 2 || has(ITEM_TAG_STADION_PITCH)
            ? "stadiumSmall"
            : "stadium" + QString::number(getItemLevel(item));
    if (has(ITEM_TAG_STADION_PITCH))
        return "pitch";
    // Size comes before the ground and shop profiles, so a shop of 2 by 2 is "tiny". At a depth of
    // 4 even a building site is.
    if (width <= 3 && depth <= 4) {
        if (depth <= 3 && isBuildingSite(*instance))
            return "building";
        const QString name = item->name.toLower();
        // The space matters: "Flag Pole" contains "flag " too and is therefore ruled out below.
        const bool isFlag = name.contains("fahne ") || name.contains("flag ");
        return width == 1 && depth == 1 && isFlag && !name.contains("flag pole") ? "tiny/flags/" + item->uuid
                                                                                 : "tiny";
    }
    if (profile == "ground_state_transition_profiles")
        return "ground";
    if (profile == "shop_state_transition_profiles")
        return "shop";
    return {};
}
