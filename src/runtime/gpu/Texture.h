#pragma once

#include "runtime/core/Handler.h"

#include <QImage>
#include <QRectF>
#include <QTransform>

#include <unordered_set>

class Node;
class QPainter;

namespace gpu {

/// The pixels behind a texture and its parts: an image in main memory, shared with whoever loaded it.
class TextureRoot : public Object {
public:
    explicit TextureRoot(const QImage& pixels) { upload(pixels); }

    const QImage& pixels() const { return m_pixels; }
    /// Takes new pixels. All that shows the old ones shows the new.
    void upload(const QImage& pixels);

    /// A compressed texture file is only handed on; without a decoder for it, it shows nothing.
    const QByteArray& compressed() const { return m_compressed; }
    void upload(const QByteArray& compressed);

    /// What fills the texture again after the graphics context was lost. Images in main memory stay, so only
    /// tests lose them.
    void onRestore(const Handler& hook) { m_restore = hook; }
    void restore() const { m_restore(); }

    void addUser(Node* node) { m_users.insert(node); }
    void removeUser(Node* node) { m_users.erase(node); }

private:
    QImage m_pixels;
    QByteArray m_compressed;
    Handler m_restore;
    std::unordered_set<Node*> m_users; // they take themselves off
};

/// A picture to show in the GPU tree: a whole image or a part of one. It needs no disposing: the pixels go
/// with the last texture that shows them.
class Texture : public Object {
public:
    /// `scale` is the pixels per unit: 0.5 for files of half the resolution, which look as large as full
    /// ones.
    explicit Texture(const QImage& pixels, double scale = 1);
    explicit Texture(const QByteArray& compressed, double scale = 1);

    /// A part of a texture, all in units and as it is stored.
    struct Part {
        QRectF region;
        /// If margins were trimmed away: the picture is as large as this, and the region lies at minus its
        /// corner.
        QRectF frame;
        /// Stored turned by a quarter turn: region and frame are turned back when they are shown.
        bool turned = false;
    };
    Texture(const Texture& whole, const Part& part);

    double width() const { return m_size.width(); }
    double height() const { return m_size.height(); }
    QSizeF size() const { return m_size; }
    double scale() const { return m_scale; }
    TextureRoot& root() const { return *m_root; }

    /// Draws it into a box. Only a turned one changes the painter's transform.
    void draw(QPainter& painter, const QRectF& box) const;
    /// Its pixels as they are shown: turned back, with the transparent frame.
    const QImage& picture() const;

private:
    Ref<TextureRoot> m_root;
    double m_scale;
    QSizeF m_size;
    QRectF m_source; // in pixels
    QRectF m_target; // in units, before the turn
    bool m_turned = false;
    mutable QImage m_picture; // of a part, made when first asked for
    mutable qint64 m_pictureKey = 0; // of the pixels that it was made from
};

} // namespace gpu
