/*
 * Checks the parts of the view without an engine around them: the sprite of an item, the flat
 * shapes on the ground, and the camera with its scenes. Renderers written for the tests stand in
 * for real pictures and record what the sprite asks of them. Time passes only when a test advances
 * the clock, so glides and fades can be looked at halfway. Expected places follow one projection:
 * (x, y) on the ground is seen at (x - y, (x + y) / 2).
 */
#include "isoengine/ui/IsoEngineItemInstanceUi.h"
#include "isoengine/ui/states/IsoEngineAbstractStateRenderer.h"
#include "isoengine/ui/utils/GroundShapes.h"
#include "isoengine/view/IsoView.h"
#include "runtime/time/Clock.h"
#include "support/Pictures.h"
#include "support/Texts.h"
#include "tessaly/events/IsoEvent.h"

using testing::ElementsAre;

namespace {

/// Shows what it is told to.
class TestRenderer : public IsoEngineAbstractStateRenderer {
public:
    Ref<Node> picture;
    QPointF position;
    bool disposed = false;

    // Hands over whatever the test has put into picture, null included, which the sprite has to
    // take as nothing to show.
    void render() override { m_renderCallback(picture); }
    void setPosition(double x, double y, double) override { position = { x, y }; }
    void dispose() override { disposed = true; }
};

/// Frames it.
class FrameRenderer : public IsoEngineAbstractStateRenderer {
public:
    explicit FrameRenderer(const Ref<IIsoEngineObjectRenderer>& wrapped)
        : m_wrapped(wrapped)
    {
    }
    // This link is what lets a search for a renderer go on from the frame to the one inside.
    Ref<IIsoEngineObjectRenderer> wrapped() const override { return m_wrapped; }

private:
    Ref<IIsoEngineObjectRenderer> m_wrapped;
};

struct ItemSprite : testing::Test {
    Ref<IsoEngineItemInstanceVO> item = make<IsoEngineItemInstanceVO>();
    Ref<TestRenderer> renderer = make<TestRenderer>();
    Ref<IsoScene> scene = make<IsoScene>();
    Ref<IsoEngineItemInstanceUi> sprite;

    void SetUp() override
    {
        // The bounds are set before the sprite is made from the item: two by three cells and one
        // high, or 100 by 150 by 50.
        item->bounds = { 2, 3, 1 };
        renderer->picture = make<gpu::Quad>(10, 10);
        sprite = make<IsoEngineItemInstanceUi>(item, make<IsoEngineConfigurationVO>(), renderer);
        scene->addChild(sprite);
    }
    QPointF seenAt() const { return { sprite->container()->x(), sprite->container()->y() }; }
};

} // namespace

TEST_F(ItemSprite, standsOnItsCellsAndGlidesToOthers)
{
    EXPECT_EQ(sprite->isoBounds(), (IBounds { 0, 100, 0, 150, 0, 50 }));
    sprite->setPosition(3, 4);
    // Cell (3, 4) starts at (150, 200) on the ground, which is seen at (150 - 200, (150 + 200) /
    // 2).
    EXPECT_EQ(seenAt(), QPointF(-50, 175));

    sprite->glideTo(4, 4);
    // The renderer is told the target at once, while the container is still on its way there.
    EXPECT_EQ(renderer->position, QPointF(4, 4));
    Clock::get().advance(50);
    EXPECT_GT(seenAt().x(), -50);
    EXPECT_LT(seenAt().x(), 0);
    Clock::get().advance(100);
    EXPECT_EQ(seenAt(), QPointF(0, 200));
    // A finished glide must leave nothing to redraw, or the scene would be rendered again for no
    // change.
    EXPECT_FALSE(scene->isInvalidated());

    // Setting a position ends a glide that is under way; otherwise the clock would carry the
    // sprite on to (9, 9).
    sprite->glideTo(9, 9);
    sprite->setPosition(0, 0);
    Clock::get().advance(200);
    EXPECT_EQ(seenAt(), QPointF(0, 0));
}

