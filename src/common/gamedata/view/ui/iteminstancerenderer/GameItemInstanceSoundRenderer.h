#pragma once

#include "common/gamedata/view/ui/iteminstancerenderer/WrappingRenderer.h"
#include "modules/sound/SoundUi.h"

/// Lets an item be heard when it enters a state that has a sound.
class GameItemInstanceSoundRenderer : public WrappingRenderer {
public:
    using WrappingRenderer::WrappingRenderer;

    void render() override;
    void dispose() override;

private:
    Ref<StateVo> m_state; // that it was last seen in, heard or not
    Ref<SoundUi> m_player; // once something was to be heard
};
