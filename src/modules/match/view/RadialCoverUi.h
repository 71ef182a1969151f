#pragma once

#include "common/ui/layout/StageResizeUtil.h"
#include "runtime/display/Sprite.h"

/// Darkens the edges of the screen.
class RadialCoverUi : public Sprite {
public:
    RadialCoverUi() { setCached(true); }

private:
    void draw(double width, double height)
    {
        constexpr double LIGHT = 600; // pixels
        const int begin = std::min(int(LIGHT / height * 255), 199); // as on 768 pixels: no hard edge on less
        canvas()
            .clear()
            .fill({ Gradient::Kind::Radial, { 0, 0, width, height },
                { { 0x000000, 0, begin }, { 0x000000, 0.4, std::min(begin + 64, 255) } } })
            .rectangle({ 0, 0, width, height });
    }

    const Ref<StageResizeUtil> m_resize
        = make<StageResizeUtil>(this, StageResizeUtil::Layout(this, &RadialCoverUi::draw));
};