TEST_F(ItemSprite, showsItsPictureBelowWhatOthersPutOntoIt)
{
    const auto walker = make<gpu::Quad>(5, 5);
    const auto shown = [&] { return sprite->container()->children(); };
    EXPECT_TRUE(shown().empty());
    sprite->addContent(walker);
    // Adding the same content again must not show it twice.
    sprite->addContent(walker);
    sprite->update();
    EXPECT_THAT(shown(), ElementsAre(renderer->picture, walker));
    // The revision tells whether the container was touched, so an equal one means that rendering
    // the scene didn't put the same children in again.
    const auto revision = sprite->container()->revision();
    scene->render();
    EXPECT_EQ(sprite->container()->revision(), revision) << "shown once";
    renderer->picture = nullptr;
    sprite->update();
    EXPECT_THAT(shown(), ElementsAre(walker));
    sprite->removeContent(walker);
    EXPECT_TRUE(shown().empty());
}

TEST_F(ItemSprite, turnsRedAndFadesAndEndsItsRenderer)
{
    sprite->update();
    sprite->setHighlight(true);
    // The second call must not add a second filter, which is why one is counted below.
    sprite->setHighlight(true);
    EXPECT_EQ(pictures::letters(pictures::painted(sprite->container(), { 1, 1 })), "?");
    EXPECT_EQ(sprite->container()->filters().size(), 1);
    sprite->setHighlight(false);
    EXPECT_EQ(pictures::letters(pictures::painted(sprite->container(), { 1, 1 })), "w");

    int ended = 0;
    // The callback removes the sprite itself, so the scene is empty once it has run. Counting the
    // calls shows that it comes once, somewhere between 400 and 600 on the clock.
    sprite->fadeOut([&](const Ref<IsoEngineItemInstanceUi>& faded) {
        ++ended;
        faded->parent()->removeChild(faded, true);
    });
    Clock::get().advance(400);
    EXPECT_TRUE(sprite->hasParent());
    Clock::get().advance(200);
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(renderer->disposed);
    EXPECT_EQ(scene->container()->size(), 0);
}

TEST(IsoEngineItemInstanceUi, findsARendererInItsChain)
{
    const auto inner = make<TestRenderer>();
    const auto outer = make<FrameRenderer>(inner);
    const auto sprite = make<IsoEngineItemInstanceUi>(
        make<IsoEngineItemInstanceVO>(), make<IsoEngineConfigurationVO>(), outer);
    // Without a type the outermost renderer is returned. With one, the search goes inwards through
    // wrapped(), so the inner renderer can't find the frame around it.
    EXPECT_EQ(sprite->getRenderer(), outer);
    EXPECT_EQ(sprite->getRenderer<TestRenderer>(), inner);
    EXPECT_FALSE(inner->getRenderer<FrameRenderer>());
}

TEST(GroundShapes, lieOnTheGround)
{
    const auto corners = [](const gpu::Surface& surface) {
        return std::vector { surface.corner(0), surface.corner(1), surface.corner(2), surface.corner(3) };
    };
    // The corners come row by row: the origin, the end of the x side, the end of the y side, and
    // the one opposite. Two cells along x end at (100, 0), which is seen at (100, 50).
    EXPECT_THAT(corners(IsoQuad({ 2, 3 }, 0xFF0000, 50)),
        ElementsAre(QPointF(0, 0), QPointF(100, 50), QPointF(-150, 75), QPointF(-50, 125)));

    const auto texture = make<gpu::Texture>(pictures::fromLetters("rg/bw"));
    // For each rotation, the point of the texture shown at corners 0 to 3. A quarter turn gives
    // each corner the point of the next one around the edge, in the order 0, 1, 3, 2; after one
    // turn, corner 0 shows (1, 0).
    const std::vector<QPointF> shown[] = {
        { { 0, 0 }, { 1, 0 }, { 0, 1 }, { 1, 1 } },
        { { 1, 0 }, { 1, 1 }, { 0, 0 }, { 0, 1 } },
        { { 1, 1 }, { 0, 1 }, { 1, 0 }, { 0, 0 } },
        { { 0, 1 }, { 0, 0 }, { 1, 1 }, { 1, 0 } },
    };
    for (int rotation = 0; rotation < 4; ++rotation) {
        const IsoImage image(texture, { 50, 50 }, rotation);
        for (int corner = 0; corner < 4; ++corner)
            EXPECT_EQ(image.texturePoint(corner), shown[rotation][corner]) << rotation << ", " << corner;
    }
}

