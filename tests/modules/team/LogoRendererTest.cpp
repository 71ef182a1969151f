/*
 * Paints team emblems and reads colours at four fixed points, drags an icon with simulated input,
 * and checks the emblem derived from a name. The fixture gives rim, ground and pattern pure red,
 * green and blue, so one letter per point tells which layer is on top. The drawing test keeps
 * changing one logo and passes it to setData again, so its steps build on each other. The stage
 * belongs to the shared Application and is emptied afterwards.
 */
#include "modules/team/view/LogoRenderer.h"
#include "runtime/app/Application.h"
#include "runtime/clip/ClipLibrary.h"
#include "support/Pictures.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

struct LogoRendererTest : testing::Test {
    LogoRendererTest()
    {
        logo->shapeColor = 0xFF0000;
        logo->primaryColor = 0x00FF00;
        logo->secondaryColor = 0x0000FF;
        logo->shape = 0;
        logo->pattern = -1;
    }
    ~LogoRendererTest() override { stage.removeAll(); }
    void addIcon(double x, double y, int type)
    {
        const auto icon = make<IconVo>();
        icon->x = x;
        icon->y = y;
        icon->type = type;
        icon->color = 0xFFFFFF;
        if (!logo->icons)
            logo->icons = make<List<Ref<IconVo>>>();
        logo->icons->add(icon);
    }

    Stage& stage = Application::get().stage();
    Ref<LogoVO> logo = make<LogoVO>();
};

} // namespace

TEST_F(LogoRendererTest, drawsItsLayers)
{
    const auto renderer = make<LogoRenderer>(nullptr, QSizeF(100, 100));
    // The rim, the pattern in the middle, the ground beside it, and an icon.
    const auto seen = [&](const Value& data) {
        renderer->setData(data);
        const QImage picture = pictures::painted(renderer->displayObject(), { 100, 100 });
        std::string letters;
        for (const QPoint place : { QPoint(50, 8), QPoint(50, 50), QPoint(20, 50), QPoint(35, 35) }) {
            const QColor color = picture.pixelColor(place);
            // Darkness comes first, since black has no saturation either and would pass for white.
            // Hues are cut into thirds: green at 120 gives 180 / 120 = 1, and reds from 300 up
            // wrap to 0 through % 3.
            letters += color.lightness() < 40 ? '.'
                : color.hsvSaturation() < 60  ? 'w'
                                              : "rgb"[(color.hsvHue() + 60) / 120 % 3];
        }
        return letters;
    };
    EXPECT_EQ(seen(logo), "rggg");
    logo->pattern = 1;
    EXPECT_EQ(seen(logo), "rbgb");
    // Positions count in halves of the size, from the centre and reversed: 0.3 lies at 50 - 0.3 *
    // 50 = 35, which is the probed point.
    addIcon(0.3, 0.3, 1);
    addIcon(-0.3, -0.3, -1);
    EXPECT_EQ(seen(logo), "rbgw");
    logo->shape = -1;
    EXPECT_EQ(seen(logo), "...w");
    EXPECT_EQ(seen({}), "....");
}

TEST_F(LogoRendererTest, iconsCanBeDragged)
{
    stage.resize({ 200, 200 });
    addIcon(0, 0, 1);
    addIcon(0.5, -0.5, 1);
    const auto renderer = make<LogoRenderer>(
        Ref<Container>(&stage), QSizeF(100, 100), LogoRenderer::Options { .interactive = true });
    renderer->setData(logo);
    std::vector<QPointF> told;
    renderer->movedSignal.add([&](const std::vector<QPointF>& positions) { told = positions; });
    Input& input = Application::get().input();
    input.press({ 60, 40 });
    input.move({ 85, 40 });
    input.release({ 85, 40 });
    // Moving 25 to the right is half of 50 and lowers x, hence -0.5. The icon was gripped 10 off
    // its centre and keeps that distance, so y stays 0.
    EXPECT_EQ(told, (std::vector { QPointF(-0.5, 0), QPointF(0.5, -0.5) }));
    EXPECT_EQ(logo->icons->at(0)->x, 0) << "the emblem is its owner's";
}

TEST(LogoVO, aNameAlwaysGivesTheSameEmblem)
{
    const auto logo = createLogoFormString("abc");
    // These pinned results fail as soon as a change to the derivation would give a known name
    // another emblem.
    EXPECT_EQ(logo->shapeColor, 0u);
    EXPECT_EQ(logo->primaryColor, 0xFFFF00u);
    EXPECT_EQ(logo->shape, 5);
    EXPECT_EQ(logo->pattern, 10);
    const auto icon = logo->icons->at(0);
    EXPECT_EQ(icon->type, 25);
    EXPECT_EQ(icon->scale, 0.75);
    EXPECT_EQ(icon->color, 0xFF0000u);
}
