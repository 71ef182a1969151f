#include "isoengine/ui/IsoEngineGroupUI.h"

IsoEngineGroupUI::IsoEngineGroupUI(
    const Ref<IsoEngineItemInstanceGroupVO>& group, const Ref<IsoEngineConfigurationVO>& options)
    : IIsoEngineObjectUi(options->gridCellSize)
    , m_group(group)
{
    takeSize(group->bounds);
}

void IsoEngineGroupUI::update()
{
    const auto members = children();
    for (const auto& member : members)
        if (const auto sprite = member.as<IIsoEngineObjectUi>())
            sprite->update();
    if (const auto group = m_group.lock())
        takeSize(group->bounds);
    render();
}

QString IsoEngineGroupUI::toString() const
{
    const auto group = m_group.lock();
    return "Group" + (group ? group->id : QString());
}
