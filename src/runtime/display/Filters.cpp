/*
 * Changes the pixels of a node's finished picture: recolours it, blurs it or lays a glow beneath
 * it. Colour changes go through `recolor`, which hands over straight colours and premultiplies the
 * answers; a `ColorMatrix` is built up beforehand by chained calls. Blurs are means taken from
 * running sums, first along the rows, then down the columns, once for each step of quality. Their
 * sizes come in units of the node and are scaled to pixels before they are rounded.
 */
#include "runtime/display/Filters.h"

#include <QPainter>

namespace {

// Clamps first, as converting a double outside the byte's range is undefined; adding a half then
// rounds, so 127.5 gives 128 and 255 stays 255.
uint8_t toByte(double value) { return uint8_t(std::clamp(value, 0.0, 255.0) + 0.5); }

/// Changes the straight colour of every pixel that isn't transparent. Neighbours are mostly equal: each
/// colour is worked out once in a row.
template <class Change> void recolor(QImage& picture, Change change)
{
    QRgb last = 0;
    QRgb changed = 0;
    for (int y = 0; y < picture.height(); ++y) {
        auto* pixel = reinterpret_cast<QRgb*>(picture.scanLine(y));
        for (const auto* end = pixel + picture.width(); pixel != end; ++pixel) {
            // Skipping 0 keeps a positive alpha offset from filling empty areas. It also means
            // that the initial `last` of 0 can't match a pixel.
            if (*pixel == 0)
                continue;
            if (*pixel != last) {
                last = *pixel;
                changed = qPremultiply(change(qUnpremultiply(last)));
            }
            *pixel = changed;
        }
    }
}

/// The mean of some neighbours, `reach` to each side, from their running sum.
class Mean {
public:
    explicit Mean(int reach)
        : m_reciprocal((1u << SHIFT) / uint32_t(2 * reach + 1))
    {
    }
    uint8_t operator()(uint32_t sum) const
    {
        // Fixed-point division with rounding: for a reach of 1 the reciprocal of 3 is 1398101, and
        // a sum of 765 gives 255.
        return uint8_t((sum * m_reciprocal + (1u << (SHIFT - 1))) >> SHIFT);
    }

private:
    static constexpr int SHIFT = 22; // 255 << SHIFT still fits
    uint32_t m_reciprocal;
};

void blurRow(uint8_t* row, int pixels, int channels, int reach, std::vector<uint8_t>& copy)
{
    const Mean mean(reach);
    // The zeros on both sides stand for transparent surroundings, so edges fade out. With a reach
    // of 1, a row of 0, 90, 0 becomes 0, 0, 90, 0, 0 and its means are 30, 30, 30.
    copy.assign(size_t(pixels + 2 * reach) * channels, 0);
    std::copy(row, row + pixels * channels, copy.begin() + reach * channels);
    for (int channel = 0; channel < channels; ++channel) {
        const uint8_t* in = copy.data() + channel;
        uint32_t sum = 0;
        for (int i = 0; i < 2 * reach; ++i)
            sum += in[i * channels];
        for (int i = 0; i < pixels; ++i) {
            sum += in[(i + 2 * reach) * channels];
            row[i * channels + channel] = mean(sum);
            sum -= in[i * channels];
        }
    }
}

/// Row by row with a sum for each column, as memory likes it.
void blurColumns(QImage& picture, int reach)
{
    const Mean mean(reach);
    // A row is subtracted only after it has been overwritten in `picture`, so the sums read from a
    // copy.
    const QImage source = picture.copy();
    const int bytes = picture.width() * picture.depth() / 8;
    std::vector<uint32_t> sums(size_t(bytes), 0);
    // Starts above the picture so that the sums hold rows 0 to `reach` when the first row is
    // written.
    for (int y = -reach; y < picture.height(); ++y) {
        if (const int entering = y + reach; entering < picture.height()) {
            const uint8_t* in = source.constScanLine(entering);
            for (int x = 0; x < bytes; ++x)
                sums[x] += in[x];
        }
        if (y >= 0) {
            uint8_t* out = picture.scanLine(y);
            for (int x = 0; x < bytes; ++x)
                out[x] = mean(sums[x]);
        }
        if (const int leaving = y - reach; leaving >= 0) {
            const uint8_t* in = source.constScanLine(leaving);
            for (int x = 0; x < bytes; ++x)
                sums[x] -= in[x];
        }
    }
}

/// For pictures of one or four bytes a pixel.
void blur(QImage& picture, double width, double height, int quality)
{
    // A width of 6 pixels gives a reach of 3 and thus a mean over 7; below 1 the reach is 0 and
    // this direction is skipped.
    const int reachX = qRound(width / 2);
    const int reachY = qRound(height / 2);
    std::vector<uint8_t> copy;
    for (int pass = 0; pass < quality; ++pass) {
        if (reachX > 0)
            for (int y = 0; y < picture.height(); ++y)
                blurRow(picture.scanLine(y), picture.width(), picture.depth() / 8, reachX, copy);
        if (reachY > 0)
            blurColumns(picture, reachY);
    }
}

// They add up to 1, so turning the hue or changing the saturation leaves greys as they are.
constexpr double RED = 0.212671, GREEN = 0.71516, BLUE = 0.072169; // how bright each channel looks

} // namespace

