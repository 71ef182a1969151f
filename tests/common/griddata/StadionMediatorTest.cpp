/*
 * Puts a stand at six places around the stadium area, announces each move and checks which side
 * the stand then shows.
 */
#include "Grounds.h"

struct StadionMediatorTest : GroundsTest { };

/// Each part of a stadium looks at the pitch from where it stands.
TEST_F(StadionMediatorTest, standsTurnTowardsThePitch)
{
    start();
    const auto area = first("stadium_area");
    const auto stand = first("stand");
    const double middleX = area->position.x + area->bounds.x / 2,
                 middleY = area->position.y + area->bounds.y / 2;
    // Half the difference in size keeps the stand inside the area, flush with its edge. An area 20
    // wide and a stand 4 wide give 8.
    const double reachX = (area->bounds.x - stand->bounds.x) / 2,
                 reachY = (area->bounds.y - stand->bounds.y) / 2;
    const struct {
        double x, y;
        // In the two corners tried here, north and south win over west and east.
        const char* side;
    } places[] { { -1, 0, "W" }, { 1, 0, "E" }, { 0, -1, "N" }, { 0, 1, "S" }, { -1, -1, "N" },
        { 1, 1, "S" } };
    for (const auto& [x, y, side] : places) {
        // Turns the wanted middle of the stand into its corner and rounds down to a whole cell.
        stand->position = { std::floor(middleX + x * reachX - stand->bounds.x / 2),
            std::floor(middleY + y * reachY - stand->bounds.y / 2) };
        core->send(IsoEngineDefines::INFO_OBJECT_MOVING, stand);
        EXPECT_EQ(stand->orientation, side) << x << ", " << y;
    }
}
