/*
 * Paints a landscape into small pictures and compares the letters of their pixels, to show that
 * children outside the picture are skipped and that moves inside a nested container are still
 * noticed. A quad that counts its paintings tells skipping apart from drawing out of sight.
 */
#include "runtime/gpu/Landscape.h"
#include "runtime/gpu/Quad.h"
#include "support/Pictures.h"

#include <gtest/gtest.h>

using namespace pictures;

namespace {

class CountingQuad : public gpu::Quad {
public:
    using Quad::Quad;
    mutable int paintings = 0;

protected:
    void drawSelf(QPainter& painter) const override
    {
        ++paintings;
        Quad::drawSelf(painter);
    }
};

} // namespace

TEST(Landscape, paintsOnlyWhatIsSeen)
{
    const auto landscape = make<gpu::Landscape>();
    const auto box = make<Container>();
    const auto near = make<CountingQuad>(1, 1, 0xFF0000), far = make<CountingQuad>(1, 1, 0x00FF00);
    box->add(far);
    landscape->add(near);
    landscape->add(box);
    far->setX(10);
    EXPECT_EQ(letters(painted(landscape, { 3, 1 })), "r..");
    EXPECT_EQ(far->paintings, 0);
    landscape->setX(-9); // only what is seen changes
    EXPECT_EQ(letters(painted(landscape, { 3, 1 })), ".g.");
    landscape->setX(0);
    far->setX(2); // deep inside
    EXPECT_EQ(letters(painted(landscape, { 3, 1 })), "r.g");
    box->setX(-1);
    EXPECT_EQ(letters(painted(landscape, { 3, 1 })), "rg.");
    landscape->remove(near);
    EXPECT_EQ(letters(painted(landscape, { 3, 1 })), ".g.");
    // Near was in sight in the first, third and fourth picture; in the second it lay at -9.
    EXPECT_EQ(near->paintings, 3);
}
