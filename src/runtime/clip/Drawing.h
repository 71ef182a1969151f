#pragma once

#include "runtime/clip/Markup.h"

#include <QImage>
#include <QMarginsF>
#include <QRectF>

/// How a drawing is brought to another size: between its margins it stretches, the rest keeps its shape.
/// By default it stays as it is.
struct Stretch {
    QRectF box; // of the drawing as it was drawn
    QMarginsF margins;
    QRectF stretched; // the same box in the new size

    /// The same box, made so large that the drawing's origin keeps its relative place in it.
    static Stretch to(QSizeF size, const QRectF& box, const QMarginsF& margins);

    QPointF map(QPointF drawn) const;
    QPointF unmap(QPointF shown) const;
    QRectF map(const QRectF& drawn) const { return { map(drawn.topLeft()), map(drawn.bottomRight()) }; }
    bool isPlain() const { return box == stretched; }
    bool operator==(const Stretch&) const = default;
};

/// Shapes that are always seen together, painted by librsvg. All instances of a clip share them.
class Drawing : public Object {
public:
    /// Neighbours in the document; `clip` is the element that makes the clip that they stand in.
    Drawing(const Ref<Markup>& markup, const Element& clip, std::vector<const Element*> shapes);

    /// The box around its shapes, strokes and transparent fills included, shadows not.
    QRectF bounds() const;
    /// The same with shadows.
    QRectF paintedArea() const;
    /// Whether a shape is there, however transparent.
    bool hits(QPointF point) const;

    struct Picture {
        QImage image;
        QPoint corner; // where the image's first pixel lies, counted from the drawing's origin
        QSizeF scale; // pixels for each unit
    };
    /// Kept for the next time, as long as there is room.
    Picture picture(QSizeF scale, const Stretch& stretch) const;

private:
    QString document(const QRectF& area, const QString& style) const;
    Picture paint(QSizeF scale) const;
    Picture resize(const Picture& plain, const Stretch& stretch) const;
    const std::set<const Element*>& targets() const;

    Ref<Markup> m_markup;
    const Element& m_clip;
    std::vector<const Element*> m_shapes;
    uint64_t m_serial;
    mutable std::optional<std::set<const Element*>> m_targets; // what the shapes refer to
    mutable std::optional<QRectF> m_bounds;
    mutable QImage m_outline; // covers the bounds; one byte a pixel, above 0 where a shape is
};
