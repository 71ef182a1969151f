/*
 * Redraws a group by letting each member's sprite update itself, and then takes the group's own
 * footprint as its size.
 */
#include "isoengine/ui/IsoEngineGroupUI.h"

#include "common/logging/Log.h"
#include "tessaly/display/SceneLayoutRenderers.h"

IsoEngineGroupUI::IsoEngineGroupUI(
    const Ref<IsoEngineItemInstanceGroupVO>& group, const Ref<IsoEngineConfigurationVO>& options)
    : IIsoEngineObjectUi(options->gridCellSize)
    , m_group(group)
{
    IsoGroup::renderer
        = make<DefaultSceneLayoutRenderer>(); // they hide each other as they do when they stand alone
    takeSize(group->bounds);
}

void IsoEngineGroupUI::update()
{
    const auto members = children();
    for (const auto& member : members) {
        const auto sprite = member.as<IIsoEngineObjectUi>();
        try {
            // Children that aren't sprites of grid objects give null here and are skipped.
            if (sprite)
                sprite->update();
        } catch (const Error& error) { // the others move on all the same
            Log::error("drawing " + sprite->toString() + ": " + error.message());
        }
    }
    // If the group is already gone, the last size stays.
    if (const auto group = m_group.lock())
        takeSize(group->bounds);
    render();
}

QString IsoEngineGroupUI::toString() const
{
    const auto group = m_group.lock();
    return "Group" + (group ? group->id : QString());
}
