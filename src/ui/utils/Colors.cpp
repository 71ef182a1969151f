#include "ui/utils/Colors.h"

#include "runtime/clip/Clip.h"

std::array<int, 3> colorToRgb(uint32_t color)
{
    return { int(color >> 16 & 0xFF), int(color >> 8 & 0xFF), int(color & 0xFF) };
}

uint32_t rgbToColor(const std::array<int, 3>& parts)
{
    return uint32_t(parts[0]) << 16 | uint32_t(parts[1]) << 8 | uint32_t(parts[2]);
}

std::array<double, 3> rgbToHsl(const std::array<int, 3>& parts)
{
    const double red = parts[0] / 255.0, green = parts[1] / 255.0, blue = parts[2] / 255.0;
    const auto [min, max] = std::minmax({ red, green, blue });
    const double lightness = (max + min) / 2;
    const double range = max - min;
    if (range == 0)
        return { 0, 0, lightness };
    const double sixth = max == red ? (green - blue) / range + (green < blue ? 6 : 0)
        : max == green              ? (blue - red) / range + 2
                                    : (red - green) / range + 4;
    return { sixth * 60, range / (lightness > 0.5 ? 2 - max - min : max + min), lightness };
}

ColorMatrix tintMatrix(uint32_t color)
{
    constexpr double GREEN = 120; // degrees
    const auto [hue, saturation, lightness] = rgbToHsl(colorToRgb(color));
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
