#pragma once

#include "runtime/core/List.h"
#include "tessaly/display/IsoDisplayObject.h"

/// Shows pictures of the display tree, its skins, at a place in the engine's space.
class IsoSprite : public virtual IsoDisplayObject {
public:
    /// The skins, the last one on top: display objects, or classes to make them of.
    const Ref<List<>>& sprites() const { return m_sprites; }
    /// They are shown after the next render. Whoever changes the list itself calls `renderSprites`.
    void setSprites(const Ref<List<>>& sprites);
    /// What is shown since the last rebuilding.
    const std::vector<Ref<::Node>>& actualSprites() const { return m_actualSprites; }

    void invalidateSprites() { m_spritesInvalidated = true; }
    void invalidateSkins() { invalidateSprites(); }
    bool isInvalidated() const override { return isPositionInvalidated() || m_spritesInvalidated; }
    /// Shows the skins anew, at once.
    void renderSprites();

protected:
    void renderLogic(bool recursive) override;

private:
    Ref<List<>> m_sprites = make<List<>>();
    std::vector<Ref<::Node>> m_actualSprites;
    bool m_spritesInvalidated = false;
};
