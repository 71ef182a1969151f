/*
 * Describes how the faces and edges of a body look and keeps that description with the body. Fills
 * and strokes are small objects that pass their values on to a canvas, and a primitive holds
 * references to them in lists. Its style setters all run through one private template, which marks
 * the styles as invalidated only when a value really changes; `isInvalidated` joins that mark with
 * the state of the base class. A box differs in its strokes, one for each face, and in what it
 * accepts as a body.
 */
#pragma once

#include "runtime/display/Canvas.h"
#include "tessaly/display/IsoDisplayObject.h"

/// How a face is filled.
class IFill : public Object {
public:
    // Opens the fill. What is drawn until `end` belongs to it, so the two are called in pairs.
    virtual void begin(Canvas& canvas) const = 0;
    virtual void end(Canvas& canvas) const = 0;
    virtual Ref<IFill> clone() const = 0;
};

class SolidColorFill : public IFill {
public:
    SolidColorFill(uint32_t color, double alpha)
        : color(color)
        , alpha(alpha)
    {
    }
    void begin(Canvas& canvas) const override { canvas.fill(color, alpha); }
    void end(Canvas& canvas) const override { canvas.endFill(); }
    Ref<IFill> clone() const override { return make<SolidColorFill>(color, alpha); }

    QString id = "SolidColorFill0";
    // Changing this in place bypasses the setters of the primitive, so whoever does it has to call
    // `invalidateStyles` there.
    uint32_t color;
    double alpha;
};

/// How its edges are drawn.
class IStroke : public Object {
public:
    virtual void apply(Canvas& canvas) const = 0;
};

class Stroke : public IStroke {
public:
    Stroke(double weight, uint32_t color, double alpha = 1)
        : weight(weight)
        , color(color)
        , alpha(alpha)
    {
    }
    void apply(Canvas& canvas) const override { canvas.line(weight, color, alpha); }

    double weight;
    uint32_t color;
    double alpha;
};

namespace RenderStyleType {
constexpr auto WIREFRAME = "wireframe";
constexpr auto SOLID = "solid";
constexpr auto SHADED = "shaded";
constexpr auto NONE = "none";
} // namespace RenderStyleType

/// A geometric body. It has a place, a size and a style, but the GPU tree shows nothing of it.
class IsoPrimitive : public IsoDisplayObject {
public:
    static constexpr double DEFAULT_WIDTH = 25, DEFAULT_LENGTH = 25, DEFAULT_HEIGHT = 25;

    IsoPrimitive() { setSize(DEFAULT_WIDTH, DEFAULT_LENGTH, DEFAULT_HEIGHT); }

    const QString& styleType() const { return m_styleType; }
    void setStyleType(const QString& type) { style(m_styleType, type); }
    /// One for each face; a single one is for all.
    const std::vector<Ref<IFill>>& fills() const { return m_fills; }
    void setFills(const std::vector<Ref<IFill>>& fills) { style(m_fills, fills); }
    // The same fill object stands in all six places, so a later change to it concerns every face.
    void setFill(const Ref<IFill>& fill) { setFills(std::vector(FACES, fill)); }
    const std::vector<Ref<IStroke>>& strokes() const { return m_strokes; }
    void setStrokes(const std::vector<Ref<IStroke>>& strokes) { style(m_strokes, strokes); }
    virtual void setStroke(const Ref<IStroke>& stroke) { setStrokes({ stroke }); }
    const Ref<IStroke>& profileStroke() const { return m_profileStroke; }
    void setProfileStroke(const Ref<IStroke>& stroke) { style(m_profileStroke, stroke); }

    void invalidateStyles();
    bool isInvalidated() const override { return m_stylesInvalidated || IsoDisplayObject::isInvalidated(); }
    Ref<IsoDisplayObject> clone() const override;

protected:
    static constexpr size_t FACES = 6;

    void renderLogic(bool recursive) override;
    /// Whether there is a body at all.
    virtual bool validateGeometry() const { return true; }

private:
    // Setting an equal value leaves the mark alone. Lists are compared by length and entry, so one
    // fill and the same fill six times count as different.
    template <class T> void style(T& member, const T& value)
    {
        if (member == value)
            return;
        member = value;
        invalidateStyles();
    }

    QString m_styleType = RenderStyleType::SOLID;
    std::vector<Ref<IFill>> m_fills;
    std::vector<Ref<IStroke>> m_strokes;
    Ref<IStroke> m_profileStroke;
    bool m_stylesInvalidated = false;
};

class IsoBox : public IsoPrimitive {
public:
    void setStroke(const Ref<IStroke>& stroke) override { setStrokes(std::vector(FACES, stroke)); }

protected:
    // One positive extent is enough: 10 by 0 by 0 still counts as a body, 0 by 0 by 0 does not.
    bool validateGeometry() const override { return width() > 0 || length() > 0 || height() > 0; }
};
