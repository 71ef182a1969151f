#pragma once

#include "runtime/gpu/Quad.h"
#include "runtime/gpu/Texture.h"

#include <QBrush>

namespace gpu {

/// Shows a texture.
class Image : public Surface {
public:
    explicit Image(const Ref<Texture>& texture);
    ~Image() override;

    const Ref<Texture>& texture() const { return m_texture; }
    /// The image keeps its size; a texture of another size is stretched.
    void setTexture(const Ref<Texture>& texture);
    /// Takes the texture's size.
    void fitToTexture() { setSize(m_texture->size()); }

    /// Off for pictures that join without a seam.
    bool smoothing() const { return m_smoothing; }
    void setSmoothing(bool smoothing) { set(m_smoothing, smoothing); }

    /// The point of the texture that a corner shows: (0, 0) is its upper left, (1, 1) its lower right. Beyond
    /// 1 the picture repeats.
    QPointF texturePoint(int corner) const;
    void setTexturePoint(int corner, QPointF point);

    Ref<Surface> copy() const override;

protected:
    void drawContent(QPainter& painter, const QTransform& global, double alpha) const override;
    void drawSelf(QPainter&) const override;

private:
    using TexturePoints = std::array<QPointF, 4>;

    void fill(QPainter&) const;

    Ref<Texture> m_texture;
    bool m_smoothing = true;
    std::unique_ptr<TexturePoints> m_texturePoints; // few have any
};

} // namespace gpu
