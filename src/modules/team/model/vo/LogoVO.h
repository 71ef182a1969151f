#pragma once

#include "runtime/core/List.h"

/// A small picture on a club's emblem.
class IconVo : public Object {
public:
    double x = 0; // from the centre in half widths: 1 is the left edge
    double y = 0; // 1 is the top edge
    double scale = 1;
    int type = 1; // below 0: none
    uint32_t color = 0; // 0xRRGGBB

    static void describe(Description& d)
    {
        d.field("x", &IconVo::x);
        d.field("y", &IconVo::y);
        d.field("scale", &IconVo::scale);
        d.field("type", &IconVo::type);
        d.field("color", &IconVo::color);
    }
};

/// A club's emblem. Shapes, patterns and icons are frames of its artwork, counted from 0; below 0 there is
/// none.
class LogoVO : public Object {
public:
    uint32_t shapeColor = 0; // of the rim
    uint32_t primaryColor = 0; // of the ground
    uint32_t secondaryColor = 0; // of the pattern
    int shape = 0;
    int pattern = 0;
    Ref<List<Ref<IconVo>>> icons; // later ones on top

    static void describe(Description& d)
    {
        d.field("shapeColor", &LogoVO::shapeColor);
        d.field("primaryColor", &LogoVO::primaryColor);
        d.field("secondaryColor", &LogoVO::secondaryColor);
        d.field("shape", &LogoVO::shape);
        d.field("pattern", &LogoVO::pattern);
        d.field("icons", &LogoVO::icons);
    }
};

/// An emblem for a team that has none: always the same one for the same name.
Ref<LogoVO> createLogoFormString(const QString& teamName);
