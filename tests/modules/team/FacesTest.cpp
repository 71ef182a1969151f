/*
 * Checks two renderers by what they draw: the avatar, whose face follows from a player's style and
 * whose clothes follow from the club, and the round meter, which moves towards its value frame by
 * frame. Avatars are judged by single pixels at fixed places of the picture. The meter gets its
 * frames by hand through ENTER_FRAME, so a test decides how far it has moved.
 */
#include "modules/team/model/vo/TeamVO.h"
#include "modules/team/view/ui/renderer/AvatarRenderer.h"
#include "modules/team/view/ui/renderer/RadialProgressRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/text/TextField.h"

#include <gtest/gtest.h>

namespace {

// A renderer with its own view. It is declared after the view because it takes it when it is
// built.
struct Face {
    const Ref<Container> view = make<Container>();
    const Ref<AvatarRenderer> renderer = make<AvatarRenderer>(view);

    // Sets the data again on each call, so a player changed in between is drawn as he is now. The
    // picture is expected as the first child of the view.
    QImage show(const Value& player)
    {
        renderer->setData(player);
        return view->childAt(0).as<Bitmap>()->data()->image();
    }
    QColor at(const Value& player, QPoint place) { return show(player).pixelColor(place); }
};

// Pixels in the finished picture: the sleeve has the club's primary colour, the collar its
// secondary one, and the corner lies outside the figure.
constexpr QPoint SLEEVE(40, 285), COLLAR(150, 255), CHEEK(110, 160), CORNER(2, 2);

// Marks the player as loaded, since one who is still a dummy is drawn as a black shape whatever
// his style.
Ref<PlayerVo> playerOf(double style, const Ref<TeamVO>& team = {})
{
    const auto player = make<PlayerVo>();
    player->style = style;
    player->team = team;
    player->isDummy = false;
    return player;
}

Ref<TeamVO> teamIn(uint32_t primary, uint32_t secondary)
{
    const auto team = make<TeamVO>();
    team->teamLogo = make<LogoVO>();
    team->teamLogo->primaryColor = primary;
    team->teamLogo->secondaryColor = secondary;
    return team;
}

} // namespace

TEST(AvatarRenderer, facesFollowFromStyleAndClub)
{
    Face face, other;
    const auto reds = teamIn(0xFF0000, 0x0000FF), greens = teamIn(0x00FF00, 0x0000FF), plain = make<TeamVO>();
    const auto player = playerOf(1234567, reds);
    const QImage picture = face.show(player);
    // Equal cache keys mean that both images share the same pixel data, which is more than looking
    // alike. So two renderers with equal style and club must get one common picture.
    EXPECT_EQ(picture.cacheKey(), other.show(playerOf(1234567, reds)).cacheKey()) << "drawn once";
    EXPECT_NE(picture, other.show(playerOf(7654321, reds)));
    EXPECT_EQ(face.at(player, CORNER).alpha(), 0);
    EXPECT_LT(std::abs(face.at(player, SLEEVE).hue()), 15);
    EXPECT_LT(std::abs(face.at(player, COLLAR).hue() - 240), 15);

    // Same player object, new club: the picture must not be remembered by player alone.
    player->team = greens;
    EXPECT_LT(std::abs(face.at(player, SLEEVE).hue() - 120), 15);
    player->team = plain; // without an emblem
    EXPECT_GT(face.at(player, SLEEVE).lightness(), 200);
    EXPECT_LT(face.at(player, COLLAR).lightness(), 100);
}

TEST(AvatarRenderer, whoIsNotLoadedIsABlackShape)
{
    Face face;
    const auto player = make<PlayerVo>("5");
    EXPECT_EQ(face.at(player, CHEEK), QColor(Qt::black));
    // Style 0 gives the same black shape even for somebody who is marked as loaded.
    EXPECT_EQ(face.show(player), face.show(playerOf(0)));
    player->isDummy = false;
    player->style = 1234567;
    EXPECT_GT(face.at(player, CHEEK).lightness(), 100) << "loaded meanwhile";
    // Without a player the view is hidden. Setting one again has to make it visible, which matters
    // when a renderer is used anew.
    face.show({});
    EXPECT_FALSE(face.view->visible());
    face.show(player);
    EXPECT_TRUE(face.view->visible());
}

TEST(RadialProgressRenderer, movesByOneInEachFrame)
{
    const auto clip = ClipLibrary::shared().make("RadialMeter");
    std::vector<int> told;
    const auto meter = make<RadialProgressRenderer>(clip, [&](int, int percent) { told.push_back(percent); });
    const auto wait = [&](int frames) {
        for (int i = 0; i < frames; ++i)
            clip->dispatch(Node::ENTER_FRAME);
    };
    const auto shown = [&] { return clip->need<TextField>("freshness")->text().toInt(); };
    // The meter stands at 100 from the start, so there is no step to tell about.
    meter->setProgress(100);
    wait(3);
    EXPECT_TRUE(told.empty());
    // One percent a frame: after 49 frames it shows 100 - 49 = 51. Of the next five frames the
    // first reaches 50 and the others change nothing, which makes 50 calls in total.
    meter->setProgress(50);
    wait(49);
    EXPECT_EQ(shown(), 51);
    wait(5);
    EXPECT_EQ(shown(), 50);
    EXPECT_EQ(clip->currentFrame(), 51);
    EXPECT_EQ(told.size(), 50u);
    EXPECT_EQ(clip->need("leftBar")->currentFrame(), 3);
    // Climbs from 50 to 70 in 20 frames, then needs 10 to come down to 60. In the remaining ones
    // it must hold still and have given up its listener.
    meter->setProgress(90);
    wait(20);
    meter->setProgress(60); // turns back
    wait(20);
    EXPECT_EQ(shown(), 60);
    EXPECT_FALSE(clip->hasListener(Node::ENTER_FRAME));
}

TEST(RadialProgressRenderer, showsAnIconForEachLevel)
{
    const auto clip = ClipLibrary::shared().make("RadialMeter");
    const auto meter = make<RadialProgressRenderer>(clip, RadialProgressRenderer::StepCallback(),
        QStringList { "moral_good", "moral_medium", "moral_bad" });
    std::map<QString, int> last;
    meter->setProgress(0);
    // The label is read before the frame moves the meter on, so it belongs to the percent of this
    // round. Later rounds overwrite earlier ones, which leaves the lowest percent for each icon:
    // good down to 96, medium from 95 to 66, bad from 65.
    for (int percent = 100; percent >= 0; --percent) {
        last[clip->need("iconMc")->currentLabel()] = percent;
        clip->dispatch(Node::ENTER_FRAME);
    }
    EXPECT_EQ(
        last, (std::map<QString, int> { { "moral_good", 96 }, { "moral_medium", 66 }, { "moral_bad", 0 } }));
}
