/*
 * Chooses who draws a placed item and wraps that renderer in a sprite. The tags are tried against
 * a table first, then for roads and fences, and what is left counts as a building. Renderers are
 * nested: the inner one draws the state, the ones around it add sound and moving. An item without
 * a renderer gets no sprite.
 */
#include "common/gamedata/view/factory/CustomItemInstanceUiFactory.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/view/ui/iteminstancerenderer/GameGroundItemInstanceRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/GameItemInstanceSoundRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/GameItemInstanceStateRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/GameItemMoveRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/PitchItemInstanceRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/StadiumElementItemInstanceRenderer.h"
#include "common/routing/view/ui/PathRenderer.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/ui/IsoEngineItemInstanceUi.h"

using namespace GameDataDefines;

namespace {

using Renderer = Ref<IIsoEngineObjectRenderer>;

Renderer stateRenderer(const ItemLevel& getItemLevel)
{
    return make<GameItemInstanceStateRenderer>(getItemLevel);
}

Renderer building(const ItemLevel& getItemLevel)
{
    // Sound lies around the state renderer, which draws first.
    return make<GameItemInstanceSoundRenderer>(stateRenderer(getItemLevel));
}

Renderer moveable(const Renderer& renderer) { return make<GameItemMoveRenderer>(renderer); }

/// The first row with a tag of the item decides.
const struct {
    // Order matters for an item with several of these tags: one with both the pitch's and the
    // stadium element's is drawn as a pitch.
    const char* tag;
    // A plain function pointer, so the rows can't capture anything; what they need must come as
    // the parameter.
    Renderer (*make)(const ItemLevel&);
} RENDERERS[] {
    { ITEM_TAG_STADION_PITCH,
        [](const ItemLevel& getItemLevel) -> Renderer {
            return make<PitchItemInstanceRenderer>(getItemLevel);
        } },
    { ITEM_TAG_GROUND, [](const ItemLevel&) -> Renderer { return make<GameGroundItemInstanceRenderer>(); } },
    { ITEM_TAG_STADIUM_GROUND, [](const ItemLevel&) { return Renderer(); } },
    { ITEM_TAG_STADIUM_AREA, [](const ItemLevel&) { return Renderer(); } },
    { ITEM_TAG_STADION_ELEMENT,
        [](const ItemLevel& getItemLevel) {
            // From the inside out: state, sound, stadium element, move.
            return moveable(make<StadiumElementItemInstanceRenderer>(building(getItemLevel), getItemLevel));
        } },
};

} // namespace

CustomItemInstanceUiFactory::CustomItemInstanceUiFactory(
    const Ref<ItemProxy>& items, const Ref<IsoEngineProxy>& engine)
    : m_getItemLevel(
        [items](const Ref<GameItemVO>& item) { return int(items->getLevelUpInheritanceList(item).size()); })
    , m_engine(engine)
{
}

Ref<IIsoEngineObjectUi> CustomItemInstanceUiFactory::createUi(
    const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineConfigurationVO>& options)
{
    const auto instance = object.as<GameItemInstanceVO>();
    // An instance whose item isn't known has no tags to choose by and is left without a sprite.
    const auto renderer = instance->item ? rendererOf(*instance->gameItem()) : Renderer();
    return renderer ? make<IsoEngineItemInstanceUi>(instance, options, renderer) : nullptr;
}

Renderer CustomItemInstanceUiFactory::rendererOf(const GameItemVO& item) const
{
    for (const auto& [tag, make] : RENDERERS)
        if (item.tags.contains(tag))
            return make(m_getItemLevel);
    // These stand outside the table because their renderer also needs the engine, which the rows
    // aren't given.
    if (item.tags.contains(ITEM_TAG_ROAD) || item.tags.contains(ITEM_TAG_FENCE))
        return moveable(make<PathRenderer>(m_getItemLevel, m_engine));
    return moveable(building(m_getItemLevel));
}
