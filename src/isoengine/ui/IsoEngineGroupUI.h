#pragma once

#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "isoengine/model/vo/IsoEngineObjectVO.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"
#include "tessaly/display/IsoGroup.h"

/// The sprite of a group: holds the sprites of its members, which so move as one.
class IsoEngineGroupUI : public IsoGroup, public IIsoEngineObjectUi {
public:
    IsoEngineGroupUI(
        const Ref<IsoEngineItemInstanceGroupVO>& group, const Ref<IsoEngineConfigurationVO>& options);

    void update() override;
    /// A group is never shown in red.
    void setHighlight(bool) override { }
    QString toString() const override;

private:
    const Weak<IsoEngineItemInstanceGroupVO> m_group; // which holds the sprite
};