TEST(IsoView, movesTheWorldAgainstTheCamera)
{
    const auto view = make<IsoView>();
    std::vector<std::pair<QString, QString>> moves;
    view->on(IsoEvent::MOVE, [&](Event& event) {
        // The values are kept as text, because the event is only lent to the listener.
        const auto& move = dynamic_cast<IsoEvent&>(event);
        moves.emplace_back(move.oldValue.toString(), move.newValue.toString());
    });
    const auto place = [&] { return QPointF(view->mainContainer()->x(), view->mainContainer()->y()); };
    view->setSize(801, 601);
    // Half of an odd size is rounded up: 400.5 becomes 401.
    EXPECT_EQ(view->zoomCoords(), QPointF(401, 301));

    view->moveTo(100, -40);
    EXPECT_EQ(place(), QPointF(-100, 40));
    // This is where the camera already is, so the move must still be told only once, with both
    // coordinates in it.
    view->setCurrentX(100);
    view->render();
    EXPECT_THAT(moves, ElementsAre(std::pair("x:0 y:0 z:0", "x:100 y:-40 z:0")));
    view->setCurrentX(-10.5);
    // A single coordinate waits for the next render, while moveTo above shifted the container at
    // once.
    EXPECT_EQ(place(), QPointF(-100, 40));
    view->render();
    // The world goes the other way and to a whole pixel: -10.5 becomes 10.
    EXPECT_EQ(place(), QPointF(10, 40));

    view->resetMainContainer();
    view->moveTo(0, 750);
    EXPECT_EQ(place(), QPointF(0, -750));
}

TEST(IsoView, looksAtWhatIsSeenWhereItZooms)
{
    const auto view = make<IsoView>();
    view->setSize(800, 600);
    view->centerOnPt({ 500, 250 });
    view->zoomAround({ 700, 100 });
    view->setCurrentZoom(2);
    // The zoom is around a point off the middle, so the middle now shows another place than (500,
    // 250). A new size has to keep that place in the middle, not the one centred on before.
    const Pt middle = view->localToIso({ 400, 300 });
    view->setSize(1000, 900);
    EXPECT_EQ(view->localToIso({ 500, 450 }), middle);

    view->zoomAround({ 100, 100 });
    const double y = view->currentY();
    // With the zoom point off the middle, a change of x alone must not leak into y.
    view->setCurrentX(0);
    view->render();
    EXPECT_EQ(view->currentY(), y);
    // The view is given its own zoom point back, and centring must still reach the middle of 1000
    // x 900.
    view->zoomAround(view->zoomCoords());
    view->centerOnPt({ 500, 250 });
    EXPECT_EQ(view->isoToLocal({ 500, 250 }), QPointF(500, 450));
}

TEST(IsoView, findsThePointOfTheGroundUnderAnyZoom)
{
    const auto view = make<IsoView>();
    view->setSize(800, 600);
    view->centerOnPt({ 500, 250 });
    EXPECT_EQ(view->isoToLocal({ 500, 250 }), QPointF(400, 300));
    for (const double zoom : { 0.5, 1.0, 2.0 }) {
        view->setCurrentZoom(zoom);
        const QPointF seen = view->isoToLocal({ 550, 250 });
        // The point is 50 further along x, which is 50 to the right and 25 down, times the zoom.
        // At 0.5 it is seen at (425, 312.5).
        EXPECT_EQ(seen, QPointF(400 + 50 * zoom, 300 + 25 * zoom));
        EXPECT_EQ(view->localToIso(seen), Pt(550, 250));
    }
}

TEST(IsoView, holdsItsScenesInOrder)
{
    const auto view = make<IsoView>();
    const auto top = make<IsoScene>(), bottom = make<IsoScene>();
    view->addScene(top);
    // Index 0 is the lowest place, so the scene added last is drawn first.
    view->addSceneAt(bottom, 0);
    EXPECT_THROW(view->addScene(top), ArgumentError);
    EXPECT_THAT(
        bottom->container()->parent()->children(), ElementsAre(bottom->container(), top->container()));
    EXPECT_EQ(view->removeScene(top), top);
    // Removing a scene that is no longer there returns null and doesn't throw.
    EXPECT_FALSE(view->removeScene(top));
    EXPECT_THAT(view->scenes(), ElementsAre(bottom));
}
