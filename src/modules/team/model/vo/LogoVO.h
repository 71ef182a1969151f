#pragma once

#include "runtime/core/List.h"

/// A small picture on a club's emblem.
class IconVo : public Object {
public:
    FIELDS_OF(IconVo)
    FIELD(double, x) = 0; // from the centre in half widths: 1 is the left edge
    FIELD(double, y) = 0; // 1 is the top edge
    FIELD(double, scale) = 1;
    FIELD(int, type) = 1; // below 0: none
    FIELD(uint32_t, color) = 0; // 0xRRGGBB

    static void describe(Description& d);
};

/// A club's emblem. Shapes, patterns and icons are frames of its artwork, counted from 0; below 0 there is
/// none.
class LogoVO : public Object {
public:
    FIELDS_OF(LogoVO)
    FIELD(uint32_t, shapeColor) = 0; // of the rim
    FIELD(uint32_t, primaryColor) = 0; // of the ground
    FIELD(uint32_t, secondaryColor) = 0; // of the pattern
    FIELD(int, shape) = 0;
    FIELD(int, pattern) = 0;
    FIELD(Ref<List<Ref<IconVo>>>, icons); // later ones on top

    static void describe(Description& d);
};

/// An emblem for a team that has none: always the same one for the same name.
Ref<LogoVO> createLogoFormString(const QString& teamName);
