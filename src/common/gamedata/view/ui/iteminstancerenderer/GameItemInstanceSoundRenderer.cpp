/*
 * Draws the item through the wrapped renderer, then plays the sound of a state that it has newly
 * entered.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/GameItemInstanceSoundRenderer.h"

#include "modules/sound/SoundDefines.h"

void GameItemInstanceSoundRenderer::render()
{
    WrappingRenderer::render();
    const auto item = instance();
    // Nothing is noted while the item is dragged, so a state entered meanwhile is heard at the
    // first rendering after that.
    if (item->isDragged || !item->stateInstance)
        return;
    const bool isSilent = std::exchange(item->initialPlacing, false);
    // Noted before the checks for silence, so that a state passed over silently isn't heard at a
    // later rendering.
    const auto before = std::exchange(m_state, item->stateInstance->state);
    if (m_state == before || isSilent || !item->playPlacingSound)
        return;
    const auto& sounds = item->gameItem()->stateSounds;
    const auto sound = sounds.find(m_state->name);
    if (sound == sounds.end() || !sound->second)
        return;
    if (!m_player)
        m_player = SoundUi::create(SoundDefines::TYPE_FX);
    m_player->play(sound->second);
}

void GameItemInstanceSoundRenderer::dispose()
{
    if (m_player)
        m_player->dispose();
    WrappingRenderer::dispose();
}
