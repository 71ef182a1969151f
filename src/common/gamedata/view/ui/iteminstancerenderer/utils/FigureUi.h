#pragma once

#include "runtime/gpu/Image.h"
#include "runtime/gpu/Sprite.h"
#include "runtime/gpu/TextureAtlas.h"

/// Somebody who walks about, and what the person wears in a club's colour.
///
/// In an atlas "p90_7.png" is the seventh of twenty steps towards the east, and "p_color90_7.png" the
/// clothes.
class FigureUi : public gpu::Sprite {
public:
    static constexpr int STEPS = 20;

    explicit FigureUi(const QString& clothes = "p_color")
        : m_clothes(clothes)
    {
    }

protected:
    /// A picture that the atlas lacks stays as it was.
    void showStep(const gpu::TextureAtlas& atlas, int facing, int step);
    /// The nearest of eight directions to a way on the ground, in degrees: 0 is north, 90 east.
    static int facingOf(QPointF way);

private:
    void show(Ref<gpu::Image>& layer, const Ref<gpu::Texture>& texture);

    const QString m_clothes;
    Ref<gpu::Image> m_body, m_dress;
    int m_facing = 0, m_step = 0; // as shown; 0: no step yet
};
