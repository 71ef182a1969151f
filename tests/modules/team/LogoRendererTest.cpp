#include "modules/team/view/LogoRenderer.h"
#include "runtime/app/Application.h"
#include "runtime/clip/ClipLibrary.h"
#include "support/Pictures.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

/// Shape 2 has a rim of a quarter on each side; patterns fill the right half, icons a half each way.
constexpr auto ARTWORK = R"svg(<svg xmlns="http://www.w3.org/2000/svg">
  <symbol id="EmblemSecondaryColor" data-frames="3"><rect x="-250" y="-250" width="500" height="500"/></symbol>
  <symbol id="EmblemPrimaryColor" data-frames="3">
    <g data-frame="3"><rect x="-125" y="-125" width="250" height="250"/></g>
  </symbol>
  <symbol id="Pattern" data-frames="3"><rect y="-250" width="250" height="500"/></symbol>
  <symbol id="EmblemGlow"/>
  <symbol id="EmblemLogoSecondaryColor" data-frames="3"><rect x="-125" y="-125" width="250" height="250"/></symbol>
</svg>)svg";

struct LogoRendererTest : testing::Test {
    LogoRendererTest()
    {
        ClipLibrary::shared().addDocument(ARTWORK, "emblem.svg");
        logo->shapeColor = 0xFF0000;
        logo->primaryColor = 0x00FF00;
        logo->secondaryColor = 0x0000FF;
        logo->shape = 2;
        logo->pattern = -1;
    }
    ~LogoRendererTest() override
    {
        stage.removeAll();
        ClipLibrary::shared().removeDocument("emblem.svg");
    }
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
    const auto renderer = make<LogoRenderer>(nullptr, QSizeF(4, 4));
    const auto seen = [&](const Value& data) {
        renderer->setData(data);
        return pictures::letters(pictures::painted(renderer->displayObject(), { 4, 4 }));
    };
    EXPECT_EQ(seen(logo), "rrrr/rggr/rggr/rrrr");
    logo->pattern = 1;
    EXPECT_EQ(seen(logo), "rrrr/rgbr/rgbr/rrrr");
    addIcon(0.5, 0.5, 1);
    addIcon(-0.5, 0.5, -1);
    EXPECT_EQ(seen(logo), "wwrr/wwbr/rgbr/rrrr");
    logo->shape = -1;
    EXPECT_EQ(seen(logo), "ww../ww../..../....");
    EXPECT_EQ(seen({}), "..../..../..../....");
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
    EXPECT_EQ(told, (std::vector { QPointF(-0.5, 0), QPointF(0.5, -0.5) }));
    EXPECT_EQ(logo->icons->at(0)->x, 0) << "the emblem is its owner's";
}

TEST(LogoVO, aNameAlwaysGivesTheSameEmblem)
{
    const auto logo = createLogoFormString("abc");
    EXPECT_EQ(logo->shapeColor, 0u);
    EXPECT_EQ(logo->primaryColor, 0xFFFF00u);
    EXPECT_EQ(logo->shape, 5);
    EXPECT_EQ(logo->pattern, 10);
    const auto icon = logo->icons->at(0);
    EXPECT_EQ(icon->type, 25);
    EXPECT_EQ(icon->scale, 0.75);
    EXPECT_EQ(icon->color, 0xFF0000u);
}
