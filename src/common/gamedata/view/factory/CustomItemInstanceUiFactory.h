#pragma once

#include "common/gamedata/view/ui/iteminstancerenderer/utils/selectSpritesheet.h"
#include "isoengine/ui/factory/IIsoEngineObjectUiFactory.h"
#include "isoengine/ui/states/IIsoEngineObjectRenderer.h"

class IsoEngineProxy;
class ItemProxy;

/// Makes the sprites of all that is placed on a club's grounds. What an item is, by its tags, decides who
/// draws it.
class CustomItemInstanceUiFactory : public IIsoEngineObjectUiFactory {
public:
    CustomItemInstanceUiFactory(const Ref<ItemProxy>& items, const Ref<IsoEngineProxy>& engine);

    Ref<IIsoEngineObjectUi> createUi(
        const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineConfigurationVO>& options) override;

private:
    Ref<IIsoEngineObjectRenderer> rendererOf(const GameItemVO& item) const;

    const ItemLevel m_getItemLevel;
    const Ref<IsoEngineProxy> m_engine;
};
