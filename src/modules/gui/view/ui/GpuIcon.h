#pragma once

#include "runtime/display/Container.h"
#include "runtime/gpu/Image.h"
#include "runtime/gpu/TextField.h"
#include "runtime/gpu/TextureAtlas.h"

/// An icon of the GPU tree, chosen by the name of its texture. It takes the image that its container has.
class GpuIcon : public Object {
public:
    /// The suffix follows all names, such as ".png".
    explicit GpuIcon(const Ref<Container>& container, const Ref<gpu::TextureAtlas>& atlas = {},
        const QString& suffix = {});

    void init(const Ref<gpu::TextureAtlas>& atlas, const QString& suffix = {});
    /// None hides it. One that the atlas doesn't have leaves it as it is.
    void setIcon(const QString& name);

    const Ref<Container>& displayObject() const { return m_container; }
    void dispose();

private:
    Ref<Container> m_container;
    Ref<gpu::Image> m_image;
    Ref<gpu::TextureAtlas> m_atlas;
    QString m_suffix;
};

/// A text that nobody touches is cheaper to look for.
inline void optimizeGpuTextField(gpu::TextField& field) { field.setPointerEnabled(false); }