ColorTransform ColorTransform::tint(uint32_t color)
{
    return { 0, 0, 0, 1, double(qRed(color)), double(qGreen(color)), double(qBlue(color)), 0 };
}

void ColorTransform::apply(QImage& premultiplied) const
{
    recolor(premultiplied, [this](QRgb c) {
        return qRgba(toByte(qRed(c) * redFactor + redOffset), toByte(qGreen(c) * greenFactor + greenOffset),
            toByte(qBlue(c) * blueFactor + blueOffset), toByte(qAlpha(c) * alphaFactor + alphaOffset));
    });
}

ColorMatrix& ColorMatrix::then(const std::array<double, 9>& factors)
{
    // Each new row mixes all three old ones, so these are copied before the first is overwritten.
    // Offsets are mixed too: an earlier `brighten(30)` on a fresh matrix is still 30 after
    // `saturate(0)`. The alpha row stays untouched.
    const auto before = values;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 5; ++column) {
            double& value = values[row * 5 + column] = 0;
            for (int i = 0; i < 3; ++i)
                value += factors[row * 3 + i] * before[i * 5 + column];
        }
    return *this;
}

ColorMatrix& ColorMatrix::turnHue(double degrees)
{
    const double c = std::cos(degrees * M_PI / 180);
    const double s = std::sin(degrees * M_PI / 180);
    return then({
        RED + c * (1 - RED) - s * RED,
        GREEN - c * GREEN - s * GREEN,
        BLUE - c * BLUE + s * (1 - BLUE),
        RED - c * RED + s * 0.143,
        GREEN + c * (1 - GREEN) + s * 0.140,
        BLUE - c * BLUE - s * 0.283,
        RED - c * RED - s * (1 - RED),
        GREEN - c * GREEN + s * GREEN,
        BLUE + c * (1 - BLUE) + s * BLUE,
    });
}

ColorMatrix& ColorMatrix::saturate(double factor)
{
    const double r = RED * (1 - factor);
    const double g = GREEN * (1 - factor);
    const double b = BLUE * (1 - factor);
    return then({ r + factor, g, b, r, g + factor, b, r, g, b + factor });
}

ColorMatrix& ColorMatrix::brighten(double offset)
{
    for (const int row : { 0, 1, 2 })
        values[row * 5 + 4] += offset;
    return *this;
}

ColorMatrix ColorMatrix::grey()
{
    constexpr double THIRD = 1.0 / 3;
    return ColorMatrix().then({ THIRD, THIRD, THIRD, THIRD, THIRD, THIRD, THIRD, THIRD, THIRD });
}

void ColorMatrixFilter::apply(QImage& picture, double) const
{
    const auto& m = matrix.values;
    recolor(picture, [&m](QRgb c) {
        const auto row = [&](int i) {
            return toByte(m[i] * qRed(c) + m[i + 1] * qGreen(c) + m[i + 2] * qBlue(c) + m[i + 3] * qAlpha(c)
                + m[i + 4]);
        };
        return qRgba(row(0), row(5), row(10), row(15));
    });
}

void BlurFilter::apply(QImage& picture, double scale) const
{
    blur(picture, m_width * scale, m_height * scale, m_quality);
}

// Each pass spreads by half the blur and the offset moves the result on: a blur of 6 in two passes
// with an offset of 4 needs 10.
double GlowFilter::margin() const
{
    return std::max(m_style.blurX, m_style.blurY) / 2 * m_style.quality
        + std::max(std::abs(m_style.offset.x()), std::abs(m_style.offset.y()));
}

void GlowFilter::apply(QImage& picture, double scale) const
{
    QImage outline = picture.convertToFormat(QImage::Format_Alpha8);
    blur(outline, m_style.blurX * scale, m_style.blurY * scale, m_style.quality);

    std::array<QRgb, 256> colors; // of the glow, by the strength of the blurred outline
    // Strength is capped before alpha is applied: at strength 2 and alpha 0.5, an outline of 200
    // gives 400, then 255, then 128.
    for (int i = 0; i < 256; ++i)
        colors[i] = qPremultiply(qRgba(qRed(m_style.color), qGreen(m_style.color), qBlue(m_style.color),
            toByte(std::min(255.0, i * m_style.strength) * m_style.alpha)));
    QImage glow(picture.size(), QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < glow.height(); ++y) {
        const uint8_t* from = outline.constScanLine(y);
        auto* to = reinterpret_cast<QRgb*>(glow.scanLine(y));
        std::transform(from, from + glow.width(), to, [&](uint8_t strength) { return colors[strength]; });
    }

    QPainter painter(&picture);
    // Paints behind what is already there, so the picture itself stays on top.
    painter.setCompositionMode(QPainter::CompositionMode_DestinationOver);
    painter.drawImage((m_style.offset * scale).toPoint(), glow);
}
