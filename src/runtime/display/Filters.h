#pragma once

#include "runtime/core/Object.h"

#include <QColor>
#include <QImage>
#include <QPointF>

#include <array>

/// Factors and offsets (0..255) for each channel of a straight colour. What is transparent stays so.
struct ColorTransform {
    double redFactor = 1, greenFactor = 1, blueFactor = 1, alphaFactor = 1;
    double redOffset = 0, greenOffset = 0, blueOffset = 0, alphaOffset = 0;

    /// All in one colour (0xRRGGBB); only the alpha stays.
    static ColorTransform tint(uint32_t color);
    /// Red, green and blue times a factor.
    static ColorTransform brightness(double factor) { return { factor, factor, factor }; }

    void apply(QImage& premultiplied) const;
    bool operator==(const ColorTransform&) const = default;
};

/// Rows for red, green, blue and alpha; in each, factors of the four channels and an offset on 0..255.
///
/// The changes are applied each after those before: `ColorMatrix().turnHue(30).saturate(0.5)`.
struct ColorMatrix {
    std::array<double, 20> values { 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0 };

    ColorMatrix& turnHue(double degrees);
    /// 0 gives grey of the same lightness, 1 changes nothing.
    ColorMatrix& saturate(double factor);
    /// Adds to red, green and blue, on 0..255.
    ColorMatrix& brighten(double offset);
    /// Grey by a third of each channel.
    static ColorMatrix grey();

    bool operator==(const ColorMatrix&) const = default;

private:
    ColorMatrix& then(const std::array<double, 9>& factors);
};

/// Something done to the finished picture of a node.
class Filter : public Object {
public:
    /// How far the filtered picture reaches beyond the plain one, in the node's own units.
    virtual double margin() const { return 0; }
    /// Changes a premultiplied 32-bit picture; `scale` is its pixels per unit of the node.
    virtual void apply(QImage& picture, double scale) const = 0;
};

class ColorMatrixFilter : public Filter {
public:
    explicit ColorMatrixFilter(const ColorMatrix& matrix)
        : matrix(matrix)
    {
    }
    void apply(QImage& picture, double scale) const override;

    const ColorMatrix matrix;
};

class BlurFilter : public Filter {
public:
    /// The width and height over which each pixel is spread, and how often: 3 times is nearly a Gaussian.
    explicit BlurFilter(double width, double height, int quality = 1)
        : m_width(width)
        , m_height(height)
        , m_quality(quality)
    {
    }
    double margin() const override { return std::max(m_width, m_height) / 2 * m_quality; }
    void apply(QImage& picture, double scale) const override;

private:
    double m_width, m_height;
    int m_quality;
};

/// A soft copy of the outline in one colour, below the picture: a glow, or a shadow if it is moved.
class GlowFilter : public Filter {
public:
    struct Style {
        uint32_t color = 0xFF0000; // 0xRRGGBB
        double alpha = 1;
        double blurX = 6, blurY = 6; // as in `BlurFilter`
        double strength = 1; // from a breath to a solid rim
        int quality = 1;
        QPointF offset {};
    };
    explicit GlowFilter(const Style& style)
        : m_style(style)
    {
    }
    double margin() const override;
    void apply(QImage& picture, double scale) const override;

private:
    Style m_style;
};
