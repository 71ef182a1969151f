/*
 * Shows one texture of an atlas at a time inside a container it is given, reusing an image found
 * there and making one at the first name that has a texture.
 */
#include "modules/gui/view/ui/GpuIcon.h"

#include "common/logging/Log.h"

GpuIcon::GpuIcon(const Ref<Container>& container, const Ref<gpu::TextureAtlas>& atlas, const QString& suffix)
    : m_container(container)
{
    // If several direct children are images, the last one is taken.
    for (int i = 0; i < container->size(); ++i)
        if (const auto image = container->childAt(i).as<gpu::Image>())
            m_image = image;
    init(atlas, suffix);
}

void GpuIcon::init(const Ref<gpu::TextureAtlas>& atlas, const QString& suffix)
{
    m_atlas = atlas;
    m_suffix = suffix;
}

void GpuIcon::setIcon(const QString& name)
{
    if (name.isEmpty()) {
        if (m_image)
            m_image->setVisible(false);
        return;
    }
    const auto texture = m_atlas ? m_atlas->texture(name + m_suffix) : nullptr;
    if (!texture)
        return Log::debug("GpuIcon: no texture " + name + m_suffix);
    if (!m_image) {
        m_image = make<gpu::Image>(texture);
        m_container->add(m_image);
    }
    m_image->setTexture(texture);
    m_image->setVisible(true);
}

void GpuIcon::dispose()
{
    if (m_image)
        m_image->dispose();
    m_image = nullptr;
    m_container = nullptr;
    // Without an atlas, a later setIcon finds no texture and returns before it touches the missing
    // container.
    m_atlas = nullptr;
}
