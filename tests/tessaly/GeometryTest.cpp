/*
 * Checks the projection between the isometric ground and the screen, and the geometry of points.
 * On the screen, x is x - y and y is (x + y) / 2 - z, so { 100, 50, 20 } lands at { 50, 55 }. The
 * z is carried along unchanged, as the way back couldn't be found without it.
 */
#include "support/Texts.h"
#include "tessaly/geom/IsoMath.h"

#include <numbers>

namespace {

// The distance includes z, so a wrong height fails too.
void expectNear(const Pt& found, const Pt& expected)
{
    EXPECT_LT(Pt::distance(found, expected), 1e-7)
        << found.toString() << ", expected " << expected.toString();
}

} // namespace

TEST(IsoMath, showsTheGroundFromAboveAndFindsTheWayBack)
{
    const std::pair<Pt, Pt> cases[] = {
        { { 50, 0 }, { 50, 25 } },
        { { 0, 50 }, { -50, 25 } },
        { { 0, 0, 10 }, { 0, -10, 10 } },
        { { 100, 50, 20 }, { 50, 55, 20 } },
    };
    for (const auto& [iso, screen] : cases) {
        expectNear(IsoMath::isoToScreen(iso), screen);
        expectNear(IsoMath::screenToIso(screen), iso);
    }
}

TEST(IsoMath, keepsTrueProportionsOnRequest)
{
    const DefaultIsometricTransformation axes(true), heights(false, true);
    // True axes keep lengths: 8.94 and 4.47 are the sides of a right triangle whose longest side
    // is 10. True heights are stretched by half the root of 5 instead.
    expectNear(axes.spaceToScreen({ 10, 0 }), { 8.94427191, 4.47213595 });
    expectNear(heights.spaceToScreen({ 0, 0, 10 }), { 0, -11.18033989, 11.18033989 });
    for (const auto* way : { &axes, &heights })
        expectNear(way->screenToSpace(way->spaceToScreen({ 3, -4, 5 })), { 3, -4, 5 });
}

TEST(Pt, measuresDistancesAndDirections)
{
    EXPECT_EQ(Pt::distance({ 1, 2, 3 }, { 1, 2, 7 }), 4);
    // Angles run from 0 up to a full turn, so straight towards negative y is three quarters and
    // not minus one.
    EXPECT_DOUBLE_EQ(Pt::theta({}, { 0, -1 }), 1.5 * std::numbers::pi);
    EXPECT_DOUBLE_EQ(Pt::angle({}, { -1, 0 }), 180);
    // Points that differ only in height have no direction on the ground.
    EXPECT_TRUE(std::isnan(Pt::theta({ 1, 1 }, { 1, 1, 5 })));
    expectNear(Pt::polar({ 1, 1, 4 }, 2, std::numbers::pi / 2), { 1, 3, 4 });
    expectNear(Pt::interpolate({}, { 2, 4, 6 }, 0.5), { 1, 2, 3 });
    // Fractions above 1 stop at the end point.
    expectNear(Pt::interpolate({}, { 2, 4, 6 }, 1.5), { 2, 4, 6 });
    EXPECT_EQ(Pt(1.5, -2).toString(), "x:1.5 y:-2 z:0");
}
