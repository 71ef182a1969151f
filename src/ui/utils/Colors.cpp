/*
 * Takes packed colours (0xRRGGBB) apart and builds from them the filter that recolours green
 * pictures. For a tint, a colour goes through `colorToRgb` and `rgbToHsl` into `tintMatrix`, whose
 * result both apply functions wrap in a filter. Comparing two colours takes another path, through
 * Oklab.
 */
#include "ui/utils/Colors.h"

#include "runtime/clip/Clip.h"

namespace {

/// Where a colour lies in Oklab, whose distances are those that people see.
std::array<double, 3> seenColor(uint32_t color)
{
    std::array<double, 3> light; // what a screen sends out
    // Undoes the sRGB curve, because the mixing below holds for linear light only: a part of 128
    // is a share of 0.502 and becomes about 0.216.
    std::ranges::transform(colorToRgb(color), light.begin(), [](int part) {
        const double share = part / 255.0;
        return share <= 0.04045 ? share / 12.92 : std::pow((share + 0.055) / 1.055, 2.4);
    });
    const auto [red, green, blue] = light;
    const double l = std::cbrt(0.4122214708 * red + 0.5363325363 * green + 0.0514459929 * blue);
    const double m = std::cbrt(0.2119034982 * red + 0.6806995451 * green + 0.1073969566 * blue);
    const double s = std::cbrt(0.0883024619 * red + 0.2817188376 * green + 0.6299787005 * blue);
    return { 0.2104542553 * l + 0.7936177850 * m - 0.0040720468 * s,
        1.9779984951 * l - 2.4285922050 * m + 0.4505937099 * s,
        0.0259040371 * l + 0.7827717662 * m - 0.8086757660 * s };
}

} // namespace

std::array<int, 3> colorToRgb(uint32_t color)
{
    return { int(color >> 16 & 0xFF), int(color >> 8 & 0xFF), int(color & 0xFF) };
}

uint32_t rgbToColor(const std::array<int, 3>& parts)
{
    // The parts aren't masked, so they must lie within 0 and 255: a blue of 256 would set the
    // lowest bit of green.
    return uint32_t(parts[0]) << 16 | uint32_t(parts[1]) << 8 | uint32_t(parts[2]);
}

double colorDistance(uint32_t color, uint32_t other)
{
    const auto one = seenColor(color), two = seenColor(other);
    return std::hypot(one[0] - two[0], one[1] - two[1], one[2] - two[2]);
}

std::array<double, 3> rgbToHsl(const std::array<int, 3>& parts)
{
    const double red = parts[0] / 255.0, green = parts[1] / 255.0, blue = parts[2] / 255.0;
    const auto [min, max] = std::minmax({ red, green, blue });
    const double lightness = (max + min) / 2;
    const double range = max - min;
    // Grey has no hue, and both divisions below would be by zero for black.
    if (range == 0)
        return { 0, 0, lightness };
    // The hue in sixths of the circle. Red 255, green 0, blue 128 gives -0.502, and the added 6
    // makes it 5.498, or about 330 degrees instead of a negative angle.
    const double sixth = max == red ? (green - blue) / range + (green < blue ? 6 : 0)
        : max == green              ? (blue - red) / range + 2
                                    : (red - green) / range + 4;
    return { sixth * 60, range / (lightness > 0.5 ? 2 - max - min : max + min), lightness };
}

ColorMatrix tintMatrix(uint32_t color)
{
    constexpr double GREEN = 120; // degrees
    const auto [hue, saturation, lightness] = rgbToHsl(colorToRgb(color));
    // For 0x800000 (hue 0, saturation 1, lightness 0.251) the hue turns by -120, `saturate` gets
    // 0.502 and `brighten` about -64. A lightness of 0.5 leaves the brightness alone.
    return ColorMatrix()
        .turnHue(hue - GREEN)
        .saturate(saturation * (lightness < 0.5 ? 2 * lightness : 3 * (1 - lightness)))
        .brighten((2 * lightness - 1) * 128);
}

Ref<Filter> applyColor(const Ref<Clip>& clip, uint32_t color)
{
    const Ref<Filter> tint = make<ColorMatrixFilter>(tintMatrix(color));
    if (!clip)
        return tint;
    // Null is returned after this, so a caller can tell a tint that was applied from one it has to
    // use itself.
    clip->setFilters({ tint });
    return {};
}

void applyColorToGpuDisplayObject(const Ref<Node>& object, uint32_t color, bool cache)
{
    if (!object)
        return;
    object->setFilters({ make<ColorMatrixFilter>(tintMatrix(color)) });
    if (cache)
        object->setCached(true);
}
