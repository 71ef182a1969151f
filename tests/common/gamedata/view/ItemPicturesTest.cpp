/*
 * Puts one item instance before the renderers that draw, move or sound it, and compares what they
 * hand over with what is expected. A test writes sprite atlases into an in-memory file table and
 * starts a renderer, whose callback leaves its node in the fixture. It then changes the
 * orientation, state or flags of the shared instance and draws again, which renders and afterwards
 * answers the files asked for. The node is painted to a single pixel and named by a letter, so
 * served pictures must differ in colour wherever a test is to tell them apart.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/GameGroundItemInstanceRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/GameItemInstanceSoundRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/GameItemInstanceStateRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/GameItemMoveRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/PitchItemInstanceRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/StadiumElementItemInstanceRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/utils/SpriteColorUtil.h"
#include "common/griddata/model/vo/GameItemInstanceGroupVO.h"
#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "modules/main/MainDefines.h"
#include "modules/match/model/vo/MatchVO.h"
#include "runtime/data/Json.h"
#include "runtime/gpu/TextureAtlas.h"
#include "runtime/time/Clock.h"
#include "support/Files.h"
#include "support/Texts.h"

using testing::AnyOf;
using testing::ElementsAre;

namespace {

constexpr auto SHOPS = "shop_state_transition_profiles";

// The default duration of 0 matters: a Building state that takes no time shows the stand at once
// and no building site.
Ref<StateVo> state(const QString& name, double duration = 0, const QString& profile = SHOPS)
{
    const auto state = make<StateVo>();
    state->name = name;
    state->duration = duration;
    state->profileName = profile;
    return state;
}

/// Puts a stand, or whatever the test makes of it, before a renderer and looks at what is shown. Pictures are
/// blocks of 2 x 2 pixels, told by their letters.
struct ItemPicturesTest : testing::Test {
    ItemPicturesTest()
    {
        // The picture names begin with this uuid, as in stand_Pending_0.png.
        item->uuid = "stand";
        item->bounds = instance->bounds = { 2, 2, 2 };
        item->stateList = { state("Building", 60), state("Pending") };
        instance->item = item;
        instance->orientation = "N";
        enter(item->stateList[1]);
    }

    /// Such as "a.png r, b.png g".
    static void serve(const QString& folder, const QString& pictures)
    {
        QStringList entries;
        QString row;
        for (const QString& picture : pictures.split(", ")) {
            // x is the width of the row so far, so the letters must be added after the entry. For
            // "a.png r, b.png g" the entries get x 0 and 2, and the row grows from rr to rrgg.
            entries << QString(R"({"n":"%1","x":%2,"y":0,"w":2,"h":2})")
                           .arg(picture.section(' ', 0, 0))
                           .arg(row.size());
            row += picture.right(1).repeated(2);
        }
        const QString sprites = "static/images/items/" + folder + "/sprites";
        Files::files[sprites + ".json"] = R"({"subtextures":[)" + entries.join(',') + "]}";
        // The slash begins the second line of pixels, which repeats the first because each picture
        // is two pixels high.
        Files::files[sprites + ".png"] = row + '/' + row;
    }
    void enter(const Ref<StateVo>& state)
    {
        // A new run each time, even of a state that was entered before.
        instance->stateInstance = make<StateInstanceVo>();
        instance->stateInstance->state = state;
    }
    template <class R> Ref<R> start(const Ref<R>& renderer)
    {
        // The node handed over may be null, when there is nothing to see. The callback captures
        // the fixture, so it must not be called once the test is over.
        renderer->init(
            instance, make<IsoEngineConfigurationVO>(), [this](const Ref<Node>& node) { shown = node; });
        draw(renderer);
        return renderer;
    }
    static void draw(const Ref<IIsoEngineObjectRenderer>& renderer)
    {
        // Rendering may ask for an atlas that is not there yet, so the answer has to follow it for
        // the picture to appear.
        renderer->render();
        Files::answer();
    }
    /// The colour in the middle of what is shown.
    std::string seen() const
    {
        const auto picture = make<Container>();
        if (shown)
            picture->add(shown);
        // Moved by (1, 1), the area from -1 to 0 beside the node's origin falls on the one pixel
        // that is painted.
        picture->setPosition(1, 1);
        return pictures::letters(pictures::painted(picture, { 1, 1 }));
    }

    // Declared before the other members, so it is made first and destroyed last, after the item,
    // the instance and the shown node.
    FilesAtHand served;
    const ItemLevel level = [](const Ref<GameItemVO>&) { return 3; };
    Ref<GameItemVO> item = make<GameItemVO>();
    Ref<GameItemInstanceVO> instance = make<GameItemInstanceVO>("1");
    Ref<Node> shown;
};

} // namespace

// An empty atlas name means that no spritesheet is chosen. The rows also show what goes first: 6 x
// 9 tagged stadium_pitch gives stadiumSmall with the stadium profile but pitch with that of the
// shops. While building, 3 x 3 gives building, 3 x 4 gives tiny and 4 x 3 gives shop.
TEST_F(ItemPicturesTest, sizeAndKindChooseTheAtlas)
{
    constexpr auto STADIUM = "stadium_state_transition_profiles";
    struct Case {
        Pt bounds;
        const char* profile;
        const char* tag;
        const char* name;
        const char* state;
        QString atlas;
    };
    // The state's name is bound as running, since a binding called state would hide the helper
    // that the loop calls.
    for (const auto& [bounds, profile, tag, name, running, atlas] : {
             Case { { 5, 5 }, STADIUM, "ground", "", "", "" },
             Case { { 5, 5 }, STADIUM, "stadium_area", "", "", "" },
             Case { { 2, 5 }, STADIUM, "", "", "", "stadiumSmall" },
             Case { { 4, 4 }, STADIUM, "", "", "", "stadium3" },
             Case { { 6, 9 }, STADIUM, "stadium_pitch", "", "", "stadiumSmall" },
             Case { { 6, 9 }, SHOPS, "stadium_pitch", "", "", "pitch" },
             Case { { 3, 3 }, SHOPS, "", "", "Building", "building" },
             Case { { 3, 4 }, SHOPS, "", "", "Building", "tiny" },
             Case { { 4, 3 }, SHOPS, "", "", "Building", "shop" },
             Case { { 4, 3 }, "ground_state_transition_profiles", "", "", "", "ground" },
             Case { { 4, 3 }, "decoration_state_transition_profiles", "", "", "", "" },
             Case { { 1, 1 }, SHOPS, "", "Flag of the Club", "", "tiny/flags/stand" },
             Case { { 1, 1 }, SHOPS, "", "Fahne des Vereins", "", "tiny/flags/stand" },
             Case { { 1, 1 }, SHOPS, "", "Flag Pole with Flag on it", "", "tiny" },
             Case { { 1, 1 }, SHOPS, "", "A small flag", "", "tiny" },
         }) {
        item->bounds = bounds;
        item->name = name;
        item->tags = QStringList { tag };
        // The profile has to be read from this list. The state entered below keeps the default
        // profile of the shops, yet the stadium rows expect stadium atlases.
        item->stateList = { state("Building", 60, profile) };
        enter(state(running));
        EXPECT_EQ(selectSpritesheet(instance, level), atlas) << bounds.x << " x " << bounds.y << " " << name;
    }
}

// Pictures are named by uuid, state and side, where N is 0 and E is 1. Turning the pending stand
// from N to E thus leads from stand_Pending_0.png to stand_Pending_1.png.
TEST_F(ItemPicturesTest, stateAndSideChooseThePicture)
{
    serve("tiny",
        "stand_Pending_0.png r, stand_Pending_0_color.png g, stand_Pending_1.png b, stand_Suffering_0.png w");
    const auto renderer = start(make<GameItemInstanceStateRenderer>(level));
    // The colour is set through static functions, so another test in the same process may have set
    // it before. The tinted green then matches no letter and gives a question mark.
    EXPECT_THAT(seen(), AnyOf("g", "?")) << "above the red one, in the club's colour if one is known";
    instance->orientation = "E";
    draw(renderer);
    EXPECT_EQ(seen(), "b");
    // Drawing without a change must keep the very same node, not just an equal picture.
    const auto before = shown;
    draw(renderer);
    EXPECT_EQ(shown, before);
    enter(state("Suffering"));
    draw(renderer);
    EXPECT_EQ(seen(), "w"); // the only side that there is
    renderer->dispose();
}

TEST_F(ItemPicturesTest, buildingSitesStandThereUntilTheyAreCarriedOrDone)
{
    // All five are white, so the test does not depend on which of them is chosen.
    serve("building",
        "Building_2x2_1.png w, Building_2x2_2.png w, Building_2x2_3.png w, Building_2x2_4.png w, "
        "Building_2x2_5.png w");
    // The green animation frame lies above the red picture, so g tells that the stand itself is
    // shown with its animation.
    serve("tiny", "stand_Pending_0.png r, stand_0_ani0_f1.png g");
    enter(item->stateList[0]);
    const auto renderer = start(make<GameItemInstanceStateRenderer>(level));
    EXPECT_EQ(seen(), "w");
    // Carrying hides the building site although the state is still Building, and putting the stand
    // down brings the site back.
    instance->isDragged = true;
    draw(renderer);
    EXPECT_EQ(seen(), "g");
    instance->isDragged = false;
    draw(renderer);
    EXPECT_EQ(seen(), "w");
    enter(item->stateList[1]);
    draw(renderer);
    EXPECT_EQ(seen(), "g");

    item->stateList[0]->duration = 0; // stands at once
    enter(item->stateList[0]);
    draw(renderer);
    EXPECT_EQ(seen(), "g");
    renderer->dispose();
}

// The counts fit a search that skips missing numbers below 5 and ends at the first one missing
// from 5 on. With 5, 6 and 8 it passes over 0 to 4, finds 5 and 6 and stops at 7, which makes 2.
// With 6 alone it stops at 5 and finds nothing.
TEST_F(ItemPicturesTest, animationsMayHaveGapsAtTheBeginning)
{
    const std::pair<QList<int>, int> cases[]
        = { { { 0, 2 }, 2 }, { { 0, 1, 2, 3, 4, 5, 6, 7 }, 8 }, { { 6 }, 0 }, { { 5, 6, 8 }, 2 } };
    for (const auto& [numbers, count] : cases) {
        QString pictures = "stand_Pending_0.png r";
        for (const int number : numbers)
            pictures += QString(", stand_0_ani%1_f1.png g, stand_0_ani%1_f2.png b").arg(number);
        serve("tiny", pictures);
        const auto renderer = start(make<GameItemInstanceStateRenderer>(level));
        // Without animations the picture is shown alone and not in a container, so the cast gives
        // null and counts as 0. Otherwise one child is the stand's own picture and is taken off.
        const auto layers = shown.as<Container>();
        EXPECT_EQ(layers ? layers->size() - 1 : 0, count);
        renderer->dispose();
        // The next round serves other pictures under the same path and would be given the cached
        // atlas of this one.
        IsoEngineTextureAtlasLoader::clearCache();
    }
}

TEST_F(ItemPicturesTest, whatIsMarkedTakesTheClubsColours)
{
    const auto painted = [](const QString& names) {
        QImage pixels = pictures::fromLetters("gggg").convertToFormat(QImage::Format_ARGB32_Premultiplied);
        QStringList entries;
        // Each entry covers one of the four pixels and the fifth wraps round to x 0, so
        // b_color.png lands on the pixel of a_color.png.
        for (const QString& name : names.split(' '))
            entries << QString(R"({"n":"%1","x":%2,"y":0,"w":1,"h":1})").arg(name).arg(entries.size() % 4);
        SpriteColorUtil::processColor(
            pixels, readJson(("{\"subtextures\":[" + entries.join(',') + "]}").toUtf8()));
        return pixels;
    };
    SpriteColorUtil::setColor(0xFF0000);
    SpriteColorUtil::setOpponentColor(0x000000);
    // The last one shares the place of the first and is painted with it.
    const QImage all = painted("a_color.png _color a_opponent.png a.png b_color.png");
    // Pixel 0 takes the club's colour and pixel 2 the opponent's, so neither is plain green any
    // more. The bare name _color at pixel 1 and the unmarked a.png at pixel 3 leave theirs alone.
    EXPECT_EQ(pictures::letters(all), "?g?g");
    EXPECT_GT(qRed(all.pixel(0, 0)), 2 * qGreen(all.pixel(0, 0)));
    // Two entries on one pixel must give the same as one, so the colour is not applied twice.
    EXPECT_EQ(all.pixel(0, 0), painted("a_color.png").pixel(0, 0));
    EXPECT_EQ(pictures::letters(painted("a_opponent.png")), "gggg"); // without a club nobody plays against it
}

TEST_F(ItemPicturesTest, fansSitOnStandsAsTheseAreTurned)
{
    serve("tiny", "stand_Pending_0.png r");
    serve("tiny/fans/stand_0", "fans_1.png g, fans_2.png g");
    serve("tiny/fans/stand_3", "fans_1.png b");
    serve("fansSingle", "stand_0_001_fans.png w");
    // The same atlas under both names, so a request for either finds the white picture.
    Files::files["static/images/items/fansSingle/sprites_half.json"]
        = Files::files["static/images/items/fansSingle/sprites.json"];
    Files::files["static/images/items/fansSingle/sprites_half.png"]
        = Files::files["static/images/items/fansSingle/sprites.png"];
    const auto stand
        = start(make<StadiumElementItemInstanceRenderer>(make<GameItemInstanceStateRenderer>(level), level));
    // Changing the number may ask for another atlas, so the files are answered before looking.
    const auto fans = [&](int count) {
        stand->updateFans(count);
        Files::answer();
        return seen();
    };
    EXPECT_EQ(seen(), "r");
    EXPECT_EQ(fans(5000), "g");
    EXPECT_EQ(fans(1), "g");
    // The stand and one layer of fans, even for a single fan.
    EXPECT_EQ(shown.as<Container>()->size(), 2);
    EXPECT_EQ(fans(0), "r");

    // W is side 3, so the fans now come from the folder stand_3.
    instance->orientation = "W";
    draw(stand);
    EXPECT_EQ(fans(5000), "b");
    draw(stand);
    EXPECT_EQ(seen(), "r"); // whoever shows them does it again

    // No file is answered between the two calls. Whatever is still awaited arrives inside the
    // second one, when the number is already 0, and must not bring the fans back.
    stand->updateFans(5000);
    fans(0);
    EXPECT_EQ(seen(), "r"); // they came too late
    // There is no draw after entering Building, so updateFans itself has to look at the state and
    // keep the fans away.
    enter(item->stateList[0]);
    EXPECT_EQ(fans(5000), "r");

    // With this flag the fans come from the fansSingle atlas instead of the stand's own folder. It
    // is static and must be set back below, or later tests would run with it.
    MainDefines::LOW_MEMORY_FAMILY_ACTIVE = true;
    enter(item->stateList[1]);
    instance->orientation = "N";
    stand->render(); // its picture is there
    EXPECT_EQ(fans(5000), "w");
    MainDefines::LOW_MEMORY_FAMILY_ACTIVE = false;
    stand->dispose();
}

// A cell (x, y) is shown at ((x - y) * 50, (x + y) * 25), so (3, 0.5) becomes (125, 87.5). For
// bounds of 3 x 2 the arrows lie at x 3 and -1, halfway along the depth at (2 - 1) / 2, and at y 2
// and -1, halfway along the width at (3 - 1) / 2.
TEST_F(ItemPicturesTest, arrowsSurroundWhatIsCarried)
{
    serve("tiny", "stand_Pending_0.png r");
    const auto renderer = start(make<GameItemMoveRenderer>(make<GameItemInstanceStateRenderer>(level)));
    const auto picture = shown;
    instance->isDragged = true;
    instance->bounds = { 3, 2, 1 };
    draw(renderer);
    std::vector<QPointF> places;
    const auto arrows = shown.as<Container>();
    for (const auto& child : arrows->children())
        places.emplace_back(child->x(), child->y());
    // At (3, 0.5), (1, 2), (-1, 0.5) and (1, -1).
    EXPECT_THAT(places,
        ElementsAre(QPointF(125, 87.5), QPointF(-50, 75), QPointF(-75, -12.5), QPointF(100, 0), QPointF()));
    // The picture itself comes last, at (0, 0), and is thus drawn above the arrows.
    EXPECT_EQ(arrows->children().back(), picture);
    instance->isDragged = false;
    draw(renderer);
    EXPECT_EQ(shown, picture);

    // The instance is no longer dragged itself, only its group is. Arrows appear just for the base
    // object of the group, four of them and the picture making 5.
    const auto group = make<GameItemInstanceGroupVO>(); // with what stands on it
    group->isDragged = true;
    instance->group = group;
    draw(renderer);
    EXPECT_EQ(shown, picture) << "it only comes along";
    group->baseObject = instance;
    draw(renderer);
    EXPECT_EQ(shown.as<Container>()->size(), 5);
    group->isDragged = false;
    draw(renderer);
    EXPECT_EQ(shown, picture);
    EXPECT_EQ(seen(), "r");
    renderer->dispose();
}

TEST_F(ItemPicturesTest, groundIsSeenWhileItIsCarried)
{
    Files::files["static/images/ground.jpg"] = "rb/rb";
    instance->bounds = { 5, 5, 0 };
    const auto ground = start(make<GameGroundItemInstanceRenderer>());
    EXPECT_FALSE(shown);
    // Ground that is not carried must not even ask for its picture.
    EXPECT_TRUE(Files::asked.isEmpty());

    const auto group = make<IsoEngineItemInstanceGroupVO>(); // with all that stands on it
    group->isGhost = true;
    instance->group = group;
    draw(ground);
    const auto picture = shown;
    const auto grass = shown.as<Container>()->children().back();
    // The box around 5 x 5 cells: the corners (0, 5) and (5, 0) give x from -250 to 250, and (0,
    // 0) and (5, 5) give y from 0 to 250.
    EXPECT_EQ(QRectF(grass->x(), grass->y(), grass->width(), grass->height()), QRectF(-250, 0, 500, 250));
    group->isGhost = false;
    draw(ground);
    EXPECT_FALSE(shown);
    instance->isGhost = true;
    draw(ground);
    EXPECT_EQ(shown, picture);
    // Hiding and showing again uses the first node, so the file is asked for only once.
    EXPECT_EQ(Files::asked.size(), 1);
    ground->dispose();
}

TEST_F(ItemPicturesTest, newStatesAreHeardOnce)
{
    for (const char* name : { "Building", "Pending" }) {
        item->stateSounds[name] = make<SoundVO>();
        item->stateSounds[name]->url = QString(name) + ".mp3";
    }
    instance->initialPlacing = true; // loaded
    // The wrapped ground renderer asks for no file unless it is carried, so what is asked for
    // below can only be sounds.
    const auto renderer = start(make<GameItemInstanceSoundRenderer>(make<GameGroundItemInstanceRenderer>()));
    // Draws twice, so a sound played again would appear twice in the answer. Taking the list away
    // leaves an empty one for the next call.
    const auto heard = [&](const Ref<StateVo>& entered) {
        enter(entered);
        draw(renderer);
        draw(renderer);
        return std::exchange(Files::asked, {}).join(' ');
    };
    EXPECT_EQ(heard(item->stateList[1]), "");
    EXPECT_EQ(heard(item->stateList[0]), "Building.mp3");
    EXPECT_EQ(heard(state("Dirty")), "");
    // A state entered while the item is carried is silent and not remembered as heard, so Pending
    // sounds when it is entered again after the drop.
    instance->isDragged = true;
    EXPECT_EQ(heard(item->stateList[1]), "");
    instance->isDragged = false;
    EXPECT_EQ(heard(item->stateList[1]), "Pending.mp3");
    renderer->dispose();
}

TEST_F(ItemPicturesTest, aMatchOrATrainingIsSeenOnThePitch)
{
    instance->bounds = item->bounds = { 6, 9 };
    item->tags = QStringList { "stadium_pitch" };
    serve("pitch", "stand_Pending_0.png g, ball.png w, player0_animation_1.png r, player3_animation_1.png b");
    enter(item->stateList[0]); // no building site
    const auto pitch = make<PitchItemInstanceRenderer>(level);
    // Not done by start(), which would draw and answer the files before the match begins.
    pitch->init(instance, make<IsoEngineConfigurationVO>(), [this](const Ref<Node>& node) { shown = node; });
    const auto layers = [&] { return shown.as<Container>() ? shown.as<Container>()->size() : 1; };
    pitch->startMatch(make<MatchVO>()); // before the pictures are there
    draw(pitch);
    // The pitch, the ball and 22 players, in this order of children.
    EXPECT_EQ(layers(), 1 + 1 + 22);

    const auto ball = shown.as<Container>()->childAt(1);
    // The clock goes on by 1100 in two steps, so the ball has arrived when its place is read.
    const auto play = [&](double time, std::optional<QPointF> position) {
        const auto move = make<MoveVo>();
        move->time = time;
        move->position = position;
        pitch->setMove(move);
        Clock::get().advance(500);
        Clock::get().advance(600);
        return QPointF(ball->x(), ball->y());
    };
    // The pitch of 6 x 9 cells has its middle at 3 * 50 = 150 and 4.5 * 50 = 225. A move's
    // position counts from there, and 100 to the side adds 120, which gives 270.
    const QPointF middle(150 - 225, (150 + 225) / 2.), edge(270 - 225, (270 + 225) / 2.);
    EXPECT_EQ(play(4000, {}), middle);
    EXPECT_EQ(play(5000, QPointF(100, 0)), edge);
    // Moves less than 1000 apart are dropped and do not count as the last one: 5999 is ignored
    // after 5000, while 6000 is accepted.
    EXPECT_EQ(play(5999, QPointF(0, 0)), edge) << "too soon after the last one";
    EXPECT_EQ(play(6000, QPointF(0, 0)), middle);
    play(7000, QPointF(50, 50));
    const auto last = make<MoveVo>();
    last->time = 8000;
    last->position = QPointF();
    pitch->setMove(last);
    std::vector<double> heights;
    // The order is checked right after setMove, without the clock going on. The pitch and the ball
    // are the first two children and are left out.
    for (const auto& child : shown.as<Container>()->children())
        heights.push_back(child->y());
    EXPECT_TRUE(std::is_sorted(heights.begin() + 2, heights.end()))
        << "who is in front is drawn above others";

    pitch->startMatch(make<MatchVO>());
    EXPECT_EQ(layers(), 24) << "the same players";
    pitch->finishMatch();
    EXPECT_EQ(layers(), 1);
    EXPECT_EQ(seen(), "g");
    for (const bool isOn : { true, false }) {
        pitch->setTraining(isOn);
        Files::answer();
        EXPECT_EQ(layers(), isOn ? 3 : 1);
    }
    pitch->dispose();
}
