/*
 * Lists the emblem's fields for the mapping and makes up an emblem from a team's name.
 */
#include "modules/team/model/vo/LogoVO.h"

#include "common/utils/number/Numbers.h"

void IconVo::describe(Description& d) { d.fields<IconVo>(); }
void LogoVO::describe(Description& d) { d.fields<LogoVO>(); }

Ref<LogoVO> createLogoFormString(const QString& teamName)
{
    static constexpr uint32_t COLORS[]
        = { 0x000000, 0x0000FF, 0x00AA00, 0xFF0000, 0xFFFF00, 0x00FFFF, 0xFFFFFF };
    static constexpr double SCALES[] = { 0.5, 0.75, 1, 1.25, 1.5, 1.75, 2 };
    // The order of the ranges is that of the indices below, and changing either gives existing
    // names another emblem. Those from 0 to 6 match the seven entries of COLORS and SCALES; a
    // pattern of -1 means none.
    const auto numbers = getNumbersFromString(
        teamName, { { 0, 6 }, { 0, 6 }, { 0, 6 }, { 0, 15 }, { -1, 19 }, { 0, 6 }, { 0, 34 }, { 0, 6 } });
    const auto number = [&](int index) { return int(numbers[index]); };

    const auto icon = make<IconVo>();
    icon->scale = SCALES[number(5)];
    icon->type = number(6);
    icon->color = COLORS[number(7)];
    const auto logo = make<LogoVO>();
    logo->shapeColor = COLORS[number(0)];
    logo->primaryColor = COLORS[number(1)];
    logo->secondaryColor = COLORS[number(2)];
    logo->shape = number(3);
    logo->pattern = number(4);
    logo->icons = make<List<Ref<IconVo>>>(List<Ref<IconVo>> { icon });
    return logo;
}
