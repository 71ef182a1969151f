#pragma once

#include "runtime/gpu/Texture.h"

#include <map>

namespace gpu {

/// Many pictures in one texture, by name.
class TextureAtlas : public Object {
public:
    /// The description is a record with a list "subtextures" of records
    /// { n, x, y, w, h, fX, fY, fW, fH, r } in pixels; see `Texture::Part`. A broken one is an error that
    /// names the file and the entry.
    TextureAtlas(const Ref<Texture>& texture, const Value& description, const QString& file = {});

    const Ref<Texture>& texture() const { return m_texture; }
    /// None if there is none of that name.
    Ref<Texture> texture(const QString& name) const;
    /// All whose names begin so, in the order of their names: the frames of an animation.
    std::vector<Ref<Texture>> textures(const QString& prefix = {}) const;

private:
    Ref<Texture> m_texture;
    std::map<QString, Ref<Texture>> m_parts;
};

} // namespace gpu
