#pragma once

#include "runtime/display/Filters.h"

class Clip;
class Node;

// Pictures that take a colour only when they are shown (hair, shirts, training cards) are drawn in green.

/// Red, green and blue, 0 to 255.
std::array<int, 3> colorToRgb(uint32_t color);
uint32_t rgbToColor(const std::array<int, 3>& parts);
/// How different two colours look: 0 for the same one, 1 for black and white.
double colorDistance(uint32_t color, uint32_t other);
/// Hue in degrees, saturation and lightness from 0 to 1.
std::array<double, 3> rgbToHsl(const std::array<int, 3>& parts);

/// Turns green into a colour, and its shades into that colour's.
ColorMatrix tintMatrix(uint32_t color);
/// The tint takes the place of the clip's filters. Without a clip it is the answer.
Ref<Filter> applyColor(const Ref<Clip>& clip, uint32_t color);
/// With `cache`, a picture of the tinted object is kept: for those that don't change.
void applyColorToGpuDisplayObject(const Ref<Node>& object, uint32_t color, bool cache = false);
