#pragma once

#include "runtime/display/Bitmap.h"
#include "runtime/display/Container.h"
#include "ui/components/AbstractRenderer.h"

/// Shows a footballer's face, a `PlayerVo`, in the colours of the club. The number in `style` tells all of
/// it, so that everybody looks the same on every device. Who isn't loaded yet is a black shape.
class AvatarRenderer : public AbstractRenderer {
public:
    /// Faces are 300 x 300. A view that is an `Avatar` itself only lends its place.
    explicit AvatarRenderer(const Ref<Container>& view, double scale = 1);

    void dispose() override;

protected:
    void render(const Value& player) override;

private:
    Ref<Container> m_view;
    const Ref<Bitmap> m_bitmap = make<Bitmap>();
};
